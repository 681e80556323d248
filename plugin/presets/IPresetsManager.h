#pragma once

#include "foundation/Containers/Folder.h"
#include "foundation/Core/CCharString.h"
#include "plugin/presets/IPreset.h"

namespace Vantor::Core {
class IEventProvider;
}

namespace Vantor::Audio::Plugin {

/// The presets of one plug-in instance, for its editor. Factory presets come first in the order in
/// which one steps through all of them. A folder's items are positions in the list of its presets.
class IPresetsManager {
public:
    using CPresets = Containers::IVector<IPreset>;
    using CFolder = Containers::IFolder<int>;

    virtual CPresets& GetFactoryPresets() = 0;
    virtual CFolder& GetFactoryPresetsFolder() = 0;
    /// The user's presets are only valid until the next refresh.
    virtual CPresets& GetUserPresets() = 0;
    virtual CFolder& GetUserPresetsFolder() = 0;
    virtual void RefreshUserPresets() = 0;

    virtual Core::CCharString GetCurrentPresetName() const = 0;
    // These pass over presets that have gone. They step on also when the preset cannot be loaded,
    // and answer false then.
    virtual bool LoadPreviousPreset() = 0;
    virtual bool LoadNextPreset() = 0;
    /// May fire on any thread.
    virtual Core::IEventProvider& GetPresetNameChangedEvent() const = 0;

    virtual bool SavePreset(const char* path) = 0;
    virtual bool LoadPreset(const char* path) = 0;
    // The default preset is what a new instance starts with.
    virtual bool SaveDefaultPreset() = 0;
    virtual bool LoadDefaultPreset() = 0;
    /// False when there is one and it stays.
    virtual bool RemoveDefaultPreset() = 0;
    virtual ~IPresetsManager() = default;
};

} // namespace Vantor::Audio::Plugin
