/*
 * Checks which page a tab view shows and what its delegate hears of it. The fixture adds three
 * pages without selecting one; the delegate notes the index of each item it is told of, and
 * TakeIndices hands over the list and empties it. The pages' windows show which of them is in the
 * view tree.
 */
#include "platform/appkit/controls/NSTabView.h"
#include "tests/platform/appkit/TestView.h"

#include <gmock/gmock.h>

namespace {

using platform::Ref;
using platform::testing::Turn;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

struct TabDelegate : platform::Object {
    static constexpr const char* ClassName = "TestTabDelegate";
    using Super = platform::Object;
    static platform::MethodList Methods() {
        return {platform::Method<&TabDelegate::Selected>("tabView:didSelectTabViewItem:")};
    }
    void Selected(NSTabView* tabs, NSTabViewItem* item) {
        // The index is looked up during the message, so it is the item's place at that moment,
        // after any removal before it.
        indices.push_back(tabs->indexOfTabViewItem(item));
    }
    std::vector<NSInteger> TakeIndices() { return std::exchange(indices, {}); }
    std::vector<NSInteger> indices;
};

struct TabViewTest : ::testing::Test {
    TabViewTest() {
        tabs->initWithFrame({{0, 0}, {200, 100}});
        tabs->setDelegate(delegate);
        window->contentView()->addSubview(tabs);
        for (const TestViewRef& page : pages) {
            const auto item = Ref<NSTabViewItem>::Adopt(platform::Create<NSTabViewItem>());
            item->setLabel(platform::MakeString("Page"));
            item->setView(page);
            // The tab view keeps the item, whose local reference ends with each round of the loop.
            tabs->addTabViewItem(item);
        }
    }

    const Ref<NSWindow> window = MakeTestWindow();
    const Ref<TabDelegate> delegate = Ref<TabDelegate>::Adopt(platform::Create<TabDelegate>());
    const Ref<NSTabView> tabs = Ref<NSTabView>::Adopt(platform::Create<NSTabView>());
    const TestViewRef pages[3] = {TestViewRef::Adopt(platform::Create<TestView>()),
                                  TestViewRef::Adopt(platform::Create<TestView>()),
                                  TestViewRef::Adopt(platform::Create<TestView>())};
};

TEST_F(TabViewTest, HasOnlyTheSelectedPageInItsTree) {
    EXPECT_EQ(tabs->selectedTabViewItem(), nullptr);
    tabs->selectTabViewItemAtIndex(0);
    EXPECT_EQ(pages[0]->window(), window);
    EXPECT_EQ(pages[1]->window(), nullptr);
    tabs->selectTabViewItemAtIndex(1);
    // Selecting the same page again is no change, and index 3 is past the last page, 2. Neither is
    // reported, so the delegate has heard of 0 and 1 alone.
    tabs->selectTabViewItemAtIndex(1);
    tabs->selectTabViewItemAtIndex(3);
    EXPECT_EQ(pages[0]->window(), nullptr);
    EXPECT_EQ(pages[1]->window(), window);
    EXPECT_THAT(delegate->TakeIndices(), ElementsAre(0, 1));

    // It fills the room below the tabs, which it can neither leave nor cover.
    const NSRect room = pages[1]->ConvertToWindow(pages[1]->bounds());
    tabs->setFrameSize({200, 80});
    // The tabs keep their height, so the page loses the whole 20 by which the view shrinks from
    // 100 to 80.
    EXPECT_EQ(pages[1]->frame().size.height, room.size.height - 20);
    pages[1]->setFrameOrigin({0, 0});
    EXPECT_EQ(pages[1]->ConvertToWindow(pages[1]->bounds()).origin.x, room.origin.x);
}

TEST_F(TabViewTest, IsSwitchedWithMouseAndKeys) {
    tabs->selectTabViewItemAtIndex(0);
    const NSRect tab = tabs->ConvertToWindow(tabs->RectOfTab(2));
    // A point just inside the corner of the third tab.
    platform::testing::Click(window, {tab.origin.x + 5, tab.origin.y + 5});
    // The left arrow key, which goes from page 2 to page 1.
    platform::testing::Type(window, "\uF702");
    Turn();
    EXPECT_THAT(delegate->TakeIndices(), ElementsAre(0, 2, 1));
}

TEST_F(TabViewTest, LosesItsPagesSilentlyWithoutADelegate) {
    tabs->selectTabViewItemAtIndex(0);
    tabs->removeTabViewItem(tabs->tabViewItemAtIndex(0));
    EXPECT_EQ(pages[1]->window(), window);
    // The first 0 is the selection above. The second is the next page, which took the place of the
    // removed one and so has index 0 as well.
    EXPECT_THAT(delegate->TakeIndices(), ElementsAre(0, 0));
    tabs->setDelegate(nullptr);
    // The remaining items move up after each removal, so index 0 is right until none is left.
    while (tabs->numberOfTabViewItems() > 0)
        tabs->removeTabViewItem(tabs->tabViewItemAtIndex(0));
    EXPECT_THAT(delegate->TakeIndices(), IsEmpty());
    EXPECT_EQ(tabs->selectedTabViewItem(), nullptr);
    EXPECT_EQ(pages[2]->window(), nullptr);
}

} // namespace
