#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/elements/Elements.h"
#include "tests/SkinEngine/ui/SkinTest.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>

namespace Vantor::AppEngine {
namespace {

constexpr const char* kSkin = "SkinEngine/ui/every_element/skin.xml";

// The edges of smooth lines depend a little on where the origin of the surface lies.
bool LookAlike(uint32_t one, uint32_t other) {
    return std::ranges::all_of(std::array{0, 8, 16}, [=](int shift) {
        return std::abs(int(one >> shift & 0xFF) - int(other >> shift & 0xFF)) <= 16;
    });
}

class EveryElementTest : public SkinTest {
protected:
    using Picture = std::vector<uint32_t>;

    // With the environment variable SKIN_PICTURES, a folder, it also leaves the picture there.
    Picture LoadAndPaint(const std::string& lightMode) {
        skin.DestroyNative();
        skin.GetModelFactory().GetDefines().SetValue("light_mode", lightMode.c_str());
        const bool isLoaded = skin.LoadInWidget(&content, kSkin, true);
        EXPECT_EQ(GetMessages(), "");
        if (!isLoaded) return {};
        content.SetSize(skin.GetSize());
        Param("history.paused").SetValue(1); // or the picture would depend on the time
        platform::testing::Turn();

        Picture picture;
        NSWindow* const shown = User::WindowOf(skin);
        for (int y = 0; y < skin.GetSize().GetHeight(); ++y)
            for (int x = 0; x < skin.GetSize().GetWidth(); ++x)
                picture.push_back(platform::testing::PixelAt(shown, User::InWindow(skin, {x, y})));

        Param("history.paused").SetValue(0);
        platform::testing::TurnFor(0.5);
        if (const char* folder = std::getenv("SKIN_PICTURES"))
            WritePng(folder + ("/light_mode_" + lightMode + ".png"));
        return picture;
    }
};

TEST_F(EveryElementTest, TheSkinLeavesNoTagOut) {
    std::ifstream file(kSkin);
    const std::string text(std::istreambuf_iterator<char>(file), {});
    for (const CElementType& type : GetElementTypes()) {
        const std::string start = std::string("<") + type.tag;
        const bool isThere =
            text.find(start + ' ') != text.npos || text.find(start + '>') != text.npos;
        EXPECT_EQ(isThere, start != "<LOAD_FONT") << type.tag;
    }
}

TEST_F(EveryElementTest, LoadsWithoutAMessageAndLooksTheSameInBothModes) {
    const Picture light = LoadAndPaint("true");
    const Picture native = LoadAndPaint("false");
    ASSERT_FALSE(light.empty());
    ASSERT_EQ(light.size(), native.size());
    std::size_t different = 0;
    for (std::size_t i = 0; i < light.size(); ++i)
        different += !LookAlike(light[i], native[i]);
    EXPECT_EQ(different, 0u);
    EXPECT_LT(std::ranges::count(light, light[0]), std::ssize(light) * 2 / 3);
}

} // namespace
} // namespace Vantor::AppEngine
