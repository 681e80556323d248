/*
 * Puts a mark row into the table and a mark cell into the group around an element, so that
 * InsertHere can later direct new rows and cells to that place.
 */
#include "SkinEngine/ui/builder/CCollectionEnd.h"

#include "SkinEngine/ui/attributes/CellAttributes.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "gui/Layout/CMarkCell.h"
#include "gui/Layout/CTableLayoutCell.h"

namespace Vantor::AppEngine {

CCollectionEnd::CCollectionEnd(CElement& element)
    : group_(element.GetState().group), table_(element.GetState().table) {
    if (table_) row_ = AddTableRow(element, {.isMark = true});
    // A table would begin a row for the mark.
    if (!group_ || (group_ == table_ && !table_->GetCurrentRow())) return;
    auto mark = std::make_unique<Layout::CMarkCell>();
    cell_ = mark.get();
    PlaceLayoutCell(element, std::move(mark));
}

void CCollectionEnd::InsertHere() const {
    // For a table between rows cell_ is null, and the row mark alone keeps the place.
    if (table_) table_->SetNextRowBefore(row_);
    if (group_) group_->SetInsertBefore(cell_);
}

} // namespace Vantor::AppEngine
