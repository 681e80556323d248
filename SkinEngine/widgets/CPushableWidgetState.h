#pragma once

#include "foundation/Core/IUpdate.h"
#include "foundation/Core/events/TListener.h"
#include "foundation/Core/values/TValue.h"

namespace Vantor::GUI {
class ILightWidget;
}

namespace Vantor::DataModel::GUIWidgets {

namespace PushableWidget {
/// The looks of whatever can be clicked; their numbers are those of its pictures. The first four
/// are the states that every widget has.
enum class EStateValue { Disabled, Normal, Focused, MouseOver, Pushed };
inline constexpr int kStatesCount = 5;
using IStateValue = Core::TIConstValue<EStateValue>;
} // namespace PushableWidget

/// Decides the look of a widget that can be clicked: disabled wins over pushed, and pushed over the
/// mouse and the focus. A member of that widget, whose input controls set the pushed flag.
class CPushableWidgetState : public Core::TValue<PushableWidget::EStateValue>,
                             public Core::IUpdate {
public:
    explicit CPushableWidgetState(GUI::ILightWidget& widget);

    void SetPushed(bool isPushed);
    /// Never while the widget is disabled, so that the answer changes only together with the look.
    bool IsPushed() const { return GetValue() == PushableWidget::EStateValue::Pushed; }
    void Update() override { SetValue(Evaluate()); }

private:
    PushableWidget::EStateValue Evaluate() const;

    const GUI::ILightWidget& widget_;
    bool isPushed_ = false;
    Core::TListener<CPushableWidgetState> widgetListener_{this, &CPushableWidgetState::Update};
};

} // namespace Vantor::DataModel::GUIWidgets
