/*
 * Answers a client that asks for an object, in one pass by noting the name in the factory's
 * requests, in the other by looking it up.
 */
#include "SkinEngine/model/actions/AppModels.h"

#include "SkinEngine/model/factory/CSkinModelFactory.h"

namespace Vantor::AppEngine {

System::IThreadInvoker* CFactoryAppModel::GetThreadInvoker() const {
    return factory_.GetModel().GetThreadInvoker();
}

System::ITimerProvider* CFactoryAppModel::GetTimerProvider() const {
    return factory_.GetModel().GetTimerProvider();
}

Runtime::IDynamicObject* CPreProAppModel::GetObject(const char* id) {
    factory_.GetRequests().AddRequest(id);
    return nullptr;
}

Runtime::IDynamicObject* CLinkAppModel::GetObject(const char* id) {
    // The watch is set whether or not the lookup below finds anything.
    factory_.WatchObject(id, release_);
    return factory_.GetObjects().Find(id);
}

} // namespace Vantor::AppEngine
