/*
 * Gives a group the size of its content or its preferred size, chosen for each axis, and finds
 * where the content starts within it.
 */
#include "gui/Layout/CBaseGroupLayoutCell.h"

namespace Vantor::Layout {

void CBaseGroupLayoutCell::ApplySize() {
    if (!IsDirty()) return;
    ComputeMinimumSize(EMeasure::Updated);
    SetSize({(hasAutoWidth_ ? naturalSize_ : preferredSize_).GetWidth(),
             (hasAutoHeight_ ? naturalSize_ : preferredSize_).GetHeight()});
    SetDirty(false);
}

void CBaseGroupLayoutCell::SetAutoSize(bool isAutomatic) {
    if (hasAutoWidth_ == isAutomatic && hasAutoHeight_ == isAutomatic) return;
    hasAutoWidth_ = hasAutoHeight_ = isAutomatic;
    Relayout();
}

void CBaseGroupLayoutCell::SetInternalAlign(EHAlign horizontal, EVAlign vertical) {
    if (horizontal == hAlign_ && vertical == vAlign_) return;
    hAlign_ = horizontal;
    vAlign_ = vertical;
    Relayout();
}

Length CBaseGroupLayoutCell::GetContentStart(EAxis axis, const Core::C2DPoint& corner) const {
    const EAlign alignment = Choose(axis, EAlign(hAlign_), EAlign(vAlign_));
    // With the corner at 0, a side of 100, a natural side of 60 and a margin of 5, centered
    // content starts at 0 + 5 + 20 = 25.
    return Along(axis, corner) + GetMargin(axis) + Align(alignment, 0, GetSpareRoom(axis), 0);
}

} // namespace Vantor::Layout
