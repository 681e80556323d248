#pragma once

#include "datamodel/Controls/IParamViewer.h"
#include "foundation/Core/events/TListener.h"
#include "graphics/drawers/C2DGraphicsBase.h"

namespace Vantor::DataModel::GUIWidgets {

/// The base of the drawers that show a part of two axes. It tells by how many pixels the zoomed
/// whole is larger than the drawer, for skins that scroll it. The axes must outlive it.
class CZoomableGraphics : public Graphics::C2DGraphicsBase {
public:
    bool HitTest(const Core::C2DPoint&) const override { return true; }
    bool IsTransparent() const override { return true; }

    double GetXExtraPixels() const { return (xAxis_.GetZoom() - 1) * GetSize().GetWidth(); }
    double GetYExtraPixels() const { return (yAxis_.GetZoom() - 1) * GetSize().GetHeight(); }
    Core::IEventProvider& GetExtraPixelsChangedEvent() const { return extraPixelsChangedEvent_; }

protected:
    CZoomableGraphics(const Controls::IParamViewerConfig& xAxis,
                      const Controls::IParamViewerConfig& yAxis);

    /// The events of what the drawer shows. They must outlive it.
    void RedrawOn(Core::IEventProvider& first, Core::IEventProvider* second = nullptr);

    const Controls::IParamViewerConfig& xAxis_;
    const Controls::IParamViewerConfig& yAxis_;

private:
    using Listener = Core::TListener<CZoomableGraphics>;

    void NotifyExtraPixels() { extraPixelsChangedEvent_.Notify(); }

    mutable Core::CEventProvider extraPixelsChangedEvent_;
    Listener sizeListener_{this, &CZoomableGraphics::NotifyExtraPixels};
    Listener xZoomListener_{this, &CZoomableGraphics::NotifyExtraPixels};
    Listener yZoomListener_{this, &CZoomableGraphics::NotifyExtraPixels};
    Listener firstSourceListener_{this, &CZoomableGraphics::RedrawAll};
    Listener secondSourceListener_{this, &CZoomableGraphics::RedrawAll};
};

} // namespace Vantor::DataModel::GUIWidgets
