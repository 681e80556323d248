#pragma once

#include "gui/Layout/CBaseGroupLayoutCell.h"
#include "gui/Layout/CLayoutOptions.h"

#include <memory>
#include <vector>

namespace Vantor::Layout {

/// A child as its group holds it, with the group's own copy of the options.
struct CChildCell {
    /// The size with which the child counts toward that of the group's content.
    Core::C2DSize Measure(EMeasure measure) const;
    Length GetSide(EAxis axis) const { return Along(axis, cell.GetSize()); }
    /// Gives the sides that have a ratio their part of the whole. False when none has.
    bool ApplyRatios(Length wholeWidth, Length wholeHeight) const;
    /// False when the cell had that size.
    bool Resize(const Core::C2DSize& size) const;

    ILayoutCell& cell;
    CLayoutOptions options;
    bool isOwned;
};

/// The children of a group or of a table's row, and the place for the next. A child is linked to
/// the group exactly as long as it is in here. This is a member of the group and lays nothing out:
/// the group does that after each change.
class CChildCells {
public:
    explicit CChildCells(CBaseGroupLayoutCell& group) : group_(group) {}
    CChildCells(const CChildCells&) = delete;
    CChildCells& operator=(const CChildCells&) = delete;
    ~CChildCells() { Clear(); }

    std::size_t GetCount() const { return children_.size(); }
    bool Contains(const ILayoutCell* cell) const { return Find(cell) < GetCount(); }
    CLayoutOptions& Add(ILayoutCell& cell, const CLayoutOptions& options, bool isOwned);
    /// False when it is no child. Either way the next child goes to the end.
    bool Remove(const ILayoutCell* cell, bool destroy);
    /// Destroys the owned ones.
    void Clear();

    /// Null: to the front. No child: to the end.
    void SetInsertAfter(const ILayoutCell* cell);
    /// No child: to the end.
    void SetInsertBefore(const ILayoutCell* cell) { next_ = Find(cell); }
    ILayoutCell* GetInsertAfter() const;
    void InsertAtEnd() { next_ = GetCount(); }

    /// The call reaches listeners, so it may add and remove children.
    template <class Call>
    void ForEach(Call call) const {
        for (std::size_t i = 0; i < GetCount();) {
            const CChildCell* child = children_[i].get();
            call(*child);
            if (i < GetCount() && children_[i].get() == child) ++i;
        }
    }
    template <class Call>
    void ForEachVisible(Call call) const {
        ForEach([&](const CChildCell& child) {
            if (child.cell.IsVisible()) call(child);
        });
    }
    /// Calls for the visible ones. The hidden ones are placed too, so that their widgets hide.
    template <class Call>
    void PlaceEach(Call place) const {
        ForEach([&](const CChildCell& child) {
            if (child.cell.IsVisible())
                place(child);
            else
                child.cell.Place({}, {});
        });
    }

    /// Around a pass of the layout, so that each child announces its size and position once.
    void HoldNotifications();
    void ResumeNotifications();

private:
    std::size_t Find(const ILayoutCell* cell) const;
    void Drop(std::size_t index, bool destroy);

    CBaseGroupLayoutCell& group_;
    std::vector<std::unique_ptr<CChildCell>> children_;
    std::size_t next_ = 0;
    std::vector<ILayoutCell*> held_;
    int holdCount_ = 0;
};

} // namespace Vantor::Layout
