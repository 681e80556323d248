#pragma once

#include "foundation/Core/events/TCommand.h"
#include "foundation/Core/values/TValue.h"
#include "foundation/Serialization/VectorSerializers.h"
#include "plugin/MIDI/CMIDIController.h"
#include "plugin/settings/IAudioPluginDefaultSettings.h"

namespace Vantor::Audio::Plugin {

/// Where the MIDI settings of the inputs, or of the outputs, have their defaults and how a state
/// names them.
struct CMIDISide {
    const char* usesDefaultsKey;
    const char* settingsKey;
    void (IAudioPluginDefaultSettings::*getDefaults)(IMIDIController::CSettings&) const;
    Core::IEventProvider& (IAudioPluginDefaultSettings::*getDefaultsChangedEvent)() const;
};

inline constexpr CMIDISide kMIDIInput = {
    "MIDIInputDefault", "MIDIInputSettings", &IAudioPluginDefaultSettings::GetInputCCSettings,
    &IAudioPluginDefaultSettings::GetInputCCSettingsChangedEvent};
inline constexpr CMIDISide kMIDIOutput = {
    "MIDIOutputDefault", "MIDIOutputSettings", &IAudioPluginDefaultSettings::GetOutputCCSettings,
    &IAudioPluginDefaultSettings::GetOutputCCSettingsChangedEvent};

/// Keeps the settings of one side of a plug-in instance equal to the user's defaults, as long as
/// the instance has none of its own, and stores them with its state. It starts with the defaults.
template <class Setting>
class TInstanceMIDISettings {
public:
    TInstanceMIDISettings(const CMIDISide& side, TMIDICCSettings<Setting>& settings,
                          const IAudioPluginDefaultSettings& defaults)
        : side_(side), settings_(settings), defaults_(defaults) {
        GetDefaultsChangedEvent().ConnectRef(&onDefaultsChanged_);
        FollowDefaults();
    }
    ~TInstanceMIDISettings() { GetDefaultsChangedEvent().DisconnectAll(&onDefaultsChanged_); }
    TInstanceMIDISettings(const TInstanceMIDISettings&) = delete;
    TInstanceMIDISettings& operator=(const TInstanceMIDISettings&) = delete;

    /// The editor clears it when the user changes a setting.
    Core::TIValue<bool>& GetUsesDefaults() { return usesDefaults_; }

    bool Serialize(Serialization::IWriteDataStream& stream) const {
        const bool usesDefaults = usesDefaults_.GetValue();
        const bool isWritten = stream.WriteBool(side_.usesDefaultsKey, usesDefaults);
        if (usesDefaults) return isWritten;
        const Serialization::TVectorSerializer list(settings_.GetStorage(), kItemName);
        return stream.WriteObject(side_.settingsKey, list) && isWritten;
    }

    void DeSerialize(const Serialization::IReadDataStream& stream) {
        bool usesDefaults = usesDefaults_.GetValue();
        stream.ReadBool(side_.usesDefaultsKey, usesDefaults);
        usesDefaults_.SetValue(usesDefaults);
        FollowDefaults();
        if (usesDefaults) return;
        Serialization::TVectorDeSerializer list(settings_.GetStorage(), kItemName);
        stream.ReadObject(side_.settingsKey, list);
    }

private:
    static constexpr const char* kItemName = "setting";

    Core::IEventProvider& GetDefaultsChangedEvent() const {
        return (defaults_.*side_.getDefaultsChangedEvent)();
    }

    void FollowDefaults() {
        if (usesDefaults_.GetValue()) (defaults_.*side_.getDefaults)(settings_);
    }

    const CMIDISide& side_;
    TMIDICCSettings<Setting>& settings_;
    const IAudioPluginDefaultSettings& defaults_;
    Core::TValue<bool, System::CMTEventProvider> usesDefaults_{true};
    Core::TCommand<TInstanceMIDISettings> onDefaultsChanged_{
        this, &TInstanceMIDISettings::FollowDefaults};
};

} // namespace Vantor::Audio::Plugin
