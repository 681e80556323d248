#include "plugin/presets/CXMLPresetFile.h"

#include <gtest/gtest.h>

#include <string>

namespace Vantor::Audio::Plugin {
namespace {

TEST(CXMLPresetFile, IsNamedLikeItsFileAndBecomesCurrentBeforeItLoads) {
    class CLoader : public IPresetFileLoader {
    public:
        void SetCurrentPreset(int index) override { log += std::to_string(index) + ' '; }
        bool LoadPreset(const char* path) override {
            log += path;
            return false;
        }
        std::string log;
    } loader;

    CXMLPresetFile preset;
    EXPECT_STREQ("", preset.GetName());
    preset.Load();
    preset.SetInternals(&loader);
    preset.SetPath(3, "/p/My A.b.preset");
    CXMLPresetFile copy = preset;
    EXPECT_STREQ("My A.b", copy.GetName());
    copy.Load();
    EXPECT_EQ("3 /p/My A.b.preset", loader.log);
}

} // namespace
} // namespace Vantor::Audio::Plugin
