#pragma once

#include "foundation/Serialization/ISerializable.h"
#include "foundation/System/CMTEventProvider.h"
#include "plugin/editor/CGUIConnections.h"
#include "plugin/model/IAudioPluginModel.h"

namespace Vantor::Audio::Plugin {

/// The models of one plug-in instance. There are none yet, so there is nothing to enable or to
/// store: reading model files takes the engine that also runs skins. The plug-in core owns it.
class CAudioPluginModel : public IAudioPluginModel, public Serialization::ISerializable {
public:
    /// Null releases the models.
    void Connect(const IPluginGUIConnections* connections) { connections_.CopyFrom(connections); }

    bool IsEnabled() const override { return true; }
    void SetEnabled(bool) override {}
    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }

    const AppEngine::ISkinModel* GetModel() const override { return nullptr; }
    AppEngine::ISkinModel* GetModel() override { return nullptr; }
    const AppEngine::ISkinModel* GetSharedModel() const override { return nullptr; }
    AppEngine::ISkinModel* GetSharedModel() override { return nullptr; }
    const AppEngine::ISkinModel* GetGlobalModel() const override { return nullptr; }
    AppEngine::ISkinModel* GetGlobalModel() override { return nullptr; }

    Core::IEventProvider& GetStateChangedEvent() const override { return stateChangedEvent_; }
    Core::IEventProvider& GetTrackedStateChangedEvent() const override {
        return trackedStateChangedEvent_;
    }

    bool Serialize(Serialization::IWriteDataStream&) const override { return true; }
    bool DeSerialize(const Serialization::IReadDataStream&) override { return true; }

private:
    CGUIConnections connections_;
    mutable System::CMTEventProvider enabledChangedEvent_;
    mutable System::CMTEventProvider stateChangedEvent_;
    mutable System::CMTEventProvider trackedStateChangedEvent_;
};

} // namespace Vantor::Audio::Plugin
