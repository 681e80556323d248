/*
 * Holds one widget for each kind of drawer and puts them all through the same two checks. The
 * first compares what a widget says about its opacity with the pixels it paints, at sizes that
 * match its pictures and at sizes that don't. The second draws each widget twice and counts the
 * memory calls of the second time. Both walk the map of widgets, so a new drawer is covered once
 * it is a member with an entry there, though its name may also belong in the expected lists.
 */
#include "SkinEngine/widgets/buttons/Buttons.h"
#include "SkinEngine/widgets/buttons/CGUIImageGroupBox.h"
#include "SkinEngine/widgets/graphs/GraphWidgets.h"
#include "SkinEngine/widgets/knobs/CGUIImageParamKnob.h"
#include "SkinEngine/widgets/knobs/CSkinLinearParamSlider.h"
#include "SkinEngine/widgets/pads/CGUIImageParamJoystick.h"
#include "SkinEngine/widgets/pads/CGUIXYZoomSelector.h"
#include "SkinEngine/widgets/texts/TextViewers.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "graphics/surfaces/CDrawSurface.h"
#include "tests/MemoryCalls.h"
#include "tests/SkinEngine/widgets/WidgetTest.h"
#include "tests/SkinEngine/widgets/graphs/TestFunctions.h"
#include "tests/datamodel/ClockedTimers.h"

#include <map>

// What holds for the drawers of all light widgets.
namespace Vantor::DataModel::GUIWidgets {
namespace {

using Graphics::CCanvas;

/// A widget for each kind of drawer, with opaque pictures of 20 x 20 pixels.
struct AllDrawers : testing::Test {
    AllDrawers() {
        // At the widths used here the text has to be abbreviated, so the checks include that work.
        // Without automatic sizing the widget keeps the size that SetSizes gives it.
        string.SetValue("A text that is too long for its widget");
        FillCatalog(knob.GetDrawer().GetCatalog(), 20, 40, 0);
        FillCatalog(button.GetDrawer().GetCatalog(), 20, 20, 0);
        FillCatalog(joystick.GetDrawer().GetCatalog(), 20, 20, 0);
        FillCatalog(slider.GetDrawer().GetBar().GetTrackImages(), 20, 20, 0);
        FillCatalog(slider.GetDrawer().GetBar().GetFilledImages(), 20, 20, 0);
        slider.GetDrawer().FitSizeToImages();
        // Black with full alpha differs from 0, the value by which CheckOpaqueWidgets knows an
        // unpainted pixel.
        const auto picture = Graphics::MakePicture(20, 20, 0xFF000000);
        image.GetDrawer().SetImage(*picture, nullptr);
        box.GetDrawer().SetImage(CImageGroupBoxGraphics::kCenter, *picture, nullptr);
        zoom.GetDrawer().SetBandRectangle({2, 2, 10, 10});
        text.GetDrawer().SetAutoSize(false);
        text.GetDrawer().SetFitTextMode(Graphics::EFitText::Abbreviate);
        history.GetDrawer().SetDuration(100);
    }

    void SetSizes(const Core::C2DSize& size) {
        for (const auto& [name, widget] : widgets)
            widget->SetSize(size);
    }

    /// The names of those that say they are opaque. They must then paint every pixel.
    std::string CheckOpaqueWidgets() {
        std::string names;
        for (const auto& [name, widget] : widgets) {
            if (widget->IsTransparent()) continue;
            names += name + " ";
            const CCanvas canvas(widget->GetSize().GetWidth(), widget->GetSize().GetHeight());
            widget->GetGraphics().Draw(*canvas.GetDrawSurface(), nullptr);
            EXPECT_EQ(canvas.CountOf(0), 0) << name;
        }
        return names;
    }

    // Members are destroyed in reverse order, so the pool comes first and outlives the widgets.
    // The timers, parameter, string and functions likewise precede the widgets that refer to them.
    const GUI::CNSAutoreleasePool pool;
    CClockedTimers timers;
    CHostParam param;
    Objects::CCaptureString string;
    CTestCurve curve;
    CTestSurface surface{[](double x, double y) { return x * y; }};

    CGUIImageParamKnob knob{&param};
    CSkinLinearParamSlider slider{&param};
    CGUIImageParamToggleSwitch button{&param};
    GUI::TLightWidget<Graphics::CImageGraphics> image;
    CGUIImageGroupBox box;
    CGUIImageParamJoystick joystick{&param, &param, &param};
    CGUIXYZoomSelector zoom{&param, &param, &param, &param, &param, &param};
    CGUIParamTextWidget value{param};
    CGUIStringViewer text{string, true};
    CGUIRuler ruler{param.GetInfo()};
    CGUICurveGridViewer grid{curve};
    CGUICurveViewer graph{curve};
    CXYCurvesViewer figure{curve, curve};
    CGUIColorScaleViewer scale{param.GetInfo()};
    CGUISurfaceColorMap map{surface};
    CGUICurveOverTimeColorMap history{&timers, curve};
    // The map comes last because it points to the members above. It is sorted by name, which gives
    // the alphabetical order in the expected strings.
    const std::map<std::string, GUI::CLightWidget*> widgets{
        {"knob", &knob},     {"slider", &slider},     {"button", &button}, {"image", &image},
        {"box", &box},       {"joystick", &joystick}, {"zoom", &zoom},     {"value", &value},
        {"text", &text},     {"ruler", &ruler},       {"grid", &grid},     {"graph", &graph},
        {"figure", &figure}, {"scale", &scale},       {"map", &map},       {"history", &history}};
};

// Nobody paints behind an opaque widget, so what it left out would show old pixels.
TEST_F(AllDrawers, AreOpaqueOnlyIfTheyPaintEveryPixel) {
    SetSizes({20, 20});
    // Twice the history's duration passes, so that its picture is full before it is checked.
    timers.Advance(200);
    EXPECT_EQ(CheckOpaqueWidgets(), "box button history image knob map scale slider value ");
    for (const Core::C2DSize size : {Core::C2DSize(30, 20), {20, 30}}) {
        SetSizes(size);
        // One side now exceeds the 20 pixels of the pictures, so the button, image, knob and
        // slider no longer cover their area. The box still does, since its centre fills any size.
        // The history gets no further time after the resize and drops out too.
        EXPECT_EQ(CheckOpaqueWidgets(), "box map scale value ");
    }
    scale.GetViewer().SetStepsCount(1);
    map.GetViewer().GetXAxisConfig().SetStepsCount(1);
    // With a single step the scale and the map no longer count as opaque, so they leave the list.
    EXPECT_EQ(CheckOpaqueWidgets(), "box value ");
}

TEST_F(AllDrawers, AllocateNothingOnceTheirSizesAreSteady) {
    SetSizes({50, 50});
    const CCanvas canvas(50, 50);
    const auto pixels = canvas.GetDrawSurface();
    // The platform makes objects of its own for each line of text. This surface asks for none.
    Graphics::CDrawSurface nowhere(nullptr);
    for (const auto& [name, widget] : widgets) {
        const bool hasText = widget == &value || widget == &text || widget == &ruler;
        const auto draw = [&] {
            timers.Wait(50);
            // The history is ticked before every draw, whichever widget is being measured, so its
            // own work must not allocate either.
            history.GetDrawer().Tick();
            widget->GetGraphics().Draw(hasText ? nowhere : *pixels, nullptr);
        };
        // The first draw may allocate, for instance to fit buffers to the new size. The count is
        // taken after it, and the second draw has to leave it unchanged.
        draw();
        const int before = GetMemoryCalls();
        draw();
        EXPECT_EQ(GetMemoryCalls(), before) << name;
    }
}

} // namespace
} // namespace Vantor::DataModel::GUIWidgets
