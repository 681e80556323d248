#include "plugin_host/action/CHostedEditor.h"

#include "SkinEngine/ui/window/ISkinWindow.h"
#include "dsp/CFilterProductInfo.h"
#include "gui/osx/windows/CenterOnScreen.h"
#include "gui/system/SystemServices.h"
#include "plugin_host/IAudioPlugin.h"
#include "plugin_host/IPluginEditor.h"
#include "plugin_host/action/CPluginEditorWindow.h"

#include <utility>

namespace Vantor::Audio::PluginHost {
namespace {

/// On either axis: no position is stored.
constexpr int kNoPosition = 9999999;

/// The editor of a hosted plug-in may show a skin that loads the next and opens its editor.
constexpr int kMaxNestedEditors = 2;
thread_local int openingEditors = 0;

struct COpeningEditor {
    COpeningEditor() { ++openingEditors; }
    ~COpeningEditor() { --openingEditors; }
};

template <class Work>
void WithFlag(bool& flag, Work work) {
    const bool before = std::exchange(flag, true);
    work();
    flag = before;
}

} // namespace

CHostedEditor::CHostedEditor(const CHostingContext& context, const CHostingObjects& objects)
    : context_(context), objects_(objects) {
    switchListener_.ListenTo(GetChangesOf(objects.showEditor));
    xListener_.ListenTo(GetChangesOf(objects.editorX));
    yListener_.ListenTo(GetChangesOf(objects.editorY));
    aliveListener_.ListenTo(GetChangesOf(objects.alive));
    skinListener_.ListenTo(&context.window.GetWindowChangedEvent());
}

CHostedEditor::~CHostedEditor() {
    DeleteWindow();
}

void CHostedEditor::SetPlugin(std::shared_ptr<Plugin::IAudioPlugin> plugin) {
    if (window_) window_->SetEditor(nullptr, nullptr, nullptr);
    plugin_ = std::move(plugin);
}

void CHostedEditor::ForgetWindow() {
    if (!window_) return;
    DeleteWindow();
    const CUndoStep step(context_);
    EditIfThere(objects_.editorX, double{kNoPosition});
    EditIfThere(objects_.editorY, double{kNoPosition});
    WriteSwitch(false);
}

void CHostedEditor::DeleteWindow() {
    closeListener_.ListenTo(nullptr);
    moveListener_.ListenTo(nullptr);
    window_ = nullptr;
    hasPlace_ = false;
}

bool CHostedEditor::IsMeantToShow() const {
    return objects_.showEditor ? objects_.showEditor->GetValue() != 0 : IsOpen();
}

bool CHostedEditor::IsOpen() const {
    return window_ && window_->GetNativeHandle();
}

void CHostedEditor::Show(bool shows) {
    if (!plugin_) return;
    if (shows) return OpenWindow();
    if (window_) window_->DestroyNative();
}

void CHostedEditor::ShowAndSwitch(bool shows) {
    Show(shows);
    WriteSwitch(shows && plugin_);
}

void CHostedEditor::Center() {
    if (!IsOpen()) ShowAndSwitch(true);
    if (!IsOpen()) return;
    GUI::CenterOnScreen(*window_);
    window_->BringToFront();
}

void CHostedEditor::OpenWindow() {
    if (openingEditors == kMaxNestedEditors) return;
    const COpeningEditor opening;
    if (!window_) {
        window_ = std::make_unique<CPluginEditorWindow>();
        window_->SetTitlePrefix(objects_.titlePrefix);
        closeListener_.ListenTo(&window_->GetClosedEvent());
        moveListener_.ListenTo(&window_->GetGeometryEvent());
    }
    window_->SetVisible(false);
    WithFlag(isPlacing_, [&] {
        window_->SetEditor({plugin_, plugin_->GetEditor()}, plugin_->GetProductInfo().GetName(),
                           context_.window.GetWindow());
    });
    OnAliveChanged();
}

void CHostedEditor::WriteSwitch(bool shows) {
    WithFlag(isSwitching_, [&] { EditIfThere(objects_.showEditor, shows ? 1.0 : 0.0); });
}

void CHostedEditor::RestorePosition() {
    if (!IsOpen() || !IsAlive()) return;
    WithFlag(isPlacing_, [&] {
        // What the skin doesn't store stays as it was, or in the middle at first.
        if (!std::exchange(hasPlace_, true)) GUI::CenterOnScreen(*window_);
        const Core::C2DPoint last = window_->GetPosition();
        const Core::C2DPoint stored(ReadIntOr(objects_.editorX, last.GetX()),
                                    ReadIntOr(objects_.editorY, last.GetY()));
        if (stored.GetX() == kNoPosition || stored.GetY() == kNoPosition)
            return GUI::CenterOnScreen(*window_);
        window_->SetPosition(GUI::ConstrainWindowPosition({stored, window_->GetSize()}));
    });
}

void CHostedEditor::OnSwitched() {
    if (!isSwitching_) Show(IsMeantToShow());
}

void CHostedEditor::OnPositionSet() {
    if (!isPlacing_) RestorePosition();
}

void CHostedEditor::OnAliveChanged() {
    if (!window_ || !IsAlive()) return;
    RestorePosition();
    window_->SetVisible(true);
}

void CHostedEditor::OnSkinMoved() {
    const GUI::NativeHandle owner = context_.window.GetWindow();
    if (!IsOpen() || !owner) return;
    window_->SetOwner(owner);
    if (window_->IsVisible()) window_->BringToFront();
}

void CHostedEditor::OnWindowClosed() {
    const CUndoStep step(context_);
    WriteSwitch(false);
}

void CHostedEditor::OnWindowMoved() {
    if (isPlacing_) return;
    const Core::C2DPoint position = window_->GetPosition();
    WithFlag(isPlacing_, [&] {
        EditIfThere(objects_.editorX, static_cast<double>(position.GetX()));
        EditIfThere(objects_.editorY, static_cast<double>(position.GetY()));
    });
}

} // namespace Vantor::Audio::PluginHost
