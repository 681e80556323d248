#include "plugin/settings/CAudioPluginDllFilePaths.h"

#include "dsp/CPackageInfo.h"
#include "plugin/settings/FolderPaths.h"
#include "tests/plugin/FilesTest.h"

namespace Vantor::Audio::Plugin {
namespace {

using CAudioPluginDllFilePathsTest = CFilesTest;

TEST_F(CAudioPluginDllFilePathsTest, LieBesideThePluginAndInTheUsersFolders) {
    const CPackageInfo package("Maker", "Family", "Mono");
    const CAudioPluginDllFilePaths paths(&package);

    const std::filesystem::path program = std::filesystem::canonical("/proc/self/exe");
    const std::string data = program.string() + " data";
    EXPECT_EQ(data, GetPluginDataFolderPath().GetString());
    EXPECT_EQ(data + "/Model/model.model", paths.GetModelFilePath());
    EXPECT_EQ(data + "/Skins/default.xml", paths.GetFactoryDefaultSkinPath());
    EXPECT_EQ(data + "/Presets", paths.GetFactoryPresetsFolderPath());
    EXPECT_FALSE(std::filesystem::exists(data));

    const auto preferences = home / ".config/Preferences/Maker" / program.filename();
    EXPECT_EQ(preferences, paths.GetPreferencesFolderPath());
    EXPECT_EQ(preferences / "global.pref", paths.GetGlobalPreferencesFilePath());
    EXPECT_TRUE(std::filesystem::is_directory(preferences));

    const auto user = home / "Documents/Maker/Family/Mono";
    EXPECT_EQ(user, paths.GetUserDataFolderPath());
    EXPECT_EQ(user / "Presets", paths.GetUserPresetsFolderPath());
    EXPECT_TRUE(std::filesystem::is_directory(user / "Presets"));
    EXPECT_TRUE(std::filesystem::is_directory(user / "Skins"));
}

TEST_F(CAudioPluginDllFilePathsTest, FindTheDataOfAPluginOfWhichOnlyTheFileIsLinked) {
    const auto installed = home / "installed/A 1.5.so";
    Write(installed, "");
    std::filesystem::create_directory(home / "installed/A 1.5 data");
    std::filesystem::create_symlink("installed/A 1.5.so", home / "A 1.5.so");
    std::filesystem::create_symlink("A 1.5.so", home / "B.so");
    for (const auto& plugin : {installed, home / "A 1.5.so", home / "B.so"})
        EXPECT_EQ(home / "installed/A 1.5 data", GetDataFolderPath(plugin).GetString());

    std::filesystem::create_directory(home / "B data");
    EXPECT_EQ(home / "B data", GetDataFolderPath(home / "B.so").GetString());
    EXPECT_EQ(home / "C data", GetDataFolderPath(home / "C.so").GetString());
}

TEST_F(CAudioPluginDllFilePathsTest, GetOnWithoutAPackageOrAHome) {
    const std::string program = std::filesystem::canonical("/proc/self/exe").filename();
    EXPECT_EQ(home / "Documents/Mireval Audio" / program / "Presets",
              std::filesystem::path(CAudioPluginDllFilePaths(nullptr).GetUserPresetsFolderPath()));

    const CPackageInfo nameless("", "", "Mono");
    const CAudioPluginDllFilePaths paths(&nameless);
    EXPECT_EQ(home / ".config/Preferences" / program, paths.GetPreferencesFolderPath());
    EXPECT_STREQ("", paths.GetUserPresetsFolderPath());

    setenv("HOME", "", true);
    const CAudioPluginDllFilePaths homeless(nullptr);
    EXPECT_STREQ("", homeless.GetGlobalPreferencesFilePath());
    EXPECT_STREQ("", homeless.GetUserPresetsFolderPath());
    EXPECT_FALSE(std::filesystem::exists("Mireval Audio")); // where the host was started
}

} // namespace
} // namespace Vantor::Audio::Plugin
