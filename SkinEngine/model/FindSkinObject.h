#pragma once

#include "SkinEngine/parser/objects/IDynamicObjectsDictionary.h"
#include "datamodel/ICollection.h"
#include "datamodel/Objects/captured/IAction.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"

namespace Vantor::AppEngine {

namespace Objects = DataModel::Objects;

/// What messages call the kinds of object that can be looked up.
template <typename Interface>
inline constexpr const char* kKindWord = nullptr;

// clang-format off
template <> inline constexpr const char* kKindWord<Objects::IConstParamInfo> = "parameter info";
template <> inline constexpr const char* kKindWord<Objects::IConstCaptureParam> = "read only parameter";
template <> inline constexpr const char* kKindWord<Objects::ICaptureParam> = "parameter";
template <> inline constexpr const char* kKindWord<Objects::IConstCaptureCurve> = "read only curve";
template <> inline constexpr const char* kKindWord<Objects::ICaptureCurve> = "curve";
template <> inline constexpr const char* kKindWord<Objects::IConstCaptureSurface> = "read only surface";
template <> inline constexpr const char* kKindWord<Objects::ICaptureSurface> = "surface";
template <> inline constexpr const char* kKindWord<Objects::IConstCaptureString> = "read only string";
template <> inline constexpr const char* kKindWord<Objects::ICaptureString> = "string";
template <> inline constexpr const char* kKindWord<Objects::IConstCaptureCustomProperty> = "read only custom property";
template <> inline constexpr const char* kKindWord<Objects::ICaptureCustomProperty> = "custom property";
template <> inline constexpr const char* kKindWord<Objects::IConstAction> = "action";
template <> inline constexpr const char* kKindWord<DataModel::IConstCollection> = "read only collection";
template <> inline constexpr const char* kKindWord<DataModel::ICollection> = "collection";
// clang-format on

/// The interface of an object that was looked up, which may be null, with the same messages.
void* QuerySkinInterface(Runtime::IDynamicObject* object, const char* id, const char* interfaceId,
                         const char* kindWord, Core::IMessageLog* log);

/// The untyped half of FindSkinObject. Reports nothing without a kind word.
void* FindSkinInterface(ISkinDynamicObjectsDictionary& objects, const char* id,
                        const char* interfaceId, const char* kindWord);

/// The object of that identifier as an Interface, valid while it is registered. Null when there is
/// none or it is of another kind; that is reported as an error to the dictionary's log.
template <typename Interface>
Interface* FindSkinObject(ISkinDynamicObjectsDictionary& objects, const char* id,
                          bool isReported = true) {
    return static_cast<Interface*>(FindSkinInterface(objects, id,
                                                     Runtime::kInterfaceIdOf<Interface>,
                                                     isReported ? kKindWord<Interface> : nullptr));
}

} // namespace Vantor::AppEngine
