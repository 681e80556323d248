/*
 * Makes an OpenGL context that shares nothing with another, from a list of pixel format
 * attributes.
 */
#pragma once

#include "platform/appkit/views/NSOpenGLContext.h"

// Null when the machine has nothing like that.
inline platform::Ref<NSOpenGLContext>
MakeOpenGLContext(std::initializer_list<NSOpenGLPixelFormatAttribute> attributes) {
    using platform::Ref;
    std::vector<NSOpenGLPixelFormatAttribute> list(attributes);
    // The list is read up to a zero, so callers leave it out.
    list.push_back(0);
    const auto format = Ref<NSOpenGLPixelFormat>::Adopt(
        platform::Create<NSOpenGLPixelFormat>()->initWithAttributes(list.data()));
    return Ref<NSOpenGLContext>::Adopt(
        platform::Create<NSOpenGLContext>()->initWithFormat(format, nullptr));
}
