#include "foundation/Core/events/TListener.h"
#include "gui/Layout/CTableLayoutCell.h"
#include "gui/Layout/WidgetLayoutCells.h"
#include "tests/gui/LightWindow.h"

#include <climits>
#include <functional>
#include <vector>

namespace Vantor::Layout {
namespace {

using Core::C2DPoint;
using Core::C2DRectangle;
using Core::C2DSize;
using enum ELayoutType;

/// A cell that wants a size and knows where it was put.
class CBox : public CGroupLayoutCell {
public:
    CBox(int width, int height) : CGroupLayoutCell(width, height, 0, 0, 0, Row) {
        SetAutoSize(false);
    }
    void Place(const C2DPoint& origin, const C2DPoint& position) override {
        origin_ = origin;
        ++placeCount;
        CGroupLayoutCell::Place(origin, position);
    }
    C2DRectangle GetFrame() const { return {origin_, GetSize()}; }

    ILayoutOptions* options = nullptr;
    int placeCount = 0;

private:
    C2DPoint origin_;
};

CBox& Add(IGroupLayoutCell& group, int width, int height, float flex = 0) {
    auto* box = new CBox(width, height);
    box->options = group.AddChild(box, CLayoutOptions(), true);
    box->options->SetFlex(flex);
    return *box;
}

void GiveSize(CBaseGroupLayoutCell& group, const C2DSize& size) {
    group.SetAutoSize(false);
    group.SetPreferredSize(size);
}

/// Counts an event, and may answer it as a skin's link would.
struct CWatcher {
    explicit CWatcher(Core::IEventProvider& event) { listener.ListenTo(&event); }
    void OnEvent() {
        ++count;
        if (reaction) reaction();
    }

    int count = 0;
    std::function<void()> reaction;
    Core::TListener<CWatcher> listener{this, &CWatcher::OnEvent};
};

TEST(GroupLayout, RowsAndColumnsMirrorEachOther) {
    for (const ELayoutType type : {Row, Column}) {
        const auto turn = [&](int a, int b) { return type == Row ? C2DSize(a, b) : C2DSize(b, a); };
        const auto frame = [&](int x, int y, int width, int height) {
            return C2DRectangle({turn(x, y).GetWidth(), turn(x, y).GetHeight()},
                                turn(width, height));
        };
        CGroupLayoutCell line(0, 0, turn(5, 1).GetWidth(), turn(5, 1).GetHeight(), 2, type);
        const auto add = [&](const C2DSize& size) -> CBox& {
            return Add(line, size.GetWidth(), size.GetHeight());
        };
        CBox& first = add(turn(10, 7));
        CBox& hidden = add(turn(50, 50));
        CBox& last = add(turn(20, 20));
        hidden.SetVisible(false);
        line.PlaceAt({});
        EXPECT_EQ(line.GetSize(), turn(42, 22));
        EXPECT_EQ(first.GetFrame(), frame(5, 7, 10, 7));
        EXPECT_EQ(last.GetFrame(), frame(17, 1, 20, 20));
        EXPECT_EQ(last.GetPosition(), frame(12, 0, 0, 0).GetOrigin());

        GiveSize(line, turn(100, 30));
        line.SetInternalAlign(EHAlign::Right, EVAlign::Bottom);
        first.options->SetHAlign(EHAlign::Right);
        first.options->SetVAlign(EVAlign::Bottom);
        line.Reposition();
        EXPECT_EQ(first.GetFrame(), frame(63, 22, 10, 7));
    }
}

TEST(GroupLayout, ARowContinuesBehindAChildWithAPosition) {
    CGroupLayoutCell row(0, 0, 5, 5, 2, Row);
    CBox& placed = Add(row, 10, 10);
    placed.options->SetHPosition(30);
    placed.options->SetVPosition(20);
    CBox& next = Add(row, 10, 10);
    row.SetOffset({1, 1});
    row.PlaceAt({100, 100});
    EXPECT_EQ(row.GetSize(), C2DSize(57, 35));
    EXPECT_EQ(placed.GetFrame(), C2DRectangle(131, 121, 10, 10));
    EXPECT_EQ(next.GetFrame().GetLeft(), 143);
}

TEST(GroupLayout, FlexSharesAddUpToTheSpareRoom) {
    const struct {
        int width;
        std::vector<int> widths;
    } cases[] = {{90, {30, 30, 30}}, {40, {13, 14, 13}}, {20, {7, 6, 7}}};
    for (const auto& [width, widths] : cases) {
        CGroupLayoutCell row(0, 0, 0, 0, 0, Row);
        const CBox* boxes[] = {&Add(row, 10, 10, 1), &Add(row, 10, 10, 1), &Add(row, 10, 10, 1)};
        GiveSize(row, {width, 10});
        row.PlaceAt({});
        row.Reposition();
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(boxes[i]->GetSize().GetWidth(), widths[i]) << width;
    }
}

TEST(GroupLayout, ARatioTakesItsPartBeforeTheRestIsShared) {
    for (const int ownWidth : {10, 50}) {
        CGroupLayoutCell row(0, 0, 5, 0, 0, Row);
        CBox& half = Add(row, ownWidth, 10);
        half.options->SetWidthRatio(0.5f);
        CBox& rest = Add(row, 10, 10, 1);
        GiveSize(row, {110, 10});
        row.SetLayoutEnabled(true);
        EXPECT_EQ(rest.GetFrame(), C2DRectangle(55, 0, 50, 10));
        half.SetPreferredSize({80, 10});
        EXPECT_EQ(half.GetFrame(), C2DRectangle(5, 0, 50, 10));
    }
}

TEST(GroupLayout, LayersGrowByTheirFlexAndStayThatWay) {
    CGroupLayoutCell stack(0, 0, 0, 0, 0, LayerStack);
    const CBox& full = Add(stack, 20, 20, 2);
    const CBox& half = Add(stack, 20, 20, 1);
    GiveSize(stack, {100, 100});
    for (int pass = 0; pass < 3; ++pass) {
        stack.Reposition();
        EXPECT_EQ(full.GetFrame(), C2DRectangle(0, 0, 100, 100));
        EXPECT_EQ(half.GetFrame(), C2DRectangle(20, 20, 60, 60));
    }
}

TEST(GroupLayout, RoomThatFlexCannotUseUpIsNotSharedOutAgain) {
    CGroupLayoutCell row(0, 0, 0, 0, 0, Row);
    const CBox& flexible = Add(row, 10, 10, 1);
    Add(row, 10, 10).options->SetHPosition(50);
    GiveSize(row, {100, 10});
    for (int pass = 0; pass < 3; ++pass) {
        row.Reposition();
        EXPECT_EQ(flexible.GetSize().GetWidth(), 50);
    }
}

TEST(GroupLayout, WhatAListenerChangesIsAnnouncedToo) {
    CGroupLayoutCell row(0, 0, 0, 0, 0, Row);
    const CBox& first = Add(row, 10, 10);
    CBox& leader = Add(row, 10, 10);
    CBox& follower = Add(row, 10, 10);
    GiveSize(row, {100, 10});
    row.SetInternalHAlign(EHAlign::Right);
    row.SetLayoutEnabled(true);
    CWatcher resizes(leader.GetSizeChangedEvent());
    resizes.reaction = [&] { follower.SetFixedWidth(leader.GetSize()); };
    CWatcher moves(first.GetPositionChangedEvent());
    C2DPoint announced;
    moves.reaction = [&] { announced = first.GetPosition(); };

    leader.SetPreferredSize({30, 10});
    EXPECT_EQ(announced, C2DPoint(30, 0));
}

TEST(GroupLayout, AChangeClimbsAsFarAsSizesChangeAndIsAnnouncedOnce) {
    CGroupLayoutCell root(0, 0, 0, 0, 0, Row);
    CBox& left = Add(root, 30, 30);
    CBox& inner = Add(left, 10, 10);
    CBox& right = Add(root, 10, 10, 1);
    root.SetLayoutEnabled(true);
    const CWatcher moves(right.GetPositionChangedEvent());
    const CWatcher resizes(root.GetSizeChangedEvent());

    right.placeCount = 0;
    inner.SetFixedWidth({20, 0});
    EXPECT_EQ(inner.GetSize(), C2DSize(20, 10));
    EXPECT_EQ(right.placeCount, 0);

    left.SetVisible(false);
    EXPECT_FALSE(inner.IsShown());
    EXPECT_EQ(right.GetFrame(), C2DRectangle(0, 0, 10, 10));
    EXPECT_EQ(moves.count, 1);
    EXPECT_EQ(resizes.count, 1);
}

TEST(GroupLayout, ChildrenGoWhereTheyAreToldAndLeaveNoLinksBehind) {
    CBox survivor(10, 10);
    {
        CGroupLayoutCell row(0, 0, 0, 0, 0, Row);
        row.AddChild(&survivor, CLayoutOptions(), false);
        row.SetInsertAfter(nullptr);
        Add(row, 1, 10);
        CBox& second = Add(row, 2, 10);
        EXPECT_EQ(row.GetInsertAfter(), &second);
        {
            CBox shortLived(100, 10);
            row.AddChild(&shortLived, CLayoutOptions(), false);
        }
        row.SetLayoutEnabled(true);
        EXPECT_EQ(second.GetFrame().GetLeft(), 1);
        EXPECT_EQ(survivor.GetFrame().GetLeft(), 3);

        row.RemoveChild(&survivor, true);
        EXPECT_FALSE(survivor.HasParent());
        survivor.SetPreferredSize({20, 20});
        row.AddChild(&survivor, CLayoutOptions(), false);
    }
    EXPECT_FALSE(survivor.HasParent());
    survivor.SetPreferredSize({30, 30});
}

TEST(GroupLayout, AbsurdNumbersOverflowNothing) {
    CGroupLayoutCell row(0, 0, INT_MAX, INT_MIN, INT_MAX, Row);
    Add(row, INT_MAX, INT_MAX, 1e38f).options->SetHPosition(INT_MAX);
    Add(row, INT_MIN, 1, -1e38f).options->SetHeightRatio(1e30f);
    row.SetOffset({INT_MAX, INT_MIN});
    row.SetLayoutEnabled(true);
    row.SetReflow(true);
    row.SetLayoutType(LayerStack);
    EXPECT_GT(row.GetSize().GetWidth(), 0);
}

TEST(Reflow, ARowWrapsAndEachLineSharesItsOwnRoom) {
    CGroupLayoutCell row(100, 0, 0, 4, 10, Row);
    row.SetAutoWidth(false);
    row.SetReflow(true);
    std::vector<CBox*> boxes;
    for (int i = 0; i < 5; ++i)
        boxes.push_back(&Add(row, 30, 10, i == 3));
    row.PlaceAt({});
    EXPECT_EQ(row.GetSize(), C2DSize(100, 46));
    EXPECT_EQ(boxes[1]->GetFrame(), C2DRectangle(40, 4, 30, 10));
    EXPECT_EQ(boxes[3]->GetFrame(), C2DRectangle(40, 18, 60, 10));
    EXPECT_EQ(boxes[4]->GetFrame(), C2DRectangle(0, 32, 30, 10));
}

TEST(Reflow, AColumnWrapsToTheSide) {
    CGroupLayoutCell column(0, 25, 3, 0, 0, Column);
    column.SetAutoHeight(false);
    column.SetReflow(true);
    Add(column, 10, 40);
    const CBox& second = Add(column, 10, 10);
    column.PlaceAt({});
    EXPECT_EQ(column.GetSize(), C2DSize(29, 25));
    EXPECT_EQ(second.GetFrame(), C2DRectangle(16, 0, 10, 10));
}

TEST(TableLayout, CellsLineUpInColumns) {
    CTableLayoutCell table(0, 0, 0, 0, 5, 1);
    CBox stray(1, 1);
    EXPECT_EQ(table.AddChild(&stray, CLayoutOptions(), false), nullptr);
    ITableLayoutRow* top = table.AddRow();
    CBox& first = Add(table, 10, 10);
    CBox& second = Add(table, 40, 10);
    table.AddRow({.height = 20});
    Add(table, 30, 10);
    CBox& last = Add(table, 20, 30);
    table.SetLayoutEnabled(true);
    EXPECT_EQ(table.GetSize(), C2DSize(75, 31));
    EXPECT_EQ(last.GetFrame(), C2DRectangle(45, 6, 20, 30));
    EXPECT_EQ(last.GetPosition(), C2DPoint(45, -5));

    first.SetVisible(false);
    EXPECT_EQ(second.GetFrame().GetLeft(), 0);
    table.SetInsertAfter(&first);
    EXPECT_EQ(table.GetCurrentRow(), top);
    table.AddChild(&stray, CLayoutOptions(), false);
    EXPECT_EQ(second.GetFrame().GetLeft(), 35);
    top->Remove();
    EXPECT_FALSE(stray.HasParent());
    EXPECT_EQ(table.GetSize(), C2DSize(55, 20));
}

TEST(TableLayout, RatiosAndFlexShareTheTable) {
    CTableLayoutCell table(0, 0, 0, 5, 0, 0);
    table.AddRow({.heightRatio = 0.5f});
    CBox& full = Add(table, 40, 10, 2);
    full.options->SetHeightRatio(1);
    table.AddRow({.flex = 1});
    CBox& half = Add(table, 10, 10, 1);
    half.options->SetHeightRatio(1);
    GiveSize(table, {100, 110});
    table.PlaceAt({});
    EXPECT_EQ(full.GetFrame(), C2DRectangle(0, 5, 100, 50));
    EXPECT_EQ(half.GetFrame(), C2DRectangle(25, 55, 50, 50));
}

TEST(TableLayout, RowsGoBehindTheCurrentOne) {
    CTableLayoutCell table(0, 0, 0, 0, 0, 0);
    ITableLayoutRow* second = table.AddRow();
    Add(table, 10, 10);
    table.AddRow();
    const CBox& last = Add(table, 10, 10);
    table.SetCurrentRow(nullptr);
    table.AddRow();
    const CBox& first = Add(table, 10, 10);
    table.SetCurrentRow(second);
    table.AddRow();
    const CBox& third = Add(table, 10, 10);
    table.PlaceAt({});
    EXPECT_EQ(first.GetFrame().GetTop(), 0);
    EXPECT_EQ(third.GetFrame().GetTop(), 20);
    EXPECT_EQ(last.GetFrame().GetTop(), 30);
}

TEST(TableLayout, AnotherPassChangesNothing) {
    CTableLayoutCell table(0, 0, 0, 0, 0, 0);
    table.AddRow();
    Add(table, 10, 10);
    CBox& tall = Add(table, 10, 10);
    tall.options->SetHeightRatio(2);
    for (int pass = 0; pass < 3; ++pass) {
        table.Reposition();
        EXPECT_EQ(tall.GetSize().GetHeight(), 20);
    }
}

TEST(TableLayout, AListenerMayRemoveTheRowOfItsCell) {
    CBox cell(10, 10);
    CTableLayoutCell table(0, 0, 0, 0, 0, 0);
    ITableLayoutRow* row = table.AddRow();
    table.AddChild(&cell, CLayoutOptions(), false);
    table.AddRow();
    const CBox& last = Add(table, 10, 10);
    table.SetLayoutEnabled(true);
    CWatcher resizes(cell.GetSizeChangedEvent());
    resizes.reaction = [&] { row->Remove(); };

    cell.SetPreferredSize({20, 20});
    EXPECT_FALSE(cell.HasParent());
    EXPECT_EQ(last.GetFrame(), C2DRectangle(0, 0, 10, 10));
}

using WidgetLayout = GUI::LightWindowTest;
using CPlate = GUI::TLightWidget<Graphics::CColorDrawer>;

TEST_F(WidgetLayout, LightWidgetsFollowTheirCells) {
    CPlate outer(Graphics::CColor(), true);
    CPlate inner(Graphics::CColor(), true);
    CGroupLayoutCell root(0, 0, 10, 10, 0, Row);
    auto* outerCell = new GUI::CLightWidgetLayoutCell(&outer, 4, 4);
    auto* innerCell = new GUI::CLightWidgetLayoutCell(&inner);
    inner.SetSize({30, 20});
    innerCell->SetOffset({1, 0}); // must not cost the widget its size
    outerCell->SetAutoSize(true);
    root.AddChild(outerCell, CLayoutOptions(), true);
    outerCell->AddChild(innerCell, CLayoutOptions(), true);
    root.SetLayoutEnabled(true);
    EXPECT_EQ(C2DRectangle(outer.GetPosition(), outer.GetSize()), C2DRectangle(10, 10, 38, 28));
    EXPECT_EQ(inner.GetPosition(), C2DPoint(5, 4));

    innerCell->SetWidgetVisible(false);
    EXPECT_FALSE(inner.IsVisible());
    outerCell->SetVisible(false);
    innerCell->SetWidgetVisible(true);
    EXPECT_FALSE(inner.IsVisible());
    outerCell->SetVisible(true);
    EXPECT_TRUE(inner.IsVisible());
}

TEST_F(WidgetLayout, AWidgetThatStartsHiddenInATableKeepsItsSize) {
    CPlate plate(Graphics::CColor(), true);
    plate.SetSize({30, 20});
    GUI::CLightWidgetLayoutCell cell(&plate);
    cell.SetVisible(false);
    CTableLayoutCell table(0, 0, 0, 0, 0, 0);
    table.AddRow();
    table.AddChild(&cell, CLayoutOptions(), false);
    table.SetLayoutEnabled(true);
    cell.SetVisible(true);
    EXPECT_EQ(plate.GetSize(), C2DSize(30, 20));
}

TEST_F(WidgetLayout, AnAbsurdlyLargeWidgetIsShownAndClicked) {
    CPlate plate(Graphics::CColor(255, 0, 0), true);
    plate.SetSize({INT_MAX, INT_MAX});
    Show(plate);
    GUI::CLightWidgetLayoutCell cell(&plate);
    cell.PlaceAt({10, 10});
    EXPECT_EQ(GUI::User::PixelAt(host, {20, 20}), 0xFF0000u);
    plate.SetOpacity(0.5f); // no bitmap is that large
    GUI::User::Click(host, {20, 20});
    EXPECT_TRUE(plate.HasFocus());
}

TEST_F(WidgetLayout, ANativeWidgetWrapsItsContentWithItsBorder) {
    struct CFramed : GUI::CCustomWidget {
        C2DSize GetClientSize() const override {
            return {GetSize().GetWidth() - 10, GetSize().GetHeight() - 25};
        }
        C2DRectangle GetClientRect() const override { return {{4, 20}, GetClientSize()}; }
    } framed;
    Place(framed, {0, 0, 200, 100});
    GUI::CWidgetLayoutCell cell(&framed, 1, 1);
    cell.SetAutoSize(true);
    const CBox& box = Add(cell, 30, 30);
    for (int pass = 0; pass < 2; ++pass) {
        cell.PlaceAt({7, 8});
        EXPECT_EQ(C2DRectangle(framed.GetPosition(), framed.GetSize()), C2DRectangle(7, 8, 42, 57));
        EXPECT_EQ(box.GetFrame(), C2DRectangle(5, 21, 30, 30));
    }
}

} // namespace
} // namespace Vantor::Layout
