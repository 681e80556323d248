/*
 * Looks up a text by identifier on the model's thread and wraps it there in a proxy, while the
 * calling thread waits. Create picks the writable or the constant kind by the interface asked for;
 * another interface or an identifier that is not found gives null.
 */
#include "SkinEngine/model/exposure/CAppNamedObjectsMTProxyFactory.h"

#include "SkinEngine/model/FindSkinObject.h"
#include "SkinEngine/model/exposure/MakeMTProxy.h"
#include "foundation/System/threads/Invoke.h"

namespace Vantor::AppEngine {

using namespace DataModel;
using namespace DataModel::Objects;

template <typename Interface, typename Proxy>
Interface* CAppNamedObjectsMTProxyFactory::CreateProxy(const char* id) {
    Interface* proxy = nullptr;
    System::InvokeAndWait(*source_->GetThreadInvoker(), [&] {
        if (auto* text = FindSkinObject<Interface>(source_->GetObjects(), id, false))
            proxy = MakeMTProxy<Proxy>(*source_, id, text, targetInvoker_).release();
    });
    return proxy;
}

void* CAppNamedObjectsMTProxyFactory::Create(const char* id, const char* interfaceId) {
    using CProxy = TCaptureValueMTProxy<const char*, IConstStringInfo>;
    using CConstProxy = TConstCaptureValueMTProxy<const char*, IConstStringInfo>;
    // The result turns into void* from exactly the interface asked for, so it has to be cast back
    // to that one.
    if (Core::StringsEqual(interfaceId, Runtime::kInterfaceIdOf<ICaptureString>))
        return CreateProxy<ICaptureString, CProxy>(id);
    if (Core::StringsEqual(interfaceId, Runtime::kInterfaceIdOf<IConstCaptureString>))
        return CreateProxy<IConstCaptureString, CConstProxy>(id);
    return nullptr;
}

} // namespace Vantor::AppEngine
