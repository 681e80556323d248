/*
 * Draws with OpenGL into a view and looks at the pixels that arrive in its window, with and
 * without multisampling. GLView attaches its context to itself whenever it is drawn, paints a
 * fixed picture and flushes it. The window test gives one view a new context for each sample
 * count, marks it for display and reads the result through PixelAt.
 */
#include "tests/platform/appkit/TestOpenGL.h"
#include "tests/platform/appkit/TestView.h"

#include <OpenGL/gl.h>
#include <gtest/gtest.h>

namespace {

using platform::Ref;

Ref<NSOpenGLContext> MakeContext(NSOpenGLPixelFormatAttribute samples) {
    if (samples == 0) {
        return MakeOpenGLContext(
            {NSOpenGLPFAAccelerated, NSOpenGLPFADoubleBuffer, NSOpenGLPFADepthSize, 32});
    }
    // Flags stand alone in this list, while the depth size, sample buffers and samples are
    // followed by their value.
    return MakeOpenGLContext({NSOpenGLPFAAccelerated, NSOpenGLPFADoubleBuffer,
                              NSOpenGLPFANoRecovery, NSOpenGLPFADepthSize, 32,
                              NSOpenGLPFASampleBuffers, 1, NSOpenGLPFASamples, samples});
}

// Red above, blue below, and green in the lower left half, which ends in a slanted edge.
struct GLView : NSView {
    static constexpr const char* ClassName = "TestGLView";
    using Super = NSView;
    static platform::MethodList Methods() {
        return {platform::Method<&GLView::drawRect>("drawRect:"),
                platform::Method<&GLView::isFlipped>("isFlipped")};
    }
    bool isFlipped() { return flipped; }
    void drawRect(NSRect) {
        context->setView(this);
        context->makeCurrentContext();
        const auto width = static_cast<GLsizei>(bounds().size.width);
        const auto height = static_cast<GLsizei>(bounds().size.height);
        glViewport(0, 0, width, height);
        glEnable(GL_SCISSOR_TEST);
        // The scissor box is what confines glClear, which pays no heed to the viewport. In a view
        // 40 high, blue fills rows 0 to 19.
        glScissor(0, 0, width, height / 2);
        // Alpha is 0 here and for the red, yet the window's pixels are expected to be opaque.
        glClearColor(0, 0, 1, 0);
        glClear(GL_COLOR_BUFFER_BIT);
        glScissor(0, height / 2, width, height);
        glClearColor(1, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
        glDisable(GL_SCISSOR_TEST);
        glColor3f(0, 1, 0);
        glBegin(GL_TRIANGLES);
        // No matrix is set, so -1 to 1 spans the viewport: at 40 by 40 the corners are (0, 0),
        // (20, 0) and (0, 14).
        glVertex2f(-1, -1);
        glVertex2f(0, -1);
        glVertex2f(-1, -0.3F);
        glEnd();
        context->flushBuffer();
        NSOpenGLContext::clearCurrentContext();
    }
    Ref<NSOpenGLContext> context;
    bool flipped = false;
};

TEST(NSOpenGLContext, WorksBeforeItHasAView) {
    const Ref<NSOpenGLContext> context = MakeContext(4);
    ASSERT_TRUE(context);
    context->clearDrawable();
    context->makeCurrentContext();
    // glGetString returns null when no context is current, so it shows whether there is one.
    EXPECT_TRUE(glGetString(GL_VERSION));
    NSOpenGLContext::clearCurrentContext();
    EXPECT_FALSE(glGetString(GL_VERSION));
    constexpr NSOpenGLPixelFormatAttribute kUnknown = 1000;
    EXPECT_EQ(MakeOpenGLContext({kUnknown}), nullptr);
}

TEST(NSOpenGLContext, PutsItsFramesIntoTheWindow) {
    const Ref<NSWindow> window = MakeTestWindow();
    const auto view = Ref<GLView>::Adopt(platform::Create<GLView>());
    view->initWithFrame({{10, 10}, {40, 40}});
    window->contentView()->addSubview(view);
    const auto pixel = [&](CGFloat x, CGFloat y) {
        return platform::testing::PixelAt(window, {x, y});
    };
    // The context must still come, with fewer samples than asked for, as the loop draws with it
    // and expects a smooth edge.
    constexpr NSOpenGLPixelFormatAttribute kMoreThanAnyMachineHas = 4096;
    for (const auto samples : {0U, 4U, kMoreThanAnyMachineHas}) {
        const bool smooth = samples > 0;
        view->context = MakeContext(samples);
        // Flipping the view must not turn the picture over: the same pixels are expected either
        // way.
        view->flipped = smooth;
        view->setNeedsDisplay(true);
        EXPECT_EQ(pixel(40, 45), 0xFFFF0000);
        EXPECT_EQ(pixel(45, 12), 0xFF0000FF);
        EXPECT_EQ(pixel(10, 10), 0xFF00FF00);
        EXPECT_NE(pixel(9, 10), 0xFF00FF00);
        int mixed = 0;
        // This square holds just the blue and green part, as red begins at y = 30. Other colors
        // can come only from smoothing the slanted edge.
        for (CGFloat x = 10; x < 30; ++x) {
            for (CGFloat y = 10; y < 30; ++y)
                mixed += pixel(x, y) != 0xFF0000FF && pixel(x, y) != 0xFF00FF00;
        }
        EXPECT_EQ(mixed > 0, smooth);
    }
    // Both points lie outside the former 40 by 40 area, so they show that the drawable has grown
    // with the view.
    view->setFrameSize({80, 60});
    EXPECT_EQ(pixel(85, 65), 0xFFFF0000);
    EXPECT_EQ(pixel(85, 15), 0xFF0000FF);
    view->context->clearDrawable();
}

} // namespace
