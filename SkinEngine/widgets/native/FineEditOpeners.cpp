#include "SkinEngine/widgets/native/FineEditOpeners.h"

#include "SkinEngine/widgets/native/FineEditDialogs.h"
#include "gui/light/ILightWidget.h"

namespace Vantor::DataModel::GUIWidgets {

namespace {

template <class Dialog, class Control>
void Reopen(std::unique_ptr<Dialog>& dialog, GUI::ILightWidget& widget, Control& control,
            const Core::C2DPoint& point) {
    dialog.reset(); // its gesture ends before the next begins
    dialog = std::make_unique<Dialog>(control);
    dialog->OpenAt(widget, point);
}

} // namespace

CParamFineEditOpener::CParamFineEditOpener() = default;
CParamFineEditOpener::~CParamFineEditOpener() = default;

void CParamFineEditOpener::Open(GUI::ILightWidget& widget, Controls::IParamControl& control,
                                const Core::C2DPoint& point) {
    Reopen(dialog_, widget, control, point);
}

void CParamFineEditOpener::Open(GUI::ILightWidget& widget, Controls::IParamControl& control) {
    const Core::C2DSize size = widget.GetSize();
    Open(widget, control, {size.GetWidth() / 2, size.GetHeight() / 2});
}

CStringFineEditOpener::CStringFineEditOpener() = default;
CStringFineEditOpener::~CStringFineEditOpener() = default;

void CStringFineEditOpener::Open(GUI::ILightWidget& widget, Controls::CStringControl& control,
                                 const Core::C2DPoint& point) {
    Reopen(dialog_, widget, control, point);
}

} // namespace Vantor::DataModel::GUIWidgets
