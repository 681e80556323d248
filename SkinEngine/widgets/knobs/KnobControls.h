#pragma once

#include "SkinEngine/widgets/CGesture.h"
#include "SkinEngine/widgets/CPushableWidgetState.h"
#include "SkinEngine/widgets/ParamInput.h"
#include "SkinEngine/widgets/native/FineEditOpeners.h"
#include "gui/input/ForwardingTargets.h"
#include "gui/light/ILightWidget.h"

namespace Vantor::DataModel::GUIWidgets {

inline constexpr int kDefaultKnobPixelRange = 60;

/// The mouse on a knob, a slider or a text that is dragged: drag, wheel, reset, and a double click
/// to type a value. A member of its widget, declared after the control and the state. Does nothing
/// while the widget is disabled.
class CParamKnobMouseControl : public GUI::CMouseTarget {
public:
    CParamKnobMouseControl(GUI::ILightWidget& owner, CPushableWidgetState& state,
                           Controls::IParamControl& control);

    void SetPixelRange(int pixels) { pixelRange_ = pixels; }
    void SetOrientation(bool isHorizontal) { isHorizontal_ = isHorizontal; }
    /// The key with which a click resets the parameter.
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

protected:
    /// Runs inside the gesture of a drag, before the drag takes its start from the position.
    virtual void OnGrab(const Core::C2DPoint&) {}
    Controls::IParamControl& GetControl() const { return control_; }

private:
    void EndDrag();
    void Interrupt();
    int GetPixel(const GUI::IMouseEvent& event) const;

    GUI::ILightWidget& owner_;
    CPushableWidgetState& state_;
    Controls::IParamControl& control_;
    double pixelRange_ = kDefaultKnobPixelRange;
    bool isHorizontal_ = false;
    GUI::EModifierKey resetModifier_ = GUI::EModifierKey::Alt;
    CDragAxis axis_{control_};
    CGesture drag_{&control_};
    CGesture rightClick_{&control_};
    CGesture instant_{&control_}; // the wheel, a click that resets
    CParamFineEditOpener fineEdit_;
    CInterruptListener interruptListener_{owner_, {&control_}, [this] { Interrupt(); }};
};

/// The keys of the same widgets. A gesture lasts from the press of a key to its release, or until
/// the focus goes: it follows the mouse, and the release would then reach another widget.
class CParamKnobKeyboardControl : public GUI::CKeyboardTarget {
public:
    CParamKnobKeyboardControl(GUI::ILightWidget& owner, Controls::IParamControl& control);

    void SetPixelRange(int pixels) { pixelRange_ = pixels; }
    /// How far one stroke of an arrow key moves the position.
    double GetStep() const { return GUIWidgets::GetStep(control_, pixelRange_); }
    /// As a page key does: the gesture stays open until a key comes up or the focus goes.
    void StepPages(int pages) { Step(pages * control_.GetPageRatio()); }

    void OnKeyDown(const GUI::IKeyEvent& event) override;
    void OnKeyUp(const GUI::IKeyEvent& event) override;
    bool AcceptsKey(const GUI::IKeyEvent& event) override;
    void OnKillFocus(const GUI::IEvent&) override { gesture_.End(); }

private:
    void Step(double steps);

    GUI::ILightWidget& owner_;
    Controls::IParamControl& control_;
    double pixelRange_ = kDefaultKnobPixelRange;
    CGesture gesture_{&control_};
    CParamFineEditOpener fineEdit_;
    CInterruptListener interruptListener_{owner_, {&control_}, [this] { gesture_.End(); }};
};

} // namespace Vantor::DataModel::GUIWidgets
