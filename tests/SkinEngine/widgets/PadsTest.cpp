/*
 * Tests the pads that control two or three parameters at once: a hover pad, a scratch pad, a
 * joystick and a zoom selector. Each fixture shows one pad through WidgetTest, sends it pointer
 * and key input in the pad's own pixels, and compares the parameter values with numbers worked out
 * from the pad's size. The logs of the parameters tell whether the changes came inside proper
 * gestures. Y grows upwards on these pads while pixels count downwards, so expected y values are
 * mirrored.
 */
#include "SkinEngine/widgets/pads/CGUIImageParamJoystick.h"
#include "SkinEngine/widgets/pads/CGUIXYZoomSelector.h"
#include "tests/SkinEngine/widgets/WidgetTest.h"

namespace Vantor::DataModel::GUIWidgets {
namespace {

class PadsTest : public WidgetTest {
protected:
    void ExpectValues(double forX, double forY, double forZ = 0) {
        EXPECT_NEAR(x.GetValue(), forX, 1e-9);
        EXPECT_NEAR(y.GetValue(), forY, 1e-9);
        EXPECT_NEAR(z.GetValue(), forZ, 1e-9);
    }

    // The second argument sets only the default; the values themselves start at 0. Three different
    // defaults make a reset that mixes up the axes visible.
    CHostParam x{1, 0.1}, y{1, 0.2}, z{1, 0.3};
};

TEST_F(PadsTest, TheCoordinatesPadFollowsAHoveringPointerWithoutAGesture) {
    CGUIParamMouseCoordinates pad(&x, &y);
    pad.SetSize({101, 51});
    Show(pad);
    Move({9, 9});
    Move({100, 50});
    ExpectValues(1, 0);
    // The last pixel stands for the maximum, so x is 25 / 100 = 0.25 and y is 1 - 10 / 50 = 0.8.
    Move({25, 10});
    ExpectValues(0.25, 0.8);
    Drag({25, 10}, {70, 40});
    ExpectValues(0.25, 0.8);
    EXPECT_EQ(x.log, "v");
}

class ScratchPadTest : public PadsTest {
protected:
    ScratchPadTest() {
        pad.SetSize({100, 100});
        Show(pad);
        Move({50, 50});
    }

    CParamScratchPad pad{&x, &y, &z};
};

TEST_F(ScratchPadTest, ADragMovesXAndYFromWhereTheyAre) {
    x.Automate(0.25);
    pad.SetXPixelRange(80);
    // 20 pixels of a range of 80 add 0.25 to the 0.25 that x starts from. With Shift a move counts
    // a tenth: 8 more pixels add 0.01, not 0.1.
    Press({50, 50});
    Move({70, 30});
    ExpectValues(0.5, 0.5);
    Move({78, 34}, kShift);
    ExpectValues(0.51, 0.49);
    Release({78, 34});
    EXPECT_EQ(x.log + y.log + z.log, "[v][v]");
}

TEST_F(ScratchPadTest, WheelAndKeysReachTheirAxes) {
    // Two lines add 0.05, and one line back with Shift takes off a tenth of a line's 0.025, which
    // leaves 0.0475.
    Scroll({50, 50}, 2);
    Scroll({50, 50}, -1, kShift);
    ExpectValues(0, 0, 0.0475);
    z.Automate(0);
    // Five steps lie 0.25 apart, so two "+" and one "-" leave z one step up.
    pad.GetZControl().SetStepsCount(5);
    for (const char* key : {kRight, kRight, kRight, kLeft, kPageUp, kDown, "+", "+", "-"})
        Type(key);
    ExpectValues(0.05, 0.1, 0.25);
    EXPECT_EQ(y.log, "[v][v]");
}

TEST_F(ScratchPadTest, APlusThatComesUpAsAnotherCharacterEndsWithShift) {
    HoldModifiers(kShift);
    KeyDown("+", kShift);
    // With Shift up the same key reports "=", so its release cannot be matched to the press by
    // character.
    HoldModifiers(0);
    KeyUp("=");
    EXPECT_EQ(z.log, "[v]");
}

TEST_F(ScratchPadTest, ResetsAllThreeAxes) {
    const std::function<void()> ways[] = {[&] {
                                              Drag({50, 50}, {60, 60}, kOption);
                                          },
                                          [&] {
                                              RightClick({50, 50});
                                          },
                                          [&] { Type("d"); }};
    for (const auto& reset : ways) {
        for (CHostParam* param : {&x, &y, &z})
            param->Automate(1);
        reset();
        ExpectValues(0.1, 0.2, 0.3);
    }
}

TEST_F(ScratchPadTest, OpensNoDialogWithoutAZ) {
    pad.SetZEditEnabled(false);
    DoubleClick({50, 50});
    Type("e");
    EXPECT_EQ(z.log, "");
    pad.SetZEditEnabled(true);
    Type("e");
    // The open dialog holds a gesture on z, hence a begin without an end.
    EXPECT_EQ(z.log, "[");
}

class JoystickTest : public PadsTest {
protected:
    JoystickTest() {
        FillCatalog(drawer.GetCatalog(), 20, 20, 0);
        // The margin is half the thumb, so its centre travels 100 - 2 * 10 = 80 pixels.
        drawer.SetHMargin(10);
        drawer.SetVMargin(10);
        joystick.SetSize({100, 100});
        Show(joystick);
    }

    CGUIImageParamJoystick joystick{&x, &y, &z};
    CImageJoystickGraphics& drawer = joystick.GetDrawer();
};

TEST_F(JoystickTest, TheThumbShowsThePositionsAndLeavesNoTrace) {
    EXPECT_EQ(PixelAt({0, 80}), 1u);
    x.Automate(0.5);
    y.Automate(1);
    EXPECT_EQ(PixelAt({0, 80}), kBackground);
    EXPECT_EQ(PixelAt({39, 0}), kBackground);
    // At x = 0.5 the thumb's left edge is 0.5 * 80 = 40, and at y = 1 it touches the top.
    EXPECT_EQ(PixelAt({40, 0}), 1u);
    EXPECT_EQ(PixelAt({59, 19}), 1u);
    EXPECT_EQ(PixelAt({59, 20}), kBackground);
}

TEST_F(JoystickTest, OnlyTheThumbIsGrabbedAndItFollowsThePointer) {
    Drag({50, 50}, {60, 40});
    EXPECT_EQ(x.log, "");
    Drag({5, 85}, {13, 69});
    ExpectValues(0.1, 0.2);
    // Travel shrinks to 40 pixels, so x = 0.1 puts the centre at 30 + 4 = 34, and 8 pixels now add
    // 0.2.
    drawer.SetHMargin(30);
    Drag({34, 74}, {42, 74});
    ExpectValues(0.3, 0.2);
}

TEST_F(JoystickTest, MarginsWiderThanThePadLeaveNoTravel) {
    // Margins of 120 on 100 pixels leave x nowhere to go, while y still moves by 8 / 80.
    drawer.SetHMargin(60);
    Drag({60, 90}, {40, 82});
    ExpectValues(0, 0.1);
}

class ZoomSelectorTest : public PadsTest {
protected:
    ZoomSelectorTest() {
        selector.SetSize({201, 101});
        Show(selector);
    }

    CHostParam xZoom{100, 1}, yZoom{100, 1}, xOffset, yOffset;
    CGUIXYZoomSelector selector{&x, &y, &xZoom, &yZoom, &xOffset, &yOffset};
};

TEST_F(ZoomSelectorTest, ShowsTheBandAndZoomsIntoIt) {
    Press({50, 10});
    Move({149, 34});
    EXPECT_EQ(PixelAt({50, 10}), 0xFFFFFFu);
    EXPECT_EQ(PixelAt({149, 34}), 0xFFFFFFu);
    EXPECT_EQ(PixelAt({148, 33}), kBackground);
    ExpectValues(0.745, 0.66);
    Release({149, 34});
    EXPECT_EQ(PixelAt({149, 34}), kBackground);
    // Both end pixels belong to the band: 100 of 201 pixels give a zoom of 2.01, and 25 of 101
    // give 4.04.
    EXPECT_DOUBLE_EQ(xZoom.GetValue(), 2.01);
    EXPECT_DOUBLE_EQ(xOffset.GetValue(), 0.5);
    EXPECT_DOUBLE_EQ(yZoom.GetValue(), 4.04);
    EXPECT_DOUBLE_EQ(yOffset.GetValue(), (4.04 * (1 - 0.225) - 0.5) / 3.04);
}

TEST_F(ZoomSelectorTest, AddsToTheViewThatShowsAndStopsAtTheEndOfTheRange) {
    // The view shows the upper half of x. The drag is cut off at pixel 200, so the band's 2.01
    // multiplies the 2 already there.
    selector.GetXAxis().pointer.SetZoom(2);
    selector.GetXAxis().pointer.SetOffset(1);
    Drag({101, 50}, {300, 50});
    EXPECT_DOUBLE_EQ(xZoom.GetValue(), 4.02);
    EXPECT_DOUBLE_EQ(xOffset.GetValue(), 1); // the band ends with the range
    EXPECT_DOUBLE_EQ(yZoom.GetValue(), 1);
    EXPECT_EQ(yOffset.log, "[]");
}

TEST_F(ZoomSelectorTest, ReturnsToTheWholeView) {
    for (const bool byRightClick : {true, false}) {
        Drag({50, 10}, {149, 34});
        // Forgets the drag's entries, so that the log below holds the reset alone.
        xOffset.log.clear();
        byRightClick ? RightClick({9, 9}) : Click({9, 9}, kOption);
        EXPECT_EQ(xZoom.GetValue() + yZoom.GetValue(), 2);
        EXPECT_EQ(xOffset.GetValue() + yOffset.GetValue(), 0);
        EXPECT_EQ(xOffset.log, "[v]");
    }
}

} // namespace
} // namespace Vantor::DataModel::GUIWidgets
