/*
 * Drives a button with mouse events, keys and direct calls, and checks when it sends its action.
 * The fixture's target records the senders, and its callback lets a test look at the button or
 * remove it in the middle of an action. Input is followed by a Turn before the result is checked.
 */
#include "platform/appkit/controls/NSButton.h"
#include "tests/platform/appkit/TestControls.h"

#include <gmock/gmock.h>

namespace {

using platform::Ref;
using platform::testing::Click;
using platform::testing::Turn;
using platform::testing::Type;
using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::SizeIs;

struct ButtonTest : ControlTest<NSButton> {
    Ref<NSButton> button = Make({{10, 10}, {80, 25}});
};

TEST_F(ButtonTest, ActsWhenTheMouseIsReleasedOverIt) {
    Click(window, {20, 20});
    Turn();
    EXPECT_THAT(target->senders, ElementsAre(button.Get()));
    // The button reaches from 10 to 90 across, so a release at 200 is outside it and the count
    // stays at 1.
    platform::testing::Press(window, {20, 20});
    platform::testing::Move(window, {200, 20});
    platform::testing::Release(window, {200, 20});
    Turn();
    EXPECT_THAT(target->senders, SizeIs(1));
    button->setEnabled(false);
    Click(window, {20, 20});
    Turn();
    EXPECT_THAT(target->senders, SizeIs(1));
}

TEST_F(ButtonTest, HearsReleasesOfOthersWithoutActing) {
    // Some hand it every release once more, and never the second press of a double click.
    const auto release = Ref<NSEvent>::Adopt(platform::Create<NSEvent>(
        NSLeftMouseUp, window, NSPoint{20, 20}, NSEvent::Details{.clickCount = 1}));
    // Handed straight to the button, with no press before it.
    platform::appkit::messages::mouseUp(button, release);
    EXPECT_THAT(target->senders, IsEmpty());
}

TEST_F(ButtonTest, MakesNoDoubleClickOfTwoFastPresses) {
    const TestViewRef below = MakeTestView(window->contentView(), {{0, 0}, {200, 200}});
    // Adding the button again puts it above the new view, so the first click reaches the button.
    window->contentView()->addSubview(button);
    // Hidden by its action, the button leaves the second click to the view below, which must see a
    // first click and not a second.
    target->onAction = [&] { button->setHidden(true); };
    Click(window, {20, 20});
    Turn();
    Click(window, {20, 20});
    Turn();
    ASSERT_TRUE(below->lastEvent);
    EXPECT_EQ(below->lastEvent->clickCount(), 1);
}

TEST_F(ButtonTest, TogglesBeforeItActs) {
    std::vector<NSInteger> states;
    target->onAction = [&] { states.push_back(button->state()); };
    for (const NSUInteger type : {NSPushOnPushOffButton, NSSwitchButton}) {
        button->setButtonType(type);
        Click(window, {20, 20});
        Turn();
        button->performClick(nullptr);
    }
    button->setState(NSOnState);
    button->setButtonType(NSMomentaryLightButton);
    button->performClick(nullptr);
    // Both toggling types go to 1 with the click and back to 0 with performClick. The momentary
    // type leaves the state at the 1 set before.
    EXPECT_THAT(states, ElementsAre(1, 0, 1, 0, 1));
}

TEST_F(ButtonTest, IsPressedByReturnAsTheDefaultAndBySpaceWithTheFocus) {
    const Ref<NSButton> other = Make({{100, 10}, {80, 25}});
    const auto color = [&] { return platform::testing::PixelAt(window, {20, 14}); };
    const uint32_t plain = color();
    window->setDefaultButtonCell(button->cell());
    EXPECT_NE(color(), plain);
    window->makeFirstResponder(other);
    Type(window, "\r");
    Type(window, " ");
    Turn();
    EXPECT_THAT(target->senders, ElementsAre(button.Get(), other.Get()));

    // The window keeps the cell, which may outlive its button.
    button->removeFromSuperview();
    // Drops the test's reference after the view tree's; Return must then press nothing, so the
    // count stays at 2.
    button = nullptr;
    Type(window, "\r");
    Turn();
    EXPECT_THAT(target->senders, SizeIs(2));
}

TEST_F(ButtonTest, MayDisappearWithItsWindowWhileItActs) {
    // A plain pointer, so that after the line that clears the member the test holds no reference
    // and the view tree alone keeps the button.
    NSButton* const plain = button;
    target->onAction = [&] {
        plain->removeFromSuperview();
        window->close();
    };
    button = nullptr;
    Click(window, {20, 20});
    Turn();
    EXPECT_THAT(target->senders, SizeIs(1));
    EXPECT_FALSE(window->isVisible());
}

TEST_F(ButtonTest, LetsGoWhenItDisappearsUnderTheMouse) {
    platform::testing::Press(window, {20, 20});
    // Posted, so that the removal comes from the run loop while the mouse is still down. No
    // release follows, and Turn has to come back without one.
    CFRunLoopGetCurrent()->Post([&] { button->removeFromSuperview(); });
    Turn();
    EXPECT_THAT(target->senders, IsEmpty());
}

} // namespace
