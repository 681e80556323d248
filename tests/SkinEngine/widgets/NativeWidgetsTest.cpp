/*
 * Drives native check boxes, drop-down lists, edit boxes and fine-edit dialogs as a user would and
 * checks what reaches the bound parameter. Each test object writes its own notifications into a
 * text log, where a gesture's begin and end become brackets around the values set in between. A
 * test acts through the User helpers and then compares TakeLog() with the expected string, which
 * also empties the log for the next step. What a widget shows is checked separately, by its state
 * or its text.
 */
#include "SkinEngine/widgets/native/FineEditOpeners.h"
#include "SkinEngine/widgets/native/NativeParamWidgets.h"
#include "SkinEngine/widgets/native/NativeStringWidgets.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "tests/gui/Dialogs.h"
#include "tests/gui/LightWindow.h"

#include <sstream>

namespace Vantor::DataModel::GUIWidgets {
namespace {

namespace User = GUI::User;

/// Notes gestures as brackets around the values.
template <class Object>
struct TLogged : Object {
    TLogged() { listener.ListenTo(static_cast<Object*>(this)); }
    void OnValue() { log << this->GetValue() << ' '; }
    void OnBegin() { log << "( "; }
    void OnEnd() { log << ") "; }
    std::string TakeLog() { return std::exchange(log, {}).str(); }

    std::ostringstream log;
    TCaptureListener<TLogged> listener{this, &TLogged::OnValue, &TLogged::OnBegin, &TLogged::OnEnd};
};

struct CParam : TLogged<Objects::CCaptureParam> {
    CParam(const char* name, double value) {
        GetInfo().SetName(name);
        GetInfo().SetMax(1);
        SetValue(value);
        // Drops the entry that the initial value has just made, so that a test starts with an
        // empty log.
        TakeLog();
    }
};

struct NativeWidgetsTest : GUI::LightWindowTest {
    CParam param{"Depth", 0.37};
};

TEST_F(NativeWidgetsTest, ACheckBoxShowsTheUpperHalfAsChecked) {
    CGUISysParamCheckBox box(param);
    Place(box, {10, 10, 18, 18});
    // The box starts unchecked because 0.37 is below the middle, so the first click writes 1 and
    // the second 0.
    User::Click(box);
    User::Click(box);
    EXPECT_EQ(param.TakeLog(), "( 1 ) ( 0 ) ");
    param.SetValue(0.5);
    EXPECT_FALSE(box.IsChecked());
    param.SetValue(0.5000001);
    EXPECT_TRUE(box.IsChecked());
}

TEST_F(NativeWidgetsTest, AListShowsTheNearestItemAndWritesItsPosition) {
    CGUISysParamDropDownList list(param);
    Place(list, {10, 10, 80, 25});
    NSView* const view = User::FindViews<NSPopUpButton>().at(0);
    // A single item leaves no spacing between items to divide by, and choosing it still has to
    // write 0.
    list.AddItem("0");
    User::Choose(view, "0");
    EXPECT_EQ(param.TakeLog(), "( 0 ) ");

    for (int i = 1; i < 13; ++i)
        list.AddItem(std::to_string(i).c_str());
    // Thirteen items split the range into twelfths, so item 3 writes 3 / 12 = 0.25. Reading goes
    // to the nearest twelfth: 0.04 * 12 = 0.48 shows item 0, while 0.042 * 12 = 0.504 shows item
    // 1.
    User::Choose(view, "3");
    EXPECT_EQ(param.TakeLog(), "( 0.25 ) ");
    for (const auto& [value, index] : {std::pair(0.5, 6), {0.04, 0}, {0.042, 1}}) {
        param.SetValue(value);
        EXPECT_EQ(list.GetSelectedIndex(), index);
    }
}

TEST_F(NativeWidgetsTest, AnEditBoxWritesWhatItUnderstandsAndShowsTheResult) {
    CGUISysParamTextEditBox box(param);
    box.GetControl().GetConverter().SetTemplate("{value}");
    Place(box, {10, 10, 75, 23});
    // The cases build on each other. Entering the text already shown must write nothing, or 0.37
    // would be rounded to 0.4 just by pressing Return. Text that is no number brings the old one
    // back, and 7 is limited to the maximum of 1.
    const struct {
        const char *typed, *log, *shown;
    } cases[] = {{"0.4\r", "( ) ", "0.4"}, // what it showed of 0.37
                 {"xyz\r", "( ) ", "0.4"},
                 {"7\r", "( 1 ) ", "1.0"}};
    for (const auto& [typed, log, shown] : cases) {
        User::TypeInto(User::FieldOf(box), typed);
        EXPECT_EQ(param.TakeLog(), log);
        EXPECT_EQ(User::TextIn(User::FieldOf(box)), shown);
    }
    // Now each key that changes the value writes it: "0" gives 0, "0." still reads as 0 and adds
    // nothing, then come 0.2 and 0.25. Return has nothing left to write.
    box.SetLiveUpdate(true);
    User::TypeInto(User::FieldOf(box), "0.25\r");
    EXPECT_EQ(param.TakeLog(), "( 0 0.2 0.25 ) ");
}

TEST_F(NativeWidgetsTest, AnEditBoxTakesANewValueFromAUserWhoComesBack) {
    CGUISysParamTextEditBox box(param);
    Place(box, {10, 10, 75, 23});
    User::TypeInto(User::FieldOf(box), "-");
    // Losing the focus ends the first gesture, which stays empty because a lone "-" is no number.
    // What is typed after the return belongs to a second gesture.
    for (const bool isUserThere : {false, true})
        User::WindowOf(box)->FocusChanged(isUserThere);
    User::TypeText("0.5\r");
    EXPECT_EQ(param.TakeLog(), "( ) ( 0.5 ) ");
}

TEST_F(NativeWidgetsTest, AnEditBoxThatIsBoundAnewHasAWholeGestureOnBoth) {
    CParam other("Rate", 0);
    CGUISysParamTextEditBox box(param);
    Place(box, {10, 10, 75, 23});
    User::TypeInto(User::FieldOf(box), "1");
    // Rebinding in the middle of an edit has to end the gesture on the old parameter and begin one
    // on the new, or each would be left with half a pair.
    box.GetControl().Connect(other);
    User::TypeText(User::kReturn);
    EXPECT_EQ(param.TakeLog(), "( ) ");
    EXPECT_EQ(other.TakeLog(), "( 1 ) ");
}

struct FineEditTest : NativeWidgetsTest {
    void Open() {
        opener->Open(top, control, {30, 40});
        platform::testing::Turn();
    }
    std::string Title() const { return platform::TextOf(User::KeyWindow()->title()); }

    CParam other{"Rate", 0};
    Controls::CParamControl control{&param};
    // Declared last so that it is destroyed first, before the control its dialog works on and the
    // parameters that control may be connected to.
    std::unique_ptr<CParamFineEditOpener> opener = std::make_unique<CParamFineEditOpener>();
};

TEST_F(FineEditTest, HasThePointInItsTitleWhichIsTheParametersName) {
    Open();
    EXPECT_EQ(Title(), "Depth");
    Core::C2DPoint point(30, 40);
    GUI::LightWidgetToScreen(top, point);
    const GUI::IWindow& dialog = *GUI::GetIWindowOfNativeWindow(User::KeyWindow());
    const Core::C2DPoint corner = dialog.GetPosition();
    const Core::C2DSize size = dialog.GetSize();
    EXPECT_EQ(point.GetX(), corner.GetX() + size.GetWidth() / 2);
    EXPECT_GT(point.GetY(), corner.GetY() + 10) << "the pointer may move a little";
    // The window's height less that of its content is the height of the title bar.
    EXPECT_LT(point.GetY(),
              corner.GetY() + size.GetHeight() - dialog.GetContentWidget()->GetSize().GetHeight());
}

TEST_F(FineEditTest, IsOneGestureHoweverItEnds) {
    // Each value typed differs from the one the parameter holds by then, so a write cannot go
    // unnoticed. Return, loss of focus and destruction of the opener write the value, while Escape
    // drops it.
    const struct {
        const char* typed;
        std::function<void()> end;
        const char* log;
    } cases[] = {
        {"", [] { User::TypeText(User::kReturn); }, "( ) "},
        {"0.5", [] { User::TypeText(User::kReturn); }, "( 0.5 ) "},
        {"0.6", [] { User::TypeText(User::kEscape); }, "( ) "},
        {"0.7", [&] { window.BringToFront(); }, "( 0.7 ) "},
        {"0.8", [&] { opener = std::make_unique<CParamFineEditOpener>(); }, "( 0.8 ) "},
        {"0.9",
         [&] {
             window.BringToFront(); // its closing is posted
             opener = std::make_unique<CParamFineEditOpener>();
         },
         "( 0.9 ) "},
    };
    for (const auto& [typed, end, log] : cases) {
        Open();
        User::TypeText(typed);
        end();
        platform::testing::Turn();
        EXPECT_EQ(param.TakeLog(), log);
        EXPECT_EQ(User::CountWindows(), 1) << typed;
    }
}

TEST_F(FineEditTest, FollowsItsControlToAnotherParameter) {
    Open();
    User::TypeText("0.9");
    control.Connect(other);
    EXPECT_EQ(Title(), "Rate");
    User::TypeInto(User::FindViews<NSTextField>().at(0), "0.5\r");
    // The 0.9 typed before the rebinding reaches neither parameter.
    EXPECT_EQ(param.TakeLog(), "( ) ");
    EXPECT_EQ(other.TakeLog(), "( 0.5 ) ");
}

TEST_F(FineEditTest, WritesAStringWithEveryKey) {
    TLogged<Objects::CCaptureString> string;
    Controls::CStringControl stringControl(&string);
    CStringFineEditOpener stringOpener;
    stringOpener.Open(top, stringControl, {});
    User::TypeText("xy\r");
    EXPECT_EQ(string.TakeLog(), "( x xy ) ");
    EXPECT_EQ(User::CountWindows(), 1);
}

} // namespace
} // namespace Vantor::DataModel::GUIWidgets
