#include "SkinEngine/model/CMissingObjects.h"

namespace Vantor::AppEngine {

namespace {

constexpr const char* kUnknown = "?";

template <typename Info>
void Describe(Info& info, const char* comment) {
    info.SetName(kUnknown);
    info.SetComment(comment);
}

} // namespace

CMissingObjects::CMissingObjects() {
    const DataModel::Objects::CParamInfo axis(DataModel::Objects::kFloat, kUnknown, kUnknown);
    param.GetInfo().CopyFrom(axis);
    curve.GetInfo().SetXInfo(axis);
    curve.GetInfo().SetYInfo(axis);
    surface.GetInfo().SetXInfo(axis);
    surface.GetInfo().SetYInfo(axis);
    surface.GetInfo().SetZInfo(axis);
    string.SetValue(kUnknown);

    Describe(param.GetInfo(), "Parameter not found");
    Describe(curve.GetInfo(), "Curve not found");
    Describe(surface.GetInfo(), "Surface not found");
    Describe(string.GetInfo(), "String not found");
    Describe(action.GetInfo(), "Action not found");
}

} // namespace Vantor::AppEngine
