/*
 * Checks that a host may close, reopen or reload the editor from inside a call that the editor is
 * making to it. TryReactions runs each such reaction on a fresh instance, fires it once at a
 * chosen opcode, then checks the editor's width and that no edit gesture is left open. The tests
 * differ in how they provoke the call: by a press, by closing or by an action. The last one counts
 * size requests instead.
 */
#include "tests/Eventually.h"
#include "tests/plugin_gui/EditorFixture.h"

#include <gmock/gmock.h>

#include <map>

namespace Vantor::Audio::Plugin {
namespace {

using VSTHost::CHostCall;

/// A host that turns to the editor while it answers one of its calls.
class ReactingHost : public EditorTest {
protected:
    /// Unlike Wait, as a host does.
    void Idle(CEditedPlugin& plugin) {
        // Eight steps of 0.1 skip 0.8 seconds in all, with an idle call after each.
        for (int turn = 0; turn < 8; ++turn) {
            platform::SkipTime(0.1);
            plugin.host.Dispatch(effEditIdle);
        }
    }

    // Doesn't wait, unlike CEditedPlugin::Open, because it runs inside a call from the plug-in.
    static void Reopen(CEditedPlugin& plugin) {
        plugin.Close();
        ERect* rect = nullptr;
        plugin.host.Dispatch(effEditGetRect, 0, 0, &rect);
        plugin.host.Dispatch(effEditOpen, 0, 0, &plugin);
    }

    static bool HasOpenGesture(CEditedPlugin& plugin) {
        // The last begin or end for each index decides: begin 0, begin 2, end 0 leaves 2 open. An
        // end without a begin counts as closed.
        std::map<int, bool> isOpen;
        for (const CHostCall& call : plugin.host.TakeCalls()) {
            if (call.opcode == audioMasterBeginEdit) isOpen[call.index] = true;
            if (call.opcode == audioMasterEndEdit) isOpen[call.index] = false;
        }
        return std::ranges::any_of(isOpen, [](const auto& entry) { return entry.second; });
    }

    /// Each reaction is tried on an instance of its own, whose editor `use` makes call the host.
    void TryReactions(VstInt32 opcode, const std::function<void(CEditedPlugin&)>& use) {
        // The number is the width expected afterwards: 0 for a closed editor, 100 for the factory
        // skin, 200 for the one in `wideState_`.
        const std::tuple<const char*, std::function<void(CEditedPlugin&)>, int> reactions[] = {
            {"close", &CEditedPlugin::Close, 0},
            {"reopen", Reopen, kFactoryWidth},
            {"load", [&](CEditedPlugin& plugin) { plugin.host.SetChunk(wideState_); }, 200},
            {"load and idle",
             [&](CEditedPlugin& plugin) {
                 // Idling before the call returns gives the editor the chance to act on the new
                 // state while its own call is still on the stack.
                 plugin.host.SetChunk(wideState_);
                 Idle(plugin);
             },
             200}};
        for (const auto& [name, react, width] : reactions) {
            SCOPED_TRACE(name);
            CEditedPlugin plugin;
            plugin.Open();
            bool hasReacted = false;
            plugin.host.SetReaction([&](const CHostCall& call) {
                // The flag is set before the reaction starts, so calls with the same opcode that
                // the reaction itself causes don't start it again.
                if (call.opcode == opcode && !std::exchange(hasReacted, true)) react(plugin);
            });
            use(plugin);
            // A time link goes by the real clock.
            ASSERT_TRUE(Eventually([&] {
                Idle(plugin);
                return hasReacted;
            }));
            Idle(plugin);
            EXPECT_EQ(plugin.editor.GetNativeHandle() ? plugin.GetWidth() : 0, width);
            plugin.Close();
            // Asked after closing, so a gesture that was still held must have been ended by then.
            EXPECT_FALSE(HasOpenGesture(plugin));
        }
    }

private:
    std::string MakeWideState() {
        CEditedPlugin other;
        other.Open();
        SetPresetSkin(other, WriteSkin("wide.xml", 200));
        return other.host.GetChunk();
    }

    // Made after the base class has written the factory skin and before a test body runs, so a
    // test that rewrites that file doesn't affect it.
    const std::string wideState_ = MakeWideState();
};

// Half of 100 by 40, the size of both factory skins used here.
constexpr NSPoint kMiddle{50, 20};

TEST_F(ReactingHost, MayTakeTheSkinAwayInsideAnyCallOfAGesture) {
    for (const auto& [param, link] :
         {std::pair{"dsp.input0", ""},
          {"own", R"(<PARAM_LINK from="own" to="dsp.input0"/>)"},
          {"own", R"(<PARAM_CONNECTION first_id="own" second_id="dsp.input0"/>)"},
          {"own", R"(<PARAM_MULTI_LINK from="own" to="dsp.input0;dsp.input2"/>)"},
          {"own", R"(<PARAM_TIME_LINK from="own" to="dsp.input0" duration_ms="1"/>)"}}) {
        // Written before TryReactions builds its instances. The width stays 100 because the
        // "reopen" case expects kFactoryWidth.
        Write(home / "factory.xml",
              std::string(R"(<SKIN width="100" height="40"><PARAM id="own" type="boolean"/>)") +
                  link + R"(<INVISIBLE_PARAM_BUTTON width="20" height="20" param_id=")" + param +
                  R"("/></SKIN>)");
        for (const VstInt32 opcode :
             {audioMasterBeginEdit, audioMasterAutomate, audioMasterEndEdit}) {
            SCOPED_TRACE(std::string(link) + " " + std::to_string(opcode));
            TryReactions(opcode, [&](CEditedPlugin& plugin) {
                platform::testing::Press(plugin.GetWindow(), kMiddle);
                Idle(plugin);
                // The reaction may have closed the editor during the press, which leaves no window
                // to release in.
                if (plugin.editor.GetNativeHandle())
                    platform::testing::Release(plugin.GetWindow(), kMiddle);
            });
        }
    }
}

TEST_F(ReactingHost, MayDoSoInsideTheEndThatClosingSends) {
    TryReactions(audioMasterEndEdit, [&](CEditedPlugin& plugin) {
        platform::testing::Press(plugin.GetWindow(), kMiddle);
        Idle(plugin);
        // Taken before closing, to tell whether the reaction has already brought up a skin. After
        // "close" the state has no "wide", so the editor stays shut; after a load that is still
        // pending, opening it yields the expected 200.
        const int loads = plugin.editor.loads;
        plugin.Close();
        // Only a state that waits for the editor needs it opened.
        if (plugin.editor.loads == loads &&
            plugin.host.GetChunk().find("wide") != std::string::npos)
            plugin.Open();
    });
}

TEST_F(ReactingHost, MayDoSoWhenItHearsOfAnotherEdit) {
    TryReactions(audioMasterUpdateDisplay,
                 [](CEditedPlugin& plugin) { plugin.Run("ResetPresetMIDISettings"); });
}

TEST_F(ReactingHost, HearsOfASizeOnceThoughItReopensTheEditorForIt) {
    CEditedPlugin plugin;
    int sizes = 0;
    plugin.host.SetReaction([&](const CHostCall& call) {
        // Reopens on the first four requests only, so that an editor which asks again each time
        // fails the count below instead of recursing without end.
        if (call.opcode == audioMasterSizeWindow && ++sizes < 5) Reopen(plugin);
    });
    plugin.host.Dispatch(effEditOpen, 0, 0, &plugin);
    Idle(plugin);
    EXPECT_EQ(sizes, 1);
    EXPECT_TRUE(plugin.editor.GetNativeHandle());
}

} // namespace
} // namespace Vantor::Audio::Plugin
