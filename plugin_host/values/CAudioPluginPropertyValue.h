#pragma once

#include "plugin_host/values/IAudioPluginPropertyValue.h"

#include <optional>

namespace Vantor::Audio::PluginHost {

/// What the values for all formats of plug-in share: they hold one and tell it how sound is
/// processed, whichever of the two comes first.
class CAudioPluginPropertyValue : public IAudioPluginPropertyValue {
public:
    static constexpr const char* kInterfaceId = "{5E522DDD-C426-466f-ACBD-6CBAA35C2FE6}";

    const void* QueryInterface(const char* id) const override;
    void* QueryInterface(const char* id) override;
    /// Never: a plug-in may have changed without telling.
    bool IsEqual(const IDynamicPropertyValue&) const override { return false; }

    void Init(const DSP::CAudioSettings& settings) override;
    std::shared_ptr<Plugin::IAudioPlugin> GetPlugin() const override { return plugin_; }

protected:
    /// May be null.
    void SetPlugin(std::shared_ptr<Plugin::IAudioPlugin> plugin);

private:
    void UpdateProcessing(bool applyDefaults);

    std::optional<DSP::CAudioSettings> settings_;
    std::shared_ptr<Plugin::IAudioPlugin> plugin_;
};

} // namespace Vantor::Audio::PluginHost
