#pragma once

#include "plugin_host/action/CHostedEditor.h"
#include "plugin_host/action/CParamMapper.h"
#include "plugin_host/action/CUndoTracker.h"
#include "plugin_host/values/IAudioPluginPropertyValue.h"

#include <optional>

namespace Vantor::Audio::PluginHost {

/// The place of one hosted plug-in in a skin: follows the property that holds it, loads what a
/// state has named there, and keeps the skin's objects for it up to date. For the thread of the
/// skin.
///
/// An open menu shares it with its action, and finds it disconnected when the skin has gone
/// meanwhile. Nothing but IsConnected may be called then.
class CPluginSlot {
public:
    /// The plug-in's property, the sample rate and "alive" must be among the objects.
    CPluginSlot(const CHostingContext& context, CHostingObjects objects);
    CPluginSlot(const CPluginSlot&) = delete;
    CPluginSlot& operator=(const CPluginSlot&) = delete;

    /// Closes the editor, lets go of the plug-in and leaves the skin's objects as they are.
    void Disconnect();
    bool IsConnected() const { return editor_.has_value(); }

    const CHostingContext& GetContext() const { return context_; }
    const CHostingObjects& GetObjects() const { return objects_; }
    CHostedEditor& GetEditor() { return *editor_; }
    CParamMapper& GetMapper() { return *mapper_; }
    CUndoTracker& GetUndoTracker() { return *undoTracker_; }

    /// Null while no plug-in is chosen. Valid until the property changes.
    const IAudioPluginPropertyValue* GetValue() const { return value_.get(); }
    /// Null also when the chosen one could not be loaded.
    const std::shared_ptr<Plugin::IAudioPlugin>& GetPlugin() const { return plugin_; }

    /// Tells a new value of preferences and sound, before it loads its plug-in.
    void Prepare(IAudioPluginPropertyValue& value) const;
    /// One step of undo: the old assignments go, and the new plug-in's editor opens.
    void Replace(const DataModel::Objects::IDynamicPropertyValue& value);
    bool IsBypassed() const;
    void ToggleBypass();

private:
    void ApplyAudioSettings(DSP::IAudioInit& value) const;
    void TakeValue();
    void OnPluginChanged();
    void OnBypassSwitched();
    void Hold(std::shared_ptr<Plugin::IAudioPlugin> plugin);
    void ShowStatus();

    const CHostingContext context_;
    const CHostingObjects objects_;
    std::unique_ptr<IAudioPluginPropertyValue> value_;
    std::shared_ptr<Plugin::IAudioPlugin> plugin_; // outlives all that listens to it
    std::optional<CUndoTracker> undoTracker_;
    std::optional<CParamMapper> mapper_;
    std::optional<CHostedEditor> editor_;
    Core::TListener<CPluginSlot> pluginListener_{this, &CPluginSlot::OnPluginChanged};
    Core::TListener<CPluginSlot> bypassListener_{this, &CPluginSlot::OnBypassSwitched};
};

} // namespace Vantor::Audio::PluginHost
