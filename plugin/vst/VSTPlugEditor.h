#pragma once

#include "foundation/Core/events/TCommand.h"

#include <aeffeditor.h>
#include <objc/objc.h>

class AudioEffectX;

namespace Vantor::Audio::Plugin {
class IPluginGUI;
}

namespace VantorExt::VSTPlugin {

/// Shows the plug-in's editor in the host's window and tells the host when its size changes. The
/// effect owns it; the plug-in's editor outlives it. All calls come from the thread of the host's
/// windows.
class VSTPlugEditor : public AEffEditor {
public:
    VSTPlugEditor(AudioEffectX& effect, Vantor::Audio::Plugin::IPluginGUI& gui);
    ~VSTPlugEditor() override;

    /// Hosts ask before they have a window: the editor opens out of sight to find out.
    bool getRect(ERect** rect) override;
    bool open(void* parentView) override;
    void close() override;

private:
    /// False when the size is the one that the host has.
    bool UpdateRect();
    void OnGUISizeChanged();
    void OnEdited();

    AudioEffectX& effect_;
    Vantor::Audio::Plugin::IPluginGUI& gui_;
    id hiddenView_;
    bool hasOpened_ = false; // ever
    ERect rect_{};           // what the host was told last
    Vantor::Core::TCommand<VSTPlugEditor> onGUISizeChanged_{this, &VSTPlugEditor::OnGUISizeChanged};
    Vantor::Core::TCommand<VSTPlugEditor> onEdited_{this, &VSTPlugEditor::OnEdited};
};

} // namespace VantorExt::VSTPlugin
