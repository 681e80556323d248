#pragma once

#include "platform/appkit/views/NSOpenGLContext.h"

// A picture by OpenGL in a view.
struct Pyramid : NSView {
    static constexpr const char* ClassName = "DemoPyramid";
    using Super = NSView;
    static platform::MethodList Methods();

    Pyramid();
    ~Pyramid();

    bool isOpaque() { return true; }
    void lockFocus();
    void drawRect(NSRect dirty);

private:
    platform::Ref<NSOpenGLContext> context_; // null on a machine without OpenGL
};
