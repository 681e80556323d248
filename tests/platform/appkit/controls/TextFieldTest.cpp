/*
 * Types, clicks and pastes into a text field and checks its text, its messages and where it draws.
 * NotingField logs each editing message with the text at that moment: b for the beginning, c for a
 * change, e for the end. TypeAll sends a row of keys and then lets them be handled, and TakeLog
 * hands over the log and empties it, so each check sees what is new since the last.
 */
#include "platform/appkit/controls/NSButton.h"
#include "platform/appkit/controls/NSTextField.h"
#include "platform/appkit/desktop/NSPasteboard.h"
#include "tests/platform/appkit/TestControls.h"

#include <gmock/gmock.h>

namespace {

using platform::MakeString;
using platform::Ref;
using platform::TextOf;
using platform::testing::Click;
using platform::testing::Turn;
using platform::testing::Type;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

constexpr char kBackspace[] = "\x7F";
// Keys without a character of their own arrive as characters from Unicode's private range.
constexpr char kLeft[] = "\uF702", kRight[] = "\uF703", kEnd[] = "\uF72B", kDelete[] = "\uF728";

// Hears of its own editing, the way the editor's boxes do.
struct NotingField : NSTextField {
    static constexpr const char* ClassName = "TestNotingField";
    using Super = NSTextField;
    static platform::MethodList Methods() {
        using platform::Method;
        return {Method<&NotingField::Note<'b'>>("textDidBeginEditing:"),
                Method<&NotingField::Note<'c'>>("textDidChange:"),
                Method<&NotingField::Note<'e'>>("textDidEndEditing:")};
    }
    template <char What>
    void Note(NSNotification*) {
        // The parentheses make a string first: a char added to the bare " " would move a pointer
        // instead. The result looks like "c 12".
        log.push_back(What + (" " + TextOf(stringValue())));
        // Comes last, since the callback may let go of the field.
        if (onEvent) onEvent(What);
    }
    std::vector<std::string> TakeLog() { return std::exchange(log, {}); }

    std::vector<std::string> log;
    std::function<void(char)> onEvent;
};

struct TextFieldTest : ControlTest<NotingField> {
    TextFieldTest() { field->setStringValue(MakeString("one two")); }

    void TypeAll(std::initializer_list<const char*> keys, NSUInteger flags = 0) {
        for (const char* key : keys)
            Type(window, key, flags);
        // Handled together after the last key, so keys can still be waiting when the first of them
        // takes the field away.
        Turn();
    }
    std::string Text() { return TextOf(field->stringValue()); }

    Ref<NotingField> field = Make({{10, 10}, {100, 23}});
};

TEST_F(TextFieldTest, TellsItselfOfItsEditing) {
    field->selectText(nullptr);
    window->makeFirstResponder(nullptr);
    EXPECT_THAT(field->TakeLog(), IsEmpty()); // nothing was changed
    field->selectText(nullptr);
    TypeAll({"1", "2"});
    // The selected "one two" is replaced by the first key. The beginning is told once, and already
    // with the new text.
    EXPECT_THAT(field->TakeLog(), ElementsAre("b 1", "c 1", "c 12"));
    window->makeFirstResponder(nullptr);
    EXPECT_THAT(field->TakeLog(), ElementsAre("e 12"));

    // Its owner may put the text right at once, and may take the field away.
    field->selectText(nullptr);
    field->onEvent = [&](char what) {
        // Setting the text from within the message must stick: the typed x is gone afterwards.
        if (what == 'c') field->setStringValue(MakeString("0"));
    };
    TypeAll({"x"});
    EXPECT_EQ(Text(), "0");
    field->TakeLog();
    field->removeFromSuperview();
    // Leaving the window ends the editing just as losing the focus does.
    EXPECT_THAT(field->TakeLog(), ElementsAre("e 0"));
}

TEST_F(TextFieldTest, MayDisappearInItsOwnMessages) {
    std::string seen;
    field->onEvent = [&](char what) {
        seen += what;
        if (what != 'c') return;
        // The member is emptied first, while the temporary reference keeps the field alive until
        // removeFromSuperview has returned.
        std::exchange(field, nullptr)->removeFromSuperview();
        window->close();
    };
    field->selectText(nullptr);
    TypeAll({"x", "y"});
    // The x brings b and c, and the removal during c brings e. The y finds no field any more.
    EXPECT_EQ(seen, "bce");
}

TEST_F(TextFieldTest, EndsEditingBeforeReturnDoesAnythingElse) {
    const Ref<NotingField> other = Make({{200, 10}, {50, 23}});
    // The button is in no window; its cell alone makes Return act.
    const auto button = Ref<NSButton>::Adopt(platform::Create<NSButton>());
    button->setTarget(target);
    button->setAction(sel_registerName("act:"));
    // Written into the field's log, so that the order of the end of editing and the action can be
    // seen.
    target->onAction = [&] { field->log.push_back("ok"); };
    window->setDefaultButtonCell(button->cell());
    field->selectText(nullptr);
    TypeAll({"7", "\r"});
    EXPECT_THAT(field->TakeLog(), ElementsAre("b 7", "c 7", "e 7", "ok"));
    TypeAll({"8"}); // all was selected again
    EXPECT_EQ(Text(), "8");
    TypeAll({"\t"});
    EXPECT_EQ(window->firstResponder(), other);
}

TEST_F(TextFieldTest, EditsWhereTheCaretIs) {
    field->selectText(nullptr);
    TypeAll({kRight, "é", kLeft, kLeft, kBackspace, kDelete, "€"});
    // The right arrow puts the caret at the end, and é makes "one twoé". Two steps left it stands
    // before the o; Backspace takes the w, Delete the o, and € goes in between.
    EXPECT_EQ(Text(), "one t€é");
    // Selects the t and the €, which the plus then replaces.
    TypeAll({kLeft, kLeft}, NSShiftKeyMask);
    TypeAll({"\uF704", "+"}); // a function key is no text
    EXPECT_EQ(Text(), "one +é");
    // With Control or Alt held, a letter is no text either.
    for (const NSUInteger modifier : {NSControlKeyMask, NSAlternateKeyMask})
        TypeAll({"s"}, modifier);
    EXPECT_EQ(Text(), "one +é");
}

TEST_F(TextFieldTest, SelectsWithTheMouse) {
    // A release counts as a double click's, even if its press never came and if it comes twice.
    Click(window, {16, 20});
    Turn();
    for (int i = 0; i < 2; ++i) {
        const auto release = Ref<NSEvent>::Adopt(platform::Create<NSEvent>(
            NSLeftMouseUp, window, NSPoint{20, 20}, NSEvent::Details{.clickCount = 2}));
        platform::appkit::messages::mouseUp(field, release);
    }
    TypeAll({"1"});
    // The double click has selected the word "one", and the second release has not changed that.
    EXPECT_EQ(Text(), "1 two");
    platform::testing::Press(window, {16, 20});
    // From the first letter to just inside the field's right edge at 110, which selects the whole
    // text.
    platform::testing::Move(window, {109, 20});
    platform::testing::Release(window, {109, 20});
    Turn();
    TypeAll({"2"});
    EXPECT_EQ(Text(), "2");
}

TEST_F(TextFieldTest, SharesItsTextWithOtherPrograms) {
    field->selectText(nullptr);
    TypeAll({"c"}, NSCommandKeyMask);
    const NSData* copied =
        NSPasteboard::generalPasteboard()->dataForType(MakeString("NSStringPboardType"));
    ASSERT_TRUE(copied);
    // The length is passed along, so that the comparison covers exactly the copied bytes.
    EXPECT_EQ(std::string(static_cast<const char*>(copied->bytes()), copied->length()), "one two");
    // Copying is no change, so no editing has begun.
    EXPECT_THAT(field->TakeLog(), IsEmpty());
    TypeAll({"x"}, NSCommandKeyMask);
    EXPECT_EQ(Text(), "");
    // The cut text is inserted twice, and the last key selects it all.
    TypeAll({"v", "v", "a"}, NSCommandKeyMask);
    EXPECT_EQ(Text(), "one twoone two");
    TypeAll({"c"}, NSCommandKeyMask | NSShiftKeyMask); // somebody else's shortcut
    EXPECT_EQ(Text(), "one twoone two");

    // Only the field with the keyboard takes them.
    window->makeFirstResponder(nullptr);
    TypeAll({"x"}, NSCommandKeyMask);
    EXPECT_EQ(Text(), "one twoone two");
}

TEST_F(TextFieldTest, TakesOnlyTextFromTheClipboard) {
    NSPasteboard* const pasteboard = NSPasteboard::generalPasteboard();
    NSString* const type = MakeString("NSStringPboardType");
    // Offers the text on the pasteboard, selects the whole field and pastes. What is accepted thus
    // replaces everything, and an unchanged text means that the paste was refused.
    const auto paste = [&](const std::string& text) {
        const auto data = Ref<NSData>::Adopt(
            platform::Create<NSData>(std::vector<unsigned char>(text.begin(), text.end())));
        pasteboard->declareTypes(platform::MakeArray(std::vector{type}), nullptr);
        pasteboard->setData(data, type);
        field->selectText(nullptr);
        field->paste(nullptr);
        return Text();
    };
    // The line break at the end is dropped.
    EXPECT_EQ(paste("/home/me\r\n"), "/home/me");
    // 0xC3 begins a character of two bytes in UTF-8, and the second is missing.
    EXPECT_EQ(paste("broken \xC3"), "/home/me");
    // Ten million characters are too many and are refused as a whole, not cut short.
    EXPECT_EQ(paste(std::string(10'000'000, 'x')), "/home/me");
    // Leaves no type on offer, so there is nothing to paste.
    pasteboard->declareTypes(nullptr, nullptr);
    field->paste(nullptr);
    EXPECT_EQ(Text(), "/home/me");
}

TEST_F(TextFieldTest, KeepsTheCaretInSight) {
    // Far wider than the field's 100, so the text has to scroll to show its end.
    field->setStringValue(MakeString(std::string(50, 'm')));
    field->setTextColor(NSColor::colorWithCalibratedRGB(1, 0, 0, 1));
    const auto redAt = [&](CGFloat left, CGFloat right) {
        for (CGFloat x = left; x < right; ++x) {
            // These rows lie within the field, which reaches from 10 to 33. One pixel of pure,
            // opaque red is enough.
            for (CGFloat y = 12; y < 30; ++y) {
                if (platform::testing::PixelAt(window, {x, y}) == 0xFFFF0000) return true;
            }
        }
        return false;
    };
    field->selectText(nullptr);
    TypeAll({kEnd, "i", "i", "i"});
    EXPECT_TRUE(redAt(102, 108)); // the caret
    // The field ends at 110, so nothing may be drawn over its right edge.
    EXPECT_FALSE(redAt(108, 200));
    window->makeFirstResponder(nullptr);
    // The same on the left, where the field begins at 10, once the focus is gone.
    EXPECT_FALSE(redAt(0, 14));
}

} // namespace
