#include "platform/appkit/controls/NSTextField.h"
#include "tests/gui/Dialogs.h"
#include "tests/plugin_gui/EditorFixture.h"

#include <future>
#include <optional>

namespace Vantor::Audio::Plugin {
namespace {

namespace User = GUI::User;
using platform::testing::AnswerNextMenu;

/// A host that loads a project into an open editor, while the user is in the middle of something.
class HostStateThreads : public EditorTest {
protected:
    HostStateThreads() {
        Write(home / "factory.xml", kSkin);
        Write(home / "other.xml", kSkin);
        for (const char* skin : {"", "other.xml"}) {
            CEditedPlugin other;
            other.Open();
            if (*skin) SetPresetSkin(other, home / skin);
            other.host.SetParameter(kDelay, 0.25f);
            other.Set("page", 2);
            projects.push_back(other.host.GetChunk());
        }
    }

    void Open() {
        plugin.emplace();
        plugin->Open();
    }
    void Load(const std::string& project, bool isOnOtherThread = true) {
        const auto launch = isOnOtherThread ? std::launch::async : std::launch::deferred;
        std::async(launch, [&] { plugin->host.SetChunk(project); }).get();
    }

    // The skin has a row for each control.
    void ClickRow(int row) { plugin->Click(100, 20 * row + 10); }
    void ClickBackground(platform::testing::MouseButton button = {}) {
        plugin->Click(190, kHeight - 10, button);
    }
    void TypeIntoField(int index) {
        auto* const content = plugin->GetWindow()->contentView();
        NSTextField* const field = User::FindViews<NSTextField>(content).at(index);
        User::Click(field);
        User::TypeInto(field, "9");
    }

    int CountOpenGestures() {
        int count = 0;
        for (const VSTHost::CHostCall& call : plugin->host.TakeCalls())
            count += (call.opcode == audioMasterBeginEdit) - (call.opcode == audioMasterEndEdit);
        return count;
    }

    static constexpr int kHeight = 200;
    static constexpr int kDelay = 5;
    const std::string kSkin = R"(<SKIN width="200" height="200" spacing="0" margin="0"
            internal_v_align="top" right_click_action="ask">
        <DEFINE><KEY base_type="INVISIBLE_ACTION_BUTTON" width="100" height="20"/></DEFINE>
        <PARAM id="page" type="integer" max="9" persistent="true"/>
        <STRING id="note" persistent="true"/>
        <ACTION id="ask" name="Ask" type="DisplayMessageBox" button0="A" button1="B" button2="C"
                result_param_id="page"/>
        <POPUP_MENU id="more"><MENU_ITEM action_id="ask"/></POPUP_MENU>
        <PARAM_TEXT_CONTROL param_id="dsp.input5" width="100" height="20"/>
        <PARAM_TEXT_EDIT_BOX param_id="dsp.input5" width="100" height="20"/>
        <TEXT_EDIT_BOX string_id="note" width="100" height="20"/>
        <KEY action_id="ask"/><KEY action_id="more.Popup"/>
        <INVISIBLE_PARAM_MENU_BUTTON param_id="page" width="100" height="20"/>
    </SKIN>)";
    std::vector<std::string> projects; // with the same skin, and with another
    std::optional<CEditedPlugin> plugin;
};

TEST_F(HostStateThreads, TakesThePlaceOfWhatIsDraggedOrTyped) {
    const auto knob = [&](double distance = 0) {
        return NSMakePoint(100, plugin->GetWindow()->frame().size.height - 10 - distance);
    };
    const auto drag = [&](double distance) {
        platform::testing::Move(plugin->GetWindow(), knob(distance));
    };
    const auto pressReturn = [] { platform::testing::Type(User::KeyWindow(), User::kReturn); };
    const struct {
        const char* name;
        std::function<void()> begin;
        std::function<void()> goOn;
    } edits[] = {
        {"drag",
         [&] {
             platform::testing::Press(plugin->GetWindow(), knob());
             drag(10);
         },
         [&] {
             drag(20);
             plugin->Wait();
             drag(30);
             platform::testing::Release(plugin->GetWindow(), knob());
         }},
        {"value", [&] { TypeIntoField(0); }, [&] { ClickBackground(); }},
        {"text", [&] { TypeIntoField(1); }, [&] { ClickBackground(); }},
        {"fine edit",
         [&] {
             for (int click = 0; click < 2; ++click)
                 platform::testing::Click(plugin->GetWindow(), knob());
             plugin->Wait();
             User::TypeText("9");
         },
         pressReturn},
        {"MIDI setting",
         [&] {
             AnswerNextMenu({"Settings..."});
             plugin->Run("Show_dsp.input5_ControlSetup");
             User::TypeInto(User::FindViews<NSTextField>().at(0), "9");
         },
         pressReturn},
    };
    for (const auto& [name, begin, goOn] : edits) {
        SCOPED_TRACE(name);
        Open();
        const std::string untouched = plugin->host.GetChunk();
        begin();
        goOn();
        plugin->Wait();
        EXPECT_NE(plugin->host.GetChunk(), untouched);

        for (const std::string& project : projects) {
            for (const bool isOnOtherThread : {true, false}) {
                SCOPED_TRACE(std::string(&project == &projects[0] ? "same skin" : "other skin") +
                             (isOnOtherThread ? ", other thread" : ""));
                Open();
                begin();
                plugin->Wait();
                Load(project, isOnOtherThread);
                goOn();
                plugin->Wait();
                EXPECT_EQ(plugin->host.GetChunk(), project);
                EXPECT_FALSE(plugin->IsEnabled("Undo"));
                EXPECT_EQ(CountOpenGestures(), 0);
            }
        }
    }
}

TEST_F(HostStateThreads, IsWhatUndoGivesAfterAnAnswerThatCameLater) {
    const auto press = [](const char* button) {
        return [=] { User::FindButtons(button).at(0)->performClick(nullptr); };
    };
    const auto chooseNext = [] {
        NSWindow* const menu = NSApplication::sharedApplication()->Windows().front();
        for (const char* key : {"\uF701", "\uF701", User::kReturn})
            platform::testing::Type(menu, key);
    };
    const struct {
        const char* name;
        std::function<void()> ask;
        std::function<void()> answer;
        bool isAskedFromMenu = false;
        bool isEdit = true;
    } questions[] = {
        {"box from a button", [&] { ClickRow(3); }, press("B")},
        {"box from a menu", [&] { ClickRow(4); }, press("B"), true},
        {"box from a right click", [&] { ClickBackground(platform::testing::MouseButton::Right); },
         press("B")},
        {"list", [&] { ClickRow(5); }, chooseNext},
        {"the project's own value", [&] { ClickRow(3); }, press("C"), false, false},
    };
    for (const auto& [name, ask, answer, isAskedFromMenu, isEdit] : questions) {
        SCOPED_TRACE(name);
        Open();
        if (isAskedFromMenu) AnswerNextMenu({"Ask"});
        platform::testing::AnswerNextModalRun([&] {
            Load(projects[0]);
            CFRunLoopGetCurrent()->Post(answer);
        });
        ask();
        plugin->Wait();
        const std::string after = plugin->host.GetChunk();
        EXPECT_EQ(after != projects[0], isEdit);
        EXPECT_EQ(plugin->IsModified(), isEdit);
        EXPECT_EQ(plugin->IsEnabled("Undo"), isEdit);
        plugin->Run("Undo");
        EXPECT_EQ(plugin->host.GetChunk(), projects[0]);
        EXPECT_FALSE(plugin->IsEnabled("Undo"));
        plugin->Run("Redo");
        EXPECT_EQ(plugin->host.GetChunk(), after);
    }
}

} // namespace
} // namespace Vantor::Audio::Plugin
