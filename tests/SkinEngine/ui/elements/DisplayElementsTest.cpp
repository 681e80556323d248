#include "foundation/Serialization/CMemDataObject.h"
#include "graphics/GUI/CResourcesManager.h"
#include "graphics/images/CPixelAllowance.h"
#include "platform/system/ManualClock.h"
#include "tests/SkinEngine/ui/SkinTest.h"

// The elements of texts, graphs and 3D scenes.
namespace Vantor::AppEngine {
namespace {

using Core::C2DPoint;
using Core::C2DSize;

constexpr uint32_t kBlack = 0x000000;
constexpr uint32_t kRed = 0xFF0000;
constexpr uint32_t kGreen = 0x00FF00;
constexpr uint32_t kBlue = 0x0000FF;

class DisplayElementsTest : public SkinTest {
protected:
    /// In red, behind a model with one object of each kind.
    testing::AssertionResult Show(const std::string& elements,
                                  const std::vector<std::string>& requests = {}) {
        return Load(R"(<SKIN text_color="#FF0000">
                         <PARAM id="p" max="1000"/> <STRING id="s" default="some words"/>
                         <CURVE id="c" formula="p / 1000"/> <CURVE id="line" formula="x"/>
                         <SURFACE id="f" formula="x"/>)" +
                        elements + "</SKIN>",
                    requests);
    }

    uint32_t PixelAt(const C2DPoint& point) { return User::PixelAt(skin, point); }
    /// Those in which one channel alone shines: letters are smoothed.
    int CountPixels(uint32_t channel) {
        int count = 0;
        for (int y = 0; y < skin.GetSize().GetHeight(); ++y)
            for (int x = 0; x < skin.GetSize().GetWidth(); ++x) {
                const uint32_t pixel = PixelAt({x, y});
                count += pixel != kBlack && (pixel & ~channel) == 0;
            }
        return count;
    }
};

TEST_F(DisplayElementsTest, TextsAreAsLargeAsWhatTheyShow) {
    ASSERT_TRUE(Show(R"(<TEXT value="some words" string_id=""/>)"));
    const C2DSize size = skin.GetSize();
    EXPECT_GT(CountPixels(kRed), 50);
    for (const char* text : {R"(<TEXT string_id="s" value="x"/>)", R"(<TEXT_FIELD string_id="s"/>)",
                             R"(<PARAM_TEXT param_id="p" content="some words"/>)",
                             R"(<PARAM_TEXT_CONTROL param_id="p" content="some words"/>)"}) {
        ASSERT_TRUE(Show(text));
        EXPECT_EQ(skin.GetSize(), size) << text;
    }

    ASSERT_TRUE(Show(R"(<TEXT string_id="s" height="40"/>)"));
    EXPECT_EQ(skin.GetSize(), C2DSize(size.GetWidth(), 40));
    ASSERT_TRUE(Show(R"(<PARAM_TEXT param_id="p" width="30"/>)"));
    Param("p").SetValue(1000);
    EXPECT_EQ(skin.GetSize(), C2DSize(30, size.GetHeight()));
}

TEST_F(DisplayElementsTest, TextsAreMeasuredOnceLinksAndStateHaveSpoken) {
    ASSERT_TRUE(Show(R"(<TEXT value="some words"/>)"));
    const C2DSize size = skin.GetSize();
    for (const std::string tag : {"TEXT", "TEXT_FIELD", "TEXT system_widget='true'"}) {
        ASSERT_TRUE(
            Show("<STRING id='t'/><STRING_LINK from='s' to='t'/><" + tag + " string_id='t'/>"));
        EXPECT_EQ(skin.GetSize(), size) << tag;
    }

    // An item that a state brings gets its text after it has been built.
    const std::string notes = R"(<COLLECTION id="n" persistent="true">
        <STRING id="$item_id$.t" persistent="true"/><TEXT string_id="$item_id$.t"/></COLLECTION>)";
    ASSERT_TRUE(Show(notes, {"n.count"}));
    Param("n.count").SetValue(1);
    Get<Objects::ICaptureString>("n[0].t").SetValue("some words");
    Serialization::CMemDataObject state;
    skin.Serialize(state);
    ASSERT_TRUE(Show(notes, {"n.count"}));
    EXPECT_EQ(skin.GetSize(), size);
    Param("n.count").SetValue(0);
    skin.DeSerialize(state);
    EXPECT_EQ(skin.GetSize(), size);

    Get<Objects::ICaptureString>("n[0].t").SetValue("more than some words");
    skin.Serialize(state);
    skin.DeSerialize(state);
    EXPECT_EQ(skin.GetSize(), size);
}

TEST_F(DisplayElementsTest, ATextControlIsDraggedInTheColourOfTheMouse) {
    ASSERT_TRUE(Show(R"(<PARAM_TEXT_CONTROL param_id="p" width="60" height="24" pixel_range="100"
                                     orientation="horizontal" text_color_hover="#00FF00"/>)"));
    EXPECT_GT(CountPixels(kRed), 0);
    User::Move(skin, {5, 5});
    User::Press(skin, {5, 5});
    User::Move(skin, {30, 5});
    EXPECT_GT(CountPixels(kGreen), 0);
    EXPECT_TRUE(skin.GetSkinUI().IsCaptured());
    User::Release(skin, {30, 5});
    EXPECT_DOUBLE_EQ(Value("p"), 250);
}

TEST_F(DisplayElementsTest, EditBoxesWriteWhenTheEditingEndsUnlessToldOtherwise) {
    ASSERT_TRUE(Show(R"(<PARAM_TEXT_EDIT_BOX id="box" param_id="p" background_color="#0000FF"/>)",
                     {"box.focus"}));
    EXPECT_EQ(skin.GetSize(), C2DSize(100, 20));
    EXPECT_EQ(PixelAt({90, 10}), kBlue);
    Param("box.focus").SetValue(1);
    User::Type(skin, "7");
    EXPECT_EQ(Value("p"), 0);
    EXPECT_TRUE(skin.GetSkinUI().IsCaptured());
    User::Type(skin, "\r");
    EXPECT_EQ(Value("p"), 7);

    ASSERT_TRUE(
        Show(R"(<TEXT_EDIT_BOX id="box" string_id="s" change_on_type="true"/>)", {"box.focus"}));
    Param("box.focus").SetValue(1);
    User::Type(skin, "x");
    EXPECT_STREQ(Get<Objects::ICaptureString>("s").GetValue(), "x");
}

TEST_F(DisplayElementsTest, AGridHasTheLinesOfTheAxesThatItIsGiven) {
    ASSERT_TRUE(Show(R"(<GRID y_param_info_id="p.info" y_positions_count="3" y_subdiv_count="1"
                              color="#00FF00" width="41" height="41"/>)"));
    EXPECT_EQ(GetMessages(), "");
    EXPECT_EQ(PixelAt({0, 40}), kRed);
    EXPECT_EQ(PixelAt({0, 20}), kGreen);
    EXPECT_EQ(PixelAt({0, 10}), kGreen);
    EXPECT_EQ(PixelAt({0, 5}), kBlack);

    ASSERT_TRUE(Show("<GRID/>"));
    EXPECT_EQ(GetMessages(), (folder / "skin.xml").string() +
                                 ", not connected to any parameter information (x or y)\n");
}

TEST_F(DisplayElementsTest, GraphsFollowTheirObjectsAndTheirProperties) {
    ASSERT_TRUE(Show(R"(<CURVE_GRAPH id="g" curve_id="c" width="50" height="11"/>)",
                     {"g.anti_alias", "g.x_zoom", "g.x_extra_pixels"}));
    EXPECT_EQ(Value("g.anti_alias"), 1);
    Param("g.anti_alias").SetValue(0);
    EXPECT_EQ(PixelAt({20, 10}), kRed);
    Param("p").SetValue(500);
    EXPECT_EQ(PixelAt({20, 5}), kRed);
    Param("g.x_zoom").SetValue(3);
    EXPECT_EQ(Value("g.x_extra_pixels"), 100);

    ASSERT_TRUE(Show(R"(<XY_CURVES_GRAPH id="g" x_curve_id="line" y_curve_id="c" anti_alias="false"
                            y_curve.y_reverse="true" positions_count="2" width="21" height="11"/>)",
                     {"g.graph_style", "g.positions_count"}));
    EXPECT_EQ(PixelAt({20, 0}), kRed);
    Param("g.positions_count").SetValue(3);
    EXPECT_EQ(CountPixels(kRed), 3);
    Param("g.graph_style").SetValue(1);
    EXPECT_EQ(CountPixels(kRed), 21);
}

TEST_F(DisplayElementsTest, RulersAreAsHighAsTheirLabelsAndKeepTheirMargins) {
    ASSERT_TRUE(Show(R"(<TEXT value="0"/>)"));
    const int height = skin.GetSize().GetHeight();
    const std::string labels = R"( content="|" width="60" text_h_align="center"/>)";
    const auto hasLabelAt = [&](int x) {
        return PixelAt({x - 1, height / 2}) + PixelAt({x, height / 2}) != kBlack;
    };
    ASSERT_TRUE(Show(R"(<RULER param_info_id="p.info" positions_count="2" margin="10")" + labels));
    EXPECT_EQ(skin.GetSize(), C2DSize(60, height));
    EXPECT_TRUE(hasLabelAt(10));
    ASSERT_TRUE(Show(R"(<CURVE_XSCALE curve_id="c" x_positions_count="2" margin="10" h_margin="20"
                                      height=")" +
                     std::to_string(height) + '"' + labels));
    EXPECT_FALSE(hasLabelAt(10));
    EXPECT_TRUE(hasLabelAt(20));
}

TEST_F(DisplayElementsTest, ColourMapsRunFromTheLowColourToTheHigh) {
    const std::string rest = R"( low_color="#0000FF" high_color="#FF0000" orientation="vertical"
                                 width="21" height="21"/>)";
    for (const char* start :
         {R"(<COLOR_SCALE param_info_id="p.info")", R"(<SURFACE_COLORMAP_2DPLOT surface_id="f")"}) {
        ASSERT_TRUE(Show(start + rest));
        EXPECT_EQ(PixelAt({5, 20}), kBlue) << start;
        EXPECT_GE(PixelAt({5, 0}), 0xFE0000u) << start;
    }

    platform::CManualClock clock;
    const auto wait = [&] {
        clock.AdvanceMilliseconds(100);
        platform::testing::TurnFor(0.1);
    };
    ASSERT_TRUE(Show(R"(<CURVE_OVER_TIME_COLOR_MAP id="map" curve_id="c" z_reverse="true"
                                                   duration_ms="100" paused="true")" +
                         rest,
                     {"map.paused"}));
    wait();
    EXPECT_EQ(PixelAt({5, 20}), kBlack);
    Param("map.paused").SetValue(0);
    wait();
    EXPECT_EQ(PixelAt({5, 20}), kRed);
}

TEST_F(DisplayElementsTest, AViewShowsItsObjectsAndKeepsItsViewpoint) {
    const std::string scene = R"(
        <VIEW_3D id="view" persistent_viewpoint="true" transform.ry="10" width="80" height="80">
          <XY_CURVES_3D id="outer" x_curve_id="c" y_curve_id="c" x_position="-0.5" y_position="-0.5">
            <COLOR_SURFACE_3D surface_id="f" low_color="#00FF00" high_color="#00FF00"
                              x_positions_count="2" y_positions_count="2"/>
          </XY_CURVES_3D>
        </VIEW_3D>)";
    ASSERT_TRUE(Show(scene, {"outer.visible", "view.version"}));
    EXPECT_EQ(PixelAt({35, 28}), kGreen);
    EXPECT_STRNE(Get<Objects::IConstCaptureString>("view.version").GetValue(), "");
    Param("outer.visible").SetValue(0);
    EXPECT_EQ(PixelAt({35, 28}), kBlack);

    EXPECT_NEAR(Value("view.transform.ry"), 10, 1e-4);
    Param("view.transform.tz").SetValue(-5);
    ASSERT_TRUE(Show(scene));
    EXPECT_EQ(Value("view.transform.tz"), -5);
    User::Click(skin, {40, 40}, User::MouseButton::Right);
    EXPECT_EQ(Value("view.transform.tz"), -2);
}

TEST_F(DisplayElementsTest, TheObjectsOfAnItemLeaveTheSceneWithIt) {
    ASSERT_TRUE(Show(R"(
        <VIEW_3D width="80" height="80"><COLLECTION id="items" count="1">
          <COLOR_SURFACE_3D surface_id="f" low_color="#00FF00" high_color="#00FF00"
              x_position="-0.5" y_position="-0.5" x_positions_count="2" y_positions_count="2"/>
        </COLLECTION></VIEW_3D>)",
                     {"items.count"}));
    EXPECT_EQ(PixelAt({35, 28}), kGreen);
    Param("items.count").SetValue(0);
    platform::testing::TurnFor(0.2);
    EXPECT_EQ(PixelAt({35, 28}), kBlack);
    Param("items.count").SetValue(1);
    EXPECT_EQ(PixelAt({35, 28}), kGreen);
}

TEST_F(DisplayElementsTest, WhatGetsNoRoomForItsPixelsIsNotDrawn) {
    using Graphics::CPixelAllowance;
    WritePicture("red.png", 2, 2, kRed);
    for (
        const std::string element : {
            R"(<IMAGE image="red.png" stretch="true" $/>)",
            R"(<CURVE_GRAPH curve_id="line" buffered="true" $/>)",
            R"(<SURFACE_COLORMAP_2DPLOT surface_id="f" low_color="#FF0000" high_color="#FF0000" $/>)",
            R"(<VIEW_3D $><COLOR_SURFACE_3D surface_id="f" low_color="#FF0000" high_color="#FF0000"
                   x_positions_count="2" y_positions_count="2"/></VIEW_3D>)",
        }) {
        SCOPED_TRACE(element);
        const auto show = [&] {
            const std::size_t at = element.find('$');
            EXPECT_TRUE(Show(std::string(element).replace(at, 1, "width='40' height='40'")));
            const int count = CountPixels(kRed);
            skin.DestroyNative();
            return count;
        };
        EXPECT_GT(show(), 0);
        CPixelAllowance allButTheWindow;
        ASSERT_TRUE(allButTheWindow.Resize(CPixelAllowance::GetBytesLeft() - 40 * 60 * 4));
        EXPECT_EQ(show(), 0);
    }
}

TEST_F(DisplayElementsTest, ThePicturesOfAGreedySkinMakeRoomForTheNext) {
    using Graphics::CPixelAllowance;
    WritePicture("green.png", 100, 100, kGreen);
    WritePicture("red.png", 30, 30, kRed);
    ASSERT_TRUE(Show(R"(<IMAGE image="green.png"/>)"));
    CPixelAllowance rest;
    ASSERT_TRUE(rest.Resize(CPixelAllowance::GetBytesLeft()));
    ASSERT_TRUE(Show(R"(<IMAGE image="red.png"/>)"));
    EXPECT_EQ(CountPixels(kRed), 30 * 30);
}

TEST_F(DisplayElementsTest, ASkinThatIsClosedGivesAllItsPixelsBack) {
    using Graphics::CPixelAllowance;
    WritePicture("red.png", 30, 30, kRed);
    const auto getBytesLeft = [] {
        GUI::CResourcesManager::GetInstance().Purge(false);
        return CPixelAllowance::GetBytesLeft();
    };
    for (const std::string isLight : {"true", "false"}) {
        const std::size_t before = getBytesLeft();
        ASSERT_TRUE(Load("<SKIN background_image='red.png' stretch='true' width='40' height='40' "
                         "light_mode='" +
                         isLight + "'/>"));
        EXPECT_EQ(PixelAt({35, 35}), kRed);
        skin.DestroyNative();
        EXPECT_EQ(getBytesLeft(), before) << isLight;
    }
}

TEST_F(DisplayElementsTest, WhatCannotBeBuiltIsReported) {
    const std::pair<const char*, std::string> cases[] = {
        {"<LOAD_FONT/>", "Cannot load font. \"file\" attribute missing."},
        {R"(<LOAD_FONT file="a.ttf"/>)", "Could not load font " + (folder / "a.ttf").string()},
        {R"(<PARAM_TEXT param_id="p" value_format="%s"/>)", "'%s': invalid value format"},
        {R"(<CURVE_GRAPH curve_id="p"/>)", "(wrong object type)"},
        {R"(<VIEW_3D/><COLOR_SURFACE_3D surface_id="f"/>)",
         "Cannot create 3D Object outside of a 3D Viewer"},
        {R"(<VIEW_3D><VIEW_3D/><COLOR_SURFACE_3D surface_id="f"/></VIEW_3D>)",
         "Cannot instantiate a 3D viewer within another"}};
    for (const auto& [elements, message] : cases) {
        EXPECT_FALSE(Show(elements)) << elements;
        EXPECT_NE(GetMessages().find(message), std::string::npos) << GetMessages();
    }
    EXPECT_EQ(GetMessages().find("outside"), std::string::npos) << "the outer scene stays open";
}

} // namespace
} // namespace Vantor::AppEngine
