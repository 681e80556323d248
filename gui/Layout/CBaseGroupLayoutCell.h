#pragma once

#include "foundation/Core/events/TCommand.h"
#include "gui/Layout/Axes.h"
#include "gui/Layout/CLayoutCell.h"

namespace Vantor::Layout {

/// Whether children take the size of their content before they are measured. If so, a side that is
/// sized by a ratio counts as 0.
enum class EMeasure { Updated, AsTheyAre };

/// What groups and tables share: margins, the alignment of the content, and a size that either
/// follows the content or is given.
class CBaseGroupLayoutCell : public CLayoutCell, public virtual IGroupLayoutCell {
public:
    void ApplySize() override;

    void SetAutoWidth(bool isAutomatic) override { SetAndRelayout(hasAutoWidth_, isAutomatic); }
    void SetAutoHeight(bool isAutomatic) override { SetAndRelayout(hasAutoHeight_, isAutomatic); }
    void SetAutoSize(bool isAutomatic);
    void SetPreferredSize(const Core::C2DSize& size) override {
        SetAndRelayout(preferredSize_, size);
    }

    void SetInternalAlign(EHAlign horizontal, EVAlign vertical) override;
    void SetInternalHAlign(EHAlign alignment) override { SetAndRelayout(hAlign_, alignment); }
    EHAlign GetInternalHAlign() const override { return hAlign_; }
    void SetInternalVAlign(EVAlign alignment) override { SetAndRelayout(vAlign_, alignment); }
    EVAlign GetInternalVAlign() const override { return vAlign_; }
    void SetHMargin(int margin) override { SetAndRelayout(hMargin_, margin); }
    int GetHMargin() const override { return hMargin_; }
    void SetVMargin(int margin) override { SetAndRelayout(vMargin_, margin); }
    int GetVMargin() const override { return vMargin_; }

protected:
    CBaseGroupLayoutCell(const Core::C2DSize& preferredSize, int hMargin, int vMargin)
        : preferredSize_(preferredSize), hMargin_(hMargin), vMargin_(vMargin) {}

    /// Finds the size that the content needs and stores it.
    virtual void ComputeMinimumSize(EMeasure measure) = 0;
    void SetNaturalSize(const Core::C2DSize& size) { naturalSize_ = size; }

    bool IsAutomatic(EAxis axis) const { return Choose(axis, hasAutoWidth_, hasAutoHeight_); }
    const Core::C2DSize& GetPreferredSize() const { return preferredSize_; }
    Length GetMargin(EAxis axis) const { return Choose(axis, hMargin_, vMargin_); }
    /// What lies within the margins.
    Length GetInnerSide(EAxis axis) const { return Along(axis, GetSize()) - 2 * GetMargin(axis); }
    /// What the content leaves of the cell; negative when it does not fit.
    Length GetSpareRoom(EAxis axis) const {
        return Along(axis, GetSize()) - Along(axis, naturalSize_);
    }
    /// Where the content starts, by margin and alignment, in a cell with that corner.
    Length GetContentStart(EAxis axis, const Core::C2DPoint& corner) const;

private:
    friend class CChildCells;

    Core::TCommand<ILayoutCell> relayoutCommand_{this, &ILayoutCell::Relayout};
    Core::C2DSize preferredSize_;
    Core::C2DSize naturalSize_;
    int hMargin_;
    int vMargin_;
    EHAlign hAlign_ = EHAlign::Left;
    EVAlign vAlign_ = EVAlign::Top;
    bool hasAutoWidth_ = true;
    bool hasAutoHeight_ = true;
};

} // namespace Vantor::Layout
