#include "plugin/model/CAudioPluginModel.h"

#include "SkinEngine/model/ISkinModel.h"
#include "foundation/System/files/Files.h"
#include "foundation/System/threads/Invoke.h"
#include "plugin/model/LoadPluginSkinModel.h"
#include "plugin/settings/IAudioPluginDataPath.h"
#include "plugin/state/ReadOrReset.h"

#include <exception>

namespace Vantor::Audio::Plugin {

CAudioPluginModel::~CAudioPluginModel() {
    Connect(nullptr);
}

template <class Function>
void CAudioPluginModel::OnModelThread(Function function) const {
    // Memory may run out there, where nobody would catch it.
    std::exception_ptr failure;
    System::InvokeAndWait(*thread_.GetInstance(), [&] {
        try {
            function();
        } catch (const std::exception&) {
            failure = std::current_exception();
        }
    });
    if (failure) std::rethrow_exception(failure);
}

void CAudioPluginModel::Connect(const IPluginGUIConnections* connections) {
    if (model_) OnModelThread([this] { ReleaseOwnModel(); });
    connections_.CopyFrom(connections);
    if (connections)
        LoadMissingModels();
    else if (sharedModel_ || globalModel_)
        OnModelThread([this] {
            sharedModel_.reset();
            globalModel_.reset();
        });
}

void CAudioPluginModel::LoadMissingModels() {
    Core::CCharString path;
    GetGlobalModelFilePath(path);
    if (!globalModel_ && System::FileExists(path))
        OnModelThread([&] {
            globalModel_ = LoadGlobalModel(*thread_.GetInstance(), path,
                                           connections_.dataPath->GetPreferencesFolderPath());
        });

    GetSharedModelFilePath(path);
    if (!sharedModel_ && System::FileExists(path))
        OnModelThread([&] { sharedModel_ = LoadSharedModel(*thread_.GetInstance(), path); });

    GetModelFilePath(path);
    if (System::FileExists(path)) OnModelThread([&] { LoadOwnModel(path); });
}

void CAudioPluginModel::LoadOwnModel(const char* path) {
    model_ = LoadModel(*thread_.GetInstance(), [&](auto& model, auto& log) {
        AppEngine::LoadPluginSkinModel(path, model, connections_, &log, &stateChanged_,
                                       &trackedStateChanged_, sharedModel_.get(),
                                       globalModel_.get());
    });
    if (!model_) return;
    model_->GetTrackedStateChangedEvent().Connect(&trackedStateChanged_);
    model_->GetStateChangedEvent().Connect(&stateChanged_);
    model_->GetEnabledChangedEvent().Connect(&enabledChanged_);
}

void CAudioPluginModel::ReleaseOwnModel() {
    model_->GetTrackedStateChangedEvent().DisconnectAll(&trackedStateChanged_);
    model_->GetStateChangedEvent().DisconnectAll(&stateChanged_);
    model_->GetEnabledChangedEvent().DisconnectAll(&enabledChanged_);
    model_.reset();
}

bool CAudioPluginModel::IsEnabled() const {
    bool isEnabled = true;
    if (model_) OnModelThread([&] { isEnabled = model_->IsEnabled(); });
    return isEnabled;
}

void CAudioPluginModel::SetEnabled(bool isEnabled) {
    if (model_) OnModelThread([&] { model_->SetEnabled(isEnabled); });
}

const char* CAudioPluginModel::GetElementName() const {
    return GetStoredName(model_->GetName());
}

bool CAudioPluginModel::Serialize(Serialization::IWriteDataStream& stream) const {
    if (model_) OnModelThread([&] { stream.WriteObject(GetElementName(), *model_); });
    return true;
}

bool CAudioPluginModel::DeSerialize(const Serialization::IReadDataStream& stream) {
    if (model_) OnModelThread([&] { ReadOrReset(stream, GetElementName(), *model_); });
    return true;
}

void CAudioPluginModel::GetModelFilePath(Core::CCharString& path) const {
    path = connections_.dataPath ? connections_.dataPath->GetModelFilePath() : "";
}

void CAudioPluginModel::GetSharedModelFilePath(Core::CCharString& path) const {
    path = connections_.dataPath ? connections_.dataPath->GetSharedModelFilePath() : "";
}

void CAudioPluginModel::GetGlobalModelFilePath(Core::CCharString& path) const {
    path = connections_.dataPath ? connections_.dataPath->GetGlobalModelFilePath() : "";
}

} // namespace Vantor::Audio::Plugin
