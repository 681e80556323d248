#pragma once

#include "foundation/Serialization/ISerializable.h"
#include "foundation/System/threads/CCriticalSection.h"

#include <optional>
#include <string>

namespace Vantor::Audio::Plugin {

class IAudioPluginDefaultSettings;

struct CSkinChoice {
    bool operator==(const CSkinChoice&) const = default;

    bool usesGlobalSkin = true;
    /// Absolute; the file that is loaded next, whether it is the global skin or the preset's.
    std::string file;
};

/// The editor's part of the plug-in's state. Hosts save and load on any thread, whatever the editor
/// is doing, so they only ever meet this copy: the editor keeps it current and takes over what was
/// loaded when its turn comes. Any thread; no call waits for the editor.
class CEditorRecord : public Serialization::ISerialize {
public:
    /// Skins inside the data folder are stored by their path from there. The skin's values have a
    /// record of their own, which is borrowed.
    CEditorRecord(std::string dataFolder, Serialization::ISerializable& skinValues);

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    /// The settings, which may be null, tell the global skin.
    void Read(const Serialization::IReadDataStream& stream,
              const IAudioPluginDefaultSettings* settings);

    CSkinChoice GetSkinChoice() const;
    void SetUsesGlobalSkin(bool usesGlobalSkin);
    void SetSkinFile(std::string file);

    /// Since the preset was loaded.
    bool IsModified() const;
    void SetModified(bool isModified);

    /// Whether a state that was read has changed the choice of skin since it was last taken.
    bool IsReloadDue() const;
    CSkinChoice TakeSkinChoice();
    /// Refused while a reload is due: the state is newer than what the choice was made for.
    bool Choose(CSkinChoice choice);

private:
    void ReadSkinChoice(const Serialization::IReadDataStream& stream,
                        const std::optional<std::string>& globalSkin);

    const std::string dataFolder_;
    Serialization::ISerializable& skinValues_;
    mutable System::CCriticalSection lock_;
    CSkinChoice choice_;
    bool isModified_ = false;
    bool isReloadDue_ = false;
};

} // namespace Vantor::Audio::Plugin
