#pragma once

#include "gui/input/CWidgetEventsTarget.h"

namespace Vantor::GUI {

/// A window or native widget that is its own events target: the base of dialogs and panes, which
/// build their content in OnCreate and take it down in OnDestroy.
template <class Base>
class TOwnEventsTarget : public Base, public CWidgetEventsTarget {
public:
    IWidgetEventsTarget& GetEventsTarget() override { return *this; }

protected:
    TOwnEventsTarget() : CWidgetEventsTarget(Base::GetEventsTarget()) {}
};

} // namespace Vantor::GUI
