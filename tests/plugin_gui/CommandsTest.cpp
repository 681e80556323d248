#include "datamodel/Objects/captured/IAction.h"
#include "gui/osx/menus/Menus.h"
#include "gui/osx/system/CClipboard.h"
#include "platform/appkit/menus/NSMenu.h"
#include "platform/appkit/views/NSApplication.h"
#include "plugin/MIDI/IMIDICCSetting.h"
#include "plugin/MIDI/IMIDIController.h"
#include "tests/plugin_gui/EditorFixture.h"

#include <gmock/gmock.h>

namespace Vantor::Audio::Plugin {
namespace {

using platform::testing::AnswerNextAlert;
using platform::testing::AnswerNextPanel;
using testing::ElementsAre;

/// What cannot be chosen stands in brackets.
std::string Describe(const NSMenu& menu) {
    std::string text;
    for (const auto& item : menu.Items()) {
        const std::string title = platform::TextOf(item->title());
        text += item->isSeparatorItem() ? "-" : item->isEnabled() ? title : "[" + title + "]";
        text += item->submenu() ? "{" + Describe(*item->submenu()) + "}" : "|";
    }
    return text;
}

class EditorCommands : public EditorTest {
protected:
    EditorCommands() { plugin.Open(); }

    void SwitchBypass() { plugin.Click(kFactoryWidth / 2, 20); }
    bool IsBypassed() { return plugin.host.GetParameter(0) == 1; }
    void SaveAs(const std::string& name) {
        AnswerNextPanel(presets / name);
        plugin.Run("SavePreset");
    }

    CEditedPlugin plugin;
    const std::filesystem::path presets = plugin.editor.plugin.dataPath->GetUserPresetsFolderPath();
};

TEST_F(EditorCommands, AGestureModifiesThePresetAndIsOneStep) {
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

TEST_F(EditorCommands, PresetsAreSavedListedAndLoaded) {
    SwitchBypass();
    SaveAs("Warm 1.5");
    EXPECT_TRUE(std::filesystem::exists(presets / "Warm 1.5.preset"));
    EXPECT_EQ(plugin.GetPresetName(), "Warm 1.5");
    EXPECT_FALSE(plugin.IsModified());

    SwitchBypass();
    SaveAs("Cold");
    plugin.Set("page", 4);
    platform::testing::AnswerNextMenu({"Presets", "Warm 1.5"});
    plugin.Click(2, 2, platform::testing::MouseButton::Right);
    EXPECT_TRUE(IsBypassed());
    EXPECT_EQ(plugin.Get("page"), 1);
    plugin.Run("PreviousPreset");
    EXPECT_EQ(plugin.GetPresetName(), "Cold");
    plugin.Run("Undo");
    EXPECT_EQ(plugin.GetPresetName(), "Warm 1.5");
}

TEST_F(EditorCommands, WhatFailsIsToldAndLeavesThePresetModified) {
    Write(presets / "Broken.preset", "no preset");
    std::filesystem::create_directories(presets / "Default.preset/in the way");
    SwitchBypass();

    AnswerNextPanel(presets / "Broken.preset");
    ReadNextMessage();
    plugin.Run("LoadPreset");
    plugin.Choose({"Presets", "Broken"}, [&] { ReadNextMessage(); });
    ReadNextMessage();
    plugin.Run("SaveAsDefaultPreset");

    const char* notLoaded = "Load Preset Error Could not load preset file. Invalid preset file.";
    EXPECT_THAT(messages,
                ElementsAre(notLoaded, notLoaded, "Save Preset Error Could not save preset file."));
    EXPECT_TRUE(plugin.IsModified());
    plugin.Run("Undo");
    EXPECT_FALSE(plugin.IsEnabled("Undo"));
}

TEST_F(EditorCommands, ThePresetsMenuShowsWhatIsThereNow) {
    const auto describe = [&] {
        GUI::CMenu menu("");
        plugin.editor.BuildPresetsMenu(menu);
        return Describe(*static_cast<NSMenu*>(menu.GetNativeMenu()));
    };
    System::GetSystemClipboard()->Clear();
    const std::string commands =
        "-|Load...|Save As...|-|Copy|[Paste]|-|Save As Default|Reset Default|";
    EXPECT_EQ(describe(), "[(None)]|" + commands);
    Write(presets / "Top.preset", "");
    Write(presets / "Deep/Down.preset", "");
    EXPECT_EQ(describe(), "Deep{Down|}Top|" + commands);
}

TEST_F(EditorCommands, APresetIsCopiedToAnotherInstance) {
    SwitchBypass();
    plugin.Set("page", 4);
    plugin.Choose({"Presets", "Copy"});
    CEditedPlugin other;
    other.Open();
    other.Choose({"Presets", "Paste"});
    EXPECT_EQ(other.host.GetParameter(0), 1);
    EXPECT_EQ(other.Get("page"), 4);
    other.Run("Undo");
    EXPECT_EQ(other.Get("page"), 1);
}

TEST_F(EditorCommands, MIDISettingsBecomeThePresetsUntilTheyAreReset) {
    const Core::TIValue<bool>& usesDefaults = *plugin.editor.plugin.useDefaultMIDIInputSettings;
    platform::testing::AnswerNextMenu({"MIDI Learn"});
    plugin.Run("Show_dsp.input3_ControlSetup");
    EXPECT_TRUE(plugin.editor.plugin.midiController->GetInputSettings().GetItem(3).IsMIDIEnabled());
    EXPECT_FALSE(usesDefaults.GetValue());
    EXPECT_TRUE(plugin.IsModified());
    plugin.Run("ResetPresetMIDISettings");
    EXPECT_TRUE(usesDefaults.GetValue());
}

TEST_F(EditorCommands, SettingsCountWhenTheyAreConfirmed) {
    plugin.Choose({"Preset Settings..."}, [] { AnswerNextAlert("Cancel"); });
    EXPECT_FALSE(plugin.IsModified());

    const auto preferences = plugin.editor.plugin.dataPath->GetGlobalPreferencesFilePath();
    EXPECT_FALSE(std::filesystem::exists(preferences));
    plugin.Choose({"Global Settings..."}, [] { AnswerNextAlert("Ok"); });
    EXPECT_TRUE(std::filesystem::exists(preferences));
    EXPECT_FALSE(plugin.IsModified());

    plugin.Choose({"Preset Settings..."}, [] { AnswerNextAlert("Ok"); });
    EXPECT_TRUE(plugin.IsModified());
    EXPECT_TRUE(plugin.IsEnabled("Undo"));
    EXPECT_EQ(plugin.editor.loads, 1);
}

TEST_F(EditorCommands, TheAboutBoxIsASkinOrElseAMessage) {
    ReadNextMessage();
    plugin.Run("DisplayAbout");
    EXPECT_THAT(messages, ElementsAre("About Edited Edited (v3.1) by Mireval Audio "
                                      "(https://mireval.example) Skin: Plain Skinning engine "
                                      "version: 1.9.2 Copyright The Maker"));

    Write(home / "about.xml", R"(<SKIN name="$SKIN_AUTHOR$" width="123" height="45"/>)");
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
    plugin.Find<DataModel::Objects::IConstAction>("Undo").Execute();
    const CGUIConnections connections = plugin.editor.plugin;
    plugin.editor.Connect(&connections);
    EXPECT_FALSE(plugin.editor.GetNativeHandle());
    plugin.Open();
    EXPECT_TRUE(IsBypassed());
}

} // namespace
} // namespace Vantor::Audio::Plugin
