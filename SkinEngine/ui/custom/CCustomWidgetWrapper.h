/*
 * Declares a light widget whose drawing and input are answered by adapters around a custom widget.
 * Callers reach the adapters through the overridden getters, and the custom widget can ask for a
 * repaint through the notifier's InvalidateRect.
 */
#pragma once

#include "SkinEngine/ui/custom/ICustomWidget.h"
#include "foundation/Core/IConnect.h"
#include "gui/light/CLightWidget.h"

namespace Vantor::AppEngine {

/// Makes a light widget of a custom widget, which it owns.
class CCustomWidgetWrapper : public GUI::CLightWidget,
                             public IAppGuiNotifier,
                             public Core::IDisconnect {
public:
    explicit CCustomWidgetWrapper(std::unique_ptr<ICustomWidget> widget);
    ~CCustomWidgetWrapper() override;

    ICustomWidget& GetCustomWidget() { return *widget_; }

    Graphics::I2DGraphics& GetGraphics() override { return *graphics_; }
    GUI::IMouseTarget& GetMouseTarget() override { return *mouse_; }
    GUI::IKeyboardTarget& GetKeyboardTarget() override { return *keyboard_; }

    using CLightWidget::InvalidateRect;
    void InvalidateRect(int x, int y, int width, int height) override;
    void Disconnect() override { widget_->Disconnect(); }

private:
    // Declared before the adapters, which refer to it: it is built first and destroyed last.
    const std::unique_ptr<ICustomWidget> widget_;
    const std::unique_ptr<Graphics::I2DGraphics> graphics_;
    const std::unique_ptr<GUI::IMouseTarget> mouse_;
    const std::unique_ptr<GUI::IKeyboardTarget> keyboard_;
};

} // namespace Vantor::AppEngine
