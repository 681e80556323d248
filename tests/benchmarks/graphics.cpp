/*
 * Times drawing into a bitmap in memory, first one kind of drawing at a time and then thirty
 * widgets over a background. The canvas, pictures and drawers are made before each timing loop, so
 * their cost stays out of the result. The curve is the exception: its points are computed anew on
 * each draw, and that counts. The Editor benchmark repeats the same knob, label and curve in a
 * grid, so the single results help to tell which part of it is slow.
 */
#include "foundation/Core/values/TValue.h"
#include "graphics/drawers/ImageDrawers.h"
#include "graphics/surfaces/IDrawSurface.h"
#include "graphics/text/CTextDrawer.h"

#include <benchmark/benchmark.h>

#include <cmath>
#include <vector>

// What an editor paints, into a bitmap as its window does: 30 widgets have 16 ms on one core.

namespace {

using namespace Vantor;
using namespace Vantor::Graphics;
using Core::C2DSize;

class CCanvas {
public:
    IDrawSurface& GetSurface() { return *surface_; }

private:
    // The surface comes from the bitmap, so the bitmap has to be declared first: members are built
    // in this order and destroyed in reverse.
    const CDIBBitmap bitmap_{C2DSize(1000, 700), 24};
    const std::unique_ptr<IDrawSurface> surface_ = bitmap_.GetDrawSurface();
};

std::unique_ptr<ISharedImage> MakePicture(const C2DSize& size, const CColor& color) {
    const CDIBBitmap bitmap(size, 32);
    const auto surface = bitmap.GetDrawSurface();
    surface->SetFillColor(color);
    surface->FillRectangle({Core::C2DPoint(2, 2), size}); // with a transparent edge
    return bitmap.CreateImage();
}

struct CKnob {
    CKnob() {
        drawer.GetCatalog().SetCount(1);
        drawer.GetCatalog().SetImageWithAlpha(0, *MakePicture({100, 6400}, {200, 90, 30}), nullptr,
                                              255);
        // The strip is 6400 high, so 64 frames are 100 each. The count has to be set before the
        // size is fitted to a frame.
        drawer.SetFrameCount(64);
        drawer.FitSizeToFrames();
        drawer.SetFrame(31);
    }
    CMultiFilmStripDrawer drawer;
};

struct CLabel {
    CLabel() { drawer.SetTransparentBackground(true); }
    // Declared before the drawer, which is built from it.
    const Core::TValue<const char*> text{"Feedback level 12 dB"};
    CTextDrawer drawer{text};
};

void DrawCurve(IDrawSurface& surface) {
    std::vector<CFloatPoint> points(400);
    // The x values run from 0 to 399 and y stays within 50 ± 45, so from 5 to 95. The sine gets up
    // to about 20 radians, which makes a little over three waves.
    for (int i = 0; i < 400; ++i)
        points[static_cast<std::size_t>(i)] = {static_cast<float>(i),
                                               50 + 45 * std::sin(i / 20.0f)};
    surface.SetPenColor({255, 255, 255});
    surface.DrawPolyline(points.data(), 400);
}

void FilmStripFrame(benchmark::State& state) {
    CCanvas canvas;
    CKnob knob;
    for (auto _ : state)
        knob.drawer.Draw(canvas.GetSurface(), nullptr);
}
BENCHMARK(FilmStripFrame);

void Curve(benchmark::State& state) {
    CCanvas canvas;
    for (auto _ : state)
        DrawCurve(canvas.GetSurface());
}
BENCHMARK(Curve);

void Label(benchmark::State& state) {
    CCanvas canvas;
    CLabel label;
    for (auto _ : state)
        label.drawer.Draw(canvas.GetSurface(), nullptr);
}
BENCHMARK(Label);

void MeasureLabel(benchmark::State& state) {
    CLabel label;
    for (auto _ : state)
        benchmark::DoNotOptimize(label.drawer.MeasureText(0, nullptr));
}
BENCHMARK(MeasureLabel);

// In the order of EImageDrawMode, from a picture of the given size.
void Background(benchmark::State& state) {
    CCanvas canvas;
    CImageGraphics background;
    const auto side = static_cast<int>(state.range(1));
    background.SetImage(*MakePicture({side, side}, {40, 44, 52}), nullptr);
    background.SetDrawMode(static_cast<EImageDrawMode>(state.range(0)));
    background.SetSize({1000, 700});
    for (auto _ : state)
        background.Draw(canvas.GetSurface(), nullptr);
}
// The first number of a pair is the draw mode, the second the side of the square picture: {1, 64}
// covers 1000 by 700 in mode 1 from a picture of 64 by 64.
BENCHMARK(Background)->Args({0, 1000})->Args({1, 64})->Args({1, 1})->Args({2, 100});

void Editor(benchmark::State& state) {
    CCanvas canvas;
    CImageGraphics background;
    background.SetImage(*MakePicture({1000, 700}, {40, 44, 52}), nullptr);
    background.SetSize({1000, 700});
    CKnob knob;
    CLabel label;
    IDrawSurface& surface = canvas.GetSurface();
    for (auto _ : state) {
        background.Draw(surface, nullptr);
        for (int widget = 0; widget < 30; ++widget) {
            // Without saving and restoring, the offsets of the widgets would add up and the clips
            // would shrink to nothing.
            surface.SaveState();
            // Six columns and five rows: widget 29 is in column 5 and row 4, so it starts at (750,
            // 520) and ends at (900, 650), within the canvas.
            surface.Translate({widget % 6 * 150, widget / 6 * 130});
            // The curve is about 400 wide and the cell 150, so the clip cuts off more than half of
            // it.
            surface.ClipToRect({0, 0, 150, 130});
            knob.drawer.Draw(surface, nullptr);
            label.drawer.Draw(surface, nullptr);
            DrawCurve(surface);
            surface.RestoreState();
        }
    }
}
BENCHMARK(Editor)->Unit(benchmark::kMillisecond);

} // namespace
