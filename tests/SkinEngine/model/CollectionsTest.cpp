/*
 * Checks how collections create and remove their items, follow their sources, come back from a
 * saved state and stay within their limits. Some tests drive bare collections, whose factory
 * writes each call into a story that is compared as text. The others load a model from XML, change
 * it by identifier with Set and Get, and call invoker.RunAll to run what was put off until later.
 */
#include "SkinEngine/model/collections/SkinCollections.h"
#include "SkinEngine/model/state/CSkinModelState.h"
#include "tests/SkinEngine/model/ModelFile.h"

#include <algorithm>

using namespace Vantor;
using namespace Vantor::AppEngine;

namespace {

/// Writes down what it is asked to do.
struct StoryFactory : ISkinCollectionItemFactory, ISkinCollectionItem {
    // In the story, "+" with the attributes' values is a creation, "/" with an index a
    // disconnection and "-" with an index a deletion. The string belongs to the fixture, so it
    // also keeps what happens while a collection is destroyed.
    explicit StoryFactory(std::string& all) : story(all) {}

    int GetCount() const override { return count; }
    // Grow takes only positive changes and Shrink only negative ones, so the count stays right
    // even if both are called with the same delta.
    void Grow(int delta) override { count += std::max(delta, 0); }
    void Shrink(int delta) override { count += std::min(delta, 0); }
    void DeleteItem(int index) override { story += "-" + std::to_string(index); }
    void Disconnect() override { story += "/" + std::to_string(asked); }
    // One object stands for the factory and for all items. It remembers the index asked for last,
    // so that a Disconnect that follows can tell which item is meant.
    ISkinCollectionItem* GetItem(int index) override { return asked = index, this; }
    void CreateItem(int, const Containers::IConstNamedAttributes& parameters) override {
        const auto values = parameters.NewValueIterator();
        story += "+";
        for (values->First(); !values->IsEnd(); values->Next())
            story += values->GetValue();
        // Lets a test change the collection while it is still in the middle of creating items.
        if (onCreate) onCreate();
    }

    std::string& story;
    std::function<void()> onCreate;
    int count = 0;
    int asked = 0;
};

struct Collections : testing::Test, ModelFile {
    // The collection owns the factory, so the returned reference must not be used after the
    // collection is gone.
    StoryFactory& Equip(CSkinCollectionBase& collection) {
        auto items = std::make_unique<StoryFactory>(story);
        StoryFactory& kept = *items;
        collection.SetItemFactory(std::move(items));
        return kept;
    }
    // Empties the story too, so that the next check sees only what happened since.
    std::string TakeStory() { return std::exchange(story, ""); }

    CItemBudget budget;
    std::string story;
};

// Gives band[0].gain and band[1].gain, both 1 at first and kept in states.
const std::string kBands = "<COLLECTION id='band' count='2' persistent='true'>"
                           "<PARAM id='$item_id$.gain' max='10' default='1' persistent='true'/>"
                           "</COLLECTION>";

} // namespace

TEST_F(Collections, DisconnectAllRemovedItemsBeforeTheyDeleteAny) {
    {
        CSkinCollection a("a", budget);
        Equip(a);
        a.SetCount(3);
        a.SetCount(1);
        a.SetCount(-5);
        EXPECT_EQ(a.GetCount(), 0);
        a.SetCount(1);
    }
    // Going from 3 to 1 disconnects items 1 and 2 before it deletes either. The -5 counts as 0 and
    // removes item 0. The last "/0-0" comes from the destructor, which is why the collection lives
    // in a block of its own.
    EXPECT_EQ(story, "+a[0]+a[1]+a[2]/1/2-1-2/0-0+a[0]/0-0");
}

TEST_F(Collections, ACountThatChangesMeanwhileIsCaughtUpWith) {
    CSkinCollection a("a", budget);
    StoryFactory& items = Equip(a);
    items.onCreate = [&] { a.SetCount(1); };
    a.SetCount(2);
    // The wish for one item comes while the first of two is being created. The growth is finished
    // first, and then the second item is removed.
    EXPECT_EQ(TakeStory(), "+a[0]+a[1]/1-1");
    // Now each creation asks for one item more, so the test leaves the final number open and only
    // wants the collection and its factory to agree.
    items.onCreate = [&] { a.SetCount(a.GetCount() + 1); };
    a.SetCount(2);
    EXPECT_EQ(a.GetCount(), items.GetCount());
}

TEST_F(Collections, BuildNothingOnceDisconnectedInTheMiddleOfAChange) {
    CSkinCollection a("a", budget);
    Equip(a).onCreate = [&] {
        a.SetCount(3);
        a.Disconnect();
    };
    a.SetCount(2);
    // Of the items asked for, only the one being created when the collection was disconnected may
    // appear.
    EXPECT_EQ(std::ranges::count(story, '+'), 1) << story;
}

TEST_F(Collections, AForEachFollowsItsShortestSourceAndKnowsThemAll) {
    CSkinCollection a("a", budget), b("b", budget);
    Equip(a);
    Equip(b);
    a.SetCount(2);
    b.SetCount(1);
    CForEachSkinCollection each("f", budget);
    Equip(each);
    TakeStory();
    each.AddSources({{"a", &a}, {"b", &b}});
    // The shorter source has one item, so there is one here. Its attributes name the item of each
    // source and then its own.
    EXPECT_EQ(TakeStory(), "+a[0]b[0]f[0]");
    b.SetCount(3);
    // b creates its items 1 and 2 first. The for-each then grows to min(2, 3) = 2 and adds its
    // item 1.
    EXPECT_EQ(TakeStory(), "+b[1]+b[2]+a[1]b[1]f[1]");
    a.SetCount(1);
    // The items of a and of the for-each are both disconnected before either is deleted, so
    // nothing is still connected to an item that is already gone.
    EXPECT_EQ(TakeStory(), "/1/1-1-1");
    EXPECT_EQ(each.GetCount(), 1);
}

TEST_F(Collections, ItemsBringTheirObjectsAndTakeThemAway) {
    model.GetExposure().AddRequest("band.count");
    model.GetExposure().AddRequest("each.count");
    // The FOREACH stands before the collection that it names, so it must also find one that comes
    // later.
    ASSERT_TRUE(LoadLazily("<FOREACH id='each' collection_id='band' item_name='row'>"
                           "<PARAM id='$row$.copy' max='10'/><PARAM id='$row$.unused'/>"
                           "<PARAM_LINK from='$band_row$.gain' to='$row$.copy'/></FOREACH>" +
                           kBands));
    Set("band.count", 3);
    Set("band[2].gain", 7);
    EXPECT_EQ(Get("each[2].copy"), 7);
    EXPECT_EQ(Get("each.count"), 3);
    // Nothing asks for this parameter or links to it, so the lazy load leaves it out.
    EXPECT_FALSE(Has("each[0].unused"));

    CSkinModelState state;
    model.CollectState(state);
    Set("band.count", 1);
    invoker.RunAll();
    EXPECT_FALSE(Has("band[1].gain") || Has("each[1].copy"));
    model.ApplyState(state, false);
    // The copy is not persistent. The state brings back three bands and the gain of 7, and the
    // link of the new item has to carry that over.
    EXPECT_EQ(Get("each[2].copy"), 7);
    EXPECT_EQ(Faults(log), "");
}

TEST_F(Collections, TakeAStateForNoEditOfTheirs) {
    ASSERT_TRUE(Load("<PARAM id='a' max='10' persistent='true'/><PARAM id='b' max='10'/>" + kBands +
                     "<FOREACH id='each' collection_id='band'>"
                     "<PARAM_LINK from='$band_item_id$.gain' to='a' trigger_condition='modify'/>"
                     "<PARAM_LINK from='$band_item_id$.gain' to='b'/>"
                     "<PARAM id='$item_id$.shown' max='10'/><PARAM_LINK from='$band_item_id$.gain' "
                     "to='$item_id$.shown' trigger_condition='modify'/></FOREACH>"));
    Set("band[0].gain", 7);
    EXPECT_EQ(Get("a"), 7);
    // The state is to hold a = 2 beside a gain of 7, which only an edit made after the link has
    // run can bring about.
    Set("a", 2);
    CSkinModelState state;
    model.CollectState(state);
    Set("band.count", 1);
    Set("band[0].gain", 5);
    for (const bool isIncremental : {true, false}) {
        model.ApplyState(state, isIncremental);
        // The gain goes from 5 back to 7, but a link that waits for an edit must not take this for
        // one, or a would be 7.
        EXPECT_EQ(Get("a"), 2);
        // This parameter is not persistent, so here the link must run although no one has edited
        // the gain.
        EXPECT_EQ(Get("each[0].shown"), 7) << "no state brings that";
    }
    // band[1] was removed and came back with the state. Its links must react to edits again.
    Set("band[1].gain", 3);
    EXPECT_EQ(Get("a"), 3);
    EXPECT_EQ(Get("b"), 3);
}

TEST_F(Collections, AndRangesThatLinksSupplyAreThereForTheState) {
    // Each range depends on a value before it: range limits macro, macro limits inner, and inner
    // sets the number of bands. Within a band, b limits a. A state applied in the wrong order
    // would have its values cut to ranges that are not yet right.
    ASSERT_TRUE(
        Load("<PARAM id='range' max='100' persistent='true'/>"
             "<PARAM id='macro' persistent='true'/><PARAM_LINK from='range' to='macro.max'/>"
             "<PARAM id='inner' persistent='true'/><PARAM_LINK from='macro' to='inner.max'/>"
             "<PARAM_LINK from='inner' to='band.count'/><PARAM id='live' max='10'/>"
             "<COLLECTION id='band' max_count='4'><PARAM id='$item_id$.a' persistent='true'/>"
             "<PARAM id='$item_id$.b' max='100' persistent='true'/>"
             "<PARAM_LINK from='$item_id$.b' to='$item_id$.a.max'/>"
             "<PARAM id='$item_id$.c' max='10' persistent='true'/>"
             "<PARAM_CONNECTION first_id='$item_id$.c' second_id='live'/>"
             "<COLLECTION id='$item_id$.n' item_name='n' persistent='true'>"
             "<PARAM id='$n$.gain' max='10' persistent='true'/></COLLECTION></COLLECTION>"));
    // Listed so that each value makes room for those after it: 50 allows 35, and inner = 3 creates
    // band[2].
    const std::vector<std::pair<const char*, double>> values{
        {"range", 50},           {"macro", 35},     {"inner", 3},
        {"band[2].b", 20},       {"band[2].a", 15}, {"band[2].n.count", 2},
        {"band[2].n[1].gain", 7}};
    for (const auto& [id, value] : values)
        Set(id, value);
    Set("live", 9);
    CSkinModelState state;
    model.CollectState(state);
    // An empty state resets the persistent values, and with inner at 0 the bands go as well.
    model.ApplyState(CSkinModelState(), false);
    EXPECT_EQ(Get("range") + Get("macro") + Get("inner") + Get("band.count"), 0);
    Set("live", 4);
    model.ApplyState(state, false);
    for (const auto& [id, value] : values)
        EXPECT_EQ(Get(id), value) << id;
    EXPECT_EQ(Get("live"), 4);
    // live is not part of the state and was changed to 4 after the state was taken. A band that
    // comes back takes that value through its connection, not the one saved with it.
    EXPECT_EQ(Get("band[2].c"), 4);
}

TEST_F(Collections, KeepTheirMaximumAgainstStatesAndLinks) {
    ModelFile larger;
    // This model sets no maximum, so its state holds a count that is too large for the other one.
    ASSERT_TRUE(larger.Load("<COLLECTION id='a' count='9' persistent='true'/>"));
    CSkinModelState state;
    larger.model.CollectState(state);

    ASSERT_TRUE(Load("<COLLECTION id='a' max_count='3' persistent='true'/><PARAM id='p'/>"
                     "<PARAM_LINK from='p' to='a.count' formula='1000*x' "
                     "trigger_condition='modify'/>"));
    Set("p", 1);
    // The link asks for 1000 * 1 items, and the collection stops at 3.
    EXPECT_EQ(Get("a.count"), 3);
    Set("p", 0);
    model.ApplyState(state, false);
    EXPECT_EQ(Get("a.count"), 3);
}

TEST_F(Collections, NestAndInheritTheRefreshTime) {
    ASSERT_TRUE(Load("<COLLECTION id='a' count='9' max_count='2' item_name='outer'>"
                     "<COLLECTION id='$outer$.b' min_count='1'><PARAM id='$item_id$.p'/>"
                     "<PARAM_ANIMATION id='$item_id$.move' param_id='$item_id$.p'/>"
                     "</COLLECTION></COLLECTION>",
                     "refresh_time_ms='7'"));
    // The outer count of 9 is cut to 2, so a[1] is the last, and min_count gives its inner
    // collection one item. The animation there names no refresh time and takes the model's.
    EXPECT_EQ(Get("a[1].b[0].move.refresh_time_ms"), 7);
    Set("a.count", 1);
    EXPECT_FALSE(Has("a[1].b[0].p") || Has("a[1].b"));
    EXPECT_TRUE(Has("a[0].b[0].p"));
}

TEST_F(Collections, WhatNamesAnItemsObjectLetsGoOfItInTime) {
    // Links, an animation and curves all refer to band[1].gain, which is removed while they live
    // on.
    ASSERT_TRUE(Load(kBands + "<PARAM id='p' max='10'/><CURVE id='k'/>"
                              "<PARAM_LINK from='p' to='band[1].gain'/>"
                              "<PARAM_MULTI_LINK from='band[1].gain' to='band[0].gain'/>"
                              "<PARAM_ANIMATION id='move' param_id='band[1].gain'/>"
                              "<CURVE_VALUE_PARAM id='at' curve_id='k' x_param_id='band[1].gain'/>"
                              "<CURVE_FROM_PARAM_OVER_TIME id='past' param_id='band[1].gain'/>"));
    Set("p", 4);
    EXPECT_EQ(Get("band[0].gain"), 4);
    Set("band.count", 1);
    invoker.RunAll();
    Set("p", 5);
    Set("move", 6);
    timers.Advance(100);
    // The 4 came from p by way of band[1].gain. With that gone, neither the 5 nor the animation
    // may reach band[0].gain.
    EXPECT_EQ(Get("band[0].gain"), 4);
    EXPECT_EQ(Get("at"), 0);
}

TEST_F(Collections, AnItemMayRemoveItself) {
    ASSERT_TRUE(Load("<COLLECTION id='a' count='1'><PARAM id='$item_id$.keep' default='1'/>"
                     "<PARAM_LINK from='$item_id$.keep' to='a.count'/></COLLECTION>"));
    // The link that carries this 0 to the count belongs to the very item that the new count
    // removes.
    Set("a[0].keep", 0);
    EXPECT_FALSE(Has("a[0].keep"));
    invoker.RunAll();
}

TEST_F(Collections, AnItemLeavesTheOwnersObjectOfTheSameName) {
    model.GetExposure().AddRequest("p");
    model.GetExposure().AddRequest("a.count");
    LoadLazily(
        "<PARAM id='p' default='1'/><COLLECTION id='a' count='1'><PARAM id='p'/></COLLECTION>");
    EXPECT_EQ(Faults(log),
              "E: 'p' : this object identifier already exists, use another identifier.");
    // Removing the item must not take along the model's own p, whose name it could not get.
    Set("a.count", 0);
    EXPECT_EQ(Get("p"), 1);
}

TEST_F(Collections, HugeCountsEndInAMessage) {
    CSkinCollection a("a", budget);
    Equip(a);
    bool isLimited = false;
    a.SetLimitHandler([&] { isLimited = true; });
    a.SetCount(2000000000);
    EXPECT_EQ(a.GetCount(), CSkinModelState::kMaxCollectionCount);
    EXPECT_TRUE(isLimited);

    // The file includes itself inside an item, so loading would never end without the limit on
    // items.
    const std::string endless = "<COLLECTION id='' count='1'><INCLUDE file='again'/></COLLECTION>";
    folder.Write("again", "<PART>" + endless + "</PART>");
    Load(endless);
    EXPECT_EQ(Faults(log), "E: : too many collection items.");
}

TEST(ItemBudget, IsSharedByAllItemsOfAModel) {
    const std::string item = "<PARAM id='$item_id$.p'/>";
    // Three ways to need too much: items that are large themselves, collections within items, and
    // many collections side by side.
    for (const std::string& body : {
             "<COLLECTION id='a' count='4000'>" + item + "<REPEAT count='3000'/></COLLECTION>",
             "<COLLECTION id='a' count='4000' item_name='outer'><PARAM id='$outer$.p'/>"
             "<COLLECTION id='$outer$.b' count='40'>" +
                 item + "</COLLECTION></COLLECTION>",
             "<COLLECTION id='a' count='9'>" + item +
                 "</COLLECTION><REPEAT count='1000'>"
                 "<COLLECTION id='c$index$' count='4000'/></REPEAT>",
         }) {
        SCOPED_TRACE(body);
        ModelFile file;
        // Leaves 10000 elements for the load, so that the limit is reached soon.
        const auto most = file.model.GetItemBudget().PayForItem(CItemBudget::kElements - 10000);
        file.Load(body);
        const std::string faults = Faults(file.log);
        EXPECT_TRUE(faults.ends_with(": too many collection items.")) << faults;
        EXPECT_EQ(faults.find('|'), std::string::npos) << faults;
        const int count = file.Get("a.count");
        // The count must match what was built: the last item is complete, and there is none after
        // it.
        EXPECT_TRUE(file.Has(("a[" + std::to_string(count - 1) + "].p").c_str()));
        EXPECT_FALSE(file.Has(("a[" + std::to_string(count) + "].p").c_str()));
        EXPECT_LT(count, 10);
    }
}

TEST_F(Collections, DeletedItemsGiveTheirBudgetBack) {
    ASSERT_TRUE(Load(kBands));
    const int left = model.GetItemBudget().GetElementsLeft();
    Set("band.count", 5);
    EXPECT_LT(model.GetItemBudget().GetElementsLeft(), left);
    Set("band.count", 2);
    // The elements are free again at once, before the invoker runs. Running it must not give them
    // back a second time.
    EXPECT_EQ(model.GetItemBudget().GetElementsLeft(), left);
    invoker.RunAll();
    EXPECT_EQ(model.GetItemBudget().GetElementsLeft(), left);
}

TEST_F(Collections, ItemsComeBackWithinATickButDoNotPileUpWithoutEnd) {
    ASSERT_TRUE(Load("<COLLECTION id='a'><SURFACE_FROM_CURVE_OVER_TIME id='$item_id$.past'"
                     " curve_id='c'/></COLLECTION><CURVE id='c'/>"));
    // Replaces all items without letting the invoker run in between, and tells how many came back.
    const auto refill = [&] {
        Set("a.count", 0);
        Set("a.count", 16);
        return Get("a.count");
    };
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(refill(), 16);
    for (int i = 0; i < 10; ++i)
        refill();
    // After thirteen refills without a run of the invoker there is no room for new items. Running
    // it makes room again.
    EXPECT_EQ(refill(), 0);
    invoker.RunAll();
    EXPECT_EQ(refill(), 16);
}
