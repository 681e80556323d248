/*
 * Checks that painting through an NSOpenGLContext gives the host back the OpenGL context it had
 * current. Both tests make a host context current, one with GLX and the other with EGL, let
 * PaintGreen work in between, and then ask the same API which context is current. The GLX test
 * also reads a pixel of the host's window.
 */
#include "tests/platform/appkit/TestOpenGL.h"
#include "tests/platform/appkit/VirtualScreen.h"

#include <gtest/gtest.h>

#include <memory>

// Last: its macros have the names of much else.
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GL/glx.h>

// Hosts that paint with OpenGL themselves call a plug-in while their own context is current.
namespace {

using platform::Ref;

// Leaves with clearCurrentContext, after which the tests expect the host's context to be current
// again, not none.
void PaintGreen(NSOpenGLContext* context) {
    context->makeCurrentContext();
    glClearColor(0, 1, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    NSOpenGLContext::clearCurrentContext();
}

TEST(HostsOpenGL, IsLeftAlone) {
    const VirtualScreen screen;
    const std::unique_ptr<Display, decltype(&XCloseDisplay)> display(XOpenDisplay(nullptr),
                                                                     &XCloseDisplay);
    int attributes[] = {GLX_RGBA, None};
    const std::unique_ptr<XVisualInfo, decltype(&XFree)> visual(
        glXChooseVisual(display.get(), 0, attributes), &XFree);
    const Window root = DefaultRootWindow(display.get());
    XSetWindowAttributes look{};
    look.colormap = XCreateColormap(display.get(), root, visual->visual, AllocNone);
    // The visual may differ from the root window's, and X then refuses a window that would copy
    // its parent's colormap or border, so both are given.
    const Window window =
        XCreateWindow(display.get(), root, 0, 0, 10, 10, 0, visual->depth, InputOutput,
                      visual->visual, CWColormap | CWBorderPixel, &look);
    XMapWindow(display.get(), window);
    const GLXContext host = glXCreateContext(display.get(), visual.get(), nullptr, True);
    ASSERT_TRUE(glXMakeCurrent(display.get(), window, host));
    glClearColor(1, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);

    PaintGreen(MakeOpenGLContext({}));
    EXPECT_EQ(glXGetCurrentContext(), host);
    GLubyte color[4];
    glReadPixels(5, 5, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, color);
    // Still the host's red. A green clear that had reached its window would give 0 here and 255
    // below.
    EXPECT_EQ(color[0], 255);
    EXPECT_EQ(color[1], 0);
    glXMakeCurrent(display.get(), None, nullptr);
    glXDestroyContext(display.get(), host);
}

TEST(HostsOpenGL, MayBeOfTheSameKind) {
    const Ref<NSOpenGLContext> ours = MakeOpenGLContext({});
    const EGLDisplay display =
        eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    // Without this the thread's API is OpenGL ES, and eglCreateContext would go by that.
    eglBindAPI(EGL_OPENGL_API);
    const EGLContext host = eglCreateContext(display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, nullptr);
    ASSERT_TRUE(eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, host));
    PaintGreen(ours);
    EXPECT_EQ(eglGetCurrentContext(), host);
    eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroyContext(display, host);
}

} // namespace
