/*
 * Checks knobs, sliders and meters by feeding them input and reading back the parameter, its log
 * and the pixels drawn. The pictures are made in code so that a pixel's colour tells which image,
 * frame and state was painted. The fixtures bind a widget to a parameter and show it; the tests
 * then move the parameter with Automate, or the widget with mouse, wheel and keys, and compare the
 * other side. Expected logs count on Automate to start the log afresh, so it comes before the
 * input that is judged.
 */
#include "SkinEngine/widgets/knobs/CGUIImageParamKnob.h"
#include "SkinEngine/widgets/knobs/CSkinLinearParamSlider.h"
#include "SkinEngine/widgets/knobs/Meters.h"
#include "platform/appkit/views/NSApplication.h"
#include "tests/SkinEngine/widgets/WidgetTest.h"
#include "tests/graphics/CRedrawCounter.h"

namespace Vantor::DataModel::GUIWidgets {
namespace {

using Core::C2DSize;

// Frames of 20 x 20 whose green tells the frame and whose blue the state.
template <class Drawer>
void LoadStrips(Drawer& drawer, int frames, bool isVertical = true) {
    drawer.SetImagesCount(frames);
    drawer.SetImageOrientation(isVertical);
    // A count of 0 still gets a picture one frame long, so that there is something to draw.
    const int length = 20 * std::max(frames, 1);
    for (int state = 0; state < drawer.GetCatalog().GetCount(); ++state) {
        const auto strip = Graphics::MakePicture(
            isVertical ? 20 : length, isVertical ? length : 20,
            [&](int x, int y) { return 0xFF000000 | (isVertical ? y : x) / 20 << 8 | state; });
        drawer.GetCatalog().SetImage(state, *strip, nullptr);
    }
    drawer.FitSizeToImages();
}

class KnobTest : public WidgetTest {
protected:
    KnobTest() {
        // With 61 frames over the values 0 to 60, one frame, one step and one pixel of dragging
        // are each worth exactly 1, which keeps the expected numbers below simple.
        LoadStrips(knob.GetDrawer(), 61);
        Show(knob);
    }

    int GetFrame() { return PixelAt({5, 5}) >> 8; }
    int GetLook() { return PixelAt({5, 5}) & 0xFF; }

    // Declared before the knob, which is built on its address and has to be destroyed first.
    CHostParam param{60, 12};
    CGUIImageParamKnob knob{&param};
};

TEST_F(KnobTest, ShowsTheNearestFrameInBothOrientationsOfTheStrip) {
    for (const bool isVertical : {true, false}) {
        LoadStrips(knob.GetDrawer(), 64, isVertical);
        EXPECT_EQ(knob.GetSize(), C2DSize(20, 20));
        // The frame is the share of 63 rounded to the nearest: 0.49 gives 30.87 and so 31, and 0.5
        // gives 31.5 and so 32.
        for (const auto& [share, frame] : {std::pair{0.0, 0}, {0.49, 31}, {0.5, 32}, {1.0, 63}}) {
            param.Automate(60 * share);
            EXPECT_EQ(GetFrame(), frame) << share;
        }
    }
}

TEST_F(KnobTest, ShowsEachOfItsFiveLooks) {
    EXPECT_EQ(GetLook(), 1);
    Move({10, 10});
    EXPECT_EQ(GetLook(), 3);
    Press({10, 10});
    // The pointer has left the knob, yet the pressed look stays for as long as the button is held.
    Move({100, 10});
    EXPECT_EQ(GetLook(), 4);
    Release({100, 10});
    // After the release the knob does not fall back to look 1, with which it began: the press
    // leaves a state behind.
    EXPECT_EQ(GetLook(), 2);
    knob.SetEnabled(false);
    EXPECT_EQ(GetLook(), 0);
}

TEST_F(KnobTest, ADragRemembersTravelBeyondTheEnd) {
    Press({10, 10});
    // The value follows the whole distance from the press, limited to 0 to 60. After 120 up it
    // stays at 60 on the way back to 90 and falls to 30 only at 30, so the pointer and the value
    // stay together.
    for (const auto& [up, value] : {std::pair{30, 30}, {120, 60}, {90, 60}, {30, 30}, {-5, 0}}) {
        Move({40, 10 - up});
        EXPECT_DOUBLE_EQ(param.GetValue(), value) << up;
    }
    Release({40, 15});

    knob.SetOrientation(true);
    knob.SetPixelRange(120);
    // Sideways only the 30 to the right count and the 50 upwards do not: 30 / 120 of 60 is 15.
    Drag({10, 10}, {40, -40});
    EXPECT_DOUBLE_EQ(param.GetValue(), 15);
    // A range of 0 makes a drag without effect, so the value stays at 15.
    knob.SetPixelRange(0);
    Drag({10, 10}, {40, -40});
    EXPECT_DOUBLE_EQ(param.GetValue(), 15);
}

TEST_F(KnobTest, ShiftSlowsADragFromWhereItStands) {
    Press({10, 10});
    Move({10, -10});
    // The first 20 pixels gave 20, and these ten count a tenth each, which makes 21. Letting go of
    // Shift goes on from there, so five more pixels give 26 without a jump.
    Move({10, -20}, kShift);
    EXPECT_NEAR(param.GetValue(), 21, 1e-9);
    Move({10, -25});
    EXPECT_NEAR(param.GetValue(), 26, 1e-9);
    Release({10, -25});
    EXPECT_EQ(param.log, "[v]");
}

TEST_F(KnobTest, ResetsInOneGesture) {
    const auto expectReset = [&](auto act) {
        param.Automate(40);
        act();
        EXPECT_EQ(param.GetValue(), 12);
        EXPECT_EQ(param.log, "[v]");
    };
    // The move after the press adds nothing: a press that resets does not start a drag.
    expectReset([&] { Drag({10, 10}, {10, -10}, kOption); });
    expectReset([&] { RightClick({10, 10}); });
    expectReset([&] { Type("D", kShift); });
    knob.GetMouseControl().SetResetModifierKeys(GUI::EModifierKey::Control);
    expectReset([&] { Click({10, 10}, kControl); });
    // Option no longer resets once Control has taken its place, so this is a plain drag of ten
    // pixels, from 12 to 22.
    Drag({10, 10}, {10, 0}, kOption);
    EXPECT_DOUBLE_EQ(param.GetValue(), 22);
}

TEST_F(KnobTest, KeysAndWheelMoveByStepsOrByPixels) {
    Move({10, 10});
    const struct {
        const char* key;
        NSUInteger modifiers;
        double change;
    } cases[] = {{kUp, 0, 1},     {kRight, 0, 1},     {kDown, 0, -1}, {kLeft, kShift, -0.1},
                 {kPageUp, 0, 5}, {kPageDown, 0, -5}, {"+", 0, 1},    {"-", 0, -1}};
    // With 61 steps a key moves by 60 / 60 = 1. With -1 there are no steps and a key moves by one
    // pixel of a range of 60, which is 1 as well, so one table serves both.
    for (const int steps : {61, -1}) {
        knob.GetControl().SetStepsCount(steps);
        for (const auto& [key, modifiers, change] : cases) {
            param.Automate(30);
            Type(key, modifiers);
            EXPECT_NEAR(param.GetValue(), 30 + change, 1e-9) << steps << key;
        }
        param.Automate(30);
        Scroll({10, 10}, 3);
        Scroll({10, 10}, -1, kShift);
        // Three notches add 3 and one back with Shift takes off a tenth: 30 + 3 - 0.1. The two
        // scrolls are two gestures.
        EXPECT_NEAR(param.GetValue(), 32.9, 1e-9) << steps;
        EXPECT_EQ(param.log, "[v][v]");
    }

    // Reversing turns the arrow keys around but not "+", which still raises the value.
    knob.GetControl().SetReverse(true);
    param.Automate(30);
    Type("+");
    EXPECT_NEAR(param.GetValue(), 31, 1e-9);
    Type(kUp);
    EXPECT_NEAR(param.GetValue(), 30, 1e-9);
}

TEST_F(KnobTest, AWheelThatMovesNothingIsNoEditAndDoesNotRoundTheValue) {
    // The value lies between two steps on purpose, so that a rounding to 30 or 31 would show.
    param.Automate(30.3);
    Move({10, 10});
    Scroll({10, 10}, 0.4);
    EXPECT_EQ(param.GetValue(), 30.3);
    EXPECT_EQ(param.log, "");
}

// A single frame leaves no second position to step to, so neither the key nor the wheel changes
// the value.
TEST_F(KnobTest, WithoutFramesItHasOneAndNoStep) {
    LoadStrips(knob.GetDrawer(), 0);
    param.Automate(30);
    Move({10, 10});
    Type(kUp);
    Scroll({10, 10}, 1);
    EXPECT_EQ(GetFrame(), 0);
    EXPECT_EQ(param.GetValue(), 30);
}

TEST_F(KnobTest, TakesNoKeyAndNoWheelOnceItIsDisabled) {
    // The pointer is put over the knob first, so that the wheel would reach it if it were enabled.
    Move({10, 10});
    knob.SetEnabled(false);
    Type(kUp);
    Type("d");
    Scroll({10, 10}, 1);
    EXPECT_EQ(param.log, "");
}

TEST_F(KnobTest, OpensOneDialogAroundThePointerOrItsMiddle) {
    const auto getDialogs = [&] {
        std::vector<NSWindow*> windows = NSApplication::sharedApplication()->Windows();
        // Leaves out the test's own window and windows that are no longer visible, which may still
        // be listed.
        std::erase_if(windows, [&](NSWindow* w) { return w == GetNSWindow() || !w->isVisible(); });
        return windows;
    };
    DoubleClick({12, 7});
    ASSERT_EQ(getDialogs().size(), 1u);
    const NSPoint atPointer = getDialogs()[0]->frame().origin;

    // Closes the first dialog, so that the second count of one is about the new dialog alone.
    window.BringToFront();
    Click({10, 10});
    Type("e");
    ASSERT_EQ(getDialogs().size(), 1u);
    EXPECT_EQ(atPointer.x - getDialogs()[0]->frame().origin.x, 12 - 10);
    // Screen coordinates grow upwards: the double click at 7 lies above the middle at 10, so its
    // dialog is 3 higher.
    EXPECT_EQ(atPointer.y - getDialogs()[0]->frame().origin.y, 10 - 7);
}

TEST_F(KnobTest, AChangeRepaintsTheKnobAloneAndOnlyForANewFrame) {
    Graphics::CRedrawCounter redraws;
    pane.GetInvalidatedRectEvent().Connect(&redraws);
    param.Automate(20);
    // 20.2 still rounds to frame 20, so only the first change repaints.
    param.Automate(20.2);
    // The counter is a local and the pane belongs to the fixture, so they are separated before the
    // test ends.
    pane.GetInvalidatedRectEvent().DisconnectAll(&redraws);
    EXPECT_EQ(redraws.count, 1);
    EXPECT_EQ(redraws.last, Core::C2DRectangle(kMargin, kMargin, 20, 20));
}

// The part is told by the red channel and the state by the lowest bits: kTrack + 1 is the track in
// state 1.
constexpr uint32_t kTrack = 0x100000;
constexpr uint32_t kFilled = 0x200000;
constexpr uint32_t kThumb = 0x300000;

// An empty thumb size loads no thumb images and leaves a bar alone. The size is fitted last, when
// margins and images are known.
void LoadBar(CBarAndThumbGraphics& drawer, C2DSize bar, C2DSize thumb, int margins) {
    drawer.GetBar().SetMarginBefore(margins);
    drawer.GetBar().SetMarginAfter(margins);
    FillCatalog(drawer.GetBar().GetTrackImages(), bar.GetWidth(), bar.GetHeight(), kTrack);
    FillCatalog(drawer.GetBar().GetFilledImages(), bar.GetWidth(), bar.GetHeight(), kFilled);
    if (thumb != C2DSize())
        FillCatalog(drawer.GetThumb().GetCatalog(), thumb.GetWidth(), thumb.GetHeight(), kThumb);
    drawer.FitSizeToImages();
}

class SliderTest : public WidgetTest {
protected:
    SliderTest() { Show(slider); }

    void Load(bool isHorizontal, C2DSize bar, C2DSize thumb, int margins) {
        slider.SetOrientation(isHorizontal);
        LoadBar(drawer, bar, thumb, margins);
    }

    CHostParam param{1, 0.125};
    CSkinLinearParamSlider slider{&param};
    // Refers into the slider and so has to be declared after it.
    CBarAndThumbGraphics& drawer = slider.GetDrawer();
};

// The fill ends at the margin plus the position's share of the travel: 0.25 gives 2 + 2 = 4, and
// 0.97 gives 9.76, drawn as 10. At 0 and 1 the margins count too, so the bar is wholly empty or
// full. Reversing keeps the border and swaps the two sides.
TEST_F(SliderTest, TheBarIsFilledUpToThePosition) {
    const struct {
        double position;
        bool isReversed;
        const char* fromStart; // a margin of 2, a travel of 8, a margin of 2
    } cases[] = {{0, false, "............"},    {0.25, false, "####........"},
                 {0.97, false, "##########.."}, {1, false, "############"},
                 {0, true, "############"},     {0.25, true, "....########"},
                 {1, true, "............"}};
    for (const bool isHorizontal : {true, false}) {
        Load(isHorizontal, isHorizontal ? C2DSize(12, 3) : C2DSize(3, 12), {}, 2);
        for (const auto& [position, isReversed, fromStart] : cases) {
            slider.GetControl().SetReverse(isReversed);
            slider.GetControl().SetPosition(position);
            std::string seen;
            for (int i = 0; i < 12; ++i) {
                // An upright bar starts at the bottom, so its pixels are read upwards.
                const uint32_t pixel = PixelAt(isHorizontal ? C2DPoint(i, 1) : C2DPoint(1, 11 - i));
                seen += pixel == kFilled + 1 ? '#' : pixel == kTrack + 1 ? '.' : '?';
            }
            EXPECT_EQ(seen, fromStart) << isHorizontal << ' ' << position;
        }
    }
}

TEST_F(SliderTest, TheThumbStaysInsideAndLeavesNoTrace) {
    Load(true, {200, 21}, {21, 31}, 0);
    // The thumb's middle starts on the first pixel of the bar, so the bar is moved in by 10, half
    // the thumb. At the far end the thumb begins at 199, and 199 + 21 = 220 is the full width.
    EXPECT_EQ(slider.GetSize(), C2DSize(220, 31));
    EXPECT_EQ(drawer.GetBarOrigin(), C2DPoint(10, 5));
    EXPECT_TRUE(drawer.IsTransparent());
    EXPECT_EQ(PixelAt({0, 0}), kThumb + 1);
    param.Automate(1);
    EXPECT_EQ(drawer.GetThumbOrigin(), C2DPoint(199, 0));
    EXPECT_EQ(PixelAt({0, 0}), kBackground);
    EXPECT_EQ(PixelAt({219, 30}), kThumb + 1);

    // Upright, with reference points off the middle and different margins.
    drawer.SetBarReferencePoint({2, -1});
    drawer.SetThumbReferencePoint({7, 9});
    Load(false, {10, 100}, {12, 14}, 3);
    drawer.GetBar().SetMarginAfter(5);
    drawer.FitSizeToImages();
    // Across, the thumb's 7 meets the bar's 2, so the bar begins at 5 and ends at 15. The value is
    // still 1, so the thumb is at the top: its point 9 lies 5 below the start of the bar, the
    // margin after.
    EXPECT_EQ(slider.GetSize(), C2DSize(15, 105));
    EXPECT_EQ(drawer.GetBarOrigin(), C2DPoint(5, 4));
    EXPECT_EQ(drawer.GetThumbOrigin(), C2DPoint(0, 0));
    param.Automate(0);
    // The thumb ends at 91 + 14 = 105, the very bottom, with its reference point on the last pixel
    // before the margin of 3.
    EXPECT_EQ(drawer.GetThumbOrigin(), C2DPoint(0, 91));
}

TEST_F(SliderTest, APressOnTheTrackJumpsAndOneOnTheThumbDoesNot) {
    Load(true, {110, 10}, {31, 10}, 5);
    ASSERT_EQ(drawer.GetBarOrigin(), C2DPoint(10, 0));
    // The bar begins at 10 and its margin takes 5 more, which leaves 65 - 15 = 50 of a travel of
    // 100.
    Press({65, 5});
    EXPECT_DOUBLE_EQ(param.GetValue(), 0.5);
    Move({75, 5});
    Release({75, 5});
    EXPECT_DOUBLE_EQ(param.GetValue(), 0.6);
    EXPECT_EQ(param.log, "[v]");

    // At 0.6 the thumb's middle is at 75 and the thumb reaches to 90, so 85 is on it. The press
    // does not jump, and 25 pixels add 0.25.
    Drag({85, 5}, {110, 5});
    EXPECT_DOUBLE_EQ(param.GetValue(), 0.85);
    Click({20, 5}, kOption);
    EXPECT_DOUBLE_EQ(param.GetValue(), 0.125);

    Load(false, {10, 110}, {10, 11}, 5);
    // Upright the value is counted from the bottom: (110 - 5 - 30) / 100 = 0.75.
    Click({5, 30});
    EXPECT_DOUBLE_EQ(param.GetValue(), 0.75);
}

TEST_F(SliderTest, ThePixelRangeFollowsTheTrack) {
    Load(true, {100, 10}, {}, 0);
    Move({5, 5});
    Type(kUp);
    EXPECT_DOUBLE_EQ(param.GetValue(), 0.01);
    slider.SetPixelRange(10);
    // A new size sets the range to the new track length of 50 and replaces the 10 just given, so
    // the next key adds 1 / 50: 0.01 + 0.02 = 0.03.
    slider.SetSize({50, 10});
    Type(kUp);
    EXPECT_DOUBLE_EQ(param.GetValue(), 0.03);
}

TEST_F(SliderTest, MarginsLongerThanTheTrackLeaveNoTravel) {
    // Twice 80 is longer than the bar, and twice the largest int does not even fit an int. In both
    // cases the press and the drag have to leave the value at 0.
    for (const int margins : {80, std::numeric_limits<int>::max()}) {
        Load(true, {100, 10}, {}, margins);
        param.Automate(0);
        Drag({50, 5}, {20, 5});
        EXPECT_EQ(param.GetValue(), 0);
        // Only the part is compared, since the state in the low bits depends on what the mouse has
        // just done.
        EXPECT_EQ(PixelAt({99, 5}) & 0xFF0000, kTrack);
    }
}

using MetersTest = WidgetTest;

TEST_F(MetersTest, FollowTheirParameterAndKnowTwoLooksAndNoMouse) {
    CHostParam param;
    CGUIImageParamMeter meter(&param);
    LoadStrips(meter.GetDrawer(), 10);
    Show(meter);
    param.Automate(0.55);
    Move({5, 5});
    EXPECT_FALSE(meter.IsMouseOver());
    // 0.55 of 9 is 4.95, so frame 5 is shown, in state 1 although the pointer is over the meter.
    EXPECT_EQ(PixelAt({5, 5}), 0x0501u);
    meter.SetEnabled(false);
    EXPECT_EQ(PixelAt({5, 5}), 0x0500u);

    CGUIImageParamLinearMeter linear(&param);
    LoadBar(linear.GetDrawer(), {20, 100}, {}, 0);
    Show(linear);
    // 55 of the 100 pixels are filled from the bottom, so the border lies between rows 44 and 45.
    EXPECT_EQ(PixelAt({5, 44}), kTrack + 1);
    EXPECT_EQ(PixelAt({5, 45}), kFilled + 1);
    linear.SetEnabled(false);
    EXPECT_EQ(PixelAt({5, 45}), kFilled);
}

} // namespace
} // namespace Vantor::DataModel::GUIWidgets
