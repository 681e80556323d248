/*
 * Tests the editor's commands from a user's side: menus, dialogs, clicks and MIDI learning, with
 * their effect on presets, undo, settings files and the host. Menus and dialogs run modally, so
 * their answers are queued first and the command is started afterwards. Most checks compare
 * complete states through the host's chunk, which shows unwanted side effects as well as the
 * wanted change. The fixture opens one plugin, and further instances are made where something has
 * to travel through the clipboard, a chunk or the stored global settings.
 */
#include "datamodel/Objects/captured/IAction.h"
#include "gui/osx/menus/Menus.h"
#include "gui/osx/system/CClipboard.h"
#include "math/IFunction.h"
#include "platform/appkit/controls/NSTabView.h"
#include "platform/appkit/menus/MenuView.h"
#include "plugin/MIDI/IMIDICCSetting.h"
#include "plugin/MIDI/IMIDIController.h"
#include "tests/FakeOpener.h"
#include "tests/Repeat.h"
#include "tests/gui/Dialogs.h"
#include "tests/plugin_gui/EditorFixture.h"

#include <gmock/gmock.h>

#include <future>

namespace Vantor::Audio::Plugin {
namespace {

namespace User = GUI::User;
using platform::testing::AnswerNextAlert;
using platform::testing::AnswerNextModalRun;
using platform::testing::AnswerNextPanel;
using testing::ElementsAre;

/// What cannot be chosen stands in brackets; what is checked has a star.
std::string Describe(const NSMenu& menu) {
    std::string text;
    for (const auto& item : menu.Items()) {
        const std::string title =
            (item->state() == NSOnState ? "*" : "") + platform::TextOf(item->title());
        text += item->isSeparatorItem() ? "-" : item->isEnabled() ? title : "[" + title + "]";
        // A submenu is closed by its brace and other entries by a bar, so a folder with one preset
        // followed by another preset reads "Deep{Down|}Top|".
        text += item->submenu() ? "{" + Describe(*item->submenu()) + "}" : "|";
    }
    return text;
}

NSWindow* GetOpenMenu() {
    return NSApplication::sharedApplication()->Windows().front();
}

void SelectTab(int index) {
    User::FindViews<NSTabView>().at(0)->selectTabViewItemAtIndex(index);
}

/// In the window in front, counted in the order of creation.
void TypeIntoField(int index, const std::string& text) {
    User::TypeInto(User::FindViews<NSTextField>().at(index), text);
}

void SwitchCheckBox(int index) {
    User::FindButtons("").at(index)->performClick(nullptr);
}

class EditorCommands : public EditorTest {
protected:
    // One index serves for the host's parameter, for dsp.input5 in the skin and for the MIDI
    // setting.
    static constexpr int kDelay = 5;

    EditorCommands() { plugin.Open(); }

    void ChooseForDelay(const char* item) {
        // Has to be queued first, because Run does not return before the menu is closed.
        platform::testing::AnswerNextMenu({item});
        plugin.Run("Show_dsp.input5_ControlSetup");
    }
    void SwitchBypass() { plugin.Click(kFactoryWidth / 2, 20); }
    bool IsBypassed() { return plugin.host.GetParameter(0) == 1; }
    void MoveController(int number) {
        // Counts the value up so that each message is a real movement and not a repetition.
        plugin.host.SendMidi(0xB0, number, ++controllerValue);
        plugin.Wait();
    }
    // Choosing the same entry a second time ends the learning.
    void LearnForDelay(int number) {
        ChooseForDelay("MIDI Learn");
        MoveController(number);
        ChooseForDelay("MIDI Learn");
    }
    long CountUpdates() {
        // Also empties the record of calls, so each count covers the time since the last one.
        return std::ranges::count(plugin.host.TakeCalls(), audioMasterUpdateDisplay,
                                  &VSTHost::CHostCall::opcode);
    }
    void SaveAs(const std::string& name) {
        AnswerNextPanel(presets / name);
        plugin.Run("SavePreset");
    }

    void EditSettings(const char* item, const char* button, const std::function<void()>& edit) {
        // The answer for the dialog is queued while the menu is open. Queued any earlier, it would
        // be used up by the menu, which is a modal run too.
        plugin.Choose({item}, [&] {
            AnswerNextModalRun([&] {
                edit();
                User::FindButtons(button).at(0)->performClick(nullptr);
            });
        });
    }
    std::string DescribeMainMenu() {
        std::string text;
        AnswerNextModalRun([&] {
            using platform::appkit::MenuView;
            text = Describe(*platform::Cast<MenuView>(GetOpenMenu()->contentView())->Menu());
            platform::testing::Type(GetOpenMenu(), User::kEscape);
        });
        plugin.Run("OpenMenu");
        // Starts at the end of the first submenu, since the list of presets has a test of its own.
        // That is why the expected texts begin with a brace.
        return text.substr(text.find('}'));
    }
    static IMIDICCSetting& GetInputSetting(CEditedPlugin& instance, int index) {
        return instance.editor.plugin.midiController->GetInputSettings().GetItem(index);
    }

    CEditedPlugin plugin;
    int controllerValue = 0;
    // Declared below plugin because its initialiser reads the path from there.
    const std::filesystem::path presets = plugin.editor.plugin.dataPath->GetUserPresetsFolderPath();
};

TEST_F(EditorCommands, AGestureModifiesThePresetAndIsOneStep) {
    // Automation by the host is no edit of the user's: it neither marks the preset as modified nor
    // makes a step. The click further down does both.
    plugin.host.SetParameter(1, 0.25f);
    plugin.Wait();
    EXPECT_FALSE(plugin.IsModified());
    EXPECT_FALSE(plugin.IsEnabled("Undo"));

    SwitchBypass();
    EXPECT_TRUE(IsBypassed());
    EXPECT_TRUE(plugin.IsModified());
    EXPECT_EQ(plugin.Get("current_preset.modified.max"), 1);
    plugin.Run("Undo");
    EXPECT_FALSE(IsBypassed());
    EXPECT_FALSE(plugin.IsModified());
    EXPECT_FALSE(plugin.IsEnabled("Undo"));
    plugin.Run("Redo");
    EXPECT_TRUE(IsBypassed());
}

TEST_F(EditorCommands, UndoGivesWhatStoodBeforeTheStepWhoeverHadMadeIt) {
    SaveAs("One");
    SaveAs("Two");
    // Fills the clipboard for the paste step below.
    plugin.Choose({"Presets", "Copy"});
    const std::string wide = WriteSkin("wide.xml", 200);
    const std::pair<const char*, std::function<void()>> steps[] = {
        {"gesture", [&] { SwitchBypass(); }},
        {"next", [&] { plugin.Run("NextPreset"); }},
        {"previous", [&] { plugin.Run("PreviousPreset"); }},
        {"menu",
         [&] {
             plugin.Choose({"Presets", "One"});
         }},
        {"file", [&] { AnswerNextPanel(presets / "Two.preset"), plugin.Run("LoadPreset"); }},
        {"save", [&] { SaveAs("Three"); }},
        {"paste",
         [&] {
             plugin.Choose({"Presets", "Paste"});
         }},
        {"settings", [&] { EditSettings("Preset Settings...", "Ok", [] {}); }},
        {"learn", [&] { LearnForDelay(74); }},
        {"MIDI reset", [&] { plugin.Run("ResetPresetMIDISettings"); }},
        {"skin", [&] { SetPresetSkin(plugin, wide); }},
        {"global skin", [&] { plugin.Choose({"Use Global Skin"}); }},
    };
    float dialled = 0;
    const auto dial = [&] {
        // Moves a parameter from the host's side, outside of the undo history. With 12 steps and
        // two calls for each, the position ends at 0.72 and never reaches the limit, so no two
        // states are alike.
        plugin.host.SetParameter(kDelay, dialled += 0.03f);
        plugin.Wait();
        return plugin.host.GetChunk();
    };
    for (const auto& [name, step] : steps) {
        // In the first round the state before holds 0.03 and the one after holds 0.06. Undo must
        // bring back 0.03 although the host had moved on since, and Redo must bring back 0.06. A
        // step that only remembered its own change would fail here.
        const std::string before = dial();
        step();
        const std::string after = dial();
        plugin.Run("Undo");
        EXPECT_EQ(plugin.host.GetChunk(), before) << name;
        plugin.Run("Redo");
        EXPECT_EQ(plugin.host.GetChunk(), after) << name;
    }
}

// It would close the project without a question. Of parameters it hears anyway.
TEST_F(EditorCommands, TheHostHearsOnceOfEachEditThatIsNoParameters) {
    // The callback does not return before another thread has read the chunk. It would hang if the
    // plugin called the host while holding a lock that GetChunk needs.
    plugin.host.SetReaction([&](const VSTHost::CHostCall& call) {
        if (call.opcode != audioMasterUpdateDisplay) return;
        // It may wait for a thread that saves the project.
        std::async(std::launch::async, [&] { plugin.host.GetChunk(); }).get();
    });
    SaveAs("One");
    // Kept for the project step, which loads it again and must not be reported as an edit.
    const std::string plain = plugin.host.GetChunk();
    // The steps build on each other and cannot be reordered: the controller step, for example,
    // needs the learning that the step before it has begun.
    const struct {
        const char* name;
        int calls;
        std::function<void()> step;
    } steps[] = {
        {"gesture", 0, [&] { SwitchBypass(); }},
        {"automation", 0, [&] { plugin.host.SetParameter(kDelay, 0.3f), plugin.Wait(); }},
        {"learn", 0, [&] { ChooseForDelay("MIDI Learn"); }},
        {"controller", 1, [&] { MoveController(74); }},
        {"the same one moves on", 0, [&] { MoveController(74); }},
        {"undo", 1, [&] { plugin.Run("Undo"); }},
        {"redo", 1, [&] { plugin.Run("Redo"); }},
        {"controller that nobody learns", 0, [&] { MoveController(75); }},
        {"controller in the middle of a gesture", 1,
         [&] {
             ChooseForDelay("MIDI Learn");
             const NSPoint middle{kFactoryWidth / 2, 20};
             platform::testing::Press(plugin.GetWindow(), middle);
             // Arrives between press and release. The learned controller is reported once, and the
             // gesture around it adds no call of its own.
             MoveController(76);
             platform::testing::Release(plugin.GetWindow(), middle);
             plugin.Wait();
         }},
        {"settings", 1, [&] { EditSettings("Preset Settings...", "Ok", [] {}); }},
        {"skin", 1, [&] { SetPresetSkin(plugin, WriteSkin("wide.xml", 200)); }},
        {"missing skin", 1,
         [&] {
             plugin.Close();
             // The file goes while the editor is closed, so the next Open misses it. The answers
             // are queued in the order of the questions: the alert, the message, then the panel
             // that picks another skin.
             std::filesystem::remove(home / "wide.xml");
             AnswerNextAlert("OK");
             ReadNextMessage();
             AnswerNextPanel(WriteSkin("other.xml", 150));
             plugin.Open();
         }},
        {"own skin", 1, [&] { SetPresetSkin(plugin, home / "factory.xml"); }},
        {"the same as the global one", 1, [&] { plugin.Choose({"Use Global Skin"}); }},
        {"project", 0, [&] { plugin.host.SetChunk(plain), plugin.Wait(); }},
        {"reopened", 0, [&] { plugin.Close(), plugin.Open(); }},
        {"preset", 1, [&] { plugin.Run("NextPreset"); }},
        {"save", 1, [&] { SaveAs("Two"); }},
    };
    for (const auto& [name, calls, step] : steps) {
        // Drops what the previous step has left, so that the count belongs to this step alone.
        plugin.host.TakeCalls();
        step();
        EXPECT_EQ(CountUpdates(), calls) << name;
    }
}

TEST_F(EditorCommands, WhatAnActionWritesIsAStepThoughNoWidgetRunsIt) {
    // Both actions write their result into something that the chunk stores, the page and a
    // persistent string. Without that the states before and after would be equal.
    SetPresetSkin(plugin, WriteSkin("asking.xml", 200, R"(<STRING id="path" persistent="true"/>
        <ACTION id="ask" type="DisplayMessageBox" button0="A" button1="B" button2="C"
                result_param_id="page"/>
        <ACTION id="open" type="DisplayFileOpenDialog" file_path_string_id="path"/>)"));
    const std::pair<const char*, std::function<void()>> actions[] = {
        {"ask", [] { AnswerNextAlert("C"); }},
        {"open", [&] { AnswerNextPanel(home / "asking.xml"); }}};
    for (const auto& [action, answer] : actions) {
        const std::string before = plugin.host.GetChunk();
        plugin.host.TakeCalls();
        answer();
        plugin.Run(action);
        // One result means one call to the host and one step, the same as for a widget.
        EXPECT_EQ(CountUpdates(), 1) << action;
        const std::string after = plugin.host.GetChunk();
        EXPECT_NE(after, before) << action;
        plugin.Run("Undo");
        EXPECT_EQ(plugin.host.GetChunk(), before) << action;
        plugin.Run("Redo");
        EXPECT_EQ(plugin.host.GetChunk(), after) << action;
    }
}

TEST_F(EditorCommands, WhatIsDialledAfterUndoOutlastsRedoAndUndo) {
    SwitchBypass();
    plugin.Run("Undo");
    // The host changes a value while a step waits to be redone. Undoing that redo must lead back
    // to this state and not to the older one from before the first click.
    plugin.host.SetParameter(kDelay, 0.75f);
    const std::string dialled = plugin.host.GetChunk();
    plugin.Run("Redo");
    EXPECT_TRUE(IsBypassed());
    plugin.Run("Undo");
    EXPECT_EQ(plugin.host.GetChunk(), dialled);
    EXPECT_FALSE(plugin.IsEnabled("Undo"));
}

TEST_F(EditorCommands, PresetsInQuickSuccessionAreAStepEach) {
    for (const char* name : {"A", "B", "C"})
        SaveAs(name);
    plugin.Choose({"Presets", "A"});
    // Posts the command without waiting, so two of them are pending when Run waits. Going from A
    // to C must still leave B as a step, or Undo would land on A.
    plugin.Find<DataModel::Objects::IConstAction>("NextPreset").Execute();
    plugin.Run("NextPreset");
    EXPECT_EQ(plugin.GetPresetName(), "C");
    plugin.Run("Undo");
    EXPECT_EQ(plugin.GetPresetName(), "B");
}

TEST_F(EditorCommands, PresetsAreSavedListedAndLoaded) {
    SwitchBypass();
    // The name contains a dot. What follows it must not be taken for a file ending and replaced:
    // the file is "Warm 1.5.preset".
    SaveAs("Warm 1.5");
    EXPECT_TRUE(std::filesystem::exists(presets / "Warm 1.5.preset"));
    EXPECT_EQ(plugin.GetPresetName(), "Warm 1.5");
    EXPECT_FALSE(plugin.IsModified());

    SwitchBypass();
    SaveAs("Cold");
    // Changes the page after saving, so the 1 found later proves that the page was loaded with the
    // preset.
    plugin.Set("page", 4);
    platform::testing::AnswerNextMenu({"Presets", "Warm 1.5"});
    plugin.Click(2, 2, platform::testing::MouseButton::Right);
    EXPECT_TRUE(IsBypassed());
    EXPECT_EQ(plugin.Get("page"), 1);
    // Presets are walked through by name: Cold comes before Warm, although it was saved later.
    plugin.Run("PreviousPreset");
    EXPECT_EQ(plugin.GetPresetName(), "Cold");
    plugin.Run("Undo");
    EXPECT_EQ(plugin.GetPresetName(), "Warm 1.5");
}

TEST_F(EditorCommands, APresetIsReplacedHoweverItsEndingIsWritten) {
    Write(presets / "Mail.PRESET", "");
    AnswerNextPanel(presets / "Mail.PRESET");
    // The question is expected because the ending is recognised in capitals. Otherwise a second
    // file with a doubled ending would appear beside the first.
    AnswerNextAlert("Replace");
    plugin.Run("SavePreset");
    EXPECT_NE(Read(presets / "Mail.PRESET"), "");
    EXPECT_FALSE(std::filesystem::exists(presets / "Mail.PRESET.preset"));
}

TEST_F(EditorCommands, TheFolderOfPresetsComesBackWithWhatIsSavedThere) {
    const std::pair<const char*, std::function<void()>> roads[] = {
        {"Warm.preset", [&] { AnswerNextPanel("Warm"), plugin.Run("SavePreset"); }},
        {"Default.preset", [&] { plugin.Run("SaveAsDefaultPreset"); }}};
    for (const auto& [file, save] : roads) {
        // Removes the tree from two levels above the presets, so more than one folder has to be
        // created anew.
        std::filesystem::remove_all(presets.parent_path().parent_path());
        save();
        EXPECT_TRUE(std::filesystem::exists(presets / file)) << file;
    }
}

TEST_F(EditorCommands, WhatFailsIsToldAndLeavesThePresetModified) {
    Write(presets / "Broken.preset", "no preset");
    // A folder that is not empty takes the place of the file, which makes writing fail.
    std::filesystem::create_directories(presets / "Default.preset/in the way");
    SwitchBypass();

    AnswerNextPanel(presets / "Broken.preset");
    ReadNextMessage();
    plugin.Run("LoadPreset");
    plugin.Choose({"Presets", "Broken"}, [&] { ReadNextMessage(); });
    ReadNextMessage();
    plugin.Run("SaveAsDefaultPreset");

    const char* notLoaded = "Load Preset Error Could not load preset file. Invalid preset file.";
    // The panel and the menu must report the same text for the broken file.
    EXPECT_THAT(messages,
                ElementsAre(notLoaded, notLoaded, "Save Preset Error Could not save preset file."));
    EXPECT_TRUE(plugin.IsModified());
    EXPECT_EQ(plugin.GetPresetName(), "Default Settings");
    // The click is the one step in the history. None of the failed commands may have added
    // another.
    plugin.Run("Undo");
    EXPECT_FALSE(plugin.IsEnabled("Undo"));
}

TEST_F(EditorCommands, AFileThatCannotBeRemovedOrWrittenIsTold) {
    plugin.Choose({"Presets", "Reset Default"}); // that there is none is no error
    // From here on the default preset exists but is a folder with something in it, which cannot be
    // removed like a file.
    std::filesystem::create_directories(presets / "Default.preset/in the way");
    plugin.Choose({"Presets", "Reset Default"}, [&] { ReadNextMessage(); });

    // The settings file is blocked in the same way, by a folder of its name.
    std::filesystem::create_directories(
        plugin.editor.plugin.dataPath->GetGlobalPreferencesFilePath());
    EditSettings("Global Settings...", "Ok", [&] { ReadNextMessage(); });
    EXPECT_THAT(messages, ElementsAre("Reset Default Error Could not remove preset file.",
                                      "Global Settings Error Could not save global settings."));
}

TEST_F(EditorCommands, ACurveThatNoDocumentHoldsIsAllThatIsLost) {
    using DataModel::Objects::ICaptureCurve;
    // The formula of "sum" adds x 131 times, which is too much for a document to hold. Curve "b"
    // gets a simple formula so that the loss of "a" can be told from a loss of all curves.
    SetPresetSkin(plugin, WriteSkin("curves.xml", 200, R"(<CURVE id="a" persistent="true"/>
        <CURVE id="b" persistent="true"/><CURVE id="seven" formula="7"/>
        <CURVE id="sum" formula="x)" + Repeat("+x", 130) + R"("/>)"));
    const auto get = [](CEditedPlugin& instance, const char* id) -> const Math::IFunction& {
        return instance.Find<DataModel::Objects::IConstCaptureCurve>(id).GetValue();
    };
    const double initial = get(plugin, "a").Evaluate(1);
    plugin.Find<ICaptureCurve>("a").SetValue(get(plugin, "sum"));
    plugin.Find<ICaptureCurve>("b").SetValue(get(plugin, "seven"));
    plugin.Set("page", 4);
    plugin.Choose({"Presets", "Copy"});

    // Both ways a state can travel are tried: the host's chunk and the clipboard.
    const std::function<void(CEditedPlugin&)> roads[] = {
        [&](CEditedPlugin& other) { other.host.SetChunk(plugin.host.GetChunk()); },
        [](CEditedPlugin& other) {
            other.Choose({"Presets", "Paste"});
        }};
    for (const auto& road : roads) {
        CEditedPlugin other;
        other.Open();
        road(other);
        other.Wait();
        ASSERT_EQ(other.GetWidth(), 200);
        EXPECT_EQ(other.Get("page"), 4);
        // The curve that could not be stored falls back to its initial value, while the skin, the
        // page and the other curve arrive.
        EXPECT_EQ(get(other, "a").Evaluate(1), initial);
        EXPECT_EQ(get(other, "b").Evaluate(1), 7);
    }
}

TEST_F(EditorCommands, APresetThatWouldLackAValueIsNotSaved) {
    // The link keeps feeding the oversized formula into the persistent curve. A chunk would just
    // leave that curve out, but a preset file must be refused, and no incomplete file may stay
    // behind.
    SetPresetSkin(plugin, WriteSkin("sum.xml", 200,
                                    R"(<CURVE id="a" persistent="true"/>
        <CURVE_LINK from="sum" to="a"/><CURVE id="sum" formula="x)" +
                                        Repeat("+x", 130) + R"("/>)"));
    plugin.Choose({"Presets", "Save As Default"}, [&] { ReadNextMessage(); });
    EXPECT_THAT(messages, ElementsAre("Save Preset Error Could not save preset file."));
    EXPECT_FALSE(std::filesystem::exists(presets / "Default.preset"));
}

TEST_F(EditorCommands, TheMainMenuOffersWhatCanBeDone) {
    const std::string settings = "-|Preset Settings...|Global Settings...|-|";
    // With the global skin in use its entry is checked and cannot be chosen. The manual and the
    // legal information are not offered while their files do not exist.
    EXPECT_EQ(DescribeMainMenu(), "}-|Set Preset Skin...|[*Use Global Skin]|-|[Undo]|[Redo]|" +
                                      settings + "Check for Updates|Get More Skins|-|About|");

    Write(home / "manual.pdf", "");
    Write(home / "Legal/library.txt", "");
    // Choosing a skin is a step, which enables Undo in the menu below.
    SetPresetSkin(plugin, WriteSkin("wide.xml", 200));
    EXPECT_EQ(DescribeMainMenu(),
              "}-|Set Preset Skin...|Use Global Skin|-|Undo|[Redo]|" + settings +
                  "User Manual|Check for Updates|Get More Skins|-|Legal Information|About|");
}

TEST_F(EditorCommands, DocumentsAndPagesAreHandedToTheDesktop) {
    Write(home / "manual.pdf", "");
    Write(home / "Legal/library.txt", "");
    // Receives what would otherwise go to the desktop, with a bar after each argument.
    const FakeOpener opener;
    const std::pair<const char*, std::string> cases[] = {
        {"User Manual", home / "manual.pdf"},
        {"Legal Information", home / "Legal"},
        {"Check for Updates", "https://mireval.example/?plugin"},
        {"Get More Skins", "https://mireval.example/Skins/?plugin"}};
    for (const auto& [item, opened] : cases) {
        plugin.Choose({item});
        EXPECT_EQ(opener.TakeArguments(), opened + "|");
    }
}

TEST_F(EditorCommands, ThePresetsMenuShowsWhatIsThereNow) {
    const auto describe = [&] {
        // Builds the menu anew at each call, so files that were added in between must show up
        // without reopening the editor.
        GUI::CMenu menu("");
        plugin.editor.BuildPresetsMenu(menu);
        return Describe(*static_cast<NSMenu*>(menu.GetNativeMenu()));
    };
    // An empty clipboard is what disables Paste in the expected text.
    System::GetSystemClipboard()->Clear();
    const std::string commands =
        "-|Load...|Save As...|-|Copy|[Paste]|-|Save As Default|Reset Default|";
    EXPECT_EQ(describe(), "[(None)]|" + commands);
    Write(presets / "Top.preset", "");
    Write(presets / "Deep/Down.preset", "");
    // The folder becomes a submenu and stands before the single preset, and the endings of the
    // files are not shown.
    EXPECT_EQ(describe(), "Deep{Down|}Top|" + commands);
}

TEST_F(EditorCommands, APresetIsCopiedToAnotherInstance) {
    SwitchBypass();
    plugin.Set("page", 4);
    plugin.Choose({"Presets", "Copy"});
    CEditedPlugin other;
    other.Open();
    other.Choose({"Presets", "Paste"});
    // The bypass is a parameter and the page belongs to the skin, so the two checks cover both
    // halves of a preset.
    EXPECT_EQ(other.host.GetParameter(0), 1);
    EXPECT_EQ(other.Get("page"), 4);
    other.Run("Undo");
    EXPECT_EQ(other.Get("page"), 1);
}

TEST_F(EditorCommands, MIDISettingsBecomeThePresetsUntilTheyAreReset) {
    const Core::TIValue<bool>& usesDefaults = *plugin.editor.plugin.useDefaultMIDIInputSettings;
    // Learning a controller gives the preset MIDI settings of its own. The reset puts it back on
    // the global ones.
    LearnForDelay(74);
    EXPECT_TRUE(GetInputSetting(plugin, kDelay).IsMIDIEnabled());
    EXPECT_FALSE(usesDefaults.GetValue());
    EXPECT_TRUE(plugin.IsModified());
    plugin.Run("ResetPresetMIDISettings");
    EXPECT_TRUE(usesDefaults.GetValue());
}

TEST_F(EditorCommands, ALearnedControllerOutlastsUndo) {
    const IMIDICCSetting& setting = GetInputSetting(plugin, kDelay);
    ChooseForDelay("MIDI Learn");
    MoveController(19);
    // The last controller that moves before the learning ends is the one that counts.
    MoveController(20); // outside of any gesture
    ChooseForDelay("MIDI Learn");
    SwitchBypass();
    // Takes back the click alone. The next Undo removes the learning as a whole, and Redo brings
    // 20 back without stopping at 19.
    plugin.Run("Undo");
    EXPECT_EQ(setting.GetNumber(), 20);
    plugin.Run("Undo");
    EXPECT_FALSE(setting.IsMIDIEnabled());
    plugin.Run("Redo");
    EXPECT_EQ(setting.GetNumber(), 20);
}

// The setting names a controller from the start, which would suddenly move the parameter.
TEST_F(EditorCommands, LearningLeavesNoTraceUnlessAControllerMoves) {
    SwitchBypass();
    const std::string before = plugin.host.GetChunk();
    // Five ways to end a learning: finish it, unlearn, go through the history, load a state, or
    // reopen the editor.
    const std::function<void()> ends[] = {
        [&] { ChooseForDelay("MIDI Learn"); }, [&] { ChooseForDelay("MIDI Unlearn"); },
        [&] { plugin.Run("Undo"), plugin.Run("Redo"); }, [&] { plugin.host.SetChunk(before); },
        [&] { plugin.Close(), plugin.Open(); }};
    for (const auto& end : ends) {
        ChooseForDelay("MIDI Learn");
        // Numbers from 120 on are channel mode messages in MIDI, so this one must not be learned.
        MoveController(123); // "All Notes Off"
        end();
        // Sends the very number that the setting already names. The parameter would follow if
        // learning had left MIDI switched on.
        MoveController(GetInputSetting(plugin, kDelay).GetNumber());
        EXPECT_EQ(plugin.host.GetChunk(), before);
    }
    plugin.Run("Undo");
    EXPECT_FALSE(IsBypassed());
}

TEST_F(EditorCommands, UnlearningAGlobalMappingIsStored) {
    const Core::TIValue<bool>& usesDefaults = *plugin.editor.plugin.useDefaultMIDIInputSettings;
    ChooseForDelay("MIDI Unlearn");
    EXPECT_TRUE(usesDefaults.GetValue()) << "there was nothing to unlearn";
    GetInputSetting(plugin, kDelay).SetMIDIEnabled(true); // as the global settings do
    ChooseForDelay("MIDI Unlearn");
    // Switching off a mapping that comes from the global settings has to be recorded in the
    // preset, which therefore needs settings of its own.
    EXPECT_FALSE(usesDefaults.GetValue());
}

TEST_F(EditorCommands, AChoiceFromTheMIDIMenuOutlastsAStateWithAnotherSkin) {
    const std::string wide = WriteSkin("wide.xml", 200);
    IMIDICCSetting& setting = GetInputSetting(plugin, 3);
    AnswerNextModalRun([&] {
        // Replaces the skin while the menu is open, so the widget that opened the menu is gone
        // when the choice is made.
        plugin.host.SetChunk("<Preset><GUI useDefault='0' skinFile='" + wide + "'/></Preset>");
        // Set after the chunk, which would otherwise overwrite it.
        setting.SetMIDIEnabled(true);
        for (const char* key : {"\uF701", "\uF701", User::kReturn}) // "MIDI Unlearn"
            platform::testing::Type(GetOpenMenu(), key);
    });
    plugin.Run("Show_dsp.input3_ControlSetup");
    EXPECT_FALSE(setting.IsMIDIEnabled());
    EXPECT_EQ(plugin.GetWidth(), 200);
}

TEST_F(EditorCommands, TheMIDICommandIsHeldUntilItsMenuIsClosed) {
    platform::testing::AnswerNextMenu({"Settings..."});
    plugin.Run("Show_dsp.input3_ControlSetup");
    AnswerNextModalRun([&] {
        NSWindow* const menu = GetOpenMenu();
        // Closes the editor from inside the menu's modal loop. The command is still running there,
        // so it and its dialog may go only when the menu has returned.
        plugin.editor.Close();
        EXPECT_EQ(User::CountWindows(), 3) << "the host's, the menu and the command's dialog";
        platform::testing::Type(menu, User::kEscape);
    });
    plugin.Run("Show_dsp.input3_ControlSetup");
    // The window of the host is the last one, so the dialog went together with the command.
    EXPECT_EQ(User::CountWindows(), 1);
}

TEST_F(EditorCommands, ThePresetsSettingsAreOneStep) {
    const std::string wide = WriteSkin("wide.xml", 200);
    const auto edit = [&] {
        SelectTab(0);
        SwitchCheckBox(0); // not the global skin
        TypeIntoField(0, wide);
        SelectTab(1);
        SwitchCheckBox(0);      // not the global MIDI settings
        TypeIntoField(2, "74"); // the controller of the first row
    };
    // Compares the skin, the controller, the use of the global settings and the modified mark
    // together, because one Undo or Redo has to move all four.
    const auto expectEdited = [&](bool isEdited) {
        EXPECT_EQ(plugin.GetWidth() == 200, isEdited);
        EXPECT_EQ(GetInputSetting(plugin, 0).GetNumber() == 74, isEdited);
        EXPECT_NE(plugin.editor.plugin.useDefaultMIDIInputSettings->GetValue(), isEdited);
        EXPECT_EQ(plugin.IsModified(), isEdited);
    };
    EditSettings("Preset Settings...", "Cancel", edit);
    expectEdited(false);
    EditSettings("Preset Settings...", "Ok", edit);
    expectEdited(true);
    plugin.Run("Undo");
    expectEdited(false);
    plugin.Run("Redo");
    expectEdited(true);

    EditSettings("Preset Settings...", "Ok", [] {
        SwitchCheckBox(0); // on the tab that was shown last
        SelectTab(0);
        SwitchCheckBox(0);
    });
    // Ticking both boxes again returns to the global skin and the global MIDI settings, although
    // the preset had values of its own.
    EXPECT_EQ(plugin.GetWidth(), kFactoryWidth);
    EXPECT_NE(GetInputSetting(plugin, 0).GetNumber(), 74);
}

TEST_F(EditorCommands, TheGlobalSettingsAreStoredAndLeaveAPresetsOwnSkinAlone) {
    EditSettings("Global Settings...", "Ok", [&] {
        TypeIntoField(0, WriteSkin("wide.xml", 200));
        TypeIntoField(1, "33");
        SelectTab(1);
        TypeIntoField(2, "74");
    });
    EXPECT_EQ(plugin.GetWidth(), 200);
    EXPECT_TRUE(plugin.IsModified());

    // A fresh instance can know these values only from what the first one has stored.
    CEditedPlugin next;
    next.Open();
    next.Run("ResetPresetMIDISettings");
    EXPECT_EQ(next.GetWidth(), 200);
    EXPECT_EQ(GetInputSetting(next, 0).GetNumber(), 74);
    EXPECT_EQ(next.editor.plugin.defaultSettings->GetOutputRefreshRate(), 33);

    // The preset gets a skin of its own, so the change of the global one below must leave the
    // width at 150.
    SetPresetSkin(plugin, WriteSkin("own.xml", 150));
    EditSettings("Global Settings...", "Ok", [&] {
        SelectTab(0);
        TypeIntoField(0, home / "factory.xml");
    });
    EXPECT_EQ(plugin.GetWidth(), 150);
}

TEST_F(EditorCommands, SettingsCountWhenTheyAreConfirmed) {
    // Cancel must leave no mark. Ok counts as an edit of the preset even when nothing was changed,
    // as the end of this test shows.
    plugin.Choose({"Preset Settings..."}, [] { AnswerNextAlert("Cancel"); });
    EXPECT_FALSE(plugin.IsModified());

    const auto preferences = plugin.editor.plugin.dataPath->GetGlobalPreferencesFilePath();
    EXPECT_FALSE(std::filesystem::exists(preferences));
    plugin.Choose({"Global Settings..."}, [] { AnswerNextAlert("Ok"); });
    // Confirming writes the file even without a change, but global settings are no part of the
    // preset and do not mark it as modified.
    EXPECT_TRUE(std::filesystem::exists(preferences));
    EXPECT_FALSE(plugin.IsModified());

    plugin.Choose({"Preset Settings..."}, [] { AnswerNextAlert("Ok"); });
    EXPECT_TRUE(plugin.IsModified());
    EXPECT_TRUE(plugin.IsEnabled("Undo"));
    // The skin was loaded once, at the start, so confirming the same settings does not load it
    // again.
    EXPECT_EQ(plugin.editor.loads, 1);
}

TEST_F(EditorCommands, TheAboutBoxIsASkinOrElseAMessage) {
    // There is no about.xml yet, so a plain message is shown.
    ReadNextMessage();
    plugin.Run("DisplayAbout");
    EXPECT_THAT(messages, ElementsAre("About Edited Edited (v3.1) by Mireval Audio "
                                      "(https://mireval.example) Skin: Plain Skinning engine "
                                      "version: 1.9.2 Copyright The Maker"));

    Write(home / "about.xml", R"(<SKIN name="$SKIN_AUTHOR$" width="123" height="45"/>)");
    // Read inside the modal run, since the box is gone afterwards. The 0 would remain if no box
    // had appeared.
    double width = 0;
    platform::testing::AnswerNextModalRun([&] {
        NSWindow* box = NSApplication::sharedApplication()->keyWindow();
        width = box->frame().size.width;
        box->performClose(nullptr);
    });
    plugin.Run("DisplayAbout");
    EXPECT_EQ(width, 123);
}

TEST_F(EditorCommands, PostedOnesDieWithTheConnection) {
    SwitchBypass();
    // Only posts the command. It has not run when Connect follows.
    plugin.Find<DataModel::Objects::IConstAction>("Undo").Execute();
    const CGUIConnections connections = plugin.editor.plugin;
    plugin.editor.Connect(&connections);
    EXPECT_FALSE(plugin.editor.GetNativeHandle());
    plugin.Open();
    // The pending Undo was dropped with the old connection; had it still run, the bypass would be
    // off.
    EXPECT_TRUE(IsBypassed());
}

} // namespace
} // namespace Vantor::Audio::Plugin
