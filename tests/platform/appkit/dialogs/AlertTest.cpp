/*
 * Runs alerts without a screen and checks which button code they return for clicks, keys and a
 * timer, and that their text and window stay within bounds. Since runModal blocks, a test first
 * registers what is to happen during the next run and then starts it. One alert serves several
 * runs in a test.
 */
#include "platform/appkit/dialogs/NSAlert.h"
#include "platform/appkit/views/Look.h"
#include "tests/platform/appkit/TestView.h"

#include <gmock/gmock.h>

namespace {

using platform::MakeString;
using platform::Ref;
using platform::testing::AnswerNextAlert;
using platform::testing::AnswerNextModalRun;

struct AlertTest : ::testing::Test {
    AlertTest() { platform::testing::UseNoScreen(); }

    void AddButtons(std::initializer_list<const char*> titles) {
        for (const char* title : titles)
            alert->addButtonWithTitle(MakeString(title));
    }
    // The key is typed from inside the modal run, when the window is there to receive it.
    NSInteger RunWithKey(const char* key) {
        AnswerNextModalRun([=, this] { platform::testing::Type(alert->window(), key); });
        return alert->runModal();
    }

    const Ref<NSAlert> alert = Ref<NSAlert>::Adopt(platform::Create<NSAlert>());
};

// Codes count up from 1000 in the order the buttons were added. Return gives the first button, and
// Escape gives Cancel although it is the third.
TEST_F(AlertTest, AnswersTheButton) {
    AddButtons({"Save", "Don't Save", "Cancel"});
    for (const auto& [title, answer] :
         {std::pair{"Save", 1000}, std::pair{"Don't Save", 1001}, std::pair{"Cancel", 1002}}) {
        AnswerNextAlert(title);
        EXPECT_EQ(alert->runModal(), answer);
        EXPECT_FALSE(alert->window()->isVisible());
    }
    EXPECT_EQ(RunWithKey("\r"), 1000);
    EXPECT_EQ(RunWithKey("\x1B"), 1002);
}

// Tab moves the focus from "Delete" to "Cancel", so Return answers 1001. The second run expects
// the first button again: the focus does not carry over.
TEST_F(AlertTest, LetsReturnPressTheButtonThatHasTheFocus) {
    AddButtons({"Delete", "Cancel"});
    AnswerNextModalRun([&] {
        platform::testing::Type(alert->window(), "\t");
        platform::testing::Type(alert->window(), "\r");
    });
    EXPECT_EQ(alert->runModal(), NSAlertFirstButtonReturn + 1);
    EXPECT_EQ(RunWithKey("\r"), NSAlertFirstButtonReturn);
}

TEST_F(AlertTest, HasAButtonWithoutBeingGivenOne) {
    EXPECT_EQ(RunWithKey("\r"), NSAlertFirstButtonReturn);
    EXPECT_EQ(RunWithKey("\x1B"), NSAlertFirstButtonReturn);
}

// Joining the lines with single spaces must give back the text, so wrapping may neither lose,
// repeat nor split a word. Trying widths from 60 to 199 moves the breaks through the whole
// sentence.
TEST(WrappedText, FitsItsWidthWithEveryWord) {
    namespace look = platform::appkit::look;
    const std::string text = "The object does not exist, and no other has that name.";
    for (CGFloat width = 60; width < 200; ++width) {
        std::string joined;
        for (const std::string& line : look::Wrap(text, width)) {
            ASSERT_LE(look::TextSize(line).width, width) << line;
            joined += (joined.empty() ? "" : " ") + line;
        }
        ASSERT_EQ(joined, text);
    }
}

TEST_F(AlertTest, IsEndedByATimer) {
    AddButtons({"OK"});
    // The alert travels as the timer's info pointer. Without retain and release callbacks the
    // timer does not own it; the fixture keeps it alive.
    CFRunLoopTimerContext context{0, alert, nullptr, nullptr, nullptr};
    const auto end = [](CFRunLoopTimerRef, void* alert) {
        NSWindow* const window = static_cast<NSAlert*>(alert)->window();
        // The code given to endSheet becomes the result of runModal, here -1, which is no button's
        // code.
        NSApplication::sharedApplication()->endSheet(window, -1);
        window->orderOut(nullptr);
        window->close();
    };
    // An interval of 0 makes the timer fire once.
    const auto timer = Ref<CFRunLoopTimer>::Adopt(CFRunLoopTimerCreate(
        kCFAllocatorDefault, CFAbsoluteTimeGetCurrent() + 3, 0, 0, 0, end, &context));
    // The timer is added for the modal mode because that is the mode in which the loop runs while
    // the alert is up.
    CFRunLoopAddTimer(CFRunLoopGetCurrent(), timer, NSModalPanelRunLoopMode);
    AnswerNextModalRun([] { platform::SkipTime(3); });
    EXPECT_EQ(alert->runModal(), -1);
}

TEST_F(AlertTest, StaysOnTheScreenWithALongText) {
    // The 3000 letters without a space test the width, as there is no word boundary to break at;
    // the 500 lines test the height.
    std::string text = std::string(3000, 'x') + "\n";
    for (int line = 0; line < 500; ++line)
        text += "Unknown attribute in line " + std::to_string(line) + "\n";
    alert->setMessageText(MakeString("The skin has errors"));
    alert->setInformativeText(MakeString(text));
    AnswerNextModalRun([&] {
        EXPECT_LT(alert->window()->frame().size.height, 600);
        EXPECT_LT(alert->window()->frame().size.width, 600);
        platform::testing::Type(alert->window(), "\r");
    });
    EXPECT_EQ(alert->runModal(), NSAlertFirstButtonReturn);
}

} // namespace
