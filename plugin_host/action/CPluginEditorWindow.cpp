/*
 * Ties the life of a plug-in's editor to that of a native window: OnCreate opens the editor and
 * OnDestroy closes it. SetEditor drives both, taking down the old window before it stores the new
 * editor and creates a window for it. While the window exists, a timer passes idle calls to the
 * editor and two listeners follow its size and its closing.
 */
#include "plugin_host/action/CPluginEditorWindow.h"

#include "gui/widgets/IWidget.h"
#include "plugin_host/IPluginEditor.h"

namespace Vantor::Audio::PluginHost {
namespace {

constexpr int kIdleMs = 50;

} // namespace

void CPluginEditorWindow::SetTitlePrefix(const std::string& prefix) {
    if (prefix == titlePrefix_) return;
    titlePrefix_ = prefix;
    UpdateTitle();
}

bool CPluginEditorWindow::SetEditor(std::shared_ptr<Plugin::IPluginEditor> editor,
                                    const char* pluginName, GUI::NativeHandle owner) {
    // Has to come before the assignment: OnDestroy closes whatever editor_ holds, and that must
    // still be the previous editor.
    DestroyNative();
    editor_ = std::move(editor);
    if (!editor_) return false;
    SetTitle("Loading...");
    const bool isCreated = Create(owner);
    pluginName_ = pluginName ? pluginName : "Plug-In";
    UpdateTitle();
    return isCreated;
}

bool CPluginEditorWindow::OnCreate(const GUI::IWindowCreateEvent&) {
    if (!editor_) return false;
    GetTimerProvider()->AddTimer(kIdleMs, &idleCommand_);
    sizeListener_.ListenTo(&editor_->GetSizeChangedEvent());
    OnEditorResized(); // it may have told its size while it was closed
    const bool isOpen = editor_->Open(GetContentWidget()->GetNativeHandle());
    closeListener_.ListenTo(&editor_->GetClosedEvent());
    return isOpen;
}

void CPluginEditorWindow::OnDestroy(const GUI::IEvent&) {
    GetTimerProvider()->RemoveTimer(&idleCommand_, false);
    sizeListener_.ListenTo(nullptr);
    closeListener_.ListenTo(nullptr);
    if (editor_) editor_->Close();
}

void CPluginEditorWindow::OnIdle() {
    // Held: an editor may run the event loop, in which anything can happen to us.
    if (const auto editor = editor_) editor->Idle();
}

void CPluginEditorWindow::OnEditorResized() {
    const Core::C2DSize size = editor_->GetSize();
    // A size of 0 x 300 is ignored, and the content keeps the size it had.
    if (size.GetWidth() > 0 && size.GetHeight() > 0) GetContentWidget()->SetSize(size);
}

} // namespace Vantor::Audio::PluginHost
