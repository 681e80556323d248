#pragma once

#include "foundation/Containers/IVector.h"
#include "foundation/Core/CCharString.h"

namespace Vantor::Core {
class IEventProvider;
}

namespace Vantor::Audio::Plugin {

class IMIDICCSetting;

/// The preferences that all instances of a plug-in share and that outlive the host. Lists of MIDI
/// settings are copied entry by entry as far as both sides have them. Any thread may ask; events
/// fire on the thread that made the change.
class IAudioPluginDefaultSettings {
public:
    using CSettings = Containers::IVector<IMIDICCSetting>;
    using CConstSettings = Containers::IConstVector<IMIDICCSetting>;

    // For the first instance of a process, and then for the editors, one of which runs at a time.

    /// Takes over what other hosts have stored since. What was set here and is not stored stays.
    virtual void Load() = 0;
    /// Stores what was set here since, and no other value: another host may have changed it.
    virtual bool Save() = 0;

    virtual void SetSkinFile(const char* path) = 0;
    virtual void SetInputCCSettings(const CConstSettings& settings) = 0;
    virtual void SetOutputCCSettings(const CConstSettings& settings) = 0;
    /// In publications a second.
    virtual void SetOutputRefreshRate(double rate) = 0;

    virtual Core::CCharString GetSkinFile() const = 0;
    virtual void GetInputCCSettings(CSettings& settings) const = 0;
    virtual void GetOutputCCSettings(CSettings& settings) const = 0;
    virtual double GetOutputRefreshRate() const = 0;

    // What the factory set. The MIDI settings keep their curve and their type.
    virtual Core::CCharString GetFactoryDefaultSkinFile() const = 0;
    virtual void ResetInputCCSettings(CSettings& settings) const = 0;
    virtual void ResetOutputCCSettings(CSettings& settings) const = 0;
    virtual double GetDefaultOutputRefreshRate() const = 0;

    virtual Core::IEventProvider& GetInputCCSettingsChangedEvent() const = 0;
    virtual Core::IEventProvider& GetOutputCCSettingsChangedEvent() const = 0;
    virtual Core::IEventProvider& GetOutputRefreshRateChangedEvent() const = 0;
    /// Kept free for a further preference: nothing fires it.
    virtual Core::IEventProvider& GetSpareEvent() const = 0;
    virtual ~IAudioPluginDefaultSettings() = default;
};

} // namespace Vantor::Audio::Plugin
