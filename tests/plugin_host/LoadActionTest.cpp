/*
 * Runs skins that host other plug-ins inside a simulated host, and checks loading, parameter
 * mapping, undo, saved state and editor windows. The fixture writes a skin, Restart() creates the
 * outer plug-in from it, and Choose() queues the answers before it triggers the action that opens
 * the menu. Results are read from three sides: the skin's objects by id, the hosted test effects
 * with their request counts, and the chunk that the host would save. Wait() lets the skin catch up
 * with what a hosted plug-in or another thread has sent.
 */
#include "SkinEngine/model/CSkinModel.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "foundation/System/threads/CMessageLoop.h"
#include "platform/appkit/menus/MenuView.h"
#include "platform/appkit/views/NSApplication.h"
#include "plugin_host/action/CLoadAudioPluginActionFactory.h"
#include "tests/plugin_gui/EditorFixture.h"
#include "tests/plugin_host/TestPlugin.h"

#include <gtest/gtest.h>

#include <thread>

namespace Vantor::Audio::Plugin {
namespace {

using namespace DataModel::Objects;
using namespace platform::testing;

// Equals the default of "x" and "y" in the skin below, and means that the window has no stored
// position. Change them together.
constexpr int kNoPosition = 9999999;

/// Two plug-ins that share two controls. The first has every object that an action can name.
constexpr const char* kHostingSkin = R"(<SKIN width="100" height="40">
    <INVISIBLE_ACTION_BUTTON action_id="first" width="100" height="40"/>
    <PROPERTY id="dsp.input_property0" persistent="true"/>
    <PROPERTY id="dsp.input_property1" persistent="true"/>
    <PROPERTY id="mapping" persistent="true"/>
    <PARAM id="knob1" name="Knob 1" max="100"/> <PARAM id="knob2" name="Knob 2" max="10"/>
    <STRING id="name1" default="free"/> <PARAM id="used1"/>
    <STRING id="name"/> <STRING id="message"/> <PARAM id="error"/> <PARAM id="loaded"/>
    <PARAM id="bypass"/> <PARAM id="track" default="1"/> <PARAM id="show" persistent="true"/>
    <PARAM id="x" max="9999999" default="9999999" persistent="true"/>
    <PARAM id="y" max="9999999" default="9999999" persistent="true"/>
    <ACTION id="first" type="load_plugin_action" plugin_property_id="dsp.input_property0"
        param_mapping_property_id="mapping" mapping_parameters_ids="knob1;knob2"
        mapping_parameters_names_strings_ids="name1" mapping_enabled_param_ids="used1;;"
        plugin_name_string_id="name" message_string_id="message" plugin_error_param_id="error"
        plugin_loaded_param_id="loaded" plugin_bypass_param_id="bypass" display_prefix="Insert: "
        track_plugin_undo_param_id="track" plugin_show_editor_param_id="show"
        plugin_editor_h_position_param_id="x" plugin_editor_v_position_param_id="y"/>
    <ACTION id="second" type="load_plugin_action" plugin_property_id="dsp.input_property1"
        param_mapping_property_id="mapping" mapping_parameters_ids="knob1"/>
</SKIN>)";

/// Submenus in braces, what is greyed in brackets, a star for a check mark.
std::string Describe(const NSMenu& menu) {
    // Brackets enclose the whole entry and the star follows the title directly, as in "[Paste]" or
    // "Time (Knob 1)*". Separators are shown as "-" and not bracketed. Submenus are described by
    // recursion.
    std::string text;
    for (const auto& item : menu.Items()) {
        std::string title = item->isSeparatorItem() ? "-" : platform::TextOf(item->title());
        if (item->state() == NSOnState) title += "*";
        if (item->submenu()) title += "{" + Describe(*item->submenu()) + "}";
        if (!item->isSeparatorItem() && !item->isEnabled()) title = "[" + title + "]";
        text += (text.empty() ? "" : "|") + title;
    }
    return text;
}

// Returns null if no visible window has exactly this title, so tests also use it to check that a
// window is gone.
NSWindow* FindWindow(const std::string& title) {
    for (NSWindow* window : NSApplication::sharedApplication()->Windows())
        if (window->isVisible() && platform::TextOf(window->title()) == title) return window;
    return nullptr;
}

// The skin has to be written before Restart(), which is why tests that need another skin overwrite
// it and restart. The members hold everything that outlives one outer plug-in: the test effects,
// the preferences and the id of the action that the helpers use.
class LoadAction : public EditorTest {
protected:
    LoadAction() {
        Write(home / "factory.xml", kHostingSkin);
        platform::appkit::WindowServer::Get().SetClipboard({});
        Restart();
    }

    CProbedEditor::CMakeHostingFactory Hosting() {
        // Reads the preferences when the factory is made, so a test can set them after
        // construction and call Restart().
        return [this](auto& window, auto& stateChanged, auto*) {
            return std::make_unique<PluginHost::CLoadAudioPluginActionFactory>(window, stateChanged,
                                                                               preferences.get());
        };
    }

    /// As a host that opens a project.
    void Restart(const std::string& chunk = "") {
        // Destroys the previous plug-in before it makes the next. The chunk is set before the
        // editor opens, so the skin meets a state that is already there.
        plugin.emplace(Hosting());
        if (!chunk.empty()) plugin->host.SetChunk(chunk);
        plugin->Open();
    }

    /// The answers to what the command asks are given by `then`.
    void Choose(
        std::vector<std::string> titles, const std::function<void()>& then = [] {}) {
        // Several titles lead through submenus. `then` has to run before the action is triggered,
        // because the trigger returns only after the menu and what follows it have been answered.
        AnswerNextMenu(std::move(titles));
        then();
        // The first action has a button, hit in its middle at (50, 20) of 100 by 40; another one
        // is run by its id.
        action == "first" ? plugin->Click(50, 20) : plugin->Run(action.c_str());
        platform::testing::TurnFor(1); // no double click
    }
    CTestEffect& Load(const char* name = "Echo") {
        Choose({"Load VST..."}, [&] { AnswerNextPanel(plugins.GetBundle(name)); });
        // The effect made last, which is the loaded one if loading succeeded.
        return plugins.GetLast();
    }
    std::string ReadMenu() {
        std::string text;
        // Runs while the menu is open, when the menu is the front window. Escape closes it without
        // a choice, so that Run() returns with the text filled in.
        AnswerNextModalRun([&] {
            NSWindow* const window = NSApplication::sharedApplication()->Windows().front();
            text = Describe(
                *platform::Cast<platform::appkit::MenuView>(window->contentView())->Menu());
            Type(window, "\x1B");
        });
        plugin->Run(action.c_str());
        return text;
    }

    void Drag(int param, std::initializer_list<float> values) {
        plugins.GetLast().Drag(param, values);
        // The skin takes note of the gesture later, so its values are current only after this.
        plugin->Wait();
    }
    double Get(const char* id) { return plugin->Get(id); }
    std::string Text(const char* id) { return plugin->Find<IConstCaptureString>(id).GetValue(); }
    // The prefix comes from the first action's display_prefix. The second has none, so its window
    // is called "Echo".
    static NSWindow* GetEditorWindow() { return FindWindow("Insert: Echo"); }

    CTestPlugins plugins;
    std::shared_ptr<AppEngine::ISkinModel> preferences;
    // Declared after the effects and the preferences, and so destroyed before them.
    std::optional<CEditedPlugin> plugin;
    std::string action = "first";
};

TEST_F(LoadAction, LoadsBypassesAndRemovesAPlugIn) {
    EXPECT_EQ(Text("name"), "No Plug-in");
    EXPECT_EQ(ReadMenu(), "Load VST...|[Paste]|-|Track Undo*");
    const CTestEffect& effect = Load();
    EXPECT_TRUE(effect.isResumed && effect.isEditorOpen);
    EXPECT_EQ(Text("name"), "Echo");
    EXPECT_EQ(Get("loaded"), 1);

    Choose({"Bypass"});
    EXPECT_EQ(Get("bypass"), 1);
    Choose({"Params Map", "Time"});
    Choose({"Presets", "Program 1"});
    // "Time" went to the first free control. The program sets it to 1, which is 100 on a knob with
    // that maximum.
    EXPECT_EQ(Get("knob1"), 100);
    EXPECT_EQ(ReadMenu(), "Hide Editor|Bypass*|Presets{Program 0|First}|Copy|Center Editor|-|"
                          "Load VST...|[Paste]|No Plug-in|-|Params Map{Map All Params|"
                          "Learn Mode (Off)|Reset All Assignments|-|Gain|Time (Knob 1)*|Tone}|"
                          "Track Undo*");
    // The parameter works in both directions: writing it from the skin clears the check mark.
    plugin->Set("bypass", 0);
    EXPECT_TRUE(ReadMenu().starts_with("Hide Editor|Bypass|"));

    plugin->Set("x", 30);
    Choose({"No Plug-in"});
    EXPECT_FALSE(effect.isOpen || GetEditorWindow());
    // Both texts are joined: the name of an empty slot, and the default of the label, which
    // returns with the removal of the mapping.
    EXPECT_EQ(Text("name") + Text("name1"), "No Plug-infree");
    EXPECT_EQ(Get("loaded") + Get("show") + Get("used1"), 0);
    EXPECT_EQ(Get("x"), kNoPosition);
}

TEST_F(LoadAction, KeepsThePlugInWhenNoOtherCanBeLoaded) {
    const CTestEffect& effect = Load();
    // A bundle that contains text instead of code, so loading it has to fail.
    Write(plugins.folder / "Letter.so", "Dear Sir");
    Choose({"Load VST..."}, [&] {
        AnswerNextPanel(plugins.GetBundle("Letter"));
        // The message comes after the panel, so it is queued second.
        ReadNextMessage();
    });
    EXPECT_EQ(messages.at(0), "Error Loading the Plug-In Could not load \"Letter\" Please check "
                              "that this is a compatible 64-bit VST plug-in.");
    Choose({"Load VST..."}, [] { AnswerNextPanel(""); });
    EXPECT_TRUE(effect.isEditorOpen);
}

TEST_F(LoadAction, AsksWhichPlugInOfAShell) {
    plugins.traits.shellIDs = {7, 8};
    // Cancel comes first, while nothing is loaded; after Ok the value would be 1 whatever Cancel
    // did.
    for (const std::string button : {"Cancel", "Ok"}) {
        Choose({"Load VST..."}, [&] {
            AnswerNextPanel(plugins.GetBundle());
            AnswerNextAlert(button);
        });
        EXPECT_EQ(Get("loaded"), button == "Ok");
    }
    // The dialog was confirmed without a choice, so the first of the two ids is taken.
    EXPECT_EQ(plugins.GetLast().uniqueID, 7);
}

TEST_F(LoadAction, KeepsTheEditorsWindowInStepWithTheSkin) {
    CTestEffect& effect = Load();
    ASSERT_TRUE(GetEditorWindow());
    // The window is 200 wide and centred on a screen of 1920, so its left edge is at 960 - 100 =
    // 860. Centring on load stores no position.
    EXPECT_EQ(GetEditorWindow()->frame().origin.x, 1920 / 2 - 100);
    EXPECT_EQ(Get("x"), kNoPosition);
    EXPECT_GT(effect.Count(effEditIdle), 0);

    GetEditorWindow()->setFrameOrigin({300, 400});
    effect.rect.bottom = 250;
    plugin->Wait();
    const NSRect frame = GetEditorWindow()->frame();
    // The top edge stays where it was while the height changes. With a content height of 100 it
    // was at 400 + 100 plus the title bar; with 250 the origin has to drop to 250 to keep it.
    EXPECT_EQ(frame, NSMakeRect(300, 250, 200, 250 + NSWindow::kTitleHeight));
    EXPECT_EQ(Get("x"), 300);
    // The skin counts from the top of the screen and AppKit from the bottom, so the stored value
    // is the distance from the window's top edge to the top of the screen.
    EXPECT_EQ(Get("y"), 1080 - CGRectGetMaxY(frame));

    GetEditorWindow()->performClose(nullptr);
    plugin->Wait();
    // Closing the window by hand has to reach the skin's parameter too, or writing 1 afterwards
    // would be no change.
    EXPECT_EQ(Get("show"), 0);
    EXPECT_FALSE(effect.isEditorOpen);
    plugin->Set("show", 1);
    ASSERT_TRUE(GetEditorWindow());
    EXPECT_EQ(GetEditorWindow()->frame(), frame);

    plugin->Close();
    EXPECT_FALSE(effect.isEditorOpen || GetEditorWindow());
    plugin->Open();
    ASSERT_TRUE(effect.isEditorOpen && GetEditorWindow());
    EXPECT_EQ(GetEditorWindow()->frame(), frame);
    plugin->Set("x", 20);
    EXPECT_EQ(GetEditorWindow()->frame().origin, NSMakePoint(20, 250));
    Choose({"Center Editor"});
    // Unlike the centring on load, the command stores the position that it finds.
    EXPECT_EQ(Get("x"), 1920 / 2 - 100);
    Choose({"Hide Editor"});
    EXPECT_FALSE(GetEditorWindow());
}

TEST_F(LoadAction, PlacesTheEditorsWindowByTheOneCoordinateThatTheSkinNames) {
    std::string skin = kHostingSkin;
    const std::string vertical = R"(plugin_editor_v_position_param_id="y")";
    // erase() changes the copy and returns it, so the skin is written without the vertical
    // coordinate.
    Write(home / "factory.xml", skin.erase(skin.find(vertical), vertical.size()));
    Restart();
    plugin->Set("x", 30);
    Load();
    const NSPoint middle = GetEditorWindow()->frame().origin;
    EXPECT_EQ(middle.x, 30);
    Choose({"Center Editor"});
    // Only the horizontal position changes, from 30 to 860; the height at which the window opened
    // is kept.
    EXPECT_EQ(GetEditorWindow()->frame().origin, NSMakePoint(1920 / 2 - 100, middle.y));
}

TEST_F(LoadAction, ShowsNoWindowForAPlugInWithoutEditor) {
    // Clears the flag with which an effect announces an editor; it has to happen before the effect
    // is made.
    plugins.traits.flags = 0;
    Load();
    Choose({"Center Editor"});
    EXPECT_FALSE(GetEditorWindow());
}

TEST_F(LoadAction, LearnsUntilTheControlsRunOut) {
    Load();
    Choose({"Params Map", "Learn Mode (Off)"});
    // Two values of one gesture make one mapping: "Tone" gets the first control.
    Drag(2, {0.1f, 0.25f});
    EXPECT_EQ(Text("message"), "Tone mapped to Knob 1");
    EXPECT_EQ(Text("name1"), "Tone");
    Drag(0, {0.75f});
    Drag(2, {0.125f});
    // Mapped parameters scale to the maximum of their control: 0.125 of 100 is 12.5, and 0.75 of
    // 10 is 7.5.
    EXPECT_EQ(Get("knob1"), 12.5);
    EXPECT_EQ(Get("knob2"), 7.5);
    // Both controls are taken, so "Time" finds none.
    Drag(1, {1});
    EXPECT_EQ(Text("message"), "Mapping failed: no control available.");

    Choose({"Params Map", "Learn Mode (On)"});
    // Choosing a mapped parameter removes its mapping. With learning off, the next gesture must
    // not claim the free control, so the label stays "free".
    Choose({"Params Map", "Tone (Knob 1)"});
    Drag(1, {0});
    EXPECT_EQ(Text("name1"), "free");
}

TEST_F(LoadAction, SharesTheControlsAmongPlugIns) {
    Load();
    Choose({"Params Map", "Map All Params"});
    EXPECT_EQ(Text("message"), "Not enough controls for all parameters.");
    // Releases the second control, while the first one stays with "Gain".
    Choose({"Params Map", "Time (Knob 2)"});

    action = "second";
    Load("Other");
    // This action names no string for messages, so the same failure appears in a message box.
    Choose({"Params Map", "Map All Params"}, [&] { ReadNextMessage(); });
    EXPECT_TRUE(messages.at(0).starts_with("Not Enough Controls for All Parameters"));
    Choose({"Params Map", "Tone"}, [&] { ReadNextMessage(); });
    EXPECT_TRUE(messages.at(1).starts_with("Parameter Mapping Failed"));
    EXPECT_NE(ReadMenu().find("Gain (Assign # 1)*|Time|"), std::string::npos);
    Choose({"Params Map", "Reset All Assignments"});
    // The reset was chosen in the second action's menu and leaves the first one's label alone.
    EXPECT_EQ(Text("name1"), "Gain");
}

TEST_F(LoadAction, ShowsThePlugInsGestureOnAControlButLeavesTheUsersAlone) {
    CTestEffect& effect = Load();
    Choose({"Params Map", "Gain"});
    auto& knob = plugin->Find<ICaptureParam>("knob1");
    for (const int opcode : {audioMasterBeginEdit, audioMasterEndEdit}) {
        effect.CallHost(opcode, 0);
        plugin->Wait();
        // The control is held from the plug-in's begin of an edit to its end.
        EXPECT_EQ(knob.IsCaptured(), opcode == audioMasterBeginEdit);
    }
    // Now the user holds the knob. Neither the plug-in's 1 nor the reset may move it from 50, and
    // the reset must not end a capture that it did not begin.
    knob.BeginCapture();
    Drag(0, {1});
    Choose({"Params Map", "Reset All Assignments"});
    EXPECT_EQ(knob.GetValue(), 50);
    EXPECT_TRUE(knob.IsCaptured());
    knob.EndCapture();
}

TEST_F(LoadAction, MovesAControlOnlyWhenItsParameterHasChanged) {
    std::string skin = kHostingSkin;
    // Puts "dsp.input2" in the place of the first control, where "Gain" will be mapped.
    Write(home / "factory.xml", skin.replace(skin.find("knob1;knob2"), 5, "dsp.input2"));
    Restart();
    CTestEffect& effect = Load();
    Choose({"Params Map", "Gain"});
    effect.traits.onRequest = [](CTestEffect& self, int opcode) {
        // The plug-in reports "Gain" with each change of program although its value is the same;
        // such a report must not move the control.
        if (opcode == effSetProgram) self.CallHost(audioMasterAutomate, 0);
    };
    // Makes the control differ from its parameter, so that any needless update would overwrite the
    // 7.
    plugin->Set("dsp.input2", 7);

    // The order matters, as each step continues from the one before: the drag gives 2.5, undo
    // returns to 5, and redo gives 2.5 again.
    const std::function<void()> roads[] = {[&] {
                                               Choose({"Params Map", "Time"});
                                           },
                                           [&] { Drag(1, {0.25f}); },
                                           [&] { plugin->Run("Undo"); },
                                           [&] { plugin->Run("Redo"); },
                                           [&] {
                                               Choose({"Presets", "First"});
                                           },
                                           [&] { plugin->Close(), plugin->Open(); },
                                           [&] { Restart(plugin->host.GetChunk()); }};
    // The expected value after each step, on a maximum of 10. Reopening recreates the knob at 0,
    // and the unchanged parameter does not push its value into it.
    const double knob2[] = {5, 2.5, 5, 2.5, 5, 0, 0}; // it is not persistent
    for (std::size_t i = 0; i < std::size(roads); ++i) {
        roads[i]();
        EXPECT_EQ(Get("dsp.input2"), 7) << i;
        EXPECT_EQ(Get("knob2"), knob2[i]) << i;
    }
}

TEST_F(LoadAction, LeavesStoredControlsToTheStateAndLearnsNothingFromIt) {
    std::string skin = kHostingSkin;
    // "Gain" goes to "dsp.input2" and "Time" to "kept", both of which are stored with the state.
    skin.replace(skin.find("knob1;knob2"), 11, "dsp.input2;kept;knob2");
    skin.insert(skin.find("</SKIN>"), R"(<PARAM id="kept" max="100" persistent="true"/>)");
    Write(home / "factory.xml", skin);
    Restart();
    Load();
    Choose({"Params Map", "Gain"});
    Choose({"Params Map", "Time"});
    plugin->Set("dsp.input2", 7);
    plugin->Set("kept", 7);
    plugin->Run("Undo"); // the history takes note of both
    plugin->Run("Redo");
    const std::string message = Text("message");
    const std::string project = plugin->host.GetChunk();
    plugin->Choose({"Presets", "Copy"});

    // Four ways to return to the saved state: the history, a pasted preset, and the project set on
    // this thread or on another.
    const std::function<void()> roads[] = {
        [&] {
            for (int step = 0; step < 3; ++step)
                plugin->Run("Undo");
        },
        [&] {
            plugin->Choose({"Presets", "Paste"});
        },
        [&] { plugin->host.SetChunk(project), plugin->Wait(); },
        [&] { std::thread([&] { plugin->host.SetChunk(project); }).join(), plugin->Wait(); }};
    for (std::size_t i = 0; i < std::size(roads); ++i) {
        // Three gestures make three undo steps. Parameter 2 comes first, so only the third undo
        // restores it; a step made by the learn mode would get in the way.
        for (const int param : {2, 1, 0})
            Drag(param, {1});
        EXPECT_EQ(Get("kept"), 100);
        // Learning is on while the state returns. The hosted parameters change then, but not by a
        // gesture, so the message has to stay as it was.
        Choose({"Params Map", "Learn Mode (Off)"});
        roads[i]();
        EXPECT_EQ(plugins.GetLast().values[2], 0.5f) << i;
        // The saved 7 wins over the value that the mapped parameter would give.
        EXPECT_EQ(Get("dsp.input2"), 7) << i;
        EXPECT_EQ(Get("kept"), 7) << i;
        EXPECT_EQ(Text("message"), message) << i;
        Choose({"Params Map", "Learn Mode (On)"});
    }
}

TEST_F(LoadAction, ShowsAnEditorInOneWindowAtATime) {
    std::string skin = kHostingSkin;
    // The last "property1" is in the second action, so both actions now refer to the same plug-in.
    Write(home / "factory.xml", skin.replace(skin.rfind("property1"), 9, "property0"));
    Restart();
    const CTestEffect& effect = Load();
    action = "second";
    Choose({"Show Editor"});
    // One more opening than closings: the editor was closed in the first window before it opened
    // in the second.
    EXPECT_EQ(effect.Count(effEditOpen), effect.Count(effEditClose) + 1);
    EXPECT_TRUE(FindWindow("Echo"));
    EXPECT_FALSE(GetEditorWindow());

    // The first action no longer shows the editor, so its parameter must not close it.
    plugin->Set("show", 0);
    EXPECT_TRUE(effect.isEditorOpen) << "in the other's window";
}

TEST_F(LoadAction, SurvivesWhenItsOwnWriteRemovesAnItemThatItNames) {
    // Each case pairs a parameter that the action writes with a command that sets it to 0.
    const std::pair<std::string, std::function<void()>> cases[] = {
        {"show", [&] { GetEditorWindow()->performClose(nullptr); }},
        {"show", [&] { Choose({"Hide Editor"}); }},
        {"loaded", [&] { Choose({"No Plug-in"}); }},
        {"used1", [&] {
             Choose({"Params Map", "Reset All Assignments"});
         }}};
    for (const auto& [source, write] : cases) {
        std::string skin = kHostingSkin;
        // The mapped control becomes an item of a collection whose count follows that parameter.
        // When the action writes 0, the item disappears in the middle of the write.
        skin.replace(skin.find("knob1;knob2"), 5, "knobs[0].value");
        skin.insert(skin.find("</SKIN>"),
                    "<COLLECTION id='knobs' count='1'><PARAM id='$item_id$.value'/></COLLECTION>"
                    "<PARAM_LINK to='knobs.count' trigger_condition='modify' from='" +
                        source + "'/>");
        Write(home / "factory.xml", skin);
        Restart();
        const CTestEffect& effect = Load();
        Choose({"Params Map", "Gain"});
        write();
        // The effect may still report the mapped parameter, which must not lead to the deleted
        // control.
        Drag(0, {1});
        EXPECT_EQ(Get("knobs.count"), 0) << source;
        EXPECT_FALSE(effect.isEditorOpen) << source;
    }
}

TEST_F(LoadAction, UndoesEachGestureAndEachCommandInOneStep) {
    Load();
    Choose({"Params Map", "Gain"});
    // Three values in one gesture make one step, so undo goes from 0.75 to 0.25 and not to 0.2.
    Drag(0, {0.1f, 0.2f, 0.25f});
    Drag(0, {0.75f});
    EXPECT_TRUE(plugin->IsModified());
    Choose({"No Plug-in"});

    // The first undo brings the removed plug-in back at 75, the second ends at 25 and the third at
    // the initial 50.
    for (const double value : {75, 25, 50}) {
        plugin->Run("Undo");
        EXPECT_TRUE(GetEditorWindow());
        EXPECT_EQ(plugins.GetLast().values[0] * 100, value);
        EXPECT_EQ(Get("knob1"), value);
    }
    plugin->Run("Undo");
    EXPECT_EQ(Text("name1"), "free");
    plugin->Run("Undo");
    EXPECT_EQ(plugins.CountOpen(), 0);
    EXPECT_FALSE(plugin->IsEnabled("Undo"));
    // Redoes the load, the mapping and the first gesture, which stops at 25 with two steps still
    // ahead.
    for (int step = 0; step < 3; ++step)
        plugin->Run("Redo");
    EXPECT_EQ(Get("knob1"), 25);

    Choose({"Track Undo"});
    EXPECT_EQ(Get("track"), 0);
    Drag(0, {1});
    // A new step would discard those that can be redone.
    EXPECT_TRUE(plugin->IsEnabled("Redo")); // no step was made
}

TEST_F(LoadAction, KeepsOnePlugInFromItsLoadToItsRemoval) {
    Load();
    Drag(1, {0.25f});
    const std::string project = plugin->host.GetChunk();
    // Effects stay in the list after they are closed, so its growth counts the instances ever
    // made.
    const auto made = plugins.effects.size();
    Restart(project);
    ASSERT_EQ(plugins.effects.size(), made + 1);
    const CTestEffect& effect = plugins.GetLast();

    Choose({"Params Map", "Tone"});
    Drag(1, {0.75f});
    // Goes back over the gesture and the mapping but not as far as the load, so the same instance
    // has to stay.
    for (const char* step : {"Undo", "Undo", "Redo", "Redo"})
        plugin->Run(step);
    EXPECT_EQ(effect.values[1], 0.75f);
    plugin->host.SetChunk(project);
    EXPECT_EQ(effect.values[1], 0.25f);
    // Setting a state with the same plug-in changes the running instance and leaves its editor
    // open.
    EXPECT_EQ(effect.Count(effEditOpen), 1);

    Drag(1, {1});
    plugin->Close();
    // With the editor closed the state is still taken, returned unchanged and applied at the
    // latest when the editor opens.
    plugin->host.SetChunk(project);
    EXPECT_EQ(plugin->host.GetChunk(), project);
    plugin->Open();
    EXPECT_EQ(effect.values[1], 0.25f);
    EXPECT_TRUE(effect.isResumed);
    // Switched on once and not interrupted by any of the steps above.
    EXPECT_EQ(effect.Count(effMainsChanged), 1);
    EXPECT_EQ(plugins.effects.size(), made + 1);

    Choose({"No Plug-in"});
    EXPECT_EQ(plugins.CountOpen(), 0);
    // The removed instance is closed, so undo makes another one and gives it the last settings.
    plugin->Run("Undo");
    EXPECT_TRUE(plugins.GetLast().isResumed);
    EXPECT_EQ(plugins.GetLast().values[1], 0.25f);
}

TEST_F(LoadAction, IsTheOnlyOneToLoadWhatAStateNames) {
    Load();
    Drag(1, {0.25f});
    const std::string project = plugin->host.GetChunk();
    plugin->Choose({"Presets", "Copy"});
    plugin->Run("SaveAsDefaultPreset");
    const auto made = plugins.effects.size();

    // A property of that name is not enough.
    WriteSkin("factory.xml", 100, R"(<PROPERTY id="dsp.input_property0" persistent="true"/>)");
    plugin.emplace(Hosting());
    // From here on each way by which a state can arrive is tried: the host, the default preset,
    // the clipboard and the history. None of them may load the plug-in without the action.
    plugin->host.Resume(44100, 64);
    plugin->host.SetChunk(project);
    EXPECT_EQ(plugin->host.GetChunk(), project);
    plugin->Open();
    plugin->Run("NextPreset");
    plugin->Choose({"Presets", "Paste"});
    plugin->Click(50, 20);
    plugin->Run("Undo");
    // The settings have to survive a skin that cannot use them, so that the skin written next can
    // load the plug-in.
    const std::string savedAgain = plugin->host.GetChunk();
    EXPECT_EQ(plugins.effects.size(), made);

    Write(home / "factory.xml", kHostingSkin);
    Restart(savedAgain);
    EXPECT_EQ(Text("name"), "Echo");
    EXPECT_EQ(plugins.GetLast().values[1], 0.25f);
}

TEST_F(LoadAction, FindsThePlugInInThePreferredFolder) {
    const auto thread = std::make_shared<System::CMessageLoopThread>();
    // The deleter holds the thread, so the message loop exists until the model has been deleted.
    preferences.reset(new AppEngine::CSkinModel(nullptr, thread.get(), nullptr),
                      [thread](auto* model) { delete model; });
    auto* const folder = new CCaptureString;
    folder->SetValue(plugins.folder.c_str());
    preferences->AddString("vst_plugins_path", folder, AppEngine::kRequestObject, true);
    // Only a new outer plug-in gets a factory with these preferences.
    Restart();
    Load();
    const std::string project = plugin->host.GetChunk();
    // Below the preferred folder the path is stored relative to it, so undo and reopening have to
    // resolve it again.
    EXPECT_NE(project.find(R"(path="Echo")"), std::string::npos);

    Choose({"No Plug-in"});
    plugin->Run("Undo");
    EXPECT_EQ(Text("name"), "Echo");
    Restart(project);
    EXPECT_EQ(Text("name"), "Echo");
}

TEST_F(LoadAction, OpensEditorsWithinEditorsOnlySoDeep) {
    Load();
    const std::string project = plugin->host.GetChunk();
    // A deque, because further plug-ins are added while the references to earlier ones are in use;
    // a vector would move them.
    std::deque<CEditedPlugin> nested;
    plugins.traits.onRequest = [&](CTestEffect&, int opcode) {
        // Ends the recursion at eight if the action did not limit it, so that the test fails
        // instead of overflowing the stack.
        if (opcode != effEditOpen || nested.size() == 8) return;
        CEditedPlugin& inner = nested.emplace_back(Hosting());
        inner.host.SetChunk(project);
        inner.host.Dispatch(effEditOpen, 0, 0, reinterpret_cast<void*>(1));
    };
    Restart(project);
    // Every opened editor opens another from the same project, and the chain ends after two inner
    // ones.
    EXPECT_EQ(nested.size(), 2u);
}

TEST_F(LoadAction, PastesAPlugInOfItsOwnInTheSameState) {
    const CTestEffect& original = Load();
    Drag(1, {0.25f});
    Choose({"Copy"});
    action = "second";
    Choose({"Paste"});
    // Pasting makes a second instance instead of sharing the first. Undo closes the copy and
    // leaves the original with its settings.
    EXPECT_NE(&plugins.GetLast(), &original);
    EXPECT_EQ(plugins.GetLast().values[1], 0.25f);
    EXPECT_TRUE(FindWindow("Echo"));
    plugin->Run("Undo");
    EXPECT_EQ(plugins.CountOpen(), 1);
    EXPECT_EQ(original.values[1], 0.25f);
}

TEST_F(LoadAction, SurvivesAProjectSavedWithoutTheBundle) {
    Load();
    Choose({"Params Map", "Time"});
    Drag(1, {0.25f});
    Choose({"Bypass"});
    const std::string project = plugin->host.GetChunk();

    plugins.Uninstall("Echo");
    Restart(project);
    EXPECT_EQ(Text("name"), "Plug-In Missing!");
    EXPECT_EQ(Get("error"), 1);
    // Without the plug-in there is nothing to bypass or map, but it can still be replaced or
    // removed.
    EXPECT_EQ(ReadMenu(), "More Info|[Bypass]|-|Load VST...|[Paste]|No Plug-in|-|Track Undo*");
    // Saved while the plug-in cannot be loaded, so this chunk shows whether its settings, mapping
    // and bypass were kept.
    const std::string savedAgain = plugin->host.GetChunk();
    Choose({"More Info"}, [&] { ReadNextMessage(); });
    EXPECT_TRUE(messages.at(0).starts_with("Error Loading Echo Could not load the following"));

    plugins.Install("Echo");
    for (const bool isAnotherInstance : {false, true}) {
        // First the running instance gets the state again, then a new one opens it. The cast gives
        // both branches the type void.
        isAnotherInstance ? Restart(savedAgain) : void(plugin->host.SetChunk(savedAgain));
        plugin->Wait();
        EXPECT_EQ(plugins.CountOpen(), 1);
        EXPECT_EQ(Get("error"), 0);
        EXPECT_EQ(Get("bypass"), 1);
        EXPECT_EQ(plugins.GetLast().values[1], 0.25f);
        EXPECT_EQ(Text("name1"), "Time");
        EXPECT_TRUE(GetEditorWindow());
    }
}

TEST_F(LoadAction, KeepsAPlugInThroughItsUpdates) {
    // The project is saved by a version with two parameters and then opened by one with three.
    plugins.traits.params = 2;
    Load();
    Drag(1, {0.25f});
    const std::string project = plugin->host.GetChunk();

    plugins.traits.params = 3;
    Restart(project);
    EXPECT_EQ(Text("name"), "Echo");
    EXPECT_EQ(plugins.GetLast().values[1], 0.25f);

    // Its successor cannot read the settings, so they wait for it to come back.
    ++plugins.traits.id;
    Restart(project);
    EXPECT_EQ(Text("name"), "Plug-In Missing!");
    --plugins.traits.id;
    // The chunk is read before Restart() destroys the plug-in, and comes from the time when the
    // settings could not be used.
    Restart(plugin->host.GetChunk());
    EXPECT_EQ(Text("name"), "Echo");
    EXPECT_EQ(plugins.GetLast().values[1], 0.25f);
}

TEST_F(LoadAction, DoesNothingWhenItsSkinWentWhileTheUserChose) {
    const std::string empty = plugin->host.GetChunk();
    // Three ways to lose the skin during a modal run: its editor closes, the state is replaced, or
    // the whole plug-in is deleted.
    const std::function<void()> interruptions[] = {
        [&] { plugin->Close(); }, [&] { plugin->host.SetChunk(empty); }, [&] { plugin.reset(); }};
    for (const auto& interrupt : interruptions) {
        for (const bool isInMenu : {true, false}) {
            Restart();
            Load();
            const auto front = [] { return NSApplication::sharedApplication()->Windows().front(); };
            // For the second case the menu is answered at once, so the interruption happens in the
            // file panel that follows.
            if (!isInMenu) AnswerNextMenu({"Load VST..."});
            AnswerNextModalRun([&] {
                // Taken before the interruption, because the keys have to reach this very window
                // afterwards.
                NSWindow* const window = front();
                interrupt();
                Type(window, isInMenu ? "\uF701" : plugins.GetBundle("Other")); // the first entry
                Type(window, "\r");
            });
            // Called directly instead of through Choose(), since the plug-in may no longer exist
            // when this returns. For the same reason Wait() is called without an object.
            plugin->Find<IConstAction>("first").Execute();
            CEditedPlugin::Wait();
        }
    }
}

TEST_F(LoadAction, MapsWithTheExampleOfTheReference) {
    const std::string text = Read("../docs/skins.md");
    // Cuts the example out of the documentation: from the first "<SKIN" after the heading to the
    // end of its code block. The ids used below are those of the example.
    const std::size_t start = text.find("<SKIN", text.find("### Hosting another plug-in"));
    Write(home / "factory.xml", text.substr(start, text.find("```", start) - start));
    Restart();
    action = "load";
    Load();
    ASSERT_TRUE(GetEditorWindow());
    EXPECT_EQ(GetEditorWindow()->frame().origin.x, 1920 / 2 - 100);
    GetEditorWindow()->setFrameOrigin({300, 400});
    Choose({"Params Map", "Time"});
    Drag(1, {0.25f});

    Restart(plugin->host.GetChunk());
    ASSERT_TRUE(GetEditorWindow());
    // The example has to store the position, the mapping and the value, as the outer plug-in was
    // created anew.
    EXPECT_EQ(GetEditorWindow()->frame().origin.x, 300);
    EXPECT_EQ(Text("label0"), "Time");
    EXPECT_EQ(Get("control0"), 25);
    Drag(1, {0.75f});
    EXPECT_EQ(Get("control0"), 75);
}

using LoadActionThreads = LoadAction;

TEST_F(LoadActionThreads, LoadsOnTheSkinsThreadWhoeverReadsTheState) {
    Load();
    Drag(1, {0.25f});
    const std::string project = plugin->host.GetChunk();
    Restart();
    const auto made = plugins.effects.size();
    // Remembers this thread, on which the skin runs, and checks each request to the effect against
    // it.
    plugins.traits.onRequest = [skins = std::this_thread::get_id()](CTestEffect&, int) {
        EXPECT_EQ(std::this_thread::get_id(), skins);
    };
    for (int round = 0; round < 2; ++round) {
        std::thread([&] { plugin->host.SetChunk(project); }).join();
        plugin->Wait();
        // The first round makes the instance and the second one uses it again.
        EXPECT_EQ(plugins.effects.size(), made + 1);
        EXPECT_EQ(plugins.GetLast().values[1], 0.25f);
        // Moves the value away from 0.25, or the next round would pass without restoring anything.
        Drag(1, {1});
    }
}

TEST_F(LoadActionThreads, TakesASizeThatAnotherThreadAsksFor) {
    CTestEffect& effect = Load();
    const auto width = [] { return GetEditorWindow()->frame().size.width; };
    const auto ask = [&](int wanted) { effect.CallHost(audioMasterSizeWindow, wanted, 100); };
    std::jthread(ask, 300).join();
    // The request has been made but only noted; the window changes when the skin's thread gets to
    // it.
    EXPECT_EQ(width(), 200) << "not on that thread";
    {
        // Keeps asking for widths from 200 to 299 while the skin works. Leaving the block stops
        // and joins the thread, so 400 is its last request.
        const std::jthread thread([&](std::stop_token stop) {
            for (int i = 0; !stop.stop_requested(); ++i)
                ask(200 + i % 100);
            ask(400);
        });
        plugin->Wait();
    }
    plugin->Wait();
    EXPECT_EQ(width(), 400);
    // On the skin's own thread the size is taken at once, without Wait().
    ask(500);
    EXPECT_EQ(width(), 500);
}

TEST_F(LoadActionThreads, ClosesAtAnyMomentWhileThePlugInAutomates) {
    std::jthread thread;
    CTestEffect& effect = Load();
    Choose({"Params Map", "Learn Mode (Off)"});
    effect.traits.onRequest = [&](CTestEffect&, int opcode) {
        // Assigning an empty thread stops and joins the running one, so the gestures end before
        // the effect has closed.
        if (opcode == effClose) thread = {};
    };
    std::atomic<int> gestures = 0;
    thread = std::jthread([&](std::stop_token stop) {
        while (!stop.stop_requested()) {
            effect.Drag(gestures++ % 3, {0.25f});
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    });
    for (int round = 0; round < 5; ++round) {
        // Waits for four more gestures, so that each round closes the editor while the automation
        // is really running.
        for (const int seen = gestures; gestures < seen + 4;)
            std::this_thread::yield();
        plugin->Wait();
        plugin->Close();
        plugin->Open();
    }
    EXPECT_EQ(Get("used1"), 1);
    // Leads to the effect's close request, which joins the thread. The effect object belongs to
    // the fixture, so it can still be read afterwards.
    plugin.reset();
    EXPECT_FALSE(effect.isOpen);
}

} // namespace
} // namespace Vantor::Audio::Plugin
