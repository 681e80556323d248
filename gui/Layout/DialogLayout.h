#pragma once

#include "gui/Layout/WidgetLayoutCells.h"

// Short forms for layouts that are built in code and placed once. The parent owns what is added.
namespace Vantor::Layout {

CLayoutOptions Aligned(EHAlign horizontal, EVAlign vertical = EVAlign::Center);

/// Without margins.
CGroupLayoutCell& AddGroup(IGroupLayoutCell& parent, ELayoutType type, int spacing,
                           const CLayoutOptions& options = {});
/// Takes a place in a table, or one more spacing in a group.
void AddEmptyCell(IGroupLayoutCell& parent);
void AddWidgetCell(IGroupLayoutCell& parent, GUI::IWidget& widget,
                   const CLayoutOptions& options = {});
void AddWidgetCell(IGroupLayoutCell& parent, GUI::ILightWidget& widget,
                   const CLayoutOptions& options = {});

/// Arranges the children and gives the root's widget the size that they need.
void PlaceAndFit(GUI::CWidgetLayoutCell& root);

} // namespace Vantor::Layout
