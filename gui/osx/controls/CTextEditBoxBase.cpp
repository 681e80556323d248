#include "gui/osx/controls/CTextEditBoxBase.h"

#include "foundation/Core/CCharString.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/controls/ControlFont.h"
#include "gui/osx/events/Keys.h"
#include "gui/osx/runtime/RuntimeClasses.h"
#include "gui/osx/system/NativeServices.h"
#include "gui/system/CCursor.h"

#include <AppKit/NSEvent.h>

namespace Vantor::GUI::Widgets {

namespace {

constexpr TBackPointer<CTextEditBoxBase> kBox("m_GUISysTextEditBoxBaseMember");
constexpr const char* kFieldClass = "NSTextField";

void SendColor(id field, const char* setter, const Graphics::CColor& color) {
    if (field) SendMessage(field, setter, CreateNSColor(color).Get());
}

/// The editing action that the key stands for, or null.
const char* FindShortcutAction(id event) {
    constexpr std::pair<const char*, const char*> kShortcuts[] = {
        {"x", "cut:"}, {"c", "copy:"}, {"v", "paste:"}, {"a", "selectAll:"}};
    const auto flags = SendMessage<NSUInteger>(event, "modifierFlags");
    if ((flags & NSDeviceIndependentModifierFlagsMask) != NSCommandKeyMask) return nullptr;
    const std::string key =
        GetTextOfNSString(SendMessage<id>(event, "charactersIgnoringModifiers"));
    for (const auto& [letter, action] : kShortcuts)
        if (key == letter) return action;
    return nullptr;
}

} // namespace

struct CTextEditBoxBase::CFieldMethods {
    template <void (CTextEditBoxBase::*Reaction)()>
    static void OnNotification(id self, SEL selector, id notification) {
        CTextEditBoxBase* const box = kBox.Get(self);
        if (!box) return;
        box->CallNativeDefault(Private::COSXNativeNotificationEvent(self, selector, notification));
        (box->*Reaction)();
    }

    static BOOL PerformKeyEquivalent(id self, SEL, id event) {
        CTextEditBoxBase* const box = kBox.Get(self);
        return box && box->HandleKeyEquivalent(event);
    }
};

CTextEditBoxBase::CTextEditBoxBase(TextValue* value)
    : value_(*value), textColor_(GetNativeSystemColor(ESystemColor::Text)),
      backgroundColor_(GetNativeSystemColor(ESystemColor::TextBackground)),
      editBackgroundColor_(backgroundColor_) {
    valueListener_.ListenTo(&value_.GetValueChangedEvent());
    SetCursor(CreateSystemCursor(ECursorKind::IBeam).get());
    SetSize({75, 23});
    SetCanBecomeKeyView(true);
}

CTextEditBoxBase::~CTextEditBoxBase() {
    LeaveField();
}

Class CTextEditBoxBase::CreateObjCClass(Class superclass, const char* name) {
    using Box = CTextEditBoxBase;
    const Class cls = CWidget::CreateObjCClass(superclass, name);
    AddMethod(cls, "textDidBeginEditing:", CFieldMethods::OnNotification<&Box::OnEditingBegin>);
    AddMethod(cls, "textDidChange:", CFieldMethods::OnNotification<&Box::OnTextChange>);
    AddMethod(cls, "textDidEndEditing:", CFieldMethods::OnNotification<&Box::FinishEditing>);
    AddMethod(cls, "performKeyEquivalent:", CFieldMethods::PerformKeyEquivalent);
    kBox.AddTo(cls);
    return cls;
}

bool CTextEditBoxBase::CreateNativeInWidget(IWidget* parent) {
    if (!CreateNativeControl(parent, kFieldClass, "CTextEditBoxBase")) return false;
    const id field = GetNativeHandle();
    kBox.Set(field, this);
    SetNativeControlFont(field, font_.get());
    SendColor(field, "setTextColor:", textColor_);
    SendColor(field, "setBackgroundColor:", backgroundColor_);
    SendMessage(field, "setBordered:", BOOL(isBordered_));
    SendMessage(SendMessage<id>(field, "cell"), "setScrollable:", YES);
    ShowValue();
    return true;
}

void CTextEditBoxBase::DetachView() {
    LeaveField();
    CWidget::DetachView();
}

void CTextEditBoxBase::LeaveField() {
    FinishEditing();
    kBox.Set(GetNativeHandle(), nullptr);
}

void CTextEditBoxBase::SetTextColor(const Graphics::CColor& color) {
    if (std::exchange(textColor_, color) != color)
        SendColor(GetNativeHandle(), "setTextColor:", color);
}

void CTextEditBoxBase::SetBackgroundColor(const Graphics::CColor& color) {
    if (std::exchange(backgroundColor_, color) != color)
        SendColor(GetNativeHandle(), "setBackgroundColor:", color);
}

void CTextEditBoxBase::SetFont(const Graphics::IFont& font) {
    font_ = font.Clone();
    SetNativeControlFont(GetNativeHandle(), font_.get());
}

void CTextEditBoxBase::SetBordered(bool isBordered) {
    isBordered_ = isBordered;
    SendMessage(GetNativeHandle(), "setBordered:", BOOL(isBordered));
}

void CTextEditBoxBase::SelectAll() {
    SendMessage(GetNativeHandle(), "selectText:", id(nil));
}

void CTextEditBoxBase::Invalidate() {
    CWidget::Invalidate();
    ShowValue();
}

std::string CTextEditBoxBase::GetFieldText() const {
    const CNSAutoreleasePool pool;
    return GetTextOfNSString(SendMessage<id>(GetNativeHandle(), "stringValue"));
}

void CTextEditBoxBase::ShowValue() {
    if (isEditing_ || !IsCreated()) return;
    shownText_ = Core::OrEmpty(value_.GetValue());
    if (shownText_ == GetFieldText()) return;
    SendMessage(GetNativeHandle(), "setStringValue:", CreateNSString(shownText_.c_str()).Get());
    if (HasFocus()) SelectAll(); // the caret stood in another text
}

void CTextEditBoxBase::WriteText() {
    BeginGesture(); // again, if the value was bound to something else meanwhile
    value_.SetValue(GetFieldText().c_str());
}

void CTextEditBoxBase::OnEditingBegin() {
    isEditing_ = true;
    BeginGesture();
}

// A gesture that somebody else began is his to end.
void CTextEditBoxBase::BeginGesture() {
    if (value_.IsCaptured()) return;
    hasGesture_ = true;
    value_.BeginCapture();
}

void CTextEditBoxBase::OnTextChange() {
    if (!isEditing_) OnEditingBegin(); // the field knows nothing of CancelEditing
    if (isLive_) WriteText();
}

void CTextEditBoxBase::FinishEditing() {
    const bool hasNews = isEditing_ && (isLive_ || GetFieldText() != shownText_);
    if (!hasNews || life_.Survives([this] { WriteText(); })) CancelEditing();
}

void CTextEditBoxBase::CancelEditing() {
    if (!std::exchange(isEditing_, false)) return;
    ShowValue();
    if (std::exchange(hasGesture_, false) && value_.IsCaptured()) value_.EndCapture();
}

void CTextEditBoxBase::DropEdit() {
    if (SendMessage<BOOL>(NSApp, "isActive")) CancelEditing();
}

// A plug-in has no menu bar of its own, whose items would bring the shortcuts.
bool CTextEditBoxBase::HandleKeyEquivalent(id event) {
    const id field = GetNativeHandle();
    if (const char* const action = HasFocus() ? FindShortcutAction(event) : nullptr) {
        const id target = CastNativeObject(field, objc_getClass("NSTextView"));
        return SendMessage<BOOL>(NSApp, "sendAction:to:from:", sel_registerName(action), target,
                                 target);
    }
    const SEL selector = sel_registerName("performKeyEquivalent:");
    const IMP inherited = class_getMethodImplementation(objc_getClass(kFieldClass), selector);
    return reinterpret_cast<BOOL (*)(id, SEL, id)>(inherited)(field, selector, event);
}

void CTextEditBoxBase::OnNativeInputEvent(const Private::COSXNativeNSEvent& event) {
    CWidget::OnNativeInputEvent(event);
    if (!HasWidget(event.GetReceiver()) || event.GetType() != NSKeyUp) return;
    if (TranslateKeyEvent(event.GetNSEvent()) == EKeyCode::Return) returnEvent_.Notify();
}

} // namespace Vantor::GUI::Widgets
