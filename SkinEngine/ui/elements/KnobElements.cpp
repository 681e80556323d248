#include "SkinEngine/ui/attributes/ControlOptions.h"
#include "SkinEngine/ui/attributes/ImageAttributes.h"
#include "SkinEngine/ui/builder/AddWidget.h"
#include "SkinEngine/ui/builder/Links.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "SkinEngine/widgets/knobs/CGUIImageParamKnob.h"
#include "SkinEngine/widgets/knobs/CSkinLinearParamSlider.h"
#include "SkinEngine/widgets/knobs/Meters.h"

namespace Vantor::AppEngine {

namespace {

using GUIWidgets::CBarAndThumbGraphics;

template <class Widget>
std::unique_ptr<Widget> MakeMeter(CElement& element) {
    auto meter = std::make_unique<Widget>(&element.GetModel().GetMissingParam());
    LinkConstParam(element, meter->GetViewer());
    return meter;
}

// For a knob or a slider that has its size: that of a slider resets its pixel range.
template <class Widget>
void AddDraggedWidget(CElement& element, std::unique_ptr<Widget> widget) {
    LinkParam(element, widget->GetControl());
    ReadParamControlOptions(element, widget->GetControl());
    if (const auto range = element.GetGivenInt("pixel_range")) widget->SetPixelRange(*range);
    widget->GetMouseControl().SetResetModifierKeys(ReadResetModifier(element));
    ExposePushedState(element, widget->GetState());
    AddSizedWidget(element, std::move(widget), kTakesMouse);
}

bool IsHorizontal(const CElement& element) {
    return element.Is("orientation", "horizontal");
}

Core::C2DPoint ReadReferencePoint(const CElement& element, const std::string& prefix) {
    return {element.GetInt(prefix + "h_center", CBarAndThumbGraphics::kMiddle),
            element.GetInt(prefix + "v_center", CBarAndThumbGraphics::kMiddle)};
}

void ReadBarAndThumb(const CElement& element, CBarAndThumbGraphics& drawer) {
    GUIWidgets::CMultiBitmapLinearDrawer& bar = drawer.GetBar();
    bar.SetMarginBefore(element.GetInt("margin_before", 0));
    bar.SetMarginAfter(element.GetInt("margin_after", 0));
    LoadStateImages(element, {"image"}, bar.GetTrackImages());
    LoadStateImages(element, {"image", "_selected"}, bar.GetFilledImages());
    LoadStateImages(element, {"thumb_image"}, drawer.GetThumb().GetCatalog());
    drawer.FitSizeToImages();
    drawer.SetSize(ReadSize(element, drawer.GetSize()));
}

} // namespace

void OpenImageParamKnob(CElement& element) {
    auto knob =
        std::make_unique<GUIWidgets::CGUIImageParamKnob>(&element.GetModel().GetMissingParam());
    knob->SetOrientation(IsHorizontal(element));
    ReadFilmStrip(element, knob->GetDrawer());
    AddDraggedWidget(element, std::move(knob));
}

void OpenImageParamSlider(CElement& element) {
    auto slider =
        std::make_unique<GUIWidgets::CSkinLinearParamSlider>(&element.GetModel().GetMissingParam());
    slider->SetOrientation(IsHorizontal(element));
    slider->GetDrawer().SetBarReferencePoint(ReadReferencePoint(element, ""));
    slider->GetDrawer().SetThumbReferencePoint(ReadReferencePoint(element, "thumb_"));
    ReadBarAndThumb(element, slider->GetDrawer());
    AddDraggedWidget(element, std::move(slider));
}

void OpenImageParamMeter(CElement& element) {
    auto meter = MakeMeter<GUIWidgets::CGUIImageParamMeter>(element);
    ReadFilmStrip(element, meter->GetDrawer());
    ReadParamViewerOptions(element, meter->GetViewer());
    AddSizedWidget(element, std::move(meter), kIgnoresMouse);
}

void OpenImageParamLinearMeter(CElement& element) {
    auto meter = MakeMeter<GUIWidgets::CGUIImageParamLinearMeter>(element);
    meter->GetDrawer().GetBar().SetHorizontal(IsHorizontal(element));
    ReadBarAndThumb(element, meter->GetDrawer());
    ReadParamViewerOptions(element, meter->GetViewer());
    AddSizedWidget(element, std::move(meter), kIgnoresMouse);
}

} // namespace Vantor::AppEngine
