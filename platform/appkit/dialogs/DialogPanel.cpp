#include "platform/appkit/dialogs/DialogPanel.h"

#include "platform/appkit/views/NSApplication.h"
#include "platform/appkit/views/NSGraphicsContext.h"

#include <algorithm>

namespace platform::appkit {

namespace {

// Return presses the button that has the focus, if one has it: after Tab to "Cancel", it must not
// press "Delete".
struct DialogButton : NSButton {
    static constexpr const char* ClassName = "NSDialogButton";
    using Super = NSButton;
    static MethodList Methods() {
        return {Method<&DialogButton::becomeFirstResponder>("becomeFirstResponder"),
                Method<&DialogButton::resignFirstResponder>("resignFirstResponder")};
    }

    bool becomeFirstResponder() {
        window()->setDefaultButtonCell(cell());
        return NSButton::becomeFirstResponder();
    }
    bool resignFirstResponder() {
        const auto* const panel = static_cast<DialogPanel*>(window());
        window()->setDefaultButtonCell(panel->Buttons().front()->cell());
        return NSButton::resignFirstResponder();
    }
};

} // namespace

MethodList DialogPanel::Methods() {
    return {Method<&DialogPanel::keyDown>("keyDown:")};
}

DialogPanel::DialogPanel() {
    setReleasedWhenClosed(false);
    setLevel(NSModalPanelWindowLevel);
    initWithContentRect({}, NSTitledWindowMask, NSBackingStoreBuffered, true);
}

NSButton* DialogPanel::AddButton(const std::string& title, id target, SEL action) {
    const auto button = Ref<NSButton>::Adopt(Create<DialogButton>());
    button->setTitle(MakeString(title));
    button->setTarget(target);
    button->setAction(action);
    buttons_.push_back(button);
    if (buttons_.size() == 1) setDefaultButtonCell(button->cell());
    return button;
}

NSButton* DialogPanel::CancelButton() const {
    if (buttons_.size() == 1) return buttons_.front();
    const auto cancel = std::find_if(buttons_.begin(), buttons_.end(), [](const auto& button) {
        return TextOf(button->title()) == "Cancel";
    });
    return cancel != buttons_.end() ? cancel->Get() : nullptr;
}

void DialogPanel::Arrange(NSSize size) {
    constexpr CGFloat kPadding = 12;
    std::vector<CGFloat> widths;
    CGFloat all = 2 * kMargin - kSpacing;
    for (const Ref<NSButton>& button : buttons_) {
        const CGFloat text = look::TextSize(TextOf(button->title())).width;
        widths.push_back(std::max(text + 2 * kPadding, kButtonSize.width));
        all += widths.back() + kSpacing;
    }
    size.width = std::max(size.width, all);
    setContentSize(size);
    setContentView(Ref<NSView>::Adopt(Create<NSView>()));
    CGFloat right = size.width - kMargin;
    for (size_t i = 0; i < buttons_.size(); ++i) {
        right -= widths[i];
        Add(buttons_[i], NSMakeRect(right, kMargin, widths[i], kButtonSize.height));
        right -= kSpacing;
    }
}

void DialogPanel::Add(NSView* view, NSRect frame) {
    view->setFrame(frame);
    contentView()->addSubview(view);
}

NSInteger DialogPanel::Run() {
    const Ref<DialogPanel> self(this);
    center();
    const NSInteger code = NSApplication::sharedApplication()->runModalForWindow(this);
    close();
    return code;
}

void DialogPanel::keyDown(NSEvent* event) {
    if (event->Key() != 0x1B) return NSPanel::keyDown(event);
    messages::performClick(CancelButton(), this);
}

MethodList Label::Methods() {
    return {Method<&Label::isFlipped>("isFlipped"), Method<&Label::drawRect>("drawRect:")};
}

Ref<Label> Label::Make(std::vector<std::string> lines, CTFontRef font) {
    auto label = Ref<Label>::Adopt(Create<Label>());
    label->lines_ = std::move(lines);
    label->font_ = font;
    return label;
}

NSSize Label::NeededSize() const {
    CGFloat width = 0;
    for (const std::string& line : lines_)
        width = std::max(width, look::TextSize(line, font_).width);
    return {width, lines_.size() * look::LineHeight(font_)};
}

void Label::drawRect(NSRect dirty) {
    const CGFloat height = look::LineHeight(font_);
    for (size_t i = 0; i < lines_.size(); ++i) {
        const NSRect line = NSMakeRect(0, i * height, bounds().size.width, height);
        if (!CGRectIntersectsRect(line, dirty)) continue;
        look::DrawText(NSGraphicsContext::Current(), lines_[i], line, look::Align::Left,
                       look::kText, font_);
    }
}

} // namespace platform::appkit
