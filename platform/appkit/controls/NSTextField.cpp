/*
 * Lets the user edit one line of text within the field itself. line_ has the text, the caret and
 * the selection; keys, mouse and pasteboard commands work on it, then call Changed if the text is
 * different, or ScrollToCaret if only the caret moved. editing_ is set from the first change by
 * the user until Return or the loss of the keyboard, and decides which messages are sent. scroll_
 * is how far the text is shifted to the left, and both drawing and the mouse take it into account.
 * Places in the text are byte offsets into its UTF-8 form.
 */
#include "platform/appkit/controls/NSTextField.h"

#include "platform/appkit/desktop/NSPasteboard.h"
#include "platform/appkit/views/NSApplication.h"
#include "platform/appkit/views/NSGraphicsContext.h"
#include "platform/appkit/views/NSWindow.h"
#include "platform/corefoundation/NotificationCenter.h"

#include <algorithm>
#include <cmath>

namespace look = platform::appkit::look;
namespace messages = platform::appkit::messages;

using platform::Ref;

namespace {

const platform::Registered<NSTextField> registeredField;
const platform::Registered<NSTextView> registeredView;

constexpr CGFloat kMargin = 3; // three digits fit into 30 pixels

Ref<NSNotification> MakeNotification(const char* name, id field) {
    return Ref<NSNotification>::Adopt(
        platform::Create<NSNotification>(platform::MakeString(name), field));
}

// Keys without text of their own have characters, too.
bool IsText(const NSEvent& event) {
    constexpr UniChar kPastFunctionKeys = 0xF900;
    constexpr NSUInteger kShortcut = NSCommandKeyMask | NSControlKeyMask | NSAlternateKeyMask;
    // A key held with Command, Control or Option is a command, even if it has a printable
    // character.
    if (event.modifierFlags() & kShortcut) return false;
    NSString* const characters = event.characters();
    if (characters->length() != 1) return characters->length() > 0;
    const UniChar first = characters->characterAtIndex(0);
    // Leaves out control characters such as Return, Tab and Escape, and the range from U+F700 in
    // which AppKit numbers arrows and function keys. 0x7F would pass, so keyDown deals with it
    // earlier.
    return first >= ' ' && (first < NSUpArrowFunctionKey || first >= kPastFunctionKeys);
}

} // namespace

platform::MethodList NSTextField::Methods() {
    using platform::Method;
    return {
        Method<&NSTextField::setStringValue>("setStringValue:"),
        Method<&NSTextField::stringValue>("stringValue"),
        Method<&NSTextField::setTextColor>("setTextColor:"),
        Method<&NSTextField::setBackgroundColor>("setBackgroundColor:"),
        Method<&NSTextField::setBordered>("setBordered:"),
        Method<&NSTextField::selectText>("selectText:"),
        Method<&NSTextField::selectAll>("selectAll:"),
        Method<&NSTextField::cut>("cut:"),
        Method<&NSTextField::copy>("copy:"),
        Method<&NSTextField::paste>("paste:"),
        Method<&NSTextField::textDidBeginEditing>("textDidBeginEditing:"),
        Method<&NSTextField::textDidChange>("textDidChange:"),
        Method<&NSTextField::textDidEndEditing>("textDidEndEditing:"),
        Method<&NSTextField::becomeFirstResponder>("becomeFirstResponder"),
        Method<&NSTextField::resignFirstResponder>("resignFirstResponder"),
        Method<&NSTextField::mouseDown>("mouseDown:"),
        Method<&NSTextField::mouseDragged>("mouseDragged:"),
        Method<&NSTextField::mouseUp>("mouseUp:"),
        Method<&NSTextField::keyDown>("keyDown:"),
        Method<&NSTextField::performKeyEquivalent>("performKeyEquivalent:"),
        Method<&NSTextField::drawRect>("drawRect:"),
    };
}

void NSTextField::setStringValue(NSString* text) {
    // The same text again leaves caret, selection and scrolling alone. Text set here is no edit by
    // the user, so no message is sent.
    if (platform::TextOf(text) == line_.Text()) return;
    line_.SetText(platform::TextOf(text));
    ScrollToCaret();
}

void NSTextField::setTextColor(NSColor* color) {
    textColor_ = color;
    setNeedsDisplay(true);
}

void NSTextField::setBackgroundColor(NSColor* color) {
    backgroundColor_ = color;
    setNeedsDisplay(true);
}

void NSTextField::setBordered(bool bordered) {
    bordered_ = bordered;
    setNeedsDisplay(true);
}

// Editing

bool NSTextField::becomeFirstResponder() {
    line_.SelectAll();
    return NSControl::becomeFirstResponder();
}

bool NSTextField::resignFirstResponder() {
    // Comes first, so that whoever hears of the end still finds the caret where the user left it.
    // Moving it to 0 afterwards scrolls back to the start of the text.
    EndEditing();
    line_.MoveTo(0, false);
    ScrollToCaret();
    return NSControl::resignFirstResponder();
}

// To be called after each change by the user. The field is held because either message may remove
// it. editing_ is set before the first message goes out, so a change made while that is handled
// does not announce the beginning again.
void NSTextField::Changed() {
    const Ref<NSTextField> self(this);
    ScrollToCaret();
    if (!std::exchange(editing_, true)) {
        messages::textDidBeginEditing(
            this, MakeNotification("NSControlTextDidBeginEditingNotification", this));
    }
    if (!editing_) return; // it has lost the keyboard
    messages::textDidChange(this, MakeNotification("NSControlTextDidChangeNotification", this));
}

void NSTextField::EndEditing() {
    // Cleared before the message, so that losing the keyboard while it is handled does not send a
    // second one. Without a change since the last end, nothing is sent.
    if (!std::exchange(editing_, false)) return;
    messages::textDidEndEditing(this,
                                MakeNotification("NSControlTextDidEndEditingNotification", this));
}

void NSTextField::selectText(id sender) {
    // Without a window, or if the window refuses, the selection stays as it is.
    if (window() && window()->makeFirstResponder(this)) selectAll(sender);
}

void NSTextField::selectAll(id) {
    line_.SelectAll();
    ScrollToCaret();
}

void NSTextField::copy(id) {
    const std::string text = line_.Selected();
    // With nothing selected, what is on the pasteboard stays there.
    if (text.empty()) return;
    const Ref<NSString> type(platform::MakeString(platform::appkit::kTextType));
    const auto data = Ref<NSData>::Adopt(
        platform::Create<NSData>(std::vector<unsigned char>(text.begin(), text.end())));
    NSPasteboard* const pasteboard = NSPasteboard::generalPasteboard();
    // The type has to be declared before its data is set: declaring empties the pasteboard, and
    // setData refuses a type that it does not know.
    pasteboard->declareTypes(platform::MakeArray(std::vector{type}), nullptr);
    pasteboard->setData(data, type);
}

void NSTextField::cut(id sender) {
    // Without this check Delete would have no selection to remove, and copy would have put nothing
    // on the pasteboard.
    if (line_.Selected().empty()) return;
    copy(sender);
    line_.Delete(1);
    Changed();
}

void NSTextField::paste(id) {
    const NSData* data = NSPasteboard::generalPasteboard()->dataForType(
        platform::MakeString(platform::appkit::kTextType));
    if (!data) return;
    const std::string text(static_cast<const char*>(data->bytes()), data->length());
    // The bytes may come from another program, so they are checked before they enter the line,
    // whose text is taken to be UTF-8 everywhere. Nothing is announced if Insert reports no
    // change.
    if (platform::IsUtf8(text) && line_.Insert(text)) Changed();
}

// Keyboard

bool NSTextField::MoveCaret(UniChar key, bool extend) {
    // With a single line, Up and Down do the same as Home and End. The result tells keyDown
    // whether the key was one for the caret.
    switch (key) {
    case NSLeftArrowFunctionKey:
        line_.Move(-1, extend);
        return true;
    case NSRightArrowFunctionKey:
        line_.Move(1, extend);
        return true;
    case NSHomeFunctionKey:
    case NSUpArrowFunctionKey:
        line_.MoveTo(0, extend);
        return true;
    case NSEndFunctionKey:
    case NSDownArrowFunctionKey:
        line_.MoveTo(line_.Text().size(), extend);
        return true;
    default:
        return false;
    }
}

void NSTextField::keyDown(NSEvent* event) {
    // Changed and EndEditing send messages whose handlers may remove the field, which is still
    // used afterwards.
    const Ref<NSTextField> self(this);
    const UniChar key = event->Key();
    if (MoveCaret(key, event->modifierFlags() & NSShiftKeyMask)) return ScrollToCaret();
    // 0x7F is what the Mac's backspace key sends and deletes to the left; the other key deletes to
    // the right. Both are used up even if there is nothing to delete.
    if (key == 0x7F || key == NSDeleteFunctionKey) {
        if (line_.Delete(key == 0x7F ? -1 : 1)) Changed();
        return;
    }
    if (IsText(*event)) {
        if (line_.Insert(platform::TextOf(event->characters()))) Changed();
        return;
    }
    if (key == '\r') {
        // Whatever the key does next finds the new text.
        EndEditing();
        selectAll(this);
    }
    // Return gets here as well, after it has ended the editing, and so do Tab, Escape and whatever
    // else the field has no use for.
    messages::keyDown(nextResponder(), event);
}

bool NSTextField::performKeyEquivalent(NSEvent* event) {
    // The mask removes bits that depend on the device, which would spoil the comparison. Command
    // must be the only modifier, so Command-Shift-C is left to others.
    const NSUInteger modifiers = event->modifierFlags() & NSDeviceIndependentModifierFlagsMask;
    if (!window() || window()->firstResponder() != this || modifiers != NSCommandKeyMask) {
        return false;
    }
    constexpr std::pair<const char*, void (NSTextField::*)(id)> kShortcuts[] = {
        {"x", &NSTextField::cut},
        {"c", &NSTextField::copy},
        {"v", &NSTextField::paste},
        {"a", &NSTextField::selectAll},
    };
    const std::string key = platform::TextOf(event->charactersIgnoringModifiers());
    for (const auto& [letter, action] : kShortcuts) {
        if (key != letter) continue;
        (this->*action)(this);
        // The shortcut counts as handled even if the action found nothing to do, such as copying
        // without a selection.
        return true;
    }
    return false;
}

// Mouse

size_t NSTextField::PlaceAt(NSEvent* event) {
    const NSPoint point = convertPointFromView(event->locationInWindow(), nullptr);
    // Measured from the start of the text, not of the field, hence the scrolled part is added.
    const CGFloat x = point.x - TextRect().origin.x + scroll_;
    const std::string& text = line_.Text();
    const size_t before = look::FittingLength(text, x, font());
    const size_t after = line_.Beside(before, 1);
    const CGFloat left = look::TextWidth(text.substr(0, before), font());
    const CGFloat right = look::TextWidth(text.substr(0, after), font());
    // Takes the nearer edge of the character that was hit. If it reaches from 20 to 28, a click at
    // 25 is 5 from the left and 3 from the right and goes after it; a click at 24 is a tie and
    // goes before it.
    return x - left > right - x ? after : before;
}

void NSTextField::mouseDown(NSEvent* event) {
    if (!isEnabled()) return;
    line_.MoveTo(PlaceAt(event), event->modifierFlags() & NSShiftKeyMask);
    ScrollToCaret();
}

void NSTextField::mouseDragged(NSEvent* event) {
    if (!isEnabled()) return;
    // Always extends, so the selection reaches from where the press put the caret to the pointer.
    line_.MoveTo(PlaceAt(event), true);
    ScrollToCaret();
}

// Selects at the release, because a caller that hands on the messages of the mouse may leave out
// the second press of a double click and send its release twice. What was selected by dragging
// stays.
void NSTextField::mouseUp(NSEvent* event) {
    if (!isEnabled() || event->clickCount() < 2 || !line_.Selected().empty()) return;
    // Two clicks take the word, three or more the whole line. The press of a third click has
    // already dropped the selected word, so the check above lets its release through.
    if (event->clickCount() == 2) {
        line_.SelectWordAt(PlaceAt(event));
    } else {
        line_.SelectAll();
    }
    setNeedsDisplay(true);
}

// Drawing

NSRect NSTextField::TextRect() const {
    return CGRectInset(bounds(), kMargin, bordered_ ? 2 : 0);
}

void NSTextField::ScrollToCaret() {
    // At least 1, which also keeps the lower bound of the clamp below the upper one in a very
    // narrow field.
    const CGFloat width = std::max(TextRect().size.width - 1, 1.0); // the caret needs room, too
    const CGFloat caret = look::TextWidth(line_.Text().substr(0, line_.Caret()), font());
    const CGFloat all = look::TextWidth(line_.Text(), font());
    // Moves the text no further than the caret needs. With a width of 99, a caret at 250 and no
    // scrolling yet, the bounds are 151 and 250, so scroll_ becomes 151.
    scroll_ = std::clamp(scroll_, caret - width, caret);
    scroll_ = std::max(std::min(scroll_, all - width), 0.0);
    setNeedsDisplay(true);
}

void NSTextField::drawRect(NSRect) {
    const CGContextRef context = NSGraphicsContext::Current();
    const bool focused = HasFocus();
    // A disabled field ignores its own background, and below its own text colour, so that it looks
    // disabled whatever was set.
    const look::Color background = !isEnabled()       ? look::kWindow
                                   : backgroundColor_ ? backgroundColor_->Components()
                                                      : look::kTextBackground;
    if (bordered_) {
        look::Bezel(context, bounds(), background, focused);
    } else {
        look::Fill(context, bounds(), background);
    }

    const look::Color color =
        isEnabled() && textColor_ ? textColor_->Components() : NSControl::TextColor();
    CGContextSaveGState(context);
    CGContextClipToRect(context, TextRect());
    DrawText(context, color);
    if (focused) {
        const CGFloat start = PositionOf(line_.SelectionStart());
        const CGFloat end = PositionOf(line_.SelectionEnd());
        const NSRect rows = CGRectInset(TextRect(), 0, 1);
        const CGFloat caret = PositionOf(line_.Caret());
        look::Fill(context, NSMakeRect(caret, rows.origin.y, 1, rows.size.height), color);
        // Legible whatever the colours of the field.
        const NSRect selection = NSMakeRect(start, rows.origin.y, end - start, rows.size.height);
        // Narrows the clip to the selected part, where the text is drawn a second time over the
        // accent colour. Without a selection the rectangle has no width and nothing is added.
        CGContextClipToRect(context, selection);
        look::Fill(context, selection, look::kAccent);
        DrawText(context, look::kOnAccent);
    }
    // Undoes both clips, which could not be widened again otherwise.
    CGContextRestoreGState(context);
}

CGFloat NSTextField::PositionOf(size_t place) const {
    const CGFloat width = look::TextWidth(line_.Text().substr(0, place), font());
    // Rounded to whole units, so that the caret and the edges of the selection are not blurred
    // between two pixels.
    return std::round(TextRect().origin.x - scroll_ + width);
}

void NSTextField::DrawText(CGContextRef context, const look::Color& color) const {
    NSRect rect = TextRect();
    rect.origin.x -= scroll_;
    // As wide as all of the text rather than the visible part; the clip set by drawRect cuts off
    // the rest.
    rect.size.width = std::ceil(look::TextWidth(line_.Text(), font()));
    look::DrawText(context, line_.Text(), rect, look::Align::Left, color, font());
}
