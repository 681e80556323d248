#pragma once

#include "foundation/System/files/CFilePath.h"
#include "plugin_host/values/CAudioPluginPropertyValue.h"

namespace Vantor::Audio::VSTHost {
class CStoredPluginState;
}

namespace Vantor::Audio::PluginHost {

const char* GetDefaultVSTPluginsFolder();
/// Without the dot.
const char* GetVSTPluginExtension();

/// A VST plug-in as the value of a property: which bundle, which plug-in in it, and its settings.
/// Until the plug-in is loaded, the value keeps all that it read and writes it back, so that a
/// project also survives being saved on a machine that lacks the bundle.
class CVSTAudioPluginPropertyValue : public CAudioPluginPropertyValue {
public:
    static constexpr const char* kClassId = "{37B3E375-2258-4189-8507-350088B68F4C}";
    static constexpr const char* kInterfaceId = kClassId;

    using CAudioPluginPropertyValue::QueryInterface;
    void* QueryInterface(const char* id) override;
    IDynamicPropertyValue* Clone() const override;
    const char* GetClassId() const override { return kClassId; }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

    bool IsLoaded() const override { return GetPlugin() && !keptState_; }
    void TakeOver(const IDynamicPropertyValue& predecessor) override;
    void Load() override;

    void Connect(Runtime::INamedObjectsFactory& preferences) override;
    void Disconnect() const override { folderPreference_ = nullptr; }

    std::string GetDisplayName() const override;
    /// Of the bundle: absolute, with its extension.
    std::string GetPath() const;
    /// Lets go of the previous plug-in and takes the path even when loading fails.
    bool LoadPlugin(const char* path, int shellPluginID);
    /// Paths inside it are stored relative to it.
    System::CFilePath GetPluginsFolder() const;

private:
    struct CPreference;

    const Serialization::ISerialize* GetState() const;
    std::string ToStoredPath() const;
    std::string FromStoredPath(const char* stored) const;

    std::string path_;
    /// In place of that until the plug-in is loaded: only its holder knows the plug-ins folder.
    std::optional<std::string> storedPath_;
    int uniqueID_ = 0;
    std::shared_ptr<const VSTHost::CStoredPluginState> keptState_; // read, and not yet loaded
    mutable std::shared_ptr<CPreference> folderPreference_;
};

} // namespace Vantor::Audio::PluginHost
