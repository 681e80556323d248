/*
 * Draws a coloured pyramid with OpenGL inside an ordinary view. The constructor makes the context,
 * lockFocus ties it to the view and brings it up to date, and drawRect then paints into it.
 * Without a context, each of these steps does nothing more, and the view stays usable.
 */
#include "tools/appkitdemo/Pyramid.h"

#include <OpenGL/gl.h>
#include <OpenGL/glu.h>

using platform::Ref;

platform::MethodList Pyramid::Methods() {
    using platform::Method;
    return {Method<&Pyramid::isOpaque>("isOpaque"), Method<&Pyramid::lockFocus>("lockFocus"),
            Method<&Pyramid::drawRect>("drawRect:")};
}

Pyramid::Pyramid() {
    // Keys that take a value are followed by it, the others stand alone, and a zero ends the list.
    constexpr NSOpenGLPixelFormatAttribute kAttributes[] = {NSOpenGLPFAAccelerated,
                                                            NSOpenGLPFADoubleBuffer,
                                                            NSOpenGLPFADepthSize,
                                                            32,
                                                            NSOpenGLPFASampleBuffers,
                                                            1,
                                                            NSOpenGLPFASamples,
                                                            4,
                                                            0};
    const auto format = Ref<NSOpenGLPixelFormat>::Adopt(
        platform::Create<NSOpenGLPixelFormat>()->initWithAttributes(kAttributes));
    context_ = Ref<NSOpenGLContext>::Adopt(
        platform::Create<NSOpenGLContext>()->initWithFormat(format, nullptr));
}

Pyramid::~Pyramid() {
    // The context may not keep a drawable whose view is going away.
    if (context_) context_->clearDrawable();
}

void Pyramid::lockFocus() {
    NSView::lockFocus();
    if (!context_) return;
    if (context_->view() != this) context_->setView(this);
    // Needed even when the view is the same, since its size or position may have changed since the
    // last drawing.
    context_->update();
}

void Pyramid::drawRect(NSRect) {
    if (!context_) return;
    context_->makeCurrentContext();
    const NSSize size = bounds().size;
    glViewport(0, 0, static_cast<GLsizei>(size.width), static_cast<GLsizei>(size.height));
    glMatrixMode(GL_PROJECTION);
    glLoadIdentity();
    gluPerspective(45, size.width / size.height, 0.1, 100);
    glMatrixMode(GL_MODELVIEW);
    glLoadIdentity();
    // OpenGL applies the last of these to the points first: the pyramid turns by 30 degrees, tips
    // its top towards the eye by 20, and then moves 4 away.
    glTranslatef(0, 0, -4);
    glRotatef(20, 1, 0, 0);
    glRotatef(30, 0, 1, 0);
    glEnable(GL_DEPTH_TEST);
    glClearColor(0.1F, 0.12F, 0.15F, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);

    constexpr float kBase[][3] = {{-1, -1, 1}, {1, -1, 1}, {1, -1, -1}, {-1, -1, -1}};
    constexpr float kColors[][3] = {
        {0.9F, 0.3F, 0.2F}, {0.2F, 0.7F, 0.4F}, {0.2F, 0.4F, 0.9F}, {0.9F, 0.8F, 0.2F}};
    glBegin(GL_TRIANGLES);
    // Each side joins the tip to two neighbouring corners; side 3 takes corners 3 and 0. The base
    // is left out, as the tilt keeps it out of sight.
    for (int side = 0; side < 4; ++side) {
        glColor3fv(kColors[side]);
        glVertex3f(0, 1, 0);
        glVertex3fv(kBase[side]);
        glVertex3fv(kBase[(side + 1) % 4]);
    }
    glEnd();
    // The drawing went to the back buffer and shows only after this swap.
    context_->flushBuffer();
    // Leaves no context current, so that later OpenGL calls elsewhere cannot land in this view.
    NSOpenGLContext::clearCurrentContext();
}
