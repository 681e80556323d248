/*
 * Asks the Objective-C runtime whether each class in two tables answers the messages listed beside
 * it. A row is a class name and one string of selectors with spaces between them, which
 * ExpectAnswers takes apart and looks up one by one. Classes in kMessages must also let a bare
 * instance be made, while those in kGivenMessages are just looked up. None of the listed messages
 * is sent, so a pass shows that a method is there, not that its arguments, result or effect are
 * right.
 */
#include <CoreFoundation/CoreFoundation.h>
#include <gtest/gtest.h>
#include <objc/runtime.h>

#include <sstream>

namespace {

// Callers know the classes by nothing but the names of their classes and messages: the compiler
// finds no mistake in one. Class messages have a plus in front.
constexpr const char* kMessages[][2] = {
    {"NSObject", "+alloc init retain release autorelease dealloc class superclass isKindOfClass: "
                 "respondsToSelector: performSelector: "
                 "performSelector:onThread:withObject:waitUntilDone:"},
    {"NSAutoreleasePool", "release"},
    {"NSString", "initWithUTF8String: UTF8String length characterAtIndex: isEqualToString:"},
    {"NSMutableArray", "initWithCapacity: addObject: removeAllObjects count objectAtIndex: "
                       "indexOfObject:"},
    {"NSData", "initWithBytes:length: bytes length"},
    {"NSTrackingArea", "initWithRect:options:owner:userInfo:"},
    {"NSView", "initWithFrame: superview subviews window addSubview: "
               "addSubview:positioned:relativeTo: removeFromSuperview frame bounds setFrame: "
               "setFrameOrigin: setFrameSize: setPostsFrameChangedNotifications: isFlipped "
               "convertPoint:fromView: convertPoint:toView: hitTest: setHidden: isHidden "
               "isHiddenOrHasHiddenAncestor setNeedsDisplay: setNeedsDisplayInRect: "
               "displayIfNeeded getRectsBeingDrawn:count: lockFocus drawRect: isOpaque "
               "setAlphaValue: addTrackingArea: removeTrackingArea: "
               "addToolTipRect:owner:userData: removeToolTip: canBecomeKeyView mouseDown: "
               "mouseDragged: mouseUp: rightMouseDown: rightMouseDragged: rightMouseUp: "
               "otherMouseDown: otherMouseDragged: otherMouseUp: scrollWheel: keyDown: keyUp: "
               "flagsChanged: acceptsFirstResponder becomeFirstResponder resignFirstResponder "
               "viewDidHide viewDidUnhide viewDidMoveToWindow acceptsFirstMouse: "
               "performKeyEquivalent:"},
    {"NSPanel", "initWithContentRect:styleMask:backing:defer: +contentRectForFrameRect:styleMask: "
                "contentRectForFrameRect: frame setFrame:display: setFrameOrigin: "
                "setFrameTopLeftPoint: setContentSize: center contentView setContentView: title "
                "setTitle: alphaValue setAlphaValue: level setLevel: isVisible "
                "standardWindowButton: orderFront: orderOut: makeKeyAndOrderFront: makeKeyWindow "
                "isKeyWindow canBecomeKeyWindow becomeKeyWindow resignKeyWindow firstResponder "
                "makeFirstResponder: setAutorecalculatesKeyViewLoop: recalculateKeyViewLoop close "
                "setReleasedWhenClosed: parentWindow addChildWindow:ordered: removeChildWindow: "
                "convertBaseToScreen: convertScreenToBase: defaultButtonCell "
                "setDefaultButtonCell: keyDown: acceptsFirstResponder"},
    {"NSButton", "initWithFrame: setTitle: setTarget: setAction: setButtonType: setBezelStyle: "
                 "setAllowsMixedState: setState: state cell performClick: setEnabled:"},
    {"NSPopUpButton", "setPullsDown: setAutoenablesItems: menu addItemWithTitle: itemAtIndex: "
                      "numberOfItems indexOfSelectedItem selectItemAtIndex: setFont: "
                      "setObjectValue: synchronizeTitleAndSelectedItem"},
    {"NSPopUpButtonCell", "initTextCell:pullsDown: setAltersStateOfSelectedItem: "
                          "setAutoenablesItems: setMenu: selectItemAtIndex: "
                          "performClickWithFrame:inView:"},
    {"NSMenu", "init setTitle: title setAutoenablesItems: addItemWithTitle:action:keyEquivalent: "
               "addItem: itemAtIndex: indexOfItem: setSubmenu:forItem: removeItemAtIndex:"},
    {"NSMenuItem", "+separatorItem setTarget: setAction: setState: setEnabled:"},
    {"NSTextField", "stringValue setStringValue: setTextColor: setBackgroundColor: setFont: "
                    "setBordered: selectText: cell performKeyEquivalent: cut: copy: paste: "
                    "selectAll: textDidBeginEditing: textDidChange: textDidEndEditing:"},
    {"NSCell", "setScrollable:"},
    {"NSTextView", "+alloc"},
    {"NSScrollView", "contentView setContentView: documentView setDocumentView: "
                     "setHasHorizontalScroller: setHasVerticalScroller: setAutohidesScrollers: "
                     "setHorizontalLineScroll: setVerticalLineScroll:"},
    {"NSTabView", "setDelegate: addTabViewItem: removeTabViewItem: tabViewItemAtIndex: "
                  "numberOfTabViewItems selectTabViewItem: selectTabViewItemAtIndex: "
                  "selectedTabViewItem indexOfTabViewItem:"},
    {"NSTabViewItem", "initWithIdentifier: setLabel: setView:"},
    {"NSAlert", "init setMessageText: setInformativeText: setAlertStyle: addButtonWithTitle: "
                "runModal window"},
    {"NSSavePanel", "init setTitle: setTreatsFilePackagesAsDirectories: setAllowedFileTypes: "
                    "runModalForDirectory:file: filename"},
    {"NSOpenPanel", "init setTitle: setTreatsFilePackagesAsDirectories: filename "
                    "runModalForDirectory:file:types: setCanChooseDirectories: setCanChooseFiles:"},
    {"NSPasteboard", "+generalPasteboard types declareTypes:owner: addTypes:owner: "
                     "setData:forType: dataForType:"},
    {"NSOpenGLPixelFormat", "initWithAttributes:"},
    {"NSOpenGLContext", "initWithFormat:shareContext: setView: view clearDrawable update "
                        "makeCurrentContext flushBuffer +clearCurrentContext"},
};

// Those that come from the layer.
constexpr const char* kGivenMessages[][2] = {
    {"NSNumber", "+numberWithInt:"},
    {"NSNotification", "retain release"},
    {"NSNotificationCenter", "+defaultCenter addObserver:selector:name:object: "
                             "removeObserver:name:object:"},
    {"NSThread", "+currentThread"},
    {"NSRunLoop", "+currentRunLoop getCFRunLoop"},
    {"NSApplication", "runModalForWindow: stopModal endSheet:returnCode: sendAction:to:from:"},
    {"NSEvent", "+mouseLocation type clickCount modifierFlags locationInWindow deltaY characters "
                "charactersIgnoringModifiers"},
    {"NSScreen", "+screens frame"},
    {"NSGraphicsContext", "+currentContext saveGraphicsState restoreGraphicsState graphicsPort"},
    {"NSCursor", "+arrowCursor +pointingHandCursor +crosshairCursor +resizeUpCursor "
                 "+resizeLeftRightCursor +resizeUpDownCursor +operationNotAllowedCursor "
                 "+IBeamCursor +openHandCursor +currentCursor set"},
    {"NSColor", "+textColor +textBackgroundColor +colorWithCalibratedRed:green:blue:alpha: "
                "colorUsingColorSpaceName: redComponent greenComponent blueComponent"},
    {"NSFont", "retain release"},
};

// Takes the list apart and looks up every word as a method of the class or, with a plus in front,
// of the class object.
void ExpectAnswers(Class cls, const char* messages) {
    // ASSERT_TRUE returns from this function alone, which therefore has to be void; the test that
    // called it goes on. The list is printed because a null class has no name to show which row
    // failed.
    ASSERT_TRUE(cls) << messages;
    std::istringstream words(messages);
    // Words end at white space, and the compiler joins the pieces of a row into one string. So
    // each piece but the last needs a space at its end: without the one after "performSelector:",
    // it and the next piece would become one long selector that nothing answers.
    for (std::string message; words >> message;) {
        // Serves as the number of characters to skip as well: for "+alloc" it is 1 and the name
        // looked up is "alloc", for "init" it is 0 and the word stays whole.
        const bool ofClass = message.starts_with('+');
        // The runtime keeps class methods in the class of the class object, so a message with a
        // plus is looked up there. Inherited methods count too, so a row may list what its class
        // gets from a superclass. A misspelt name still gets a valid selector from
        // sel_registerName, and shows up as one that is not answered. EXPECT_TRUE lets the loop go
        // on, so one run reports every missing message of the class.
        EXPECT_TRUE(
            class_respondsToSelector(ofClass ? object_getClass(reinterpret_cast<id>(cls)) : cls,
                                     sel_registerName(message.c_str() + ofClass)))
            << class_getName(cls) << " " << message;
    }
}

// Goes through both tables to the end, so a new class or message needs no more than an entry in
// the right one.
TEST(Selectors, AreAnswered) {
    for (const auto& [name, messages] : kGivenMessages)
        ExpectAnswers(objc_getClass(name), messages);
    // The class is looked up once here, because it is needed for the messages and again for the
    // instance.
    for (const auto& [name, messages] : kMessages) {
        const Class cls = objc_getClass(name);
        ExpectAnswers(cls, messages);
        // All of them can be made by their callers.
        const id object = class_createInstance(cls, 0);
        // Memory for the instance comes straight from the runtime, with no extra bytes and without
        // alloc or init being sent.
        EXPECT_TRUE(object) << name;
        // Gives back the instance, which has had no init message. A class in this table must
        // therefore cope with being destroyed in that state.
        CFRelease(object);
    }
}

} // namespace
