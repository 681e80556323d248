#pragma once

#include "platform/appkit/controls/NSControl.h"
#include "platform/corefoundation/String.h"

#include <AppKit/NSButton.h>

struct NSButtonCell : NSCell {
    static constexpr const char* ClassName = "NSButtonCell";
    using Super = NSCell;
};

// A push button, a button that stays pressed, or a check box. It follows the mouse and acts inside
// mouseDown, so it ignores the other mouse messages.
struct NSButton : NSControl {
    static constexpr const char* ClassName = "NSButton";
    using Super = NSControl;
    static platform::MethodList Methods();

    NSButton();

    void setTitle(NSString* title);
    NSString* title() const { return title_; }
    void setButtonType(NSUInteger type);
    void setBezelStyle(NSUInteger) {} // all buttons look alike
    void setAllowsMixedState(bool) {} // there is none
    void setState(NSInteger state);
    NSInteger state() const { return on_ ? NSOnState : NSOffState; }

    void performClick(id sender);

    void mouseDown(NSEvent* event);
    void mouseDragged(NSEvent*) {}
    void mouseUp(NSEvent*) {}
    void keyDown(NSEvent* event);
    void drawRect(NSRect dirty);

protected:
    void ShowPressed(bool pressed);
    bool IsPressed() const { return pressed_; }

private:
    void DrawCheckBox(CGContextRef context);

    platform::Ref<NSString> title_;
    NSUInteger type_ = NSMomentaryLightButton;
    bool on_ = false;
    bool pressed_ = false;
};
