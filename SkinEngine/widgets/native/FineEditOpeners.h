#pragma once

#include "foundation/Core/C2DGeometry.h"

#include <memory>

namespace Vantor::GUI {
class ILightWidget;
}

namespace Vantor::DataModel::Controls {
class CStringControl;
class IParamControl;
} // namespace Vantor::DataModel::Controls

namespace Vantor::DataModel::GUIWidgets {

class CGUISysParamFineEditDialog;
class CGUISysStringFineEditDialog;

/// The fine-edit dialog of an input control, of which this is a member. The dialog that was opened
/// last goes with the next one, or with the opener; the edited control must outlive it.
class CParamFineEditOpener {
public:
    CParamFineEditOpener();
    ~CParamFineEditOpener();

    /// The point is in the coordinates of the widget.
    void Open(GUI::ILightWidget& widget, Controls::IParamControl& control,
              const Core::C2DPoint& point);
    /// For a key: in the middle of the widget.
    void Open(GUI::ILightWidget& widget, Controls::IParamControl& control);

private:
    std::unique_ptr<CGUISysParamFineEditDialog> dialog_;
};

/// The same for a string.
class CStringFineEditOpener {
public:
    CStringFineEditOpener();
    ~CStringFineEditOpener();

    void Open(GUI::ILightWidget& widget, Controls::CStringControl& control,
              const Core::C2DPoint& point);

private:
    std::unique_ptr<CGUISysStringFineEditDialog> dialog_;
};

} // namespace Vantor::DataModel::GUIWidgets
