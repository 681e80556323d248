#include "plugin_host/values/CVSTAudioPluginPropertyValue.h"

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Core/CAutoLock.h"
#include "foundation/Runtime/INamedObjectsFactory.h"
#include "foundation/Runtime/RegisterObjects.h"
#include "foundation/Serialization/Values.h"
#include "foundation/System/threads/CCriticalSection.h"
#include "plugin_host/vst/CStoredPluginState.h"
#include "plugin_host/vst/CVSTPluginAdapter.h"
#include "plugin_host/vst/VSTHost.h"

namespace Vantor::Audio::PluginHost {

using namespace Serialization;
using DataModel::Objects::ICaptureString;
using VSTHost::CStoredPluginState;

namespace {

const Runtime::TRegisterObjects<DataModel::Objects::IDynamicPropertyValue,
                                CVSTAudioPluginPropertyValue>
    kRegistered;
const Runtime::TRegisterObjects<IAudioPluginPropertyValue, CVSTAudioPluginPropertyValue>
    kRegisteredAsPlugin;

constexpr const char* kPathKey = "path";
constexpr const char* kIDKey = "pluginID";
constexpr const char* kHasStateKey = "savedState";
constexpr const char* kStateKey = "plugin";

} // namespace

const char* GetDefaultVSTPluginsFolder() {
    return "/Library/Audio/Plug-ins/VST";
}

const char* GetVSTPluginExtension() {
    return "vst";
}

/// Shared by copies, which may be on several threads.
struct CVSTAudioPluginPropertyValue::CPreference {
    System::CCriticalSection lock;
    std::unique_ptr<ICaptureString> text;
};

void* CVSTAudioPluginPropertyValue::QueryInterface(const char* id) {
    return Core::StringsEqual(id, kClassId) ? this : CAudioPluginPropertyValue::QueryInterface(id);
}

DataModel::Objects::IDynamicPropertyValue* CVSTAudioPluginPropertyValue::Clone() const {
    return new CVSTAudioPluginPropertyValue(*this);
}

void CVSTAudioPluginPropertyValue::Connect(Runtime::INamedObjectsFactory& preferences) {
    for (const char* name : {"vst_plugins_path", "vst_plugins_path_x64"}) {
        if (folderPreference_) return;
        auto text = Runtime::CreateNamedObject<ICaptureString>(preferences, name);
        if (!text) continue;
        folderPreference_ = std::make_shared<CPreference>();
        folderPreference_->text = std::move(text);
    }
}

System::CFilePath CVSTAudioPluginPropertyValue::GetPluginsFolder() const {
    if (!folderPreference_) return GetDefaultVSTPluginsFolder();
    const Core::CAutoLock lock(folderPreference_->lock);
    System::CFilePath folder(folderPreference_->text->GetValue());
    folder.Normalize();
    return folder;
}

std::string CVSTAudioPluginPropertyValue::GetDisplayName() const {
    if (const auto plugin = GetPlugin()) return plugin->GetProductInfo().GetName();
    return System::CFilePath(GetPath()).GetFileNameWithoutExtension();
}

bool CVSTAudioPluginPropertyValue::LoadPlugin(const char* path, int shellPluginID) {
    path_ = Core::OrEmpty(path);
    keptState_ = nullptr;
    SetPlugin(nullptr);
    std::shared_ptr plugin = VSTHost::LoadVSTPlugin(GetPath(), shellPluginID);
    uniqueID_ = plugin ? plugin->GetUniqueID() : 0;
    SetPlugin(plugin);
    return plugin != nullptr;
}

const ISerialize* CVSTAudioPluginPropertyValue::GetState() const {
    if (const auto plugin = GetPlugin()) return plugin.get();
    return keptState_.get();
}

std::string CVSTAudioPluginPropertyValue::ToStoredPath() const {
    System::CFilePath path(GetPath());
    const System::CFilePath folder = GetPluginsFolder();
    if (*folder.GetString()) path.MakeRelative(folder.GetString());
    return path.GetFolder() + path.GetFileNameWithoutExtension();
}

std::string CVSTAudioPluginPropertyValue::FromStoredPath(const char* stored) const {
    if (!*stored) return "";
    System::CFilePath path(stored);
    path.MakeAbsolute(GetPluginsFolder().GetString());
    return std::string(path.GetString()) + "." + GetVSTPluginExtension();
}

bool CVSTAudioPluginPropertyValue::Serialize(IWriteDataStream& stream) const {
    const ISerialize* const state = GetState();
    stream.WriteString("type", GetVSTPluginExtension());
    stream.WriteString(kPathKey, ToStoredPath().c_str());
    stream.WriteInt(kIDKey, uniqueID_);
    stream.WriteBool(kHasStateKey, state != nullptr);
    if (state) stream.WriteObject(kStateKey, *state);
    return true;
}

bool CVSTAudioPluginPropertyValue::DeSerialize(const IReadDataStream& stream) {
    const bool isIncremental = stream.IsIncremental();
    Core::CCharString stored;
    const bool hasPath = ReadValue(stream, kPathKey, stored);
    const std::string path = hasPath ? FromStoredPath(stored) : path_;
    int id = isIncremental ? uniqueID_ : 0;
    const bool namesPlugin = stream.ReadInt(kIDKey, id) || hasPath;
    // One that was missing may be back.
    const bool loads = namesPlugin && (path != path_ || id != uniqueID_ || !GetPlugin());

    bool hasState = isIncremental && GetState();
    bool isRead = stream.ReadBool(kHasStateKey, hasState) && hasPath;

    if (isIncremental && GetPlugin() && !loads) {
        if (hasState) stream.ReadObject(kStateKey, *GetPlugin());
        return true;
    }

    // An increment leaves out all that two plug-ins' settings happen to have in common.
    const auto state = std::make_shared<CStoredPluginState>(isIncremental ? GetState() : nullptr);
    if (hasState) isRead &= stream.ReadObject(kStateKey, *state);
    if (loads) LoadStoredPlugin(path.c_str(), id);
    keptState_ = hasState && !GetPlugin() ? state : nullptr;
    // Another version of the plug-in takes what it knows of. To call that a failure would have the
    // project drop the plug-in.
    if (hasState && GetPlugin()) state->ApplyTo(*GetPlugin());
    return isRead || isIncremental;
}

/// A bundle that holds another plug-in by now is as good as gone.
void CVSTAudioPluginPropertyValue::LoadStoredPlugin(const char* path, int id) {
    if (LoadPlugin(path, id) && (id == 0 || id == uniqueID_)) return;
    SetPlugin(nullptr);
    uniqueID_ = id;
}

} // namespace Vantor::Audio::PluginHost
