/*
 * Holds the choice of skin and the mark of a modified preset under one lock, and writes and reads
 * them together with the skin's values. Reading loads no skin: when the choice comes out
 * different, a reload is noted as due, and TakeSkinChoice later hands over the choice and clears
 * the note. Until then Choose gives way to what was read.
 */
#include "plugin_gui/CEditorRecord.h"

#include "foundation/Core/CAutoLock.h"
#include "foundation/Serialization/Values.h"
#include "plugin/presets/CXMLPresetFile.h"
#include "plugin/settings/IAudioPluginDefaultSettings.h"

#include <utility>

namespace Vantor::Audio::Plugin {

using Core::CAutoLock;
using namespace Serialization;

namespace {

// Written with each state. Read starts from 0, so a stream without a version can be told from one
// that has it.
constexpr int kVersion = 1;

} // namespace

CEditorRecord::CEditorRecord(std::string dataFolder, ISerializable& skinValues)
    : dataFolder_(std::move(dataFolder)), skinValues_(skinValues) {}

bool CEditorRecord::Serialize(IWriteDataStream& stream) const {
    const CAutoLock lock(lock_);
    bool isWritten = stream.WriteInt("version", kVersion);
    // The &= keeps writing the remaining values after a failure, while the result still reports
    // it.
    isWritten &= stream.WriteBool("useDefault", choice_.usesGlobalSkin);
    // A global skin is stored as the flag alone, without its path; the reader takes the file from
    // its own settings.
    if (!choice_.usesGlobalSkin) {
        System::CFilePath path(choice_.file.c_str());
        // With the data folder /Data, /Data/Skins/A is stored as Skins/A, and ReadSkinChoice makes
        // it absolute again with the folder of the machine that loads it.
        path.MakeRelative(dataFolder_.c_str());
        isWritten &= stream.WriteString("skinFile", path.GetString());
    }
    isWritten &= stream.WriteBool("changedSincePresetLoaded", isModified_);
    isWritten &= stream.WriteObject("skin", skinValues_);
    return isWritten;
}

void CEditorRecord::Read(const IReadDataStream& stream,
                         const IAudioPluginDefaultSettings* settings) {
    // Asked before the lock is taken, so the settings' code does not run while other threads wait
    // for the record.
    std::optional<std::string> globalSkin;
    if (settings) globalSkin = settings->GetSkinFile().GetString();
    int version = 0;
    stream.ReadInt("version", version);

    const CAutoLock lock(lock_);
    ReadSkinChoice(stream, globalSkin);
    // A full state without a version leaves the mark as it was.
    if (version > 0 || stream.IsIncremental())
        stream.ReadBool("changedSincePresetLoaded", isModified_);
    stream.ReadObject("skin", skinValues_);
}

void CEditorRecord::ReadSkinChoice(const IReadDataStream& stream,
                                   const std::optional<std::string>& globalSkin) {
    const CSkinChoice old = choice_;
    const bool isStep = stream.IsIncremental();
    // A stream without the flag leaves the earlier one to pick the branch. A step that holds just
    // a skinFile is thus read if the preset had its own skin, while a full state silent about the
    // flag keeps that file.
    const bool isTold = stream.ReadBool("useDefault", choice_.usesGlobalSkin);
    Core::CCharString file;
    if (choice_.usesGlobalSkin) {
        // A step of the history has nothing to do with a global skin that was chosen meanwhile.
        if (isTold || !isStep) choice_.file = globalSkin.value_or(choice_.file);
    } else if ((isTold || isStep) && ReadValue(stream, "skinFile", file)) {
        System::CFilePath path(file);
        path.Normalize();
        // An empty name has to stay empty; made absolute it would name the data folder.
        if (!file.IsEmpty()) path.MakeAbsolute(dataFolder_.c_str());
        // A preset that passed for its own skin could host whatever it names.
        choice_.file = IsPresetFile(path.GetFileName().c_str()) ? "" : path.GetString();
    }
    // Added, not assigned: if one state changes the skin from A to B and a second names B again
    // before the editor has looked, the reload must stay due.
    isReloadDue_ |= choice_ != old;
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
    // Notes no reload, as does SetUsesGlobalSkin: that is left to states that were read.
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

CSkinChoice CEditorRecord::TakeSkinChoice() {
    const CAutoLock lock(lock_);
    // Cleared under the same lock as the copy, or a state read between the two would lose its
    // reload.
    isReloadDue_ = false;
    return choice_;
}

bool CEditorRecord::Choose(CSkinChoice choice) {
    const CAutoLock lock(lock_);
    // Tested and stored under one lock, so no state can be read in between and then be
    // overwritten.
    if (isReloadDue_) return false;
    choice_ = std::move(choice);
    return true;
}

} // namespace Vantor::Audio::Plugin
