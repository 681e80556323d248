#include "plugin/presets/CPresetsManager.h"

#include "dsp/IFilter.h"
#include "dsp/ILegacyPresets.h"
#include "foundation/Core/CAutoLock.h"
#include "foundation/Serialization/xml/CXmlDataObject.h"
#include "plugin/editor/IPluginGUIConnections.h"
#include "plugin/io/CFilterInputs.h"
#include "plugin/presets/CAudioPluginLegacyPresets.h"
#include "plugin/settings/IAudioPluginDataPath.h"
#include "plugin/state/CPluginState.h"

#include <cerrno>
#include <cstdio>
#include <string>

namespace Vantor::Audio::Plugin {

namespace {

constexpr const char* kDefaultName = "Default";

/// The position of the default preset among those that lie directly in the folder.
int FindDefault(IPresetsManager::CFolder& folder, const IPresetsManager::CPresets& presets) {
    for (int i = 0; i < folder.GetItems().GetCount(); ++i) {
        const int position = folder.GetItems().GetItem(i);
        if (Core::StringsEqual(presets.GetItem(position).GetName(), kDefaultName)) return position;
    }
    return -1;
}

} // namespace

CPresetsManager::CPresetsManager(const DSP::IFilter& filter,
                                 const IPluginGUIConnections& connections, CPluginState& state,
                                 CFilterInputs& inputs)
    : connections_(connections), state_(state), inputs_(inputs) {
    const DSP::ILegacyPresets& builtIn = *filter.GetLegacyPresets();
    if (const int count = builtIn.GetCount(); count > 0) {
        hasBuiltInPresets_ = true;
        factoryPresets_ = std::make_unique<CAudioPluginLegacyPresets>(builtIn, *this, connections);
        auto& items = factoryFolder_.GetItems().GetStorage();
        items.Resize(count, false);
        for (int i = 0; i < count; ++i)
            items[i] = i;
    } else {
        auto files = std::make_unique<CPresetFiles>();
        ScanPresetFolder(connections.GetDataPath()->GetFactoryPresetsFolderPath(), factoryFolder_,
                         *files, *this, 0);
        factoryPresets_ = std::move(files);
    }
    RefreshUserPresets();
}

void CPresetsManager::RefreshUserPresets() {
    const Core::CAutoLock lock(lock_);
    ScanPresetFolder(connections_.GetDataPath()->GetUserPresetsFolderPath(), userFolder_,
                     userPresets_, *this, factoryPresets_->GetCount());
    default_ = FindDefaultPreset();
}

int CPresetsManager::FindDefaultPreset() {
    const int user = FindDefault(userFolder_, userPresets_);
    return user >= 0 ? factoryPresets_->GetCount() + user
                     : FindDefault(factoryFolder_, *factoryPresets_);
}

Core::CCharString CPresetsManager::GetCurrentPresetName() const {
    const Core::CAutoLock lock(lock_);
    return currentName_;
}

void CPresetsManager::SetCurrentPresetName(const char* name) {
    {
        const Core::CAutoLock lock(lock_);
        currentName_ = name;
    }
    nameChangedEvent_.Notify();
}

void CPresetsManager::SetCurrentPreset(int index) {
    {
        const Core::CAutoLock lock(lock_);
        const int position = index - factoryPresets_->GetCount();
        if (index < 0 || position >= userPresets_.GetCount()) return;
        current_ = index;
        if (position >= 0 || !hasBuiltInPresets_) return;
        currentName_ = factoryPresets_->GetItem(index).GetName();
    }
    nameChangedEvent_.Notify();
}

int CPresetsManager::FindNeighbour(int step) const {
    const Core::CAutoLock lock(lock_);
    const int factoryCount = factoryPresets_->GetCount();
    const int count = factoryCount + userPresets_.GetCount();
    int index = current_;
    for (int tries = 0; tries < count; ++tries) {
        index += step;
        if (index >= count) index = 0;
        if (index < 0) index = count - 1;
        const IPreset& preset = index < factoryCount ? factoryPresets_->GetItem(index)
                                                     : userPresets_.GetItem(index - factoryCount);
        if (!preset.IsGone()) return index;
    }
    return kNoPreset;
}

bool CPresetsManager::LoadNeighbour(int step) {
    const int index = FindNeighbour(step);
    return index == kNoPreset || Load(index); // nothing to step to is no failure
}

bool CPresetsManager::Load(int index) {
    IPreset* preset = nullptr;
    CXMLPresetFile userPreset; // a copy: the list may be made anew while it loads
    {
        const Core::CAutoLock lock(lock_);
        const int position = index - factoryPresets_->GetCount();
        if (index < 0 || position >= userPresets_.GetCount()) return false;
        if (position >= 0) userPreset = userPresets_.GetStorage()[position];
        preset = position < 0 ? &factoryPresets_->GetItem(index) : &userPreset;
    }
    return preset->Load();
}

bool CPresetsManager::SavePreset(const char* path) {
    // The name is part of what is written.
    const Core::CCharString oldName = GetCurrentPresetName();
    SetCurrentPresetName(System::CFilePath(path).GetFileNameWithoutExtension().c_str());
    Serialization::CXmlDataObject document("Preset");
    // Unlike a host, a user can be told that a value would be lost.
    const bool isSaved =
        state_.SaveStateIfAllowed(document) && document.IsComplete() && document.WriteFile(path);
    if (!isSaved) SetCurrentPresetName(oldName);
    RefreshUserPresets();
    return isSaved;
}

bool CPresetsManager::LoadPreset(const char* path) {
    Serialization::CXmlDataObject document("Preset");
    return document.LoadFile(path) && state_.LoadState(document);
}

/// That of the user's present one, however it is written, or else of a new one.
Core::CCharString CPresetsManager::GetDefaultPresetPath() const {
    const Core::CAutoLock lock(lock_);
    const int position = default_ - factoryPresets_->GetCount();
    if (position >= 0) return userPresets_.GetStorage()[position].GetPath();
    const char* const folder = connections_.GetDataPath()->GetUserPresetsFolderPath();
    if (!*folder) return {};
    System::CFilePath path(folder);
    path.Append((std::string(kDefaultName) + kPresetSuffix).c_str());
    return path.GetString();
}

bool CPresetsManager::SaveDefaultPreset() {
    const Core::CCharString path = GetDefaultPresetPath();
    return !path.IsEmpty() && SavePreset(path);
}

bool CPresetsManager::LoadDefaultPreset() {
    int index = kNoPreset;
    {
        const Core::CAutoLock lock(lock_);
        index = default_;
    }
    if (index == kNoPreset)
        inputs_.ResetInputs();
    else
        Load(index);
    return true;
}

bool CPresetsManager::RemoveDefaultPreset() {
    const Core::CCharString path = GetDefaultPresetPath();
    const bool isRemoved = std::remove(path) == 0 || errno == ENOENT;
    RefreshUserPresets();
    return isRemoved;
}

} // namespace Vantor::Audio::Plugin
