/*
 * Turns the layout elements of a skin into cells. Each cell opener builds its cell, reads the
 * attributes and hands the cell over to be placed; rows, columns, stacks and plain cells share one
 * path and differ just in the layout type. A table also leaves its cell in the element's state,
 * where a table row looks for it, so a row fails unless a table was opened around it.
 */
#include "SkinEngine/ui/attributes/CellAttributes.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "gui/Layout/CTableLayoutCell.h"

namespace Vantor::AppEngine {

using namespace Layout;

namespace {

/// A side that is not given follows the content.
void ReadOwnSize(const CElement& element, IGroupLayoutCell& cell) {
    const std::optional<int> width = element.GetGivenInt("width");
    const std::optional<int> height = element.GetGivenInt("height");
    // With width="200" alone, auto width is off, auto height is on and the preferred size is 200
    // by -1.
    cell.SetAutoWidth(!width);
    cell.SetAutoHeight(!height);
    cell.SetPreferredSize({width.value_or(-1), height.value_or(-1)});
}

void OpenGroupCell(CElement& element, ELayoutType type) {
    const auto [hMargin, vMargin, spacing] = ReadCellSpacing(element);
    auto cell = std::make_unique<CGroupLayoutCell>(0, 0, hMargin, vMargin, spacing, type);
    ReadGroupCellAttributes(element, *cell, *cell);
    ReadOwnSize(element, *cell);
    PlaceLayoutCell(element, std::move(cell));
}

} // namespace

void OpenRow(CElement& element) {
    OpenGroupCell(element, ELayoutType::Row);
}

void OpenColumn(CElement& element) {
    OpenGroupCell(element, ELayoutType::Column);
}

void OpenLayerStack(CElement& element) {
    OpenGroupCell(element, ELayoutType::LayerStack);
}

void OpenCell(CElement& element) {
    OpenGroupCell(element, ReadLayoutType(element));
}

void OpenTable(CElement& element) {
    const CCellSpacing common = ReadCellSpacing(element);
    // The common spacing fills in for either direction that is not given: spacing 4 with h_spacing
    // 10 makes 10 and 4.
    auto cell = std::make_unique<CTableLayoutCell>(
        0, 0, common.hMargin, common.vMargin,
        element.GetGivenInt("h_spacing").value_or(common.spacing),
        element.GetGivenInt("v_spacing").value_or(common.spacing));
    // Taken while the pointer still holds the cell. PlaceLayoutCell empties it, and the state
    // needs the address afterwards.
    CTableLayoutCell& table = *cell;
    ReadCellAttributes(element, table, table);
    ReadOwnSize(element, table);
    PlaceLayoutCell(element, std::move(cell));
    element.GetState().table = &table;
}

void OpenTableRow(CElement& element) {
    if (!element.GetState().table)
        return element.Fail("Cannot TABLE_ROW element outside a TABLE element.");
    CTableRowOptions options{.flex = element.GetFloat("flex", 0)};
    // A ratio wins over a plain number. Without either, the options keep their own default height.
    if (const auto ratio = ReadRatio(element, "height"))
        options.heightRatio = *ratio;
    else
        options.height = element.GetInt("height", options.height);
    AddTableRow(element, options);
}

} // namespace Vantor::AppEngine
