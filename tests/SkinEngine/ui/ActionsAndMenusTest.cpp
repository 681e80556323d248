/*
 * Drives a skin's actions, menus, tool tips and about dialog from small pieces of XML and checks
 * what reaches the user and the model. A typical test loads a body, passes the ids it will look up
 * as requests, queues the user's answer, and then runs an action or clicks. The answer has to be
 * queued first, because a message box, panel or menu holds the caller until it is answered.
 * Results are read back from parameters and strings of the same skin, such as those that kChoice
 * declares.
 */
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/builder/CSkinUIFactory.h"
#include "SkinEngine/ui/window/CGUISkinAboutDialog.h"
#include "gui/osx/SendMessage.h"
#include "gui/osx/menus/Menus.h"
#include "gui/osx/views/NativeViews.h"
#include "platform/appkit/menus/NSMenu.h"
#include "tests/FakeOpener.h"
#include "tests/SkinEngine/ui/SkinTest.h"

#include <thread>

using namespace Vantor;
using namespace Vantor::AppEngine;
using namespace platform::testing;

namespace {

std::string ToText(id string) {
    // A std::string must not be built from a null pointer, so the result passes through OrEmpty
    // first.
    return Core::OrEmpty(GUI::SendMessage<const char*>(string, "UTF8String"));
}

class SkinActions : public SkinTest {
protected:
    void Run(const std::string& id) { Get<Objects::IConstAction>(id).Execute(); }
    std::string Text(const std::string& id) {
        return Get<Objects::IConstCaptureString>(id).GetValue();
    }
};

class SkinMenus : public SkinActions {
protected:
    /// A SPY inside a menu hands it to the test.
    SkinMenus() {
        // The element is registered before a test loads its skin, since the tag has to be known
        // when the XML is read. The pointer it stores is borrowed from the loaded skin, so it is
        // of use only while that skin stays loaded.
        skin.GetUIFactory().RegisterCustomElement(
            {"SPY", [](CElement&) {},
             [this](CElement& element) { menu = element.GetState().menu; }});
    }

    std::string ListItems() const {
        std::string list;
        // Each title is followed by a space, with a star before it if the item is checked. An
        // unchecked Pick and a checked Plain give "Pick Plain* ".
        for (const auto& item : static_cast<NSMenu*>(menu->GetNativeMenu())->Items())
            list += ToText(item->title()) + (item->state() ? "* " : " ");
        return list;
    }

    GUI::IMenu* menu = nullptr;
};

/// What the tool tips in a view and below it would show.
std::string ListTips(NSView* view) {
    std::string list;
    for (const NSView::ToolTip& tip : view->ToolTips()) {
        const NSPoint middle{tip.rect.origin.x + tip.rect.size.width / 2,
                             tip.rect.origin.y + tip.rect.size.height / 2};
        // The text is asked of the tip's owner, as AppKit does when the mouse rests there, so it
        // shows the present value and not one from the time of loading. A bar ends each tip, which
        // keeps empty texts visible in the list.
        list +=
            ToText(GUI::SendMessage<id>(tip.owner, "view:stringForToolTip:point:userData:", view,
                                        tip.tag, middle, tip.userData)) +
            "|";
    }
    // A view's own tips come before those of its subviews, so the order of the result follows the
    // view tree.
    for (const auto& child : view->Subviews())
        list += ListTips(child);
    return list;
}

// The range of the parameter admits -1, the answer of a box that was closed without a choice. Its
// default of 3 is none of the answers the tests expect, so a box that stored nothing would be
// noticed.
const std::string kChoice =
    "<PARAM id='answer' min='-1' max='3' default='3'/><STRING id='path'/>"
    "<ACTION id='pick' name='Pick' type='DisplayFolderSelectDialog' file_path_string_id='path'/>";

std::string Box(const std::string& attributes) {
    return "<ACTION id='ask' type='DisplayMessageBox' button0='Yes' button1='No'"
           " result_param_id='answer' " +
           attributes + "/>";
}

} // namespace

TEST_F(SkinActions, AMessageBoxStoresItsAnswerAndRunsThatButtonsAction) {
    // Only the second button leads to an existing action. The id given for button3, a button the
    // box does not have, names nothing, and the skin must load all the same.
    ASSERT_TRUE(
        LoadBody(kChoice + Box("button1_action_id='pick' button3_action_id='none'"), {"ask"}));
    AnswerNextAlert("Yes");
    Run("ask");
    EXPECT_EQ(Value("answer"), 0);
    AnswerNextAlert("No");
    // Answering "No" runs the folder dialog within the same Execute, so the answers to both the
    // box and the panel must be waiting before Run.
    AnswerNextPanel(folder);
    Run("ask");
    EXPECT_EQ(Value("answer"), 1);
    EXPECT_EQ(Text("path"), folder);
}

TEST_F(SkinActions, AMessageBoxThatNobodyAnswersCountsAsItsCloseButton) {
    for (const auto& [attributes, answer] : {std::pair{"close_button='button1'", 1}, {"", -1}}) {
        ASSERT_TRUE(LoadBody(kChoice + Box(std::string("timeout='5' ") + attributes), {"ask"}));
        // Turning the run loop for six seconds takes the box past its timeout of five without an
        // answer. With close_button='button1' it then stores 1, and without a close button -1.
        AnswerNextModalRun([] { TurnFor(6); });
        Run("ask");
        EXPECT_EQ(Value("answer"), answer);
    }
}

TEST_F(SkinActions, AFileDialogChangesItsStringOnlyWhenConfirmed) {
    const std::string file = WriteFile("a.wav", "");
    ASSERT_TRUE(LoadBody("<STRING id='path' default='old'/><ACTION id='open' file_types='*.wav'"
                         " type='DisplayFileOpenDialog' file_path_string_id='path'/>",
                         {"open"}));
    // An empty answer stands for a cancelled panel, which must leave the string at "old". The
    // second run starts from an emptied string and takes the chosen file.
    AnswerNextPanel("");
    Run("open");
    EXPECT_EQ(Text("path"), "old");
    Get<Objects::ICaptureString>("path").SetValue("");
    AnswerNextPanel(file);
    Run("open");
    EXPECT_EQ(Text("path"), file);
}

TEST_F(SkinActions, TheSkinMayGoWhileAnActionWaitsForTheUser) {
    ASSERT_TRUE(LoadBody(
        kChoice + Box("timeout='1' close_button='button0' button0_action_id='pick'"), {"ask"}));
    // The skin that owns the box, its parameter and the folder action is replaced while the box is
    // still open. The two seconds that follow exceed the timeout of one, so the box closes as
    // button0 when the action it names has already gone. Execute must still return normally.
    AnswerNextModalRun([&] {
        EXPECT_TRUE(LoadBody(""));
        TurnFor(2);
    });
    Run("ask");
}

TEST_F(SkinActions, AnAddressReachesTheOpenerAsOneArgument) {
    const FakeOpener opener;
    ASSERT_TRUE(LoadBody("<FUNCTION_INVOKE_ACTION id='go' function='OpenUrl'"
                         " arg_url='https://example.com/a b;`c`'/>",
                         {"go"}));
    Run("go");
    // The opener ends each argument with a bar. A single bar at the end therefore shows that the
    // space, the semicolon and the backquotes neither split the address nor were interpreted by a
    // shell.
    EXPECT_EQ(opener.TakeArguments(), "https://example.com/a b;`c`|");
}

TEST_F(SkinActions, FaultsFailTheSkinWithTheirMessage) {
    // Each body follows kChoice, so 'answer' and 'path' exist but are of the wrong type where they
    // are used. That tells a wrong type from an identifier that does not exist, as 'no' does not.
    const std::pair<std::string, const char*> cases[] = {
        {Box("button0_action_id='answer'"),
         "answer: Unknown action identifier (wrong object type)."},
        {"<ACTION id='ask' type='DisplayFileOpenDialog' file_path_string_id='answer'/>",
         "answer: Unknown writable string identifier (wrong object type)."},
        {"<MENU_ITEM/>", "Cannot instantiate a menu item outside of a menu"},
        {"<POPUP_MENU><POPUP_MENU/><MENU_ITEM/></POPUP_MENU>",
         "Cannot instantiate a popup menu within another"},
        {"<POPUP_MENU><MENU_ITEM action_id='no'/></POPUP_MENU>",
         "no: Unknown identifier (object does not exist)."},
        {"<POPUP_MENU><MENU_ITEM checked_param_id='path'/></POPUP_MENU>",
         "path: Unknown read only parameter identifier (wrong object type)."},
    };
    for (const auto& [body, message] : cases) {
        EXPECT_FALSE(LoadBody(kChoice + body, {"ask"})) << body;
        EXPECT_EQ(GetMessages(), message + std::string("\nFatal error: skin parsing failed\n"));
    }
    // XML that breaks off inside a tag fails as well, and the same skin object must still load a
    // valid body after all these failures.
    EXPECT_FALSE(Load("<SKIN><POPUP_MENU><MENU_ITEM"));
    EXPECT_TRUE(LoadBody("<POPUP_MENU/>"));
}

TEST_F(SkinMenus, AButtonShowsTheMenuWhoseItemsRunActionsAndShowParameters) {
    // The button refers to the action that the menu exposes under its own id, m.Popup. The first
    // item takes its title from the action, whose name wins over the item's. The second has an
    // action given in place, not by id, and so shows its own name.
    ASSERT_TRUE(LoadBody(kChoice +
                         "<INVISIBLE_ACTION_BUTTON width='40' height='40' action_id='m.Popup'>"
                         "<POPUP_MENU id='m'><SPY/><MENU_ITEM action_id='pick' name='Unused'/>"
                         "<MENU_ITEM name='Plain' action='pick' checked_param_id='answer'/>"
                         "</POPUP_MENU></INVISIBLE_ACTION_BUTTON>"));
    EXPECT_EQ(ListItems(), "Pick Plain* ");
    // The check mark follows the parameter without a reload: the default of 3 sets it and 0 clears
    // it.
    Param("answer").SetValue(0);
    EXPECT_EQ(ListItems(), "Pick Plain ");
    AnswerNextMenu({"Pick"});
    AnswerNextPanel(folder);
    User::Click(skin, {20, 20});
    EXPECT_EQ(Text("path"), folder);
}

TEST_F(SkinMenus, AnItemOutlivesTheCollectionItemThatItNames) {
    // The menu stands before the collection and names objects of its first item, c[0]. When the
    // count falls to 0 both the action and the parameter go, and the menu item must lose its title
    // and its check mark but stay in the menu.
    const std::string body =
        "<POPUP_MENU><SPY/><MENU_ITEM action_id='c[0].go' checked_param_id='c[0].on'/></POPUP_MENU>"
        "<COLLECTION id='c' count='1'><PARAM id='$item_id$.on' default='1'/>"
        "<ACTION id='$item_id$.go' name='Go' type='OpenUrl'/></COLLECTION>";
    ASSERT_TRUE(LoadBody(body, {"c.count"}));
    EXPECT_EQ(ListItems(), "Go* ");
    Param("c.count").SetValue(0);
    Turn();
    EXPECT_EQ(ListItems(), "Action Not Found ");
    EXPECT_TRUE(LoadBody(body)); // and is unloaded with the item in place
}

TEST_F(SkinActions, ToolTipsShowTextsStringsAndValues) {
    const auto area = [](const std::string& tip) {
        return "<INVISIBLE_PARAM_BUTTON param_id='p' width='20' height='20'>" + tip +
               "</INVISIBLE_PARAM_BUTTON>";
    };
    // The areas stand in a row, so their tips are listed from left to right. A string_id wins over
    // a text, and the value 0.5 is formatted as "0.50" before the unit is added.
    ASSERT_TRUE(LoadBody("<PARAM id='p' unit='Hz'/><STRING id='s' default='string'/><ROW>" +
                         area("<TOOLTIP text='fixed'/>") +
                         area("<TOOLTIP text='no' string_id='s'/>") +
                         area("<PARAM_TOOLTIP param_id='p' value_format='%s'"
                              " content='{value} {unit}'/>") +
                         "</ROW>"));
    Param("p").SetValue(0.5);
    EXPECT_EQ(ListTips(static_cast<NSView*>(skin.GetNativeHandle())), "fixed|string|0.50 Hz|");
}

TEST_F(SkinActions, TheAboutDialogFitsItsSkinAndIsClosedByIt) {
    CGUISkinAboutDialog dialog(WriteFile("about.xml",
                                         "<SKIN><INVISIBLE_ACTION_BUTTON action_id='CloseWindow'"
                                         " width='$SOFTWARE_VERSION$' height='$HEIGHT$'/></SKIN>")
                                   .c_str());
    // The size of the skin comes from these values: $SOFTWARE_VERSION$ becomes the width of 210
    // and $HEIGHT$ the height of 90. Both must be set before the dialog is created.
    dialog.SetProductInfo(Objects::CProductInfo("", "Effect", "210", "", ""));
    dialog.SetDefine("HEIGHT", "90");
    // Two rounds show that a dialog closed by its skin can be created and run again. The clicks at
    // 20 and 70 both hit the button, which fills the dialog, and the short turn of the run loop
    // lets the close take place.
    for (int round = 0; round < 2; ++round) {
        ASSERT_TRUE(dialog.CreateInWidget(&content));
        dialog.SetVisible(true);
        EXPECT_STREQ(dialog.GetTitle(), "About Effect");
        EXPECT_EQ(dialog.GetClientSize(), Core::C2DSize(210, 90));
        AnswerNextModalRun([&] {
            User::Click(*dialog.GetContentWidget(), {20 + 50 * round, 20});
            TurnFor(0.2);
            EXPECT_FALSE(dialog.IsCreated());
        });
        dialog.RunModal();
    }
    AnswerNextAlert("OK"); // the report
    EXPECT_FALSE(CGUISkinAboutDialog("missing.xml").CreateInWidget(&content));
}

TEST_F(SkinActions, TheAboutDialogMayGoBeforeTheCloseThatItWasAskedFor) {
    const std::string path = WriteFile("about.xml", "<SKIN/>");
    auto dialog = std::make_unique<CGUISkinAboutDialog>(path.c_str());
    ASSERT_TRUE(dialog->CreateInWidget(&content));
    auto* const frame = static_cast<NSView*>(dialog->GetContentWidget()->GetNativeHandle());
    auto& shown =
        dynamic_cast<CGUISkinWindow&>(*GUI::GetIWidgetOfNativeView(frame->Subviews()[0].Get()));
    auto* const close =
        FindSkinObject<Objects::IConstAction>(shown.GetSkinModel().GetObjects(), "CloseWindow");
    // The action only asks for the close, as the dialog is still created after two calls.
    // Destroying it before the run loop turns leaves both requests to arrive, if at all, without a
    // dialog, and that must do no harm.
    close->Execute();
    close->Execute();
    EXPECT_TRUE(dialog->IsCreated());
    dialog.reset();
    TurnFor(0.2);
}
