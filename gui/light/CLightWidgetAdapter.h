#pragma once

#include "foundation/Core/TOwnership.h"
#include "foundation/Core/events/TListener.h"
#include "gui/input/CWidgetEventsTarget.h"
#include "gui/light/ILightWidget.h"
#include "gui/osx/views/CWidget.h"

#include <memory>

namespace Vantor::GUI {

/// The native widget that shows a tree of light widgets and hands them their input. It has the size
/// and the enabled state of the top widget, whose position has to stay (0, 0), and takes the mouse
/// only where a light widget does. User-interface thread only.
class CLightWidgetAdapter : public CWidget, public CWidgetEventsTarget {
public:
    /// Not null. A light widget that is not owned must outlive the adapter.
    CLightWidgetAdapter(ILightWidget* lightWidget, bool isOwned);
    ~CLightWidgetAdapter() override;

    ILightWidget* GetLightWidget() const { return lightWidget_.GetObject(); }
    /// The top widget stays.
    void RemoveAllLightWidgets();

    void SetMouseEnabled(bool isEnabled) override;
    void SetCursor(const ICursor* cursor) override { lightWidget_->SetCursor(cursor); }
    /// That of the light widget under the mouse.
    const ICursor* GetCursor() const override;

    Graphics::I2DGraphics* GetGraphics() const override;
    IWidgetEventsTarget& GetEventsTarget() override { return *this; }
    IMouseTarget& GetMouseTarget() override;
    IKeyboardTarget& GetKeyboardTarget() override;

    void OnSize(const ISizeEvent& event) override;
    void OnEnable(const IEnableEvent& event) override;
    void OnDestroy(const IEvent& event) override;

protected:
    bool CreateNativeInWidget(IWidget* parent) override;
    bool HitTestPoint(const Core::C2DPoint& point) const override;
    void OnNativeKeysLost() override;

private:
    class CInputManager;

    void OnLightWidgetResized() { SetSize(lightWidget_->GetSize()); }
    void OnLightWidgetEnabledChanged() { SetEnabled(lightWidget_->IsEnabled()); }

    Core::TOwnership<ILightWidget> lightWidget_;
    const std::shared_ptr<CInputManager> inputManager_;
    Core::TListener<CLightWidgetAdapter> resizeListener_{
        this, &CLightWidgetAdapter::OnLightWidgetResized};
    Core::TListener<CLightWidgetAdapter> enableListener_{
        this, &CLightWidgetAdapter::OnLightWidgetEnabledChanged};
};

} // namespace Vantor::GUI
