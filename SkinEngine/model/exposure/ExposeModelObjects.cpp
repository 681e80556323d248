/*
 * Copies access to a source model's exposed objects into a target model in two phases, because
 * each model is touched on its own thread. MakeProxies runs on the source's thread, tries each
 * identifier as five kinds of value, and queues an addition for each proxy that is requested.
 * AddProxies then runs those additions on the calling thread.
 */
#include "SkinEngine/model/exposure/ExposeModelObjects.h"

#include "SkinEngine/model/AddSkinObject.h"
#include "SkinEngine/model/CSkinModelExposure.h"
#include "SkinEngine/model/FindSkinObject.h"
#include "SkinEngine/model/ObjectIds.h"
#include "SkinEngine/model/exposure/MakeMTProxy.h"
#include "datamodel/Objects/captured/IDynamicPropertyValue.h"
#include "foundation/System/threads/Invoke.h"
#include "math/IBinaryFunction.h"
#include "math/IFunction.h"

#include <functional>

namespace Vantor::AppEngine {

using namespace DataModel;
using namespace DataModel::Objects;

namespace {

/// Makes the proxies on the source's thread, and adds them on the target's.
class CImport {
public:
    CImport(ISkinModel& target, ISkinModel& source, const ISkinModelExposure& requests)
        : target_(target), source_(source), requests_(requests) {}

    void MakeProxies() {
        for (const std::string& id : GetObjectIds(source_.GetExposedObjects())) {
            MakeProxy<double, IConstParamInfo>(id.c_str());
            MakeProxy<const char*, IConstStringInfo>(id.c_str());
            MakeProxy<const Math::IFunction&, IConstCurveInfo>(id.c_str());
            MakeProxy<const Math::IBinaryFunction&, IConstSurfaceInfo>(id.c_str());
            MakeProxy<const IDynamicPropertyValue&, IConstCustomPropertyInfo>(id.c_str());
        }
    }

    void AddProxies() {
        for (const auto& add : additions_)
            add();
    }

private:
    template <typename T, typename Info>
    void MakeProxy(const char* id) {
        ISkinDynamicObjectsDictionary& objects = source_.GetExposedObjects();
        // The writable interface is tried first; the constant one serves only objects that lack
        // it.
        if (auto* object = FindSkinObject<TICaptureObject<T, Info>>(objects, id, false))
            MakeIfRequested<TCaptureValueMTProxy<T, Info>>(id, object);
        else if (auto* shown = FindSkinObject<TIConstCaptureObject<T, Info>>(objects, id, false))
            MakeIfRequested<TConstCaptureValueMTProxy<T, Info>>(id, shown);
    }

    template <typename Proxy, typename Object>
    void MakeIfRequested(const char* id, Object* object) {
        const std::string model = source_.GetName();
        // Object "gain" of a model named "eq" becomes "eq.gain"; in a model without a name it
        // stays "gain".
        const std::string name = model.empty() ? id : model + "." + id;
        const int flags = GetRequest<Object>(requests_, name.c_str());
        if (!flags) return;
        // Held as a raw pointer because std::function needs a copyable closure, which a captured
        // unique_ptr would prevent. The addition takes ownership when it runs, so each one must
        // run exactly once.
        Object* proxy =
            MakeMTProxy<Proxy>(source_, id, object, target_.GetThreadInvoker()).release();
        additions_.push_back([=, this] {
            AddSkinObject(target_, name.c_str(), std::unique_ptr<Object>(proxy), flags);
        });
    }

    ISkinModel& target_;
    ISkinModel& source_;
    const ISkinModelExposure& requests_;
    std::vector<std::function<void()>> additions_;
};

} // namespace

void ExposeModelObjectsMT(ISkinModel& target, ISkinModel& source,
                          const ISkinModelExposure* requests) {
    CImport objects(target, source, OrUnfiltered(requests));
    // The wait makes the plain references in objects usable from the other thread, and completes
    // the list of additions before it is read below.
    System::InvokeAndWait(*source.GetThreadInvoker(), [&] { objects.MakeProxies(); });
    objects.AddProxies();
}

} // namespace Vantor::AppEngine
