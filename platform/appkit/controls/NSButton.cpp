/*
 * Implements a button that is pressed with the mouse or the space bar and draws itself as a push
 * button or a check box. Both kinds of input end in performClick, which flips the state where the
 * type keeps one and then sends the action. While the mouse is held, TrackPress reports whether it
 * is inside, and ShowPressed turns that into the pressed look. Whatever changes the look asks for
 * a redraw, and drawRect reads the current fields.
 */
#include "platform/appkit/controls/NSButton.h"

#include "platform/appkit/views/NSApplication.h"
#include "platform/appkit/views/NSGraphicsContext.h"
#include "platform/appkit/views/NSWindow.h"

#include <cmath>

namespace look = platform::appkit::look;
namespace messages = platform::appkit::messages;

namespace {

const platform::Registered<NSButtonCell> registeredCell;
const platform::Registered<NSButton> registeredButton;

} // namespace

platform::MethodList NSButton::Methods() {
    using platform::Method;
    return {
        Method<&NSButton::setTitle>("setTitle:"),
        Method<&NSButton::setButtonType>("setButtonType:"),
        Method<&NSButton::setBezelStyle>("setBezelStyle:"),
        Method<&NSButton::setAllowsMixedState>("setAllowsMixedState:"),
        Method<&NSButton::setState>("setState:"),
        Method<&NSButton::state>("state"),
        Method<&NSButton::performClick>("performClick:"),
        Method<&NSButton::mouseDown>("mouseDown:"),
        Method<&NSButton::mouseDragged>("mouseDragged:"),
        Method<&NSButton::mouseUp>("mouseUp:"),
        Method<&NSButton::keyDown>("keyDown:"),
        Method<&NSButton::drawRect>("drawRect:"),
    };
}

NSButton::NSButton() {
    // Done in the constructor, since cell() would otherwise make a plain NSCell at its first use.
    UseCell(platform::Ref<NSCell>::Adopt(platform::Create<NSButtonCell>()));
}

void NSButton::setTitle(NSString* title) {
    title_ = title;
    setNeedsDisplay(true);
}

void NSButton::setButtonType(NSUInteger type) {
    type_ = type;
    setNeedsDisplay(true);
}

void NSButton::setState(NSInteger state) {
    // Any state but NSOffState counts as on, so the mixed state, -1, switches the button on too.
    if (on_ == (state != NSOffState)) return;
    on_ = !on_;
    setNeedsDisplay(true);
}

void NSButton::performClick(id) {
    if (!isEnabled()) return;
    // The state changes before the action goes out, so a target that asks for it gets the new one.
    // SendAction stays last, as the button may be gone afterwards.
    if (type_ != NSMomentaryLightButton) setState(on_ ? NSOffState : NSOnState);
    SendAction();
}

void NSButton::mouseDown(NSEvent*) {
    // Keeps the button alive while TrackPress handles events and while the action runs, either of
    // which may release it.
    const platform::Ref<NSButton> self(this);
    if (isEnabled() && TrackPress([this](bool inside) { ShowPressed(inside); })) {
        messages::performClick(this, this);
    }
}

void NSButton::keyDown(NSEvent* event) {
    if (event->Key() != ' ') return messages::keyDown(nextResponder(), event);
    messages::performClick(this, this);
}

void NSButton::ShowPressed(bool pressed) {
    // TrackPress reports with every event; only crossing the edge or letting go needs a redraw.
    if (pressed == pressed_) return;
    pressed_ = pressed;
    setNeedsDisplay(true);
}

void NSButton::drawRect(NSRect) {
    const CGContextRef context = NSGraphicsContext::Current();
    if (type_ == NSSwitchButton) return DrawCheckBox(context);

    const bool isDefault = isEnabled() && window()->defaultButtonCell() == cell();
    // The later choices give way to the earlier: the default button's accent goes before the
    // lighter one for a button that is on, and being pressed overrides both.
    look::Color face = isDefault ? look::kAccent : on_ ? look::kLightAccent : look::kFace;
    if (pressed_) face = look::kPressed;
    const bool onAccent = isDefault && !pressed_;
    look::Bezel(context, bounds(), face, HasFocus(), isDefault ? look::kAccent : look::kEdge);
    look::DrawText(context, platform::TextOf(title_), CGRectInset(bounds(), 4, 0),
                   look::Align::Center, onAccent ? look::kOnAccent : TextColor(), font());
}

void NSButton::DrawCheckBox(CGContextRef context) {
    constexpr CGFloat kSide = 14;
    constexpr CGFloat kIndent = 2;
    // Rounded down to a whole unit: a height of 23 leaves 9, half of that is 4.5, and the box
    // starts at 4.
    const CGFloat below = std::floor((bounds().size.height - kSide) / 2);
    const NSRect box = NSMakeRect(kIndent, below, kSide, kSide);
    // A disabled box that is on keeps its check mark but loses the accent, so the mark is drawn in
    // the dim text colour.
    const bool filled = on_ && isEnabled();
    const look::Color& empty = isEnabled() ? look::kFace : look::kWindow;
    const look::Color face = pressed_ ? look::kPressed : filled ? look::kAccent : empty;
    look::Bezel(context, box, face, HasFocus());
    if (on_) {
        look::CheckMark(context, box, filled && !pressed_ ? look::kOnAccent : TextColor());
    }
    // 14 + 3 * 2 = 20: the indent of 2, the box, and a gap of 4 before the title.
    const CGFloat textStart = kSide + 3 * kIndent;
    const NSRect room =
        NSMakeRect(textStart, 0, bounds().size.width - textStart, bounds().size.height);
    look::DrawText(context, platform::TextOf(title_), room, look::Align::Left, TextColor(), font());
}
