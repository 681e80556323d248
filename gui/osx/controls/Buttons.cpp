/*
 * Wraps the platform's button and leaves the label and the checked state to it. A click travels
 * from the native button through actionTarget_ and clickCommand_ to OnClicked, which notifies
 * clickEvent_. CreateNativeButton makes this connection anew for each native button; the derived
 * classes then set its type and bezel.
 */
#include "gui/osx/controls/Buttons.h"

#include "gui/osx/runtime/NativeObjects.h"

#include <AppKit/NSButton.h>

namespace Vantor::GUI::Widgets {

// clickCommand_ is declared before actionTarget_, so it exists when its address is passed on and
// is destroyed after the reference to the target.
CButtonBase::CButtonBase(const Core::C2DSize& size)
    : actionTarget_(CreateActionTarget(&clickCommand_)) {
    SetSize(size);
    SetCanBecomeKeyView(true);
}

void CButtonBase::SetText(const char* text) {
    SendMessage(GetNativeHandle(), "setTitle:", CreateNSString(text).Get());
}

bool CButtonBase::CreateNativeButton(IWidget* parent, const char* stem) {
    if (!CreateNativeControl(parent, "NSButton", stem)) return false;
    const id button = GetNativeHandle();
    SendMessage(button, "setAllowsMixedState:", NO);
    SendMessage(button, "setAction:", GetActionSelector());
    // A native control does not retain its target; actionTarget_ keeps it alive.
    SendMessage(button, "setTarget:", actionTarget_.Get());
    return true;
}

CButton::CButton() : CButtonBase({80, 25}) {}

void CButton::SetDefault(bool isDefault) {
    const id window = GetWindow();
    const id cell = SendMessage<id>(GetNativeHandle(), "cell");
    if (isDefault) return SendMessage(window, "setDefaultButtonCell:", cell);
    // Another button may have become the default since, so only this button's own claim is
    // withdrawn.
    if (SendMessage<id>(window, "defaultButtonCell") == cell)
        SendMessage(window, "setDefaultButtonCell:", id(nil));
}

void CButton::Click() {
    SendMessage(GetNativeHandle(), "performClick:", id(nil));
}

bool CButton::CreateNativeInWidget(IWidget* parent) {
    if (!CreateNativeButton(parent, "CButton")) return false;
    SendMessage(GetNativeHandle(), "setButtonType:", NSUInteger(NSMomentaryLightButton));
    SendMessage(GetNativeHandle(), "setBezelStyle:", NSRoundedBezelStyle);
    return true;
}

CCheckBoxBase::CCheckBoxBase() : CButtonBase({18, 18}) {}

void CCheckBoxBase::SetToggleButtonStyle(bool isToggleButton) {
    // Kept here as well, for a native button that is created later.
    isToggleButton_ = isToggleButton;
    ApplyStyle();
}

void CCheckBoxBase::ApplyStyle() {
    const NSUInteger type = isToggleButton_ ? NSPushOnPushOffButton : NSSwitchButton;
    SendMessage(GetNativeHandle(), "setButtonType:", type);
    if (isToggleButton_) SendMessage(GetNativeHandle(), "setBezelStyle:", NSRoundedBezelStyle);
}

void CCheckBoxBase::SetChecked(bool isChecked) {
    // Setting the state from code sends no action, so no click is reported.
    SendMessage(GetNativeHandle(), "setState:", isChecked ? NSOnState : NSOffState);
}

bool CCheckBoxBase::IsChecked() const {
    return SendMessage<NSInteger>(GetNativeHandle(), "state") == NSOnState;
}

bool CCheckBoxBase::CreateNativeInWidget(IWidget* parent) {
    if (!CreateNativeButton(parent, "CCheckBoxBase")) return false;
    ApplyStyle();
    Invalidate();
    return true;
}

void CCheckBoxBase::OnClicked() {
    const id button = GetNativeHandle();
    // The handler may destroy this widget, so the handle is read beforehand and checked before the
    // click event is notified.
    GetEventsHandler().OnClick();
    if (HasWidget(button)) CButtonBase::OnClicked();
}

} // namespace Vantor::GUI::Widgets
