#pragma once

#include "foundation/Core/IUpdate.h"
#include "foundation/Core/events/TListener.h"
#include "foundation/Core/values/TValue.h"
#include "gui/light/ILightWidget.h"

namespace Vantor::DataModel::GUIWidgets {

namespace InactiveWidget {
/// The looks of a widget that takes no input; their numbers are those of its pictures.
enum class EStateValue { Inactive, Active };
inline constexpr int kStatesCount = 2;
} // namespace InactiveWidget

/// The look of a meter: active while it is enabled. A member of that widget.
class CInactiveWidgetState : public Core::TValue<InactiveWidget::EStateValue>,
                             public Core::IUpdate {
public:
    explicit CInactiveWidgetState(GUI::ILightWidget& widget) : widget_(widget) {
        widgetListener_.ListenTo(&widget.GetStateValue().GetValueChangedEvent());
        Update();
    }

    void Update() final {
        using enum InactiveWidget::EStateValue;
        SetValue(widget_.IsEnabled() ? Active : Inactive);
    }

private:
    const GUI::ILightWidget& widget_;
    Core::TListener<CInactiveWidgetState> widgetListener_{this, &CInactiveWidgetState::Update};
};

} // namespace Vantor::DataModel::GUIWidgets
