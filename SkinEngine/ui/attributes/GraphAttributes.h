#pragma once

#include "SkinEngine/ui/attributes/ControlOptions.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/builder/Links.h"
#include "datamodel/Controls/FunctionViewers.h"

#include <limits>

namespace Vantor::AppEngine {

// What the elements of flat graphs and of 3D objects share.

/// Binds an axis to a description, and reads its options.
inline void ReadDescribedAxis(CElement& element, DataModel::Controls::CParamViewerConfig& axis,
                              const std::string& prefix = "") {
    LinkParamInfo(element, axis, prefix);
    ReadViewerConfigOptions(element, axis, prefix);
}

/// Binds two curves that are drawn against each other, and reads their options.
inline void ReadCurvePair(CElement& element, DataModel::Controls::CCurveViewer& x,
                          DataModel::Controls::CCurveViewer& y) {
    LinkCurve(element, x, "x_");
    LinkCurve(element, y, "y_");
    ReadCurveViewerOptions(element, x, "x_curve.");
    ReadCurveViewerOptions(element, y, "y_curve.");
}

/// The text colour, unless the attribute has another.
inline Graphics::CColor ReadLineColor(const CElement& element, const char* name = "color") {
    return ReadColor(element.GetAttributes(), name, element.GetStyle().color);
}

template <class Drawer>
void ReadGradient(const CElement& element, Drawer& drawer) {
    drawer.SetLowColor(ReadColor(element.GetAttributes(), "low_color", {0, 0, 0}));
    drawer.SetHighColor(ReadColor(element.GetAttributes(), "high_color", {255, 255, 255}));
}

inline Objects::CParamInfo MakeCountInfo(double defaultValue) {
    return DataModel::MakeIntegerInfo(0, std::numeric_limits<int>::max(), defaultValue);
}

/// Reads and exposes the number of points of a pair of curves.
template <class Drawer>
void ReadPositionsCount(CElement& element, Drawer& drawer) {
    drawer.SetPositionsCount(element.GetInt("positions_count", Drawer::kDefaultPositionsCount));
    element.Expose("positions_count", [&] {
        return DataModel::WrapParam(MakeCountInfo(drawer.GetPositionsCount()), drawer,
                                    &Drawer::GetPositionsCount, &Drawer::SetPositionsCount);
    });
}

} // namespace Vantor::AppEngine
