#pragma once

#include "SkinEngine/widgets/knobs/CMultiBitmapLinearDrawer.h"
#include "datamodel/Controls/IParamViewer.h"
#include "foundation/Core/events/TListener.h"
#include "foundation/Core/values/IValue.h"
#include "graphics/drawers/ImageDrawers.h"

namespace Vantor::DataModel::GUIWidgets {

/// A bar with a thumb that travels along it: sliders and linear meters. The bar is as long as the
/// drawer leaves it, so that the thumb stays inside at both ends. The viewer must outlive it.
class CBarAndThumbGraphics : public Graphics::C2DGraphicsBase {
public:
    /// For a coordinate of a reference point.
    static constexpr int kMiddle = -1;

    CMultiBitmapLinearDrawer& GetBar() { return bar_; }
    Graphics::CMultiImageDrawer& GetThumb() { return thumb_; }

    /// The thumb's reference point travels along the line through that of the bar.
    void SetBarReferencePoint(const Core::C2DPoint& point);
    void SetThumbReferencePoint(const Core::C2DPoint& point);

    Core::C2DPoint GetBarOrigin() const;
    Core::C2DPoint GetThumbOrigin() const;
    /// What the bar at its present size and the thumb on its whole way need.
    Core::C2DSize GetMinimumSize() const;
    /// Bar and thumb take the sizes of their pictures, the drawer its minimum size.
    void FitSizeToImages();

    void SetSize(const Core::C2DSize& size) override;
    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;
    bool HitTest(const Core::C2DPoint& point) const override;
    bool IsTransparent() const override;

protected:
    CBarAndThumbGraphics(const Controls::IParamViewer& viewer, int statesCount);

    void SetImageIndex(int index);

private:
    struct CLayout;

    CLayout GetLayout() const;
    void UpdatePosition();
    void RedrawThumb();
    void RedrawBar();

    const Controls::IParamViewer& viewer_;
    Core::C2DPoint barReference_{kMiddle, kMiddle};
    Core::C2DPoint thumbReference_{kMiddle, kMiddle};
    CMultiBitmapLinearDrawer bar_;
    Graphics::CMultiImageDrawer thumb_;
    Core::TListener<CBarAndThumbGraphics> positionListener_;
    Core::TListener<CBarAndThumbGraphics> reverseListener_;
};

/// Shows the pictures of a state, which must outlive it.
template <class State, int kStatesCount>
class TGUISkinParamLinearMeterGraphics : public CBarAndThumbGraphics {
public:
    TGUISkinParamLinearMeterGraphics(const Controls::IParamViewer& viewer,
                                     const Core::TIConstValue<State>& state)
        : CBarAndThumbGraphics(viewer, kStatesCount), state_(state),
          stateListener_(this, &TGUISkinParamLinearMeterGraphics::UpdateState) {
        stateListener_.ListenTo(&state.GetValueChangedEvent());
        UpdateState();
    }

private:
    void UpdateState() { SetImageIndex(static_cast<int>(state_.GetValue())); }

    const Core::TIConstValue<State>& state_;
    Core::TListener<TGUISkinParamLinearMeterGraphics> stateListener_;
};

} // namespace Vantor::DataModel::GUIWidgets
