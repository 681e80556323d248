#include "gui/osx/controls/CScrollablePane.h"

#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/runtime/RuntimeClasses.h"

namespace Vantor::GUI::Widgets {

bool CScrollablePane::CreateNativeInWidget(IWidget* parent) {
    return CreateNativeControl(parent, "NSScrollView", "CScrollablePane");
}

bool CScrollablePane::OnNativeCreate(const IWindowCreateEvent& event) {
    UseFlippedClipView();
    SendMessage(GetNativeHandle(), "setAutohidesScrollers:", YES);
    ApplyLineScrolls();
    return CWidget::OnNativeCreate(event);
}

void CScrollablePane::UseFlippedClipView() {
    const id plain = SendMessage<id>(GetNativeHandle(), "contentView");
    const id flipped = class_createInstance(GetFlippedViewClass(object_getClass(plain)), 0);
    const CNativeRef clipView = CNativeRef::Adopt(
        SendMessage<id>(flipped, "initWithFrame:", SendMessage<NSRect>(plain, "frame")));
    SendMessage(GetNativeHandle(), "setContentView:", clipView.Get());
}

void CScrollablePane::SetContent(IWidget* content, bool isOwned) {
    SendMessage(GetNativeHandle(), "setDocumentView:", content ? content->GetNativeHandle() : nil);
    content_.Set(content, isOwned);
}

void CScrollablePane::SetHorizontalLineScroll(int pixels) {
    horizontalLineScroll_ = pixels;
    ApplyLineScrolls();
}

void CScrollablePane::SetVerticalLineScroll(int pixels) {
    verticalLineScroll_ = pixels;
    ApplyLineScrolls();
}

void CScrollablePane::ApplyLineScrolls() {
    SendMessage(GetNativeHandle(), "setHorizontalLineScroll:", CGFloat(horizontalLineScroll_));
    SendMessage(GetNativeHandle(), "setVerticalLineScroll:", CGFloat(verticalLineScroll_));
}

void CScrollablePane::SetHasHorizontalScroller(bool hasScroller) {
    SendMessage(GetNativeHandle(), "setHasHorizontalScroller:", BOOL(hasScroller));
}

void CScrollablePane::SetHasVerticalScroller(bool hasScroller) {
    SendMessage(GetNativeHandle(), "setHasVerticalScroller:", BOOL(hasScroller));
}

} // namespace Vantor::GUI::Widgets
