#pragma once

#include "gui/widgets/IWidget.h"

namespace Vantor::GUI {

class IButton : public virtual IWidget {
public:
    /// Whether the Return key presses it. Dialogs leave this to their CDefaultButtonManager.
    virtual void SetDefault(bool isDefault) = 0;
    /// As the user would.
    virtual void Click() = 0;
};

class IButtonEventsHandler {
public:
    virtual void OnClick() = 0;
    virtual ~IButtonEventsHandler() = default;
};

} // namespace Vantor::GUI
