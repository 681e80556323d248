/*
 * Ties each widget to its drawer from construction to destruction. These constructors do the
 * connecting because GetGraphics does not reach their overrides while the base class is being
 * built.
 */
#include "gui/light/SimpleLightWidgets.h"

#include "gui/system/SystemServices.h"

namespace Vantor::GUI::LightWidgets {

CGraphicsLightWidget::CGraphicsLightWidget(Graphics::I2DGraphics* graphics, bool isOwned)
    : graphics_(graphics, isOwned) {
    ConnectGraphics();
}

CGraphicsLightWidget::~CGraphicsLightWidget() {
    // Done here, while graphics_ still exists and GetGraphics still reaches this class.
    DisconnectGraphics();
}

CTextLightWidget::CTextLightWidget(bool hasTransparentBackground) {
    drawer_.SetTransparentBackground(hasTransparentBackground);
    drawer_.SetBackgroundColor(GetSystemColor(ESystemColor::DialogBackground));
    drawer_.SetTextColor(GetSystemColor(ESystemColor::Text));
    ConnectGraphics();
}

CTextLightWidget::~CTextLightWidget() {
    DisconnectGraphics();
}

} // namespace Vantor::GUI::LightWidgets
