/*
 * Holds a cell's size and place and turns a change into a layout pass. Relayout applies the cell's
 * own size with the events silenced, then climbs to the parent if size or visibility changed, or
 * else places the cell again where it stood. While layout is off a change only leaves the dirty
 * flag, and SetLayoutEnabled makes up for it later.
 */
#include "gui/Layout/CLayoutCell.h"

#include "gui/Layout/Axes.h"

#include <utility>

namespace Vantor::Layout {

using Core::C2DPoint;
using Core::C2DSize;

CLayoutCell::~CLayoutCell() {
    if (parent_) parent_->ForgetChild(this);
}

void CLayoutCell::SetSize(const C2DSize& size) {
    if (size == size_ || (isWidthFixed_ && isHeightFixed_)) return;
    if (!isWidthFixed_) size_.SetWidth(size.GetWidth());
    if (!isHeightFixed_) size_.SetHeight(size.GetHeight());
    isDirty_ = true;
    sizeChangedEvent_.Notify();
}

void CLayoutCell::SetFixedSize(const C2DSize& size) {
    isWidthFixed_ = isHeightFixed_ = true;
    ChangeFixedSize(size);
}

void CLayoutCell::SetFixedHeight(const C2DSize& size) {
    isHeightFixed_ = true;
    ChangeFixedSize({size_.GetWidth(), size.GetHeight()});
}

void CLayoutCell::SetFixedWidth(const C2DSize& size) {
    isWidthFixed_ = true;
    ChangeFixedSize({size.GetWidth(), size_.GetHeight()});
}

void CLayoutCell::ChangeFixedSize(const C2DSize& size) {
    if (size == size_) return;
    // Written directly, since SetSize would refuse a side that is fixed.
    size_ = size;
    OnFixedSizeChanged();
}

void CLayoutCell::OnFixedSizeChanged() {
    isDirty_ = true;
    sizeChangedEvent_.Notify();
    if (!isLayoutEnabled_) return;
    if (parent_)
        parent_->Relayout();
    else
        PlaceAgain();
}

void CLayoutCell::PlaceAt(const C2DPoint& origin) {
    ApplySize();
    Place(origin, C2DPoint());
}

C2DPoint CLayoutCell::RecordPlace(const C2DPoint& origin, const C2DPoint& position) {
    origin_ = origin;
    if (std::exchange(position_, position) != position) positionChangedEvent_.Notify();
    return Shift(origin, offset_.GetX(), offset_.GetY());
}

void CLayoutCell::SetOffset(const Core::C2DVector& offset) {
    if (offset == offset_) return;
    offset_ = offset;
    PlaceAgain();
}

void CLayoutCell::SetParent(IGroupLayoutCell* parent, ILayoutOptions* options) {
    parent_ = parent;
    options_ = options;
}

void CLayoutCell::Detach() {
    if (parent_) parent_->RemoveChild(this, false);
}

void CLayoutCell::SetVisible(bool isVisible) {
    if (isVisible == isVisible_) return;
    isVisible_ = isVisible;
    hasVisibilityChanged_ = true;
    Relayout();
}

void CLayoutCell::SetLayoutEnabled(bool isEnabled) {
    isLayoutEnabled_ = isEnabled;
    if (isEnabled && isDirty_) Relayout();
}

void CLayoutCell::Relayout() {
    isDirty_ = true;
    if (!isLayoutEnabled_) return;
    // The answer tells whether this pass did the silencing. A pass inside another one gets false
    // and leaves it to the outer pass to switch the events on again.
    const bool notified = EnableNotifications(false);
    const C2DSize previous = size_;
    ApplySize();
    KeepSidesSizedByParent(previous);
    if (parent_ && (hasVisibilityChanged_ || size_ != previous))
        parent_->Relayout();
    else
        PlaceAgain();
    hasVisibilityChanged_ = false;
    if (notified) EnableNotifications(true);
}

// A flexible cell keeps its new size instead: the difference makes the parent share out anew.
void CLayoutCell::KeepSidesSizedByParent(const C2DSize& previous) {
    if (!options_ || options_->GetFlex() != 0) return;
    // A side with a ratio is the parent's to set, so it goes back to what it was. With a width
    // ratio, 50 by 20 before and 30 by 25 now become 50 by 25.
    SetSize({(options_->GetWidthRatio() >= 0 ? previous : size_).GetWidth(),
             (options_->GetHeightRatio() >= 0 ? previous : size_).GetHeight()});
}

bool CLayoutCell::EnableNotifications(bool isEnabled) {
    // A repeated call must stop here, or it would overwrite the announced values that the
    // comparison below relies on. A size that goes from 10 to 30 and back while events are off is
    // thus not announced.
    if (isEnabled == notifies_) return notifies_;
    notifies_ = isEnabled;
    sizeChangedEvent_.Enable(isEnabled);
    positionChangedEvent_.Enable(isEnabled);
    const bool isResized = std::exchange(announcedSize_, size_) != size_;
    const bool isMoved = std::exchange(announcedPosition_, position_) != position_;
    if (isEnabled && isResized) sizeChangedEvent_.Notify();
    if (isEnabled && isMoved) positionChangedEvent_.Notify();
    return !isEnabled;
}

} // namespace Vantor::Layout
