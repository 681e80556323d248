#pragma once

#include "foundation/System/threads/CMTEventProvider.h"
#include "plugin/presets/IPresetFileLoader.h"
#include "plugin/presets/IPresetsManager.h"
#include "plugin/presets/PresetFolders.h"

#include <memory>

namespace Vantor::Audio::DSP {
class IFilter;
}

namespace Vantor::Audio::Plugin {

class CFilterInputs;
class CPluginState;
class IPluginGUIConnections;

/// The presets of the plug-in core. The factory's are found once; the user's again after each
/// change. Any thread may load, save and ask for the name. The audio thread does not come here.
class CPresetsManager : public IPresetsManager, public IPresetFileLoader {
public:
    /// The connections need their data path only.
    CPresetsManager(const DSP::IFilter& filter, const IPluginGUIConnections& connections,
                    CPluginState& state, CFilterInputs& inputs);

    CPresets& GetFactoryPresets() override { return *factoryPresets_; }
    CFolder& GetFactoryPresetsFolder() override { return factoryFolder_; }
    CPresets& GetUserPresets() override { return userPresets_; }
    CFolder& GetUserPresetsFolder() override { return userFolder_; }
    void RefreshUserPresets() override;

    Core::CCharString GetCurrentPresetName() const override;
    void SetCurrentPresetName(const char* name);
    bool LoadPreviousPreset() override { return LoadNeighbour(-1); }
    bool LoadNextPreset() override { return LoadNeighbour(1); }
    Core::IEventProvider& GetPresetNameChangedEvent() const override { return nameChangedEvent_; }

    /// The current preset's name follows the file's, unless nothing could be written.
    bool SavePreset(const char* path) override;
    bool LoadPreset(const char* path) override;
    /// False without a folder for the user's presets.
    bool SaveDefaultPreset() override;
    /// Without a default preset every input takes its own default. Always true.
    bool LoadDefaultPreset() override;
    bool RemoveDefaultPreset() override;

    void SetCurrentPreset(int index) override;

private:
    static constexpr int kNoPreset = -1;

    int FindDefaultPreset();
    int FindNeighbour(int step) const;
    bool LoadNeighbour(int step);
    bool Load(int index);
    Core::CCharString GetDefaultPresetPath() const;

    const IPluginGUIConnections& connections_;
    CPluginState& state_;
    CFilterInputs& inputs_;
    std::unique_ptr<CPresets> factoryPresets_;
    bool hasBuiltInPresets_ = false; // else the factory's are files, too
    CPresetFolder factoryFolder_{"Factory Presets"};

    // Guards the rest. Not held while a preset loads, which waits for others.
    mutable System::CCriticalSection lock_;
    CPresetFiles userPresets_;
    CPresetFolder userFolder_{"User Presets"};
    Core::CCharString currentName_{"Default Settings"};
    // Presets count through both lists, the factory's first.
    int current_ = kNoPreset;
    int default_ = kNoPreset;

    mutable System::CMTEventProvider nameChangedEvent_;
};

} // namespace Vantor::Audio::Plugin
