#pragma once

#include "gui/Layout/CChildCells.h"

#include <memory>
#include <vector>

namespace Vantor::Layout {

struct CTableRowOptions {
    /// The row's part of what lies within the table's margins. Negative: none.
    float heightRatio = -1;
    /// Wins over the ratio. Negative: none.
    int height = -1;
    float flex = 0;
    /// It only keeps a place, before which rows are inserted later: it takes no room and no cells,
    /// and is never current.
    bool isMark = false;
};

/// Arranges its children in rows and columns: the n-th visible cell of every row is in column n.
/// Children go to the current row, so AddRow comes first. Their positions are not used.
class CTableLayoutCell : public CBaseGroupLayoutCell {
public:
    CTableLayoutCell(int preferredWidth, int preferredHeight, int hMargin, int vMargin,
                     int hSpacing, int vSpacing);
    ~CTableLayoutCell() override;

    /// After the current row; the new one becomes current.
    ITableLayoutRow* AddRow(const CTableRowOptions& options = {});
    /// The last row becomes current.
    void RemoveRow(ITableLayoutRow* row);
    /// Null: none, and the next row goes to the top.
    void SetCurrentRow(ITableLayoutRow* row);
    /// The row above becomes current.
    void SetNextRowBefore(ITableLayoutRow* row) { SetNextRow(FindRow(row)); }
    ITableLayoutRow* GetCurrentRow() const;

    ILayoutOptions* AddChild(ILayoutCell* child, const CLayoutOptions& options,
                             bool isOwned) override;
    void RemoveChild(ILayoutCell* child, bool destroy) override;
    void ForgetChild(const ILayoutCell* child) override;
    void RemoveAllChildren() override;
    /// The child's row becomes current.
    void SetInsertAfter(ILayoutCell* child) override;
    /// Within the current row.
    void SetInsertBefore(ILayoutCell* child) override;
    ILayoutCell* GetInsertAfter() const override;

    void Place(const Core::C2DPoint& origin, const Core::C2DPoint& position) override;
    void SetLayoutEnabled(bool isEnabled) override;
    bool EnableNotifications(bool isEnabled) override;

protected:
    void ComputeMinimumSize(EMeasure measure) override;

private:
    struct CRow;

    CRow* GetRowForCells() const;
    void SetNextRow(std::size_t index);
    std::size_t FindRow(const ITableLayoutRow* row) const;
    std::size_t FindRowOf(const ILayoutCell* child) const;
    bool DropChild(const ILayoutCell* child, bool destroy);
    std::size_t GetColumnCount() const;
    template <class Call>
    void ForEachRow(Call call) const;

    void MeasureRow(CRow& row, EMeasure measure);
    bool ApplyRatios();
    bool FlexRows();
    bool FlexCells();
    void PlaceCells(const Core::C2DPoint& corner) const;

    const int hSpacing_;
    const int vSpacing_;
    std::vector<std::shared_ptr<CRow>> rows_;
    std::size_t nextRow_ = 0;
    std::vector<Length> columnWidths_;
};

} // namespace Vantor::Layout
