/*
 * Lays out children in a row, a column or a stack, in two phases. Measuring derives the natural
 * size from the visible children; placing sizes them by ratios and flex, then gives them their
 * points. A change to the list of children leads to Relayout, which either passes the matter to
 * the parent or places the group again. Place hands the group's corner to PlaceChildren, which
 * measures anew after a step that changed sizes.
 */
#include "gui/Layout/CGroupLayoutCell.h"

#include <algorithm>
#include <utility>

namespace Vantor::Layout {

using Core::C2DPoint;
using Core::C2DSize;
using enum EAxis;

// The children

ILayoutOptions* CGroupLayoutCell::AddChild(ILayoutCell* child, const CLayoutOptions& options,
                                           bool isOwned) {
    if (!child) return nullptr;
    CLayoutOptions& stored = children_.Add(*child, options, isOwned);
    Relayout();
    return &stored;
}

void CGroupLayoutCell::RemoveChild(ILayoutCell* child, bool destroy) {
    if (children_.Remove(child, destroy)) Relayout();
}

void CGroupLayoutCell::ForgetChild(const ILayoutCell* child) {
    // CLayoutCell's destructor calls this, so the child must not be destroyed again, and no pass
    // starts here: the group is only marked dirty for a later one.
    if (children_.Remove(child, false)) SetDirty(true);
}

void CGroupLayoutCell::RemoveAllChildren() {
    children_.ForEach([](const CChildCell& child) { child.cell.RemoveAllChildren(); });
    children_.Clear();
    Relayout();
}

void CGroupLayoutCell::SetLayoutEnabled(bool isEnabled) {
    // Children go first: while the group is still off, a child that changes its size on switching
    // on merely marks it dirty, and the base then makes one pass for them all.
    children_.ForEach([=](const CChildCell& child) { child.cell.SetLayoutEnabled(isEnabled); });
    CBaseGroupLayoutCell::SetLayoutEnabled(isEnabled);
}

// A child's listener may start another pass while the group is switching on. That pass is told that
// the group was on already, or it would leave the children before that child switched off.
bool CGroupLayoutCell::EnableNotifications(bool isEnabled) {
    const bool wasSwitchingOn = std::exchange(isSwitchingOn_, isEnabled);
    children_.ForEach([=](const CChildCell& child) { child.cell.EnableNotifications(isEnabled); });
    isSwitchingOn_ = false;
    // In a pass started from such a listener the base still counts as off and answers false.
    // wasSwitchingOn turns that into true, so the pass ends by switching everything on again.
    return CBaseGroupLayoutCell::EnableNotifications(isEnabled) || wasSwitchingOn;
}

// Measuring

void CGroupLayoutCell::ComputeMinimumSize(EMeasure measure) {
    if (IsLine())
        SetNaturalSize(reflows_ ? MeasureWrappedLines(measure) : MeasureLine(measure));
    else if (type_ == ELayoutType::LayerStack)
        SetNaturalSize(MeasureStack(measure));
}

Length CGroupLayoutCell::GetRoomAcross(const CChildCell& child, const C2DSize& size,
                                       EAxis axis) const {
    // A position replaces the margin in front of the child; the one behind stays. With a margin of
    // 5, a side of 20 takes 30, or 37 at position 12.
    const Length before = child.options.GetPosition(axis).value_or(GetMargin(axis));
    return before + Along(axis, size) + GetMargin(axis);
}

// Margin 5, spacing 3 and sides of 10 and 20 move the end to 15, then 38, and the last margin
// makes 43. A position restarts the end there and later children follow on. PlaceLine advances by
// the same rule, so change both together.
C2DSize CGroupLayoutCell::MeasureLine(EMeasure measure) const {
    const EAxis axis = GetAxis();
    Length end = GetMargin(axis);
    Length gap = 0;
    Length thickness = 0;
    children_.ForEachVisible([&](const CChildCell& child) {
        const C2DSize size = child.Measure(measure);
        const std::optional<Length> position = child.options.GetPosition(axis);
        end = position.value_or(end + gap) + Along(axis, size);
        gap = spacing_;
        thickness = std::max(thickness, GetRoomAcross(child, size, Across(axis)));
    });
    return MakePair<C2DSize>(axis, end + GetMargin(axis), thickness);
}

C2DSize CGroupLayoutCell::MeasureStack(EMeasure measure) const {
    Length width = 0;
    Length height = 0;
    children_.ForEachVisible([&](const CChildCell& child) {
        const C2DSize size = child.Measure(measure);
        width = std::max(width, GetRoomAcross(child, size, Horizontal));
        height = std::max(height, GetRoomAcross(child, size, Vertical));
    });
    return MakePair<C2DSize>(Horizontal, width, height);
}

// Sizing the children

// What flexible children gain does not always use up the spare room. If they kept it, they would
// grow with every pass.
bool CGroupLayoutCell::TakeBackFlex() {
    bool hasChanged = false;
    children_.ForEachVisible([&](const CChildCell& child) {
        if (child.options.GetFlex() == 0) return;
        const C2DSize flexed = child.cell.GetSize();
        child.cell.ApplySize();
        hasChanged |= child.cell.GetSize() != flexed;
    });
    return hasChanged;
}

bool CGroupLayoutCell::ApplyRatios() {
    bool hasRatios = false;
    children_.ForEachVisible([&](const CChildCell& child) {
        // Unlike ||, |= does not short-circuit, so later children are sized even when hasRatios is
        // already true.
        hasRatios |= child.ApplyRatios(GetInnerSide(Horizontal), GetInnerSide(Vertical));
    });
    return hasRatios;
}

// Adds the shares to the sides the children have now, so TakeBackFlex must have run earlier in the
// same pass.
bool CGroupLayoutCell::FlexLine() {
    const EAxis axis = GetAxis();
    float total = 0;
    children_.ForEachVisible([&](const CChildCell& child) { total += child.options.GetFlex(); });
    CFlexShares shares(GetSpareRoom(axis), total);
    bool hasChanged = false;
    children_.ForEachVisible([&](const CChildCell& child) {
        if (child.options.GetFlex() == 0) return;
        const Length side = child.GetSide(axis) + shares.Take(child.options.GetFlex());
        hasChanged |= child.Resize(WithSide(child.cell.GetSize(), axis, side));
    });
    return hasChanged;
}

// The most flexible child fills the inner side, the others make up part of what they lack. With an
// inner side of 100, a child of 40 with half the largest flex lacks 60 and grows by 30 to 70.
bool CGroupLayoutCell::FlexStack() {
    float largest = 0;
    children_.ForEachVisible(
        [&](const CChildCell& child) { largest = std::max(largest, child.options.GetFlex()); });
    if (largest == 0) return false;
    bool hasChanged = false;
    children_.ForEachVisible([&](const CChildCell& child) {
        const auto grow = [&](EAxis axis) {
            const auto lack = static_cast<float>(GetInnerSide(axis) - child.GetSide(axis));
            return child.GetSide(axis) + RoundToPixels(lack * (child.options.GetFlex() / largest));
        };
        hasChanged |= child.Resize(MakePair<C2DSize>(Horizontal, grow(Horizontal), grow(Vertical)));
    });
    return hasChanged;
}

// Placing

void CGroupLayoutCell::Place(const C2DPoint& origin, const C2DPoint& position) {
    PlaceChildren(RecordPlace(origin, position));
}

void CGroupLayoutCell::PlaceChildren(const C2DPoint& corner) {
    children_.HoldNotifications();
    const bool wasFlexed = TakeBackFlex();
    // ApplyRatios stands on the left because || would otherwise skip it whenever flex was taken
    // back. AsTheyAre makes the sizes just given count, before flex is shared out.
    if (ApplyRatios() || wasFlexed) ComputeMinimumSize(EMeasure::AsTheyAre);
    if (type_ == ELayoutType::LayerStack) {
        if (FlexStack()) ComputeMinimumSize(EMeasure::AsTheyAre);
        PlaceStack(corner);
    } else if (IsLine() && reflows_) {
        PlaceWrappedLines(corner);
    } else if (IsLine()) {
        if (FlexLine()) ComputeMinimumSize(EMeasure::AsTheyAre);
        PlaceLine(corner);
    }
    children_.ResumeNotifications();
}

// A position wins over the alignment and counts from the corner, without the margin: corner 100
// and position 12 give 112. Otherwise Align gets the room that the child leaves in the group.
Length CGroupLayoutCell::AlignChild(const CChildCell& child, EAxis axis,
                                    const C2DPoint& corner) const {
    if (const auto position = child.options.GetPosition(axis))
        return Along(axis, corner) + *position;
    return Align(child.options.GetAlign(axis), Along(axis, corner),
                 Along(axis, GetSize()) - child.GetSide(axis), GetMargin(axis));
}

void CGroupLayoutCell::PlaceChild(const CChildCell& child, const C2DPoint& point,
                                  const C2DPoint& corner) const {
    // The child's position counts from inside the margin: with corner 100 and margin 5, point 112
    // becomes position 7.
    child.cell.Place(point, Shift(point, -GetMargin(Horizontal) - corner.GetX(),
                                  -GetMargin(Vertical) - corner.GetY()));
}

void CGroupLayoutCell::PlaceLine(const C2DPoint& corner) const {
    const EAxis axis = GetAxis();
    Length next = GetContentStart(axis, corner);
    children_.PlaceEach([&](const CChildCell& child) {
        const Length start =
            child.options.GetPosition(axis) ? AlignChild(child, axis, corner) : next;
        next = start + child.GetSide(axis) + spacing_;
        PlaceChild(child, MakePair<C2DPoint>(axis, start, AlignChild(child, Across(axis), corner)),
                   corner);
    });
}

void CGroupLayoutCell::PlaceStack(const C2DPoint& corner) const {
    children_.ForEach([&](const CChildCell& child) {
        const auto point = MakePair<C2DPoint>(Horizontal, AlignChild(child, Horizontal, corner),
                                              AlignChild(child, Vertical, corner));
        PlaceChild(child, point, corner);
    });
}

} // namespace Vantor::Layout
