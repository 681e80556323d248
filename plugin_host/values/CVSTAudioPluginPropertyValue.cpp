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

#include <utility>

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

std::string CVSTAudioPluginPropertyValue::GetPath() const {
    return storedPath_ ? FromStoredPath(storedPath_->c_str()) : path_;
}

std::string CVSTAudioPluginPropertyValue::GetDisplayName() const {
    if (const auto plugin = GetPlugin()) return plugin->GetProductInfo().GetName();
    return System::CFilePath(GetPath().c_str()).GetFileNameWithoutExtension();
}

bool CVSTAudioPluginPropertyValue::LoadPlugin(const char* path, int shellPluginID) {
    path_ = Core::OrEmpty(path);
    storedPath_.reset();
    keptState_ = nullptr;
    SetPlugin(nullptr);
    std::shared_ptr plugin = VSTHost::LoadVSTPlugin(path_.c_str(), shellPluginID);
    uniqueID_ = plugin ? plugin->GetUniqueID() : 0;
    SetPlugin(plugin);
    return plugin != nullptr;
}

void CVSTAudioPluginPropertyValue::TakeOver(const IDynamicPropertyValue& predecessor) {
    const auto* const other = Runtime::Query<CVSTAudioPluginPropertyValue>(predecessor);
    const auto plugin = other ? other->GetPlugin() : nullptr;
    if (plugin == GetPlugin()) return;
    // A step of the history that shifts a list reads each value into a copy of its neighbour.
    if (GetPlugin() && !keptState_) keptState_ = std::make_shared<CStoredPluginState>(GetState());
    SetPlugin(nullptr);

    if (!plugin || (uniqueID_ != 0 && uniqueID_ != other->uniqueID_)) return;
    // The other may be the only one that knows the plug-ins folder.
    const auto resolve = [other](const CVSTAudioPluginPropertyValue& value) {
        return other->FromStoredPath(value.ToStoredPath().c_str());
    };
    if (resolve(*this) != resolve(*other)) return;
    const auto state = keptState_;
    *this = *other;
    keptState_ = state;
}

void CVSTAudioPluginPropertyValue::Load() {
    if (!GetPlugin()) {
        const std::string path = GetPath();
        std::shared_ptr plugin = VSTHost::LoadVSTPlugin(path.c_str(), uniqueID_);
        // A bundle that holds another plug-in by now is as good as gone.
        if (!plugin || (uniqueID_ != 0 && uniqueID_ != plugin->GetUniqueID())) return;
        path_ = path;
        storedPath_.reset();
        uniqueID_ = plugin->GetUniqueID();
        SetPlugin(plugin);
    }
    // Another version of the plug-in takes what it knows of. To call that a failure would have the
    // project drop the plug-in.
    if (const auto state = std::exchange(keptState_, nullptr)) state->ApplyTo(*GetPlugin());
}

const ISerialize* CVSTAudioPluginPropertyValue::GetState() const {
    if (keptState_) return keptState_.get();
    return GetPlugin().get();
}

std::string CVSTAudioPluginPropertyValue::ToStoredPath() const {
    if (storedPath_) return *storedPath_;
    System::CFilePath path(path_.c_str());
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
    const CVSTAudioPluginPropertyValue before(*this);
    SetPlugin(nullptr);

    Core::CCharString path;
    bool isRead = ReadValue(stream, kPathKey, path);
    if (isRead) storedPath_ = path.GetString();
    if (!isIncremental) uniqueID_ = 0;
    stream.ReadInt(kIDKey, uniqueID_);

    // An increment leaves out all that two plug-ins' settings happen to have in common.
    const ISerialize* const known = isIncremental ? before.GetState() : nullptr;
    bool hasState = known != nullptr;
    isRead &= stream.ReadBool(kHasStateKey, hasState);
    const auto state = hasState ? std::make_shared<CStoredPluginState>(known) : nullptr;
    if (state) isRead &= stream.ReadObject(kStateKey, *state);
    keptState_ = state;

    TakeOver(before);
    return isRead || isIncremental;
}

} // namespace Vantor::Audio::PluginHost
