#pragma once

#include "datamodel/Core/CCapture.h"
#include "foundation/Core/events/CLifeGuard.h"
#include "gui/controls/SceneGeometry.h"
#include "gui/input/ForwardingTargets.h"
#include "gui/osx/opengl/COpenGLWidgetBase.h"

namespace Vantor::GUI::OpenGL {

/// Shows a scene, which is scaled, rotated and then translated, to a fixed camera at the origin
/// that looks along the negative z axis. The user turns the scene by dragging, moves it with
/// Control held, pushes it away with the wheel and resets it with the right button. Angles are in
/// degrees.
class COpenGLWidget : public COpenGLWidgetBase {
public:
    ~COpenGLWidget() override;

    void SetXRatio(float ratio) { SetRatio(kX, ratio); }
    void SetYRatio(float ratio) { SetRatio(kY, ratio); }
    void SetZRatio(float ratio) { SetRatio(kZ, ratio); }
    float GetXRatio() const { return ratio_[kX]; }
    float GetYRatio() const { return ratio_[kY]; }
    float GetZRatio() const { return ratio_[kZ]; }

    void SetTranslationX(float value) { SetTranslation(kX, value); }
    void SetTranslationY(float value) { SetTranslation(kY, value); }
    void SetTranslationZ(float value) { SetTranslation(kZ, value); }
    float GetTranslationX() const { return translation_[kX]; }
    float GetTranslationY() const { return translation_[kY]; }
    float GetTranslationZ() const { return translation_[kZ]; }
    Core::IEventProvider& GetTranslationXChangedEvent() const { return translationEvents_[kX]; }
    Core::IEventProvider& GetTranslationYChangedEvent() const { return translationEvents_[kY]; }
    Core::IEventProvider& GetTranslationZChangedEvent() const { return translationEvents_[kZ]; }

    void SetRotationX(float degrees) { SetRotation(kX, degrees); }
    void SetRotationY(float degrees) { SetRotation(kY, degrees); }
    void SetRotationZ(float degrees) { SetRotation(kZ, degrees); }
    float GetRotationX() const { return ToDegrees(rotation_[kX]); }
    float GetRotationY() const { return ToDegrees(rotation_[kY]); }
    float GetRotationZ() const { return ToDegrees(rotation_[kZ]); }
    Core::IEventProvider& GetRotationXChangedEvent() const { return rotationEvents_[kX]; }
    Core::IEventProvider& GetRotationYChangedEvent() const { return rotationEvents_[kY]; }
    Core::IEventProvider& GetRotationZChangedEvent() const { return rotationEvents_[kZ]; }

    // What ResetTransform goes back to.
    void SetDefaultTranslationX(float value) { defaultTranslation_[kX] = value; }
    void SetDefaultTranslationY(float value) { defaultTranslation_[kY] = value; }
    void SetDefaultTranslationZ(float value) { defaultTranslation_[kZ] = value; }
    void SetDefaultRotationX(float degrees) { defaultRotation_[kX] = ToRadians(degrees); }
    void SetDefaultRotationY(float degrees) { defaultRotation_[kY] = ToRadians(degrees); }
    void SetDefaultRotationZ(float degrees) { defaultRotation_[kZ] = ToRadians(degrees); }
    /// Fires all six events, whether anything changed or not.
    void ResetTransform();

    /// The user's gestures on the scene.
    Core::CCapture& GetTransformCapture() { return transformCapture_; }

    IMouseTarget& GetMouseTarget() override { return mouseTarget_; }

protected:
    /// Draws in the scene's own coordinates; here a pyramid and a cube, to show that all works.
    virtual void DrawScene();

    void InitGL() override;
    void DrawGL() override;
    void OnNativeDestroy(const Private::COSXNativeEvent& event) override;

private:
    class CMouseTarget : public GUI::CMouseTarget {
    public:
        explicit CMouseTarget(COpenGLWidget& widget)
            : GUI::CMouseTarget(&widget.CWidget::GetMouseTarget()), widget_(widget) {}

        void OnLeftButtonDown(const IMouseEvent& event) override;
        void OnLeftButtonUp(const IMouseEvent&) override { EndDrag(); }
        void OnRightButtonDown(const IMouseEvent& event) override;
        /// No button is down, so a dialog has taken the release of any that was.
        void OnMouseMove(const IMouseEvent&) override { EndDrag(); }
        void OnMouseDrag(const IMouseEvent& event) override;
        void OnMouseWheel(const IMouseWheelEvent& event) override;
        void EndDrag();

    private:
        /// A whole gesture, or a part of the drag's.
        template <class Change>
        void Edit(Change change);

        COpenGLWidget& widget_;
        Core::C2DPoint lastPoint_;
        bool isDragging_ = false;
    };

    void SetRatio(EAxis axis, float ratio);
    void SetTranslation(EAxis axis, float value);
    void SetRotation(EAxis axis, float degrees);
    /// False when a listener has deleted the widget.
    bool NotifyAll(std::array<Core::CEventProvider, 3>& events);
    void MoveScene(const Core::C2DPoint& from, const Core::C2DPoint& to);
    void TurnScene(const Core::C2DPoint& from, const Core::C2DPoint& to);

    Vector ratio_{1, 1, 1};
    Vector translation_{};
    Vector defaultTranslation_{};
    Vector rotation_{}; // in radians
    Vector defaultRotation_{};
    mutable std::array<Core::CEventProvider, 3> translationEvents_;
    mutable std::array<Core::CEventProvider, 3> rotationEvents_;
    Core::CCapture transformCapture_;
    Core::CLifeGuard life_;
    CMouseTarget mouseTarget_{*this};
};

} // namespace Vantor::GUI::OpenGL
