#pragma once

#include "gui/Layout/CGroupLayoutCell.h"

#include <memory>
#include <optional>

namespace Vantor::Layout {
struct CTableRowOptions;
}

namespace Vantor::AppEngine {

class CElement;

// What the cells of layout elements and of widgets have in common. `content` is the group that
// arranges the elements inside: the cell itself, but for that of a native widget.

struct CCellSpacing {
    int hMargin;
    int vMargin;
    int spacing;
};

CCellSpacing ReadCellSpacing(const CElement& element);
/// A column unless "layout_type" says otherwise.
Layout::ELayoutType ReadLayoutType(const CElement& element);
/// Of an attribute such as "50%"; nothing for one of another form.
std::optional<float> ReadRatio(const CElement& element, const char* name);

/// Both also expose what they read.
void ReadCellAttributes(CElement& element, Layout::ILayoutCell& cell,
                        Layout::IGroupLayoutCell& content);
void ReadGroupCellAttributes(CElement& element, Layout::ILayoutCell& cell,
                             Layout::CGroupLayoutCell& content);

/// Puts the cell into the group around the element, with the element's options, and makes it the
/// group of the elements inside.
void PlaceLayoutCell(CElement& element, std::unique_ptr<Layout::CBaseGroupLayoutCell> cell);
/// To the table around the element, which there must be.
Layout::ITableLayoutRow* AddTableRow(CElement& element, const Layout::CTableRowOptions& options);

} // namespace Vantor::AppEngine
