/*
 * Changes the counts of collections in a loaded skin and checks that boxes, rows and cells appear,
 * vanish and keep the order of the XML. Each test loads a skin, requests the counts it will
 * change, sets them through Param and compares Look before and after. Other tests remove items at
 * awkward moments: during a press, during the load, or while a cell shares a row with what goes.
 */
#include "SkinEngine/model/collections/CItemBudget.h"
#include "tests/SkinEngine/ui/BoxesTest.h"

namespace Vantor::AppEngine {
namespace {

using platform::testing::TurnFor;

using SkinItems = BoxesTest;

TEST_F(SkinItems, CollectionsGrowAndShrinkWhileShown) {
    for (const std::string& mode : kModes) {
        SCOPED_TRACE(mode);
        // The BOX in the collection has no colour of its own and inherits green from the ROW. The
        // FOREACH adds one table row for each item of the same collection, so a count of 2 gives
        // "rggb" above two rows of "rb".
        ASSERT_TRUE(
            Load("<SKIN " + mode + "><ROW text_color='#00FF00'>" + kRed +
                     "<COLLECTION id='c' count='1'><BOX/></COLLECTION>" + kBlue +
                     "</ROW><TABLE h_align='left'><FOREACH id='f' collection_id='c'><TABLE_ROW>" +
                     kRed + kBlue + "</TABLE_ROW></FOREACH></TABLE></SKIN>",
                 {"c.count", "f"}));
        EXPECT_EQ(Look(), "rgb/rb.");
        Param("c.count").SetValue(2);
        EXPECT_EQ(Look(), "rggb/rb../rb..");
        Param("c.count").SetValue(0);
        EXPECT_EQ(Look().substr(0, 2), "rb");
        // The count rises again only after the run loop has turned, so work left over from the
        // removal meets the new item.
        TurnFor(0.1);
        Param("c.count").SetValue(1);
        EXPECT_EQ(Look(), "rgb/rb.");
    }
}

TEST_F(SkinItems, ASkinGetsFewerThanAModelFile) {
    ASSERT_TRUE(LoadBody("<COLLECTION id='c'><BOX/></COLLECTION>", {"c.count"}));
    CItemBudget& budget = skin.GetSkinUI().GetSkinModel().GetItemBudget();
    // Nearly the whole budget is spent beforehand, and a thousandth is left. Asking for 100 items
    // must then give a few, from 1 to 5, and the count must report what was really made.
    const auto allButAThousandth = budget.PayForItem(CItemBudget::kElements / 1000 * 999);
    Param("c.count").SetValue(100);
    EXPECT_GT(Param("c.count").GetValue(), 0);
    EXPECT_LE(Param("c.count").GetValue(), 5);
}

TEST_F(SkinItems, AnItemMayRemoveItselfAndWhatOthersAreBoundTo) {
    // Pressing the first box sets its parameter to 1, and the link turns that into a count of
    // 1-1=0. The box thus removes its own item while it is pressed, together with the parameter
    // that the red box is bound to.
    ASSERT_TRUE(LoadBody(R"(
        <COLLECTION id="c" count="1">
            <PARAM id="$item_id$.gone" min="0" max="1" default="0"/>
            <BOX param_id="$item_id$.gone"/>
            <PARAM_LINK from="$item_id$.gone" to="c.count" formula="1-x"/>
        </COLLECTION>
        <BOX param_id="c[0].gone" text_color="#FF0000"/>)"));
    EXPECT_EQ(Look(), "./r");
    User::Press(skin, {5, 5});
    EXPECT_FALSE(skin.GetSkinUI().IsCaptured());
    TurnFor(1);
    // The release arrives when the pressed box has gone. The red box has moved up into its place,
    // and the last click reaches it without a parameter behind it.
    User::Release(skin, {5, 5});
    EXPECT_EQ(Look(), "r");
    User::Click(skin, {6, 6});
}

TEST_F(SkinItems, CollectionsThatFollowOrHoldEachOtherKeepTheOrderOfTheFile) {
    ASSERT_TRUE(LoadBody("<ROW><COLLECTION id='a' count='1'>" + kRed +
                             "<COLLECTION id='$item_id$.in' item_name='inner' count='1'>" + kGreen +
                             "</COLLECTION></COLLECTION><COLLECTION id='b' count='1'>" + kBlue +
                             "</COLLECTION></ROW>",
                         {"*"}));
    EXPECT_EQ(Look(), "rgb");
    // With a[0].in at 2 and a second outer item, whose inner count starts at 1, the look is "rgg",
    // "rg", "b". Emptying a[1].in and adding a third item gives "rgg", "r", "rg", "b". New items
    // must land before b although b was made earlier.
    Param("a[0].in.count").SetValue(2);
    Param("a.count").SetValue(2);
    EXPECT_EQ(Look(), "rggrgb");
    Param("a[1].in.count").SetValue(0);
    Param("a.count").SetValue(3);
    EXPECT_EQ(Look(), "rggrrgb");
}

TEST_F(SkinItems, RowsKeepTheOrderOfTheFile) {
    const auto row = [](const std::string& box) { return "<TABLE_ROW>" + box + "</TABLE_ROW>"; };
    ASSERT_TRUE(LoadBody("<TABLE><COLLECTION id='a' count='1'>" + row(kRed) +
                             "<COLLECTION id='$item_id$.in' item_name='inner' count='1'>" +
                             row(kGreen) +
                             "</COLLECTION></COLLECTION><COLLECTION id='b' count='1'>" +
                             row(kRed + kBlue) + "</COLLECTION>" + row(kBlue) + "</TABLE>",
                         {"*"}));
    EXPECT_EQ(Look(), "r./g./rb/b.");
    // Without b no row has two cells, so the table narrows to one column and the dots vanish.
    Param("b.count").SetValue(0);
    Param("a[0].in.count").SetValue(2);
    Param("a.count").SetValue(2);
    EXPECT_EQ(Look(), "r/g/g/r/g/b");
    Param("a[1].in.count").SetValue(0);
    Param("a.count").SetValue(3);
    EXPECT_EQ(Look(), "r/g/g/r/r/g/b");
}

TEST_F(SkinItems, TheCellsOfARowKeepTheOrderOfTheFileAndNoRoomForMore) {
    ASSERT_TRUE(LoadBody("<TABLE spacing='10'><TABLE_ROW><COLLECTION id='a' count='1'>" + kRed +
                             "</COLLECTION><COLLECTION id='b' count='1'>" + kGreen +
                             "</COLLECTION>" + kBlue + "</TABLE_ROW></TABLE>",
                         {"*"}));
    // The gaps of ten pixels read as dots. A column kept in reserve for further items would show
    // as an additional gap.
    EXPECT_EQ(Look(), "r.g.b");
    Param("a.count").SetValue(2);
    EXPECT_EQ(Look(), "r.r.g.b");
}

TEST_F(SkinItems, ItemsThatGoDuringTheLoadGetNoViews) {
    // The link sets the count from 3 to 1 while the skin is still loading. With light_mode off the
    // boxes get native views, so counting the subviews also finds one left behind by a removed
    // item that Look would not show.
    ASSERT_TRUE(Load("<SKIN light_mode='false' layout_type='row'><COLLECTION id='c' count='3'>" +
                     kRed + R"(<TOOLTIP text="tip"/><PARAM id="$item_id$.one" default="1"/>
                     <PARAM_LINK from="$item_id$.one" to="c.count"/></COLLECTION></SKIN>)"));
    EXPECT_EQ(Look(), "r");
    EXPECT_EQ(static_cast<NSView*>(skin.GetNativeHandle())->Subviews().size(), 1u);
}

TEST_F(SkinItems, ACellOutlivesTheRowThatItShares) {
    ASSERT_TRUE(LoadBody(R"(
        <TABLE><COLLECTION id="c" count="2">
            <BOX id="$item_id$.box"/>
            <COLLECTION id="$item_id$.rows" item_name="row" count="1"><TABLE_ROW/></COLLECTION>
        </COLLECTION></TABLE>)",
                         {"*"}));
    // Removing the inner row of the first item must leave the second item's box usable. Its flex
    // can still be set without failing, though it reads 0 afterwards.
    Param("c[0].rows.count").SetValue(0);
    Param("c[1].box.flex").SetValue(1);
    EXPECT_EQ(Value("c[1].box.flex"), 0);
}

} // namespace
} // namespace Vantor::AppEngine
