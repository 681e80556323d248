#pragma once

#include "SkinEngine/widgets/CGesture.h"
#include "datamodel/Controls/CParamControl.h"
#include "datamodel/Controls/CParamTextControl.h"
#include "foundation/Core/THolder.h"
#include "gui/osx/controls/Buttons.h"
#include "gui/osx/controls/CDropDownListWidgetBase.h"
#include "gui/osx/controls/CTextEditBoxBase.h"
#include "gui/osx/controls/Tooltips.h"

// The platform's controls, each bound to a parameter. That must outlive the widget or be replaced
// first, and must announce its changes on the user-interface thread.
namespace Vantor::DataModel::GUIWidgets {

/// Checked above the middle of the range; a click goes to one of its ends.
class CGUISysParamCheckBox : public GUI::Widgets::CCheckBoxBase, private GUI::IButtonEventsHandler {
public:
    explicit CGUISysParamCheckBox(Objects::ICaptureParam& param);

    Controls::CParamControl& GetControl() { return control_; }
    void Invalidate() override;

private:
    IButtonEventsHandler& GetEventsHandler() override { return *this; }
    void OnClick() override;

    Controls::CParamControl control_;
    CGesture gesture_{&control_};
    Core::TListener<CGUISysParamCheckBox> positionListener_{this,
                                                            &CGUISysParamCheckBox::Invalidate};
};

/// Its items stand for evenly spaced positions. Whoever has added them calls Invalidate, which
/// selects the nearest.
class CGUISysParamDropDownList : public GUI::Widgets::CDropDownListWidgetBase,
                                 private IDropDownListEventsHandler {
public:
    explicit CGUISysParamDropDownList(Objects::ICaptureParam& param);

    Controls::CParamControl& GetControl() { return control_; }
    void Invalidate() override;

private:
    IDropDownListEventsHandler& GetEventsHandler() override { return *this; }
    void OnSelectionBegin() override { gesture_.Begin(); }
    void OnSelectionChanged(int index) override;
    void OnSelectionEnd() override { gesture_.End(); }

    Controls::CParamControl control_;
    CGesture gesture_{&control_};
    Core::TListener<CGUISysParamDropDownList> positionListener_{
        this, &CGUISysParamDropDownList::Invalidate};
};

/// Writes what was typed when the editing ends, unless live update is switched on.
class CGUISysParamTextEditBox : private Core::THolder<Controls::CParamTextControl>,
                                public GUI::Widgets::CTextEditBoxBase {
public:
    explicit CGUISysParamTextEditBox(Objects::ICaptureParam& param);

    Controls::CParamTextControl& GetControl() { return held_; }
};

/// Shows the value of the parameter as text.
class CGUISysParamTooltip : private Core::THolder<Controls::CParamTextViewer>,
                            public GUI::Widgets::CTooltipBase {
public:
    /// The platform shows no balloons.
    explicit CGUISysParamTooltip(const Objects::IConstCaptureParam& param,
                                 bool /*isBalloon*/ = false)
        : THolder(&param), CTooltipBase(&held_) {}

    Controls::CParamTextViewer& GetViewer() { return held_; }
};

} // namespace Vantor::DataModel::GUIWidgets
