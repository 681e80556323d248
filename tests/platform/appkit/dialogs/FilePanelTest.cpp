/*
 * Drives the save and open panels by typing paths and keys into them, and compares the chosen file
 * with a temporary folder. Answers are queued before the blocking run call: one for the panel
 * itself, and further ones for alerts that come up over it. The tests cover adding an extension,
 * asking before replacing, entering folders, packages and plug-ins, and the order of the listing.
 */
#include "platform/appkit/dialogs/NSSavePanel.h"
#include "tests/TemporaryFolder.h"
#include "tests/platform/appkit/TestView.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

namespace {

namespace fs = std::filesystem;

using platform::MakeString;
using platform::Ref;
using platform::TextOf;
using platform::testing::AnswerNextAlert;
using platform::testing::AnswerNextModalRun;
using platform::testing::AnswerNextPanel;
using platform::testing::Type;

struct FilePanelTest : ::testing::Test {
    // The files differ in the case of their extension, in type and in being hidden. Delay.vst is a
    // folder, as a bundle is, and the last name holds a lone \xC3 byte, which is not valid UTF-8.
    FilePanelTest() {
        platform::testing::UseNoScreen();
        fs::create_directories(folder / "Sub");
        fs::create_directories(folder / "Delay.vst");
        for (const char* name : {"a.preset", "B.PRESET", "c.txt", ".hidden.preset"})
            std::ofstream(folder / name) << name;
        std::ofstream(folder / "broken\xC3.preset");
    }

    static NSArray* Types(const char* type) {
        return platform::MakeArray(std::vector{MakeString(type)});
    }
    NSString* Folder() const { return MakeString(folder.string()); }
    // Inside the modal run of an alert that lies over the panel.
    static void ConfirmAlertAndThen(std::function<void()> next) {
        Type(NSApplication::sharedApplication()->keyWindow(), "\r");
        // The alert is still running at this point, so the next step is posted to the loop rather
        // than typed at once, when it would come before the panel has the keys back.
        CFRunLoopGetCurrent()->Post(std::move(next));
    }
    // Compares paths as text, so nothing has to exist under the chosen name.
    std::string Relative(NSSavePanel* panel) const {
        return fs::path(TextOf(panel->filename())).lexically_relative(folder).string();
    }

    const TemporaryFolder folder;
    const Ref<NSSavePanel> save = Ref<NSSavePanel>::Adopt(platform::Create<NSSavePanel>());
    const Ref<NSOpenPanel> open = Ref<NSOpenPanel>::Adopt(platform::Create<NSOpenPanel>());
};

TEST_F(FilePanelTest, SavesUnderTheProposedOrAnEnteredName) {
    save->setAllowedFileTypes(Types("preset"));
    // Return accepts the proposed "New", to which the panel adds the allowed extension.
    AnswerNextModalRun([&] { Type(save, "\r"); });
    EXPECT_EQ(save->runModalForDirectory(Folder(), MakeString("New")), NSOKButton);
    EXPECT_EQ(Relative(save), "New.preset");
    // "Preset" counts as the allowed type in spite of its capital, so no second extension is
    // added.
    AnswerNextPanel("Sub/Other.Preset");
    EXPECT_EQ(save->runModalForDirectory(Folder(), nullptr), NSOKButton);
    EXPECT_EQ(Relative(save), "Sub/Other.Preset");
    // An empty answer cancels the panel.
    AnswerNextPanel("");
    EXPECT_EQ(save->runModalForDirectory(Folder(), nullptr), NSCancelButton);

    // Any name will do where every type is allowed.
    save->setAllowedFileTypes(nullptr);
    AnswerNextPanel((folder / "New").string());
    EXPECT_EQ(save->runModalForDirectory(nullptr, nullptr), NSOKButton);
    EXPECT_EQ(Relative(save), "New");
}

TEST_F(FilePanelTest, AsksBeforeItReplacesAFile) {
    save->setAllowedFileTypes(Types("preset"));
    AnswerNextPanel("a"); // which becomes a.preset
    // Answers the alert that follows the panel's answer. Return there does not replace the file:
    // the panel stays open, Escape cancels it, and no filename is left from the attempt.
    AnswerNextModalRun([&] { ConfirmAlertAndThen([&] { Type(save, "\x1B"); }); });
    EXPECT_EQ(save->runModalForDirectory(Folder(), nullptr), NSCancelButton);
    EXPECT_EQ(save->filename(), nullptr);
    AnswerNextPanel("a");
    AnswerNextAlert("Replace");
    EXPECT_EQ(save->runModalForDirectory(Folder(), nullptr), NSOKButton);
    EXPECT_EQ(Relative(save), "a.preset");

    // The folder "Missing" does not exist, so an alert comes up here too and the panel remains
    // open until Escape.
    AnswerNextPanel("Missing/a");
    AnswerNextModalRun([&] { ConfirmAlertAndThen([&] { Type(save, "\x1B"); }); });
    EXPECT_EQ(save->runModalForDirectory(Folder(), nullptr), NSCancelButton);
}

TEST_F(FilePanelTest, SavesBesideAFolderOfThatName) {
    save->setAllowedFileTypes(Types("preset"));
    // The bare name "Sub" gets its extension and becomes a file beside the folder, rather than
    // leading into the folder.
    AnswerNextPanel("Sub");
    save->runModalForDirectory(Folder(), nullptr);
    EXPECT_EQ(Relative(save), "Sub.preset");
    // That a folder has the whole name, too, is for the user to decide.
    fs::create_directory(folder / "Sub.preset");
    save->setTreatsFilePackagesAsDirectories(true);
    AnswerNextPanel("Sub");
    AnswerNextAlert("Replace");
    EXPECT_EQ(save->runModalForDirectory(Folder(), nullptr), NSOKButton);
    // A way to a folder leads into it.
    AnswerNextModalRun([&] {
        // Goes into Sub, back up, and in again through "./Sub", each step confirmed with Return.
        // "New" is then saved in the folder reached last, as Sub/New.preset.
        for (const char* text : {"Sub/", "\r", "..", "\r", "./Sub", "\r", "New", "\r"})
            Type(save, text);
    });
    save->runModalForDirectory(Folder(), nullptr);
    EXPECT_EQ(Relative(save), "Sub/New.preset");
}

// The first name does not exist and the second has a type that is not allowed. Both bring up an
// alert, after which the same panel still accepts B.PRESET, whose extension matches regardless of
// case.
TEST_F(FilePanelTest, OpensOnlyWhatIsThereAndAllowed) {
    for (const char* wrong : {"missing.preset", "c.txt"}) {
        AnswerNextPanel(wrong);
        AnswerNextModalRun([&] {
            ConfirmAlertAndThen([&] {
                Type(open, "B.PRESET");
                Type(open, "\r");
            });
        });
        EXPECT_EQ(open->runModalForDirectoryTypes(Folder(), nullptr, Types("preset")), NSOKButton);
        EXPECT_EQ(Relative(open), "B.PRESET");
    }
    // The name of a folder leads into it.
    AnswerNextModalRun([&] {
        // The second path is relative to the folder just entered: from Sub, "../a.preset" leads
        // back to a.preset in the parent.
        for (const char* text : {"Sub", "\r", "../a.preset", "\r"})
            Type(open, text);
    });
    EXPECT_EQ(open->runModalForDirectoryTypes(Folder(), nullptr, Types("preset")), NSOKButton);
    EXPECT_EQ(Relative(open), "a.preset");
}

TEST_F(FilePanelTest, ProposesToOpenOnlyWhatIsThere) {
    using Case = std::pair<const char*, const char*>;
    for (const auto& [file, proposed] : {Case("a.preset", "a.preset"), Case("missing", "")}) {
        AnswerNextModalRun([&] {
            // The name field has the focus from the start, so it can be reached as the first
            // responder before anything is typed.
            const auto* const name = platform::Cast<NSTextField>(open->firstResponder());
            EXPECT_EQ(TextOf(name->stringValue()), proposed);
            Type(open, "\x1B");
        });
        open->runModalForDirectoryTypes(Folder(), MakeString(file), Types("preset"));
    }
}

// Delay.vst is a folder on disk. By default it is returned like a file; once packages are treated
// as directories, Return merely enters it, and Escape is needed to end the run.
TEST_F(FilePanelTest, TakesAPackageForAFileOrForAFolder) {
    AnswerNextPanel("Delay.vst");
    EXPECT_EQ(open->runModalForDirectoryTypes(Folder(), nullptr, Types("vst")), NSOKButton);
    EXPECT_EQ(Relative(open), "Delay.vst");
    open->setTreatsFilePackagesAsDirectories(true);
    AnswerNextModalRun([&] {
        for (const char* text : {"Delay.vst", "\r", "\x1B"})
            Type(open, text);
    });
    EXPECT_EQ(open->runModalForDirectoryTypes(Folder(), nullptr, Types("vst")), NSCancelButton);
}

// There is no Echo.vst on disk, just Echo.so. Entering either name gives the path of the bundle,
// so callers see the .vst name.
TEST_F(FilePanelTest, TakesABarePlugInForTheBundleOfItsName) {
    std::ofstream(folder / "Echo.so") << "code";
    for (const char* name : {"Echo.so", "Echo.vst"}) {
        AnswerNextPanel(name);
        EXPECT_EQ(open->runModalForDirectoryTypes(Folder(), nullptr, Types("vst")), NSOKButton);
        EXPECT_EQ(Relative(open), "Echo.vst");
    }

    // The library itself lies in /usr/lib/vst, yet the panel finds it through this folder and
    // returns a path below it.
    const std::string plugins = "/Library/Audio/Plug-ins/VST";
    ASSERT_TRUE(fs::exists("/usr/lib/vst/3BandEQ-vst.so")) << "needs the package dpf-plugins-vst";
    AnswerNextPanel("3BandEQ-vst.vst");
    open->runModalForDirectoryTypes(MakeString(plugins), nullptr, Types("vst"));
    EXPECT_EQ(TextOf(open->filename()), plugins + "/3BandEQ-vst.vst");
}

TEST_F(FilePanelTest, ChoosesFolders) {
    open->setCanChooseDirectories(true);
    open->setCanChooseFiles(false);
    AnswerNextPanel("Sub");
    EXPECT_EQ(open->runModalForDirectoryTypes(Folder(), nullptr, nullptr), NSOKButton);
    EXPECT_EQ(Relative(open), "Sub");
    // With no name entered, Return chooses the folder on show, which is "." relative to itself.
    AnswerNextModalRun([&] { Type(open, "\r"); });
    EXPECT_EQ(open->runModalForDirectoryTypes(Folder(), nullptr, nullptr), NSOKButton);
    EXPECT_EQ(Relative(open), ".");
}

TEST_F(FilePanelTest, ListsWhatCanBeChosenInTheOrderOfPeople) {
    std::ofstream(folder / "a 10.preset");
    std::ofstream(folder / "a 9.preset");
    // The filter accepts all entries, so it is ReadFolder itself that leaves out the hidden file
    // and the one with the broken name.
    const auto entries = platform::appkit::ReadFolder(folder, [](const auto&) { return true; });
    std::vector<std::string> names;
    for (const platform::appkit::FileEntry& entry : entries)
        names.push_back(entry.name);
    // Folders come first, case is ignored, and digits compare as numbers: 9 goes before 10, though
    // as text "10" would come first.
    EXPECT_THAT(names, ::testing::ElementsAre("Delay.vst", "Sub", "a 9.preset", "a 10.preset",
                                              "a.preset", "B.PRESET", "c.txt"));
    // A folder that does not exist gives an empty list, not an exception.
    EXPECT_TRUE(
        platform::appkit::ReadFolder(folder / "none", [](const auto&) { return true; }).empty());
}

} // namespace
