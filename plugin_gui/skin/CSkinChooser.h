#pragma once

#include <functional>
#include <string>

namespace Vantor::Audio::Plugin {

class CEditorCore;

/// Decides which skin an editor shows: the preset's or the global one and, when that is broken, one
/// that the user picks, the global one or the factory's. A member of the editor, on its thread.
class CSkinChooser {
public:
    /// The function loads the file that the editor's record names.
    CSkinChooser(CEditorCore& core, std::function<bool()> loadSkinFile)
        : core_(core), loadSkinFile_(std::move(loadSkinFile)) {}

    /// False when not even the factory's skin could be loaded. The user has been told then.
    bool LoadSkin();
    /// Makes it the skin and shows it. False when it is the skin already.
    bool SwitchTo(const std::string& file);
    std::string GetGlobalSkinFile() const;

    // The user's commands.
    void SetPresetSkin();
    void UseGlobalSkin();

private:
    bool Load(const std::string& file);
    bool LoadGlobalSkin();
    bool LoadFallback();
    bool ChooseSkin();
    void MakeGlobalIfUsed();
    void ShowError(const char* message);

    CEditorCore& core_;
    const std::function<bool()> loadSkinFile_;
};

} // namespace Vantor::Audio::Plugin
