#pragma once

#include "foundation/Serialization/ISerializable.h"
#include "foundation/System/threads/CCriticalSection.h"

#include <memory>
#include <optional>
#include <string>

namespace Vantor::AppEngine {
class CSkinModelState;
}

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
    /// The values of a skin's model. Nobody changes them once they are handed out.
    struct CSkinValues {
        std::shared_ptr<const AppEngine::CSkinModelState> state;
        bool isIncremental;
    };

    /// Skins inside the data folder are stored by their path from there.
    explicit CEditorRecord(std::string dataFolder);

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

    /// Whether a state that was read has changed the choice of skin since it was last acted on.
    bool IsReloadDue() const;
    void ClearReloadDue();

    /// Ignored while values that were read wait for the skin: these are newer.
    void KeepSkinValues(std::shared_ptr<const AppEngine::CSkinModelState> live);
    /// The values that were read and have not been taken yet.
    std::optional<CSkinValues> TakeLoadedSkinValues();
    /// Takes the values, whatever their origin, as the record of a skin window.
    void HandSkinValuesTo(Serialization::IDeSerialize& skinWindow);

private:
    void ReadSkinChoice(const Serialization::IReadDataStream& stream,
                        const std::optional<std::string>& globalSkin);
    void ReadSkinValues(const Serialization::IReadDataStream& stream);

    const std::string dataFolder_;
    mutable System::CCriticalSection lock_;
    CSkinChoice choice_;
    bool isModified_ = false;
    bool isReloadDue_ = false;
    std::shared_ptr<const AppEngine::CSkinModelState> skinValues_;
    std::optional<CSkinValues> loadedSkinValues_;
};

} // namespace Vantor::Audio::Plugin
