#pragma once

#include "graphics/drawers/C2DGraphicsBase.h"
#include "gui/light/CLightWidget.h"
#include "gui/light/CLightWidgetAdapter.h"
#include "tests/gui/GuiTest.h"

namespace Vantor::GUI {

/// A window that shows light widgets on black. Give it input and look at it with the functions of
/// User, on `host` and in its coordinates; the left and top edge of a widget take no clicks.
class LightWindowTest : public GuiTest {
protected:
    LightWindowTest() {
        top.SetSize(content.GetSize());
        host.CreateInWidget(&content);
    }

    /// The widget stays the caller's and may die at any time.
    void Show(ILightWidget& widget, const Core::C2DPoint& position = {}) {
        widget.SetPosition(position);
        top.AddChild(&widget, false);
    }

    void Show(ILightWidget& widget, const Core::C2DRectangle& frame) {
        widget.SetSize(frame.GetSize());
        Show(widget, frame.GetOrigin());
    }

    bool WritePng(const std::string& path) {
        platform::testing::Turn();
        return platform::testing::WritePng(User::WindowOf(host), path);
    }

    TLightWidget<Graphics::CColorDrawer> top{Graphics::CColor(), false};
    CLightWidgetAdapter host{&top, false};
};

} // namespace Vantor::GUI
