#pragma once

#include "SkinEngine/widgets/CGesture.h"
#include "SkinEngine/widgets/ParamInput.h"
#include "SkinEngine/widgets/native/FineEditOpeners.h"
#include "datamodel/Controls/CParamControl.h"
#include "gui/input/ForwardingTargets.h"
#include "gui/light/ILightWidget.h"

namespace Vantor::DataModel::GUIWidgets {

/// What the mouse and the keys of a scratch pad or a joystick work on.
struct CPadAxes {
    struct CAxis {
        explicit CAxis(Objects::ICaptureParam* param) : control(param) {}

        Controls::CParamControl control;
        /// The pixels, turns of the wheel or strokes of a key for all positions; 0 stops the axis.
        int pixelRange = 40;
    };

    CPadAxes(Objects::ICaptureParam* x, Objects::ICaptureParam* y, Objects::ICaptureParam* z)
        : x(x), y(y), z(z) {}

    CAxis x, y, z;
    /// Whether a value for z can be typed.
    bool isZEditEnabled = true;
};

/// A knob's mouse with three axes: a drag moves x and y from where they are, the wheel z. A member
/// of its widget, declared after the axes. Does nothing while the widget is disabled.
class CScratchPadMouseControl : public GUI::CMouseTarget {
public:
    CScratchPadMouseControl(GUI::ILightWidget& widget, CPadAxes& axes);

    /// The key with which a click resets the parameters.
    void SetResetModifierKeys(GUI::EModifierKey key) { resetModifier_ = key; }

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;
    void OnLeftButtonUp(const GUI::IMouseEvent& event) override;
    void OnLeftDoubleClick(const GUI::IMouseEvent& event) override;
    void OnRightButtonDown(const GUI::IMouseEvent& event) override;
    void OnRightButtonUp(const GUI::IMouseEvent&) override { rightClick_.End(); }
    /// No button is down, so a dialog has taken the release of any that was.
    void OnMouseMove(const GUI::IMouseEvent&) override { Interrupt(); }
    void OnMouseDrag(const GUI::IMouseEvent& event) override;
    void OnMouseWheel(const GUI::IMouseWheelEvent& event) override;

private:
    /// Returns whether the drag is a fine one: on both axes, even if only one can be fine.
    bool UpdateFineMode(const GUI::IMouseEvent& event);
    void Interrupt();

    GUI::ILightWidget& widget_;
    CPadAxes& axes_;
    Controls::IParamControl& x_ = axes_.x.control;
    Controls::IParamControl& y_ = axes_.y.control;
    Controls::IParamControl& z_ = axes_.z.control;
    GUI::EModifierKey resetModifier_ = GUI::EModifierKey::Alt;
    CDragAxis xDrag_{x_};
    CDragAxis yDrag_{y_};
    CGesture drag_{&x_, &y_};
    CGesture rightClick_{&x_, &y_, &z_};
    CGesture reset_{&x_, &y_, &z_};
    CGesture wheel_{&z_};
    CParamFineEditOpener fineEdit_;
    CInterruptListener interruptListener_{widget_, {&x_, &y_, &z_}, [this] { Interrupt(); }};
};

/// The keys of the same widgets: the arrows move x and y, the page keys y, "+" and "-" z. Gestures
/// end with the release of a key or with the focus.
class CScratchPadKeyboardControl : public GUI::CKeyboardTarget {
public:
    CScratchPadKeyboardControl(GUI::ILightWidget& widget, CPadAxes& axes);

    void OnKeyDown(const GUI::IKeyEvent& event) override;
    void OnKeyUp(const GUI::IKeyEvent& event) override;
    bool AcceptsKey(const GUI::IKeyEvent& event) override;
    void OnKillFocus(const GUI::IEvent&) override { EndGestures(); }

private:
    void OpenFineEdit();
    /// False when that was the end of the widget.
    bool EndGestures();

    GUI::ILightWidget& widget_;
    CPadAxes& axes_;
    Controls::IParamControl& x_ = axes_.x.control;
    Controls::IParamControl& y_ = axes_.y.control;
    Controls::IParamControl& z_ = axes_.z.control;
    CGesture xGesture_{&x_};
    CGesture yGesture_{&y_};
    CGesture zGesture_{&z_};
    CGesture reset_{&x_, &y_, &z_};
    CParamFineEditOpener fineEdit_;
    CInterruptListener interruptListener_{widget_, {&x_, &y_, &z_}, [this] { EndGestures(); }};
};

} // namespace Vantor::DataModel::GUIWidgets
