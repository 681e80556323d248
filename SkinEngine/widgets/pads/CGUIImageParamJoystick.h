#pragma once

#include "SkinEngine/widgets/CPushableWidgetState.h"
#include "SkinEngine/widgets/pads/CParamScratchPad.h"
#include "graphics/images/CImageCatalog.h"

namespace Vantor::DataModel::GUIWidgets {

/// A thumb whose centre shows two positions; nothing else is drawn or hit. The picture of the
/// normal state gives the thumb its size. State and viewers must outlive the drawer.
class CImageJoystickGraphics : public Graphics::C2DGraphicsBase {
public:
    CImageJoystickGraphics(const PushableWidget::IStateValue& state,
                           const Controls::IParamViewer& x, const Controls::IParamViewer& y);

    /// A picture of the thumb for each state.
    Graphics::CImageCatalog& GetCatalog() { return thumbs_; }

    /// From the edges to the ends of the thumb's travel.
    void SetHMargin(int pixels) { SetMargin(hMargin_, pixels); }
    void SetVMargin(int pixels) { SetMargin(vMargin_, pixels); }
    int GetHMargin() const { return hMargin_; }
    int GetVMargin() const { return vMargin_; }
    Core::IEventProvider& GetMarginsChangedEvent() { return marginsChangedEvent_; }
    /// What the margins leave of each side, if anything.
    Core::C2DSize GetTravel() const;

    void SetSize(const Core::C2DSize& size) override;
    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    bool IsTransparent() const override { return true; }

private:
    using Listener = Core::TListener<CImageJoystickGraphics>;

    int GetImageIndex() const { return static_cast<int>(state_.GetValue()); }
    Core::C2DRectangle GetThumbArea() const;
    void SetMargin(int& margin, int pixels);
    void MoveThumb();

    const PushableWidget::IStateValue& state_;
    const Controls::IParamViewer& x_;
    const Controls::IParamViewer& y_;
    Graphics::CImageCatalog thumbs_{PushableWidget::kStatesCount};
    int hMargin_ = 0;
    int vMargin_ = 0;
    /// Where the thumb has to be wiped away when it moves.
    Core::C2DRectangle drawnArea_;
    Core::CEventProvider marginsChangedEvent_;
    Listener xListener_{this, &CImageJoystickGraphics::MoveThumb};
    Listener yListener_{this, &CImageJoystickGraphics::MoveThumb};
    Listener stateListener_{this, &CImageJoystickGraphics::RedrawAll};
};

/// A scratch pad with a thumb that follows the pointer, and stays where it is let go.
class CGUIImageParamJoystick : public CThreeAxesWidget {
public:
    CGUIImageParamJoystick(Objects::ICaptureParam* x, Objects::ICaptureParam* y,
                           Objects::ICaptureParam* z);
    ~CGUIImageParamJoystick() override { DisconnectGraphics(); }

    /// A drag does not count as pushed.
    CPushableWidgetState& GetState() { return state_; }
    CImageJoystickGraphics& GetDrawer() { return drawer_; }

    Graphics::I2DGraphics& GetGraphics() override { return drawer_; }

private:
    using Listener = Core::TListener<CGUIImageParamJoystick>;

    void UpdatePixelRanges();

    CPushableWidgetState state_{*this};
    CImageJoystickGraphics drawer_{state_, GetXControl(), GetYControl()};
    Listener sizeListener_{this, &CGUIImageParamJoystick::UpdatePixelRanges};
    Listener marginsListener_{this, &CGUIImageParamJoystick::UpdatePixelRanges};
};

} // namespace Vantor::DataModel::GUIWidgets
