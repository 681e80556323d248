#pragma once

#include "SkinEngine/widgets/knobs/KnobControls.h"
#include "SkinEngine/widgets/knobs/LinearGraphics.h"
#include "datamodel/Controls/CParamControl.h"
#include "gui/light/CLightWidget.h"

namespace Vantor::DataModel::GUIWidgets {

/// Sliders have a picture for each state that every widget has, and none for pushed.
using CSkinParamLinearSliderGraphics =
    TGUISkinParamLinearMeterGraphics<GUI::IWidgetBase::EWidgetState, 4>;

/// The knob's mouse, except that a press beside the thumb first brings the thumb to the pointer.
/// Jump and drag are one gesture.
class CParamSliderMouseTarget : public CParamKnobMouseControl {
public:
    CParamSliderMouseTarget(GUI::ILightWidget& owner, CPushableWidgetState& state,
                            Controls::IParamControl& control, CBarAndThumbGraphics& drawer)
        : CParamKnobMouseControl(owner, state, control), drawer_(drawer) {}

private:
    void OnGrab(const Core::C2DPoint& point) override;
    double GetPositionAt(const Core::C2DPoint& point) const;

    CBarAndThumbGraphics& drawer_;
};

/// A thumb that the user drags along a bar, and that stays under the pointer. Belongs to its
/// parent; user-interface thread only. The parameter must outlive it or be replaced first.
class CSkinLinearParamSlider : public GUI::CLightWidget {
public:
    explicit CSkinLinearParamSlider(Objects::ICaptureParam* param);
    ~CSkinLinearParamSlider() override { DisconnectGraphics(); }

    void SetOrientation(bool isHorizontal);
    /// Lasts until the bar changes its size.
    void SetPixelRange(int pixels);

    Controls::CParamControl& GetControl() { return control_; }
    CPushableWidgetState& GetState() { return state_; }
    CSkinParamLinearSliderGraphics& GetDrawer() { return drawer_; }
    CParamSliderMouseTarget& GetMouseControl() { return mouse_; }

    Graphics::I2DGraphics& GetGraphics() override { return drawer_; }
    GUI::IMouseTarget& GetMouseTarget() override { return mouse_; }
    GUI::IKeyboardTarget& GetKeyboardTarget() override { return keyboard_; }

private:
    void UpdatePixelRange() { SetPixelRange(drawer_.GetBar().GetTravel()); }

    Controls::CParamControl control_;
    CPushableWidgetState state_{*this};
    CSkinParamLinearSliderGraphics drawer_{control_, GetStateValue()};
    CParamSliderMouseTarget mouse_{*this, state_, control_, drawer_};
    CParamKnobKeyboardControl keyboard_{*this, control_};
    Core::TListener<CSkinLinearParamSlider> barSizeListener_;
};

} // namespace Vantor::DataModel::GUIWidgets
