#include "platform/appkit/dialogs/NSAlert.h"

#include "platform/appkit/controls/NSScrollView.h"
#include "platform/appkit/views/NSApplication.h"
#include "platform/appkit/views/NSGraphicsContext.h"

#include <algorithm>

namespace look = platform::appkit::look;

using platform::Ref;
using platform::appkit::DialogPanel;
using platform::appkit::Label;

namespace {

const platform::Registered<NSAlert> registered;

constexpr CGFloat kIconSide = 40;
constexpr CGFloat kTextWidth = 360;
constexpr CGFloat kMostTextHeight = 320;

// A sign in a coloured disc.
struct AlertIcon : NSView {
    static constexpr const char* ClassName = "NSAlertIcon";
    using Super = NSView;
    static platform::MethodList Methods() {
        return {platform::Method<&AlertIcon::drawRect>("drawRect:")};
    }

    void drawRect(NSRect) {
        struct Sign {
            look::Color color;
            const char* text;
        };
        constexpr Sign kSigns[] = {
            {{0.89, 0.56, 0.06}, "!"}, {look::kAccent, "i"}, {{0.78, 0.17, 0.15}, "!"}};
        static const auto font = Ref<CTFont>::Adopt(CTFontCreateCopyWithSymbolicTraits(
            look::BoldFont(), 24, nullptr, kCTFontBoldTrait, kCTFontBoldTrait));
        const Sign& sign = kSigns[std::min<NSUInteger>(style, NSCriticalAlertStyle)];
        const CGContextRef context = NSGraphicsContext::Current();
        look::FillRounded(context, bounds(), sign.color, kIconSide / 2);
        look::DrawText(context, sign.text, bounds(), look::Align::Center, look::kOnAccent, font);
    }

    NSUInteger style = NSWarningAlertStyle;
};

} // namespace

platform::MethodList NSAlert::Methods() {
    using platform::Method;
    return {
        Method<&NSAlert::setMessageText>("setMessageText:"),
        Method<&NSAlert::setInformativeText>("setInformativeText:"),
        Method<&NSAlert::setAlertStyle>("setAlertStyle:"),
        Method<&NSAlert::addButtonWithTitle>("addButtonWithTitle:"),
        Method<&NSAlert::runModal>("runModal"),
        Method<&NSAlert::window>("window"),
        Method<&NSAlert::ButtonPressed>("buttonPressed:"),
    };
}

NSButton* NSAlert::addButtonWithTitle(NSString* title) {
    return panel_->AddButton(platform::TextOf(title), this, sel_registerName("buttonPressed:"));
}

void NSAlert::ButtonPressed(id button) {
    const auto& buttons = panel_->Buttons();
    const auto place = std::find_if(buttons.begin(), buttons.end(),
                                    [&](const auto& other) { return other.Get() == button; });
    NSApplication::sharedApplication()->endSheet(panel_, NSAlertFirstButtonReturn +
                                                             (place - buttons.begin()));
}

NSInteger NSAlert::runModal() {
    const Ref<NSAlert> self(this);
    if (panel_->Buttons().empty()) addButtonWithTitle(platform::MakeString("OK"));
    Arrange();
    return panel_->Run();
}

void NSAlert::Arrange() {
    constexpr CGFloat kMargin = DialogPanel::kMargin;
    const auto message = Label::Make(
        look::Wrap(platform::TextOf(message_), kTextWidth, look::BoldFont()), look::BoldFont());
    const auto text = Label::Make(look::Wrap(platform::TextOf(informative_), kTextWidth));
    const CGFloat messageHeight = message->NeededSize().height;
    const NSSize textSize{kTextWidth, text->NeededSize().height};
    const CGFloat seenHeight = std::min(textSize.height, kMostTextHeight);
    const CGFloat contentHeight =
        std::max(messageHeight + DialogPanel::kSpacing + seenHeight, kIconSide);

    const CGFloat left = kMargin + kIconSide + kMargin;
    const CGFloat top = DialogPanel::kContentBottom + contentHeight;
    panel_->Arrange({left + kTextWidth + kMargin, top + kMargin});

    const auto icon = Ref<AlertIcon>::Adopt(platform::Create<AlertIcon>());
    icon->style = style_;
    panel_->Add(icon, NSMakeRect(kMargin, top - kIconSide, kIconSide, kIconSide));
    panel_->Add(message, NSMakeRect(left, top - messageHeight, kTextWidth, messageHeight));
    text->setFrameSize(textSize);
    const auto pane = Ref<NSScrollView>::Adopt(platform::Create<NSScrollView>());
    pane->setAutohidesScrollers(true);
    pane->setHasVerticalScroller(true);
    pane->setDocumentView(text);
    // In the margin there is room for a scroller.
    panel_->Add(pane,
                NSMakeRect(left, DialogPanel::kContentBottom, kTextWidth + kMargin, seenHeight));
}
