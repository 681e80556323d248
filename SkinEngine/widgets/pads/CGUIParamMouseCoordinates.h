#pragma once

#include "datamodel/Controls/CParamControl.h"
#include "foundation/Core/events/CLifeGuard.h"
#include "graphics/drawers/PlainDrawers.h"
#include "gui/input/ForwardingTargets.h"
#include "gui/light/CLightWidget.h"

namespace Vantor::DataModel::GUIWidgets {

/// Writes where the pointer hovers over an area into two parameters. That is no edit by the user,
/// so there is no gesture.
class CMouseCoordinatesMouseControl : public GUI::CMouseTarget {
public:
    CMouseCoordinatesMouseControl(const Graphics::IConst2DSize& area, Controls::IParamControl& x,
                                  Controls::IParamControl& y)
        : area_(area), x_(x), y_(y) {}

    void OnMouseMove(const GUI::IMouseEvent& event) override { Follow(event.GetPosition()); }

protected:
    void Follow(const Core::C2DPoint& point);

private:
    const Graphics::IConst2DSize& area_;
    Controls::IParamControl& x_;
    Controls::IParamControl& y_;
    Core::CLifeGuard life_;
};

/// An invisible area that tells two parameters where the pointer is, to read values off a graph.
/// Belongs to its parent; the parameters must outlive it or be replaced first.
class CGUIParamMouseCoordinates : public GUI::TLightWidget<Graphics::C2DEmptyGraphics> {
public:
    CGUIParamMouseCoordinates(Objects::ICaptureParam* x, Objects::ICaptureParam* y)
        : x_(x), y_(y) {}

    Controls::CParamControl& GetXControl() { return x_; }
    Controls::CParamControl& GetYControl() { return y_; }

    GUI::IMouseTarget& GetMouseTarget() override { return mouse_; }

private:
    Controls::CParamControl x_;
    Controls::CParamControl y_;
    CMouseCoordinatesMouseControl mouse_{GetDrawer(), x_, y_};
};

} // namespace Vantor::DataModel::GUIWidgets
