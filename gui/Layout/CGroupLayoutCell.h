#pragma once

#include "gui/Layout/CChildCells.h"

namespace Vantor::Layout {

enum class ELayoutType { Row, Column, LayerStack };

/// Arranges its children side by side, below each other or on top of each other. For columns that
/// line up across rows there is CTableLayoutCell.
class CGroupLayoutCell : public CBaseGroupLayoutCell {
public:
    CGroupLayoutCell(const Core::C2DSize& preferredSize, int hMargin, int vMargin, int spacing,
                     ELayoutType type)
        : CBaseGroupLayoutCell(preferredSize, hMargin, vMargin), spacing_(spacing), type_(type) {}
    CGroupLayoutCell(int preferredWidth, int preferredHeight, int hMargin, int vMargin, int spacing,
                     ELayoutType type)
        : CGroupLayoutCell({preferredWidth, preferredHeight}, hMargin, vMargin, spacing, type) {}

    ILayoutOptions* AddChild(ILayoutCell* child, const CLayoutOptions& options,
                             bool isOwned) override;
    void RemoveChild(ILayoutCell* child, bool destroy) override;
    void ForgetChild(const ILayoutCell* child) override;
    /// Empties the children too, owned or not.
    void RemoveAllChildren() override;
    void SetInsertAfter(ILayoutCell* child) override { children_.SetInsertAfter(child); }
    void SetInsertBefore(ILayoutCell* child) override { children_.SetInsertBefore(child); }
    ILayoutCell* GetInsertAfter() const override { return children_.GetInsertAfter(); }

    void Place(const Core::C2DPoint& origin, const Core::C2DPoint& position) override;
    void SetLayoutEnabled(bool isEnabled) override;
    bool EnableNotifications(bool isEnabled) override;

    void SetSpacing(int spacing) { SetAndRelayout(spacing_, spacing); }
    int GetSpacing() const { return spacing_; }
    void SetLayoutType(ELayoutType type) { SetAndRelayout(type_, type); }
    ELayoutType GetLayoutType() const { return type_; }
    /// A row or column that does not fit wraps onto further lines. Meant for few children.
    void SetReflow(bool reflows) { SetAndRelayout(reflows_, reflows); }
    bool IsReflow() const { return reflows_; }

protected:
    void ComputeMinimumSize(EMeasure measure) override;
    /// Sizes and places the children in a cell with that corner.
    void PlaceChildren(const Core::C2DPoint& corner);

private:
    bool IsLine() const { return type_ == ELayoutType::Row || type_ == ELayoutType::Column; }
    /// That along which a row or column runs.
    EAxis GetAxis() const {
        return type_ == ELayoutType::Row ? EAxis::Horizontal : EAxis::Vertical;
    }

    Length GetRoomAcross(const CChildCell& child, const Core::C2DSize& size, EAxis axis) const;
    Core::C2DSize MeasureLine(EMeasure measure) const;
    Core::C2DSize MeasureStack(EMeasure measure) const;
    Core::C2DSize MeasureWrappedLines(EMeasure measure) const;

    // These four answer whether the content has to be measured again.
    bool TakeBackFlex();
    bool ApplyRatios();
    bool FlexLine();
    bool FlexStack();

    Length AlignChild(const CChildCell& child, EAxis axis, const Core::C2DPoint& corner) const;
    void PlaceChild(const CChildCell& child, const Core::C2DPoint& point,
                    const Core::C2DPoint& corner) const;
    void PlaceLine(const Core::C2DPoint& corner) const;
    void PlaceStack(const Core::C2DPoint& corner) const;
    void PlaceWrappedLines(const Core::C2DPoint& corner) const;
    CGroupLayoutCell* AddWrappedLine(CGroupLayoutCell& lines) const;

    CChildCells children_{*this};
    int spacing_;
    ELayoutType type_;
    bool reflows_ = false;
    bool isSwitchingOn_ = false; // the notifications
};

} // namespace Vantor::Layout
