/*
 * Opens an editor for the string on a left click and writes its default value on a right press,
 * both only while the widget is enabled.
 */
#include "SkinEngine/widgets/texts/CGUIStringEditableViewer.h"

#include "datamodel/Objects/descriptions/IStringInfo.h"
#include "gui/input/Events.h"

namespace Vantor::DataModel::GUIWidgets {

CGUIStringEditableViewer::CGUIStringEditableViewer(Objects::ICaptureString& string,
                                                   bool hasTransparentBackground)
    : TViewerWidget(DrawViewer, string) {
    GetDrawer().SetTransparentBackground(hasTransparentBackground);
    SetMouseEnabled(true);
}

void CGUIStringEditableViewer::CMouseEvents::OnLeftClick(const GUI::IMouseEvent& event) {
    if (owner_.IsEnabled()) fineEdit_.Open(owner_, owner_.GetViewer(), event.GetPosition());
}

void CGUIStringEditableViewer::CMouseEvents::OnRightButtonDown(const GUI::IMouseEvent&) {
    if (!owner_.IsEnabled()) return;
    Controls::CStringControl& string = owner_.GetViewer();
    // The default is read from the string's description at each press, and the write happens
    // within the reset gesture.
    reset_.Finish([&] { string.SetValue(string.GetInfo().GetDefaultValue()); });
}

} // namespace Vantor::DataModel::GUIWidgets
