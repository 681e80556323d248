/*
 * Measures loading, painting and unloading a whole skin in a window without a screen, and the
 * memory that repeated loads leave behind. A panel writes its picture and skin file once; each
 * round then loads the skin into the same content widget, turns the loop and destroys the skin's
 * native side.
 */
#include "SkinEngine/ui/window/CGUISkinWindow.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/windows/CWindow.h"
#include "platform/appkit/testing/Testing.h"
#include "tests/SkinEngine/ui/WritePicture.h"
#include "tests/TemporaryFolder.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

#include <fstream>

namespace Vantor::AppEngine {
namespace {

/// A window with a skin of knobs, each with a name and its value: three widgets a column.
class CPanel {
public:
    explicit CPanel(int widgetCount) {
        platform::testing::UseNoScreen();
        window_.Create(nullptr);
        content_.SetSize({1800, 1000});
        content_.CreateInWindow(&window_);
        window_.BringToFront();

        // The product is at most 39 * 2559 = 99,801, so it never reaches the top byte, which stays
        // 0xC0.
        const auto shade = [](int x, int y) { return 0xC0000000u + x * y; };
        // 64 square images of 40 pixels stand one above the other, matching images_count in the
        // skin.
        WritePictureFile(folder_ / "knob.png", 40, 40 * 64, shade, true);
        // The division drops the rest: 1000 widgets become 333 columns, or 999 widgets. The
        // temporary stream closes the file at the end of the statement, before anything loads it.
        std::ofstream(path_) << "<SKIN background_color='#404040'><ROW width='1800' reflow='true'>"
                             << "<REPEAT count='" << widgetCount / 3 << R"(' index_name='i'>
            <PARAM id="p$i$" min="0" max="10" default="5" persistent="true"/>
            <COLUMN margin="2">
                <TEXT value="Knob $i$"/>
                <IMAGE_PARAM_KNOB param_id="p$i$" image="knob.png" images_count="64"/>
                <PARAM_TEXT param_id="p$i$" width="40"/>
            </COLUMN></REPEAT></ROW></SKIN>)";
    }

    bool LoadPaintAndUnload() {
        // Each round has its own pool, so objects autoreleased while loading go with the round
        // instead of piling up until the panel dies.
        const GUI::CNSAutoreleasePool pool;
        const bool isLoaded = skin_.LoadInWidget(&content_, path_.c_str(), true);
        platform::testing::Turn();
        skin_.DestroyNative();
        return isLoaded;
    }

private:
    // Members are destroyed in reverse order: the skin goes before the content and window that it
    // was loaded into, and this pool goes last. The path needs the folder to be made before it.
    const GUI::CNSAutoreleasePool pool_;
    const TemporaryFolder folder_;
    const std::string path_ = folder_ / "skin.xml";
    GUI::CFrameWindow window_;
    GUI::CCustomWidget content_;
    CGUISkinWindow skin_;
};

void LoadAndPaintWidgets(benchmark::State& state) {
    CPanel panel(state.range());
    // Checks once that the skin loads, and keeps the costlier first load out of the timing.
    if (!panel.LoadPaintAndUnload()) return state.SkipWithError("the skin does not load");
    for (auto _ : state)
        panel.LoadPaintAndUnload();
}
BENCHMARK(LoadAndPaintWidgets)->Arg(30)->Arg(1000)->Unit(benchmark::kMillisecond);

void MemoryKeptByLoads(benchmark::State& state) {
    CPanel panel(30);
    for (int i = 0; i < 20; ++i) // until the caches are full
        panel.LoadPaintAndUnload();
    const double before = mallinfo2().uordblks;
    for (auto _ : state)
        panel.LoadPaintAndUnload();
    // The total over all 200 iterations, not a mean for each load.
    state.counters["bytes"] = mallinfo2().uordblks - before;
}
BENCHMARK(MemoryKeptByLoads)->Iterations(200)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Vantor::AppEngine
