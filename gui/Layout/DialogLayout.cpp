/*
 * Builds layout trees in code. Each helper makes its cell with new and hands it to the parent as
 * owned, so the caller deletes nothing; PlaceAndFit comes last, once the tree is complete.
 */
#include "gui/Layout/DialogLayout.h"

namespace Vantor::Layout {

CLayoutOptions Aligned(EHAlign horizontal, EVAlign vertical) {
    CLayoutOptions options;
    options.SetHAlign(horizontal);
    options.SetVAlign(vertical);
    return options;
}

CGroupLayoutCell& AddGroup(IGroupLayoutCell& parent, ELayoutType type, int spacing,
                           const CLayoutOptions& options) {
    auto* const group = new CGroupLayoutCell(0, 0, 0, 0, spacing, type);
    parent.AddChild(group, options, true);
    return *group;
}

void AddEmptyCell(IGroupLayoutCell& parent) {
    AddGroup(parent, ELayoutType::Column, 0);
}

void AddWidgetCell(IGroupLayoutCell& parent, GUI::IWidget& widget, const CLayoutOptions& options) {
    parent.AddChild(new GUI::CWidgetLayoutCell(&widget), options, true);
}

void AddWidgetCell(IGroupLayoutCell& parent, GUI::ILightWidget& widget,
                   const CLayoutOptions& options) {
    parent.AddChild(new GUI::CLightWidgetLayoutCell(&widget), options, true);
}

void PlaceAndFit(GUI::CWidgetLayoutCell& root) {
    // Without this the root would keep the widget's own size, as the constructor of widget cells
    // switches automatic sizing off.
    root.SetAutoSize(true);
    root.PlaceAt({0, 0});
}

} // namespace Vantor::Layout
