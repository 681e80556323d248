// How objects enter a skin model: the interfaces they are registered under, the objects derived
// from them, and the lists they join.

#include "SkinEngine/model/CSkinModel.h"
#include "SkinEngine/model/DerivedIds.h"
#include "SkinEngine/parser/objects/CDynamicObject.h"
#include "SkinEngine/wrappers/WrapValue.h"
#include "datamodel/ICollection.h"
#include "datamodel/IDisconnectAndPause.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "datamodel/Objects/captured/IAction.h"
#include "datamodel/Objects/descriptions/TFunctionInfo.h"
#include "datamodel/TICaptureObjectProxy.h"
#include "foundation/CoreUtilities/TDestroyAdapter.h"

#include <concepts>
#include <limits>

namespace Vantor::AppEngine {

using namespace DataModel;
using namespace DataModel::Objects;

namespace {

// Join("gain", ".min") gives "gain.min". A null text counts as empty, since a std::string must not
// be built from null.
std::string Join(const char* text, const char* suffix) {
    return std::string(Core::OrEmpty(text)) + suffix;
}

// The static type Object decides at compile time: of the interfaces listed, only those it publicly
// derives from are added. A writable parameter passed as IConstCaptureParam thus gets no
// ICaptureParam, which keeps it read only for the skin. The null pointers only carry the types.
template <typename... Interfaces, typename Object>
void AddInterfaces(Runtime::CDynamicObject& entry, const Object& object) {
    const auto add = [&]<typename Interface>(const Interface*) {
        if constexpr (std::derived_from<Object, Interface>) entry.AddInterface<Interface>(object);
    };
    (add(static_cast<const Interfaces*>(nullptr)), ...);
}

/// The object answers for the interfaces of the type it is handed over as.
template <typename Object>
bool Register(CDynamicObjectsDictionary& objects, const char* id, const Object& object) {
    auto entry = std::make_unique<Runtime::CDynamicObject>();
    AddInterfaces<IConstCaptureParam, ICaptureParam, IConstCaptureCurve, ICaptureCurve,
                  IConstCaptureSurface, ICaptureSurface, IConstCaptureString, ICaptureString,
                  IConstCaptureCustomProperty, ICaptureCustomProperty,
                  Core::IValueChangedEventProvider, IConstParamInfo, IConstAction, IConstCollection,
                  ICollection>(*entry, object);
    // These casts look at the runtime type instead, so the refresh time is found whatever
    // interface the object was handed over as, but it is offered for proxies only.
    const auto* timed = dynamic_cast<const Core::IRefreshTime*>(&object);
    if (timed && dynamic_cast<const IProxyValueUpdate*>(&object))
        entry->AddInterface<Core::IRefreshTime>(*timed);
    // The dictionary takes over the entry, not the object behind it, which must live as long as it
    // is registered.
    return objects.Add(id, entry.release(), true);
}

// A parameter has one description, a type whose description has axes has one for each, and others
// succeed with none. A taken identifier ends the loop: if ".y_info" is taken, ".x_info" stays
// registered and ".z_info" is not tried.
template <typename Object>
bool RegisterInfos(CDynamicObjectsDictionary& objects, const char* id, const Object& object) {
    if constexpr (std::derived_from<Object, IConstCaptureParam>) {
        return Register<IConstParamInfo>(objects, Join(id, kInfoSuffix).c_str(), object.GetInfo());
    } else if constexpr (requires { GetAxes(object.GetInfo()); }) {
        auto suffix = kAxisInfoSuffixes.begin();
        for (const IConstParamInfo* axis : GetAxes(object.GetInfo()))
            if (!Register(objects, Join(id, *suffix++).c_str(), *axis)) return false;
    }
    return true;
}

/// A number of a parameter's description that a skin can have as a parameter of its own.
struct CRangeParam {
    int flag;
    const char* idSuffix;
    const char* nameSuffix;
    double (IConstParamInfo::*get)() const;
    void (IParamInfo::*set)(double);
};

const CRangeParam kRangeParams[] = {
    {kRequestDefault, kDefaultSuffix, " Default", &IConstParamInfo::GetDefault,
     &IParamInfo::SetDefault},
    {kRequestMin, kMinSuffix, " Min", &IConstParamInfo::GetMin, &IParamInfo::SetMin},
    {kRequestMax, kMaxSuffix, " Max", &IConstParamInfo::GetMax, &IParamInfo::SetMax},
};

// Copies the source's description and makes the number's present value the default: the maximum 10
// of "Gain" becomes "Gain Max" with default 10, at first still with Gain's own range.
CParamInfo Describe(const CRangeParam& param, const IConstParamInfo& source) {
    CParamInfo info(source);
    info.SetName(Join(source.GetName(), param.nameSuffix).c_str());
    info.SetDefault((source.*param.get)());
    return info;
}

std::unique_ptr<ICaptureParam> Wrap(const CRangeParam& param, IParamInfo& source) {
    CParamInfo info = Describe(param, source);
    // The copied range would tie a limit to the very bounds it is meant to move: with 0 to 10, a
    // new maximum of 20 would lie outside. lowest() is the most negative double, whereas min()
    // would be a tiny positive one.
    info.SetMin(std::numeric_limits<double>::lowest());
    info.SetMax(std::numeric_limits<double>::max());
    return WrapParam(info, source, param.get, param.set, source.GetChangedEvent());
}

std::unique_ptr<IConstCaptureParam> Wrap(const CRangeParam& param, const IConstParamInfo& source) {
    CParamInfo info = Describe(param, source);
    // A read only limit is described by its present value alone, a maximum of 10 as 10 to 10. The
    // default keeps the source's range.
    if (param.flag != kRequestDefault) {
        info.SetMin(info.GetDefault());
        info.SetMax(info.GetDefault());
    }
    return WrapConstParam(info, source, param.get, source.GetChangedEvent());
}

} // namespace

// A taken identifier stops further registration, but Keep runs regardless, so that an owned object
// is taken over in any case. The range parameters come last because their wrappers use the
// object's description: they must stand behind the object in owned_, which Clear empties from the
// newest.
template <typename Object>
bool CSkinModel::Add(const char* id, Object* object, int flags, bool owned) {
    // An object that is not requested counts as added, so that its descriptions and range can be
    // registered without it.
    bool isAdded = !(flags & kRequestObject) || Register(objects_, id, *object);
    if (isAdded && (flags & kRequestInfo)) isAdded = RegisterInfos(objects_, id, *object);
    // Without flags nothing was registered, so the object is not in use although isAdded is true.
    Keep(object, isAdded && flags != 0, owned);
    if constexpr (std::derived_from<Object, IConstCaptureParam>)
        return isAdded && AddRangeParams(id, object->GetInfo(), flags);
    return isAdded;
}

// An owned object is disconnected also when nobody can reach it: it still listens to its sources.
template <typename Object>
void CSkinModel::Keep(Object* object, bool isInUse, bool owned) {
    auto* connected = dynamic_cast<Core::IDisconnect*>(object);
    if (connected && (isInUse || owned)) connected_.push_back(connected);
    // A proxy that nobody can reach is not refreshed, even when it is owned.
    auto* proxy = dynamic_cast<IProxyValueUpdate*>(object);
    if (proxy && isInUse) proxies_.push_back(proxy);
    if (owned) Own(object);
}

template <typename Object>
void CSkinModel::Own(Object* object) {
    owned_.push_back(std::make_unique<CoreUtilities::TDestroyAdapter<Object>>(object));
}

// A taken identifier skips only its own number: the others are still added, and the result is
// false.
template <typename Info>
bool CSkinModel::AddRangeParams(const char* id, Info& info, int flags) {
    bool isAdded = true;
    for (const CRangeParam& param : kRangeParams) {
        if (!(flags & param.flag)) continue;
        auto wrapper = Wrap(param, info);
        // The wrapper stays in its unique_ptr until it is registered, so one that is refused is
        // deleted here and joins no list.
        if (Register(objects_, Join(id, param.idSuffix).c_str(), *wrapper))
            Keep(wrapper.release(), true, true);
        else
            isAdded = false;
    }
    return isAdded;
}

// The pointer type picks the template instance, and with it the interfaces and the Wrap overload
// that the parameter gets.
bool CSkinModel::AddParam(const char* id, CCaptureParam* param, int flags, bool owned) {
    return Add(id, param, flags, owned);
}

bool CSkinModel::AddParam(const char* id, ICaptureParam* param, int flags, bool owned) {
    return Add(id, param, flags, owned);
}

bool CSkinModel::AddParam(const char* id, IConstCaptureParam* param, int flags, bool owned) {
    return Add(id, param, flags, owned);
}

bool CSkinModel::AddCurve(const char* id, ICaptureCurve* curve, int flags, bool owned) {
    return Add(id, curve, flags, owned);
}

bool CSkinModel::AddCurve(const char* id, IConstCaptureCurve* curve, int flags, bool owned) {
    return Add(id, curve, flags, owned);
}

bool CSkinModel::AddString(const char* id, ICaptureString* string, int flags, bool owned) {
    return Add(id, string, flags, owned);
}

bool CSkinModel::AddString(const char* id, IConstCaptureString* string, int flags, bool owned) {
    return Add(id, string, flags, owned);
}

bool CSkinModel::AddSurface(const char* id, ICaptureSurface* surface, int flags, bool owned) {
    return Add(id, surface, flags, owned);
}

bool CSkinModel::AddSurface(const char* id, IConstCaptureSurface* surface, int flags, bool owned) {
    return Add(id, surface, flags, owned);
}

bool CSkinModel::AddCustomProperty(const char* id, ICaptureCustomProperty* property, int flags,
                                   bool owned) {
    return Add(id, property, flags, owned);
}

bool CSkinModel::AddCustomProperty(const char* id, IConstCaptureCustomProperty* property, int flags,
                                   bool owned) {
    return Add(id, property, flags, owned);
}

// A borrowed action bypasses Keep, which would put it into connected_ if it can be disconnected.
bool CSkinModel::AddAction(const char* id, IConstAction* action, bool owned) {
    return owned ? Add(id, action, kRequestObject, true) : Register(objects_, id, *action);
}

bool CSkinModel::AddAction(const char* id, IConstActionWrapper* action, int flags, bool owned) {
    return Add(id, action, flags, owned);
}

bool CSkinModel::AddCollection(const char* id, IConstCollection* collection, bool owned) {
    return Add(id, collection, kRequestObject, owned);
}

bool CSkinModel::AddCollection(const char* id, ICollection* collection, bool owned) {
    return Add(id, collection, kRequestObject, owned);
}

void CSkinModel::AddDisconnectAndPause(IDisconnectAndPause* link, bool owned) {
    // The model starts disabled, so links added while it is being built are paused at once.
    if (!isEnabled_) link->Pause(true);
    links_.push_back(link);
    if (owned) Own(link);
}

void CSkinModel::AddDisconnect(Core::IDisconnect* object, bool owned) {
    connected_.push_back(object);
    if (owned) Own(object);
}

} // namespace Vantor::AppEngine
