/*
 * Builds a skin's tooltips from the attributes of an element. Each opener creates one kind of
 * tooltip and gives it its content: a fixed text, a linked string or a linked parameter. Both end
 * in AddTooltip, which reads the look and timing, registers the tooltip with the element and hands
 * ownership to the UI.
 */
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/builder/Links.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "SkinEngine/widgets/native/NativeParamWidgets.h"
#include "SkinEngine/widgets/native/NativeStringWidgets.h"
#include "graphics/text/CFont.h"

namespace Vantor::AppEngine {

using GUI::Widgets::CTooltipBase;

namespace {

void ReadTooltipAttributes(const CElement& element, CTooltipBase& tooltip) {
    const Containers::IConstNamedAttributes& attributes = element.GetAttributes();
    // The tooltip's present colour is the fallback, so a skin that names none keeps it.
    tooltip.SetBackgroundColor(
        ReadColor(attributes, "background_color", tooltip.GetBackgroundColor()));
    tooltip.SetTextColor(ReadColor(attributes, "text_color", tooltip.GetTextColor()));
    tooltip.SetDelay(element.GetInt("delay_ms", -1));
    tooltip.SetShowTime(element.GetInt("show_time_ms", -1));
    tooltip.SetShowOnClick(element.Is("show_on_click", "true"));
    Graphics::CFont font; // not that of the element around
    ReadFontAttributes(font, attributes);
    tooltip.SetFont(font);
}

// The tooltip must be registered before the move, which leaves the pointer null. The reference
// given to the element stays good, as the object itself keeps its address.
void AddTooltip(CElement& element, std::unique_ptr<CTooltipBase> tooltip) {
    ReadTooltipAttributes(element, *tooltip);
    element.RegisterWindowOpener(*tooltip);
    element.GetUI().AddNativeWidget(std::move(tooltip));
}

} // namespace

void OpenTooltip(CElement& element) {
    // The presence of "string_id" decides; a "text" beside it is then not read here.
    if (!element.Has("string_id")) {
        auto tooltip = std::make_unique<GUI::Widgets::CTooltip>();
        tooltip->SetText(element.GetText("text"));
        return AddTooltip(element, std::move(tooltip));
    }
    // The viewer starts on the model's missing string, so it has an object before the link below
    // is made.
    auto tooltip = std::make_unique<DataModel::GUIWidgets::CGUISysStringTooltip>(
        element.GetModel().GetMissingString());
    LinkConstString(element, tooltip->GetViewer());
    AddTooltip(element, std::move(tooltip));
}

void OpenParamTooltip(CElement& element) {
    auto tooltip = std::make_unique<DataModel::GUIWidgets::CGUISysParamTooltip>(
        element.GetModel().GetMissingParam(), element.Is("tip_style", "balloon"));
    LinkConstParam(element, tooltip->GetViewer());
    element.GetModelFactory().ReadValueFormat(tooltip->GetViewer().GetConverter(),
                                              element.GetAttributes());
    AddTooltip(element, std::move(tooltip));
}

} // namespace Vantor::AppEngine
