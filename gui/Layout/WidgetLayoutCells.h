#pragma once

#include "gui/Layout/CGroupLayoutCell.h"

namespace Vantor::GUI {

class ILightWidget;
class IWidget;
class IWidgetBase;

/// A cell that moves, sizes and hides a widget, and lays out that widget's children in the widget's
/// own coordinates. It takes the widget's size once, when it is first sized, and does not follow
/// its content unless told to. The widget stays where it is when the cell goes, and must be alive
/// whenever the cell is laid out.
class CBaseWidgetLayoutCell : public Layout::CGroupLayoutCell {
public:
    void SetPreferredSize(const Core::C2DSize& size) override;
    void ApplySize() override;
    /// Until then it has not asked the widget.
    bool IsSized() const { return isSized_; }

    /// Unlike a hidden cell, a hidden widget keeps its room.
    void SetWidgetVisible(bool isVisible);
    bool IsWidgetVisible() const { return isWidgetVisible_; }

protected:
    CBaseWidgetLayoutCell(IWidgetBase& widget, int hMargin, int vMargin, int spacing,
                          Layout::ELayoutType type);

    void PlaceWidget(const Core::C2DPoint& position);

private:
    IWidgetBase& widget_;
    bool hasPreferredSize_ = false;
    bool isSized_ = false;
    bool isWidgetVisible_;
};

/// The cells of a light widget's children are this cell's own children.
class CLightWidgetLayoutCell : public CBaseWidgetLayoutCell {
public:
    CLightWidgetLayoutCell(ILightWidget* widget, int hMargin = 0, int vMargin = 0, int spacing = 0,
                           Layout::ELayoutType type = Layout::ELayoutType::Column);

    void Place(const Core::C2DPoint& origin, const Core::C2DPoint& position) override;
};

/// A native widget may have a border. Its children therefore belong to an inner group, which fills
/// the client area and has the margins, the spacing and the type given here.
class CWidgetLayoutCell : public CBaseWidgetLayoutCell {
public:
    CWidgetLayoutCell(IWidget* widget, int hMargin = 0, int vMargin = 0, int spacing = 0,
                      Layout::ELayoutType type = Layout::ELayoutType::Column);

    /// The widget in whose coordinates the cell is placed, where that is not the native parent.
    void SetWidget(const IWidgetBase* container) { container_ = container; }
    Layout::CGroupLayoutCell& GetInnerGroup() { return inner_; }

    void ApplySize() override;
    void Place(const Core::C2DPoint& origin, const Core::C2DPoint& position) override;

    Layout::ILayoutOptions* AddChild(ILayoutCell* child, const Layout::CLayoutOptions& options,
                                     bool isOwned) override {
        return inner_.AddChild(child, options, isOwned);
    }
    void RemoveChild(ILayoutCell* child, bool destroy) override {
        inner_.RemoveChild(child, destroy);
    }
    void RemoveChild(ILayoutCell* child) { RemoveChild(child, true); }
    void RemoveAllChildren() override { inner_.RemoveAllChildren(); }
    void SetInsertAfter(ILayoutCell* child) override { inner_.SetInsertAfter(child); }
    void SetInsertBefore(ILayoutCell* child) override { inner_.SetInsertBefore(child); }
    ILayoutCell* GetInsertAfter() const override { return inner_.GetInsertAfter(); }
    void SetInternalAlign(Layout::EHAlign horizontal, Layout::EVAlign vertical) override {
        inner_.SetInternalAlign(horizontal, vertical);
    }

private:
    IWidget& widget_;
    const IWidgetBase* container_ = nullptr;
    Layout::CGroupLayoutCell inner_;
};

} // namespace Vantor::GUI
