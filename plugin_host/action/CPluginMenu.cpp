/*
 * Builds the popup menu for a plug-in slot and carries out the command that the user picks.
 * Entries go through Add, which wraps the command in a check that the slot is connected and
 * compares its plug-in with the one present when the entry was made. Choosing, pasting and
 * removing a plug-in all end in the slot's Replace, so that the property stays the one place that
 * says what is loaded. A dialog can outlast the skin, which is why ChoosePlugin asks for the
 * connection again after each of its two questions.
 */
#include "plugin_host/action/CPluginMenu.h"

#include "SkinEngine/ui/window/ISkinWindow.h"
#include "datamodel/Objects/captured/CAction.h"
#include "datamodel/Objects/captured/CEmptyDynamicPropertyValue.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "foundation/Serialization/CObjectClipboard.h"
#include "foundation/System/threads/Invoke.h"
#include "gui/controls/CDropDownDialog.h"
#include "gui/osx/dialogs/FileDialogs.h"
#include "gui/osx/menus/Menus.h"
#include "gui/osx/system/CClipboard.h"
#include "gui/system/SystemServices.h"
#include "plugin/presets/IPreset.h"
#include "plugin_host/IAudioPlugin.h"
#include "plugin_host/action/CPluginSlot.h"
#include "plugin_host/values/CVSTAudioPluginPropertyValue.h"
#include "plugin_host/vst/VSTHost.h"

namespace Vantor::Audio::PluginHost {
namespace {

// Copying, pasting and the test that enables Paste must name the same type, or a copied plug-in
// would not be found again.
constexpr const char* kClipboardType = IAudioPluginPropertyValue::kInterfaceId;

Serialization::CObjectClipboard GetClipboard() {
    return Serialization::CObjectClipboard(*System::GetSystemClipboard());
}

} // namespace

void CPluginMenu::Show() {
    GUI::CPopupMenu menu;
    // A value whose plug-in failed to load counts too. The user then still gets "More Info" and
    // can clear the slot with "No Plug-in".
    const bool hasValue = slot_->GetValue();
    if (hasValue) AddPluginEntries(menu);
    Add(menu, "Load VST...", [this] { ChoosePlugin(); });
    // Judged once, while the menu is built. PastePlugin checks the content itself, as the
    // clipboard may have changed by then.
    menu.SetItemEnabled(Add(menu, "Paste", [this] { PastePlugin(); }),
                        GetClipboard().CanPasteTypedObject(kClipboardType, nullptr));
    if (hasValue)
        Add(menu, "No Plug-in",
            [this] { slot_->Replace(DataModel::Objects::CEmptyDynamicPropertyValue()); });
    menu.AddSeparator();
    if (slot_->GetMapper().CanMap()) AddParamsMap(menu);
    menu.SetItemChecked(
        Add(menu, "Track Undo", [this] { slot_->GetUndoTracker().ToggleTracking(); }),
        slot_->GetUndoTracker().IsTracking());
    menu.Show(&slot_->GetContext().window, GUI::GetMouseScreenPosition());
}

// Returns what AddAction gives, by which the callers enable or check the item afterwards.
int CPluginMenu::Add(GUI::IMenu& menu, const std::string& title, std::function<void()> command) {
    // An entry was meant for the plug-in that the user saw.
    const auto run = [this, seen = std::weak_ptr(slot_->GetPlugin()),
                      command = std::move(command)] {
        // The connection is asked first, since nothing else of a disconnected slot may be called.
        // The weak pointer keeps an open menu from holding on to the plug-in. If there was none
        // when the entry was made, lock() gives null, and the command runs only if the slot has
        // none now.
        if (slot_->IsConnected() && slot_->GetPlugin() == seen.lock()) command();
    };
    auto* const action = new DataModel::Objects::CAction(new System::TFunctionCommand(run), true);
    action->GetInfo().SetName(title.c_str());
    return menu.AddAction(action, true);
}

void CPluginMenu::AddPluginEntries(GUI::IMenu& menu) {
    const bool isLoaded = slot_->GetPlugin() != nullptr;
    const char* const editorTitle = !isLoaded                            ? "More Info"
                                    : slot_->GetEditor().IsMeantToShow() ? "Hide Editor"
                                                                         : "Show Editor";
    Add(menu, editorTitle, [this] { ToggleEditor(); });
    const int bypass = Add(menu, "Bypass", [this] { slot_->ToggleBypass(); });
    menu.SetItemEnabled(bypass, isLoaded);
    menu.SetItemChecked(bypass, slot_->IsBypassed());
    if (isLoaded) {
        AddPresets(menu);
        Add(menu, "Copy", [this] { CopyPlugin(); });
        Add(menu, "Center Editor", [this] { slot_->GetEditor().Center(); });
    }
    menu.AddSeparator();
}

// Needs a loaded plug-in, which AddPluginEntries has checked.
void CPluginMenu::AddPresets(GUI::IMenu& menu) {
    auto* const submenu = new GUI::CMenu("Presets");
    const auto& presets = slot_->GetPlugin()->GetPresets();
    for (int i = 0; i < presets.GetCount(); ++i) {
        Add(*submenu, presets.GetItem(i).GetName(), [this, i] {
            if (const auto& plugin = slot_->GetPlugin()) plugin->GetPresets().GetItem(i).Load();
            // The preset sets parameters without going through the mapped controls, so these have
            // to catch up.
            slot_->GetMapper().UpdateControls();
        });
    }
    menu.SetItemEnabled(menu.AddSubMenu(submenu, true), presets.GetCount() > 0);
}

void CPluginMenu::AddParamsMap(GUI::IMenu& menu) {
    auto* const submenu = new GUI::CMenu("Params Map");
    CParamMapper& mapper = slot_->GetMapper();
    Add(*submenu, "Map All Params", [this] { MapAllParams(); });
    const int learn = Add(*submenu, mapper.IsLearning() ? "Learn Mode (On)" : "Learn Mode (Off)",
                          [&mapper] { mapper.ToggleLearnMode(); });
    submenu->SetItemChecked(learn, mapper.IsLearning());
    Add(*submenu, "Reset All Assignments", [&mapper] { mapper.ResetAssignments(); });
    submenu->AddSeparator();

    const auto& params = slot_->GetPlugin()->GetAudioProcessor().GetParameters();
    for (int i = 0; i < params.GetCount(); ++i) {
        // Zero is a real position, the first control; a negative one says that the parameter has
        // no control.
        const int position = mapper.FindPosition(i);
        const std::string title =
            Core::OrEmpty(params.GetItem(i).GetInfo().GetName()) + DescribePosition(position);
        submenu->SetItemChecked(Add(*submenu, title, [this, i] { MapParameter(i); }),
                                position >= 0);
    }
    menu.SetItemEnabled(menu.AddSubMenu(submenu, true), params.GetCount() > 0);
}

// The text behind a parameter's name. With three controls, the second of them null, position -1
// gives nothing, 0 gives the first control's name in brackets, 1 gives " (Assign # 1)" and 3,
// beyond the end, gives " (Assign # 3)".
std::string CPluginMenu::DescribePosition(int position) const {
    if (position < 0) return "";
    const auto& controls = slot_->GetObjects().controls;
    if (position >= std::ssize(controls) || !controls[position])
        return " (Assign # " + std::to_string(position) + ")";
    return std::string(" (") + Core::OrEmpty(controls[position]->GetInfo().GetName()) + ")";
}

// The commands

GUI::NativeHandle CPluginMenu::GetParentWindow() const {
    return slot_->GetContext().window.GetWindow();
}

void CPluginMenu::ToggleEditor() {
    slot_->GetEditor().ShowAndSwitch(!slot_->GetEditor().IsMeantToShow());
    // When the plug-in is missing the entry reads "More Info", and this message is the
    // information.
    ReportIfMissing();
}

// Stays silent when no plug-in is chosen, when the chosen one is loaded, and when the value is not
// a VST one, as the path and the name in the message come from that class.
void CPluginMenu::ReportIfMissing() const {
    if (!slot_->GetValue() || slot_->GetPlugin()) return;
    const auto* const value = Runtime::Query<CVSTAudioPluginPropertyValue>(*slot_->GetValue());
    if (!value) return;
    const std::string text =
        std::string("Could not load the following plug-in:\n") + value->GetPath() +
        "\n\nPlease check that your VST plug-in is properly installed and 64-bit compatible."
        "\n\nYou may also want to verify your vst plug-ins directory in the preferences.";
    GUI::ShowInfoMessage(GetParentWindow(), text.c_str(),
                         ("Error Loading " + value->GetDisplayName()).c_str());
}

void CPluginMenu::ChoosePlugin() {
    const std::optional<std::string> bundle = ChooseBundle();
    if (!bundle || !slot_->IsConnected()) return;
    const std::optional<int> shellPluginID = ChooseShellPlugin(*bundle);
    // An ID of 0 is a valid answer; only an empty optional means that the user cancelled.
    if (!shellPluginID || !slot_->IsConnected()) return;

    CVSTAudioPluginPropertyValue value;
    // Before the load, so that the value already knows the preferences and the audio settings when
    // the plug-in is made.
    slot_->Prepare(value);
    // The slot is touched only once the load has worked. After a failure it keeps the plug-in that
    // it had.
    if (value.LoadPlugin(bundle->c_str(), *shellPluginID)) return slot_->Replace(value);
    const std::string text = "Could not load \"" + value.GetDisplayName() +
                             "\"\n\nPlease check that this is a compatible 64-bit VST plug-in.";
    GUI::ShowErrorMessage(GetParentWindow(), text.c_str(), "Error Loading the Plug-In");
}

std::optional<std::string> CPluginMenu::ChooseBundle() const {
    const std::string kind = "VST Plug-In (64-bit)";
    const CHostingObjects::String* const folder = slot_->GetObjects().pluginsFolder;
    GUI::Dialogs::CFileOpenDialog dialog;
    dialog.SetTitle(("Open " + kind).c_str());
    dialog.SetTreatPackagesAsFolders(false);
    // The skin may name a folder of its own; without that object the dialog starts in the default
    // one.
    dialog.SetInitialFolder(folder ? folder->GetValue() : GetDefaultVSTPluginsFolder());
    dialog.AddFilter(kind.c_str(), (std::string("*.") + GetVSTPluginExtension()).c_str());
    return dialog.Run(GetParentWindow());
}

std::optional<int> CPluginMenu::ChooseShellPlugin(const std::string& bundle) const {
    const std::vector<VSTHost::CShellPlugin> plugins = VSTHost::ListShellPlugins(bundle.c_str());
    // With no plug-in listed, or just one, there is nothing to ask, and 0 goes on to LoadPlugin.
    // From two on the user has to choose.
    if (plugins.size() < 2) return 0;

    GUI::Dialogs::CDropDownDialog dialog;
    dialog.SetTitle("VST Plug-In Shell - Select");
    dialog.SetPrompt("Please select the plug-in to insert:");
    for (const VSTHost::CShellPlugin& plugin : plugins)
        dialog.AddEntry(plugin.name.c_str());
    dialog.CreateInWidget(&slot_->GetContext().window);
    int index = -1;
    // The index fits the list because the entries were added in its order. It starts at -1, so a
    // dialog that ends without a selection counts as cancelled and never reaches the list.
    if (!dialog.Run(&index) || index < 0) return std::nullopt;
    return plugins[index].id;
}

void CPluginMenu::CopyPlugin() const {
    const IAudioPluginPropertyValue* const value = slot_->GetValue();
    if (!value) return;
    auto clipboard = GetClipboard();
    clipboard.Clear();
    clipboard.CopyTypedObject(*value, kClipboardType, nullptr);
}

void CPluginMenu::PastePlugin() {
    const auto clipboard = GetClipboard();
    const auto value = clipboard.CreatePastedObject<IAudioPluginPropertyValue>(nullptr);
    // Content of another type, or content that cannot be read, ends the command here with the slot
    // unchanged.
    if (!value || !clipboard.PasteObject(*value, kClipboardType, nullptr)) return;
    // A plug-in of its own, also in the place that it was copied from.
    slot_->Prepare(*value);
    // The result is not tested here: a value that cannot load its plug-in still replaces the old
    // one, so that the slot keeps the reference to what is missing, and ReportIfMissing tells the
    // user.
    value->Load();
    slot_->Replace(*value);
    ReportIfMissing();
}

void CPluginMenu::MapParameter(int param) {
    if (slot_->GetMapper().ToggleParamMapping(param)) return;
    GUI::ShowErrorMessage(GetParentWindow(),
                          "Could not map parameter: all controls are already assigned.",
                          "Parameter Mapping Failed");
}

void CPluginMenu::MapAllParams() {
    // A skin with a place for messages has been told there.
    if (slot_->GetMapper().MapAllParams() || slot_->GetObjects().message) return;
    GUI::ShowWarningMessage(GetParentWindow(),
                            "All parameters could not be mapped: not enough controls available.",
                            "Not Enough Controls for All Parameters");
}

} // namespace Vantor::Audio::PluginHost
