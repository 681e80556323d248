#include "SkinEngine/widgets/buttons/DropDownLists.h"
#include "SkinEngine/widgets/knobs/CGUIImageParamKnob.h"
#include "SkinEngine/widgets/knobs/CSkinLinearParamSlider.h"
#include "SkinEngine/widgets/native/NativeParamWidgets.h"
#include "SkinEngine/widgets/pads/CGUIImageParamJoystick.h"
#include "SkinEngine/widgets/pads/CGUIXYZoomSelector.h"
#include "SkinEngine/widgets/texts/CGUIParamTextControl.h"
#include "platform/appkit/views/NSApplication.h"
#include "tests/SkinEngine/widgets/WidgetTest.h"

// The host sees one begin and one end for each gesture, and no change outside of them, whatever
// happens to the widget on the way.
namespace Vantor::DataModel::GUIWidgets {
namespace {

using Param = Objects::ICaptureParam;

enum class EWay { Drag, Key, RightButton, Dialog, Menu };
enum class EAccident {
    None,
    Disabled,
    Hidden,
    Rebound,
    FocusLost,
    Destroyed,
    DestroyedByTheChange,
    Wheel,
    ShiftTapped,
};
constexpr const char* kWayNames[] = {"drag", "key", "right button", "dialog", "menu"};
constexpr const char* kAccidentNames[] = {
    "nothing",   "disabled", "hidden", "rebound", "focus lost", "destroyed", "destroyed by change",
    "the wheel", "Shift"};

struct CSubject {
    std::unique_ptr<GUI::CLightWidget> widget;
    std::function<void(Param&)> rebind;
};

struct CRow {
    const char* name;
    /// Makes a widget of 40 x 40 that is hit in its middle. Its other axes get the spare parameter.
    CSubject (*make)(Param* param, Param* spare);
    std::vector<EWay> ways;
    const char* key = kUp;
};

template <class Widget>
CSubject MakeSubject(std::unique_ptr<Widget> widget, Controls::CParamControl& control) {
    widget->SetSize({40, 40});
    return {std::move(widget), [&control](Param& param) { control.Connect(param); }};
}

template <class Widget>
CSubject Make(Param* param, Param*) {
    auto widget = std::make_unique<Widget>(param);
    auto& drawer = widget->GetDrawer();
    if constexpr (requires { drawer.GetCatalog(); }) FillCatalog(drawer.GetCatalog(), 40, 400, 0);
    if constexpr (requires { drawer.SetImagesCount(1); }) drawer.SetImagesCount(10);
    if constexpr (requires { drawer.GetBar(); }) {
        FillCatalog(drawer.GetBar().GetTrackImages(), 40, 40, 0);
        FillCatalog(drawer.GetBar().GetFilledImages(), 40, 40, 0);
        drawer.FitSizeToImages();
    }
    auto& control = widget->GetControl();
    return MakeSubject(std::move(widget), control);
}

template <class Pad>
CSubject MakePadY(Param* param, Param* spare) {
    auto pad = std::make_unique<Pad>(spare, param, spare);
    if constexpr (requires { pad->GetDrawer(); })
        FillCatalog(pad->GetDrawer().GetCatalog(), 80, 80, 0);
    auto& control = pad->GetYControl();
    return MakeSubject(std::move(pad), control);
}

CSubject MakePadZ(Param* param, Param* spare) {
    auto pad = std::make_unique<CParamScratchPad>(spare, spare, param);
    auto& control = pad->GetZControl();
    return MakeSubject(std::move(pad), control);
}

CSubject MakeZoomSelector(Param* param, Param* spare) {
    auto pad = std::make_unique<CGUIXYZoomSelector>(spare, spare, spare, param, spare, spare);
    auto& control = pad->GetYAxis().zoom;
    return MakeSubject(std::move(pad), control);
}

CSubject MakeTextControl(Param* param, Param*) {
    auto text = std::make_unique<CGUIParamTextControl>(*param, true);
    text->GetDrawer().SetAutoSize(false, false);
    auto& control = text->GetControl();
    return MakeSubject(std::move(text), control);
}

using enum EWay;
const CRow kRows[] = {
    {"Knob", Make<CGUIImageParamKnob>, {Drag, Key, RightButton, Dialog}},
    {"Slider", Make<CSkinLinearParamSlider>, {Drag, Key, RightButton, Dialog}},
    {"TextControl", MakeTextControl, {Drag, Key, RightButton, Dialog}},
    {"Button", Make<CGUIImageParamButton>, {Drag, Key, RightButton}},
    {"InvisibleButton", Make<CGUIInvisibleParamButton>, {Drag, Key, RightButton}},
    {"Switch", Make<CGUIImageParamToggleSwitch>, {Drag, Key}},
    {"InvisibleSwitch", Make<CGUIInvisibleParamToggleSwitch>, {Drag, Key}},
    {"MenuButton", Make<CGUIImageParamDropDownList>, {Menu}},
    {"InvisibleMenuButton", Make<CGUIInvisibleParamDropDownList>, {Menu}},
    {"ScratchPad", MakePadY<CParamScratchPad>, {Drag, Key, RightButton}},
    {"ScratchPadZ", MakePadZ, {Key, RightButton, Dialog}, "+"},
    {"Joystick", MakePadY<CGUIImageParamJoystick>, {Drag, Key, RightButton}},
    {"ZoomSelector", MakeZoomSelector, {Drag, RightButton}},
};

class GesturesTest : public WidgetTest, public testing::WithParamInterface<CRow> {
protected:
    static inline const C2DPoint kMiddle{20, 20};

    void Run(EWay way, EAccident accident, EHost host) {
        param.Automate(4);
        other.Automate(4);
        subject = GetParam().make(&param, &spare);
        Show(*subject.widget, host);
        Move({-50, -50});
        Move(kMiddle);
        if (way == Dialog) {
            Click(kMiddle);
            param.log.clear();
        }
        if (accident == EAccident::DestroyedByTheChange)
            changeListener.ListenTo(&param.GetValueChangedEvent());

        Edit(way, [&] { Cause(accident); });

        // While the widget is still there: its end would hide a gesture that was left open.
        EXPECT_TRUE(param.log == "[]" || param.log == "[v]") << param.log;
        EXPECT_EQ(other.log, "");
        changeListener.ListenTo(nullptr);
        Destroy();
    }

    void Edit(EWay way, const std::function<void()>& meanwhile) {
        switch (way) {
        case EWay::Drag:
            Press(kMiddle);
            Move({20, 14});
            meanwhile();
            Move({20, 6});
            return Release({20, 6});
        case Key:
            KeyDown(GetParam().key);
            KeyDown(GetParam().key);
            meanwhile();
            return KeyUp(GetParam().key);
        case RightButton:
            Press(kMiddle, 0, MouseButton::Right);
            meanwhile();
            return Release(kMiddle, 0, MouseButton::Right);
        case Dialog:
            GUI::User::Click(content, {kMargin + 20, kMargin + 20});
            meanwhile();
            window.BringToFront();
            return platform::testing::Turn();
        case Menu:
            platform::testing::AnswerNextModalRun([&] {
                meanwhile();
                if (NSWindow* menu = GetFrontWindow()) ChooseFirstEntry(menu);
            });
            return Click(kMiddle);
        }
    }

    static NSWindow* GetFrontWindow() { return NSApplication::sharedApplication()->Windows()[0]; }
    static void ChooseFirstEntry(NSWindow* menu) {
        platform::testing::Click(menu, {20, menu->frame().size.height - 10});
    }

    void Cause(EAccident accident) {
        GUI::IObject* shown = view ? static_cast<GUI::IObject*>(view.get()) : subject.widget.get();
        switch (accident) {
        case EAccident::None:
        case EAccident::DestroyedByTheChange:
            return;
        case EAccident::Disabled:
            return shown->SetEnabled(false);
        case EAccident::Hidden:
            return shown->SetVisible(false);
        case EAccident::Rebound:
            return subject.rebind(other);
        case EAccident::FocusLost:
            return pane.SetFocus(true);
        case EAccident::Destroyed:
            return Destroy();
        case EAccident::Wheel:
            return Scroll(kMiddle, 1);
        case EAccident::ShiftTapped:
            HoldModifiers(kShift);
            return HoldModifiers(0);
        }
    }

    void Destroy() {
        view.reset();
        subject.widget.reset();
    }

    CHostParam param{9, 2, Objects::kInteger};
    CHostParam other{9, 2, Objects::kInteger};
    CHostParam spare;
    CSubject subject;
    Core::TListener<GesturesTest> changeListener{this, &GesturesTest::Destroy};
};

TEST_P(GesturesTest, TheHostSeesOneBeginAndOneEnd) {
    for (const EHost host : {EHost::Tree, EHost::OwnView}) {
        for (const EWay way : GetParam().ways) {
            for (std::size_t i = 0; i < std::size(kAccidentNames); ++i) {
                const auto accident = static_cast<EAccident>(i);
                // A menu takes all input for itself.
                if (way == Menu && accident >= EAccident::Wheel) continue;
                SCOPED_TRACE(std::string(kWayNames[static_cast<int>(way)]) + ", " +
                             kAccidentNames[i] + (host == EHost::Tree ? "" : ", in its own view"));
                Run(way, accident, host);
            }
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Widgets, GesturesTest, testing::ValuesIn(kRows),
                         [](const auto& row) { return row.param.name; });

/// The same for the platform's controls, which take neither the wheel nor Shift.
template <class Widget>
class NativeGesturesTest : public WidgetTest {
protected:
    void Run(EAccident accident) {
        param.Automate(4);
        other.Automate(4);
        widget = std::make_unique<Widget>(param);
        Place(*widget, {kMargin, kMargin, 80, 40});
        if (accident == EAccident::DestroyedByTheChange)
            changeListener.ListenTo(&param.GetValueChangedEvent());

        Edit(*widget, [&] { Cause(accident); });

        for (const std::string& log : {param.log, other.log})
            EXPECT_TRUE(log == "" || log == "[]" || log == "[v]") << log;
        if (accident == EAccident::None || accident == EAccident::DestroyedByTheChange) {
            EXPECT_EQ(param.log, "[v]");
        }
        changeListener.ListenTo(nullptr);
        Destroy();
    }

    void Edit(CGUISysParamTextEditBox& box, const std::function<void()>& meanwhile) {
        box.SelectAll();
        GUI::User::Type(content, "7");
        meanwhile();
        GUI::User::Type(content, kReturn);
    }

    void Edit(CGUISysParamCheckBox&, const std::function<void()>& meanwhile) {
        // It waits for the release in a loop of its own.
        const NSPoint point = GUI::User::InWindow(content, {kMargin + 10, kMargin + 20});
        platform::testing::TurnFor(1);
        platform::testing::Press(GUI::User::WindowOf(content), point);
        CFRunLoopGetCurrent()->Post([&] {
            meanwhile();
            platform::testing::Release(GUI::User::WindowOf(content), point);
        });
        platform::testing::Turn();
    }

    void Edit(CGUISysParamDropDownList& list, const std::function<void()>& meanwhile) {
        for (const char* title : {"Low", "High"})
            list.AddItem(title);
        platform::testing::AnswerNextModalRun([&] {
            NSWindow* const menu = NSApplication::sharedApplication()->Windows()[0];
            meanwhile();
            platform::testing::Type(menu, kReturn);
        });
        Click({20, 20});
    }

    void Cause(EAccident accident) {
        if (accident == EAccident::Disabled) widget->SetEnabled(false);
        if (accident == EAccident::Hidden) widget->SetVisible(false);
        if (accident == EAccident::Rebound) widget->GetControl().Connect(other);
        if (accident == EAccident::FocusLost) widget->SetFocus(false);
        if (accident == EAccident::Destroyed) Destroy();
    }

    void Destroy() { widget.reset(); }

    CHostParam param{9, 2, Objects::kInteger};
    CHostParam other{9, 2, Objects::kInteger};
    std::unique_ptr<Widget> widget;
    Core::TListener<NativeGesturesTest> changeListener{this, &NativeGesturesTest::Destroy};
};

using NativeWidgets =
    testing::Types<CGUISysParamTextEditBox, CGUISysParamCheckBox, CGUISysParamDropDownList>;
TYPED_TEST_SUITE(NativeGesturesTest, NativeWidgets);

TYPED_TEST(NativeGesturesTest, TheHostSeesOneBeginAndOneEnd) {
    for (int i = 0; i < static_cast<int>(EAccident::Wheel); ++i) {
        SCOPED_TRACE(kAccidentNames[i]);
        this->Run(static_cast<EAccident>(i));
    }
}

} // namespace
} // namespace Vantor::DataModel::GUIWidgets
