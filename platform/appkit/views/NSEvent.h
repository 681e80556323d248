#pragma once

#include "platform/corefoundation/String.h"

#include <AppKit/NSEvent.h>

#include <string>

struct NSWindow;

// What the user did with mouse or keyboard, for the window it happened in.
struct NSEvent : platform::Object {
    static constexpr const char* ClassName = "NSEvent";
    using Super = platform::Object;
    static platform::MethodList Methods();

    struct Details {
        NSUInteger modifierFlags = 0;
        NSInteger clickCount = 0;
        CGFloat deltaX = 0;
        CGFloat deltaY = 0;
        std::string characters{};
        std::string charactersIgnoringModifiers{};
        uint32_t serverKey = 0;
    };

    // The window is not retained: it takes its waiting events along when it goes.
    NSEvent(NSEventType type, NSWindow* window, NSPoint location, const Details& details);

    // Where the pointer is, on the screen.
    static NSPoint mouseLocation();

    NSEventType type() const { return type_; }
    NSWindow* window() const { return window_; }
    // The pixel of the window's frame, counted from the bottom left.
    NSPoint locationInWindow() const { return location_; }
    NSUInteger modifierFlags() const { return modifierFlags_; }
    NSInteger clickCount() const { return clickCount_; }
    CGFloat deltaX() const { return deltaX_; }
    CGFloat deltaY() const { return deltaY_; }
    NSString* characters() const { return characters_; }
    NSString* charactersIgnoringModifiers() const { return charactersIgnoringModifiers_; }
    // The only one of these characters; 0 without one and for several.
    UniChar Key() const;
    // See KeyInput.
    uint32_t ServerKey() const { return serverKey_; }

private:
    const NSEventType type_;
    NSWindow* const window_;
    const NSPoint location_;
    const NSUInteger modifierFlags_;
    const NSInteger clickCount_;
    const CGFloat deltaX_;
    const CGFloat deltaY_;
    const platform::Ref<NSString> characters_;
    const platform::Ref<NSString> charactersIgnoringModifiers_;
    const uint32_t serverKey_;
};
