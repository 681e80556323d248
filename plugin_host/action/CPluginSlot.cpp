/*
 * Keeps a skin's slot in step with the property that names its plug-in. A change of the property
 * arrives in OnPluginChanged, which takes a copy of the value, loads it if needed, and passes the
 * plug-in on to the editor, the undo tracker and the mapper before it refreshes the skin's
 * objects. Replace takes the same way, as it edits the property and leaves the rest to the
 * listener.
 */
#include "plugin_host/action/CPluginSlot.h"

#include "SkinEngine/model/exposure/CAppNamedObjectsMTProxyFactory.h"
#include "dsp/CFilterProductInfo.h"
#include "plugin_host/IAudioPlugin.h"

#include <utility>

namespace Vantor::Audio::PluginHost {

CPluginSlot::CPluginSlot(const CHostingContext& context, CHostingObjects objects)
    : context_(context), objects_(std::move(objects)),
      undoTracker_(std::in_place, context_, objects_), mapper_(std::in_place, context_, objects_),
      editor_(std::in_place, context_, objects_) {
    pluginListener_.ListenTo(GetChangesOf(objects_.plugin));
    // Takes in what the property holds already; the listener is there for later changes.
    OnPluginChanged();
    bypassListener_.ListenTo(GetChangesOf(objects_.bypass));
}

void CPluginSlot::Disconnect() {
    pluginListener_.ListenTo(nullptr);
    bypassListener_.ListenTo(nullptr);
    // The helpers go before the plug-in that they work on. IsConnected reads editor_, so it turns
    // false with this line.
    editor_.reset();
    mapper_.reset();
    undoTracker_.reset();
    plugin_ = nullptr;
    value_ = nullptr;
}

void CPluginSlot::Prepare(IAudioPluginPropertyValue& value) const {
    if (context_.globalModel) {
        AppEngine::CAppNamedObjectsMTProxyFactory preferences(context_.globalModel, nullptr);
        value.Connect(preferences);
    }
    ApplyAudioSettings(value);
}

void CPluginSlot::ApplyAudioSettings(DSP::IAudioInit& value) const {
    value.Init({objects_.sampleRate->GetValue(), ReadIntOr(objects_.maxBlockSize, 0),
                ReadIntOr(objects_.connectedInputs, -1), ReadIntOr(objects_.connectedOutputs, -1)});
}

void CPluginSlot::Replace(const DataModel::Objects::IDynamicPropertyValue& value) {
    // Lives to the end of the method, so that the cleared assignments and the new plug-in are
    // undone together.
    const CUndoStep step(context_);
    mapper_->ResetAssignments();
    EditIfThere(objects_.plugin, value);
    if (plugin_ && !editor_->IsOpen()) editor_->ShowAndSwitch(true);
}

// Loading changes a value, and the property gives its own as const, so a clone is loaded and then
// set back. If the load fails, the clone is kept without a plug-in, which ShowStatus shows as
// missing.
void CPluginSlot::TakeValue() {
    const auto* const given =
        Runtime::Query<IAudioPluginPropertyValue>(objects_.plugin->GetValue());
    std::unique_ptr<IAudioPluginPropertyValue> value(
        given ? static_cast<IAudioPluginPropertyValue*>(given->Clone()) : nullptr);
    if (value && !value->IsLoaded()) {
        if (value_) value->TakeOver(*value_);
        Prepare(*value);
        value->Load();
        // From now on it is the plug-in's own settings that are saved.
        if (value->IsLoaded()) objects_.plugin->SetValue(*value);
    }
    value_ = std::move(value);
}

void CPluginSlot::OnPluginChanged() {
    TakeValue();
    auto plugin = value_ ? value_->GetPlugin() : nullptr;
    if (plugin && plugin == plugin_) {
        // The same plug-in, but it may have been given other settings.
        mapper_->UpdateControls();
        return ShowStatus();
    }
    // Read before the helpers change over and applied after, so that a swap of plug-ins keeps the
    // editor shown or hidden.
    const bool showsEditor = editor_->IsMeantToShow();
    if (!plugin) editor_->ForgetWindow();
    Hold(std::move(plugin));
    ShowStatus();
    editor_->Show(showsEditor);
}

void CPluginSlot::Hold(std::shared_ptr<Plugin::IAudioPlugin> plugin) {
    // Keeps the old plug-in alive until the helpers below have let go of its parameters.
    const auto previous = std::exchange(plugin_, std::move(plugin));
    const auto* const params = plugin_ ? &plugin_->GetAudioProcessor().GetParameters() : nullptr;
    editor_->SetPlugin(plugin_);
    undoTracker_->SetParameters(params);
    mapper_->SetParameters(params);
}

void CPluginSlot::ShowStatus() {
    const bool isMissing = !plugin_ && GetValue();
    SetIfThere(objects_.name, plugin_     ? plugin_->GetProductInfo().GetName()
                              : isMissing ? "Plug-In Missing!"
                                          : "No Plug-in");
    SetIfThere(objects_.error, isMissing ? 1.0 : 0.0);
    SetIfThere(objects_.bypass, IsBypassed() ? 1.0 : 0.0);
    SetIfThere(objects_.loaded, plugin_ ? 1.0 : 0.0);
}

bool CPluginSlot::IsBypassed() const {
    return plugin_ && plugin_->GetAudioProcessor().IsBypassed();
}

void CPluginSlot::ToggleBypass() {
    if (!plugin_) return;
    plugin_->GetAudioProcessor().SetBypass(!IsBypassed());
    // Reads the state back, so the skin shows what the processor has taken on.
    SetIfThere(objects_.bypass, IsBypassed() ? 1.0 : 0.0);
}

void CPluginSlot::OnBypassSwitched() {
    if (plugin_) plugin_->GetAudioProcessor().SetBypass(objects_.bypass->GetValue() != 0);
}

} // namespace Vantor::Audio::PluginHost
