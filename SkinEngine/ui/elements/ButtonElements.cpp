#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/attributes/ControlOptions.h"
#include "SkinEngine/ui/attributes/ImageAttributes.h"
#include "SkinEngine/ui/builder/AddWidget.h"
#include "SkinEngine/ui/builder/Links.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "SkinEngine/widgets/buttons/DropDownLists.h"

namespace Vantor::AppEngine {

namespace {

using Graphics::C2DEmptyGraphics;
using GUIWidgets::CParamKnobGraphics;
using GUIWidgets::CPushableImageWidgetGraphics;

void ReadPictures(const CElement& element, CParamKnobGraphics& drawer) {
    ReadFilmStrip(element, drawer);
}

void ReadPictures(const CElement& element, CPushableImageWidgetGraphics& drawer) {
    LoadStateImages(element, {"image"}, drawer.GetCatalog());
    drawer.FitSizeToImages();
}

void ReadPictures(const CElement&, C2DEmptyGraphics&) {}

template <class Button>
std::unique_ptr<Button> MakeParamButton(CElement& element) {
    auto button = std::make_unique<Button>(&element.GetModel().GetMissingParam());
    LinkParam(element, button->GetControl());
    ReadPictures(element, button->GetDrawer());
    ReadParamControlOptions(element, button->GetControl());
    return button;
}

template <template <class> class Button, class Drawer>
void AddButton(CElement& element, std::unique_ptr<Button<Drawer>> button) {
    ExposePushedState(element, button->GetState());
    const auto add = std::is_same_v<Drawer, C2DEmptyGraphics> ? AddAreaWidget : AddSizedWidget;
    add(element, std::move(button), kTakesMouse);
}

void ReadLoop(CElement& element, GUIWidgets::CButtonUserControl& control) {
    using Control = GUIWidgets::CButtonUserControl;
    control.SetLoop(!element.Is("loop", "false"));
    element.Expose("loop", "Loop", [&] {
        return DataModel::WrapParam(DataModel::MakeBooleanInfo("false;true", control.IsLoop()),
                                    control, &Control::IsLoop, &Control::SetLoop);
    });
}

template <class Button>
void OpenMenuButton(CElement& element) {
    auto button = MakeParamButton<Button>(element);
    element.Require(
        element.GetModelFactory().ReadValueFormat(button->GetConverter(), element.GetAttributes()));
    AddButton(element, std::move(button));
}

template <class Button>
void OpenActionButton(CElement& element) {
    auto button = std::make_unique<Button>(&element.GetModel().GetMissingAction());
    LinkAction(element, button->GetControl());
    ReadPictures(element, button->GetDrawer());
    button->GetUserControl().SetExecuteOnMouseDown(element.Is("execute_on_mouse_down", "true"));
    element.GetUI().AddCaptureSource(&button->GetControl());
    AddButton(element, std::move(button));
}

} // namespace

void OpenImageParamButton(CElement& element) {
    auto button = MakeParamButton<GUIWidgets::CGUIImageParamButton>(element);
    ReadLoop(element, button->GetUserControl());
    button->GetUserControl().SetResetModifierKeys(ReadResetModifier(element));
    AddButton(element, std::move(button));
}

void OpenInvisibleParamButton(CElement& element) {
    auto button = MakeParamButton<GUIWidgets::CGUIInvisibleParamButton>(element);
    ReadLoop(element, button->GetUserControl());
    AddButton(element, std::move(button));
}

void OpenImageParamToggleSwitch(CElement& element) {
    AddButton(element, MakeParamButton<GUIWidgets::CGUIImageParamToggleSwitch>(element));
}

void OpenInvisibleParamToggleSwitch(CElement& element) {
    AddButton(element, MakeParamButton<GUIWidgets::CGUIInvisibleParamToggleSwitch>(element));
}

void OpenImageParamMenuButton(CElement& element) {
    OpenMenuButton<GUIWidgets::CGUIImageParamDropDownList>(element);
}

void OpenInvisibleParamMenuButton(CElement& element) {
    OpenMenuButton<GUIWidgets::CGUIInvisibleParamDropDownList>(element);
}

void OpenImageActionButton(CElement& element) {
    OpenActionButton<GUIWidgets::CGUIImageActionButton>(element);
}

void OpenInvisibleActionButton(CElement& element) {
    OpenActionButton<GUIWidgets::CGUIInvisibleActionButton>(element);
}

} // namespace Vantor::AppEngine
