/*
 * Drives a settings dialog and a MIDI menu command with simulated clicks, typing and controller
 * messages, then compares the model objects with what the user did. Each fixture owns the
 * settings, the last MIDI message and the object under test, so a test can change either end and
 * look at the other. Answers to a modal menu, alert or panel are registered before the call that
 * opens it, since that call returns only when the modal run is over. Turn() lets postponed work
 * happen, so some expectations hold only after it.
 */
#include "datamodel/CCaptureText.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "foundation/Core/values/TValue.h"
#include "foundation/Serialization/CMemDataObject.h"
#include "platform/appkit/controls/NSTabView.h"
#include "platform/appkit/menus/MenuView.h"
#include "plugin/MIDI/CMIDICCMessage.h"
#include "plugin_gui/dialogs/CMIDIAutomSetupCommand.h"
#include "plugin_gui/dialogs/CPluginSettingsDialog.h"
#include "tests/TemporaryFolder.h"
#include "tests/gui/Dialogs.h"

#include <fstream>
#include <thread>

namespace Vantor::Audio::Plugin {
namespace {

namespace User = GUI::User;
using namespace DataModel::Objects;
using namespace platform::testing;
using User::FindButtons;
using User::FindViews;

constexpr int kRows = 3;

/// Parameters with their settings.
struct CSide : Containers::IConstVector<IConstCaptureParam> {
    // Both containers get the same count, so row i is a parameter in one and its setting in the
    // other.
    explicit CSide(int count) : params(count), settings(count) {
        for (int i = 0; i < count; ++i) {
            const CParamInfo info(kFloat, std::array{"Gain", "Feedback", "Rate"}[i % 3],
                                  std::array{"dB", "%", "Hz"}[i % 3], "", nullptr, 0, 100);
            params[i].GetInfo().CopyFrom(info);
            settings.GetItem(i).SetMax(100);
            settings.GetItem(i).SetChannel(3);
            // Stays within 120 to 127, the top of the controller range: row 7 gets 127 and row 8
            // starts again at 120.
            settings.GetItem(i).SetNumber(120 + i % 8);
            settings.GetItem(i).SetCurve(EParamValueCurve::Log3);
        }
    }
    int GetCount() const override { return settings.GetCount(); }
    const IConstCaptureParam& GetItem(int row) const override { return params[row]; }
    // The writable setting of a row, whereas GetItem() gives the description of the same row's
    // parameter.
    IMIDICCSetting& operator[](int row) { return settings.GetItem(row); }

    std::vector<CCaptureParam> params;
    CMIDICCSettingsCopy settings;
    Core::TValue<bool> usesGlobal{true};
};

/// They have no label of their own.
std::vector<NSButton*> FindCheckBoxes() {
    return FindButtons("");
}

struct SettingsDialogTest : GUI::GuiTest {
    void Open(const CGeneralSettings& general, bool isForPreset) {
        // Only a preset can choose between its own settings and the global ones; otherwise the
        // pointer to that flag is null.
        const auto edited = [&](CSide& side) {
            return CMIDISideSettings{side, side.settings, isForPreset ? &side.usesGlobal : nullptr};
        };
        // The new dialog is built before the assignment destroys the previous one, so both exist
        // for a moment when a test opens twice.
        dialog = std::make_unique<CPluginSettingsDialog>(lastMessage, general, edited(inputs),
                                                         edited(*outputs));
        ASSERT_TRUE(dialog->CreateInWidget(&content));
        dialog->BringToFront();
    }
    void OpenForPreset() { Open({skinPath, &usesGlobalSkin}, true); }
    void OpenGlobal() { Open({skinPath, nullptr, &refreshRate}, false); }
    static NSTabView& Tabs() { return *FindViews<NSTabView>().at(0); }

    CSide inputs{kRows};
    // Optional, so that a test can rebuild this side with another number of rows before it opens
    // the dialog.
    std::optional<CSide> outputs{std::in_place, kRows};
    CMIDICCMessage lastMessage;
    DataModel::CCaptureText skinPath{"/skins/old.xml"};
    Core::TValue<bool> usesGlobalSkin{true};
    Core::TValue<double> refreshRate{50};
    // Declared last and so destroyed first, while the settings that it was given still exist.
    std::unique_ptr<CPluginSettingsDialog> dialog;
};

TEST_F(SettingsDialogTest, OkTakesTheTextThatIsStillBeingTyped) {
    OpenGlobal();
    AnswerNextModalRun([] {
        // Field 0 is the path of the skin, so the rate is field 1.
        NSTextField* const rate = FindViews<NSTextField>().at(1);
        EXPECT_EQ(User::TextIn(rate), "50");
        // No Return follows, so the edit is still unconfirmed when Ok is clicked.
        User::TypeInto(rate, "900");
        FindButtons("Ok").at(0)->performClick(nullptr);
    });
    EXPECT_TRUE(dialog->ShowModal());
    // The 900 is not only taken but also limited to 500.
    EXPECT_EQ(refreshRate.GetValue(), 500);
    EXPECT_FALSE(dialog->ShowModal()) << "without a window";
}

TEST_F(SettingsDialogTest, OpensOnTheTabOnWhichItWasClosedAndChangesNothingByItself) {
    // A side without parameters gets no tab, which leaves two instead of three.
    outputs.emplace(0);
    OpenGlobal();
    EXPECT_EQ(Tabs().numberOfTabViewItems(), 2);
    Tabs().selectTabViewItemAtIndex(1);
    AnswerNextAlert("Cancel");
    EXPECT_FALSE(dialog->ShowModal());
    // The top row of the table shows values of its own; opening and cancelling must not write them
    // over channel 3 and Log3.
    EXPECT_EQ(inputs[0].GetChannel(), 3);
    EXPECT_EQ(inputs[0].GetCurve(), EParamValueCurve::Log3);

    Serialization::CMemDataObject state;
    EXPECT_FALSE(dialog->DeSerialize(state));
    EXPECT_TRUE(dialog->Serialize(state));
    OpenGlobal();
    // The state is applied once the new window exists, and brings back tab 1.
    EXPECT_TRUE(dialog->DeSerialize(state));
    EXPECT_EQ(Tabs().indexOfTabViewItem(Tabs().selectedTabViewItem()), 1);
}

TEST_F(SettingsDialogTest, ThePresetsSkinIsChosenOnlyInPlaceOfTheGlobalOne) {
    const TemporaryFolder folder;
    std::ofstream(folder / "new.xml") << "<SKIN/>";
    OpenForPreset();
    NSButton* const browse = FindButtons("Browse...").at(0);
    NSTextField* const path = FindViews<NSTextField>().at(0);
    EXPECT_FALSE(browse->isEnabled() || path->isEnabled());

    User::Click(FindCheckBoxes().at(0));
    EXPECT_FALSE(usesGlobalSkin.GetValue());
    // Left unconfirmed on purpose: the path from the panel has to replace it, and closing the
    // window must not bring it back.
    User::TypeInto(path, "half");
    AnswerNextPanel(folder / "new.xml");
    User::Click(browse);
    EXPECT_EQ(User::TextIn(path), folder / "new.xml");
    dialog->DestroyNative();
    EXPECT_EQ(skinPath.GetValue(), folder / "new.xml");
}

TEST_F(SettingsDialogTest, FitsOnAScreenOf600LinesWithAPanel) {
    OpenForPreset();
    // 600 lines less 50 for the panel.
    EXPECT_LE(User::KeyWindow()->frame().size.height, 550);
}

TEST_F(SettingsDialogTest, TheTableIsDisabledWhileTheGlobalSettingsAreUsed) {
    OpenForPreset();
    Tabs().selectTabViewItemAtIndex(1);
    const auto countDisabled = [] {
        return std::ranges::count(FindViews<NSControl>(), false, &NSControl::isEnabled);
    };
    // With three rows this is 3 + 15 = 18 controls. The check box that switches them is not among
    // them, or nobody could enable the table again.
    EXPECT_EQ(countDisabled(), 3 + 5 * kRows);
    User::Click(FindCheckBoxes().at(0));
    EXPECT_EQ(countDisabled(), 0);
    EXPECT_FALSE(inputs.usesGlobal.GetValue());
    // Each side has its own flag, so unticking the inputs' box leaves the outputs on the global
    // settings.
    EXPECT_TRUE(outputs->usesGlobal.GetValue());
}

TEST_F(SettingsDialogTest, TheFirstRowSetsAllOthers) {
    OpenGlobal();
    Tabs().selectTabViewItemAtIndex(2);
    // Pop-up 0 belongs to the top row and pop-up 1 to the first parameter, whose Log3 is displayed
    // as "Slow 5".
    EXPECT_EQ(User::TextIn(FindViews<NSPopUpButton>().at(1)), "Slow 5");
    User::Click(FindCheckBoxes().at(0));
    User::Click(FindCheckBoxes().at(1));
    User::TypeInto(FindViews<NSTextField>().at(0), "12\r");
    // A choice that changes nothing in the top row still has to reach the rows below, which hold
    // Log3.
    User::Choose(FindViews<NSPopUpButton>().at(0), "Linear"); // which it shows already
    for (int row = 0; row < kRows; ++row) {
        const IMIDICCSetting& setting = (*outputs)[row];
        EXPECT_TRUE(setting.IsAutomationEnabled() && setting.IsMIDIEnabled());
        EXPECT_EQ(setting.GetChannel(), 12);
        EXPECT_EQ(setting.GetCurve(), EParamValueCurve::Linear);
    }
    EXPECT_EQ(User::TextIn(FindViews<NSTextField>().at(1)), "12");
    EXPECT_EQ(inputs[0].GetChannel(), 3);
}

TEST_F(SettingsDialogTest, OneRowAtATimeLearns) {
    OpenGlobal();
    Tabs().selectTabViewItemAtIndex(2);
    const std::vector<NSButton*> learn = FindButtons("Learn");
    User::Click(learn.at(0));
    // Learning starts with the last message even if none has come yet; the channel then becomes 1
    // instead of the initial 3.
    EXPECT_EQ((*outputs)[0].GetChannel(), 1) << "an output has no channel 0";
    lastMessage.Set(5, 20, 0, false);
    // The second row takes 5/20 at once from the last message, and its button releases the first
    // one.
    User::Click(learn.at(1));
    EXPECT_EQ((*outputs)[1].GetNumber(), 20);
    EXPECT_EQ(learn[0]->state(), NSOffState);
    EXPECT_EQ(learn[1]->state(), NSOnState);

    lastMessage.Set(6, 21, 0, false);
    lastMessage.Set(6, 123, 0, false); // "All Notes Off"
    // A second click ends the learning, so 7/22 is ignored. Row 0 keeps 20 from before it was
    // released, and row 1 keeps 21 because 123 was not learned.
    User::Click(learn.at(1));
    lastMessage.Set(7, 22, 0, false);
    EXPECT_EQ((*outputs)[0].GetNumber(), 20);
    EXPECT_EQ((*outputs)[1].GetNumber(), 21);
    EXPECT_EQ((*outputs)[1].GetChannel(), 6);
}

// The fixture is itself the command that is run when the state changes, which puts those changes
// and the skin's gestures into one log in the order of their arrival.
struct MIDIMenuTest : GUI::GuiTest, Core::ICommand {
    MIDIMenuTest() {
        // The listeners are connected before the command exists, so no gesture can escape the log.
        begins.ListenTo(&skinCapture.GetBeginCaptureEvent());
        ends.ListenTo(&skinCapture.GetEndCaptureEvent());
        MakeCommand(EParamSide::Input);
    }
    void MakeCommand(EParamSide kind) {
        const CMIDIAutomSetupCommand::CContext context{content, lastMessage,      skinCapture,
                                                       *this,   &side.usesGlobal, kind};
        command =
            std::make_unique<CMIDIAutomSetupCommand>(context, setting, side.params[0].GetInfo());
    }
    void Choose(const char* title) {
        // The answer has to wait for the menu, as Execute() blocks while it is open; Turn() then
        // runs what the choice has postponed.
        AnswerNextMenu({title});
        command->Execute();
        Turn();
    }
    void Execute() override { log += '*'; }
    void OnBegin() { log += '('; }
    void OnEnd() { log += ')'; }

    std::string log; // the skin's gestures, and the changes of the state
    CSide side{1};
    IMIDICCSetting& setting = side[0];
    CMIDICCMessage lastMessage;
    Core::CCapture skinCapture;
    Core::TListener<MIDIMenuTest> begins{this, &MIDIMenuTest::OnBegin};
    Core::TListener<MIDIMenuTest> ends{this, &MIDIMenuTest::OnEnd};
    // Destroyed before the setting, the message and the capture that its context refers to.
    std::unique_ptr<CMIDIAutomSetupCommand> command;
};

TEST_F(MIDIMenuTest, LearnsFromTheNextMessageOnUntilItIsChosenAgain) {
    lastMessage.Set(1, 7, 0, false);
    Choose("MIDI Learn");
    // Opening the menu is a gesture without a change. The message 1/7 came before the choice and
    // is not learned, so the number stays 120.
    EXPECT_EQ(log, "()");
    EXPECT_TRUE(side.usesGlobal.GetValue());
    EXPECT_EQ(setting.GetNumber(), 120);

    log.clear();
    lastMessage.Set(5, 20, 0, false);
    EXPECT_EQ(log, "(****)") << "one step";
    EXPECT_FALSE(side.usesGlobal.GetValue());
    Choose("MIDI Learn");
    lastMessage.Set(6, 21, 0, false);
    EXPECT_TRUE(FollowsController(setting, 5, 20));

    Choose("MIDI Learn");
    // Unlearning also ends a learning in progress: 7/22 is ignored, and the number 20 remains
    // although MIDI is off.
    Choose("MIDI Unlearn");
    lastMessage.Set(7, 22, 0, false);
    EXPECT_EQ(setting.GetNumber(), 20);
    EXPECT_FALSE(setting.IsMIDIEnabled());
}

TEST_F(MIDIMenuTest, StopsLearningWhenItsMIDIIsTakenBack) {
    const std::function<void()> roads[] = {[&] { setting.SetMIDIEnabled(false); },
                                           [&] { side.usesGlobal.SetValue(true); }};
    for (const auto& takeBack : roads) {
        Choose("MIDI Learn");
        lastMessage.Set(5, 20, 0, true);
        // Taking MIDI back must end the learning, so that the next choice starts it anew. If it
        // were still on, that choice would switch it off and 7/22 would be lost.
        takeBack();
        Turn();
        lastMessage.Set(6, 21, 0, true);
        EXPECT_EQ(setting.GetNumber(), 20);
        Choose("MIDI Learn");
        lastMessage.Set(7, 22, 0, true);
        EXPECT_TRUE(FollowsController(setting, 7, 22));
        // Switches learning off again, so that the second round starts like the first.
        Choose("MIDI Learn");
    }
}

TEST_F(MIDIMenuTest, OnlyAnOutputsAutomationCanBeSwitched) {
    AnswerNextModalRun([] {
        NSWindow* const open = NSApplication::sharedApplication()->Windows().front();
        const NSMenu* menu =
            platform::Cast<platform::appkit::MenuView>(open->contentView())->Menu();
        EXPECT_FALSE(menu->itemAtIndex(2)->isEnabled());
        // Without a key the menu would stay open and Execute() would not return.
        Type(open, User::kEscape);
    });
    command->Execute();
    EXPECT_EQ(log, "()");

    MakeCommand(EParamSide::Output);
    Choose("Enable Automation");
    EXPECT_TRUE(setting.IsAutomationEnabled());
    EXPECT_FALSE(side.usesGlobal.GetValue());
}

TEST_F(MIDIMenuTest, MayBeDeletedWhileItsMenuIsOpen) {
    AnswerNextModalRun([this] {
        // Deletes the command while its own Execute() is still running; the keys then choose an
        // entry of the menu that it left behind.
        command.reset();
        for (const char* key : {"\uF701", User::kReturn})
            Type(NSApplication::sharedApplication()->Windows().front(), key);
    });
    command->Execute();
    EXPECT_EQ(log, "()");
}

TEST_F(MIDIMenuTest, AnEditInTheDialogIsOneGestureThatLeavesTheGlobalSettings) {
    Choose("Settings...");
    // The second choice brings no second dialog: the two windows are the fixture's own and one
    // dialog.
    Choose("Settings...");
    EXPECT_EQ(User::CountWindows(), 2);
    EXPECT_EQ(platform::TextOf(User::KeyWindow()->title()),
              "\"Gain\" - MIDI & Automation Setttings");
    EXPECT_TRUE(side.usesGlobal.GetValue());

    log.clear();
    User::TypeInto(FindViews<NSTextField>().at(1), "74\r");
    // Two changes in one gesture: the number, and the flag that leaves the global settings.
    EXPECT_EQ(log, "(**)");
    EXPECT_EQ(setting.GetNumber(), 74);
    EXPECT_FALSE(side.usesGlobal.GetValue());

    log.clear();
    User::TypeText("75");
    // The unconfirmed 75 is written when the command closes its dialog. The flag is off already,
    // so a single change is logged.
    command.reset();
    EXPECT_EQ(log, "(*)");
    EXPECT_EQ(User::CountWindows(), 1);
}

TEST_F(MIDIMenuTest, TheEndsOfTheRangeAreDragged) {
    Choose("Settings...");
    NSWindow* const dialog = User::KeyWindow();
    const NSPoint max{dialog->frame().size.width - 20, 22};
    Press(dialog, max);
    // The maximum starts at 100, and dragging down by 20 points takes it to about 80.
    Move(dialog, {max.x, max.y - 20});
    Release(dialog, {max.x, max.y - 20});
    Turn();
    EXPECT_NEAR(setting.GetMax(), 80, 1);
}

TEST_F(MIDIMenuTest, TheDialogLearnsUntilItIsClosed) {
    Choose("Settings...");
    User::Click(FindButtons("Learn").at(0));
    lastMessage.Set(5, 20, 0, false);
    EXPECT_EQ(User::TextIn(FindViews<NSTextField>().at(1)), "20");
    User::TypeText(User::kEscape);
    EXPECT_EQ(User::CountWindows(), 1);

    lastMessage.Set(6, 21, 0, false);
    // Had the closed dialog gone on learning, the channel would now be 6 instead of 5.
    Choose("Settings...");
    EXPECT_EQ(FindButtons("Learn").at(0)->state(), NSOffState);
    EXPECT_EQ(User::TextIn(FindViews<NSTextField>().at(0)), "5");

    User::Click(FindButtons("Learn").at(0));
    side.usesGlobal.SetValue(true); // as a preset does
    Turn();
    EXPECT_EQ(FindButtons("Learn").at(0)->state(), NSOffState);
}

using ControlSetupThreads = MIDIMenuTest;

TEST_F(ControlSetupThreads, WhatAnotherThreadSetsIsShownOnTheDialogsOwn) {
    Choose("Settings...");
    NSTextField* const number = FindViews<NSTextField>().at(1);
    std::thread([this] { setting.SetNumber(9); }).join();
    // The thread has finished, yet the field is unchanged: the update waits for the dialog's own
    // thread.
    EXPECT_EQ(User::TextIn(number), "120");
    Turn();
    EXPECT_EQ(User::TextIn(number), "9");

    std::thread([this] { setting.SetNumber(10); }).join();
    // The update to 10 is still waiting when the dialog goes, and Turn() must not deliver it to a
    // deleted field.
    command.reset();
    Turn();
}

} // namespace
} // namespace Vantor::Audio::Plugin
