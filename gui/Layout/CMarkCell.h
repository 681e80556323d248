#pragma once

#include "gui/Layout/CGroupLayoutCell.h"

namespace Vantor::Layout {

/// Keeps a place among the children of a group, before which others are inserted later. It takes no
/// room and, unlike a hidden cell, no column of a table.
class CMarkCell final : public CGroupLayoutCell {
public:
    CMarkCell() : CGroupLayoutCell(0, 0, 0, 0, 0, ELayoutType::Column) { SetVisible(false); }
};

} // namespace Vantor::Layout
