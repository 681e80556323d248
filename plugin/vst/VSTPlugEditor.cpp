#include "plugin/vst/VSTPlugEditor.h"

#include "foundation/Core/events/IEventProvider.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "plugin/editor/IPluginGUI.h"

#include <audioeffectx.h>

#include <algorithm>
#include <limits>

namespace VantorExt::VSTPlugin {

using namespace Vantor::GUI;

namespace {

// A skin may ask for more than the host's rectangle holds, and without a skin there is no size.
// Hosts hand what they are told to the window system, which ends them for either.
VstInt16 ToRectSide(int pixels) {
    return static_cast<VstInt16>(std::clamp<int>(pixels, 1, std::numeric_limits<VstInt16>::max()));
}

} // namespace

VSTPlugEditor::VSTPlugEditor(AudioEffectX& effect, Vantor::Audio::Plugin::IPluginGUI& gui)
    : AEffEditor(&effect), effect_(effect), gui_(gui) {
    const CNSAutoreleasePool pool;
    hiddenView_ = CreateNativeObject("NSView");
    gui_.GetSizeChangedEvent().ConnectRef(&onGUISizeChanged_);
    gui_.GetEditedEvent().ConnectRef(&onEdited_);
}

VSTPlugEditor::~VSTPlugEditor() {
    const CNSAutoreleasePool pool;
    gui_.GetEditedEvent().DisconnectAll(&onEdited_);
    gui_.GetSizeChangedEvent().DisconnectAll(&onGUISizeChanged_);
    SendMessage(hiddenView_, "release");
}

bool VSTPlugEditor::getRect(ERect** rect) {
    if (!hasOpened_) open(hiddenView_);
    UpdateRect();
    *rect = &rect_;
    return true;
}

bool VSTPlugEditor::open(void* parentView) {
    const CNSAutoreleasePool pool;
    AEffEditor::open(parentView);
    // Without a skin it stays empty, and has told the user.
    gui_.Open(static_cast<id>(parentView));
    gui_.SetVisible(true);

    // Hosts resize their window around the view, which must stay where it is.
    constexpr const char* kStay = "mvxExtSetShouldNotMoveWhileResize:";
    const id view = gui_.GetNativeHandle();
    if (SendMessage<BOOL>(view, "respondsToSelector:", sel_registerName(kStay)))
        SendMessage(view, kStay, YES);
    hasOpened_ = true;
    return true;
}

void VSTPlugEditor::close() {
    const CNSAutoreleasePool pool;
    gui_.Close();
}

bool VSTPlugEditor::UpdateRect() {
    const Vantor::Core::C2DSize size = gui_.GetSize();
    const ERect old = rect_;
    rect_.bottom = ToRectSide(size.GetHeight());
    rect_.right = ToRectSide(size.GetWidth());
    return rect_.bottom != old.bottom || rect_.right != old.right;
}

// Only news: a host may open the editor anew for every size that it is told.
void VSTPlugEditor::OnGUISizeChanged() {
    if (hasOpened_ && UpdateRect()) effect_.sizeWindow(rect_.right, rect_.bottom);
}

// A host asks whether to save only what it knows to have changed.
void VSTPlugEditor::OnEdited() {
    effect_.updateDisplay();
}

} // namespace VantorExt::VSTPlugin
