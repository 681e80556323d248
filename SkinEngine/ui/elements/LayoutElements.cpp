#include "SkinEngine/ui/attributes/CellAttributes.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "gui/Layout/CTableLayoutCell.h"

namespace Vantor::AppEngine {

using namespace Layout;

namespace {

constexpr int kNotGiven = -1;

/// A side that is not given follows the content.
void ReadOwnSize(const CElement& element, IGroupLayoutCell& cell) {
    const Core::C2DSize size(element.GetInt("width", kNotGiven),
                             element.GetInt("height", kNotGiven));
    cell.SetAutoWidth(size.GetWidth() == kNotGiven);
    cell.SetAutoHeight(size.GetHeight() == kNotGiven);
    cell.SetPreferredSize(size);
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
    const auto readSpacing = [&](const char* name) {
        const int spacing = element.GetInt(name, kNotGiven);
        return spacing == kNotGiven ? common.spacing : spacing;
    };
    auto cell = std::make_unique<CTableLayoutCell>(
        0, 0, common.hMargin, common.vMargin, readSpacing("h_spacing"), readSpacing("v_spacing"));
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
    if (const auto ratio = ReadRatio(element, "height"))
        options.heightRatio = *ratio;
    else
        options.height = element.GetInt("height", options.height);
    AddTableRow(element, options);
}

} // namespace Vantor::AppEngine
