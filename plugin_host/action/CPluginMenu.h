#pragma once

#include "gui/system/NativeHandle.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace Vantor::GUI {
class IMenu;
}

namespace Vantor::Audio::PluginHost {

class CPluginSlot;

/// The user's control over a hosted plug-in: the menu and its commands. Made on the stack for one
/// showing. The host may load another state while the menu or one of its dialogs is open; what the
/// user chooses then does nothing.
class CPluginMenu {
public:
    explicit CPluginMenu(std::shared_ptr<CPluginSlot> slot) : slot_(std::move(slot)) {}

    /// At the mouse; returns when the chosen command has run.
    void Show();

private:
    int Add(GUI::IMenu& menu, const std::string& title, std::function<void()> command);
    void AddPluginEntries(GUI::IMenu& menu);
    void AddPresets(GUI::IMenu& menu);
    void AddParamsMap(GUI::IMenu& menu);
    std::string DescribePosition(int position) const;

    void ToggleEditor();
    void ChoosePlugin();
    std::optional<std::string> ChooseBundle() const;
    std::optional<int> ChooseShellPlugin(const std::string& bundle) const;
    void CopyPlugin() const;
    void PastePlugin();
    void ReportIfMissing() const;
    void MapParameter(int param);
    void MapAllParams();
    GUI::NativeHandle GetParentWindow() const;

    const std::shared_ptr<CPluginSlot> slot_;
};

} // namespace Vantor::Audio::PluginHost
