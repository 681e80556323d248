/*
 * Times the drawing of knobs, curves and color maps. The knob benchmark goes the whole way, from a
 * changed parameter through the message loop to a window; the others skip the window and let a
 * widget draw itself on a canvas. Their data comes from plain functions on axes from 0 to 1.
 */
#include "SkinEngine/widgets/graphs/GraphWidgets.h"
#include "SkinEngine/widgets/knobs/CGUIImageParamKnob.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "gui/light/CLightWidgetAdapter.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/windows/CWindow.h"
#include "platform/appkit/testing/Testing.h"
#include "tests/SkinEngine/widgets/graphs/TestFunctions.h"
#include "tests/datamodel/ClockedTimers.h"
#include "tests/graphics/Pictures.h"

#include <benchmark/benchmark.h>

#include <array>
#include <cmath>

// A frame at 60 a second has 16 ms.

namespace Vantor::DataModel::GUIWidgets {
namespace {

/// Adds up the pixels that it is asked to paint.
class CBackground : public Graphics::CColorDrawer {
public:
    CBackground() : CColorDrawer({40, 40, 40}, false) {}

    // Counts the area that is left after clipping, then paints as usual. The sum grows until a
    // benchmark sets it back to 0.
    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override {
        const Core::C2DRectangle area = GetAreaToDraw(clip);
        pixels += area.GetWidth() * area.GetHeight();
        CColorDrawer::Draw(surface, clip);
    }

    double pixels = 0;
};

// From the change of the parameter to the window's pixels. "knobs" is the area that was painted.
void TurnOneKnobOf30(benchmark::State& state) {
    constexpr int kSide = 100;
    constexpr int kFrames = 64;
    const GUI::CNSAutoreleasePool pool;
    platform::testing::UseNoScreen();
    std::array<Objects::CCaptureParam, 30> params;
    GUI::TLightWidget<CBackground> top;
    top.SetSize({10 * kSide, 3 * kSide});
    // 64 frames of 100 by 100 stacked in one picture, 6400 pixels high.
    const auto strip = Graphics::MakePicture(kSide, kSide * kFrames, 0x80604020);
    for (int i = 0; i < std::ssize(params); ++i) {
        // With a maximum of 63, every whole value stands for one of the 64 frames.
        params[i].GetInfo().SetMax(kFrames - 1);
        auto* knob = new CGUIImageParamKnob(&params[i]);
        knob->GetDrawer().SetImagesCount(kFrames);
        knob->GetDrawer().GetCatalog().SetImageWithAlpha(1, *strip, nullptr, 255);
        knob->GetDrawer().FitSizeToImages();
        // Ten knobs a row: number 14, the one that is turned, sits at 400, 100.
        knob->SetPosition({i % 10 * kSide, i / 10 * kSide});
        top.AddChild(knob, true);
    }
    GUI::CFrameWindow window;
    GUI::CLightWidgetAdapter host(&top, false);
    window.Create(nullptr);
    host.CreateInWindow(&window);
    window.BringToFront();
    // Lets the first full paint happen now; the count is cleared after it, so that only the
    // repaints caused by the knob are measured.
    platform::testing::Turn();

    top.GetDrawer().pixels = 0;
    int frame = 0;
    for (auto _ : state) {
        // Runs through 1 to 63, then 0, so the value differs from the last one in every iteration
        // and there is always something to repaint.
        params[14].SetValue(++frame % kFrames);
        platform::testing::Turn();
    }
    // Painted pixels in units of one knob's area, averaged over the iterations. 1 means that a
    // turn repaints the background under a single knob; 30 would be the whole panel.
    state.counters["knobs"] = {top.GetDrawer().pixels / (kSide * kSide),
                               benchmark::Counter::kAvgIterations};
}
BENCHMARK(TurnOneKnobOf30)->Unit(benchmark::kMicrosecond);

// Swings between 0.05 and 0.95, so it stays within the y axis of the test curve.
double Wave(double x) {
    return 0.5 + 0.45 * std::sin(20 * x);
}

/// Lets the widget draw itself, each time after the step.
template <class Step>
void DrawAgainAndAgain(benchmark::State& state, GUI::ILightWidget& widget, Core::C2DSize size,
                       Step step) {
    // The size, canvas and surface are set up once, outside the timing. Only the step and the
    // drawing are measured.
    widget.SetSize(size);
    const Graphics::CCanvas canvas(size.GetWidth(), size.GetHeight());
    const auto surface = canvas.GetDrawSurface();
    for (auto _ : state) {
        step();
        widget.GetGraphics().Draw(*surface, nullptr);
    }
}

void DrawACurveOf400Points(benchmark::State& state) {
    const GUI::CNSAutoreleasePool pool;
    CTestCurve curve;
    curve.Set(Wave);
    CGUICurveViewer graph(curve);
    graph.GetDrawer().SetAntiAlias(true);
    // The step is empty: nothing changes between drawings, so this is the cost of drawing the same
    // curve again.
    DrawAgainAndAgain(state, graph, {400, 100}, [] {});
}
BENCHMARK(DrawACurveOf400Points)->Unit(benchmark::kMicrosecond);

void DrawAColorMapOf500By100(benchmark::State& state) {
    const GUI::CNSAutoreleasePool pool;
    const CTestSurface surface([](double x, double y) { return x * y; });
    CGUISurfaceColorMap map(surface);
    map.GetDrawer().SetLowColor({0, 0, 255});
    map.GetDrawer().SetHighColor({255, 0, 0});
    DrawAgainAndAgain(state, map, {500, 100}, [] {});
}
BENCHMARK(DrawAColorMapOf500By100)->Unit(benchmark::kMicrosecond);

void TickAndDrawAHistoryOf500By100(benchmark::State& state) {
    const GUI::CNSAutoreleasePool pool;
    // Declared before the map, which is given its address, and therefore destroyed after it.
    CClockedTimers timers;
    CTestCurve curve;
    curve.Set(Wave);
    CGUICurveOverTimeColorMap map(&timers, curve);
    // The clock moves on by 50 before each drawing, so the history's own work is timed together
    // with the drawing.
    DrawAgainAndAgain(state, map, {500, 100}, [&] { timers.Advance(50); });
}
BENCHMARK(TickAndDrawAHistoryOf500By100)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Vantor::DataModel::GUIWidgets
