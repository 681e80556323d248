#pragma once

#include "SkinEngine/model/actions/ICustomAction.h"

#include <functional>

namespace Vantor::AppEngine {

/// What the model of both passes has in common. They live on the stack around a Connect.
class CFactoryAppModel : public virtual IAppModelConnect {
public:
    explicit CFactoryAppModel(CSkinModelFactory& factory) : factory_(factory) {}
    System::IThreadInvoker* GetThreadInvoker() const override;
    System::ITimerProvider* GetTimerProvider() const override;

protected:
    CSkinModelFactory& factory_;
};

/// The model of the pre-parse: requests what it is asked for, and finds nothing.
class CPreProAppModel : public CFactoryAppModel {
public:
    using CFactoryAppModel::CFactoryAppModel;
    Runtime::IDynamicObject* GetObject(const char* id) override;
};

/// The model at link time.
class CLinkAppModel : public CFactoryAppModel {
public:
    /// `release` runs when an object that was handed out goes before the model does.
    CLinkAppModel(CSkinModelFactory& factory, std::function<void()> release)
        : CFactoryAppModel(factory), release_(std::move(release)) {}
    Runtime::IDynamicObject* GetObject(const char* id) override;

private:
    std::function<void()> release_;
};

/// The pre-parse of a custom action or widget, in which it has no log.
template <class Client, class Model>
void RequestObjectsOf(Client& client, Model& model) {
    Core::IMessageLog* const previous = client.SetLog(nullptr);
    client.Connect(model);
    client.Disconnect();
    client.SetLog(previous);
}

/// Connects a custom action or widget, which has this log meanwhile.
template <class Client, class Model>
bool ConnectWithLog(Client& client, Model& model, Core::IMessageLog* log) {
    Core::IMessageLog* const previous = client.SetLog(log);
    const bool isConnected = client.Connect(model);
    client.SetLog(previous);
    return isConnected;
}

} // namespace Vantor::AppEngine
