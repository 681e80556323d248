#include "datamodel/Objects/captured/CAction.h"
#include "foundation/Core/CCharString.h"
#include "gui/osx/dialogs/FileDialogs.h"
#include "gui/osx/menus/Menus.h"
#include "gui/osx/system/CClipboard.h"
#include "gui/osx/system/NativeServices.h"
#include "gui/osx/system/ShellOpen.h"
#include "platform/appkit/dialogs/NSSavePanel.h"
#include "platform/appkit/server/WindowServer.h"
#include "tests/FakeOpener.h"
#include "tests/TemporaryFolder.h"
#include "tests/gui/Dialogs.h"

#include <fstream>

namespace Vantor::GUI {
namespace {

namespace fs = std::filesystem;
using namespace platform::testing;

struct CTestAction : DataModel::Objects::CAction {
    CTestAction(const char* name, std::function<void()> run)
        : CAction(nullptr, false), run(std::move(run)) {
        GetInfo().SetName(name);
    }
    void Execute() override { run(); }
    std::function<void()> run;
};

struct MenuTest : GuiTest {
    int Choose(std::vector<std::string> titles) {
        AnswerNextMenu(std::move(titles));
        return menu->Show(&content, {150, 120});
    }
    CTestAction* NewAction(const char* name) {
        return new CTestAction(name, [this, name] { log += name; });
    }
    NSMenuItem& NativeItem(int index) {
        return *static_cast<NSMenu*>(menu->GetNativeMenu())->itemAtIndex(index);
    }

    std::string log;
    std::unique_ptr<CPopupMenu> menu = std::make_unique<CPopupMenu>();
};

TEST_F(MenuTest, AnswersTheIndexOfTheChoiceAndRunsItsAction) {
    auto* const subMenu = new CMenu("More");
    subMenu->AddAction(NewAction("Deep"), true);
    menu->SetItemChecked(menu->AddItem("Plain"), true);
    menu->AddSeparator();
    menu->AddAction(NewAction("Act"), true);
    menu->AddSubMenu(subMenu, true);

    EXPECT_EQ(Choose({"Plain"}), 0);
    EXPECT_EQ(Choose({"Act"}), 2);
    EXPECT_EQ(Choose({}), -1);
    EXPECT_EQ(Choose({"More", "Deep"}), -1);
    EXPECT_EQ(log, "ActDeep");
    EXPECT_EQ(NativeItem(0).state(), NSOnState);
}

TEST_F(MenuTest, FollowsWhetherAnActionIsEnabledUntilItIsCleared) {
    CTestAction action("Undo", [] {});
    action.SetEnabled(false);
    menu->AddAction(&action, false);
    EXPECT_FALSE(NativeItem(0).isEnabled());
    action.SetEnabled(true);
    EXPECT_TRUE(NativeItem(0).isEnabled());

    menu->Clear(false);
    menu->AddAction(NewAction("New"), true);
    action.SetEnabled(false);
    EXPECT_EQ(Choose({"New"}), 0);
    EXPECT_EQ(log, "New");
}

TEST_F(MenuTest, MayBeDeletedByItsAction) {
    const auto deleteMenu = [this] {
        menu.reset();
        log = "still running";
    };
    menu->AddAction(new CTestAction("Reload", deleteMenu), true);
    EXPECT_EQ(Choose({"Reload"}), 0);
    EXPECT_EQ(log, "still running");
}

TEST_F(MenuTest, MayBeDeletedWhileItIsOpen) {
    menu->AddAction(NewAction("Act"), true);
    AnswerNextModalRun([this] {
        menu.reset();
        NSWindow* const open = NSApplication::sharedApplication()->Windows().front();
        for (const char* key : {"\uF701", User::kReturn, User::kEscape})
            Type(open, key);
    });
    EXPECT_EQ(menu->Show(&content, {150, 120}), -1);
    EXPECT_EQ(log, "");
}

using MessageBoxTest = GuiTest;

TEST_F(MessageBoxTest, AnswersWithTheButtonsIndex) {
    CMessageBoxDescription box{.buttonTitles = {"A", "B", "C", "D"}, .buttonCount = 5};
    AnswerNextAlert("D");
    EXPECT_EQ(RunNativeMessageBox(box), 3);
    box.buttonCount = 0;
    AnswerNextAlert("OK");
    EXPECT_EQ(RunNativeMessageBox(box), 0);
}

TEST_F(MessageBoxTest, ClosesAfterItsTimeAndLeavesNoTimerBehind) {
    const CMessageBoxDescription box{.timeoutSeconds = 300};
    AnswerNextModalRun([] {
        TurnFor(200);
        EXPECT_EQ(User::CountWindows(), 2);
        TurnFor(200);
    });
    EXPECT_EQ(RunNativeMessageBox(box), -1);
    AnswerNextAlert("OK");
    EXPECT_EQ(RunNativeMessageBox(box), 0);
    TurnFor(500); // it would meet a deleted alert
    EXPECT_EQ(User::CountWindows(), 1);
}

using ServicesTest = GuiTest;

TEST_F(ServicesTest, CursorsColoursAndTheMouse) {
    const id arrow = GetNativeSystemCursor(ECursorKind::Normal);
    EXPECT_EQ(GetNativeSystemCursor(ECursorKind(99)), arrow);
    const id hand = GetNativeSystemCursor(ECursorKind::Hand);
    EXPECT_NE(hand, arrow);
    SetNativeCursor(hand);
    SetNativeCursor(content.GetNativeHandle());
    EXPECT_EQ(GetCurrentNativeCursor(), hand);

    EXPECT_LT(GetNativeSystemColor(ESystemColor::Text).GetLuminance(),
              GetNativeSystemColor(ESystemColor::TextBackground).GetLuminance());
    EXPECT_EQ(GetNativeSystemColor(ESystemColor(3)), Graphics::CColor());

    platform::appkit::WindowServer::Get().NotePointer({12, 34});
    EXPECT_EQ(GetNativeMouseScreenPosition(), Core::C2DPoint(12, 34));
}

TEST_F(ServicesTest, TheClipboardKeepsBytesUnderSeveralNames) {
    System::IClipboard& clipboard = *System::GetSystemClipboard();
    clipboard.Clear();
    EXPECT_TRUE(clipboard.SetData("ab\0cd", 5, "first"));
    EXPECT_TRUE(clipboard.SetData("x", 1, "second"));
    EXPECT_FALSE(clipboard.SetData("x", -1, "third"));
    EXPECT_FALSE(clipboard.SetData("x", 1, nullptr));
    const auto data = clipboard.GetData("first");
    const auto formats = clipboard.GetFormats();
    EXPECT_TRUE(clipboard.HasFormat("second"));

    clipboard.Clear();
    EXPECT_FALSE(clipboard.HasFormat("second"));
    EXPECT_FALSE(clipboard.GetData("first"));
    ASSERT_TRUE(data);
    EXPECT_EQ(std::string(static_cast<const char*>(data->GetData()), data->GetSize()),
              std::string("ab\0cd", 5));
    std::string names;
    for (formats->First(); !formats->IsEnd(); formats->Next())
        names += formats->GetValue();
    EXPECT_EQ(names, "firstsecond");
}

TEST_F(ServicesTest, WhatIsOpenedIsOneArgumentWithoutItsQuotes) {
    const FakeOpener opener;
    for (const auto& [text, expected] :
         {std::pair{"\"/a b\"", "/a b|"}, {"\"; $(c)", "\"; $(c)|"}}) {
        EXPECT_TRUE(System::ShellOpen(text));
        EXPECT_EQ(opener.TakeArguments(), expected);
    }
    EXPECT_FALSE(System::ShellOpen(nullptr));
}

struct FileDialogTest : GuiTest {
    FileDialogTest() {
        fs::create_directory(folder);
        for (const char* name : {"a.preset", "b.xml", "c.txt"})
            std::ofstream(folder / name) << name;
    }

    const TemporaryFolder root;
    const fs::path folder = root / "v1.5";
};

TEST_F(FileDialogTest, AddsTheExtensionToANameWithoutOne) {
    Dialogs::CFileSaveDialog dialog;
    dialog.SetInitialFolder(folder.c_str());
    dialog.SetDefaultExtension("preset");
    AnswerNextPanel("Warm");
    EXPECT_EQ(dialog.Run(nullptr), folder / "Warm.preset");
    AnswerNextPanel("Warm.bak");
    EXPECT_EQ(dialog.Run(nullptr), folder / "Warm.bak");
    AnswerNextPanel("");
    EXPECT_EQ(dialog.Run(nullptr), std::nullopt);
}

TEST_F(FileDialogTest, AnswersNoPathThatItCannotSpell) {
    const fs::path latin1 = root / "Gr\xF6\xDF"
                                   "e";
    fs::create_directory(latin1);
    const std::string home = Core::OrEmpty(std::getenv("HOME"));
    setenv("HOME", latin1.c_str(), true);
    Dialogs::CFileSaveDialog dialog;
    dialog.SetDefaultExtension("preset");
    AnswerNextPanel("~/Warm");
    EXPECT_EQ(dialog.Run(nullptr), std::nullopt);
    setenv("HOME", home.c_str(), true);
}

TEST_F(FileDialogTest, OpensOnlyWhatItsFiltersAllow) {
    Dialogs::CFileOpenDialog dialog;
    const auto propose = [&](const char* name) {
        dialog.SetInitialFile((folder.string() + "\\" + name).c_str());
        AnswerNextModalRun([] { Type(User::KeyWindow(), User::kReturn); });
        return dialog.Run(nullptr);
    };
    dialog.AddFilter("", "*.preset");
    dialog.AddFilter("", "*.wav;*.xml");
    EXPECT_EQ(propose("a.preset"), folder / "a.preset");
    EXPECT_EQ(propose("b.xml"), folder / "b.xml");

    // The panel complains and stays, until both are closed.
    AnswerNextPanel((folder / "c.txt").string());
    AnswerNextModalRun([] {
        User::KeyWindow()->close();
        ASSERT_TRUE(platform::Cast<NSOpenPanel>(User::KeyWindow()));
        User::KeyWindow()->close();
    });
    EXPECT_EQ(dialog.Run(nullptr), std::nullopt);

    dialog.AddFilter("", "*.aif;");
    EXPECT_EQ(propose("c.txt"), folder / "c.txt");
}

TEST_F(FileDialogTest, ChoosesAFolder) {
    Dialogs::CFolderSelectDialog dialog;
    dialog.SetInitialFolder(folder.c_str());
    AnswerNextModalRun([] { Type(User::KeyWindow(), User::kReturn); });
    EXPECT_EQ(dialog.Run(nullptr), folder);
}

} // namespace
} // namespace Vantor::GUI
