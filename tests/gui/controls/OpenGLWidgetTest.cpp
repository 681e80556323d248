#include "gui/controls/COpenGLWidget.h"
#include "tests/CEventCounter.h"
#include "tests/gui/GuiTest.h"

#include <OpenGL/gl.h>

#include <cmath>
#include <cstdlib>
#include <numbers>

namespace Vantor::GUI::OpenGL {
namespace {

using User::MouseButton;

struct OpenGLWidgetTest : GuiTest {
    OpenGLWidgetTest() {
        scene.SetDefaultTranslationZ(-6);
        scene.ResetTransform();
        scene.GetTransformCapture().GetBeginCaptureEvent().Connect(&begins);
        scene.GetTransformCapture().GetEndCaptureEvent().Connect(&ends);
        Place(scene, {0, 0, 301, 201});
    }
    void Drag(const Core::C2DPoint& from, const Core::C2DPoint& to, NSUInteger modifiers = 0) {
        User::Press(scene, from, MouseButton::Left, modifiers);
        User::Move(scene, to, modifiers);
        User::Release(scene, to, MouseButton::Left, modifiers);
    }

    // The cube's near face is blue.
    static constexpr uint32_t kBlue = 0x0000FF;
    CEventCounter begins, ends;
    COpenGLWidget scene;
};

TEST_F(OpenGLWidgetTest, DrawsAtEverySizeAndLeavesNoContextCurrent) {
    EXPECT_STRNE(scene.GetRenderer(), "");
    EXPECT_EQ(User::PixelAt(scene, {240, 80}), kBlue);
    EXPECT_EQ(User::PixelAt(scene, {150, 20}), 0u);
    scene.SetSize({0, 0});
    platform::testing::Turn();
    scene.SetSize({150, 100});
    EXPECT_EQ(User::PixelAt(scene, {120, 40}), kBlue);
    EXPECT_EQ(glGetString(GL_VERSION), nullptr);

    scene.DestroyNative();
    scene.CreateInWidget(&content);
    EXPECT_EQ(User::PixelAt(scene, {120, 40}), kBlue);
}

TEST_F(OpenGLWidgetTest, IsForgottenByAViewThatOutlivesIt) {
    auto other = std::make_unique<COpenGLWidget>();
    Place(*other, {0, 0, 301, 201});
    scene.DestroyNative();
    const platform::Ref<NSView> view(static_cast<NSView*>(other->GetNativeHandle()));
    other.reset();
    User::WindowOf(content)->contentView()->addSubview(view);
    EXPECT_NE(User::PixelAt(content, {240, 80}), kBlue);
}

// In a process of its own, whose OpenGL finds no driver.
TEST(OpenGLWidgetDeathTest, DrawsNothingOnAMachineWithoutOpenGL) {
    struct CWithoutDriver : OpenGLWidgetTest {
        void TestBody() override {}
        bool IsBlank() {
            Drag({150, 100}, {190, 120});
            Drag({150, 100}, {190, 120}, NSControlKeyMask);
            return scene.IsCreated() && !*scene.GetRenderer() &&
                   User::PixelAt(scene, {240, 80}) == User::PixelAt(content, {350, 250});
        }
    };
    const auto run = [] {
        setenv("__EGL_VENDOR_LIBRARY_FILENAMES", "", true);
        std::_Exit(CWithoutDriver().IsBlank() ? 0 : 1);
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "");
}

TEST_F(OpenGLWidgetTest, ADragTurnsTheNearSideAlong) {
    Drag({150, 100}, {225, 100}); // half way to the rim of the ball
    EXPECT_NEAR(scene.GetRotationY(), -30, 0.5);
    EXPECT_NEAR(scene.GetRotationX(), 0, 0.5);
    EXPECT_NEAR(scene.GetRotationZ(), 0, 0.5);
}

TEST_F(OpenGLWidgetTest, ADragWithControlKeepsTheSceneUnderTheMouse) {
    Drag({150, 100}, {190, 120}, NSControlKeyMask);
    const double unitsPerPixel = 2 * 6 * std::tan(std::numbers::pi / 8) / 201;
    EXPECT_NEAR(scene.GetTranslationX(), 40 * unitsPerPixel, 1e-3);
    EXPECT_NEAR(scene.GetTranslationY(), -20 * unitsPerPixel, 1e-3);
}

TEST_F(OpenGLWidgetTest, TheWheelStaysInItsRangeAndTheRightButtonResets) {
    User::Scroll(scene, {10, 10}, 1);
    EXPECT_FLOAT_EQ(scene.GetTranslationZ(), -6.3f);
    User::Scroll(scene, {10, 10}, 100);
    EXPECT_EQ(scene.GetTranslationZ(), -10);
    User::Scroll(scene, {10, 10}, -100);
    EXPECT_EQ(scene.GetTranslationZ(), 0);
    User::Click(scene, {10, 10}, MouseButton::Right);
    EXPECT_EQ(scene.GetTranslationZ(), -6);
    EXPECT_EQ(begins.count, 4);
    EXPECT_EQ(ends.count, 4);
}

TEST_F(OpenGLWidgetTest, ADragIsOneGestureThatEndsWithTheView) {
    User::Press(scene, {150, 100});
    User::Scroll(scene, {150, 100}, 1);
    EXPECT_EQ(ends.count, 0);
    scene.DestroyNative();
    EXPECT_EQ(begins.count, 1);
    EXPECT_EQ(ends.count, 1);
}

TEST(SceneGeometry, DecomposedAnglesComposeTheSameRotation) {
    for (const float y : {0.f, 40.f, 130.f, 90.f, -90.f}) {
        const Matrix rotation = ComposeRotation({ToRadians(25), ToRadians(y), ToRadians(-70)});
        const Matrix again = ComposeRotation(DecomposeRotation(rotation));
        for (size_t i = 0; i < rotation.size(); ++i)
            EXPECT_NEAR(again[i], rotation[i], 1e-5) << y << " degrees, element " << i;
    }
}

} // namespace
} // namespace Vantor::GUI::OpenGL
