#pragma once

#include "datamodel/CCaptureText.h"
#include "foundation/Core/TOwnership.h"
#include "graphics/drawers/ImageDrawers.h"
#include "graphics/text/CTextDrawer.h"
#include "gui/light/CLightWidget.h"

namespace Vantor::GUI::LightWidgets {

// Widgets that show a drawer and take no input. Whoever makes one sets up the drawer directly.

class CBitmapLightWidget : public TLightWidget<Graphics::CImageGraphics> {
public:
    Graphics::CImageGraphics& GetImageGraphics() { return GetDrawer(); }
};

class CGraphicsLightWidget : public CLightWidget {
public:
    /// Not null. A drawer that is not owned must outlive the widget.
    CGraphicsLightWidget(Graphics::I2DGraphics* graphics, bool isOwned);
    ~CGraphicsLightWidget() override;

    Graphics::I2DGraphics& GetGraphics() override { return *graphics_; }

private:
    Core::TOwnership<Graphics::I2DGraphics> graphics_;
};

/// Starts empty, in the system's colours.
class CTextLightWidget : public CLightWidget {
public:
    explicit CTextLightWidget(bool hasTransparentBackground);
    ~CTextLightWidget() override;

    Graphics::I2DGraphics& GetGraphics() override { return drawer_; }
    DataModel::CCaptureText& GetTextValue() { return text_; }
    Graphics::CTextDrawer& GetTextDrawer() { return drawer_; }

private:
    DataModel::CCaptureText text_{""};
    Graphics::CTextDrawer drawer_{text_};
};

} // namespace Vantor::GUI::LightWidgets
