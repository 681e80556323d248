#include "tests/Noise.h"
#include "tests/TemporaryFolder.h"
#include "tests/platform/appkit/VirtualScreen.h"
#include "tools/vsthost/CEditorWindow.h"

#include <gtest/gtest.h>
#include <xcb/xcb.h>

#include <algorithm>
#include <csignal>
#include <fstream>
#include <future>
#include <optional>

namespace {

using namespace std::chrono_literals;
using namespace VSTHost;

// Places in the default skin.
constexpr int kFeedfwdX = 220;
constexpr int kFeedfwdY = 276;
constexpr int kColumnWidth = 128;

constexpr uint32_t kPaint = 0xFF00FF;

/// A plug-in as it is delivered, with its editor on a screen that has a real pointer.
class EditorTest : public testing::TestWithParam<const char*> {
protected:
    // The plug-ins keep their connection to a screen as long as the process runs.
    static void SetUpTestSuite() { static const VirtualScreen screen; }

    void SetUp() override {
        setenv("HOME", home_.c_str(), true);
        effect_.emplace(GetParam());
        effect_->Resume(44100, kFrames);
        window_.emplace(*effect_);
        Use("mousemove 790 590");
        ASSERT_TRUE(
            IdleUntil([&] { return window_->TakePicture().At(kFeedfwdX, kFeedfwdY) != 0; }));
        window_->Run(200ms);
    }

    template <typename Condition>
    bool IdleUntil(Condition condition) {
        for (int i = 0; i < 1000 && !condition(); ++i)
            window_->Run(10ms);
        return condition();
    }

    /// Takes commands of xdotool.
    void Use(const std::string& commands) {
        auto user = std::async([&] { return std::system(("xdotool " + commands).c_str()); });
        ASSERT_TRUE(IdleUntil([&] { return user.wait_for(0s) == std::future_status::ready; }));
        ASSERT_EQ(0, user.get());
    }

    void PointAt(int x, int y) {
        Use("mousemove --window " + std::to_string(window_->GetId()) + " " + std::to_string(x) +
            " " + std::to_string(y));
    }

    void StartTyping(const std::string& value) {
        PointAt(kFeedfwdX, kFeedfwdY);
        Use("click --repeat 2 --delay 1 1");
        Use("search --sync --onlyvisible --name Feedfwd >/dev/null");
        window_->Run(200ms);
        Use("type " + value);
    }

    bool ChangesTheSound() {
        std::vector<float> noise = MakeNoise(kFrames);
        std::vector<float> outputs[2] = {noise, noise};
        float* in[] = {noise.data(), noise.data()};
        float* out[] = {outputs[0].data(), outputs[1].data()};
        effect_->Process(in, out, kFrames);
        return !std::ranges::equal(noise, outputs[0],
                                   [](float a, float b) { return std::abs(a - b) < 0.01; });
    }

    /// Paints over the editor behind its back: the paint stays wherever it does not draw again.
    void CoverEditor() const {
        xcb_connection_t* connection = xcb_connect(nullptr, nullptr);
        const xcb_gcontext_t brush = xcb_generate_id(connection);
        const uint32_t settings[] = {kPaint, XCB_SUBWINDOW_MODE_INCLUDE_INFERIORS};
        xcb_create_gc(connection, brush, window_->GetId(),
                      XCB_GC_FOREGROUND | XCB_GC_SUBWINDOW_MODE, settings);
        const xcb_rectangle_t all = {0, 0, 800, 600};
        xcb_request_check(connection, xcb_poly_fill_rectangle_checked(connection, window_->GetId(),
                                                                      brush, 1, &all));
        xcb_disconnect(connection);
    }

    long CountRepaintedPixels() const {
        return std::ranges::count_if(window_->TakePicture().pixels,
                                     [](uint32_t pixel) { return pixel != kPaint; });
    }

    /// Gives the effect a skin that shows the editor of another plug-in.
    void HostInSkin(CHostedEffect& effect, const std::string& plugin) const {
        const std::string skin = std::string(home_.c_str()) + "/hosting.xml";
        std::ofstream(skin) << R"(<SKIN width="200" height="100">
            <PROPERTY id="hosted" persistent="true"/> <PARAM id="show" default="1"/>
            <ACTION id="load" type="load_plugin_action" plugin_property_id="hosted"
                    plugin_show_editor_param_id="show" display_prefix="Hosted"/>
            <INVISIBLE_ACTION_BUTTON action_id="load" width="200" height="100"/></SKIN>)";
        effect.SetChunk(R"(<Preset version="4"><GUI version="1" useDefault="0" skinFile=")" + skin +
                        R"("><skin version="2">
            <state version="3"><properties pCount="1"><p0 name="hosted">
            <value isNull="0" type="{37B3E375-2258-4189-8507-350088B68F4C}"><content path=")" +
                        plugin.substr(0, plugin.rfind('.')) + R"(" pluginID="0" savedState="0"/>
            </value></p0></properties></state></skin></GUI></Preset>)");
    }

    /// May hand what it finds on to another command of xdotool.
    static bool FindsHostedEditor(const std::string& command = "getwindowname >/dev/null") {
        return std::system(("xdotool search --onlyvisible --name Hosted " + command).c_str()) == 0;
    }

    static constexpr int kFrames = 2048;

    const TemporaryFolder home_;
    std::optional<CHostedEffect> effect_;
    std::optional<CEditorWindow> window_;
};

INSTANTIATE_TEST_SUITE_P(Products, EditorTest, testing::Values(STEREO_PLUGIN, MONO_PLUGIN),
                         [](const auto& info) { return info.index == 0 ? "Stereo" : "Mono"; });

TEST_P(EditorTest, ADragIsOneGestureAndChangesTheSound) {
    EXPECT_FALSE(ChangesTheSound());
    PointAt(kFeedfwdX, kFeedfwdY);
    Use("mousedown 1");
    for (int i = 1; i <= 5; ++i)
        PointAt(kFeedfwdX, kFeedfwdY - 10 * i);
    Use("mouseup 1");

    const int feedfwd = effect_->FindParameter("Feedfwd");
    std::string edits;
    EXPECT_TRUE(IdleUntil([&] {
        for (const CHostCall& call : effect_->TakeCalls()) {
            const char* mark = call.opcode == audioMasterBeginEdit  ? "("
                               : call.opcode == audioMasterAutomate ? "."
                               : call.opcode == audioMasterEndEdit  ? ")"
                                                                    : nullptr;
            if (mark) edits += call.index == feedfwd ? mark : "?";
        }
        return edits.ends_with(')');
    }));
    edits.erase(std::unique(edits.begin(), edits.end(),
                            [](char a, char b) { return a == '.' && b == '.'; }),
                edits.end());
    EXPECT_EQ("(.)", edits);
    EXPECT_FLOAT_EQ(0.75, effect_->GetParameter(feedfwd));
    EXPECT_TRUE(ChangesTheSound());
}

TEST_P(EditorTest, LeavesTheSignalsOfTheProcessToTheHost) {
    const auto previous = std::signal(SIGUSR1, [](int) {}); // or a thief would end the test
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGUSR1);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
    kill(getpid(), SIGUSR1);
    window_->Run(100ms);
    const timespec now = {};
    EXPECT_EQ(SIGUSR1, sigtimedwait(&signals, nullptr, &now));
    pthread_sigmask(SIG_UNBLOCK, &signals, nullptr);
    std::signal(SIGUSR1, previous);
}

TEST_P(EditorTest, ADoubleClickLetsAValueBeTyped) {
    StartTyping("50");
    Use("key Return");
    const int feedfwd = effect_->FindParameter("Feedfwd");
    EXPECT_TRUE(IdleUntil([&] { return effect_->GetParameter(feedfwd) == 0.75f; }));
}

// Some hosts load what they had stored when the user clicks one of their buttons.
TEST_P(EditorTest, ATypedValueOutlastsAStateThatComesAfterTheLossOfTheKeyboard) {
    const std::string older = effect_->GetChunk();
    StartTyping("50");
    // The editor hears of neither while it is not idling.
    const std::string takeKeyboard = "xdotool windowfocus " + std::to_string(window_->GetId());
    ASSERT_EQ(0, std::system(takeKeyboard.c_str()));
    effect_->SetChunk(older);
    const int feedfwd = effect_->FindParameter("Feedfwd");
    EXPECT_TRUE(IdleUntil([&] { return effect_->GetParameter(feedfwd) == 0.75f; }));
}

TEST_P(EditorTest, EndsItsLearningWhenTheHostHidesIt) {
    const int feedfwd = effect_->FindParameter("Feedfwd");
    for (const bool isHidden : {true, false}) {
        PointAt(kFeedfwdX, kFeedfwdY - 45); // its name, which opens a menu
        Use("click 1 sleep 0.2 key Down key Return");
        const std::string host = std::to_string(window_->GetId());
        if (isHidden) Use("windowunmap " + host);
        window_->Run(300ms);
        if (isHidden) Use("windowmap " + host);
        for (int i = 0; i < 2; ++i) {
            effect_->SendMidi(0xB0, 1, 90);
            window_->Run(200ms);
        }
        EXPECT_EQ(effect_->GetParameter(feedfwd) == 0.5, isHidden);
    }
}

TEST_P(EditorTest, RepaintsOnlyWhatChanges) {
    PointAt(kFeedfwdX, kFeedfwdY);
    Use("mousedown 1");
    PointAt(kFeedfwdX, kFeedfwdY - 10); // lights the lamp of a modified preset
    window_->Run(300ms);

    CoverEditor();
    window_->Run(300ms);
    EXPECT_EQ(0, CountRepaintedPixels());
    PointAt(kFeedfwdX, kFeedfwdY - 20);
    EXPECT_TRUE(IdleUntil([&] { return CountRepaintedPixels() > 0; }));
    window_->Run(200ms);
    EXPECT_LT(CountRepaintedPixels(), kColumnWidth * kColumnWidth);
    Use("mouseup 1");
}

TEST_P(EditorTest, FollowsAutomationAndLooksTheSameWhenOpenedAgain) {
    const CPicture before = window_->TakePicture();
    effect_->SetParameter(effect_->FindParameter("Depth"), 1);
    EXPECT_TRUE(IdleUntil([&] { return window_->TakePicture() != before; }));
    window_->Run(200ms);

    const CPicture after = window_->TakePicture();
    window_.emplace(*effect_);
    EXPECT_TRUE(IdleUntil([&] { return window_->TakePicture() == after; }));
}

TEST_P(EditorTest, WorksBesideThatOfTheOtherPlugin) {
    CHostedEffect other(GetParam() == std::string(MONO_PLUGIN) ? STEREO_PLUGIN : MONO_PLUGIN);
    {
        CEditorWindow above(other);
        EXPECT_TRUE(IdleUntil([&] {
            above.Idle();
            return above.TakePicture().At(kFeedfwdX, kFeedfwdY) != 0;
        }));
    }
    const int feedfwd = effect_->FindParameter("Feedfwd");
    PointAt(kFeedfwdX, kFeedfwdY);
    Use("click 4");
    EXPECT_TRUE(IdleUntil([&] { return effect_->GetParameter(feedfwd) > 0.5; }));
    EXPECT_EQ(0.5, other.GetParameter(feedfwd));
}

TEST_P(EditorTest, ShowsAHostedEditorInTheMiddleOfTheScreenNotOverItself) {
    window_.reset();
    HostInSkin(*effect_, GetParam() == std::string(MONO_PLUGIN) ? STEREO_PLUGIN : MONO_PLUGIN);
    window_.emplace(*effect_);
    ASSERT_TRUE(IdleUntil([] { return FindsHostedEditor(); }));
    EXPECT_TRUE(FindsHostedEditor("getwindowgeometry | grep 'Position: 40,'")) << "720 on 800";
}

// It opens when the host asks for the size, and has given no window yet.
TEST_P(EditorTest, AHostedEditorHidesWithTheWindowOfItsOwnHostOnly) {
    for (const char* hosted : {STEREO_PLUGIN, MONO_PLUGIN}) {
        CHostedEffect hosting(GetParam());
        HostInSkin(hosting, hosted);
        const CEditorWindow own(hosting);
        ASSERT_TRUE(IdleUntil([] { return FindsHostedEditor(); })) << hosted;
        Use("windowunmap " + std::to_string(window_->GetId()));
        window_->Run(200ms);
        EXPECT_TRUE(FindsHostedEditor()) << hosted;
        Use("windowunmap " + std::to_string(own.GetId()));
        EXPECT_TRUE(IdleUntil([] { return !FindsHostedEditor(); })) << hosted;
        Use("windowmap " + std::to_string(window_->GetId()));
    }
}

TEST_P(EditorTest, ShowsAHostedEditorOfItsOwnKindWhileNoOtherIsOpen) {
    window_.reset();
    effect_.emplace(GetParam());
    HostInSkin(*effect_, GetParam());
    window_.emplace(*effect_);
    EXPECT_TRUE(IdleUntil([] { return FindsHostedEditor(); }));
}

TEST(DataFolder, HasTheManual) {
    for (const std::filesystem::path plugin : {STEREO_PLUGIN, MONO_PLUGIN}) {
        std::ifstream manual(plugin.parent_path() / (plugin.stem().string() + " data/manual.pdf"));
        std::string start;
        manual >> start;
        EXPECT_TRUE(start.starts_with("%PDF")) << plugin;
    }
}

} // namespace
