#include <CoreFoundation/CoreFoundation.h>
#include <gtest/gtest.h>
#include <objc/runtime.h>

#include <sstream>

namespace {

// Callers know the controls by nothing but the names of their classes and messages: the compiler
// finds no mistake in one. Class messages have a plus in front.
constexpr const char* kMessages[][2] = {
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

TEST(Selectors, AreAnswered) {
    for (const auto& [name, messages] : kMessages) {
        const Class cls = objc_getClass(name);
        ASSERT_TRUE(cls) << name;
        std::istringstream words(messages);
        for (std::string message; words >> message;) {
            const bool ofClass = message.starts_with('+');
            EXPECT_TRUE(
                class_respondsToSelector(ofClass ? object_getClass(reinterpret_cast<id>(cls)) : cls,
                                         sel_registerName(message.c_str() + ofClass)))
                << name << " " << message;
        }
        // All of them can be made by their callers.
        const id object = class_createInstance(cls, 0);
        EXPECT_TRUE(object) << name;
        CFRelease(object);
    }
}

} // namespace
