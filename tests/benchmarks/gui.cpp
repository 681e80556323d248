/*
 * Times the layout, the repainting and the idling of a window full of small widgets, without a
 * screen. CPanel builds the window, and its widgets add to one shared counter whenever they draw.
 * The two window benchmarks set that counter to zero after the panel is built, then turn the event
 * loop by hand, so that "drawn" tells what the timed turns painted.
 */
#include "graphics/drawers/C2DGraphicsBase.h"
#include "gui/Layout/WidgetLayoutCells.h"
#include "gui/light/CLightWidget.h"
#include "gui/light/CLightWidgetAdapter.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/windows/CWindow.h"
#include "platform/appkit/testing/Testing.h"

#include <benchmark/benchmark.h>

namespace Vantor::GUI {
namespace {

using Layout::ELayoutType;

class CCountingDrawer : public Graphics::CColorDrawer {
public:
    explicit CCountingDrawer(int& count) : CColorDrawer({90, 90, 90}, true), count_(count) {}

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override {
        ++count_;
        CColorDrawer::Draw(surface, clip);
    }

private:
    // Refers to the counter of the panel, which has to outlive the drawer.
    int& count_;
};

/// A window with rows of ten widgets.
struct CPanel {
    explicit CPanel(int rowCount) {
        platform::testing::UseNoScreen();
        cell.SetAutoHeight(true);
        cell.SetPreferredSize({500, 0});
        for (int i = 0; i < rowCount; ++i)
            AddRow();
        cell.SetLayoutEnabled(true);
        window.Create(nullptr);
        host.CreateInWindow(&window);
        window.BringToFront();
        // Handles what opening the window has queued, so that it does not fall into the first
        // timed turn.
        platform::testing::Turn();
    }

    void AddRow() {
        auto* row = new Layout::CGroupLayoutCell(0, 0, 0, 0, 4, ELayoutType::Row);
        cell.AddChild(row, {}, true)->SetWidthRatio(1);
        for (int i = 0; i < 10; ++i) {
            auto* widget = new TLightWidget<CCountingDrawer>(drawCount);
            widget->SetSize({40, 40});
            top.AddChild(widget, true);
            row->AddChild(new CLightWidgetLayoutCell(widget), {}, true)->SetFlex(1);
        }
    }

    // The order of these members matters. The pool goes last, the counter outlives the widgets
    // that add to it, and the top widget exists before the host and the cell that take its
    // address.
    const CNSAutoreleasePool pool;
    int drawCount = 0;
    CFrameWindow window;
    TLightWidget<Graphics::CColorDrawer> top{Graphics::CColor(), false};
    CLightWidgetAdapter host{&top, false};
    CLightWidgetLayoutCell cell{&top, 4, 4, 4};
};

void LayOut200Cells(benchmark::State& state) {
    CPanel panel(20);
    for (auto _ : state)
        panel.cell.Relayout();
}
BENCHMARK(LayOut200Cells)->Unit(benchmark::kMicrosecond);

void RepaintOneWidgetOf50(benchmark::State& state) {
    CPanel panel(5);
    panel.drawCount = 0;
    for (auto _ : state) {
        // Rows are added one after the other, so child 25 is the sixth widget of the third row.
        panel.top.GetChildren()[25].widget->Invalidate();
        platform::testing::Turn();
    }
    // The average per iteration: 1 means that a turn drew nothing but the changed widget.
    state.counters["drawn"] = {double(panel.drawCount), benchmark::Counter::kAvgIterations};
}
BENCHMARK(RepaintOneWidgetOf50)->Unit(benchmark::kMicrosecond);

void IdleWindowOf50(benchmark::State& state) {
    CPanel panel(5);
    panel.drawCount = 0;
    for (auto _ : state)
        platform::testing::Turn();
    // A plain total over the whole run, not an average, so even a single needless draw shows.
    state.counters["drawn"] = panel.drawCount;
}
BENCHMARK(IdleWindowOf50)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Vantor::GUI
