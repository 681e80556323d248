#pragma once

#include <string>

namespace Vantor::Audio::Plugin {

class CEditorCore;
class IPreset;

/// What the user does with presets. Each command keeps the mark of a modified preset and the undo
/// history in step, tells the user when it fails, and does nothing when the plug-in lacks what it
/// needs. A member of the editor, on its thread.
class CPresetCommands {
public:
    explicit CPresetCommands(CEditorCore& core) : core_(core) {}

    void LoadFromFile();
    void LoadNext();
    void LoadPrevious();
    void Load(IPreset& preset);

    void SaveToFile();
    void SaveAsDefault();
    void ResetDefault();

    void Copy();
    void Paste();
    bool CanPaste() const;
    /// Only the same edition of the same product pastes it.
    std::string GetPresetClipboardType() const;

    /// The preset follows the user's default MIDI settings again.
    void ResetMIDISettings();

private:
    template <class Read>
    void LoadWith(Read read);
    template <class Write>
    void Save(Write write);
    void RestorePresetsFolder();
    void ShowError(const char* message, const char* title);

    CEditorCore& core_;
};

} // namespace Vantor::Audio::Plugin
