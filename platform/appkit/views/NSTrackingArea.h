#pragma once

#include "platform/objc/Object.h"

#include <AppKit/NSTrackingArea.h>

// Part of a view whose owner, any object, is told of the mouse in it, also where another view
// covers the spot.
struct NSTrackingArea : platform::Object {
    static constexpr const char* ClassName = "NSTrackingArea";
    using Super = platform::Object;
    static platform::MethodList Methods();

    NSTrackingArea* initWithRect(NSRect rect, NSUInteger options, id owner, id userInfo);

    NSRect rect;
    NSUInteger options = 0;
    id owner = nullptr;     // not retained
    bool installed = false; // in a view
    bool inside = false;    // the mouse was last seen in it
};
