/*
 * Plays mouse and keyboard input to buttons, a momentary switch, a drop-down list and a group box,
 * and checks what reaches the parameter, the action or the pixels. Each fixture shows one widget
 * and lets the tests act on it through the helpers of WidgetTest. For parameters the evidence is a
 * log in which brackets enclose a gesture and "v" stands for a written value, so "[]" is a gesture
 * that wrote nothing. Automate sets a value from the host's side and starts the log afresh, while
 * other calls let it grow.
 */
#include "SkinEngine/widgets/buttons/CGUIImageGroupBox.h"
#include "SkinEngine/widgets/buttons/DropDownLists.h"
#include "datamodel/Objects/texts/CEnumToText.h"
#include "tests/SkinEngine/widgets/WidgetTest.h"

namespace Vantor::DataModel::GUIWidgets {
namespace {

// Both points suit widgets of 20 x 20 pixels, the size of the buttons and the switch here. The
// second lies 10 pixels below the lower edge.
const C2DPoint kInside(10, 10);
const C2DPoint kOutside(10, 30);

class ParamButtonTest : public WidgetTest {
protected:
    ParamButtonTest() {
        FillCatalog(button.GetDrawer().GetCatalog(), 20, 100, 0);
        button.GetDrawer().SetImagesCount(5);
        button.GetDrawer().FitSizeToImages();
        Show(button);
    }

    // The button keeps a pointer to the parameter, so the parameter is declared first and
    // destroyed last. Its values run from 0 to 4 and its default is 1.
    CHostParam param{4, 1};
    CGUIImageParamButton button{&param};
};

TEST_F(ParamButtonTest, EachClickIsAStepAndTheFirstFollowsTheLastInALoop) {
    // From 2, the two clicks of the double click lead to 3 and then to 4, the last step.
    param.Automate(2);
    DoubleClick(kInside);
    EXPECT_EQ(param.GetValue(), 4);
    EXPECT_EQ(param.log, "[v][v]");
    button.SetLoop(false);
    Click(kInside);
    EXPECT_EQ(param.GetValue(), 4);
    button.SetLoop(true);
    Click(kInside);
    EXPECT_EQ(param.GetValue(), 0);
    Click(kInside, kShift);
    // With Shift a click moves by a tenth of the usual step of 1.
    EXPECT_NEAR(param.GetValue(), 0.1, 1e-9);
}

// A skin reads "pushed" when the look changes, and the parameter with it.
TEST_F(ParamButtonTest, TheLookChangesAfterTheParameterAndIsNotPushedOnceDisabled) {
    struct CSkin {
        void OnLookChanged() { param.log += state.IsPushed() ? 'P' : 'p'; }

        CHostParam& param;
        CPushableWidgetState& state;
        Core::TListener<CSkin> listener{this, &CSkin::OnLookChanged};
    } skin{param, button.GetState()};
    // The pointer is over the button and a first click is done before the skin starts to listen,
    // so the log holds just the changes of the second click.
    Move(kInside);
    Click(kInside);
    param.Automate(0);
    skin.listener.ListenTo(&skin.state.GetValueChangedEvent());
    Click(kInside);
    // At the release the value is written and the gesture closed before the look changes back.
    // Disabling goes the other way round: the look lets go inside the gesture.
    EXPECT_EQ(std::exchange(param.log, ""), "[Pv]p");
    Press(kInside);
    button.SetEnabled(false);
    EXPECT_EQ(param.log, "[Pp]");
}

// Below the button lie the next frames of its strip.
TEST_F(ParamButtonTest, OnlyAReleaseOverTheButtonSteps) {
    Drag(kInside, kOutside);
    EXPECT_EQ(param.log, "[]");
    Press(kInside);
    Move(kOutside);
    EXPECT_FALSE(button.GetState().IsPushed());
    Move(kInside);
    EXPECT_EQ(PixelAt(kInside), 4u);
    Release(kInside);
    // The drag gives the first empty pair. Leaving with the mouse held closes the second gesture,
    // and coming back opens a third, in which the release steps.
    EXPECT_EQ(param.log, "[][][v]");
}

TEST_F(ParamButtonTest, KeysStepAtTheirReleaseAndOnlyASmallDResets) {
    Move(kInside);
    param.Automate(2);
    KeyDown(kReturn);
    // A second key down without a key up, as from a held key, neither steps nor opens another
    // gesture.
    KeyDown(kReturn);
    EXPECT_EQ(param.GetValue(), 2);
    KeyUp(kReturn);
    Type("D");
    EXPECT_EQ(param.GetValue(), 3);
    Type("d");
    EXPECT_EQ(param.log, "[v][v]");
    param.Automate(3);
    Click(kInside, kOption);
    EXPECT_EQ(param.GetValue(), 1);
    EXPECT_EQ(param.log, "[v]");
}

TEST_F(ParamButtonTest, AKeyThatTheMouseOrTheFocusLeftNeitherStepsNorPushesAgain) {
    Move(kInside);
    KeyDown(kReturn);
    Move(kOutside);
    // A key press ends for good when the pointer leaves. A mouse press, in contrast, is taken up
    // again when the pointer returns.
    KeyUp(kReturn);
    Move(kInside);
    EXPECT_EQ(param.log, "[]");
    KeyDown(kReturn);
    button.SetFocus(false);
    button.SetFocus(true);
    KeyUp(kReturn);
    EXPECT_EQ(param.log, "[][]");
}

TEST_F(ParamButtonTest, DisabledItTakesNoPressAndForgetsTheOneItHad) {
    Press(kInside);
    button.SetEnabled(false);
    button.SetEnabled(true);
    Release(kInside);
    button.SetEnabled(false);
    Type(kReturn);
    EXPECT_EQ(param.log, "[]");
}

TEST_F(ParamButtonTest, WithoutStepsAClickChangesNothing) {
    for (const int steps : {-1, 1}) {
        button.GetControl().SetStepsCount(steps);
        param.Automate(2);
        Click(kInside);
        // A click still opens and closes a gesture, but with -1 steps or a single one there is no
        // other value to go to.
        EXPECT_EQ(param.log, "[]");
    }
}

class ToggleSwitchTest : public WidgetTest {
protected:
    ToggleSwitchTest() {
        toggle->SetSize({20, 20});
        Show(*toggle);
    }

    // Both parameters must outlive the switch, which writes to the connected one when it is
    // destroyed while held.
    CHostParam param{8};
    CHostParam other;
    std::unique_ptr<CGUIInvisibleParamToggleSwitch> toggle =
        std::make_unique<CGUIInvisibleParamToggleSwitch>(&param);
};

TEST_F(ToggleSwitchTest, IsAtTheTopOnlyWhileItIsHeld) {
    Press(kInside);
    EXPECT_EQ(param.GetValue(), 8);
    EXPECT_TRUE(toggle->GetState().IsPushed());
    Move(kOutside);
    EXPECT_EQ(param.GetValue(), 0);
    Move(kInside);
    EXPECT_EQ(param.GetValue(), 8);
    Release(kInside);
    EXPECT_EQ(param.GetValue(), 0);
    DoubleClick(kInside);
    EXPECT_EQ(param.log, "[v][v][v][v]");
}

TEST_F(ToggleSwitchTest, LetsGoOfAParameterThatItLeaves) {
    Move(kInside);
    KeyDown(kReturn);
    toggle->GetControl().Connect(other);
    // Connecting elsewhere first returns the old parameter to its bottom, which would otherwise
    // stay at 8 with nobody to release it.
    EXPECT_EQ(param.GetValue(), 0);
    // No key up came in between, yet this counts as a new press because the change of parameter
    // ended the former one.
    KeyDown(kReturn);
    EXPECT_EQ(other.GetValue(), 1);
    toggle.reset();
    EXPECT_EQ(other.GetValue(), 0);
}

class ActionButtonTest : public WidgetTest, private Core::ICommand {
protected:
    ActionButtonTest() {
        FillCatalog(button->GetDrawer().GetCatalog(), 20, 20, 0);
        button->GetDrawer().FitSizeToImages();
        Show(*button);
    }

    void Execute() override {
        ++runs;
        // The capture must be checked before the button may be destroyed in the next line. That
        // happens inside the button's own call, so the button must not touch its members once the
        // command returns.
        EXPECT_TRUE(button->GetControl().IsCaptured());
        if (destroysButton) button.reset();
    }

    int runs = 0;
    bool destroysButton = false;
    Objects::CAction action{this, false};
    std::unique_ptr<CGUIImageActionButton> button =
        std::make_unique<CGUIImageActionButton>(&action);
};

TEST_F(ActionButtonTest, RunsOnceForEachCompletedClick) {
    Drag(kInside, kOutside);
    EXPECT_EQ(runs, 0);
    DoubleClick(kInside);
    EXPECT_EQ(runs, 2);
    Type(kReturn);
    Type(kUp);
    // The double click gives two runs and Return the third. The up arrow adds none.
    EXPECT_EQ(runs, 3);
    EXPECT_FALSE(button->GetControl().IsCaptured());
}

TEST_F(ActionButtonTest, CanRunAtThePressAndThenNotByKey) {
    button->GetUserControl().SetExecuteOnMouseDown(true);
    Press(kInside);
    EXPECT_EQ(runs, 1);
    Release(kInside);
    Type(kReturn);
    // Once the action runs at the press, neither the release nor Return runs it again.
    EXPECT_EQ(runs, 1);
    DoubleClick(kInside);
    EXPECT_EQ(runs, 3);
    EXPECT_FALSE(button->GetState().IsPushed());
}

TEST_F(ActionButtonTest, FollowsItsActionAndKeepsNoPressForLater) {
    Press(kInside);
    action.SetEnabled(false);
    EXPECT_EQ(PixelAt(kInside), 0u);
    Release(kInside);
    Type(kReturn);
    action.SetEnabled(true);
    EXPECT_EQ(PixelAt(kInside), 3u);
    // The release and the whole Return stroke came while the action was disabled. A lone key up
    // after that must not complete a press that was never accepted.
    KeyUp(kReturn);
    EXPECT_EQ(runs, 0);
}

TEST_F(ActionButtonTest, MayBeDestroyedByItsAction) {
    button->GetUserControl().SetExecuteOnMouseDown(true);
    Click(kInside);
    destroysButton = true;
    // The action runs at the press, so the button is gone when the release arrives. The click is
    // sent to the content, where the point is kInside moved by the margin.
    GUI::User::Click(content, {kMargin + 10, kMargin + 10});
    EXPECT_EQ(button, nullptr);
}

class MenuButtonTest : public WidgetTest {
protected:
    MenuButtonTest() {
        param.GetInfo().SetValueToText(new Objects::CEnumToText("Sine;Triangle;Saw"), true);
        button.SetSize({20, 20});
        Show(button);
    }

    CHostParam param{2, 1, Objects::kInteger};
    CGUIInvisibleParamDropDownList button{&param};
};

TEST_F(MenuButtonTest, OffersEachValueByName) {
    for (const bool isReversed : {false, true}) {
        button.GetControl().SetReverse(isReversed);
        param.Automate(0);
        // The answer has to be ready before the click that opens the menu. Choosing by name gives
        // 2 in either order of the entries, and the empty answer below leaves an empty gesture.
        platform::testing::AnswerNextMenu({"Saw "});
        Click(kInside);
        EXPECT_EQ(param.GetValue(), 2);
        platform::testing::AnswerNextMenu({});
        Type(kReturn);
        EXPECT_EQ(param.log, "[v][]");
    }
}

TEST_F(MenuButtonTest, ResetsWithoutAMenu) {
    RightClick(kInside);
    EXPECT_EQ(param.log, "[v]");
    param.Automate(0);
    // A capital D resets here, whereas the stepping button ignores it.
    Type("D");
    EXPECT_EQ(param.log, "[v]");
}

TEST_F(MenuButtonTest, AListOfOneEntryWritesItsStart) {
    button.GetControl().SetStepsCount(1);
    param.Automate(2);
    platform::testing::AnswerNextMenu({"Sine "});
    Click(kInside);
    // With one step the list has just the first name, and choosing it writes the start of the
    // range, 0.
    EXPECT_EQ(param.GetValue(), 0);
}

TEST_F(MenuButtonTest, HasNoMenuForNoStepsOrForMillions) {
    param.GetInfo().SetType(Objects::kFloat);
    for (const int steps : {-1, 2'000'000'000}) {
        button.GetControl().SetStepsCount(steps);
        Click(kInside);
        // Not even a gesture is opened, unlike a dismissed menu, which logs "[]".
        EXPECT_EQ(param.log, "");
    }
}

class GroupBoxTest : public WidgetTest {
protected:
    GroupBoxTest() { Show(box); }

    void SetPart(int part, int width, int height) {
        // The colour is opaque and its lowest digits are the part's number, so that GetRows can
        // print each pixel as one digit.
        box.GetDrawer().SetImage(part, *Graphics::MakePicture(width, height, 0xFF000000 + part),
                                 nullptr);
    }
    std::string GetRows() {
        std::string rows;
        for (int y = 0; y < box.GetSize().GetHeight(); ++y, rows += ' ')
            for (int x = 0; x < box.GetSize().GetWidth(); ++x)
                rows += PixelAt({x, y}) == kBackground ? '.' : char('0' + PixelAt({x, y}));
        return rows;
    }

    CGUIImageGroupBox box;
};

TEST_F(GroupBoxTest, EdgesAndCentreFillWhatTheCornersLeave) {
    // Parts are numbered row by row. The left column is 2 pixels wide and the bottom row 2 high,
    // the others 1. In a box of 6 x 5 that leaves 3 x 2 pixels for the centre.
    for (int part = 0; part < CImageGroupBoxGraphics::kPartsCount; ++part)
        SetPart(part, part % 3 == 0 ? 2 : 1, part < 6 ? 1 : 2);
    for (const auto mode : {Graphics::EImageDrawMode::Tile, Graphics::EImageDrawMode::Stretch}) {
        box.GetDrawer().SetEdgeDrawMode(mode);
        box.SetSize({6, 5});
        EXPECT_EQ(GetRows(), "001112 334445 334445 667778 667778 ");
        box.SetSize({2, 3});
        // The corners need 3 pixels of width and have 2, so the left ones are cut to 1 and the
        // right ones stay whole. Nothing remains for edges and centre.
        EXPECT_EQ(GetRows(), "02 68 68 ");
    }
    EXPECT_FALSE(box.IsTransparent());
    Move({1, 1});
    EXPECT_FALSE(box.IsMouseOver());
}

TEST_F(GroupBoxTest, IsOpaqueWithACentreAloneButNotWithPartsMissing) {
    EXPECT_TRUE(box.IsTransparent());
    SetPart(CImageGroupBoxGraphics::kCenter, 1, 1);
    box.SetSize({3, 2});
    EXPECT_EQ(GetRows(), "444 444 ");
    EXPECT_FALSE(box.IsTransparent());
    SetPart(CImageGroupBoxGraphics::kTop, 1, 1);
    // A centre alone covers the whole box, but beside a top edge the missing corners and edges
    // leave gaps.
    EXPECT_TRUE(box.IsTransparent());
}

} // namespace
} // namespace Vantor::DataModel::GUIWidgets
