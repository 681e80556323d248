#pragma once

#include "foundation/Containers/IVector.h"
#include "plugin/presets/IPreset.h"

#include <vector>

namespace Vantor::Audio::DSP {
class ILegacyPresets;
}

namespace Vantor::Audio::Plugin {

class IPluginGUIConnections;
class IPresetFileLoader;

/// A preset built into the filter. It switches the bypass off and sets the parameters by edit
/// gestures, so that the host can record the change.
class CAudioPluginLegacyPreset : public IPreset {
public:
    /// The parameters are looked up in the connections when the preset loads. All must outlive it.
    CAudioPluginLegacyPreset(const DSP::ILegacyPresets& bank, int index, IPresetFileLoader& plugin,
                             const IPluginGUIConnections& connections)
        : bank_(&bank), index_(index), plugin_(&plugin), connections_(&connections) {}

    const char* GetName() const override;
    bool Load() override;

private:
    bool Exists() const;

    const DSP::ILegacyPresets* bank_;
    int index_;
    IPresetFileLoader* plugin_;
    const IPluginGUIConnections* connections_;
};

/// The presets of a filter that brings its own: they take the place of the factory's files.
class CAudioPluginLegacyPresets : public Containers::IVector<IPreset> {
public:
    CAudioPluginLegacyPresets(const DSP::ILegacyPresets& bank, IPresetFileLoader& plugin,
                              const IPluginGUIConnections& connections);

    int GetCount() const override { return static_cast<int>(presets_.size()); }
    const IPreset& GetItem(int index) const override { return presets_[index]; }
    IPreset& GetItem(int index) override { return presets_[index]; }

private:
    std::vector<CAudioPluginLegacyPreset> presets_;
};

} // namespace Vantor::Audio::Plugin
