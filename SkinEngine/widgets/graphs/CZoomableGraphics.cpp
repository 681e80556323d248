/*
 * Wires the listeners: a change of the drawer's size or of an axis's zoom announces new extra
 * pixels, while an event passed to RedrawOn repaints the drawer.
 */
#include "SkinEngine/widgets/graphs/CZoomableGraphics.h"

namespace Vantor::DataModel::GUIWidgets {

CZoomableGraphics::CZoomableGraphics(const Controls::IParamViewerConfig& xAxis,
                                     const Controls::IParamViewerConfig& yAxis)
    : xAxis_(xAxis), yAxis_(yAxis) {
    sizeListener_.ListenTo(&GetSizeChangedEvent());
    xZoomListener_.ListenTo(&xAxis.GetZoomChangedEvent());
    yZoomListener_.ListenTo(&yAxis.GetZoomChangedEvent());
}

void CZoomableGraphics::RedrawOn(Core::IEventProvider& first, Core::IEventProvider* second) {
    firstSourceListener_.ListenTo(&first);
    // Null when the drawer shows a single source.
    secondSourceListener_.ListenTo(second);
}

} // namespace Vantor::DataModel::GUIWidgets
