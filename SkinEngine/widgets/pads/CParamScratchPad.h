#pragma once

#include "SkinEngine/widgets/pads/ScratchPadControls.h"
#include "graphics/drawers/PlainDrawers.h"
#include "gui/light/CLightWidget.h"

namespace Vantor::DataModel::GUIWidgets {

/// A widget that edits three parameters, which must outlive it or be replaced first. Belongs to its
/// parent; user-interface thread only.
class CThreeAxesWidget : public GUI::CLightWidget {
public:
    Controls::CParamControl& GetXControl() { return axes_.x.control; }
    Controls::CParamControl& GetYControl() { return axes_.y.control; }
    Controls::CParamControl& GetZControl() { return axes_.z.control; }
    CScratchPadMouseControl& GetMouseControl() { return mouse_; }
    void SetZEditEnabled(bool isEnabled) { axes_.isZEditEnabled = isEnabled; }

    GUI::IMouseTarget& GetMouseTarget() override { return mouse_; }
    GUI::IKeyboardTarget& GetKeyboardTarget() override { return keyboard_; }

protected:
    CThreeAxesWidget(Objects::ICaptureParam* x, Objects::ICaptureParam* y,
                     Objects::ICaptureParam* z);

    CPadAxes axes_;

private:
    CScratchPadMouseControl mouse_{*this, axes_};
    CScratchPadKeyboardControl keyboard_{*this, axes_};
};

/// An invisible area that works like a knob with two directions to drag in and the wheel.
class CParamScratchPad : public CThreeAxesWidget {
public:
    CParamScratchPad(Objects::ICaptureParam* x, Objects::ICaptureParam* y,
                     Objects::ICaptureParam* z);
    ~CParamScratchPad() override { DisconnectGraphics(); }

    void SetXPixelRange(int pixels) { axes_.x.pixelRange = pixels; }
    void SetYPixelRange(int pixels) { axes_.y.pixelRange = pixels; }
    void SetZPixelRange(int pixels) { axes_.z.pixelRange = pixels; }
    int GetXPixelRange() const { return axes_.x.pixelRange; }
    int GetYPixelRange() const { return axes_.y.pixelRange; }
    int GetZPixelRange() const { return axes_.z.pixelRange; }

    Graphics::I2DGraphics& GetGraphics() override { return drawer_; }

private:
    Graphics::C2DEmptyGraphics drawer_;
};

} // namespace Vantor::DataModel::GUIWidgets
