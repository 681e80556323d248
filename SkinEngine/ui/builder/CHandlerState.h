#pragma once

#include "SkinEngine/ui/attributes/StyleAttributes.h"

namespace Vantor::GUI {
class ILightWidget;
class IMenu;
class IWidget;
} // namespace Vantor::GUI

namespace Vantor::GUI::OpenGL {
class I3DObject;
}

namespace Vantor::Layout {
class CTableLayoutCell;
class IGroupLayoutCell;
} // namespace Vantor::Layout

namespace Vantor::AppEngine {

/// What an element hands down to those inside it. Each open element has its own copy of its
/// parent's, and its close drops the copy: so nothing is undone that was never done, however far a
/// refused element got. All pointers are borrowed and may be null.
struct CHandlerState {
    CTextStyle style;
    Layout::IGroupLayoutCell* group = nullptr;
    Layout::CTableLayoutCell* table = nullptr;
    /// Widgets go into the light parent if there is one.
    GUI::ILightWidget* lightParent = nullptr;
    GUI::IWidget* nativeParent = nullptr;
    /// The view that the next one in the same parent lies directly above.
    GUI::IWidget* previousView = nullptr;
    GUI::OpenGL::I3DObject* scene = nullptr;
    GUI::IMenu* menu = nullptr;
    /// When false, each widget gets a view of its own.
    bool isLightMode = true;
    /// How many elements are open, those around a collection included.
    int depth = 0;
};

} // namespace Vantor::AppEngine
