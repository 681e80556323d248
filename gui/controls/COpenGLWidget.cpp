/*
 * Draws a pyramid and a cube with fixed-function OpenGL and lets the mouse turn, move and zoom
 * them. DrawGL builds its matrix from the stored ratio, rotation and translation; setters and
 * mouse handlers change these, ask for a redraw and then notify. A listener may end the widget's
 * life, so work that follows a notification goes through life_. Mouse edits run within
 * transformCapture_: a left drag holds it from the press until EndDrag, while the wheel and the
 * right button open it for one change.
 */
#include "gui/controls/COpenGLWidget.h"

#include <OpenGL/gl.h>
#include <OpenGL/glu.h>

#include <algorithm>

namespace Vantor::GUI::OpenGL {

namespace {

// In degrees from the bottom to the top of the view, as gluPerspective takes it.
constexpr double kFieldOfView = 45;
constexpr double kNearest = 0.1f;
constexpr double kFarthest = 100;

constexpr float kWheelStep = 0.3f;
constexpr float kFineWheelStep = 0.03f;
// The eye looks along negative z, so farther away means a smaller number.
constexpr float kFarthestByWheel = -10;

/// How the current context maps the eye's coordinates to its window, whose y grows upwards.
class CCamera {
public:
    // Copies the state of the current context, which must therefore exist here. Afterwards the
    // projections only calculate, and the context may be released.
    CCamera() {
        glGetIntegerv(GL_VIEWPORT, viewport_);
        glGetDoublev(GL_PROJECTION_MATRIX, projection_);
    }

    std::array<double, 3> Project(const Vector& point) const {
        std::array<double, 3> window{};
        gluProject(point[kX], point[kY], point[kZ], kIdentity, projection_, viewport_, &window[kX],
                   &window[kY], &window[kZ]);
        return window;
    }

    /// Where the line through the pixel meets the plane at that depth.
    Vector UnprojectToPlane(const Core::C2DPoint& pixel, float z) const {
        const std::array<double, 3> front = Unproject(pixel, 0);
        const std::array<double, 3> back = Unproject(pixel, 1);
        // The line runs parallel to the plane, and the division below would be by zero.
        if (front[kZ] == back[kZ]) return {0, 0, z};
        // The share of the way from front to back: from -0.1 to -100, the plane at -10.09 gives
        // 9.99 / 99.9 = 0.1.
        const auto t = static_cast<float>((front[kZ] - z) / (front[kZ] - back[kZ]));
        const auto along = [&](EAxis axis) {
            return static_cast<float>(front[axis] + (back[axis] - front[axis]) * t);
        };
        return {along(kX), along(kY), z};
    }

private:
    static constexpr GLdouble kIdentity[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    std::array<double, 3> Unproject(const Core::C2DPoint& pixel, double depth) const {
        std::array<double, 3> point{};
        gluUnProject(pixel.GetX(), pixel.GetY(), depth, kIdentity, projection_, viewport_,
                     &point[kX], &point[kY], &point[kZ]);
        return point;
    }

    GLint viewport_[4];
    GLdouble projection_[16];
};

/// The angles after a turn in the eye's coordinates. Needs a current context.
Vector Turned(const Vector& angles, const CTrackball::CTurn& turn) {
    Matrix rotation;
    glMatrixMode(GL_MODELVIEW);
    glPushMatrix();
    glLoadIdentity();
    // OpenGL multiplies from the right, so the new turn stands to the left of the old rotation and
    // acts after it, about the eye's axes rather than the object's.
    glRotatef(turn.degrees, turn.axis[kX], turn.axis[kY], turn.axis[kZ]);
    glMultMatrixf(ComposeRotation(angles).data());
    glGetFloatv(GL_MODELVIEW_MATRIX, rotation.data());
    glPopMatrix();
    return DecomposeRotation(rotation);
}

// The fan starts at the tip, and the first corner is repeated at the end to close the fourth side.
// The base is not drawn.
void DrawPyramid(float centerX) {
    constexpr float kCorners[][2] = {{-1, 1}, {1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
    glBegin(GL_TRIANGLE_FAN);
    glColor3f(1, 0, 0);
    glVertex3f(centerX, 1, 0);
    for (const auto& [x, z] : kCorners) {
        // Neighbouring corners alternate between green and blue, since one coordinate changes sign
        // at each step.
        glColor3f(0, x != z, x == z);
        glVertex3f(centerX + x, -1, z);
    }
    glEnd();
}

void DrawCube(float centerX) {
    constexpr float kCorners[][2] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};
    glBegin(GL_QUADS);
    for (const EAxis axis : {kX, kY, kZ}) {
        for (const bool isPositive : {false, true}) {
            // Opposite faces have complementary colours.
            glColor3f((axis == kX) == isPositive, (axis == kY) == isPositive,
                      (axis == kZ) == isPositive);
            for (const auto& [u, v] : kCorners) {
                Vector corner;
                corner[axis] = isPositive ? 1 : -1;
                // The two remaining axes, found by counting on modulo 3, run round the square
                // while the face's own axis stays at 1 or -1.
                corner[(axis + 1) % 3] = u;
                corner[(axis + 2) % 3] = v;
                glVertex3f(centerX + corner[kX], corner[kY], corner[kZ]);
            }
        }
    }
    glEnd();
}

} // namespace

COpenGLWidget::~COpenGLWidget() {
    transformCapture_.EndCapture();
}

void COpenGLWidget::OnNativeDestroy(const Private::COSXNativeEvent& event) {
    // The release of the button may not arrive once the native view goes, so an open drag and its
    // capture are ended here.
    mouseTarget_.EndDrag();
    COpenGLWidgetBase::OnNativeDestroy(event);
}

void COpenGLWidget::SetRatio(EAxis axis, float ratio) {
    if (std::exchange(ratio_[axis], ratio) != ratio) Invalidate();
}

void COpenGLWidget::SetTranslation(EAxis axis, float value) {
    // An unchanged value neither redraws nor notifies, which also stops a listener that writes
    // back the value it has just read.
    if (std::exchange(translation_[axis], value) == value) return;
    Invalidate();
    translationEvents_[axis].Notify();
}

// Takes degrees but stores and compares radians.
void COpenGLWidget::SetRotation(EAxis axis, float degrees) {
    const float radians = ToRadians(degrees);
    if (std::exchange(rotation_[axis], radians) == radians) return;
    Invalidate();
    rotationEvents_[axis].Notify();
}

void COpenGLWidget::ResetTransform() {
    translation_ = defaultTranslation_;
    rotation_ = defaultRotation_;
    Invalidate();
    // Both sets of values are stored before the first event, so a listener sees the finished
    // reset. The rotation events are skipped if the widget has not survived the others.
    if (NotifyAll(translationEvents_)) NotifyAll(rotationEvents_);
}

bool COpenGLWidget::NotifyAll(std::array<Core::CEventProvider, 3>& events) {
    // Stops at the first event that the widget does not survive, as the remaining events would be
    // gone with it.
    return std::ranges::all_of(events, [this](Core::CEventProvider& event) {
        return life_.Survives([&] { event.Notify(); });
    });
}

void COpenGLWidget::InitGL() {
    const Core::C2DSize size = GetSize();
    // At least 1, so that a view without height does not divide by zero in the aspect ratio.
    const int width = std::max(size.GetWidth(), 1);
    const int height = std::max(size.GetHeight(), 1);
    glViewport(0, 0, width, height);
    glMatrixMode(GL_PROJECTION);
    glLoadIdentity();
    gluPerspective(kFieldOfView, static_cast<float>(width) / static_cast<float>(height), kNearest,
                   kFarthest);
    glHint(GL_PERSPECTIVE_CORRECTION_HINT, GL_NICEST);
    glMatrixMode(GL_MODELVIEW);
    glLoadIdentity();

    glClearDepth(1);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glClearColor(0, 0, 0, 0);
    // Smoothed lines and points get their soft edges through alpha, which shows only with blending
    // on.
    glEnable(GL_BLEND);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    glShadeModel(GL_SMOOTH);
    for (const GLenum smoothing : {GL_LINE_SMOOTH, GL_POINT_SMOOTH, GL_POLYGON_SMOOTH})
        glEnable(smoothing);
    for (const GLenum hint : {GL_LINE_SMOOTH_HINT, GL_POLYGON_SMOOTH_HINT, GL_POINT_SMOOTH_HINT})
        glHint(hint, GL_NICEST);
    glEnable(GL_MULTISAMPLE);
}

void COpenGLWidget::DrawGL() {
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glMatrixMode(GL_MODELVIEW);
    glPushMatrix();
    glLoadIdentity();
    // The call nearest the drawing acts first: a vertex is scaled along the object's own axes,
    // then turned, then moved. Another order would skew the shapes or swing them round the eye.
    glTranslatef(translation_[kX], translation_[kY], translation_[kZ]);
    glMultMatrixf(ComposeRotation(rotation_).data());
    glScalef(ratio_[kX], ratio_[kY], ratio_[kZ]);
    DrawScene();
    glPopMatrix();
}

void COpenGLWidget::DrawScene() {
    DrawPyramid(-1.5f);
    DrawCube(1.5f);
}

void COpenGLWidget::MoveScene(const Core::C2DPoint& from, const Core::C2DPoint& to) {
    if (!MakeCurrent()) return;
    const CCamera camera;
    // Released before the setters below, whose listeners may run code of their own.
    DoneCurrent();
    // Both pixels are carried to the plane at the scene's depth, so the scene keeps pace with the
    // mouse whether near or far.
    const Vector start = camera.UnprojectToPlane(from, translation_[kZ]);
    const Vector end = camera.UnprojectToPlane(to, translation_[kZ]);
    // The mouse's y grows downwards.
    life_.Survives([&] { SetTranslation(kX, translation_[kX] + end[kX] - start[kX]); },
                   [&] { SetTranslation(kY, translation_[kY] + start[kY] - end[kY]); });
}

void COpenGLWidget::TurnScene(const Core::C2DPoint& from, const Core::C2DPoint& to) {
    if (!MakeCurrent()) return;
    const Core::C2DSize size = GetSize();
    const std::array<double, 3> center = CCamera().Project(translation_);
    // OpenGL counts y from the bottom and the mouse from the top: in a view 400 high, a centre at
    // 150 lies at 250 for the mouse.
    const CTrackball ball(static_cast<float>(center[kX]),
                          static_cast<float>(size.GetHeight() - center[kY]), size);
    const CTrackball::CTurn turn = ball.Drag(from, to);
    // Has to come before DoneCurrent, as Turned works on the matrix stack of the current context.
    if (turn.degrees != 0) rotation_ = Turned(rotation_, turn);
    DoneCurrent();
    if (turn.degrees == 0) return;
    Invalidate();
    NotifyAll(rotationEvents_);
}

void COpenGLWidget::CMouseTarget::OnLeftButtonDown(const IMouseEvent& event) {
    lastPoint_ = event.GetPosition();
    isDragging_ = true;
    widget_.transformCapture_.BeginCapture();
}

void COpenGLWidget::CMouseTarget::EndDrag() {
    // Clearing the flag in the same step lets EndDrag be called again, or without a drag, and
    // still end the capture once.
    if (std::exchange(isDragging_, false)) widget_.transformCapture_.EndCapture();
}

template <class Change>
void COpenGLWidget::CMouseTarget::Edit(Change change) {
    Core::CCapture& capture = widget_.transformCapture_;
    // If the widget is gone, the test stops before isDragging_ is read. During a left drag the
    // capture stays open for EndDrag to close.
    if (widget_.life_.Survives([&] { capture.BeginCapture(); }, change) && !isDragging_)
        capture.EndCapture();
}

void COpenGLWidget::CMouseTarget::OnRightButtonDown(const IMouseEvent&) {
    Edit([this] { widget_.ResetTransform(); });
}

void COpenGLWidget::CMouseTarget::OnMouseWheel(const IMouseWheelEvent& event) {
    const float step = event.IsModifierDown(EModifierKey::Shift) ? kFineWheelStep : kWheelStep;
    const float z = widget_.translation_[kZ] - static_cast<float>(event.GetDelta()) * step;
    // Keeps z from -10 to 0: one step away from -9.9 would give -10.2 and stops at -10, one step
    // nearer from -0.1 stops at 0.
    const float limited = z > kFarthestByWheel ? std::min(z, 0.f) : kFarthestByWheel;
    Edit([&] { widget_.SetTranslation(kZ, limited); });
}

void COpenGLWidget::CMouseTarget::OnMouseDrag(const IMouseEvent& event) {
    if (!isDragging_) return;
    const Core::C2DPoint to = event.GetPosition();
    // The last point moves on even if the view proves too small below, so a later step does not
    // jump.
    const Core::C2DPoint from = std::exchange(lastPoint_, to);
    const Core::C2DSize size = widget_.GetSize();
    if (size.GetWidth() < 2 || size.GetHeight() < 2) return;
    const bool hasBothButtons =
        event.IsButtonDown(EMouseButton::Left) && event.IsButtonDown(EMouseButton::Right);
    if (hasBothButtons || event.IsModifierDown(EModifierKey::Control))
        widget_.MoveScene(from, to);
    else
        widget_.TurnScene(from, to);
}

} // namespace Vantor::GUI::OpenGL
