#pragma once

#include "gui/light/CLightWidget.h"

namespace Vantor::DataModel::GUIWidgets {

/// A light widget that shows objects of the model: a viewer on them, and a drawer on that viewer.
/// Whoever makes it sets up both directly. The objects must outlive it, or be replaced in the
/// viewer first. It lets the mouse through to what lies behind.
template <class Viewer, class Drawer>
class TViewerWidget : public GUI::CLightWidget {
public:
    ~TViewerWidget() override { DisconnectGraphics(); }

    Graphics::I2DGraphics& GetGraphics() override { return drawer_; }
    Viewer& GetViewer() { return viewer_; }
    Drawer& GetDrawer() { return drawer_; }

protected:
    using MakeDrawer = Drawer (*)(Viewer& viewer);

    static Drawer DrawViewer(Viewer& viewer) { return Drawer(viewer); }

    template <class... Objects>
    explicit TViewerWidget(MakeDrawer makeDrawer, Objects&... objects)
        : viewer_(&objects...), drawer_(makeDrawer(viewer_)) {
        ConnectGraphics();
        SetMouseEnabled(false);
    }

private:
    Viewer viewer_;
    Drawer drawer_;
};

} // namespace Vantor::DataModel::GUIWidgets
