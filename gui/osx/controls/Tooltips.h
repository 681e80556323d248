#pragma once

#include "datamodel/CCaptureText.h"
#include "foundation/Core/C2DGeometry.h"
#include "foundation/Core/THolder.h"
#include "foundation/Core/events/TListener.h"
#include "graphics/CColor.h"
#include "gui/osx/runtime/CNativeRef.h"
#include "gui/widgets/IChildCreate.h"

#include <optional>

namespace Vantor::Graphics {
class IFont;
}

namespace Vantor::GUI {
class IWidgetBase;
}

namespace Vantor::GUI::Widgets {

/// Shows a text while the mouse rests on the widget in which it is created, its host. The text is
/// read each time, from a value that must outlive the tooltip; the host may go first.
/// User-interface thread only.
class CTooltipBase : public virtual IChildCreate {
public:
    using TextValue = Core::TIConstValue<const char*>;

    explicit CTooltipBase(const TextValue* text);
    ~CTooltipBase() override;

    /// False while the light widget is not hosted; the tooltip then waits for its next move.
    bool CreateInLightWidget(ILightWidget* host) override;
    bool CreateInWidget(IWidget* host) override;
    bool CreateInWindow(IWindow* host) override;
    void Detach();

    // Skins may ask for all these, but the platform gives every tooltip the same look and timing.
    void SetFont(const Graphics::IFont&) {}
    Graphics::CColor GetBackgroundColor() const { return {}; }
    void SetBackgroundColor(const Graphics::CColor&) {}
    Graphics::CColor GetTextColor() const { return {}; }
    void SetTextColor(const Graphics::CColor&) {}
    void SetDelay(int /*milliseconds*/) {}
    void SetShowTime(int /*milliseconds*/) {}
    void SetShowOnClick(bool) {}

private:
    struct COwnerMethods;

    void Attach(IWidgetBase& host, Core::IEventProvider& deleteEvent);
    void OnGeometryChanged();
    void UseViewOf(IWidget* widget);
    void LeaveView() { UseViewOf(nullptr); }
    void RemoveArea();
    bool IsOverHost(Core::C2DPoint pointInView) const;

    const TextValue& text_;
    const CNativeRef owner_;
    IWidget* widget_ = nullptr;           // the host is this one
    ILightWidget* lightWidget_ = nullptr; // or this one
    Core::TListener<CTooltipBase> sizeListener_{this, &CTooltipBase::OnGeometryChanged};
    Core::TListener<CTooltipBase> positionListener_{this, &CTooltipBase::OnGeometryChanged};
    Core::TListener<CTooltipBase> hostDeleteListener_{this, &CTooltipBase::Detach};

    IWidget* viewWidget_ = nullptr; // whose view has the area
    std::optional<long> areaTag_;
    Core::TListener<CTooltipBase> viewSizeListener_{this, &CTooltipBase::OnGeometryChanged};
    Core::TListener<CTooltipBase> viewDestroyListener_{this, &CTooltipBase::RemoveArea};
    Core::TListener<CTooltipBase> viewDeleteListener_{this, &CTooltipBase::LeaveView};
};

/// A tooltip with a text of its own, empty at first.
class CTooltip : private Core::THolder<DataModel::CCaptureText>, public CTooltipBase {
public:
    CTooltip() : THolder(""), CTooltipBase(&held_) {}

    void SetText(const char* text) { held_.SetValue(text); }
};

} // namespace Vantor::GUI::Widgets
