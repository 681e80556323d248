#include "plugin_gui/CEditorRecord.h"

#include "SkinEngine/model/state/CSkinModelState.h"
#include "foundation/Core/CAutoLock.h"
#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/Values.h"
#include "foundation/System/files/CFilePath.h"
#include "plugin/settings/IAudioPluginDefaultSettings.h"

#include <utility>

namespace Vantor::Audio::Plugin {

using AppEngine::CSkinModelState;
using Core::CAutoLock;
using namespace Serialization;

namespace {

constexpr int kVersion = 1;
constexpr int kSkinWindowVersion = 2;

class CSkinWindowWriter : public ISerialize {
public:
    explicit CSkinWindowWriter(const CSkinModelState& values) : values_(values) {}

    bool Serialize(IWriteDataStream& stream) const override {
        return stream.WriteInt("version", kSkinWindowVersion) &
               stream.WriteObject("state", values_);
    }

private:
    const CSkinModelState& values_;
};

/// Makes new values of a skin window's record: a step of the history changes a copy of the old.
struct CSkinWindowReader : IDeSerialize {
    explicit CSkinWindowReader(const CSkinModelState& oldValues) : old(oldValues) {}

    bool DeSerialize(const IReadDataStream& stream) override {
        values = std::make_shared<CSkinModelState>();
        isIncremental = stream.IsIncremental();
        if (isIncremental) {
            CMemDataObject copy;
            old.Serialize(copy);
            values->DeSerialize(copy);
        }
        stream.ReadObject("state", *values);
        return true;
    }

    const CSkinModelState& old;
    std::shared_ptr<CSkinModelState> values; // null when there was no record
    bool isIncremental = false;
};

} // namespace

CEditorRecord::CEditorRecord(std::string dataFolder)
    : dataFolder_(std::move(dataFolder)), skinValues_(std::make_shared<CSkinModelState>()) {}

bool CEditorRecord::Serialize(IWriteDataStream& stream) const {
    const CAutoLock lock(lock_);
    bool isWritten = stream.WriteInt("version", kVersion);
    isWritten &= stream.WriteBool("useDefault", choice_.usesGlobalSkin);
    if (!choice_.usesGlobalSkin) {
        System::CFilePath path(choice_.file.c_str());
        path.MakeRelative(dataFolder_.c_str());
        isWritten &= stream.WriteString("skinFile", path.GetString());
    }
    isWritten &= stream.WriteBool("changedSincePresetLoaded", isModified_);
    isWritten &= stream.WriteObject("skin", CSkinWindowWriter(*skinValues_));
    return isWritten;
}

void CEditorRecord::Read(const IReadDataStream& stream,
                         const IAudioPluginDefaultSettings* settings) {
    std::optional<std::string> globalSkin;
    if (settings) globalSkin = settings->GetSkinFile().GetString();
    int version = 0;
    stream.ReadInt("version", version);

    const CAutoLock lock(lock_);
    ReadSkinChoice(stream, globalSkin);
    if (version > 0 || stream.IsIncremental())
        stream.ReadBool("changedSincePresetLoaded", isModified_);
    ReadSkinValues(stream);
}

void CEditorRecord::ReadSkinChoice(const IReadDataStream& stream,
                                   const std::optional<std::string>& globalSkin) {
    const CSkinChoice old = choice_;
    const bool tellsChoice =
        stream.ReadBool("useDefault", choice_.usesGlobalSkin) || stream.IsIncremental();
    Core::CCharString file;
    if (choice_.usesGlobalSkin) {
        choice_.file = globalSkin.value_or(choice_.file);
    } else if (tellsChoice && ReadValue(stream, "skinFile", file)) {
        System::CFilePath path(file);
        path.Normalize();
        if (!file.IsEmpty()) path.MakeAbsolute(dataFolder_.c_str());
        choice_.file = path.GetString();
    }
    isReloadDue_ |= choice_ != old;
}

void CEditorRecord::ReadSkinValues(const IReadDataStream& stream) {
    CSkinWindowReader reader(*skinValues_);
    stream.ReadObject("skin", reader);
    if (!reader.values) return;
    // A step on top of a whole state that the skin has not seen yet is a whole state.
    const bool followsWholeState = loadedSkinValues_ && !loadedSkinValues_->isIncremental;
    skinValues_ = reader.values;
    loadedSkinValues_ = {skinValues_, reader.isIncremental && !followsWholeState};
}

CSkinChoice CEditorRecord::GetSkinChoice() const {
    const CAutoLock lock(lock_);
    return choice_;
}

void CEditorRecord::SetUsesGlobalSkin(bool usesGlobalSkin) {
    const CAutoLock lock(lock_);
    choice_.usesGlobalSkin = usesGlobalSkin;
}

void CEditorRecord::SetSkinFile(std::string file) {
    const CAutoLock lock(lock_);
    choice_.file = std::move(file);
}

bool CEditorRecord::IsModified() const {
    const CAutoLock lock(lock_);
    return isModified_;
}

void CEditorRecord::SetModified(bool isModified) {
    const CAutoLock lock(lock_);
    isModified_ = isModified;
}

bool CEditorRecord::IsReloadDue() const {
    const CAutoLock lock(lock_);
    return isReloadDue_;
}

void CEditorRecord::ClearReloadDue() {
    const CAutoLock lock(lock_);
    isReloadDue_ = false;
}

void CEditorRecord::KeepSkinValues(std::shared_ptr<const CSkinModelState> live) {
    const CAutoLock lock(lock_);
    if (!loadedSkinValues_) skinValues_.swap(live);
}

std::optional<CEditorRecord::CSkinValues> CEditorRecord::TakeLoadedSkinValues() {
    const CAutoLock lock(lock_);
    return std::exchange(loadedSkinValues_, std::nullopt);
}

void CEditorRecord::HandSkinValuesTo(IDeSerialize& skinWindow) {
    CMemDataObject record;
    {
        const CAutoLock lock(lock_);
        CSkinWindowWriter(*skinValues_).Serialize(record);
        loadedSkinValues_.reset();
    }
    skinWindow.DeSerialize(record);
}

} // namespace Vantor::Audio::Plugin
