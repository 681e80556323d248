#pragma once

#include "foundation/Serialization/CMemDataObject.h"

namespace Vantor::Audio::Plugin {

class CEditorCore;
class CSkinChooser;

/// Lets the user edit copies of the preset's settings or of the global ones, and applies them once
/// they are confirmed. Each window opens on the tab that it showed last. A member of the editor, on
/// its thread.
class CSettingsWindows {
public:
    CSettingsWindows(CEditorCore& core, CSkinChooser& skins) : core_(core), skins_(skins) {}

    void ShowPresetSettings();
    void ShowGlobalSettings();

private:
    struct CCopies;

    bool CanShow() const;
    bool Edit(CCopies& copies, const char* title, Serialization::CMemDataObject& windowState);
    void ApplyToPreset(const CCopies& copies);
    void ApplyGlobally(const CCopies& copies);

    CEditorCore& core_;
    CSkinChooser& skins_;
    Serialization::CMemDataObject presetWindowState_;
    Serialization::CMemDataObject globalWindowState_;
};

} // namespace Vantor::Audio::Plugin
