/*
 * Builds single controls from XML, works them with a simulated mouse, and checks parameter values
 * and pixels. Show loads the elements beside two parameters, a starting at 20 and b without a
 * default, and Press, Drag and Click act on the result. Pictures are written first, in plain
 * colours with small numbers, so that one pixel tells which picture or frame was drawn. The
 * expected values follow from pixel distances, so sizes, margins and ranges in the XML belong to
 * the arithmetic and cannot be changed alone.
 */
#include "tests/SkinEngine/ui/SkinTest.h"

#include <AppKit/NSEvent.h>

// Knobs, sliders, meters, buttons, pads and images, from their attributes to the user's hand.
namespace Vantor::AppEngine {
namespace {

using Core::C2DPoint;
using Core::C2DSize;
using User::MouseButton;

class ControlElementsTest : public SkinTest {
protected:
    /// A skin of these elements beside two parameters from 0 to 100, "a" and "b".
    void Show(const std::string& elements, std::vector<std::string> requests = {}) {
        // Both parameters are requested for every skin, so tests can read them without asking.
        requests.insert(requests.end(), {"a", "b"});
        // A failed ASSERT leaves only this function, and the calling test goes on.
        ASSERT_TRUE(LoadBody(R"(<PARAM id="a" max="100" default="20"/><PARAM id="b" max="100"/>)" +
                                 elements,
                             requests));
        // The mouse is moved well away, so a control does not start out in its hover look.
        User::Move(skin, {300, 200});
    }

    /// Eleven frames of 20 x 20, whose green tells the frame.
    void WriteStrip(const std::string& name, uint32_t color, bool isVertical = true) {
        // The frame number goes into the green byte. Frame 2 of a strip with colour 0x100000 is
        // drawn as 0x100200.
        WritePicture(name, isVertical ? 20 : 220, isVertical ? 220 : 20,
                     [=](int x, int y) { return color | (isVertical ? y : x) / 20 << 8; });
    }

    void Press(C2DPoint point, NSUInteger keys = 0) {
        // The wait keeps successive presses more than half a second apart, so they arrive as
        // single clicks.
        platform::testing::TurnFor(0.6);
        User::Move(skin, point);
        User::Press(skin, point, MouseButton::Left, keys);
    }
    void Drag(C2DPoint from, C2DPoint to, NSUInteger keys = 0) {
        Press(from, keys);
        // A click is a drag without a distance, and it sends no move between press and release.
        if (to != from) User::Move(skin, to, keys);
        User::Release(skin, to, MouseButton::Left, keys);
    }
    void Click(C2DPoint point, NSUInteger keys = 0) { Drag(point, point, keys); }
    uint32_t PixelAt(C2DPoint point) { return User::PixelAt(skin, point); }
};

TEST_F(ControlElementsTest, AKnobTakesItsAttributes) {
    WriteStrip("k.png", 0x100000, false);
    Show(R"(<IMAGE_PARAM_KNOB id="k" param_id="a" image="k.png" images_count="11"
            image_orientation="horizontal" orientation="horizontal" pixel_range="100"
            positions_count="101" fine_ratio="2" reset_modifier_key="ctrl"/>)",
         {"k.pushed"});
    EXPECT_EQ(skin.GetSize(), C2DSize(20, 20));
    // The value 20 of 100 falls on frame 2 of the eleven, numbered from 0.
    EXPECT_EQ(PixelAt({5, 5}), 0x100200u);
    Press({5, 5});
    EXPECT_EQ(Value("k.pushed"), 1);
    EXPECT_TRUE(skin.GetSkinUI().IsCaptured());
    // The first 33 pixels of a range of 100 add 33 to the starting 20. The next 10 are moved with
    // Shift and count half because of fine_ratio, which adds 5 and gives 58. The nearest frame is
    // 6.
    User::Move(skin, {38, 5});
    User::Move(skin, {48, 5}, NSShiftKeyMask);
    User::Release(skin, {48, 5});
    EXPECT_NEAR(Value("a"), 58, 1e-9);
    EXPECT_EQ(PixelAt({5, 5}), 0x100600u);
    EXPECT_EQ(Value("k.pushed"), 0);
    // The pushed state can be read but not written, so asking for it as a writable parameter
    // throws.
    EXPECT_THROW(Param("k.pushed"), std::runtime_error);
    Click({5, 5}, NSControlKeyMask);
    EXPECT_EQ(Value("a"), 20);
}

TEST_F(ControlElementsTest, TheOptionsOfAnAxisShapeThePositionThatIsExposed) {
    const struct {
        const char* options;
        // What a sits at after the exposed position is set to 0.25. Reversing gives 75 and
        // squaring 6.25, while "Square" with a capital is not recognised and changes nothing. Four
        // positions lie at thirds, the nearest being 1/3. Zoom 2 at offset 1 shows the upper half,
        // so 0.5 + 0.25/2 = 0.625. In the last case the two positions are the ends of the visible
        // quarter, 0.75 and 1, and 0.25 snaps to the lower.
        double valueAtAQuarter;
    } cases[] = {{"", 25},
                 {R"(reverse="true")", 75},
                 {R"(response_curve="square")", 6.25},
                 {R"(response_curve="Square")", 25},
                 {R"(positions_count="4")", 100.0 / 3},
                 {R"(zoom="2" offset="1")", 62.5},
                 {R"(positions_count="2" zoom="4" enable_positions_zoom="true" offset="1")", 75}};
    for (const auto& [options, value] : cases) {
        Show(std::string(R"(<INVISIBLE_PARAM_BUTTON id="w" param_id="a" )") + options + "/>",
             {"w.value"});
        // A capture on the exposed position must pass through to the parameter behind it and end
        // with it.
        Param("w.value").BeginCapture();
        EXPECT_TRUE(Param("a").IsCaptured());
        Param("w.value").SetValue(0.25);
        Param("w.value").EndCapture();
        EXPECT_FALSE(Param("a").IsCaptured());
        EXPECT_NEAR(Value("a"), value, 1e-9) << options;
    }
}

TEST_F(ControlElementsTest, ALookWithoutAPictureShowsThePlainOneAndAnAttributeWinsOverAFile) {
    WritePicture("b.png", 20, 20, 0x000001);
    WritePicture("b_hover.png", 20, 20, 0x000002);
    WritePicture("b_pushed.png", 20, 20, 0x000003);
    WritePicture("other.png", 20, 30, 0x000004);
    // The hover picture is found by its file name, while image_pushed names another file and wins
    // over b_pushed.png. The control is as large as its largest picture, here 30 high because of
    // other.png.
    Show(
        R"(<IMAGE_PARAM_TOGGLE_SWITCH id="s" param_id="b" image="b.png" image_pushed="other.png"/>)",
        {"s.enabled"});
    EXPECT_EQ(skin.GetSize(), C2DSize(20, 30));
    EXPECT_EQ(PixelAt({5, 5}), 1u);
    Press({5, 5});
    EXPECT_EQ(PixelAt({5, 5}), 4u);
    EXPECT_EQ(Value("b"), 100);
    User::Release(skin, {5, 5});
    // The mouse is still over the switch after the release, so the hover look shows. Disabled has
    // no picture of its own and falls back to the plain one.
    EXPECT_EQ(PixelAt({5, 5}), 2u);
    Param("s.enabled").SetValue(0);
    EXPECT_EQ(PixelAt({5, 5}), 1u);
}

TEST_F(ControlElementsTest, TheMouseFollowsTheAlphaOfAPictureUnlessThatHasAMouseMask) {
    // Each call loads a new skin, so b starts afresh and a click that is taken moves the button of
    // two positions to 100.
    const auto takesMouse = [&](const char* file, C2DPoint point) {
        Show(std::string(R"(<IMAGE_PARAM_BUTTON param_id="b" images_count="1" positions_count="2"
                            image=")") +
             file + "\"/>");
        Click(point);
        return Value("b") == 100;
    };
    const auto leftHalf = [](int x, int) { return x < 10 ? 0xFF808080 : 0; };
    WritePicture("alpha.png", 20, 20, leftHalf, true);
    EXPECT_TRUE(takesMouse("alpha.png", {5, 5}));
    EXPECT_FALSE(takesMouse("alpha.png", {15, 5}));

    WritePicture("masked.png", 20, 20, leftHalf, true);
    // The mask is the opposite of the picture's alpha, so only the mask can explain which half
    // takes the mouse.
    WritePicture("masked_mouse_mask.png", 20, 20, [](int x, int) { return x < 10 ? 0 : 0xFFFFFF; });
    EXPECT_FALSE(takesMouse("masked.png", {5, 5}));
    EXPECT_TRUE(takesMouse("masked.png", {15, 5}));

    WritePicture("cut.png", 20, 20, 0x808080);
    // A file ending in _mask, unlike a mouse mask, also cuts the picture itself: its black half is
    // neither drawn nor clickable.
    WritePicture("cut_mask.png", 20, 20, [](int x, int) { return x < 10 ? 0xFFFFFF : 0; });
    EXPECT_TRUE(takesMouse("cut.png", {5, 5}));
    EXPECT_FALSE(takesMouse("cut.png", {15, 5}));
    EXPECT_EQ(PixelAt({5, 5}), 0x808080u);
    EXPECT_EQ(PixelAt({15, 5}), 0u);
}

TEST_F(ControlElementsTest, ASliderAndTheMetersAreAsLargeAsTheirPicturesUnlessTold) {
    WritePicture("bar.png", 110, 6, 0x000001);
    WritePicture("bar_selected.png", 110, 6, 0x000002);
    WritePicture("thumb.png", 11, 10, 0x000003);
    const std::string bar = R"( param_id="a" image="bar.png" thumb_image="thumb.png"
        orientation="horizontal" margin_before="5" margin_after="5" )";
    Show("<IMAGE_PARAM_SLIDER" + bar + R"(thumb_v_center="2" pixel_range="50"/>)");
    // The width comes from the bar and the height from the thumb, the taller of the two. Margins
    // of 5 leave a travel of 100 pixels, so a value of 20 puts the middle of the thumb at 25.
    EXPECT_EQ(skin.GetSize(), C2DSize(110, 10));
    EXPECT_EQ(PixelAt({10, 0}), 2u);
    EXPECT_EQ(PixelAt({25, 9}), 3u);
    // Pressing at 55 jumps to 50. The 5 pixels that follow count against the pixel_range of 50,
    // not the travel of 100, and so add 10.
    Drag({55, 3}, {60, 3});
    EXPECT_NEAR(Value("a"), 60, 1e-9);

    Show("<IMAGE_PARAM_LINEAR_METER" + bar + R"(width="60"/>)");
    EXPECT_EQ(skin.GetSize(), C2DSize(60, 10));
    // A width of 60 leaves a travel of 50, so 20 percent lies at 5+10=15.
    EXPECT_EQ(PixelAt({15, 0}), 3u);
    EXPECT_EQ(PixelAt({30, 4}), 1u);

    WriteStrip("m.png", 0x100000);
    Show(
        R"(<IMAGE_PARAM_METER id="m" param_id="a" image="m.png" images_count="11" reverse="true"/>)",
        {"m.value"});
    // Reversed, 0.2 is shown as 0.8, which is frame 8.
    EXPECT_EQ(PixelAt({5, 5}), 0x100800u);
    EXPECT_NEAR(Value("m.value"), 0.8, 1e-9);
}

TEST_F(ControlElementsTest, AButtonLoopsUntilTheSkinSaysOtherwise) {
    // The value "no" does not switch looping off, so two clicks lead through 100 back to 0. Once
    // the exposed loop is 0, the second click stays at 100.
    Show(R"(<INVISIBLE_PARAM_BUTTON id="w" param_id="b" positions_count="2" loop="no" width="20"
            height="20"/>)",
         {"w.loop"});
    Click({5, 5});
    Click({5, 5});
    EXPECT_EQ(Value("b"), 0);
    Param("w.loop").SetValue(0);
    Click({5, 5});
    Click({5, 5});
    EXPECT_EQ(Value("b"), 100);
}

TEST_F(ControlElementsTest, AMenuButtonFormatsItsEntries) {
    // Three positions over 0 to 100 give the entries 0, 50 and 100, and the middle one reads "at
    // 50".
    Show(R"(<INVISIBLE_PARAM_MENU_BUTTON param_id="a" positions_count="3" value_format="%.0f"
            content="at {value}" width="20" height="20"/>)");
    platform::testing::AnswerNextMenu({"at 50"});
    Click({5, 5});
    EXPECT_EQ(Value("a"), 50);
}

TEST_F(ControlElementsTest, AnActionButtonPrefersActionToActionId) {
    Show(
        R"(<ACTION id="ask" type="DisplayMessageBox" button0="No" button1="Yes" result_param_id="b"/>
            <INVISIBLE_ACTION_BUTTON action="ask" action_id="nothing" execute_on_mouse_down="true"
                                     width="20" height="20"/>)");
    platform::testing::AnswerNextAlert("Yes");
    Press({5, 5});
    EXPECT_EQ(Value("b"), 1);
    EXPECT_FALSE(skin.GetSkinUI().IsCaptured());
}

TEST_F(ControlElementsTest, PadsReadEachAxisUnderItsPrefix) {
    Show(R"(<XYZ_PARAM_SCRATCH_PAD id="p" x_param_id="a" y_param_id="b" x_pixel_range="100"
            y_reverse="true" width="50" height="50"/>)",
         {"p.y_pixel_range"});
    EXPECT_EQ(Value("p.y_pixel_range"), 40);
    Param("p.y_pixel_range").SetValue(200);
    // The x axis moves 10 of 100 pixels and adds 10 to 20. The y axis moves 20 of 200, the range
    // set just before, and being reversed it rises on the way down.
    Drag({5, 5}, {15, 25});
    EXPECT_NEAR(Value("a"), 30, 1e-9);
    EXPECT_NEAR(Value("b"), 10, 1e-9);

    WritePicture("thumb.png", 20, 20, 0x000003);
    // Margins of 10 leave a travel of 100 pixels, so a at 20 puts the thumb at x = 30 and the
    // unbound y axis rests at 110. While x is disabled the drag changes nothing; afterwards ten
    // pixels add 10.
    Show(
        R"(<XYZ_IMAGE_PARAM_JOYSTICK id="j" x_param_id="a" x_enabled="false" thumb_image="thumb.png"
            h_margin="10" v_margin="10" width="120" height="120"/>)",
        {"j.x_enabled"});
    Drag({30, 110}, {40, 90});
    EXPECT_EQ(Value("a"), 20);
    Param("j.x_enabled").SetValue(1);
    Drag({30, 110}, {40, 90});
    EXPECT_NEAR(Value("a"), 30, 1e-9);
    EXPECT_EQ(PixelAt({40, 119}), 3u); // y has no parameter

    Show(R"(<XY_ZOOM_SELECT_PAD y_zoom_param_id="b" color="#102030" width="100" height="100"/>)");
    // The selection runs from row 10 to row 34 inclusive, 25 rows of 100, which makes a zoom of 4.
    Press({10, 10});
    User::Move(skin, {19, 34});
    EXPECT_EQ(PixelAt({19, 34}), 0x102030u);
    User::Release(skin, {19, 34});
    EXPECT_EQ(Value("b"), 4);
}

TEST_F(ControlElementsTest, APadWithoutAnyParameterIsWarnedOf) {
    // A pad with no axis bound still loads, and the warning lists the axes that its kind has. One
    // bound axis is enough to silence it.
    const std::pair<std::string, std::string> cases[] = {{"XY_PARAM_PAD", "x or y"},
                                                         {"XYZ_PARAM_SCRATCH_PAD", "x, y or z"},
                                                         {"XYZ_IMAGE_PARAM_JOYSTICK", "x, y or z"}};
    for (const auto& [tag, axes] : cases) {
        Show("<" + tag + "/>");
        const std::string file = folder / "skin.xml";
        EXPECT_EQ(GetMessages(), file + ", not connected to any parameter (" + axes + ")\n");
        Show("<" + tag + R"( y_param_id="a"/>)");
        EXPECT_EQ(GetMessages(), "");
    }
}

TEST_F(ControlElementsTest, AnImageIsDrawnOnceTiledOrStretched) {
    WritePicture("i.png", 10, 10, [](int x, int) { return x < 5 ? 1 : 2; });
    // The left half of the picture is 1 and the right half 2. Drawn once it ends before x = 12.
    // Tiled, 12 and 38 fall on columns 2 and 8; stretched four times, on columns 3 and 9.
    const struct {
        const char* attributes;
        C2DSize size;
        uint32_t at12, at38;
    } cases[] = {{R"(width="40")", {40, 10}, 0, 0},
                 {R"(width="40" repeat="true" height="4")", {40, 4}, 1, 2},
                 {R"(width="40" stretch="true")", {40, 10}, 1, 2}};
    for (const auto& [attributes, size, at12, at38] : cases) {
        Show(std::string(R"(<IMAGE image="i.png" )") + attributes + "/>");
        EXPECT_EQ(skin.GetSize(), size) << attributes;
        EXPECT_EQ(PixelAt({12, 2}), at12) << attributes;
        EXPECT_EQ(PixelAt({38, 2}), at38) << attributes;
    }
}

TEST_F(ControlElementsTest, AGroupBoxGrowsAroundWhatIsInside) {
    WritePicture("f_top_left.png", 3, 3, 1);
    WritePicture("f_top.png", 3, 3, 2);
    WritePicture("f_bottom_right.png", 3, 3, 3);
    Show(R"(<IMAGE_GROUP_BOX image="f.png" margin="5"><CELL width="20" height="10"/>
            </IMAGE_GROUP_BOX>)");
    // The cell of 20 x 10 grows by the margin of 5 on each side. There is no top right picture, so
    // the top edge runs on to the corner.
    EXPECT_EQ(skin.GetSize(), C2DSize(30, 20));
    EXPECT_EQ(PixelAt({2, 2}), 1u);
    EXPECT_EQ(PixelAt({29, 2}), 2u);
    EXPECT_EQ(PixelAt({15, 10}), 0u);
    EXPECT_EQ(PixelAt({27, 17}), 3u);
}

TEST_F(ControlElementsTest, NoNumberInAnAttributeOverflows) {
    WritePicture("p.png", 20, 20, 1);
    for (const char* tag : {"IMAGE_PARAM_KNOB", "IMAGE_PARAM_SLIDER", "IMAGE_PARAM_METER",
                            "IMAGE_PARAM_LINEAR_METER", "IMAGE_PARAM_BUTTON",
                            "XYZ_IMAGE_PARAM_JOYSTICK", "XY_ZOOM_SELECT_PAD", "IMAGE_GROUP_BOX"}) {
        // Zero and both ends of a 32-bit integer are given to all the listed attributes at once,
        // where sums and divisions are most likely to go wrong.
        for (const char* number : {"0", "2147483647", "-2147483648"}) {
            std::string element = std::string("<") + tag + R"( param_id="a" x_param_id="a"
                image="p.png" thumb_image="p.png" height="20")";
            for (const char* name :
                 {"images_count", "margin_before", "margin_after", "h_center", "thumb_v_center",
                  "h_margin", "pixel_range", "fine_ratio", "zoom", "x_zoom", "x_offset", "width"})
                element.append(" ").append(name).append("=\"").append(number).append("\"");
            // The cell of fixed size keeps the drag inside the skin whatever width the element
            // asks for.
            Show(R"(<CELL width="40" height="40" internal_h_align="left">)" + element +
                 "/></CELL>");
            // Shift brings fine_ratio into the calculation.
            Drag({10, 15}, {15, 18}, NSShiftKeyMask);
            // A value that is not a number would fail this too, since its comparisons are false.
            EXPECT_TRUE(Value("a") >= 0 && Value("a") <= 100) << element;
        }
    }
}

} // namespace
} // namespace Vantor::AppEngine
