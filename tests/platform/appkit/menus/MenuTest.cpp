/*
 * Tests pop-up menus and the pop-up button through simulated keys, mouse and wheel. Opening a menu
 * blocks until it closes, so each test queues its input first; steps that depend on a window
 * opening or closing are posted from within the run, to be handled in a later turn of the loop.
 * The chosen item shows up as the sender recorded by the target. Further tests cover menus that
 * are interrupted, and views or windows that vanish while a menu or its action is running.
 */
#include "platform/appkit/menus/MenuView.h"
#include "platform/appkit/menus/NSPopUpButton.h"
#include "platform/corefoundation/Number.h"
#include "tests/platform/appkit/TestControls.h"

#include <gmock/gmock.h>

namespace {

using platform::MakeString;
using platform::Ref;
using platform::appkit::MenuView;
using platform::testing::AnswerNextMenu;
using platform::testing::AnswerNextModalRun;
using platform::testing::Turn;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

const SEL act = sel_registerName("act:");
constexpr const char* kUp = "\uF700";
constexpr const char* kRight = "\uF703";

// The view of the menu that was opened last.
MenuView* OpenMenu() {
    return platform::Cast<MenuView>(
        NSApplication::sharedApplication()->Windows().front()->contentView());
}

// Item rectangles belong to the view, while simulated mouse events take window coordinates, hence
// the conversion.
NSPoint MiddleOf(MenuView* view, NSInteger index) {
    const NSRect rect = view->ConvertToWindow(view->RectOfItem(index));
    return {rect.origin.x + rect.size.width / 2, rect.origin.y + rect.size.height / 2};
}

struct MenuTest : ControlTest<NSPopUpButton> {
    // The tests rely on these indices: 0 First, 1 separator, 2 Off (disabled), 3 Last, 4 More with
    // its submenu.
    MenuTest() {
        Add(menu, "First");
        menu->addItem(NSMenuItem::separatorItem());
        Add(menu, "Off")->setEnabled(false);
        Add(menu, "Last");
        menu->setSubmenu(submenu, menu->addItemWithTitle(MakeString("More"), nullptr, nullptr));
        Add(submenu, "Inner 1");
        Add(submenu, "Inner 2");
        // Choosing an item then leaves the state marks alone, so a mark set by hand on one item
        // survives the choice of another.
        cell->setAltersStateOfSelectedItem(false);
        cell->setMenu(menu);
        cell->selectItemAtIndex(0);
    }
    NSMenuItem* Add(NSMenu* to, const char* title) {
        NSMenuItem* const item = to->addItemWithTitle(MakeString(title), act, MakeString(""));
        item->setTarget(target);
        return item;
    }
    // What was chosen, by its index in the menu: -2 for nothing, -1 for an item of the submenu.
    NSInteger PopUp() {
        // Senders of an earlier call would otherwise be taken for this one's choice.
        target->senders.clear();
        // Returns once the menu has closed, with the action already sent, so the result can be
        // read right away.
        cell->performClickWithFrame({{50, 50}, {10, 10}}, window->contentView());
        return target->senders.empty()
                   ? -2
                   : menu->indexOfItem(static_cast<NSMenuItem*>(target->senders.back()));
    }

    const Ref<NSMenu> menu = Ref<NSMenu>::Adopt(platform::Create<NSMenu>());
    const Ref<NSMenu> submenu = Ref<NSMenu>::Adopt(platform::Create<NSMenu>());
    const Ref<NSPopUpButtonCell> cell =
        Ref<NSPopUpButtonCell>::Adopt(platform::Create<NSPopUpButtonCell>());
};

TEST_F(MenuTest, SendsTheActionOfTheChosenItemBeforeItReturns) {
    AnswerNextMenu({"Last"});
    EXPECT_EQ(PopUp(), 3);
    AnswerNextMenu({"More", "Inner 2"});
    EXPECT_EQ(PopUp(), -1);
    // PopUp gives -1 for both inner items, so the sender tells which one it was.
    EXPECT_EQ(target->senders.back(), submenu->itemAtIndex(1));
    AnswerNextMenu({});
    EXPECT_EQ(PopUp(), -2);
    menu->itemAtIndex(3)->setState(NSOnState);
    AnswerNextMenu({"First"});
    EXPECT_EQ(PopUp(), 0);
    EXPECT_EQ(menu->itemAtIndex(3)->state(), NSOnState);
    EXPECT_EQ(menu->itemAtIndex(0)->state(), NSOffState);
}

TEST_F(MenuTest, EndsWhenADialogOrAnotherMenuOpens) {
    const Ref<NSWindow> dialog = MakeTestWindow();
    // Either of these blocks inside the open menu: the first in a modal dialog, the second in
    // another menu.
    const std::function<void()> interruptions[] = {
        [&] { NSApplication::sharedApplication()->runModalForWindow(dialog); },
        [&] { PopUp(); },
    };
    for (const auto& interrupt : interruptions) {
        AnswerNextModalRun([&] {
            // Holding the window keeps it valid for the check after the menu has closed it.
            const Ref<NSWindow> open(OpenMenu()->window());
            // Queued before the interruption starts, since it runs inside it. Closing the dialog
            // and cancelling the menus together serve both cases.
            AnswerNextModalRun([&] {
                EXPECT_FALSE(open->isVisible());
                dialog->close();
                NSApplication::sharedApplication()->CancelMenus();
            });
            interrupt();
        });
        EXPECT_EQ(PopUp(), -2);
    }
}

// No grab sees the click on which this follows.
TEST_F(MenuTest, EndsWhenTheUserTurnsToAnotherKindOfProgram) {
    // OnUserLeft is called directly, in place of the event that would report it, and must take the
    // menu off the screen at once.
    AnswerNextModalRun([&] {
        const Ref<NSWindow> open(OpenMenu()->window());
        window->Input().OnUserLeft();
        EXPECT_FALSE(open->isVisible());
        NSApplication::sharedApplication()->CancelMenus();
    });
    EXPECT_EQ(PopUp(), -2);
}

// Some screens tell again where the pointer rests when a submenu appears.
TEST_F(MenuTest, KeepsASubmenuThatAKeyOpenedWhileThePointerRests) {
    AnswerNextModalRun([&] {
        MenuView* const outer = OpenMenu();
        const auto rest = [=] { platform::testing::Move(outer->window(), MiddleOf(outer, 0)); };
        // The pointer selects item 0, Up wraps round to "More" at index 4, and Right opens its
        // submenu. The second move reports the same point again and must not select item 0.
        // Return, though typed into the outer window, then picks "Inner 1".
        rest();
        platform::testing::Type(outer->window(), kUp);
        platform::testing::Type(outer->window(), kRight);
        rest();
        platform::testing::Type(outer->window(), "\r");
    });
    EXPECT_EQ(PopUp(), -1);
    EXPECT_EQ(target->senders.back(), submenu->itemAtIndex(0));
}

TEST_F(MenuTest, FollowsTheMouse) {
    const auto click = [&](NSInteger index) {
        AnswerNextModalRun(
            [=] { platform::testing::Click(OpenMenu()->window(), MiddleOf(OpenMenu(), index)); });
    };
    click(3);
    EXPECT_EQ(PopUp(), 3);

    // What cannot be chosen leaves the menu open; a press outside closes it and nothing else.
    const TestViewRef below = MakeTestView(window->contentView(), {{300, 0}, {50, 50}});
    AnswerNextModalRun([&] {
        NSWindow* const open = OpenMenu()->window();
        platform::testing::Click(open, MiddleOf(OpenMenu(), 1));
        platform::testing::Click(open, MiddleOf(OpenMenu(), 2));
        // Posted so that both clicks are dealt with before the menu is found still open. The point
        // 310, 10 lies inside the view below, which must not receive the press that closes the
        // menu.
        CFRunLoopGetCurrent()->Post([=, this] {
            EXPECT_TRUE(open->isVisible());
            platform::testing::Click(window, {310, 10});
        });
    });
    EXPECT_EQ(PopUp(), -2);
    EXPECT_FALSE(below->lastEvent);
    Turn();

    // A submenu opens under the mouse, and stays while the mouse is on its way across other items.
    AnswerNextModalRun([&] {
        MenuView* const outer = OpenMenu();
        platform::testing::Move(outer->window(), MiddleOf(outer, 4));
        // The submenu opens in a later turn than the move, so it is looked up from a posted step.
        CFRunLoopGetCurrent()->Post([=] {
            MenuView* const inner = OpenMenu();
            ASSERT_NE(inner, outer);
            // The pointer is now over "Last", 10 further to the right. That would normally select
            // "Last", but the submenu has to stay open for the click that follows.
            NSPoint across = MiddleOf(outer, 3);
            across.x += 10;
            platform::testing::Move(outer->window(), across);
            CFRunLoopGetCurrent()->Post([=] {
                ASSERT_EQ(OpenMenu(), inner);
                platform::testing::Click(inner->window(), MiddleOf(inner, 0));
            });
        });
    });
    EXPECT_EQ(PopUp(), -1);
    EXPECT_EQ(target->senders.back(), submenu->itemAtIndex(0));
}

TEST_F(MenuTest, DoesNotChooseWithTheReleaseOfThePressThatOpenedIt) {
    const TestViewRef view = MakeTestView(window->contentView(), {{0, 0}, {200, 200}});
    // The menu opens inside the handler of the press, so the handler does not return until the
    // menu has closed.
    view->onEvent = [&](const std::string& event) {
        if (event != "right down") return;
        EXPECT_EQ(PopUp(), -2);
    };
    AnswerNextModalRun([&] {
        // The release comes at the point of the press, while the menu is open. It must leave the
        // menu open, so that the Escape posted after it closes the menu with nothing chosen.
        platform::testing::Release(window, {50, 58}, platform::testing::MouseButton::Right);
        CFRunLoopGetCurrent()->Post([] { platform::testing::Type(OpenMenu()->window(), "\x1B"); });
    });
    platform::testing::Press(window, {50, 58}, platform::testing::MouseButton::Right);
    Turn();
    // The release did not come back here: later movements are no dragging.
    view->TakeLog();
    platform::testing::Move(window, {60, 60});
    Turn();
    // If the view still took the button to be down, the move would be logged as a drag.
    EXPECT_THAT(view->TakeLog(), IsEmpty());
}

// A busy host hands us the releases and the press that opens the menu at once.
TEST_F(MenuTest, EndsADragThoughItTakesTheReleaseAndOpensADialog) {
    const TestViewRef view = MakeTestView(window->contentView(), {{0, 0}, {50, 50}});
    const Ref<NSWindow> dialog = MakeTestWindow();
    dialog->orderOut(nullptr);
    view->onEvent = [&](const std::string& event) {
        if (event != "right down") return;
        PopUp();
        AnswerNextModalRun([&] {
            // The releases are delivered while the dialog runs, within the view's own "right
            // down". The view must still get both, or it would go on taking the buttons to be
            // held.
            Turn();
            EXPECT_THAT(view->TakeLog(), ElementsAre("right down", "up", "right up"));
            dialog->close();
        });
        NSApplication::sharedApplication()->runModalForWindow(dialog);
    };
    platform::testing::Press(window, {5, 5});
    Turn();
    // Drops the record of the left press, so the log starts with "right down".
    view->TakeLog();
    AnswerNextMenu({});
    // All three events are queued before the loop turns; the left button is still down when the
    // right press arrives.
    platform::testing::Press(window, {5, 5}, platform::testing::MouseButton::Right);
    platform::testing::Release(window, {5, 5});
    platform::testing::Release(window, {5, 5}, platform::testing::MouseButton::Right);
    Turn();
    EXPECT_EQ(view->lastEvent->clickCount(), 0);
}

TEST_F(MenuTest, ScrollsWhatIsHigherThanTheScreen) {
    // These follow the five existing items, so "199" has index 204, the last of 205.
    for (int number = 0; number < 200; ++number)
        Add(menu, std::to_string(number).c_str());
    AnswerNextMenu({"199"});
    EXPECT_EQ(PopUp(), menu->numberOfItems() - 1);
    AnswerNextModalRun([&] {
        MenuView* const view = OpenMenu();
        EXPECT_LE(view->bounds().size.height, 1080);
        // Far more than the height of the menu, so scrolling must stop at the end, with the last
        // item in view and open to a click.
        view->ScrollBy(100000);
        platform::testing::Click(view->window(), MiddleOf(view, menu->numberOfItems() - 1));
    });
    EXPECT_EQ(PopUp(), menu->numberOfItems() - 1);

    // The item that the wheel brings under the pointer is meant.
    AnswerNextModalRun([&] {
        MenuView* const view = OpenMenu();
        const NSPoint point = MiddleOf(view, 9);
        platform::testing::Move(view->window(), point);
        // The pointer stays where item 9 was while the items move beneath it. Return must take the
        // item now under the pointer, which has a higher index.
        platform::testing::Scroll(view->window(), point, -1);
        platform::testing::Type(view->window(), "\r");
    });
    EXPECT_GT(PopUp(), 9);
}

TEST_F(MenuTest, DropsAChoiceWhenItsViewIsGone) {
    AnswerNextMenu({"Last"});
    const auto view = Ref<NSView>::Adopt(platform::Create<NSView>());
    window->contentView()->addSubview(view);
    // Takes the view out of its window while the call below is still under way. The choice of
    // "Last" must then send no action.
    CFRunLoopGetCurrent()->Post([&] { view->removeFromSuperview(); });
    cell->performClickWithFrame({}, view);
    EXPECT_THAT(target->senders, IsEmpty());
}

TEST_F(MenuTest, FindsItsItems) {
    EXPECT_EQ(menu->indexOfItem(submenu->itemAtIndex(0)), -1);
    EXPECT_EQ(menu->itemAtIndex(-1), nullptr);
    // The menu has five items, so 5 is one past the end. Indices outside the menu give null.
    EXPECT_EQ(menu->itemAtIndex(5), nullptr);
    menu->removeItemAtIndex(1);
    EXPECT_EQ(menu->numberOfItems(), 4);
}

struct PopUpButtonTest : ControlTest<NSPopUpButton> {
    PopUpButtonTest() {
        for (const char* title : {"Sine", "Saw", "Noise"})
            list->addItemWithTitle(MakeString(title));
    }
    Ref<NSPopUpButton> list = Make({{10, 100}, {80, 25}});
};

TEST_F(PopUpButtonTest, ShowsWhatWasChosen) {
    // The first item added is selected without being asked for.
    EXPECT_EQ(list->indexOfSelectedItem(), 0);
    AnswerNextMenu({"Noise"});
    platform::testing::Click(window, {20, 110});
    Turn();
    EXPECT_EQ(list->indexOfSelectedItem(), 2);
    // The sender is the button, not the item, as long as the item has no action of its own.
    EXPECT_THAT(target->senders, ElementsAre(list.Get()));
    EXPECT_EQ(list->itemAtIndex(2)->state(), NSOnState);
    EXPECT_EQ(list->itemAtIndex(0)->state(), NSOffState);

    // Items with an action of their own send that instead.
    list->itemAtIndex(1)->setTarget(target);
    list->itemAtIndex(1)->setAction(act);
    AnswerNextMenu({"Saw"});
    list->performClick(nullptr);
    EXPECT_EQ(target->senders.back(), list->itemAtIndex(1));
    // A number set as the value selects the item at that index.
    list->setObjectValue(CFNumber::numberWithInt(0));
    EXPECT_EQ(list->indexOfSelectedItem(), 0);
}

TEST_F(PopUpButtonTest, MayDisappearWithItsWindowWhileItActs) {
    target->onAction = [&] {
        // Clears the fixture's reference and takes the button out of its parent, so the button may
        // lose its last owners while its own action is still on the stack. The window closes in
        // the same call, and the click must still finish after a single action.
        std::exchange(list, nullptr)->removeFromSuperview();
        window->close();
    };
    AnswerNextMenu({"Saw"});
    platform::testing::Click(window, {20, 110});
    Turn();
    EXPECT_EQ(target->senders.size(), 1u);
}

// Adding a title again removes the old item and appends a new one: Saw, Noise, Sine. The selected
// index stays 0, which now means "Saw".
TEST_F(PopUpButtonTest, HasEachTitleOnce) {
    list->addItemWithTitle(MakeString("Sine"));
    ASSERT_EQ(list->numberOfItems(), 3);
    EXPECT_EQ(platform::TextOf(list->itemAtIndex(2)->title()), "Sine");
    EXPECT_EQ(list->indexOfSelectedItem(), 0);
    // Index -1 clears the selection, and an empty list reports -1 as well.
    list->selectItemAtIndex(-1);
    EXPECT_EQ(list->indexOfSelectedItem(), -1);
    list->removeAllItems();
    EXPECT_EQ(list->indexOfSelectedItem(), -1);
}

} // namespace
