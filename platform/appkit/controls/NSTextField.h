#pragma once

#include "platform/appkit/controls/EditedLine.h"
#include "platform/appkit/controls/NSControl.h"
#include "platform/appkit/views/NSColor.h"

struct NSNotification;

// Here only so that one can ask whether a view is one: a field needs no other editor.
struct NSTextView : NSView {
    static constexpr const char* ClassName = "NSTextView";
    using Super = NSView;
};

// A line of text that the user edits. The field is its own editor: it has the keyboard itself, and
// hears itself when editing begins (with the first change), changes the text, and ends. Whoever
// overrides these messages may remove the field in any of them.
struct NSTextField : NSControl {
    static constexpr const char* ClassName = "NSTextField";
    using Super = NSControl;
    static platform::MethodList Methods();

    void setStringValue(NSString* text);
    NSString* stringValue() const { return platform::MakeString(line_.Text()); }
    void setTextColor(NSColor* color);
    void setBackgroundColor(NSColor* color);
    void setBordered(bool bordered);

    // Gives it the keyboard, with all of its text selected.
    void selectText(id sender);
    void selectAll(id sender);
    void cut(id sender);
    void copy(id sender);
    void paste(id sender);

    void textDidBeginEditing(NSNotification*) {}
    void textDidChange(NSNotification*) {}
    void textDidEndEditing(NSNotification*) {}

    bool becomeFirstResponder();
    bool resignFirstResponder();
    void mouseDown(NSEvent* event);
    void mouseDragged(NSEvent* event);
    void mouseUp(NSEvent* event);
    void keyDown(NSEvent* event);
    bool performKeyEquivalent(NSEvent* event);
    void drawRect(NSRect dirty);

private:
    bool MoveCaret(UniChar key, bool extend);
    void Changed();
    void EndEditing();
    NSRect TextRect() const;
    size_t PlaceAt(NSEvent* event);
    void ScrollToCaret();
    CGFloat PositionOf(size_t place) const;
    void DrawText(CGContextRef context, const platform::appkit::look::Color& color) const;

    platform::appkit::EditedLine line_;
    platform::Ref<NSColor> textColor_;
    platform::Ref<NSColor> backgroundColor_;
    bool bordered_ = true;
    bool editing_ = false;
    CGFloat scroll_ = 0;
};
