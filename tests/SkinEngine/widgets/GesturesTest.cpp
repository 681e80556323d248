/*
 * Drives widgets of many kinds with simulated mouse, wheel, key, menu and dialog input and checks
 * what a parameter's log recorded. A row of kRows pairs a factory with the ways its widget can be
 * edited, and the factory builds the widget on a CModel whose string, action and events lead back
 * to one logged parameter. Run shows the widget and starts an edit; CauseAccident, or a listener
 * on the parameter's own events, strikes midway, and the log is then judged. Widget, accident and
 * second model are fixture state: they are set before Edit, and the widget goes before its models.
 */
#include "SkinEngine/widgets/3d/CGUI3DObjectViewer.h"
#include "SkinEngine/widgets/buttons/DropDownLists.h"
#include "SkinEngine/widgets/knobs/CGUIImageParamKnob.h"
#include "SkinEngine/widgets/knobs/CSkinLinearParamSlider.h"
#include "SkinEngine/widgets/native/NativeParamWidgets.h"
#include "SkinEngine/widgets/native/NativeStringWidgets.h"
#include "SkinEngine/widgets/pads/CGUIImageParamJoystick.h"
#include "SkinEngine/widgets/pads/CGUIXYZoomSelector.h"
#include "SkinEngine/widgets/texts/CGUIParamTextControl.h"
#include "SkinEngine/widgets/texts/CGUIStringEditableViewer.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "gui/osx/system/NativeServices.h"
#include "tests/SkinEngine/widgets/WidgetTest.h"
#include "tests/gui/Dialogs.h"

#include <cmath>

// The host sees one begin and one end for each gesture, and no change outside of them, whatever
// happens to the widget on the way, and whatever a second control does to the same parameter. Every
// widget that edits something has a row here.
namespace Vantor::DataModel::GUIWidgets {
namespace {

using GUI::OpenGL::CGUI3DObjectViewer;
namespace User = GUI::User;

// The order has to match kWayNames, which is indexed by the enumerator's value to label a failure.
enum class EWay {
    Drag,
    Key,
    RightButton,
    Wheel,
    ResetClick,
    ResetKey,
    RightClick,
    DoubleClickAndType,
    ClickAndType,
    Type,
    Menu,
    Tracking,
};
constexpr const char* kWayNames[] = {
    "drag",           "key",       "right button", "wheel",
    "reset click",    "reset key", "right click",  "double click and type",
    "click and type", "type",      "menu",         "tracking"};

// The order carries meaning: CanHappen compares ranges of these values, so a new accident has to
// go into the group whose rules it shares.
enum class EAccident {
    None,
    Disabled,
    Hidden,
    Rebound,
    FocusLost,
    Destroyed,
    DestroyedByTheBegin,
    DestroyedByTheChange,
    DestroyedByTheEnd,
    Wheel,
    ShiftTapped,
    ReleaseLost,
};
// The test loops over the size of this array and casts the index to EAccident, so an accident
// without a name here would never be run.
constexpr const char* kAccidentNames[] = {"nothing",
                                          "disabled",
                                          "hidden",
                                          "rebound",
                                          "focus lost",
                                          "destroyed",
                                          "destroyed by begin",
                                          "destroyed by change",
                                          "destroyed by end",
                                          "the wheel",
                                          "Shift",
                                          "release lost"};

// Tells which pairs of accident and way are worth running. Drag passes with all 12 accidents, Menu
// with the nine before Wheel, and a wheel edit with just None and the three that the parameter's
// events set off.
bool CanHappen(EAccident accident, EWay way) {
    // These three need no moment in the middle of an edit. They strike from inside the parameter's
    // events, so they can happen in the shortest gesture too.
    const bool isOfTheHost =
        accident >= EAccident::DestroyedByTheBegin && accident <= EAccident::DestroyedByTheEnd;
    if (accident == EAccident::None || isOfTheHost) return true;
    // Over in an instant.
    if (way == EWay::Wheel || way == EWay::ResetClick || way == EWay::ResetKey ||
        way == EWay::RightClick)
        return false;
    // Menus and the platform's buttons take all input for themselves.
    return accident < EAccident::Wheel || (way != EWay::Menu && way != EWay::Tracking);
}

/// What the widgets edit. The string and the action pass all on to the parameter, for its log.
struct CModel {
    // The start value 4 differs from the reset value 2 and from the typed 7, so a reset or a typed
    // entry is a real change. The listener is connected after the string is set, which keeps the
    // initial "4" from being passed on as an edit.
    CModel() {
        param.Automate(4);
        string.SetValue("4");
        stringListener.ListenTo(&string);
    }

    // Alternates so that the value set always differs from the current one: 4 becomes 7, then 8,
    // then 7 again.
    void Change() { param.SetValue(param.GetValue() == 7 ? 8 : 7); }
    void Begin() { param.BeginCapture(); }
    void End() { param.EndCapture(); }
    /// For a widget whose gestures are its own.
    void Follow(const Core::IConstCapture& capture) {
        // Action buttons and the scene are not bound to the parameter, so their own begin and end
        // are replayed on it through the two commands.
        capture.GetBeginCaptureEvent().Connect(&begin);
        capture.GetEndCaptureEvent().Connect(&end);
    }

    // Whole values up to 9, with 2 as the reset value. It is declared before the commands, the
    // action and the listener that work on it, and so is destroyed after them.
    CHostParam param{9, 2, Objects::kInteger};
    CHostParam spare; // for the other axes
    Objects::CCaptureString string;
    Core::TCommand<CModel> change{this, &CModel::Change};
    Core::TCommand<CModel> begin{this, &CModel::Begin};
    Core::TCommand<CModel> end{this, &CModel::End};
    Objects::CAction action{&change, false};
    TCaptureListener<CModel> stringListener{this, &CModel::Change, &CModel::Begin, &CModel::End};
};

// The rebind function refers to a control inside the widget, so it may be called only while the
// widget is alive.
struct CSubject {
    std::unique_ptr<GUI::IObject> widget;
    std::function<void(CModel&)> rebind;
};

struct CRow {
    const char* name;
    /// Makes a widget that is hit in its middle when it has 40 x 40 pixels.
    CSubject (*make)(CModel& model);
    // The ways this widget supports; the tests try no others on it.
    std::vector<EWay> ways;
    const char* key = kUp;
};

// GoogleTest finds this by argument-dependent lookup and prints the row's name in messages instead
// of its raw bytes.
void PrintTo(const CRow& row, std::ostream* out) {
    *out << row.name;
}

// Finishes a widget of whatever kind: the requires checks fill its images and turn off automatic
// sizing just where its drawer offers that. The member pointer says which object of a CModel the
// control edits, so the same field of another model can be connected later.
template <class Widget, class Control, class Object>
CSubject MakeSubject(std::unique_ptr<Widget>& widget, Control& control, Object CModel::*object) {
    if constexpr (requires { widget->GetDrawer().GetCatalog(); })
        FillCatalog(widget->GetDrawer().GetCatalog(), 60, 60, 0);
    if constexpr (requires { widget->GetDrawer().SetAutoSize(false, false); })
        widget->GetDrawer().SetAutoSize(false, false);
    widget->SetSize({40, 40});
    // The control is captured by reference. That holds because moving the unique_ptr hands over
    // ownership and leaves the widget where it is on the heap.
    return {std::move(widget), [&control, object](CModel& to) { control.Connect(to.*object); }};
}

template <class Widget>
CSubject Make(CModel& model) {
    auto widget = std::make_unique<Widget>(&model.param);
    auto& drawer = widget->GetDrawer();
    // Ten steps over the values 0 to 9 make one step one whole unit, so a single key press or
    // wheel notch changes the integer parameter.
    if constexpr (requires { drawer.SetImagesCount(1); }) widget->GetControl().SetStepsCount(10);
    if constexpr (requires { drawer.GetBar(); }) {
        FillCatalog(drawer.GetBar().GetTrackImages(), 40, 40, 0);
        FillCatalog(drawer.GetBar().GetFilledImages(), 40, 40, 0);
        drawer.FitSizeToImages();
    }
    return MakeSubject(widget, widget->GetControl(), &CModel::param);
}

template <class Button>
CSubject MakeActionButton(CModel& model) {
    // The button triggers the model's action, whose command changes the parameter; Follow adds the
    // begin and the end around it.
    auto button = std::make_unique<Button>(&model.action);
    model.Follow(button->GetControl());
    return MakeSubject(button, button->GetControl(), &CModel::action);
}

template <class Pad>
CSubject MakePadY(CModel& model) {
    // The tested parameter takes the second place, that of the Y control, and the spare fills the
    // others so that their edits stay out of the log.
    auto pad = std::make_unique<Pad>(&model.spare, &model.param, &model.spare);
    return MakeSubject(pad, pad->GetYControl(), &CModel::param);
}

template <class Pad>
CSubject MakePadZ(CModel& model) {
    auto pad = std::make_unique<Pad>(&model.spare, &model.spare, &model.param);
    return MakeSubject(pad, pad->GetZControl(), &CModel::param);
}

CSubject MakeZoomSelector(CModel& model) {
    CHostParam* const spare = &model.spare;
    auto pad =
        std::make_unique<CGUIXYZoomSelector>(spare, spare, spare, &model.param, spare, spare);
    return MakeSubject(pad, pad->GetYAxis().zoom, &CModel::param);
}

CSubject MakeTextControl(CModel& model) {
    auto text = std::make_unique<CGUIParamTextControl>(model.param, true);
    return MakeSubject(text, text->GetControl(), &CModel::param);
}

CSubject MakeTextField(CModel& model) {
    auto text = std::make_unique<CGUIStringEditableViewer>(model.string, true);
    return MakeSubject(text, text->GetViewer(), &CModel::string);
}

template <class Widget, auto kObject = &CModel::param>
CSubject MakeNative(CModel& model) {
    // The member pointer is a template argument, so one factory serves widgets on the parameter
    // and, with &CModel::string, widgets on the string.
    auto widget = std::make_unique<Widget>(model.*kObject);
    return MakeSubject(widget, widget->GetControl(), kObject);
}

CSubject MakeScene(CModel& model) {
    auto view =
        std::make_unique<CGUI3DObjectViewer>(std::make_unique<GUI::OpenGL::C3DCompositeObject>());
    view->SetTranslationZ(-4);
    view->SetSize({40, 40});
    model.Follow(view->GetTransformCapture());
    // A drag may turn the scene and the wheel may move it, so both changes are led to the same
    // command.
    view->GetRotationXChangedEvent().Connect(&model.change);
    view->GetTranslationZChangedEvent().Connect(&model.change);
    // The scene has no parameter to connect to another model, so for it the Rebound accident
    // changes nothing.
    return {std::move(view), [](CModel&) {}};
}

using enum EWay;
const std::vector kKnobWays{Drag,       Key,      RightButton,       Wheel,
                            ResetClick, ResetKey, DoubleClickAndType};
const std::vector kButtonWays{Drag, Key, RightButton, ResetClick, ResetKey};
const std::vector kZWays{Key, RightButton, Wheel, ResetClick, ResetKey, DoubleClickAndType};

// Names become part of the test names, so they have to be unique and free of spaces and
// punctuation. EditsParamBy also compares them, so renaming a row can change which tests apply to
// it. The last column replaces the Up key where another key does the editing.
const CRow kRows[] = {
    {"Knob", Make<CGUIImageParamKnob>, kKnobWays},
    {"Slider", Make<CSkinLinearParamSlider>, kKnobWays},
    {"TextControl", MakeTextControl, kKnobWays},
    {"Button", Make<CGUIImageParamButton>, kButtonWays},
    {"InvisibleButton", Make<CGUIInvisibleParamButton>, kButtonWays},
    {"Switch", Make<CGUIImageParamToggleSwitch>, {Drag, Key}},
    {"InvisibleSwitch", Make<CGUIInvisibleParamToggleSwitch>, {Drag, Key}},
    {"ActionButton", MakeActionButton<CGUIImageActionButton>, {Drag, Key}, kReturn},
    {"InvisibleActionButton", MakeActionButton<CGUIInvisibleActionButton>, {Drag, Key}, kReturn},
    {"MenuButton", Make<CGUIImageParamDropDownList>, {Menu, RightButton, ResetKey}},
    {"InvisibleMenuButton", Make<CGUIInvisibleParamDropDownList>, {Menu, RightButton, ResetKey}},
    {"ScratchPad", MakePadY<CParamScratchPad>, kButtonWays},
    {"ScratchPadZ", MakePadZ<CParamScratchPad>, kZWays, "+"},
    {"Joystick", MakePadY<CGUIImageParamJoystick>, kButtonWays},
    {"JoystickZ", MakePadZ<CGUIImageParamJoystick>, kZWays, "+"},
    {"ZoomSelector", MakeZoomSelector, {Drag, RightButton, ResetClick}},
    {"TextField", MakeTextField, {ClickAndType, RightButton}},
    {"ParamEditBox", MakeNative<CGUISysParamTextEditBox>, {Type}},
    {"StringEditBox", MakeNative<CGUISysStringEditBox, &CModel::string>, {Type}},
    {"CheckBox", MakeNative<CGUISysParamCheckBox>, {Tracking}},
    {"DropDownList", MakeNative<CGUISysParamDropDownList>, {Menu}},
    {"Scene", MakeScene, {Drag, RightClick, Wheel}},
};

class GesturesTest : public WidgetTest, public testing::WithParamInterface<CRow> {
protected:
    static inline const C2DPoint kMiddle{20, 20};

    // Plays one way with one accident. The models are local while the widget belongs to the
    // fixture, so each path out, the early one included, calls Destroy before the models go.
    void Run(EWay way, EAccident accident, EHost host) {
        CModel model;
        CModel other;
        subject_ = GetParam().make(model);
        accident_ = accident;
        other_ = &other;
        if (!ShowSubject(host)) return Destroy();
        // The first half of the double click. It makes a gesture of its own, so it comes before
        // the log is cleared and before the fatal listener is connected; Edit adds the second
        // click.
        if (way == DoubleClickAndType) Click(kMiddle);
        model.param.log.clear();
        destroyListener_.ListenTo(FindFatalEvent(model.param));

        Edit(way);

        // While the widget is still there: its end would hide a gesture that was left open.
        const std::string log = model.param.log;
        // An empty log is accepted just for accidents that may stop the edit before it begins.
        // Where the parameter's own event destroys the widget, a gesture must have begun, so at
        // least "[]" is required.
        const bool mayBeStopped = accident != EAccident::None && !FindFatalEvent(model.param);
        // Without an accident only "[v]" passes. A gesture left open gives "[v", and a change
        // after the end gives "[v]v"; both fail.
        EXPECT_TRUE(log == "[v]" || (log == "[]" && accident != EAccident::None) ||
                    (log.empty() && mayBeStopped))
            << log;
        // After a rebind the rest of the edit may reach the other model, so its log is not
        // checked, though it must not stay captured.
        if (accident != EAccident::Rebound) {
            EXPECT_EQ(other.param.log, "");
        }
        EXPECT_FALSE(other.param.IsCaptured());
        // The listener belongs to the fixture and outlives the local model, so it lets go here. It
        // also keeps an event raised during the teardown from calling Destroy again.
        destroyListener_.ListenTo(nullptr);
        Destroy();
    }

    /// The user leaves the box of another control open, and turns to the widget.
    void RunAfterTyping(EWay way, const std::string& typed) {
        CModel model;
        CGUIParamTextControl text(model.param, true);
        ShowWithText(model, text);
        DoubleClick(kOnText);
        // The box opened by the double click still holds its gesture open, so the log restarts
        // with that one begin. Typing nothing then gives "[][v]", and typing "5" gives "[v][v]".
        model.param.log = "["; // without the gesture of the first click
        User::TypeText(typed);
        Move(kMiddle);
        Edit(way);
        EXPECT_EQ(model.param.log, typed.empty() ? "[][v]" : "[v][v]");
        EXPECT_NE(std::to_string(std::lround(model.param.GetValue())), typed) << "it came last";
        // Only the test's own window is left, so the box has closed as well as ended its gesture.
        EXPECT_EQ(User::CountWindows(), 1);
        Destroy();
    }

    /// Another control begins and ends a gesture in the middle of a drag.
    void RunInterruptedDrag() {
        CModel model;
        CGUIParamTextControl text(model.param, true);
        ShowWithText(model, text);
        Press(kMiddle);
        // Stands for a second control on the same parameter, whose end also closes the gesture
        // that the drag had opened.
        text.GetControl().BeginCapture();
        text.GetControl().EndCapture();
        Move({20, 6});
        Release({20, 6});
        // Only the tail is checked: the moves after the interruption have to lie in a complete
        // gesture, whatever was logged before.
        EXPECT_TRUE(model.param.log.ends_with("[v]")) << model.param.log;
        Destroy();
    }

    // Leaves out the scene, the text field and the action buttons, whose edits reach the parameter
    // through the model and not through a control bound to it.
    bool EditsParamBy(EWay way) const {
        const std::string name = GetParam().name;
        return std::ranges::count(GetParam().ways, way) > 0 && name != "Scene" &&
               name != "TextField" && !name.ends_with("ActionButton");
    }

private:
    // The middle of the 40 x 40 text control that ShowWithText puts 100 to the left of the widget:
    // -100 + 20 = -80.
    static inline const C2DPoint kOnText{-80, 20};

    void ShowWithText(CModel& model, CGUIParamTextControl& text) {
        subject_ = GetParam().make(model);
        ShowSubject(EHost::Tree);
        text.SetSize({40, 40});
        Show(text);
        // Comes after Show, which places a widget at the margin, where the tested one already is.
        text.SetPosition({kMargin - 100, kMargin});
    }

    /// False for a native widget in a tree, which cannot be.
    bool ShowSubject(EHost host) {
        GUI::IObject* const widget = subject_.widget.get();
        if (auto* light = dynamic_cast<GUI::ILightWidget*>(widget)) {
            Show(*light, host);
        } else {
            if (host == EHost::Tree) return false;
            Place(dynamic_cast<GUI::ICreatableWidget&>(*widget), {kMargin, kMargin, 60, 40});
        }
        if (auto* list = dynamic_cast<CGUISysParamDropDownList*>(widget))
            for (const char* title : {"Low", "High"})
                list->AddItem(title);
        // Starts outside so that the widget sees the pointer come in before the edit.
        Move({-50, -50});
        Move(kMiddle);
        return true;
    }

    bool IsLight() const { return dynamic_cast<GUI::ILightWidget*>(subject_.widget.get()); }

    // Returns null for an accident that no event of the parameter sets off. Run uses that both to
    // leave the listener unconnected and to tell the two kinds of accident apart.
    Core::IEventProvider* FindFatalEvent(const CHostParam& param) const {
        if (accident_ == EAccident::DestroyedByTheBegin) return &param.GetBeginCaptureEvent();
        if (accident_ == EAccident::DestroyedByTheChange) return &param.GetValueChangedEvent();
        return accident_ == EAccident::DestroyedByTheEnd ? &param.GetEndCaptureEvent() : nullptr;
    }

    // Drag, Type and RightClick need their EWay prefix here, because the fixture's functions of
    // the same names hide the enumerators.
    void Edit(EWay way) {
        switch (way) {
        case EWay::Drag:
            return EditWithButton(MouseButton::Left);
        case RightButton:
            return EditWithButton(MouseButton::Right);
        case Key:
            return EditWithKey();
        case Wheel:
            return Scroll(kMiddle, 1);
        case ResetClick:
            return Click(kMiddle, kOption);
        case ResetKey:
            return WidgetTest::Type("d");
        case EWay::RightClick:
            return WidgetTest::RightClick(kMiddle);
        case DoubleClickAndType:
            // Follows the click made in Run without a move in between, so that the two count as a
            // double click.
            User::Click(content, {kMargin + 20, kMargin + 20});
            return TypeIntoDialog();
        case ClickAndType:
            Click(kMiddle);
            return TypeIntoDialog();
        case EWay::Type:
            User::TypeInto(User::FindViews<NSTextField>().at(0), "7");
            CauseAccident();
            return User::TypeText(kReturn);
        case Menu:
            return ChooseFromMenu();
        case Tracking:
            return ClickControl();
        }
    }

    // The accident falls between moves, after the first has already edited. The later moves and
    // the release then show whether the widget still changes the parameter once its gesture is
    // over.
    void EditWithButton(MouseButton button) {
        Press(kMiddle, 0, button);
        Move({20, 14});
        CauseAccident();
        // No release is sent on this path, since the buttons have already been let go in the
        // message box.
        if (accident_ == EAccident::ReleaseLost) {
            // The mouse comes back elsewhere, but a view hears only of moves inside it.
            const int y = IsLight() && !view ? -50 : 14;
            Move({20, y});
            return Move({21, y});
        }
        Move({20, 10});
        Move({20, 6});
        Release({20, 6}, 0, button);
    }

    // Two presses without a release in between act as a key that repeats, and both have to fall
    // into one gesture.
    void EditWithKey() {
        KeyDown(GetParam().key);
        KeyDown(GetParam().key);
        CauseAccident();
        if (accident_ != EAccident::ReleaseLost) KeyUp(GetParam().key);
    }

    void TypeIntoDialog() {
        User::TypeText("7");
        CauseAccident();
        // Takes the focus from the dialog, which ends the entry without Return.
        window.BringToFront();
        platform::testing::Turn();
    }

    void ChooseFromMenu() {
        // The gesture of a skin's button begins before its menu opens.
        if (IsLight() && accident_ == EAccident::DestroyedByTheBegin) return Click(kMiddle);
        // The answer is set up before the click because the menu runs a modal loop and the click
        // does not return until it is over. The accident thus happens while the menu is open.
        platform::testing::AnswerNextModalRun([&] {
            NSWindow* const menu = NSApplication::sharedApplication()->Windows()[0];
            CauseAccident();
            // Window coordinates grow upwards, so ten below the full height is the first item: in
            // a menu 60 high, y is 50.
            platform::testing::Click(menu, {20, menu->frame().size.height - 10});
        });
        Click(kMiddle);
    }

    // It waits for the release in a loop of its own.
    void ClickControl() {
        const NSPoint point = User::InWindow(content, {kMargin + 10, kMargin + 20});
        platform::testing::TurnFor(1);
        platform::testing::Press(GetNSWindow(), point);
        // The accident and the release are queued, to run inside the control's own loop. The block
        // holds the point by reference, so Turn has to run it before this method returns.
        CFRunLoopGetCurrent()->Post([&] {
            CauseAccident();
            platform::testing::Release(GetNSWindow(), point);
        });
        platform::testing::Turn();
    }

    // Strikes the own view if there is one and otherwise the widget. An event of the parameter may
    // already have destroyed both, and then nothing is left to do.
    void CauseAccident() {
        GUI::IObject* shown = view ? view.get() : subject_.widget.get();
        if (!shown) return;
        switch (accident_) {
        case EAccident::Disabled:
            return shown->SetEnabled(false);
        case EAccident::Hidden:
            return shown->SetVisible(false);
        case EAccident::Rebound:
            return subject_.rebind(*other_);
        case EAccident::FocusLost:
            shown->SetFocus(false);
            return pane.SetFocus(true);
        case EAccident::Destroyed:
            return Destroy();
        case EAccident::Wheel:
            return Scroll(kMiddle, 1);
        case EAccident::ShiftTapped:
            HoldModifiers(kShift);
            return HoldModifiers(0);
        case EAccident::ReleaseLost:
            return LetGoInMessageBox();
        // None needs no act, and the three accidents of the parameter's events come through
        // destroyListener_.
        default:
            return;
        }
    }

    void LetGoInMessageBox() {
        platform::testing::AnswerNextModalRun([this] {
            // Both buttons are released so that the same answer serves a left and a right drag.
            // Return then closes the box and lets the modal run end.
            for (const MouseButton button : {MouseButton::Left, MouseButton::Right})
                platform::testing::Release(GetNSWindow(), {1, 1}, button);
            platform::testing::Type(User::KeyWindow(), kReturn);
        });
        GUI::RunNativeMessageBox({});
    }

    // The view goes before the widget it shows. A second call finds both pointers empty and does
    // nothing, which Run relies on when an accident has already destroyed the widget.
    void Destroy() {
        view.reset();
        subject_.widget.reset();
    }

    CSubject subject_;
    EAccident accident_ = EAccident::None;
    // Points to a local of Run, so it is valid only while Run is going on.
    CModel* other_ = nullptr;
    Core::TListener<GesturesTest> destroyListener_{this, &GesturesTest::Destroy};
};

// One fixture serves all combinations of a row, so each run has to clean up after itself. A row
// with Drag and Key makes 2 x 12 runs in each of the two hosts, 48 in all.
TEST_P(GesturesTest, TheHostSeesOneBeginAndOneEnd) {
    for (const EHost host : {EHost::Tree, EHost::OwnView}) {
        for (const EWay way : GetParam().ways) {
            for (std::size_t i = 0; i < std::size(kAccidentNames); ++i) {
                const auto accident = static_cast<EAccident>(i);
                if (!CanHappen(accident, way)) continue;
                SCOPED_TRACE(std::string(kWayNames[static_cast<int>(way)]) + ", " +
                             kAccidentNames[i] + (host == EHost::Tree ? "" : ", in its own view"));
                Run(way, accident, host);
            }
        }
    }
}

TEST_P(GesturesTest, APressEndsTheGestureOfABoxBeforeItsOwnBegins) {
    for (const EWay way : {EWay::Drag, RightButton, ResetClick}) {
        if (!EditsParamBy(way)) continue;
        for (const char* typed : {"", "5"}) {
            SCOPED_TRACE(std::string(kWayNames[static_cast<int>(way)]) + " after \"" + typed + '"');
            RunAfterTyping(way, typed);
        }
    }
}

TEST_P(GesturesTest, ADragGoesOnInAGestureWhenAnotherControlHasEndedIt) {
    if (EditsParamBy(EWay::Drag)) RunInterruptedDrag();
}

using PadGesturesTest = WidgetTest;

TEST_F(PadGesturesTest, TheWheelDoesNotSilenceADragOfTheSameParameter) {
    CModel model;
    // Y and Z edit the same parameter, so the wheel on Z begins and ends a gesture while the drag
    // on Y is under way. The drag's later moves need a complete gesture again.
    CParamScratchPad pad(&model.spare, &model.param, &model.param);
    pad.SetSize({40, 40});
    Show(pad);
    Press({20, 20});
    Scroll({20, 20}, -1);
    Move({20, 6});
    Release({20, 6});
    EXPECT_TRUE(model.param.log.ends_with("[v]")) << model.param.log;
}

INSTANTIATE_TEST_SUITE_P(Widgets, GesturesTest, testing::ValuesIn(kRows),
                         [](const auto& row) { return row.param.name; });

} // namespace
} // namespace Vantor::DataModel::GUIWidgets
