#pragma once

#include "foundation/Core/events/TListener.h"
#include "gui/input/TOwnEventsTarget.h"
#include "gui/osx/windows/CWindow.h"

#include <memory>
#include <string>

namespace Vantor::Audio::Plugin {
class IPluginEditor;
}

namespace Vantor::Audio::PluginHost {

/// The window around the own editor of a hosted plug-in. The editor is open, and gets its idle
/// calls, for as long as the native window exists; the window follows its size, and goes when
/// another takes the editor.
class CPluginEditorWindow : public GUI::TOwnEventsTarget<GUI::CFrameWindow> {
public:
    ~CPluginEditorWindow() override { DestroyNative(); }

    /// The title is the prefix and the plug-in's name.
    void SetTitlePrefix(const std::string& prefix);
    /// Closes the previous editor with its native window, and makes a new one unless it is null.
    bool SetEditor(std::shared_ptr<Plugin::IPluginEditor> editor, const char* pluginName,
                   GUI::NativeHandle owner);

private:
    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnDestroy(const GUI::IEvent& event) override;
    void UpdateTitle() { SetTitle((titlePrefix_ + pluginName_).c_str()); }
    void OnIdle();
    void OnEditorResized();
    void OnEditorClosed() { DestroyNative(); }

    std::string titlePrefix_;
    std::string pluginName_;
    std::shared_ptr<Plugin::IPluginEditor> editor_;
    Core::TListener<CPluginEditorWindow> sizeListener_{this, &CPluginEditorWindow::OnEditorResized};
    Core::TListener<CPluginEditorWindow> closeListener_{this, &CPluginEditorWindow::OnEditorClosed};
    Core::TCommand<CPluginEditorWindow> idleCommand_{this, &CPluginEditorWindow::OnIdle};
};

} // namespace Vantor::Audio::PluginHost
