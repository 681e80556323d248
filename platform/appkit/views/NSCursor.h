/*
 * Declares a cursor object that wraps one fixed server shape. The named cursors come from class
 * methods, and set makes one of them the picture at the pointer.
 */
#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/objc/Object.h"

// The picture at the pointer. There is one object for each.
struct NSCursor : platform::Object {
    static constexpr const char* ClassName = "NSCursor";
    using Super = platform::Object;
    static platform::MethodList Methods();

    explicit NSCursor(platform::appkit::CursorShape shape) : shape_(shape) {}

    static NSCursor* arrowCursor();
    static NSCursor* currentCursor();
    void set();

private:
    template <platform::appkit::CursorShape Shape>
    static NSCursor* WithShape();

    const platform::appkit::CursorShape shape_;
};
