#pragma once

#include "foundation/Core/events/TListener.h"
#include "plugin_host/action/CHostingContext.h"
#include "plugin_host/action/CHostingObjects.h"

#include <memory>

namespace Vantor::Audio::Plugin {
class IAudioPlugin;
}

namespace Vantor::Audio::PluginHost {

class CPluginEditorWindow;

/// Shows and places the window of a hosted plug-in's editor, in step with the skin's parameters for
/// that, in both directions. For the thread of the skin.
class CHostedEditor {
public:
    CHostedEditor(const CHostingContext& context, const CHostingObjects& objects);
    ~CHostedEditor();

    /// Closes the editor of the previous one. May be null.
    void SetPlugin(std::shared_ptr<Plugin::IAudioPlugin> plugin);
    /// No plug-in follows: the next one's editor starts hidden and without a place.
    void ForgetWindow();

    /// Also while there is nothing to show.
    bool IsMeantToShow() const;
    bool IsOpen() const;
    /// Leaves the skin's switch alone.
    void Show(bool shows);
    void ShowAndSwitch(bool shows);
    void Center();

private:
    using Listener = Core::TListener<CHostedEditor>;

    bool IsAlive() const { return objects_.alive->GetValue() != 0; }
    void OpenWindow();
    void DeleteWindow();
    void WriteSwitch(bool shows);
    void RestorePosition();

    void OnSwitched();
    void OnPositionSet();
    void OnAliveChanged();
    void OnSkinMoved();
    void OnWindowClosed();
    void OnWindowMoved();

    const CHostingContext& context_;
    const CHostingObjects& objects_;
    std::shared_ptr<Plugin::IAudioPlugin> plugin_;
    std::unique_ptr<CPluginEditorWindow> window_; // from the first showing on
    bool hasPlace_ = false;
    // What we write or move ourselves must not come back as the user's.
    bool isSwitching_ = false;
    bool isPlacing_ = false;

    Listener switchListener_{this, &CHostedEditor::OnSwitched};
    Listener xListener_{this, &CHostedEditor::OnPositionSet};
    Listener yListener_{this, &CHostedEditor::OnPositionSet};
    Listener aliveListener_{this, &CHostedEditor::OnAliveChanged};
    Listener skinListener_{this, &CHostedEditor::OnSkinMoved};
    Listener closeListener_{this, &CHostedEditor::OnWindowClosed};
    Listener moveListener_{this, &CHostedEditor::OnWindowMoved};
};

} // namespace Vantor::Audio::PluginHost
