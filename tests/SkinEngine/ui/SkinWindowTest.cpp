#include "datamodel/Objects/captured/CAction.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/history/IHistoryManager.h"
#include "foundation/System/threads/Invoke.h"
#include "platform/appkit/views/NSApplication.h"
#include "tests/CEventCounter.h"
#include "tests/SkinEngine/ui/BoxesTest.h"

#include <AppKit/NSEvent.h>

#include <cmath>
#include <thread>

namespace Vantor::AppEngine {
namespace {

using Core::C2DSize;
using platform::testing::TurnFor;

struct CHistory : Serialization::IHistoryManager {
    void SaveState() override { ++steps; }
    bool CanRedo() const override { return false; }
    bool CanUndo() const override { return false; }
    void Redo() override {}
    void Undo() override {}
    void UpdateState() override {}
    void Clear() override {}
    Core::IEventProvider& GetCanRedoChangedEvent() override { return event; }
    Core::IEventProvider& GetCanUndoChangedEvent() override { return event; }

    int steps = 0;
    Core::CEventProvider event;
};

class SkinWindow : public BoxesTest {
protected:
    ~SkinWindow() override { skin.DestroyNative(); }

    /// The parameter stands for one of the plug-in's.
    bool LoadWithHostParam(const std::string& body) {
        const std::string path = WriteFile("skin.xml", "<SKIN>" + body + "</SKIN>");
        skin.GetSkinModel().AddParam("host", &hostParam, kRequestObject, false);
        return skin.LoadInWidget(&content, path.c_str(), true);
    }

    Objects::CCaptureParam hostParam;
    CEventCounter counter;
    CHistory history;
};

const std::string kKept = R"(<PARAM id="kept" min="0" max="1" default="0" persistent="true"/>)";

TEST_F(SkinWindow, LayoutsLookTheSameInEveryMode) {
    const struct {
        std::string body;
        const char* look;
    } cases[] = {
        {kRed + kGreen, "r/g"},
        {"<ROW spacing='10' h_margin='10'>" + kRed + kGreen + "</ROW>", ".r.g."},
        {"<ROW text_color='#0000FF'><BOX/><CELL text_color='#00FF00'><BOX/></CELL><BOX/></ROW>",
         "bgb"},
        {"<ROW width='30' internal_h_align='right'>" + kRed + "</ROW>", "..r"},
        {"<ROW width='40'>" + kRed + "<BOX flex='1' text_color='#00FF00'/></ROW>", "rggg"},
        {"<COLUMN width='40'><BOX width='50%' h_align='right' text_color='#FF0000'/></COLUMN>",
         "..rr"},
        {"<ROW width='20' reflow='true'>" + kRed + kGreen + kBlue + "</ROW>", "rg/b."},
        {"<LAYER_STACK><BOX width='30' text_color='#0000FF'/>" + kRed + "</LAYER_STACK>", "brb"},
        {"<ROW><BOX display='false'/><BOX visible='false' text_color='#00FF00'/>" + kRed + "</ROW>",
         ".r"},
        {"<ROW width='30' internal_h_align='left'><BOX h_offset='10' text_color='#FF0000'/></ROW>",
         ".r."},
        {"<ROW>" + kRed +
             "<BOX width='30' layout_type='row' text_color='#0000FF'>"
             "<BOX system_widget='true' text_color='#00FF00'/></BOX></ROW>",
         "rbgb"},
        {"<TABLE h_spacing='10'>" + kRed + "<TABLE_ROW text_color='#00FF00'><BOX/>" + kBlue +
             "</TABLE_ROW></TABLE>",
         "r../g.b"},
    };
    for (const std::string& mode : kModes) {
        for (const auto& [body, look] : cases) {
            ASSERT_TRUE(Load("<SKIN " + mode + ">" + body + "</SKIN>")) << body;
            EXPECT_EQ(Look(), look) << mode << body;
        }
    }
}

TEST_F(SkinWindow, TheBackgroundGivesTheSizeOrFollowsIt) {
    WritePicture("back.png", 20, 10, [](int x, int) { return x < 10 ? 0xFF0000 : 0xFF; });
    const struct {
        const char* attributes;
        const char* look;
    } cases[] = {
        {"background_color='#00FF00' width='30' height='10'", "ggg"},
        {"background_image='back.png'", "rb"},
        {"background_image='back.png' repeat='true' width='40' height='10'", "rbrb"},
        {"background_image='back.png' stretch='true' width='40' height='10'", "rrbb"},
        {"background_image='none.png' background_color='#00FF00' width='10' height='10'", "g"},
    };
    for (const std::string& mode : kModes) {
        for (const auto& [attributes, look] : cases) {
            ASSERT_TRUE(Load("<SKIN " + mode + " " + attributes + "/>"));
            EXPECT_EQ(Look(), look) << mode << attributes;
        }
    }
    ASSERT_TRUE(LoadBody(""));
    EXPECT_EQ(skin.GetSize(), C2DSize(20, 20));
}

TEST_F(SkinWindow, ExposedPropertiesDriveTheLayout) {
    for (const std::string& mode : kModes) {
        SCOPED_TRACE(mode);
        ASSERT_TRUE(Load("<SKIN id='root' layout_type='row' " + mode + R"(>
            <BOX id="a" text_color="#FF0000"/><BOX id="b" opacity="150%" text_color="#0000FF"/>
            <BOX id="unasked" display="false"/></SKIN>)",
                         {"a.*", "b.*", "root.*", "window.*"}));
        EXPECT_EQ(skin.GetSkinModel().GetObjects().Find("unasked.width"), nullptr);
        EXPECT_STREQ(Param("a.h_margin").GetInfo().GetName(), "H Margin");
        EXPECT_EQ(Value("window.loaded"), 1);
        EXPECT_EQ(Value("b.opacity"), 1);

        Param("a.width").SetValue(20);
        Param("root.spacing").SetValue(10);
        EXPECT_EQ(Look(), "rr.b");
        EXPECT_EQ(Value("b.h_position"), 30);
        User::Move(skin, {35, 5});
        EXPECT_EQ(Value("b.mouse_over"), 1);
        Param("a.visible").SetValue(0);
        EXPECT_EQ(Look(), "...b");
        Param("a.display").SetValue(0);
        EXPECT_EQ(Look(), "b");
    }
}

TEST_F(SkinWindow, BadSkinsAreReportedAndLeaveTheStateForAGoodOne) {
    const std::string good = kKept + "<BOX param_id='kept'/>";
    ASSERT_TRUE(LoadBody(good));
    Param("kept").SetValue(0.25);

    std::string deep;
    for (int i = 0; i < 200; ++i)
        deep = "<ROW>" + deep + "</ROW>";
    const struct {
        std::string text;
        const char* message;
    } cases[] = {
        {"<OTHER/>", "root element must be 'SKIN'"},
        {"<SKIN>" + good + "<ROW><COLLECTION id='c' count='2'><BOX/></COLLECTION>",
         "Fatal error line"},
        {"<SKIN>" + good + "<BOX param_id='x'/></SKIN>",
         "x: Unknown identifier (object does not exist)."},
        {"<SKIN><STRING id='s'/><BOX param_id='s'/></SKIN>",
         "s: Unknown parameter identifier (wrong object type)."},
        {"<SKIN right_click_action='kept'>" + kKept + "</SKIN>",
         "kept: Unknown action identifier (wrong object type)."},
        {"<SKIN><TABLE_ROW><BOX/></TABLE_ROW></SKIN>",
         "Cannot TABLE_ROW element outside a TABLE element."},
        {"<SKIN><BOX id='a' param_id='a.opacity'/><BOX id='a'/></SKIN>",
         "Fatal error: skin parsing failed"},
        {"<SKIN>" + deep + "</SKIN>", "nested too deeply"},
    };
    for (const auto& [text, message] : cases) {
        EXPECT_FALSE(Load(text)) << text;
        EXPECT_NE(GetMessages().find(message), std::string::npos) << GetMessages();
        EXPECT_FALSE(skin.IsCreated());
    }
    ASSERT_TRUE(LoadBody(good));
    EXPECT_EQ(Value("kept"), 0.25);
}

TEST_F(SkinWindow, AbsurdSizesHarmNothing) {
    for (const std::string& mode : kModes) {
        Load(
            "<SKIN width='2147483647' height='2147483647' " + mode +
            "><BOX width='2147483647' height='-5' buffered='true' h_offset='-2147483648'/></SKIN>");
        platform::testing::Turn();
    }
}

TEST_F(SkinWindow, TheHostMaySaveAndCloseWhileTheReportIsShown) {
    ASSERT_TRUE(LoadBody(kKept, {"kept"}));
    Param("kept").SetValue(0.25);
    skin.SetShowReport(true);
    Serialization::CMemDataObject saved;
    platform::testing::AnswerNextModalRun([&] {
        skin.Serialize(saved);
        skin.DestroyNative();
        platform::testing::Type(NSApplication::sharedApplication()->keyWindow(), "\r");
    });
    EXPECT_FALSE(LoadBody(kKept + "<BOX param_id='kept'/><BOX param_id='x'/>"));

    ASSERT_TRUE(LoadBody(kKept, {"kept"}));
    Param("kept").SetValue(1);
    skin.DeSerialize(saved);
    EXPECT_EQ(Value("kept"), 0.25);
    skin.DeSerialize(Serialization::CMemDataObject());
    EXPECT_EQ(Value("kept"), 0);
}

TEST_F(SkinWindow, AGestureThatChangesTheStateIsCommittedOnceAtItsEnd) {
    skin.GetTrackedChangeCommittedEvent().Connect(&counter);
    skin.SetHistoryManager(&history);
    ASSERT_TRUE(LoadBody(kKept + "<BOX param_id='kept'/>"));
    Serialization::CMemDataObject before;
    skin.Serialize(before);
    User::Press(skin, {5, 5});
    EXPECT_EQ(counter.count, 0);
    User::Release(skin, {5, 5});
    EXPECT_EQ(counter.count, 1);

    skin.GetSkinUI().BeginCapture();
    skin.DeSerialize(before);
    skin.GetSkinUI().EndCapture();
    EXPECT_EQ(Value("kept"), 0);
    EXPECT_EQ(counter.count, 1);
    EXPECT_EQ(history.steps, 1);
}

TEST_F(SkinWindow, AControlThatRemovesItsItemMakesAStep) {
    skin.SetHistoryManager(&history);
    ASSERT_TRUE(LoadBody(R"(<COLLECTION id="c" count="1" persistent="true">
        <PARAM id="$item_id$.gone"/><BOX param_id="$item_id$.gone"/>
        <PARAM_LINK from="$item_id$.gone" to="c.count" formula="1-x"/></COLLECTION>)",
                         {"c.count"}));
    User::Click(skin, {5, 5});
    EXPECT_EQ(Value("c.count"), 0);
    EXPECT_EQ(history.steps, 1);
    EXPECT_FALSE(skin.GetSkinUI().IsCaptured());
}

TEST_F(SkinWindow, UnloadingEndsAGestureAndWritesNothing) {
    const std::string box =
        "<BOX id='box' param_id='host'/><PARAM_LINK from='box.value' to='host'/>";
    for (const auto& body : {box, "<COLLECTION id='c' count='1'>" + box + "</COLLECTION>"}) {
        hostParam.GetInfo().SetMax(1);
        hostParam.SetValue(0);
        skin.GetSkinModel().GetExposure().AddRequest("c");
        ASSERT_TRUE(LoadWithHostParam(body)) << GetMessages();
        TurnFor(1);
        User::Press(skin, {5, 5});
        EXPECT_TRUE(hostParam.IsCaptured());
        EXPECT_TRUE(skin.GetSkinUI().IsCaptured());
        skin.DestroyNative();
        User::Release(content, {5, 5});
        EXPECT_FALSE(hostParam.IsCaptured());
        EXPECT_EQ(hostParam.GetValue(), 1);
    }
}

TEST_F(SkinWindow, AMomentarySwitchIsKeptAsReleased) {
    const std::string body = kKept + "<IMAGE_PARAM_TOGGLE_SWITCH param_id='kept' image='s.png'/>";
    WritePicture("s.png", 40, 40, 0xFFFFFF);
    skin.SetHistoryManager(&history);
    ASSERT_TRUE(LoadBody(body));
    User::Press(skin, {5, 5});
    ASSERT_EQ(Value("kept"), 1);
    ASSERT_TRUE(LoadBody(body));
    EXPECT_EQ(Value("kept"), 0);
    EXPECT_EQ(history.steps, 0);
}

TEST_F(SkinWindow, ARightClickRunsTheSkinsActionOrElseTheOwners) {
    CEventCounter own;
    Objects::CAction action(&own, false);
    skin.SetDefaultRightClickAction(&counter);
    const auto click = [&](const std::string& attribute) {
        const std::string path =
            WriteFile("skin.xml", "<SKIN width='30' height='30' " + attribute + "/>");
        skin.DestroyNative();
        ISkinModelExposure* requests = skin.PreParseSkin(path.c_str());
        if (requests->IsRequested("menu")) skin.GetSkinModel().AddAction("menu", &action, false);
        ASSERT_TRUE(skin.LoadInWidget(&content, path.c_str(), true));
        TurnFor(1);
        User::Click(skin, {5, 5}, User::MouseButton::Right);
        User::Click(skin, {15, 15}, User::MouseButton::Left, NSControlKeyMask);
        User::Click(skin, {25, 25});
    };
    click("right_click_action='menu'");
    click("right_click_action=''");
    EXPECT_EQ(own.count, 2);
    EXPECT_EQ(counter.count, 0);
    click("");
    EXPECT_EQ(counter.count, 2);
}

TEST_F(SkinWindow, ErrorsAfterALoadDoNotFailTheNext) {
    ASSERT_TRUE(LoadBody("<COLLECTION id='c'><BOX param_id='x'/></COLLECTION>", {"c.count"}));
    Param("c.count").SetValue(1);
    EXPECT_NE(GetMessages(), "");
    skin.DestroyNative();
    EXPECT_TRUE(LoadWithHostParam(kRed));
}

TEST_F(SkinWindow, TheRootOfANativeSkinLeavesNothingToTheNextSkin) {
    ASSERT_TRUE(Load("<SKIN light_mode='false' opacity='0' cursor='system::wait'/>"));
    ASSERT_TRUE(LoadBody(kRed));
    EXPECT_EQ(Look(), "r");
    EXPECT_EQ(skin.GetCursor(), nullptr);
}

TEST_F(SkinWindow, TheOpacityIsThatOfTheWholeWindowWhichNeverVanishes) {
    ASSERT_TRUE(Load("<SKIN window.opacity='50%'/>", {"window.opacity"}));
    NSWindow* const shown = User::WindowOf(skin);
    EXPECT_FLOAT_EQ(shown->alphaValue(), 0.5705883);
    skin.GetWindowOpacityChangedEvent().Connect(&counter);
    for (const double opacity : {0.0, -1.0, std::nan("")}) {
        Param("window.opacity").SetValue(opacity);
        EXPECT_FLOAT_EQ(shown->alphaValue(), 0.1392157) << opacity;
    }
    EXPECT_EQ(counter.count, 1);
    ASSERT_TRUE(LoadBody(""));
    EXPECT_GE(shown->alphaValue(), 1);
}

using SkinWindowThreads = SkinWindow;

TEST_F(SkinWindowThreads, WithAPriorityTheModelsCommandsStillRunOnTheWindowsThread) {
    ASSERT_TRUE(Load("<SKIN refresh_priority='high' model_thread_refresh_time='10'/>"));
    std::thread::id runner;
    System::Post(*skin.GetSkinModel().GetThreadInvoker(),
                 [&] { runner = std::this_thread::get_id(); });
    for (int i = 0; i < 1000 && runner == std::thread::id(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        platform::testing::Turn();
    }
    EXPECT_EQ(runner, std::this_thread::get_id());

    skin.GetSkinModel().GetThreadInvoker()->InvokeAsync(&counter, false);
    ASSERT_TRUE(Load("<SKIN refresh_priority='low'/>"));
    TurnFor(1);
    EXPECT_EQ(counter.count, 0);
}

} // namespace
} // namespace Vantor::AppEngine
