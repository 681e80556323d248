#pragma once

#include "datamodel/Controls/StringControls.h"
#include "foundation/Core/THolder.h"
#include "gui/osx/controls/CTextEditBoxBase.h"
#include "gui/osx/controls/Tooltips.h"

// The platform's controls, each bound to a string. That must outlive the widget or be replaced
// first, and must announce its changes on the user-interface thread.
namespace Vantor::DataModel::GUIWidgets {

/// Writes every change at once, unless live update is switched off.
class CGUISysStringEditBox : private Core::THolder<Controls::CStringControl>,
                             public GUI::Widgets::CTextEditBoxBase {
public:
    explicit CGUISysStringEditBox(Objects::ICaptureString& string)
        : THolder(&string), CTextEditBoxBase(&held_) {}

    Controls::CStringControl& GetControl() { return held_; }
};

/// Shows the text of the string.
class CGUISysStringTooltip : private Core::THolder<Controls::CStringViewer>,
                             public GUI::Widgets::CTooltipBase {
public:
    /// The platform shows no balloons.
    explicit CGUISysStringTooltip(const Objects::IConstCaptureString& string,
                                  bool /*isBalloon*/ = false)
        : THolder(&string), CTooltipBase(&held_) {}

    Controls::CStringViewer& GetViewer() { return held_; }
};

} // namespace Vantor::DataModel::GUIWidgets
