#pragma once

#include "SkinEngine/model/ISkinModel.h"

#include <concepts>
#include <memory>

// The operations of a model and its request filter for an object of any kind, chosen by its type.

namespace Vantor::AppEngine {

template <typename Object>
int GetRequest(const ISkinModelExposure& requests, const char* id) {
    if constexpr (std::derived_from<Object, Objects::IConstCaptureParam>)
        return requests.GetParamRequest(id);
    else if constexpr (std::derived_from<Object, Objects::IConstCaptureCurve>)
        return requests.GetCurveRequest(id);
    else if constexpr (std::derived_from<Object, Objects::IConstCaptureSurface>)
        return requests.GetSurfaceRequest(id);
    else
        return requests.GetStringRequest(id);
}

/// The object lives until the model is cleared, also when its identifier is refused.
template <typename Object>
bool AddSkinObject(ISkinModel& model, const char* id, std::unique_ptr<Object> object, int flags) {
    if constexpr (std::derived_from<Object, Objects::IConstCaptureParam>)
        return model.AddParam(id, object.release(), flags, true);
    else if constexpr (std::derived_from<Object, Objects::IConstCaptureCurve>)
        return model.AddCurve(id, object.release(), flags, true);
    else if constexpr (std::derived_from<Object, Objects::IConstCaptureSurface>)
        return model.AddSurface(id, object.release(), flags, true);
    else if constexpr (std::derived_from<Object, Objects::IConstCaptureString>)
        return model.AddString(id, object.release(), flags, true);
    else if constexpr (std::derived_from<Object, Objects::IConstCaptureCustomProperty>)
        return model.AddCustomProperty(id, object.release(), flags, true);
    else
        return model.AddAction(id, object.release(), flags, true);
}

/// Adds the object that `make` returns in a unique_ptr, but only makes it when it is requested.
/// Returns it, or null when it is not wanted.
template <typename Make>
auto* OfferSkinObject(ISkinModel& model, const ISkinModelExposure& requests, const char* id,
                      Make make) {
    using Object = typename decltype(make())::element_type;
    const int flags = GetRequest<Object>(requests, id);
    std::unique_ptr<Object> object = flags ? make() : nullptr;
    Object* const made = object.get();
    if (made) AddSkinObject(model, id, std::move(object), flags);
    return made;
}

} // namespace Vantor::AppEngine
