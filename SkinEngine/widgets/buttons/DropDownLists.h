#pragma once

#include "SkinEngine/widgets/buttons/Buttons.h"
#include "datamodel/Controls/CParamTextControl.h"
#include "datamodel/Objects/captured/CAction.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "foundation/Core/THolder.h"

namespace Vantor::GUI {
class IMenu;
}

namespace Vantor::DataModel::GUIWidgets {

/// Pops up a menu of all steps of a parameter over a widget. The gesture lasts while the menu is
/// open; a continuous parameter gets no menu.
class CDropDownListButtonAction : public virtual Objects::IConstAction, public Core::CEnable {
public:
    explicit CDropDownListButtonAction(Objects::ICaptureParam* param) : control_(param) {}

    void SetWidget(GUI::ILightWidget& widget) { widget_ = &widget; }
    Controls::CParamControl& GetControl() { return control_; }
    /// Makes the texts of the entries.
    Objects::CParamDataToText& GetConverter() { return textViewer_.GetConverter(); }

    void Execute() override;
    const Objects::IConstActionInfo& GetInfo() const override { return info_; }

    /// What is chosen from a menu that is open now changes nothing.
    void Interrupt() { gesture_.End(); }

private:
    void AddEntries(GUI::IMenu& menu, int count);

    Objects::CActionInfo info_;
    GUI::ILightWidget* widget_ = nullptr;
    Controls::CParamControl control_;
    Objects::CCaptureParam entry_;
    Controls::CParamTextViewer textViewer_{&entry_};
    CGesture gesture_{&control_};
};

/// Stands in front of a button's input, and resets the parameter at a right click and at "d".
class CSkinParamDropDownUserControl : public GUI::CMouseTarget, public GUI::CKeyboardTarget {
public:
    CSkinParamDropDownUserControl(CPushUserControl& next, const GUI::ILightWidget& widget,
                                  Controls::IParamControl& control)
        : CMouseTarget(&next), CKeyboardTarget(&next), widget_(widget), control_(control) {}

    void OnRightClick(const GUI::IMouseEvent& event) override;
    void OnKeyDown(const GUI::IKeyEvent& event) override;
    bool AcceptsKey(const GUI::IKeyEvent& event) override;

private:
    const GUI::ILightWidget& widget_;
    Controls::IParamControl& control_;
    CGesture reset_{&control_};
};

/// A button that offers the values of a parameter in a menu: the choice of an enumeration.
template <class Drawer>
class TParamDropDownList : private Core::TRefHolder<CDropDownListButtonAction>,
                           public TActionButton<Drawer> {
public:
    explicit TParamDropDownList(Objects::ICaptureParam* param)
        : THolder(param), TActionButton<Drawer>(&held_) {
        held_.SetWidget(*this);
    }

    /// That of the parameter, not that of the action.
    Controls::CParamControl& GetControl() { return held_.GetControl(); }
    Objects::CParamDataToText& GetConverter() { return held_.GetConverter(); }

    GUI::IMouseTarget& GetMouseTarget() override { return dropDownControl_; }
    GUI::IKeyboardTarget& GetKeyboardTarget() override { return dropDownControl_; }

private:
    CSkinParamDropDownUserControl dropDownControl_{this->GetUserControl(), *this, GetControl()};
    CInterruptListener interruptListener_{*this, {&GetControl()}, [this] { held_.Interrupt(); }};
};

using CGUIImageParamDropDownList = TParamDropDownList<CPushableImageWidgetGraphics>;
using CGUIInvisibleParamDropDownList = TParamDropDownList<Graphics::C2DEmptyGraphics>;

} // namespace Vantor::DataModel::GUIWidgets
