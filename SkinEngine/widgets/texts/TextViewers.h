#pragma once

#include "SkinEngine/widgets/TViewerWidget.h"
#include "datamodel/Controls/CParamTextControl.h"
#include "datamodel/Controls/StringControls.h"
#include "graphics/text/CTextDrawer.h"

namespace Vantor::DataModel::GUIWidgets {

/// Gives a drawer the text and background colours of the system.
void UseSystemColors(Graphics::CTextDrawer& drawer);

/// The value of a parameter as text, at first in the system's colours.
class CGUIParamTextWidget
    : public TViewerWidget<Controls::CParamTextViewer, Graphics::CTextDrawer> {
public:
    explicit CGUIParamTextWidget(const Objects::IConstCaptureParam& param);
};

/// The text of a string. It is hit by the mouse, but does nothing with it.
class CGUIStringViewer : public TViewerWidget<Controls::CStringViewer, Graphics::CTextDrawer> {
public:
    CGUIStringViewer(const Objects::IConstCaptureString& string, bool hasTransparentBackground);
};

} // namespace Vantor::DataModel::GUIWidgets
