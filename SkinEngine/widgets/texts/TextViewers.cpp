/*
 * Sets up widgets that only show text. The viewer in the base class supplies the text, and the
 * constructors here choose just colours, background and mouse behaviour.
 */
#include "SkinEngine/widgets/texts/TextViewers.h"

#include "gui/system/SystemServices.h"

namespace Vantor::DataModel::GUIWidgets {

void UseSystemColors(Graphics::CTextDrawer& drawer) {
    drawer.SetBackgroundColor(GUI::GetSystemColor(GUI::ESystemColor::TextBackground));
    drawer.SetTextColor(GUI::GetSystemColor(GUI::ESystemColor::Text));
}

CGUIParamTextWidget::CGUIParamTextWidget(const Objects::IConstCaptureParam& param)
    : TViewerWidget(DrawViewer, param) {
    // Only a start: a later call to the drawer's setters replaces these colours.
    UseSystemColors(GetDrawer());
}

CGUIStringViewer::CGUIStringViewer(const Objects::IConstCaptureString& string,
                                   bool hasTransparentBackground)
    : TViewerWidget(DrawViewer, string) {
    GetDrawer().SetTransparentBackground(hasTransparentBackground);
    SetMouseEnabled(true);
}

} // namespace Vantor::DataModel::GUIWidgets
