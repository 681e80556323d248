// The part of CGroupLayoutCell that wraps a row or a column onto several lines. The margin across
// the lines is also the gap between them.

#include "gui/Layout/CGroupLayoutCell.h"

#include <algorithm>
#include <vector>

namespace Vantor::Layout {

using Core::C2DPoint;
using Core::C2DSize;

// Fills lines greedily without building them: a child that would pass the room starts a new line.
// With room 100, spacing 10 and three children 40 long, the second ends at 90, and the third would
// end at 140 and wraps. Without visible children only the margins remain.
C2DSize CGroupLayoutCell::MeasureWrappedLines(EMeasure measure) const {
    const EAxis axis = GetAxis();
    const EAxis across = Across(axis);
    // A side that is automatic or fixed is measured at its present size; otherwise the group is
    // going to have its preferred size, so the lines must break by that.
    const bool keepsSide = IsAutomatic(axis) || Choose(axis, IsWidthFixed(), IsHeightFixed());
    const Length room =
        Along(axis, keepsSide ? GetSize() : GetPreferredSize()) - 2 * GetMargin(axis);

    Length longest = 0; // these two of the lines that are full
    Length thickness = 0;
    Length lineLength = 0;
    Length lineThickness = 0;
    bool isEmpty = true;
    children_.ForEachVisible([&](const CChildCell& child) {
        const C2DSize size = child.Measure(measure);
        // The very first child stays on its line however long it is, so no empty line is counted.
        if (!isEmpty && lineLength + Along(axis, size) > room) {
            longest = std::max(longest, lineLength);
            thickness += lineThickness + GetMargin(across);
            lineLength = lineThickness = 0;
        }
        isEmpty = false;
        const std::optional<Length> position = child.options.GetPosition(axis);
        // A position replaces the length so far: position 30, side 20 and spacing 5 make 55,
        // wherever the line had got to.
        lineLength = position.value_or(lineLength) + Along(axis, size) + spacing_;
        const bool isPositioned = child.options.GetPosition(across).has_value();
        lineThickness = std::max(lineThickness, isPositioned ? GetRoomAcross(child, size, across)
                                                             : Along(across, size));
    });
    if (!isEmpty) lineLength -= spacing_;
    return MakePair<C2DSize>(axis, std::max(longest, lineLength) + 2 * GetMargin(axis),
                             thickness + lineThickness + 2 * GetMargin(across));
}

// The line is as long as the group's inside, so that alignment and flex have the full length to
// work with, and only its thickness follows the children. It has no margins, since the group
// around the lines has them.
CGroupLayoutCell* CGroupLayoutCell::AddWrappedLine(CGroupLayoutCell& lines) const {
    const EAxis axis = GetAxis();
    auto* line =
        new CGroupLayoutCell(MakePair<C2DSize>(axis, GetInnerSide(axis), 0), 0, 0, spacing_, type_);
    lines.AddChild(line, CLayoutOptions(), true);
    line->SetInternalAlign(GetInternalHAlign(), GetInternalVAlign());
    line->SetAutoWidth(axis != EAxis::Horizontal);
    line->SetAutoHeight(axis != EAxis::Vertical);
    return line;
}

// The lines are plain groups, with an empty cell for each child: so alignments, positions, ratios
// and flex mean in a line what they mean anywhere.
void CGroupLayoutCell::PlaceWrappedLines(const C2DPoint& corner) const {
    struct CSeat {
        ILayoutCell& child;
        const ILayoutCell& line;
        const ILayoutCell& placeholder;
    };

    const EAxis axis = GetAxis();
    CGroupLayoutCell lines(GetSize(), GetHMargin(), GetVMargin(), GetMargin(Across(axis)),
                           Choose(axis, ELayoutType::Column, ELayoutType::Row));
    lines.SetAutoSize(false);
    lines.SetInternalAlign(GetInternalHAlign(), GetInternalVAlign());

    std::vector<CSeat> seats;
    CGroupLayoutCell* line = nullptr;
    Length lineLength = 0;
    children_.PlaceEach([&](const CChildCell& child) {
        // Must break by the same sum as MeasureWrappedLines, or the group would be measured for
        // other lines than it gets.
        if (!line || lineLength + child.GetSide(axis) > GetInnerSide(axis)) {
            line = AddWrappedLine(lines);
            lineLength = 0;
        }
        auto* placeholder = new CGroupLayoutCell(child.cell.GetSize(), 0, 0, 0, type_);
        line->AddChild(placeholder, child.options, true);
        // An empty group that sized itself by its content would shrink to nothing.
        placeholder->SetAutoSize(false);
        seats.push_back({child.cell, *line, *placeholder});
        const std::optional<Length> position = child.options.GetPosition(axis);
        lineLength = position.value_or(lineLength) + child.GetSide(axis) + spacing_;
    });
    lines.Reposition();

    const C2DPoint inner = Shift(corner, GetHMargin(), GetVMargin());
    for (const CSeat& seat : seats) {
        // Line and placeholder each report a place within their parent, so the sum counts from
        // within this group's margins. A line at (0, 30) and a placeholder at (45, 0) give (45,
        // 30).
        const C2DPoint position = seat.line.GetPosition() +=
            Core::C2DVector(seat.placeholder.GetPosition());
        // Flex or a ratio may have changed the size. It is set before Place, because a widget's
        // cell passes its size on while it is placed.
        seat.child.SetSize(seat.placeholder.GetSize());
        seat.child.Place(Shift(inner, position.GetX(), position.GetY()), position);
    }
}

} // namespace Vantor::Layout
