#pragma once

#include "platform/appkit/views/NSView.h"

#include <AppKit/NSOpenGL.h>

// What kind of picture OpenGL shall paint.
struct NSOpenGLPixelFormat : platform::Object {
    static constexpr const char* ClassName = "NSOpenGLPixelFormat";
    using Super = platform::Object;
    static platform::MethodList Methods();

    // Gives the receiver back and answers null when there is nothing like that.
    NSOpenGLPixelFormat* initWithAttributes(const NSOpenGLPixelFormatAttribute* attributes);

    void* Config() const { return config_; }

private:
    void* config_ = nullptr; // an EGLConfig
};

// Paints with OpenGL into memory of its own, also without a screen and before it has a view. Each
// finished frame then goes into the view's window like any other picture. For one thread at a time,
// the one where it is current.
struct NSOpenGLContext : platform::Object {
    static constexpr const char* ClassName = "NSOpenGLContext";
    using Super = platform::Object;
    static platform::MethodList Methods();

    ~NSOpenGLContext();
    NSOpenGLContext* initWithFormat(NSOpenGLPixelFormat* format, NSOpenGLContext* share);

    // Not retained: whoever sets it clears it before the view goes.
    void setView(NSView* view);
    NSView* view() const { return view_; }
    void clearDrawable() { view_ = nullptr; }
    // Follows the view's size.
    void update();

    // A context that the host has current on this thread is so again after clearCurrentContext.
    void makeCurrentContext();
    static void clearCurrentContext();

    // Shows the frame: while the view paints itself, at once; at other times the view is asked to.
    void flushBuffer();

private:
    bool UseSurface(int width, int height);
    void ReadFrame();

    // EGL's own types are pointers, but its headers bring in those of X11.
    void* config_ = nullptr;
    void* context_ = nullptr;
    void* surface_ = nullptr;
    int width_ = 0;
    int height_ = 0;
    NSView* view_ = nullptr;
    // For finished frames.
    unsigned framebuffer_ = 0;
    unsigned renderbuffer_ = 0;
    std::vector<uint32_t> pixels_;
};
