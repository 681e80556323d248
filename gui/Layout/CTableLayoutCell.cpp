/*
 * Arranges cells in rows whose columns share their widths across the whole table. Each row keeps
 * its own cells and height, while the table keeps the column widths, which every measurement
 * rebuilds. Place runs the whole pass: measure, apply ratios, share out flex to rows and then
 * cells, measure again after changes, and hand out the points. nextRow_ is the cursor for
 * building: new rows go in there, and new cells join the nearest row before it that is not a mark.
 */
#include "gui/Layout/CTableLayoutCell.h"

#include "gui/Layout/CMarkCell.h"

#include <algorithm>
#include <numeric>
#include <typeinfo>
#include <utility>

namespace Vantor::Layout {

using Core::C2DPoint;
using Core::C2DSize;
using enum EAxis;

struct CTableLayoutCell::CRow : ITableLayoutRow {
    CRow(CTableLayoutCell& owner, const CTableRowOptions& rowOptions)
        : table(owner), options(rowOptions), cells(owner) {}

    void Remove() override { table.RemoveRow(this); }

    bool HasFixedHeight() const { return options.height >= 0; }
    // A fixed height wins over a ratio.
    bool HasRatio() const { return !HasFixedHeight() && options.heightRatio >= 0; }

    std::size_t CountColumns() const {
        std::size_t count = 0;
        cells.ForEach(
            [&](const CChildCell& child) { count += typeid(child.cell) != typeid(CMarkCell); });
        return count;
    }

    /// With each visible cell and its column.
    template <class Call>
    void ForEachColumn(Call call) const {
        std::size_t column = 0;
        cells.ForEachVisible([&](const CChildCell& child) {
            // The widths date from the last measurement, so a cell added since then may have no
            // column yet and is passed over.
            if (column < table.columnWidths_.size()) call(child, column++);
        });
    }

    CTableLayoutCell& table;
    const CTableRowOptions options;
    CChildCells cells;
    Length height = 0;
};

CTableLayoutCell::CTableLayoutCell(int preferredWidth, int preferredHeight, int hMargin,
                                   int vMargin, int hSpacing, int vSpacing)
    : CBaseGroupLayoutCell({preferredWidth, preferredHeight}, hMargin, vMargin),
      hSpacing_(hSpacing), vSpacing_(vSpacing) {}

CTableLayoutCell::~CTableLayoutCell() = default;

// Over a copy, since the call may reach listeners that add and remove rows.
template <class Call>
void CTableLayoutCell::ForEachRow(Call call) const {
    // The copied pointers also keep a removed row alive until the loop ends.
    for (const std::shared_ptr<CRow>& row : std::vector(rows_))
        if (!row->options.isMark) call(*row);
}

// The rows

ITableLayoutRow* CTableLayoutCell::AddRow(const CTableRowOptions& options) {
    const auto row =
        rows_.insert(rows_.begin() + nextRow_++, std::make_shared<CRow>(*this, options));
    // Taken before Relayout, because listeners may add or remove rows during the pass and leave
    // the iterator invalid.
    ITableLayoutRow* added = row->get();
    Relayout();
    return added;
}

void CTableLayoutCell::RemoveRow(ITableLayoutRow* row) {
    const std::size_t index = FindRow(row);
    if (index == rows_.size()) return SetNextRow(rows_.size());
    // Keeps the row alive to the end, even when the call came from its own Remove. The move leaves
    // a null in rows_, which FindRowOf would dereference, so the erase must come before Clear,
    // where dying cells may call back into the table.
    const std::shared_ptr<CRow> removed = std::move(rows_[index]);
    rows_.erase(rows_.begin() + index);
    SetNextRow(rows_.size());
    removed->cells.Clear();
    Relayout();
}

void CTableLayoutCell::SetCurrentRow(ITableLayoutRow* row) {
    // Setting the current row again leaves its insertion point alone, while SetNextRow would move
    // it to the end. Null puts the cursor before all rows, where AddChild finds no row and
    // refuses.
    if (row != GetCurrentRow()) SetNextRow(row ? FindRow(row) + 1 : 0);
}

ITableLayoutRow* CTableLayoutCell::GetCurrentRow() const {
    return GetRowForCells();
}

// Steps back over marks: with a row, a mark and the cursor behind both, cells go into that row.
CTableLayoutCell::CRow* CTableLayoutCell::GetRowForCells() const {
    for (std::size_t end = nextRow_; end > 0; --end)
        if (!rows_[end - 1]->options.isMark) return rows_[end - 1].get();
    return nullptr;
}

void CTableLayoutCell::SetNextRow(std::size_t index) {
    // Callers pass FindRow or FindRowOf plus one, which is past the end for something not found;
    // the limit turns that into the end.
    nextRow_ = std::min(index, rows_.size());
    if (CRow* row = GetRowForCells()) row->cells.InsertAtEnd();
}

std::size_t CTableLayoutCell::FindRow(const ITableLayoutRow* row) const {
    const auto isIt = [row](const auto& candidate) { return candidate.get() == row; };
    return std::ranges::find_if(rows_, isIt) - rows_.begin();
}

std::size_t CTableLayoutCell::FindRowOf(const ILayoutCell* child) const {
    const auto holdsIt = [child](const auto& row) { return row->cells.Contains(child); };
    return std::ranges::find_if(rows_, holdsIt) - rows_.begin();
}

// The cells

ILayoutOptions* CTableLayoutCell::AddChild(ILayoutCell* child, const CLayoutOptions& options,
                                           bool isOwned) {
    CRow* row = GetRowForCells();
    if (!child || !row) return nullptr;
    CLayoutOptions& stored = row->cells.Add(*child, options, isOwned);
    Relayout();
    return &stored;
}

bool CTableLayoutCell::DropChild(const ILayoutCell* child, bool destroy) {
    const std::size_t index = FindRowOf(child);
    return index < rows_.size() && rows_[index]->cells.Remove(child, destroy);
}

void CTableLayoutCell::RemoveChild(ILayoutCell* child, bool destroy) {
    if (DropChild(child, destroy)) Relayout();
}

void CTableLayoutCell::ForgetChild(const ILayoutCell* child) {
    if (DropChild(child, false)) SetDirty(true);
}

void CTableLayoutCell::RemoveAllChildren() {
    // The cursor and the rows are reset before any cell goes, so a call back into the table meets
    // one that is already empty.
    nextRow_ = 0;
    for (const std::shared_ptr<CRow>& row : std::exchange(rows_, {}))
        row->cells.Clear();
    Relayout();
}

void CTableLayoutCell::SetInsertAfter(ILayoutCell* child) {
    // The row must be chosen first, since SetNextRow resets the insertion point that the next line
    // sets.
    if (child) SetNextRow(FindRowOf(child) + 1);
    if (CRow* row = GetRowForCells()) row->cells.SetInsertAfter(child);
}

void CTableLayoutCell::SetInsertBefore(ILayoutCell* child) {
    if (CRow* row = GetRowForCells()) row->cells.SetInsertBefore(child);
}

ILayoutCell* CTableLayoutCell::GetInsertAfter() const {
    const CRow* row = GetRowForCells();
    return row ? row->cells.GetInsertAfter() : nullptr;
}

void CTableLayoutCell::SetLayoutEnabled(bool isEnabled) {
    CBaseGroupLayoutCell::SetLayoutEnabled(isEnabled);
    ForEachRow([=](const CRow& row) {
        row.cells.ForEach([=](const CChildCell& child) { child.cell.SetLayoutEnabled(isEnabled); });
    });
}

bool CTableLayoutCell::EnableNotifications(bool isEnabled) {
    const bool wasEnabled = CBaseGroupLayoutCell::EnableNotifications(isEnabled);
    ForEachRow([=](const CRow& row) {
        row.cells.ForEach(
            [=](const CChildCell& child) { child.cell.EnableNotifications(isEnabled); });
    });
    return wasEnabled;
}

// Measuring

std::size_t CTableLayoutCell::GetColumnCount() const {
    std::size_t count = 0;
    for (const std::shared_ptr<CRow>& row : rows_)
        count = std::max(count, row->CountColumns());
    return count;
}

void CTableLayoutCell::ComputeMinimumSize(EMeasure measure) {
    // Back to zero, as MeasureRow can only widen a column.
    columnWidths_.assign(GetColumnCount(), 0);
    if (columnWidths_.empty()) return;

    // Starts one spacing short because every row adds one. With margin 5, spacing 3 and rows of 20
    // and 30 this gives 7 + 23 + 33 = 63.
    Length height = 2 * GetMargin(Vertical) - vSpacing_;
    ForEachRow([&](CRow& row) {
        MeasureRow(row, measure);
        height += row.height + vSpacing_;
    });
    // Three columns have two gaps: spacing 4 and margin 5 make 18, to which the widths are added.
    const Length gaps = (std::ssize(columnWidths_) - 1) * hSpacing_ + 2 * GetMargin(Horizontal);
    const Length width = std::accumulate(columnWidths_.begin(), columnWidths_.end(), gaps);
    SetNaturalSize(MakePair<C2DSize>(Horizontal, width, height));
}

void CTableLayoutCell::MeasureRow(CRow& row, EMeasure measure) {
    Length tallest = 0;
    row.ForEachColumn([&](const CChildCell& child, std::size_t column) {
        const C2DSize size = child.Measure(measure);
        columnWidths_[column] = std::max(columnWidths_[column], Along(Horizontal, size));
        tallest = std::max(tallest, Along(Vertical, size));
    });
    // A row with a ratio ignores its cells. It counts as 0 in an Updated measurement, until
    // ApplyRatios gives it a height, and keeps that height when measured AsTheyAre.
    if (row.HasFixedHeight())
        row.height = row.options.height;
    else if (!row.HasRatio())
        row.height = tallest;
    else if (measure == EMeasure::Updated)
        row.height = 0;
}

// Sizing and placing

bool CTableLayoutCell::ApplyRatios() {
    bool hasRatios = false;
    ForEachRow([&](CRow& row) {
        // The row's height comes first, since the ratios of its cells refer to it.
        if (row.HasRatio()) {
            row.height =
                ToPixels(static_cast<float>(GetInnerSide(Vertical)) * row.options.heightRatio);
            hasRatios = true;
        }
        row.cells.ForEachVisible([&](const CChildCell& child) {
            hasRatios |= child.ApplyRatios(GetInnerSide(Horizontal), row.height);
        });
    });
    return hasRatios;
}

// A row keeps what it gains only through cells that fill it.
bool CTableLayoutCell::FlexRows() {
    float total = 0;
    ForEachRow([&](const CRow& row) { total += row.options.flex; });
    if (total == 0 || GetSpareRoom(Vertical) == 0) return false;
    CFlexShares shares(GetSpareRoom(Vertical), total);
    ForEachRow([&](CRow& row) {
        // The next measurement sets a row without fixed height or ratio back to its tallest cell.
        // If it grows from 20 to 50, a flexible cell with a height ratio of 1 follows to 50 and
        // holds it there; with cells of 20 alone it falls back to 20.
        if (row.options.flex != 0) row.height += shares.Take(row.options.flex);
    });
    return true;
}

// The most flexible cell of a column fills it; each gets its share of the spare width on top.
bool CTableLayoutCell::FlexCells() {
    std::vector<float> columnFlex(columnWidths_.size());
    ForEachRow([&](const CRow& row) {
        row.ForEachColumn([&](const CChildCell& child, std::size_t column) {
            columnFlex[column] = std::max(columnFlex[column], child.options.GetFlex());
        });
    });
    const float total = std::accumulate(columnFlex.begin(), columnFlex.end(), 0.0f);

    bool hasChanged = false;
    ForEachRow([&](const CRow& row) {
        // Made anew for each row, as every row spreads the same spare width over the same columns.
        CFlexShares shares(GetSpareRoom(Horizontal), total);
        row.ForEachColumn([&](const CChildCell& child, std::size_t column) {
            const float flex = child.options.GetFlex();
            // Past this point the column's largest flex is above zero, so the division below is
            // sound.
            if (flex == 0) return;
            const float filled = static_cast<float>(columnWidths_[column]) * flex;
            // In a column 40 wide whose largest flex is 2, a cell with flex 1 gets 20 plus its
            // share and one with flex 2 gets 40 plus its share.
            const Length width = RoundToPixels(filled / columnFlex[column]) + shares.Take(flex);
            const Length height =
                child.options.HasRatio(Vertical)
                    ? ToPixels(static_cast<float>(row.height) * child.options.GetHeightRatio())
                    : child.GetSide(Vertical);
            hasChanged |= child.Resize(MakePair<C2DSize>(Horizontal, width, height));
        });
    });
    return hasChanged;
}

void CTableLayoutCell::Place(const C2DPoint& origin, const C2DPoint& position) {
    const C2DPoint corner = RecordPlace(origin, position);
    ForEachRow([](CRow& row) { row.cells.HoldNotifications(); });
    // From the cells' own sizes: what ratios and flex give must not add up from pass to pass.
    ComputeMinimumSize(EMeasure::Updated);
    if (ApplyRatios()) ComputeMinimumSize(EMeasure::AsTheyAre);
    const bool haveRowsChanged = FlexRows();
    // FlexCells reads the row heights that FlexRows has just raised, so it runs second. It stands
    // on the left of || because it must run even when the rows have changed.
    if (FlexCells() || haveRowsChanged) ComputeMinimumSize(EMeasure::AsTheyAre);
    PlaceCells(corner);
    ForEachRow([](CRow& row) { row.cells.ResumeNotifications(); });
}

void CTableLayoutCell::PlaceCells(const C2DPoint& corner) const {
    Length y = GetContentStart(Vertical, corner);
    ForEachRow([&](const CRow& row) {
        Length x = GetContentStart(Horizontal, corner);
        std::size_t column = 0;
        row.cells.PlaceEach([&](const CChildCell& child) {
            // A cell beyond the measured columns gets a width of 0 instead of reading past the
            // end.
            const Length width = column < columnWidths_.size() ? columnWidths_[column++] : 0;
            const auto align = [&](EAxis axis, Length start, Length box) {
                // Only the alignment counts here, within the box of column and row; a position
                // among the options is not read.
                return Align(child.options.GetAlign(axis), start, box - child.GetSide(axis), 0);
            };
            const auto point = MakePair<C2DPoint>(Horizontal, align(Horizontal, x, width),
                                                  align(Vertical, y, row.height));
            // The position counts from the table's margin, but from the top of the row.
            child.cell.Place(point, Shift(point, -GetMargin(Horizontal) - corner.GetX(), -y));
            x += width + hSpacing_;
        });
        y += row.height + vSpacing_;
    });
}

} // namespace Vantor::Layout
