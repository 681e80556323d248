/*
 * Runs the plug-in's skinned editor: it puts a host widget into the host's view, loads a skin into
 * that widget and carries the editor's state to and from streams. CParts holds the collaborating
 * objects, which share one CEditorCore. Connecting, opening and closing take a common lock. State
 * calls take none and hand their work on the skin to RunOnEditorThread, which runs it at once or
 * posts it. Connect comes before a new connection's first Open, since it closes whatever is
 * showing.
 */
#include "plugin_gui/CAudioPluginSkinGUI.h"

#include "SkinEngine/model/actions/ICustomAction.h"
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/custom/CustomWidgetElement.h"
#include "datamodel/proxies/CSourceCall.h"
#include "foundation/Containers/CNamedAttributes.h"
#include "foundation/Core/CAutoLock.h"
#include "foundation/System/threads/Invoke.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/system/SystemServices.h"
#include "plugin/model/ExposePlugin.h"
#include "plugin/model/IAudioPluginModel.h"
#include "plugin_gui/CEditorCore.h"
#include "plugin_gui/actions/CEditorActions.h"
#include "plugin_gui/dialogs/CSettingsWindows.h"
#include "plugin_gui/dialogs/Documents.h"
#include "plugin_gui/menus/CEditorMenus.h"
#include "plugin_gui/skin/CSkinChooser.h"
#include "plugin_gui/skin/CSkinObjects.h"

namespace Vantor::Audio::Plugin {

// Members are constructed in the order they are declared, and later ones take references to
// earlier ones. The core must therefore stay ahead of the references into it and of the commands,
// skins and menus. Destruction runs in reverse, so the core outlives its users.
struct CAudioPluginSkinGUI::CParts {
    explicit CParts(CAudioPluginSkinGUI& owner) : editor(owner) {}

    CAudioPluginSkinGUI& editor;
    /// Keeps connecting, opening and closing apart. It is held while dialogs wait, so saving and
    /// loading must never take it.
    System::CCriticalSection lock;
    // Holds what SetSkinVariable was given, apart from the model factory's defines, so that each
    // skin load can write it there again.
    Containers::CNamedAttributes skinVariables;

    CEditorCore core;
    GUI::CIsolationWidget& hostWidget = core.GetHostWidget();
    AppEngine::CGUISkinWindow& skinWindow = core.GetSkinWindow();
    CEditorRecord& record = core.GetRecord();

    CPresetCommands presets{core};
    CEditorActions actions{editor, presets, core};
    CSkinObjects skinObjects{core, actions};
    // LoadSkin goes to this chooser, which hands the file back to LoadSkinFile through the
    // callback.
    CSkinChooser skins{core, [this](const auto& file) { return editor.LoadSkinFile(file); }};
    CSettingsWindows settings{core, skins};
    CEditorMenus menus{{editor, core, actions, presets, skins, settings}};

    Core::TCommand<CAudioPluginSkinGUI> showLoadedState{&editor,
                                                        &CAudioPluginSkinGUI::ShowLoadedState};
    // ShowLoadedState starts this while a dialog or menu is open, to be called again later instead
    // of replacing the skin underneath it.
    System::CTimerCommandAdapter showLoadedStateLater{hostWidget.GetTimerProvider(),
                                                      &showLoadedState, false};

    // Separate from the skin window's own event, which OnSkinWindowSizeChanged passes on through
    // this one with a delay.
    Core::CEventProvider sizeChangedEvent;
    Core::TListener<CAudioPluginSkinGUI> sizeListener{
        &editor, &CAudioPluginSkinGUI::OnSkinWindowSizeChanged};
};

// The parts receive this object while parts_ is still null, so none of their constructors may call
// the editor's methods. An empty makeHostingFactory is allowed: the hosting action is then not
// registered.
CAudioPluginSkinGUI::CAudioPluginSkinGUI(CMakeHostingFactory makeHostingFactory)
    : makeHostingFactory_(std::move(makeHostingFactory)), parts_(std::make_unique<CParts>(*this)) {
    parts_->skinWindow.SetDefaultRightClickAction(&parts_->actions.openMenu);
    parts_->sizeListener.ListenTo(&parts_->skinWindow.GetSizeChangedEvent());
}

CAudioPluginSkinGUI::~CAudioPluginSkinGUI() {
    // Closes the editor and disconnects the skin objects while all the parts still exist. The
    // class name makes plain that no override of a derived class can run here.
    CAudioPluginSkinGUI::Connect(nullptr);
}

// The order matters: the skin goes first, then its objects let go of the old connections, and only
// then does the core change over, so that the actions get the new plug-in. Close enters the same
// lock again, so the lock must allow that to the thread that holds it.
void CAudioPluginSkinGUI::Connect(const IPluginGUIConnections* connections) {
    const Core::CAutoLock lock(parts_->lock);
    CAudioPluginSkinGUI::Close();
    parts_->skinObjects.Disconnect();
    parts_->core.Connect(connections);
    parts_->actions.Connect(parts_->core.GetPlugin());
}

// The view

bool CAudioPluginSkinGUI::Open(id parentView) {
    if (!parentView) return false;
    const Core::CAutoLock lock(parts_->lock);
    const GUI::CNSAutoreleasePool pool;
    GUI::CIsolationWidget& hostWidget = parts_->hostWidget;
    // Timers and posted calls stay with the thread that made the view.
    if (parts_->skinWindow.IsCreated() && parts_->core.IsEditorThread()) {
        // An editor that this thread has already built only moves to the new parent, which spares
        // loading the skin again.
        GUI::SetNativeViewParent(hostWidget.GetNativeHandle(), parentView);
        parts_->skinWindow.RefreshOpacity();
        return true;
    }

    // Clears away what another thread built or what was left without a skin window, so that
    // creation starts from nothing.
    Close();
    hostWidget.SetPosition({0, 0});
    // Stays hidden while the skin is built. VSTPlugEditor shows it once Open has returned.
    hostWidget.SetVisible(false);
    if (!hostWidget.Create(parentView)) return false;
    parts_->core.RefreshModified();
    parts_->core.RefreshPresetName();
    // The result is not passed on: when no skin can be loaded, Open still succeeds and leaves an
    // empty widget.
    LoadSkin();
    hostWidget.BringToFront();
    parts_->core.UpdateHistory();
    return true;
}

// Also runs when nothing is open, as Open, Connect and the destructor call it without asking. The
// skin goes before the host widget that it was loaded into.
void CAudioPluginSkinGUI::Close() {
    const Core::CAutoLock lock(parts_->lock);
    const GUI::CNSAutoreleasePool pool;
    UnloadSkin();
    parts_->hostWidget.DestroyNative();
}

void CAudioPluginSkinGUI::SetVisible(bool isVisible) {
    parts_->hostWidget.SetVisible(isVisible);
}

// The skin window lies inside the host widget, so it gets the size but not the position.
void CAudioPluginSkinGUI::SetRect(const Core::C2DRectangle& rectangle) {
    parts_->hostWidget.SetPosition(rectangle.GetOrigin());
    parts_->hostWidget.SetSize(rectangle.GetSize());
    parts_->skinWindow.SetSize(rectangle.GetSize());
}

void CAudioPluginSkinGUI::Redraw() {
    parts_->hostWidget.Invalidate();
}

Core::C2DSize CAudioPluginSkinGUI::GetSize() const {
    return parts_->skinWindow.GetSize();
}

id CAudioPluginSkinGUI::GetNativeHandle() const {
    return parts_->hostWidget.GetNativeHandle();
}

double CAudioPluginSkinGUI::GetOpacity() const {
    return parts_->skinWindow.GetWindowOpacity();
}

Core::IEventProvider& CAudioPluginSkinGUI::GetSizeChangedEvent() const {
    return parts_->sizeChangedEvent;
}

Core::IEventProvider& CAudioPluginSkinGUI::GetOpacityChangedEvent() const {
    return parts_->skinWindow.GetWindowOpacityChangedEvent();
}

void CAudioPluginSkinGUI::OnSkinWindowSizeChanged() {
    // The widget follows each size at once; only the notice waits. A listener reads GetSize when
    // the notice arrives, so if three sizes come up before the posted calls run, all three notices
    // find the last one, and VSTPlugEditor tells its host once.
    parts_->hostWidget.SetSize(GetSize());
    // A skin goes through several sizes while it is built; the host hears of the last.
    System::Post(parts_->core.GetInvoker(), [this] { parts_->sizeChangedEvent.Notify(); });
}

// The skin

bool CAudioPluginSkinGUI::LoadSkin() {
    return parts_->skins.LoadSkin();
}

// Returns false at the first stage that fails. By then the previous skin is already gone, so a
// failure leaves no skin rather than the old one.
bool CAudioPluginSkinGUI::LoadSkinFile(const std::string& file) {
    AppEngine::CGUISkinWindow& window = parts_->skinWindow;
    UnloadSkin();
    // The defines and the hosting action must be in the model factory before the file is read,
    // which PreParseSkin begins.
    SetDefines();
    RegisterHostingAction();

    // Gives the interface through which objects are exposed to the skin. That has to happen
    // between this call and LoadInWidget, which builds the widgets. Null means that the file could
    // not be pre-parsed.
    AppEngine::ISkinModelExposure* requests = window.PreParseSkin(file.c_str());
    if (!requests) return false;
    OnSkinPreParsed(*requests);
    if (parts_->core.GetLastMIDIMessage()) {
        parts_->skinObjects.ExposePreset(*requests);
        OnRegisterSkinObjects(*requests, window.GetSkinModel());
    }
    // Unlike the preset and the objects from OnRegisterSkinObjects, these are exposed whatever the
    // condition above gives.
    parts_->skinObjects.Expose(*requests);
    if (!window.LoadInWidget(&parts_->hostWidget, file.c_str(), true)) return false;
    OnSkinLoaded();
    return true;
}

// The window goes first, so that no widget is left using the skin objects when they are released.
void CAudioPluginSkinGUI::UnloadSkin() {
    parts_->skinWindow.DestroyNative();
    parts_->skinObjects.Release();
}

// Fills the defines from three sources in turn: the plug-in, OnRegisterDefines and the skin
// variables. The variables come last, so they replace a define of the same name.
void CAudioPluginSkinGUI::SetDefines() {
    Containers::INamedAttributes& defines = parts_->skinWindow.GetModelFactory().GetDefines();
    AppEngine::ExposePluginDefines(parts_->core.GetPlugin(), defines);
    OnRegisterDefines(defines);
    const auto names = parts_->skinVariables.NewNameIterator();
    for (names->First(); !names->IsEnd(); names->Next())
        defines.SetValue(names->GetValue(), parts_->skinVariables.GetValue(names->GetValue()));
}

// Runs at each skin load and makes a new factory each time. Without a plug-in model the factory is
// still made, with null for the global model.
void CAudioPluginSkinGUI::RegisterHostingAction() {
    if (!makeHostingFactory_) return;
    IAudioPluginModel* model = parts_->core.GetPlugin().pluginModel;
    auto factory = makeHostingFactory_(parts_->skinWindow, parts_->core.GetStateChangedCommand(),
                                       model ? model->GetGlobalModel() : nullptr);
    // With release() the pointer is given up here, and true passes the ownership on; with false
    // nobody would delete the factory.
    RegisterCustomObject("load_plugin_action", factory.release(), true);
}

bool CAudioPluginSkinGUI::RegisterCustomObject(const char* type,
                                               AppEngine::ICustomActionFactory* factory,
                                               bool isOwned) {
    return parts_->skinWindow.GetModelFactory().RegisterActionFactory(type, factory, isOwned);
}

bool CAudioPluginSkinGUI::RegisterCustomWidget(const char* name,
                                               AppEngine::ICustomWidgetFactory* factory,
                                               bool isOwned) {
    return AppEngine::RegisterCustomWidgetFactory(parts_->skinWindow.GetUIFactory(), name, factory,
                                                  isOwned);
}

// Shows from the next skin load on, when SetDefines copies the variables. A skin that is already
// loaded does not change.
void CAudioPluginSkinGUI::SetSkinVariable(const char* name, const char* value) {
    parts_->skinVariables.SetValue(name, value);
}

// The state

Core::IEventProvider& CAudioPluginSkinGUI::GetStateChangedEvent() const {
    return parts_->core.GetStateChangedEvent();
}

Core::IEventProvider& CAudioPluginSkinGUI::GetEditedEvent() const {
    return parts_->core.GetEditedEvent();
}

bool CAudioPluginSkinGUI::Serialize(Serialization::IWriteDataStream& stream) const {
    WriteState(stream);
    return true;
}

bool CAudioPluginSkinGUI::DeSerialize(const Serialization::IReadDataStream& stream) {
    ReadState(stream);
    return true;
}

void CAudioPluginSkinGUI::WriteState(Serialization::IWriteDataStream& stream) const {
    // The skin may be touched only on the editor's thread. A host that saves from another thread
    // gets the record as it stands, without the skin's latest state.
    if (parts_->core.IsEditorThread()) parts_->skinWindow.CollectState();
    parts_->record.Serialize(stream);
}

void CAudioPluginSkinGUI::ReadState(const Serialization::IReadDataStream& stream) {
    // Collected before the stream is read, so that the skin's old state cannot overwrite what was
    // just loaded. The skin itself catches up in ShowLoadedState, which may run after this method
    // has returned.
    if (parts_->core.IsEditorThread()) parts_->skinWindow.CollectState();
    parts_->record.Read(stream, parts_->core.GetPlugin().defaultSettings);
    RunOnEditorThread(&CAudioPluginSkinGUI::ShowLoadedState);
}

// Disables the skin's model while a state is loaded. EndStateLoad has to follow, or the model of a
// loaded skin stays disabled.
void CAudioPluginSkinGUI::BeginStateLoad() {
    RunOnEditorThread(&CAudioPluginSkinGUI::DisableSkinModel);
}

void CAudioPluginSkinGUI::EndStateLoad() {
    RunOnEditorThread(&CAudioPluginSkinGUI::EnableSkinModel);
}

void CAudioPluginSkinGUI::MakeWayForHost() {
    RunOnEditorThread(&CAudioPluginSkinGUI::DropEdits);
}

/// Later when it is the skin itself that the host is answering. Not at all while the editor is
/// closed: opening starts from the record.
void CAudioPluginSkinGUI::RunOnEditorThread(void (CAudioPluginSkinGUI::*function)()) {
    // A running source call means that code of the skin may still be on the stack. Running the
    // function at once could then destroy the widget that made the call, as ShowLoadedState may
    // load a new skin.
    if (parts_->core.IsEditorThread() && !DataModel::CSourceCall::IsRunning())
        (this->*function)();
    else
        System::Post(parts_->core.GetInvoker(), [this, function] { (this->*function)(); });
}

// Brings the editor in line with a record that was just read. If no reload is due, restoring the
// model's state is enough and the widgets stay; otherwise the skin is loaded anew, but not while
// the user is being asked something.
void CAudioPluginSkinGUI::ShowLoadedState() {
    const GUI::CNSAutoreleasePool pool;
    parts_->core.RefreshModified();
    if (!parts_->record.IsReloadDue()) return parts_->skinWindow.RestoreModelState();
    // The dialog or menu may be the work of a widget of this skin, or of loading it.
    if (GUI::IsWaitingForUser()) return parts_->showLoadedStateLater.Execute();
    LoadSkin();
}

void CAudioPluginSkinGUI::DropEdits() {
    const GUI::CNSAutoreleasePool pool;
    parts_->skinWindow.DropEdits();
    // Follows DropEdits, so that the history is updated with the edits already gone.
    parts_->core.UpdateHistory();
}

void CAudioPluginSkinGUI::DisableSkinModel() {
    parts_->skinWindow.GetSkinModel().SetEnabled(false);
}

void CAudioPluginSkinGUI::EnableSkinModel() {
    // A skin that is being built enables its model itself, when that is complete.
    if (parts_->skinWindow.IsLoaded()) parts_->skinWindow.GetSkinModel().SetEnabled(true);
}

// Menus and documents

void CAudioPluginSkinGUI::OpenMenu() {
    parts_->menus.OpenMenu();
}

void CAudioPluginSkinGUI::OpenPresetsMenu() {
    parts_->menus.OpenPresetsMenu();
}

void CAudioPluginSkinGUI::BuildPresetsMenu(GUI::IMenu& menu) {
    parts_->menus.BuildPresetsMenu(menu);
}

void CAudioPluginSkinGUI::ShowAbout() {
    ShowAboutBox(parts_->core.GetPlugin(), parts_->skinWindow);
}

void CAudioPluginSkinGUI::OpenSkinsPage() {
    // Only the path within the site is given here; OpenWebPage supplies the rest.
    OpenWebPage("/Skins/");
}

void CAudioPluginSkinGUI::OpenWebsite() {
    OpenWebPage("/");
}

void CAudioPluginSkinGUI::OpenManual() {
    // The member pointer selects which path the plug-in is asked for, so that the manual and the
    // legal folder share one way of being opened.
    OpenDocument(parts_->core.GetPlugin(), &IAudioPluginDataPath::GetManualFilePath);
}

void CAudioPluginSkinGUI::OpenLegalInformation() {
    OpenDocument(parts_->core.GetPlugin(), &IAudioPluginDataPath::GetLegalFolderPath);
}

} // namespace Vantor::Audio::Plugin
