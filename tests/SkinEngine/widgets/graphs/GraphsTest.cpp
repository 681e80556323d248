/*
 * Tests the widgets that draw grids, curves, rulers and colour maps, together with the gradient
 * behind the colours. A test sets up axes and functions, configures a widget and then draws it in
 * one of two ways: CPicture renders it to pixels, and CRecording notes the drawing calls
 * themselves. Both draw once, while being constructed, so a new one is made after each change of
 * settings. Sizes are mostly one more than a round number, which makes the distance from first to
 * last pixel easy to divide. The last fixture runs one of each widget over the same objects, up to
 * extreme axes.
 */
#include "SkinEngine/widgets/graphs/GraphWidgets.h"
#include "graphics/surfaces/CDrawSurface.h"
#include "tests/SkinEngine/widgets/graphs/TestFunctions.h"
#include "tests/datamodel/ClockedTimers.h"
#include "tests/datamodel/EventLog.h"
#include "tests/graphics/CRedrawCounter.h"
#include "tests/graphics/Pictures.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>
#include <string>
#include <vector>

namespace Vantor::DataModel::GUIWidgets {
namespace {

using Core::C2DPoint;
using Core::C2DSize;
using Graphics::CCanvas;
using Graphics::CColor;
using Graphics::CFloatPoint;
using Numbers = std::vector<int>;
using Points = std::vector<CFloatPoint>;

// Pixels are 0xAARRGGBB. A pixel of 0 has no opacity and is one that nothing was drawn on, unlike
// kBlack.
constexpr std::uint32_t kBlack = 0xFF000000;
constexpr std::uint32_t kWhite = 0xFFFFFFFF;
constexpr std::uint32_t kRed = 0xFFFF0000;
constexpr std::uint32_t kGreen = 0xFF00FF00;
constexpr std::uint32_t kBlue = 0xFF0000FF;

/// A picture of what the widget draws.
struct CPicture : CCanvas {
    explicit CPicture(GUI::ILightWidget& widget)
        : CCanvas(widget.GetSize().GetWidth(), widget.GetSize().GetHeight()) {
        widget.GetGraphics().Draw(*GetDrawSurface(), nullptr);
    }

    Numbers FindInRow(int y, std::uint32_t pixel) const {
        Numbers found;
        for (int x = 0; x < GetSize().GetWidth(); ++x)
            if (At(x, y) == pixel) found.push_back(x);
        return found;
    }
    Numbers FindInColumn(int x, std::uint32_t pixel) const {
        Numbers found;
        for (int y = 0; y < GetSize().GetHeight(); ++y)
            if (At(x, y) == pixel) found.push_back(y);
        return found;
    }
    // Reads the blue byte alone, which is enough only where the colours run from black to white.
    int GetGrey(int x, int y) const { return static_cast<int>(At(x, y) & 0xFF); }
};

/// What the widget asks a surface to draw.
struct CRecording : Graphics::CDrawSurface {
    struct CLabel {
        std::string text;
        Core::C2DRectangle area;
    };

    explicit CRecording(GUI::ILightWidget& widget) : CDrawSurface(nullptr) {
        // The virtual calls made from here reach the overrides below, because the members are
        // already constructed and the object is a CRecording by the time the body runs. A class
        // derived from it would not have its own overrides called.
        widget.GetGraphics().Draw(*this, nullptr);
    }

    static CFloatPoint Widen(const C2DPoint& point) {
        return {static_cast<float>(point.GetX()), static_cast<float>(point.GetY())};
    }
    void DrawLine(const CFloatPoint& from, const CFloatPoint& to) override {
        lineEnds.insert(lineEnds.end(), {from, to});
    }
    // Whole-pixel lines land in the same list as fractional ones, so a test need not know which
    // overload the widget chose.
    void DrawLine(const C2DPoint& from, const C2DPoint& to) override {
        DrawLine(Widen(from), Widen(to));
    }
    void DrawPolyline(const CFloatPoint* points, int count) override {
        polyline.assign(points, points + count);
    }
    void DrawPolyline(const C2DPoint* points, int count) override {
        std::transform(points, points + count, std::back_inserter(polyline), Widen);
    }
    void DrawPoint(const CFloatPoint& point) override { dots.push_back(point); }
    void StretchBitmap(const Graphics::IBitmap&, const Core::C2DRectangle& source,
                       const Core::C2DRectangle&) override {
        // Keeps the size of the source alone: it tells how many cells a colour map calculated
        // before stretching them.
        stretched.push_back(source.GetSize());
    }
    void DrawTextInRect(const char* text, const Core::C2DRectangle& area,
                        const Graphics::CTextOptions&) override {
        labels.push_back({text, area});
    }

    bool IsEmpty() const {
        return lineEnds.empty() && polyline.empty() && dots.empty() && stretched.empty() &&
               labels.empty();
    }
    template <class Read>
    auto ReadLabels(Read read) const {
        // The call inside decltype is not evaluated, so this also works when there are no labels.
        std::vector<decltype(read(labels[0]))> values;
        std::ranges::transform(labels, std::back_inserter(values), read);
        return values;
    }

    Points lineEnds;
    Points polyline;
    Points dots;
    std::vector<C2DSize> stretched;
    std::vector<CLabel> labels;
};

TEST(CHSVColorGradient, GoesByHueSaturationAndValue) {
    // Black to red shows the difference from mixing RGB: saturation and value are both 0.5
    // halfway, giving 127, 63, 63 and not 127, 0, 0. Hue runs through the numbers and not the
    // shorter way round: blue at 240 degrees to red at 0 passes green at 120.
    const struct {
        CColor low, high, middle;
    } cases[] = {{{0, 0, 0}, {255, 255, 255}, {127, 127, 127}},
                 {{0, 0, 0}, {255, 0, 0}, {127, 63, 63}},
                 {{0, 0, 255}, {255, 0, 0}, {0, 255, 0}},
                 {{128, 128, 128}, {255, 0, 0}, {191, 95, 95}},
                 {{255, 128, 0}, {255, 0, 128}, {0, 255, 255}},
                 {{255, 255, 0}, {0, 255, 0}, {127, 255, 0}},
                 {{0, 0, 255}, {255, 0, 255}, {127, 0, 255}}};
    for (const auto& [low, high, middle] : cases) {
        CHSVColorGradient gradient;
        gradient.SetLowColor(low);
        gradient.SetHighColor(high);
        EXPECT_EQ(gradient.GetRGBAt(0.5), middle);
        EXPECT_NEAR(gradient.GetNormalizedRGBAt(0.5).red, middle.red / 255.0, 1 / 255.0);
        // Positions beyond the end count as the end, and one that is not a number counts as the
        // start.
        EXPECT_EQ(gradient.GetRGBAt(7), gradient.GetRGBAt(1));
        EXPECT_EQ(gradient.GetRGBAt(NAN), gradient.GetRGBAt(0));
    }
}

/// Red origins, green main lines and blue subdivisions, on 101 x 101 pixels.
struct CTestGrid : CGUIGrid {
    explicit CTestGrid(const Objects::CParamInfo& info) : CGUIGrid(info, info) {
        SetSize({101, 101});
        GetDrawer().SetOriginColor({255, 0, 0});
        GetDrawer().SetColor({0, 255, 0});
        GetDrawer().SetSubdivColor({0, 0, 255});
        GetViewer().x.SetStepsCount(5);
        GetViewer().y.SetStepsCount(3);
    }
};

TEST(CGUIGrid, DrawsOriginsMainLinesAndSubdivisions) {
    const auto info = MakeAxis();
    CTestGrid grid(info);
    grid.GetDrawer().SetXSubdivCount(1);
    const CPicture picture(grid);
    // Row 1 and column 1 lie just off the outer lines, so they cross the lines of one direction
    // only. The origin at pixel 0 is missing from the green list because it is red.
    EXPECT_EQ(picture.FindInRow(1, kGreen), (Numbers{25, 50, 75, 100}));
    // One subdivision halves each gap: 12.5, 37.5 and so on, cut to whole pixels.
    EXPECT_EQ(picture.FindInRow(1, kBlue), (Numbers{12, 37, 62, 87}));
    EXPECT_EQ(picture.FindInColumn(1, kGreen), (Numbers{0, 50}));
    EXPECT_EQ(picture.FindInColumn(1, kRed), (Numbers{100}));
    EXPECT_EQ(picture.FindInRow(50, kRed), (Numbers{0})) << "the x origin lies on top";

    grid.GetDrawer().SetXLinesOn(false);
    // With the x lines off, row 1 meets nothing at all.
    EXPECT_EQ(CPicture(grid).FindInRow(1, 0).size(), 101u);
}

TEST(CGUIGrid, StepsBothWaysFromTheOriginAndSubdividesUpToTheEdges) {
    const auto info = MakeAxis(0, 1, 0.5);
    CTestGrid grid(info);
    grid.GetDrawer().SetXSubdivCount(1);
    // A step of 0.25 is 25 * 1.5 = 37.5 pixels wide here, with the origin in the middle at 50.
    // Main lines fall 37.5 to either side, and the next ones, 75 away, are out of sight.
    grid.GetViewer().x.SetZoom(1.5);
    grid.GetViewer().x.SetOffset(0.5);
    EXPECT_EQ(CPicture(grid).FindInRow(1, kGreen), (Numbers{13, 88}));
    EXPECT_EQ(CPicture(grid).FindInRow(1, kBlue), (Numbers{32, 69}));
    // Quarter steps are 9.375 pixels wide. The fifth on each side, 46.875 from the origin, lies
    // beyond the last visible main line but still inside the picture, so the lines at 4 and 97
    // have to appear.
    grid.GetDrawer().SetXSubdivCount(3);
    EXPECT_EQ(CPicture(grid).FindInRow(1, kBlue), (Numbers{4, 22, 32, 41, 60, 69, 79, 97}));
}

TEST(CGUIGrid, HasALineAPixelWithoutStepsAndOnlyTheXOriginWithOne) {
    const auto info = MakeAxis();
    CTestGrid grid(info);
    grid.GetViewer().y.SetStepsCount(1);
    grid.GetViewer().x.SetStepsCount(1);
    EXPECT_EQ(CRecording(grid).lineEnds, (Points{{0, 0}, {0, 101}}));

    // Without steps there is a line for each pixel. Counting lines one by one from the origin
    // would practically never reach the visible part.
    grid.GetViewer().x.SetStepsCount(-1);
    grid.GetViewer().x.SetZoom(1e9); // the origin lies a hundred billion lines away
    grid.GetViewer().x.SetOffset(1);
    EXPECT_EQ(CPicture(grid).FindInRow(1, kGreen).size(), 101u);
}

TEST(CZoomableGraphics, TellsHowFarTheZoomedAxesReachBeyondIt) {
    CTestCurve curve;
    CXYCurvesViewer graph(curve, curve);
    CEventLog log;
    log.Listen(graph.GetDrawer().GetExtraPixelsChangedEvent(), "extra");
    graph.SetSize({200, 100});
    graph.GetViewer().x.GetXAxisConfig().SetZoom(5);
    EXPECT_EQ(graph.GetDrawer().GetXExtraPixels(), 0) << "only the values are laid out in pixels";
    graph.GetViewer().x.GetYAxisConfig().SetZoom(2);
    graph.GetViewer().y.GetYAxisConfig().SetZoom(4);
    // The excess is the size times zoom less one: 200 * (2 - 1) = 200 across and 100 * (4 - 1) =
    // 300 down.
    EXPECT_EQ(graph.GetDrawer().GetXExtraPixels(), 200);
    EXPECT_EQ(graph.GetDrawer().GetYExtraPixels(), 300);
    EXPECT_EQ(log.Take(), "extra extra extra");
}

TEST(CGUICurveViewer, SamplesEachStepOrEachPixelAndReachesTheEdge) {
    CTestCurve curve;
    CGUICurveViewer graph(curve);
    graph.SetSize({100, 100});
    EXPECT_EQ(CRecording(graph).polyline.size(), 100u);
    EXPECT_TRUE(CRecording(graph).lineEnds.empty());
    graph.GetDrawer().SetSampleRate(0.5);
    EXPECT_EQ(CRecording(graph).polyline.size(), 50u);
    // Samples two pixels apart end at 98, so a separate line carries the curve on to the last
    // pixel, 99.
    EXPECT_EQ(CRecording(graph).lineEnds, (Points{{98, 1}, {99, 0}}));

    graph.SetSize({101, 11});
    graph.GetViewer().GetXAxisConfig().SetStepsCount(3);
    curve.Set([](double x) { return x * x * 1.5; });
    // At 0.5 the value is 0.375, which is 10 - 3.75 = 6.25 and becomes 6 in whole pixels. The last
    // value, 1.5, is above the axis and is not held at the edge: 10 - 15 = -5.
    EXPECT_EQ(CRecording(graph).polyline, (Points{{0, 10}, {50, 6}, {100, -5}}));
    graph.GetDrawer().SetAntiAlias(true);
    EXPECT_EQ(CRecording(graph).polyline, (Points{{0, 10}, {50, 6.25}, {100, -5}}));
    // Turning the graph swaps the axes: values now run to the right, 0.375 * 100 = 37.5, and the
    // argument runs from the top down.
    graph.GetViewer().SetOrientation(true);
    EXPECT_EQ(CRecording(graph).polyline, (Points{{0, 0}, {37.5, 5}, {150, 10}}));
}

TEST(CGUICurveViewer, GrowsBarsFromTheDefaultAndIsHitOnWhatItDraws) {
    CTestCurve curve(MakeAxis(0, 1, 0.5));
    CGUICurveViewer graph(curve);
    graph.SetSize({101, 101});
    graph.GetViewer().GetXAxisConfig().SetStepsCount(3);
    const auto findHits = [&](int x) {
        Numbers hits;
        for (int y = -5; y < 106; ++y)
            if (graph.HitTest({x, y})) hits.push_back(y);
        // Gives the first and last row that were hit. It needs at least one hit, as front() and
        // back() of an empty vector are undefined.
        return Numbers{hits.front(), hits.back()};
    };
    EXPECT_EQ(findHits(50), (Numbers{48, 51}));

    graph.GetDrawer().SetBarGraph(true);
    // The steps have the values 0, 0.5 and 1. The middle one equals the default, so its bar has no
    // length and is left out; the others grow down and up from row 50.
    EXPECT_EQ(CRecording(graph).lineEnds, (Points{{0, 50}, {0, 100}, {100, 50}, {100, 0}}));
    EXPECT_EQ(findHits(0), (Numbers{50, 100}));
    EXPECT_EQ(findHits(100), (Numbers{0, 49}));
}

TEST(CXYCurvesViewer, PlotsOneCurveAgainstTheOther) {
    CTestCurve x;
    CTestCurve y;
    y.Set([](double t) { return t * t; });
    CXYCurvesViewer graph(x, y);
    graph.SetSize({101, 41});
    graph.GetDrawer().SetPositionsCount(3);
    // The parameter t takes the values 0, 0.5 and 1, and each point is (t, t * t). The middle one
    // lies at 0.5 * 100 = 50 across and 40 - 0.25 * 40 = 30 down.
    const Points expected{{0, 40}, {50, 30}, {100, 0}};
    EXPECT_EQ(CRecording(graph).dots, expected);
    graph.GetDrawer().SetGraphStyle(CXYCurvesGraphics::EGraphStyle::Curve);
    EXPECT_EQ(CRecording(graph).polyline, expected);
    // One position makes no curve, and a negative or huge count has to draw nothing instead of
    // allocating room for the points.
    for (const int count : {1, -1, INT_MAX}) {
        graph.GetDrawer().SetPositionsCount(count);
        EXPECT_TRUE(CRecording(graph).IsEmpty());
    }
}

TEST(CGUIRuler, LabelsTheStepsFromTheDefaultOutwards) {
    auto info = MakeAxis(-20, 20, 0);
    info.SetUnit("dB");
    CGUIRuler ruler(info);
    ruler.GetViewer().SetStepsCount(5);
    ruler.GetDrawer().GetConverter().SetFormat("%.0f");
    ruler.GetDrawer().GetConverter().SetTemplate("{value}{unit}");
    ruler.SetSize({101, 0});
    ruler.GetDrawer().FitHeightToText();
    const auto getText = [](const auto& label) { return label.text; };
    const auto getCenter = [](const auto& label) {
        return label.area.GetLeft() + label.area.GetWidth() / 2;
    };
    const CRecording all(ruler);
    EXPECT_EQ(all.ReadLabels(getText),
              (std::vector<std::string>{"0dB", "10dB", "20dB", "-10dB", "-20dB"}));
    // The order is that of drawing: the default in the middle, then up to the maximum, then down
    // to the minimum. Steps of 10 dB are 25 pixels apart.
    EXPECT_EQ(all.ReadLabels(getCenter), (Numbers{50, 75, 100, 25, 0}));
    // The ruler was given a height of 0, so this height can only come from FitHeightToText().
    EXPECT_EQ(all.labels[0].area.GetHeight(), ruler.GetSize().GetHeight());

    // At zoom 4 and offset 0 the lowest quarter shows, from -20 to -10, while the labels still
    // count from a default that is out of sight.
    ruler.GetViewer().SetZoom(4);
    EXPECT_EQ(CRecording(ruler).ReadLabels(getText), (std::vector<std::string>{"-10dB", "-20dB"}));
    // The ruler is not told of this change; it reads the unit from the same info object at each
    // drawing.
    info.SetUnit("Hz");
    EXPECT_EQ(CRecording(ruler).labels.at(0).text, "-10Hz");
    ruler.GetDrawer().GetConverter().SetTemplate("{value}");
    EXPECT_EQ(CRecording(ruler).labels.at(0).text, "-10");
}

TEST(CGUIYCurveRuler, StandsAlongTheRightEdgeFromTheBottomUp) {
    CTestCurve curve;
    CGUIYCurveRuler ruler(curve);
    ruler.GetViewer().GetYAxisConfig().SetStepsCount(3);
    ruler.SetSize({60, 121});
    ruler.GetDrawer().SetMargin(10);
    ruler.GetDrawer().SetCenteredText(false);
    const CRecording recording(ruler);
    // Margins of 10 leave 100 of the 120 pixels, so the steps lie at 110, 60 and 10, and text that
    // is not centred begins one pixel below each.
    EXPECT_EQ(recording.ReadLabels([](auto& label) { return label.area.GetTop(); }),
              (Numbers{111, 61, 11}));
    EXPECT_EQ(recording.labels[0].area.GetRight(), 59);
}

TEST(CGUIColorScaleViewer, ShowsTheColourOfEachValue) {
    const auto info = MakeAxis(1, 100, 1);
    CGUIColorScaleViewer scale(info);
    scale.SetSize({101, 101});
    EXPECT_EQ(CPicture(scale).At(0, 50), kBlack);
    EXPECT_EQ(CPicture(scale).GetGrey(50, 0), 127);
    scale.GetViewer().SetLogarithmic(true);
    // Halfway along a logarithmic axis from 1 to 100 lies 10. Its colour still goes by the plain
    // value: (10 - 1) / (100 - 1) of the way to white.
    EXPECT_EQ(CPicture(scale).GetGrey(50, 0), 255 * 9 / 99);
    scale.GetDrawer().SetVertical(true);
    EXPECT_EQ(CPicture(scale).At(50, 0), kWhite);
    scale.GetViewer().SetStepsCount(4);
    // One pixel by four: a vertical scale calculates a single column with a cell for each step and
    // leaves the rest to stretching.
    EXPECT_EQ(CRecording(scale).stretched, (std::vector{C2DSize(1, 4)}));
    scale.GetViewer().SetStepsCount(1);
    EXPECT_TRUE(CRecording(scale).IsEmpty());
}

TEST(CGUISurfaceColorMap, ColoursACellForEachStepOrSample) {
    CTestSurface surface([](double x, double) { return 2 * x; });
    CGUISurfaceColorMap map(surface);
    map.SetSize({101, 101});
    EXPECT_EQ(CPicture(map).FindInColumn(0, kBlack).size(), 101u);
    // The surface is 2 * x, so a quarter of the way along it is already at 0.5.
    EXPECT_EQ(CPicture(map).GetGrey(25, 7), 127);
    EXPECT_EQ(CPicture(map).At(90, 7), kWhite) << "what lies above the axis has the high colour";
    map.GetDrawer().SetVertical(true);
    EXPECT_EQ(CPicture(map).FindInRow(100, kBlack).size(), 101u);
    EXPECT_EQ(CPicture(map).GetGrey(7, 75), 127);

    map.GetDrawer().SetVertical(false);
    map.GetDrawer().SetSampleRate(0.5);
    map.GetViewer().GetXAxisConfig().SetStepsCount(8);
    // The steps count goes before the sample rate on x, which gives 8 cells. Y has no steps and
    // gets half as many cells as its 101 pixels, 50.
    EXPECT_EQ(CRecording(map).stretched, (std::vector{C2DSize(8, 50)}));
}

struct CurveOverTime : testing::Test {
    CurveOverTime() { map.SetSize({500, 11}); }
    // Looks at the top row only and assumes a width of 500, so it does not suit a test that
    // changes the width.
    int CountWritten() { return 500 - static_cast<int>(CPicture(map).FindInRow(0, 0).size()); }

    CClockedTimers timers;
    CTestCurve curve;
    CGUICurveOverTimeColorMap map{&timers, curve};
    CGUICurveOverTimeColorMapDrawer& drawer = map.GetDrawer();
};

TEST_F(CurveOverTime, ScrollsAndFadesOverTheStepsBetweenTwoTicks) {
    EXPECT_EQ(CountWritten(), 0);
    // The 500 columns cover 5000 ms, so a tick after 50 ms adds five columns. They rise evenly
    // from nothing to the current value, which is 1 in the top row: 51, 102 and so on up to 255.
    timers.Advance(50);
    const CPicture first(map);
    for (int step = 1; step <= 5; ++step)
        EXPECT_NEAR(first.GetGrey(494 + step, 0), 51 * step, 1);
    EXPECT_EQ(first.GetGrey(499, 5), 127);
    EXPECT_EQ(first.At(499, 10), kBlack);

    curve.Set([](double) { return 0; });
    // 495 columns later the newest column of the first tick, 499, has moved to column 4. Another
    // 100 ms moves everything by ten, which pushes out both it and the fade to black behind it.
    timers.Advance(4950);
    EXPECT_GE(CPicture(map).GetGrey(4, 0), 254);
    timers.Advance(100);
    EXPECT_EQ(CPicture(map).CountOf(kBlack), 500 * 11);
}

TEST_F(CurveOverTime, ScrollsUpwardsWhenVertical) {
    map.SetSize({11, 100});
    drawer.SetOrientation(true);
    map.GetViewer().GetXAxisConfig().SetStepsCount(11);
    // 100 rows for 5000 ms make 50 ms a row, so only the two lowest rows are written and row 90 is
    // still untouched.
    timers.Advance(100);
    const CPicture picture(map);
    EXPECT_EQ(picture.At(0, 99), kBlack);
    EXPECT_EQ(picture.GetGrey(5, 99), 127);
    EXPECT_EQ(picture.At(5, 90), 0u);
}

TEST_F(CurveOverTime, StandsStillWhilePausedAndForgetsWhatNoLongerFits) {
    // Whatever alters the size, spacing or number of the stored steps makes the old picture
    // useless, and so does resuming after a pause, since the time in between was not recorded.
    // Each change takes place while paused, so that no tick can write new columns before the
    // count.
    const std::function<void()> changes[] = {
        [&] { drawer.SetPaused(false); }, [&] { drawer.SetDuration(4000); },
        [&] { drawer.SetSampleRate(2); },
        [&] {
            map.SetSize({500, 12});
        },
        [&] { map.GetViewer().GetXAxisConfig().SetStepsCount(64); }};
    for (const auto& change : changes) {
        drawer.SetPaused(false);
        timers.Advance(100);
        drawer.SetPaused(true);
        const int written = CountWritten();
        EXPECT_GT(written, 0);
        timers.Advance(100);
        EXPECT_EQ(CountWritten(), written);
        change();
        EXPECT_EQ(CountWritten(), 0);
    }
}

TEST_F(CurveOverTime, WritesOnlyTheStepsThatShowAfterALongStall) {
    for (const int duration : {1, 50}) { // both make whole turns of the ring
        drawer.SetDuration(duration);
        // Changing the duration has emptied the map, so the count below owes nothing to the
        // previous round.
        EXPECT_EQ(CountWritten(), 0);
        curve.Set([](double) { return 1; });
        // A hundred days are 8,640,000,000 ms, which does not fit in 32 bits; the ull suffix keeps
        // the product from overflowing. At a duration of 1 ms this makes 500 steps for each of
        // them, far too many to write one by one.
        timers.Wait(100ull * 24 * 3600 * 1000);
        timers.Advance(50);
        EXPECT_EQ(CountWritten(), 500);
        EXPECT_EQ(CPicture(map).At(499, 0), kWhite);
    }
}

/// One of each, on the same objects.
struct AllGraphs : testing::Test {
    using Axis = Controls::IParamViewerConfig;

    // Changes the objects in place, because the widgets below were built on these very ones.
    void SetAxes(const Objects::CParamInfo& axis) {
        info = axis;
        curve.GetInfo().SetXInfo(axis);
        curve.GetInfo().SetYInfo(axis);
        surface.GetInfo().SetXInfo(axis);
        surface.GetInfo().SetYInfo(axis);
    }

    CClockedTimers timers;
    Objects::CParamInfo info = MakeAxis();
    CTestCurve curve;
    CTestSurface surface{[](double x, double y) { return x / y; }};
    CGUIGrid grid{info, info};
    CGUICurveGridViewer curveGrid{curve};
    CGUICurveViewer graph{curve};
    CXYCurvesViewer figure{curve, curve};
    CGUIXCurveRuler ruler{curve};
    CGUIColorScaleViewer scale{info};
    CGUISurfaceColorMap map{surface};
    CGUICurveOverTimeColorMap history{&timers, curve};
    // Pairs each widget with the axes it is tested on. It points into the members above, so it has
    // to stay declared after them.
    const std::vector<std::pair<GUI::CLightWidget*, std::vector<Axis*>>> widgets{
        {&grid, {&grid.GetViewer().x, &grid.GetViewer().y}},
        {&curveGrid,
         {&curveGrid.GetViewer().GetXAxisConfig(), &curveGrid.GetViewer().GetYAxisConfig()}},
        {&graph, {&graph.GetViewer().GetXAxisConfig(), &graph.GetViewer().GetYAxisConfig()}},
        {&figure, {&figure.GetViewer().x.GetYAxisConfig(), &figure.GetViewer().y.GetXAxisConfig()}},
        {&ruler, {&ruler.GetViewer().GetXAxisConfig()}},
        {&scale, {&scale.GetViewer()}},
        {&map, {&map.GetViewer().GetXAxisConfig(), &map.GetViewer().GetYAxisConfig()}},
        {&history, {&history.GetViewer().GetXAxisConfig()}}};
};

TEST_F(AllGraphs, AskForRepaintingWhenAnAxisChanges) {
    for (const auto& [widget, axes] : widgets) {
        EXPECT_FALSE(widget->IsMouseEnabled());
        if (widget == &history) continue; // it does at each tick
        Graphics::CRedrawCounter redraws;
        // Connected only after the widget is set up, so the counter sees nothing but the axis
        // changes. It lives for one turn of the loop and is disconnected before it goes.
        widget->GetGraphics().GetRedrawEvent().Connect(&redraws);
        for (Axis* axis : axes)
            axis->SetOffset(0.5);
        // One request for each axis: a missing one would leave an outdated picture, and an extra
        // one would mean needless painting.
        EXPECT_EQ(redraws.count, std::ssize(axes));
        widget->GetGraphics().GetRedrawEvent().DisconnectAll(&redraws);
    }
}

// Fails by hanging, by running out of memory, or through a sanitizer.
TEST_F(AllGraphs, ReturnOnDegenerateAxes) {
    // Covers a default that has no logarithm, a logarithmic range across zero, a range without
    // width, an endless one, and steps, zoom and offset far beyond what can be drawn. Nothing is
    // compared; coming back from each call is the whole test.
    const struct {
        Objects::CParamInfo info;
        bool isLogarithmic = false;
        int steps = -1;
        double zoom = 1;
        double offset = 0;
    } cases[] = {{MakeAxis(1, 100, 0), true},    {MakeAxis(1, 100, 0), true, 5},
                 {MakeAxis(-1, 1, 0), true},     {MakeAxis(3, 3, 3)},
                 {MakeAxis(0, INFINITY, 1)},     {MakeAxis(), false, INT_MAX},
                 {MakeAxis(), false, 3, 1e300},  {MakeAxis(), false, -1, INFINITY, 1},
                 {MakeAxis(), false, 9, 2, 1e30}};
    // Infinite at 0 and not a number from 0.5 on, so the drawing code meets both. The surface x /
    // y adds 0 / 0 at its corner.
    curve.Set([](double x) { return x < 0.5 ? 1 / x : NAN; });
    grid.GetDrawer().SetYSubdivCount(INT_MAX);
    // Stays small while the widgets grow to INT_MAX, so work and memory must not follow the size
    // of the widget.
    const CCanvas canvas(20, 20);
    for (const auto& test : cases) {
        SetAxes(test.info);
        for (const auto& [widget, axes] : widgets) {
            for (Axis* axis : axes) {
                axis->SetLogarithmic(test.isLogarithmic);
                axis->SetStepsCount(test.steps);
                axis->SetZoom(test.zoom);
                axis->SetOffset(test.offset);
            }
            for (const C2DSize size : {C2DSize(0, 0), {1, 1}, {20, 20}, {INT_MAX, INT_MAX}}) {
                widget->SetSize(size);
                // Lets the curve over time take a tick at this size; without one it would have
                // nothing new to store.
                timers.Advance(50);
                widget->GetGraphics().Draw(*canvas.GetDrawSurface(), nullptr);
                widget->HitTest({0, 0});
            }
        }
    }
}

} // namespace
} // namespace Vantor::DataModel::GUIWidgets
