#include "plugin/settings/CAudioPluginDefaultSettings.h"

#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "foundation/Core/CAutoLock.h"
#include "foundation/Serialization/VectorSerializers.h"
#include "foundation/Serialization/xml/CXmlDataObject.h"
#include "foundation/System/files/CFilePath.h"
#include "plugin/settings/FolderPaths.h"
#include "plugin/settings/IAudioPluginDataPath.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Audio::Plugin {

using Core::CAutoLock;

namespace {

constexpr int kVersion = 3;
constexpr double kRefreshRate = 50;
constexpr double kMinRefreshRate = 1;

constexpr int kControllers = 128;
constexpr int kChannels = 16;

} // namespace

CAudioPluginDefaultSettings::CAudioPluginDefaultSettings(const IAudioPluginDataPath& dataPath)
    : dataPath_(dataPath), dataFolder_(GetPluginDataFolderPath()),
      skinFile_(dataPath.GetFactoryDefaultSkinPath()), outputRefreshRate_(kRefreshRate),
      defaultOutputRefreshRate_(kRefreshRate) {}

void CAudioPluginDefaultSettings::SetParamInfos(const CParamInfos& inputs,
                                                const CParamInfos& outputs) {
    inputs_.SetParamInfos(inputs);
    outputs_.SetParamInfos(outputs);
    Reset();
    RememberStored();
}

void CAudioPluginDefaultSettings::CSide::SetParamInfos(const CParamInfos& infos) {
    const CAutoLock guard(lock);
    ranges.clear();
    for (int i = 0; i < infos.GetCount(); ++i)
        ranges.push_back({infos.GetItem(i).GetMin(), infos.GetItem(i).GetMax()});
    settings.GetStorage().Resize(infos.GetCount(), true);
}

void CAudioPluginDefaultSettings::CSide::Set(const CConstSettings& source) {
    {
        const CAutoLock guard(lock);
        CopyMIDICCSettings(source, settings);
    }
    changedEvent.Notify();
}

void CAudioPluginDefaultSettings::CSide::Get(CSettings& target) const {
    const CAutoLock guard(lock);
    CopyMIDICCSettings(settings, target);
}

void CAudioPluginDefaultSettings::SetSkinFile(const char* path) {
    const CAutoLock lock(skinLock_);
    skinFile_ = path;
}

Core::CCharString CAudioPluginDefaultSettings::GetSkinFile() const {
    const CAutoLock lock(skinLock_);
    return skinFile_;
}

Core::CCharString CAudioPluginDefaultSettings::GetFactoryDefaultSkinFile() const {
    return dataPath_.GetFactoryDefaultSkinPath();
}

void CAudioPluginDefaultSettings::SetOutputRefreshRate(double rate) {
    if (outputRefreshRate_.Set(GetUsableRate(rate))) outputRefreshRateChangedEvent_.Notify();
}

double CAudioPluginDefaultSettings::GetUsableRate(double rate) const {
    return std::isfinite(rate) && rate >= kMinRefreshRate ? rate : GetDefaultOutputRefreshRate();
}

void CAudioPluginDefaultSettings::CSide::Reset(CSettings& target) const {
    const int count = std::min<int>(target.GetCount(), ranges.size());
    const bool usesAnyChannel = isInput && count <= kControllers;
    for (int i = 0; i < count; ++i) {
        IMIDICCSetting& setting = target.GetItem(i);
        const int position = isInput ? i : i + 1; // to a receiver controller 0 selects banks
        setting.SetChannel(usesAnyChannel ? 0 : position / kControllers % kChannels + 1);
        setting.SetMIDIEnabled(false);
        setting.SetAutomationEnabled(isInput);
        setting.SetNumber(position % kControllers);
        setting.SetMin(ranges[i].min);
        setting.SetMax(ranges[i].max);
    }
}

void CAudioPluginDefaultSettings::Reset() {
    SetSkinFile(dataPath_.GetFactoryDefaultSkinPath());
    for (CSide* side : {&inputs_, &outputs_}) {
        const CAutoLock lock(side->lock);
        side->Reset(side->settings);
    }
    outputRefreshRate_.Set(GetDefaultOutputRefreshRate());
}

void CAudioPluginDefaultSettings::Load() {
    const char* const path = dataPath_.GetGlobalPreferencesFilePath();
    Serialization::CXmlDataObject file("GlobalSettings");
    if (!*path || !file.LoadFile(path)) return;

    CSnapshot present(&stored_);
    Serialize(present);
    CSnapshot unstored;
    CSnapshot::MakeIncrement(stored_, present, unstored);
    DeSerialize(file);
    RememberStored();
    DeSerialize(unstored);
    inputs_.changedEvent.Notify();
    outputs_.changedEvent.Notify();
    outputRefreshRateChangedEvent_.Notify();
}

void CAudioPluginDefaultSettings::RememberStored() {
    stored_.Clear();
    Serialize(stored_);
}

bool CAudioPluginDefaultSettings::Save() {
    const char* const path = dataPath_.GetGlobalPreferencesFilePath();
    if (!*path) return false;
    Load(); // or what another host has stored since would be lost
    Serialization::CXmlDataObject file("GlobalSettings");
    Serialize(file);
    if (!file.WriteFile(path)) return false;
    RememberStored();
    return true;
}

bool CAudioPluginDefaultSettings::Serialize(Serialization::IWriteDataStream& stream) const {
    bool isWritten = stream.WriteInt("version", kVersion);

    // Relative where possible, so that it stays right when the plug-in moves.
    System::CFilePath skin(GetSkinFile());
    skin.MakeRelative(dataFolder_);
    isWritten &= stream.WriteString("skinFile", skin.GetString());

    const auto write = [&](const char* name, const CSide& side) {
        const CAutoLock lock(side.lock);
        return stream.WriteObject(
            name, Serialization::TVectorSerializer(side.settings.GetStorage(), "item"));
    };
    isWritten &= write("inputCCSettings", inputs_);
    isWritten &= write("outputCCSettings", outputs_);
    isWritten &= stream.WriteDouble("outputRefreshRate", GetOutputRefreshRate());
    return isWritten;
}

bool CAudioPluginDefaultSettings::DeSerialize(const Serialization::IReadDataStream& stream) {
    int version = 0;
    bool isRead = stream.ReadInt("version", version);

    Core::CCharString skinFile;
    if (ReadValue(stream, "skinFile", skinFile)) {
        System::CFilePath skin(skinFile);
        skin.MakeAbsolute(dataFolder_);
        SetSkinFile(skin.GetString());
    } else {
        isRead = false;
    }

    const auto read = [&](const char* name, CSide& side) {
        const CAutoLock lock(side.lock);
        Serialization::TVectorDeSerializer reader(side.settings.GetStorage(), "item");
        return stream.ReadObject(name, reader);
    };
    isRead &= read("inputCCSettings", inputs_);
    isRead &= read("outputCCSettings", outputs_);

    // Files tell it since version 3.
    double rate = stream.IsIncremental() ? GetOutputRefreshRate() : GetDefaultOutputRefreshRate();
    if (version >= kVersion || stream.IsIncremental())
        isRead &= stream.ReadDouble("outputRefreshRate", rate);
    outputRefreshRate_.Set(GetUsableRate(rate));
    return isRead || stream.IsIncremental();
}

} // namespace Vantor::Audio::Plugin
