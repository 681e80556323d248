/*
 * Brings a plug-in and its audio settings together. Init and SetPlugin each store their half and
 * call UpdateProcessing, which does nothing until both are there and then initializes the
 * processor. QueryInterface answers for the value and also for the plug-in inside it.
 */
#include "plugin_host/values/CAudioPluginPropertyValue.h"

#include "dsp/CProcessConfig.h"
#include "dsp/IProcessInfo.h"
#include "foundation/Core/CCharString.h"
#include "plugin_host/IAudioPlugin.h"
#include "plugin_host/IAudioProcessor.h"

#include <algorithm>

namespace Vantor::Audio::PluginHost {

const void* CAudioPluginPropertyValue::QueryInterface(const char* id) const {
    return const_cast<CAudioPluginPropertyValue*>(this)->QueryInterface(id);
}

void* CAudioPluginPropertyValue::QueryInterface(const char* id) {
    const auto is = [id](const char* other) { return Core::StringsEqual(id, other); };
    if (is(kInterfaceId)) return this;
    // The casts matter: a base may lie at another address than the object, and a void pointer no
    // longer knows its type.
    if (is(IAudioPluginPropertyValue::kInterfaceId))
        return static_cast<IAudioPluginPropertyValue*>(this);
    if (is(ILoadOnDemand::kInterfaceId)) return static_cast<ILoadOnDemand*>(this);
    if (is(IAudioInit::kInterfaceId)) return static_cast<IAudioInit*>(this);
    if (is(IPreferencesConnect::kInterfaceId)) return static_cast<IPreferencesConnect*>(this);
    // Leads to the plug-in, not to this object, and gives null while there is none. The pointer
    // does not keep the plug-in alive.
    if (is(Plugin::IAudioPlugin::kInterfaceId)) return plugin_.get();
    return nullptr;
}

void CAudioPluginPropertyValue::Init(const DSP::CAudioSettings& settings) {
    // Settings that are the same do not initialize the processor again. The first ones always
    // pass, as an empty optional equals no settings.
    if (settings == settings_) return;
    settings_ = settings;
    UpdateProcessing(false);
}

void CAudioPluginPropertyValue::SetPlugin(std::shared_ptr<Plugin::IAudioPlugin> plugin) {
    plugin_ = std::move(plugin);
    UpdateProcessing(true);
}

void CAudioPluginPropertyValue::UpdateProcessing(bool applyDefaults) {
    if (!plugin_ || !settings_) return;
    Plugin::IAudioProcessor& processor = plugin_->GetAudioProcessor();
    const DSP::IProcessInfo& info = processor.GetProcessInfo();
    // The larger count limits both sides. With 1 input and 2 outputs connected the limit is 2: a
    // plug-in with 2 inputs and 2 outputs gets both pairs, one with a single input gets 1 and 2.
    const int connected = std::max(settings_->connectedInputs, settings_->connectedOutputs);
    processor.Initialize({.applyDefaults = applyDefaults,
                          .blockSize = settings_->maxBlockSize,
                          .paramBlocks = 2,
                          .inputs = std::min(info.GetInputs().GetCount(), connected),
                          .outputs = std::min(info.GetOutputs().GetCount(), connected)},
                         settings_->sampleRate);
}

} // namespace Vantor::Audio::PluginHost
