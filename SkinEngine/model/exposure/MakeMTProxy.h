#pragma once

#include "SkinEngine/model/ISkinModel.h"
#include "datamodel/proxies/TCaptureValueMTProxy.h"

namespace Vantor::AppEngine {

/// A cross-thread proxy of an object of the model, which may outlive both. For the model's thread.
template <typename Proxy, typename Object>
std::unique_ptr<Proxy> MakeMTProxy(ISkinModel& model, const char* id, Object* object,
                                   System::IThreadInvoker* targetInvoker) {
    auto proxy = std::make_unique<Proxy>(object, targetInvoker, model.GetThreadInvoker());
    model.AddDependent(id, proxy->GetSourceSide());
    return proxy;
}

} // namespace Vantor::AppEngine
