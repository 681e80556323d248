/*
 * Keeps the children of a group in order and links them to it. Add and Drop set a child's parent
 * along with its place in the list, so that the two agree, and next_ is where the next child goes.
 * HoldNotifications and ResumeNotifications enclose a layout pass and may be nested; held_ has the
 * cells to switch on again.
 */
#include "gui/Layout/CChildCells.h"

#include <algorithm>

namespace Vantor::Layout {

using Core::C2DSize;

C2DSize CChildCell::Measure(EMeasure measure) const {
    if (measure == EMeasure::AsTheyAre) return cell.GetSize();
    cell.ApplySize();
    C2DSize size = cell.GetSize();
    for (const EAxis axis : kAxes)
        if (options.HasRatio(axis)) size = WithSide(size, axis, 0);
    return size;
}

bool CChildCell::ApplyRatios(Length wholeWidth, Length wholeHeight) const {
    C2DSize size = cell.GetSize();
    bool hasRatio = false;
    for (const EAxis axis : kAxes) {
        if (!options.HasRatio(axis)) continue;
        const auto whole = static_cast<float>(Choose(axis, wholeWidth, wholeHeight));
        size = WithSide(size, axis, ToPixels(whole * options.GetRatio(axis)));
        hasRatio = true;
    }
    cell.SetSize(size);
    return hasRatio;
}

bool CChildCell::Resize(const C2DSize& size) const {
    if (size == cell.GetSize()) return false;
    cell.SetSize(size);
    return true;
}

// Answers GetCount() when the cell is no child; Contains, Remove and the insertion setters build
// on that.
std::size_t CChildCells::Find(const ILayoutCell* cell) const {
    const auto isIt = [cell](const auto& child) { return &child->cell == cell; };
    return std::ranges::find_if(children_, isIt) - children_.begin();
}

CLayoutOptions& CChildCells::Add(ILayoutCell& cell, const CLayoutOptions& options, bool isOwned) {
    auto child = std::make_unique<CChildCell>(cell, options, isOwned);
    CLayoutOptions& stored = child->options;
    cell.Detach();
    // next_ is read after Detach, which may take the cell out of this same list. The options live
    // in the child's own allocation, so their address holds when the vector grows.
    children_.insert(children_.begin() + next_++, std::move(child));
    cell.SetParent(&group_, &stored);
    stored.GetChangedEvent().Connect(&group_.relayoutCommand_);
    return stored;
}

bool CChildCells::Remove(const ILayoutCell* cell, bool destroy) {
    const std::size_t index = Find(cell);
    const bool isChild = index < GetCount();
    if (isChild) Drop(index, destroy);
    InsertAtEnd();
    return isChild;
}

void CChildCells::Clear() {
    while (!children_.empty())
        Drop(GetCount() - 1, true);
    InsertAtEnd();
}

// Leaves next_ as it was, so callers must set it anew. The cell leaves held_ too, or
// ResumeNotifications could reach a destroyed one.
void CChildCells::Drop(std::size_t index, bool destroy) {
    const std::unique_ptr<CChildCell> child = std::move(children_[index]);
    children_.erase(children_.begin() + index);
    std::erase(held_, &child->cell);
    child->cell.SetParent(nullptr, nullptr);
    if (destroy && child->isOwned) delete &child->cell;
}

void CChildCells::SetInsertAfter(const ILayoutCell* cell) {
    // With 3 children, an unknown cell gives min(3 + 1, 3) = 3, the end.
    next_ = cell ? std::min(Find(cell) + 1, GetCount()) : 0;
}

ILayoutCell* CChildCells::GetInsertAfter() const {
    return next_ == 0 ? nullptr : &children_[next_ - 1]->cell;
}

void CChildCells::HoldNotifications() {
    if (holdCount_++ > 0) return;
    for (const auto& child : children_)
        if (child->cell.EnableNotifications(false)) held_.push_back(&child->cell);
}

void CChildCells::ResumeNotifications() {
    if (holdCount_ == 0 || --holdCount_ > 0) return;
    while (!held_.empty()) {
        ILayoutCell* cell = held_.front();
        // Taken off before the call, since listeners may remove children and so change held_.
        held_.erase(held_.begin());
        cell->EnableNotifications(true);
    }
}

} // namespace Vantor::Layout
