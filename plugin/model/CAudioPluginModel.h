#pragma once

#include "foundation/Core/CCharString.h"
#include "foundation/Core/TSingletonInstance.h"
#include "foundation/Serialization/ISerializable.h"
#include "foundation/System/threads/CMTEventProvider.h"
#include "foundation/System/threads/CMessageLoop.h"
#include "plugin/editor/CGUIConnections.h"
#include "plugin/model/IAudioPluginModel.h"
#include "plugin/model/ModelFiles.h"

namespace Vantor::Audio::Plugin {

/// The models of one plug-in instance, as far as its data folder has files for them. The plug-in
/// core owns it. Between the calls of Connect any thread may use it, and then waits for the thread
/// of the models, which also fires the events. Without model files there is no such thread.
class CAudioPluginModel : public IAudioPluginModel, public Serialization::ISerializable {
public:
    ~CAudioPluginModel() override;

    /// Loads the instance's own model anew, and the others if they are missing. Null releases all.
    void Connect(const IPluginGUIConnections* connections);

    /// True without a model.
    bool IsEnabled() const override;
    void SetEnabled(bool isEnabled) override;
    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChanged_.event; }

    const AppEngine::ISkinModel* GetModel() const override { return model_.get(); }
    AppEngine::ISkinModel* GetModel() override { return model_.get(); }
    const AppEngine::ISkinModel* GetSharedModel() const override { return sharedModel_.get(); }
    AppEngine::ISkinModel* GetSharedModel() override { return sharedModel_.get(); }
    const AppEngine::ISkinModel* GetGlobalModel() const override { return globalModel_.get(); }
    AppEngine::ISkinModel* GetGlobalModel() override { return globalModel_.get(); }

    Core::IEventProvider& GetStateChangedEvent() const override { return stateChanged_.event; }
    Core::IEventProvider& GetTrackedStateChangedEvent() const override {
        return trackedStateChanged_.event;
    }

    /// Of the instance's own model only. A whole state that lacks it resets it.
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

    // Empty while it is not connected.
    void GetModelFilePath(Core::CCharString& path) const;
    void GetSharedModelFilePath(Core::CCharString& path) const;
    void GetGlobalModelFilePath(Core::CCharString& path) const;

private:
    /// A command that fires an event.
    struct CRelay : Core::ICommand {
        void Execute() override { event.Notify(); }

        mutable System::CMTEventProvider event;
    };

    template <class Function>
    void OnModelThread(Function function) const;
    void LoadMissingModels();
    void LoadOwnModel(const char* path);
    void ReleaseOwnModel();
    const char* GetElementName() const;

    CGUIConnections connections_;
    mutable Core::TSingletonInstance<System::CMessageLoopThread, System::CCriticalSection> thread_;
    CRelay enabledChanged_;
    CRelay stateChanged_;
    CRelay trackedStateChanged_;
    CModelPtr model_;
    CModelPtr sharedModel_;
    CModelPtr globalModel_;
};

} // namespace Vantor::Audio::Plugin
