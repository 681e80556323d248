#pragma once

#include "platform/appkit/views/NSView.h"

#include <AppKit/NSOpenGL.h>

// What kind of picture OpenGL shall paint.
struct NSOpenGLPixelFormat : platform::Object {
    static constexpr const char* ClassName = "NSOpenGLPixelFormat";
    using Super = platform::Object;
    static platform::MethodList Methods();

    // Gives the receiver back and answers null when it does not know an attribute. Of the samples a
    // pixel, a frame gets as many as the machine has.
    NSOpenGLPixelFormat* initWithAttributes(const NSOpenGLPixelFormatAttribute* attributes);

    int Samples() const { return samples_; }

private:
    int samples_ = 0;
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
    void MakeFrame();
    void ReadFrame();

    void* context_ = nullptr; // EGL's own type is a pointer, but its headers bring in those of X11
    NSView* view_ = nullptr;
    int samples_ = 0;
    int width_ = 1;
    int height_ = 1;
    // Ours, since not every display can paint several samples a pixel into its own.
    unsigned painted_ = 0;
    unsigned finished_ = 0; // with one sample a pixel
    unsigned renderbuffers_[3]{};
    std::vector<uint32_t> pixels_; // empty until there are buffers of that size
};
