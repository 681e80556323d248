#pragma once

#include "foundation/Runtime/INamedObjectsFactory.h"

namespace Vantor::System {
class IThreadInvoker;
}

namespace Vantor::AppEngine {

class ISkinModel;

/// Hands the texts of a model, and nothing else, to a user on another thread as cross-thread
/// proxies, which may outlive the model. Made on the stack for one connection.
class CAppNamedObjectsMTProxyFactory : public Runtime::INamedObjectsFactory {
public:
    /// Without a target invoker the proxies fire no events and are up to date when read.
    CAppNamedObjectsMTProxyFactory(ISkinModel* source, System::IThreadInvoker* targetInvoker)
        : source_(source), targetInvoker_(targetInvoker) {}

    /// Waits for the model's thread.
    void* Create(const char* id, const char* interfaceId) override;

private:
    template <typename Interface, typename Proxy>
    Interface* CreateProxy(const char* id);

    ISkinModel* source_;
    System::IThreadInvoker* targetInvoker_;
};

} // namespace Vantor::AppEngine
