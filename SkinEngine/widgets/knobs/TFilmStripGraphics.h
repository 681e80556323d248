#pragma once

#include "SkinEngine/widgets/CPushableWidgetState.h"
#include "datamodel/Controls/IParamViewer.h"
#include "foundation/Core/Numbers.h"
#include "graphics/drawers/ImageDrawers.h"

#include <algorithm>

namespace Vantor::DataModel::GUIWidgets {

/// Shows a position as a frame of a film strip; the state of the widget chooses the strip. Viewer
/// and state must outlive it.
template <class State, int kStatesCount>
class TFilmStripGraphics : public Graphics::CMultiFilmStripDrawer {
public:
    static constexpr int kDefaultImagesCount = 2;

    TFilmStripGraphics(Controls::IParamViewer& viewer, const Core::TIConstValue<State>& state)
        : viewer_(viewer), state_(state) {
        GetCatalog().SetCount(kStatesCount);
        SetFrameCount(framesCount_);
        positionListener_.ListenTo(&viewer.GetPositionChangedEvent());
        stateListener_.ListenTo(&state.GetValueChangedEvent());
        UpdateFrame();
    }

    /// At least 1. The viewer gets a step for each frame.
    void SetImagesCount(int count) {
        framesCount_ = std::max(count, 1);
        SetFrameCount(framesCount_);
        viewer_.SetStepsCount(framesCount_);
        UpdateFrame();
    }
    void SetImageOrientation(bool isVertical) { SetVertical(isVertical); }
    void FitSizeToImages() { FitSizeToFrames(); }

    /// The frames next to the one that shows are not part of the widget.
    bool HitTest(const Core::C2DPoint& point) const override {
        return point.IsInside(GetArea()) && CMultiFilmStripDrawer::HitTest(point);
    }

private:
    void UpdateFrame() {
        SetFrame(Core::TruncateToInt((framesCount_ - 1) * viewer_.GetPosition() + 0.5));
        SetImageIndex(static_cast<int>(state_.GetValue()));
    }

    Controls::IParamViewer& viewer_;
    const Core::TIConstValue<State>& state_;
    int framesCount_ = kDefaultImagesCount;
    Core::TListener<TFilmStripGraphics> positionListener_{this, &TFilmStripGraphics::UpdateFrame};
    Core::TListener<TFilmStripGraphics> stateListener_{this, &TFilmStripGraphics::UpdateFrame};
};

using CParamKnobGraphics =
    TFilmStripGraphics<PushableWidget::EStateValue, PushableWidget::kStatesCount>;

} // namespace Vantor::DataModel::GUIWidgets
