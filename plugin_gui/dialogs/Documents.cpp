#include "plugin_gui/dialogs/Documents.h"

#include "SkinEngine/ui/window/CGUISkinAboutDialog.h"
#include "SkinEngine/ui/window/CGUISkinWindow.h"
#include "dsp/CFilterProductInfo.h"
#include "foundation/System/files/Files.h"
#include "gui/osx/system/ShellOpen.h"
#include "gui/system/SystemServices.h"
#include "plugin/editor/CGUIConnections.h"

#include <string>

namespace Vantor::Audio::Plugin {

using AppEngine::CGUISkinWindow;

namespace {

constexpr const char* kMaker = "Mireval Audio";
constexpr const char* kWebSite = "https://mireval.example";

const char* Or(const char* text, const char* fallback) {
    return *text ? text : fallback;
}

/// False when there is no such skin, or it is broken.
bool ShowAboutSkin(const CGUIConnections& plugin, CGUISkinWindow& skin) {
    if (!plugin.dataPath || !System::FileExists(plugin.dataPath->GetAboutFilePath())) return false;
    AppEngine::CGUISkinAboutDialog dialog(plugin.dataPath->GetAboutFilePath());
    dialog.SetVisible(false);
    if (plugin.productInfo) {
        dialog.SetProductInfo(*plugin.productInfo);
        dialog.SetDefine("SKIN_NAME", Or(skin.GetName(), "No Name"));
        dialog.SetDefine("SKIN_AUTHOR", Or(skin.GetAuthor(), "Unknown"));
        dialog.SetDefine("SKIN_ENGINE_VERSION", skin.GetEngineVersion());
    }
    if (!dialog.CreateInWidget(&skin)) return false;
    dialog.Center();
    dialog.SetVisible(true);
    dialog.RunModal();
    return true;
}

void ShowAboutMessage(const DSP::IConstFilterProductInfo* product, const CGUISkinWindow& skin) {
    const std::string name = product ? product->GetName() : "This Plug-in";
    std::string text = product ? name + " (v" + product->GetVersion() + ")" : name;
    text += std::string("\nby ") + kMaker + " (" + kWebSite + ")\n";
    for (const auto& [label, value] : {std::pair{"\nSkin: ", skin.GetName()},
                                       {"\nSkin design: ", skin.GetAuthor()},
                                       {"\nSkin comment: ", skin.GetComment()}}) {
        if (*value) text.append(label).append(value);
    }
    text.append("\nSkinning engine version: ").append(skin.GetEngineVersion());
    if (product) text.append("\n\nCopyright ").append(product->GetCopyright());
    GUI::ShowInfoMessage(skin.GetNativeHandle(), text.c_str(), ("About " + name).c_str());
}

} // namespace

void OpenWebPage(const char* path) {
    System::ShellOpen((std::string(kWebSite) + path + "?plugin").c_str());
}

void OpenDocument(const CGUIConnections& plugin,
                  const char* (IAudioPluginDataPath::*getPath)() const) {
    if (plugin.dataPath) System::ShellOpen((plugin.dataPath->*getPath)());
}

void ShowAboutBox(const CGUIConnections& plugin, CGUISkinWindow& skin) {
    if (!ShowAboutSkin(plugin, skin)) ShowAboutMessage(plugin.productInfo, skin);
}

} // namespace Vantor::Audio::Plugin
