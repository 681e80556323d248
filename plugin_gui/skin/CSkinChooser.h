#pragma once

#include "plugin_gui/CEditorRecord.h"

#include <functional>
#include <optional>
#include <string>

namespace Vantor::Audio::Plugin {

class CEditorCore;

/// Decides which skin an editor shows: the preset's or the global one and, when that is broken, one
/// that the user picks, the global one or the factory's. A member of the editor, on its thread.
///
/// The host saves and loads while the user is asked. So a skin that is tried gets into the editor's
/// record only when it has loaded, and a state that names another skin meanwhile ends the asking.
class CSkinChooser {
public:
    using CLoadSkinFile = std::function<bool(const std::string&)>;

    CSkinChooser(CEditorCore& core, CLoadSkinFile loadSkinFile)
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
    bool IsOvertaken() const;
    bool Load(const CSkinChoice& choice);
    bool LoadOrReplace(CSkinChoice choice);
    std::optional<CSkinChoice> LoadFallback(const CSkinChoice& broken);
    std::optional<CSkinChoice> ChooseSkin(const CSkinChoice& start);
    CSkinChoice GetGlobalChoice(const CSkinChoice& current) const;
    void MakeGlobalIfUsed(const CSkinChoice& choice);
    bool ShowError(const char* message);

    CEditorCore& core_;
    const CLoadSkinFile loadSkinFile_;
};

} // namespace Vantor::Audio::Plugin
