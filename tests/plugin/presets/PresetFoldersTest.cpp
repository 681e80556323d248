#include "plugin/presets/PresetFolders.h"

#include "tests/plugin/FilesTest.h"

namespace Vantor::Audio::Plugin {
namespace {

class CLoader : public IPresetFileLoader {
public:
    void SetCurrentPreset(int index) override { log += std::to_string(index) + ' '; }
    bool LoadPreset(const char* path) override {
        log += std::filesystem::path(path).filename().string() + ' ';
        return true;
    }

    std::string log;
};

/// The tree on one line: each folder with its presets and its sub-folders in brackets.
std::string Show(Containers::IFolder<int>& folder, const CPresetFiles& presets) {
    std::string text = std::string(folder.GetName()) + "(";
    for (int i = 0; i < folder.GetItems().GetCount(); ++i)
        text += std::string(presets.GetItem(folder.GetItems().GetItem(i)).GetName()) + ' ';
    for (int i = 0; i < folder.GetSubFolders().GetCount(); ++i)
        text += Show(folder.GetSubFolders().GetItem(i), presets);
    return text + ")";
}

using ScanPresetFolderTest = CFilesTest;

TEST_F(ScanPresetFolderTest, ShowsTheFoldersAsTheyAre) {
    for (const char* name : {"b.preset", "a.c.preset", "text.txt", "x.PRESET", "Sub/in.preset",
                             "Sub/.preset", "Sub/Deep/deep.preset"})
        Write(home / name, "");
    std::filesystem::create_directory(home / "Empty.preset");

    CPresetFolder folder("User Presets");
    CPresetFiles presets;
    CLoader loader;
    for (int round = 0; round < 2; ++round) {
        ScanPresetFolder(home.c_str(), folder, presets, loader, 10);
        EXPECT_EQ("User Presets(a.c b x Empty.preset()Sub( in Deep(deep )))",
                  Show(folder, presets));
    }
    for (CXMLPresetFile& preset : presets.GetStorage())
        preset.Load();
    EXPECT_EQ("10 deep.preset 11 .preset 12 in.preset 13 a.c.preset 14 b.preset 15 x.PRESET ",
              loader.log);

    ScanPresetFolder((home / "none").c_str(), folder, presets, loader, 0);
    EXPECT_EQ("User Presets()", Show(folder, presets));
    EXPECT_EQ(0, presets.GetCount());
}

TEST_F(ScanPresetFolderTest, FollowsLinksButNotInCircles) {
    Write(home / "Presets/a.preset", "");
    Write(home / "Other/b.preset", "");
    std::filesystem::create_directory_symlink(home / "Presets", home / "Presets/Again");
    std::filesystem::create_directory_symlink(home / "Other", home / "Presets/Linked");
    std::filesystem::create_directory_symlink(home / "Presets", home / "Other/Back");

    CPresetFolder folder;
    CPresetFiles presets;
    CLoader loader;
    ScanPresetFolder((home / "Presets").c_str(), folder, presets, loader, 0);
    EXPECT_EQ("(a Linked(b ))", Show(folder, presets));
}

TEST_F(ScanPresetFolderTest, VisitsFoldersThatLinkToEachOtherOnce) {
    const char* const names[] = {"a", "b", "c", "d"};
    for (const char* name : names) {
        Write(home / name / "x.preset", "");
        for (const char* other : names)
            std::filesystem::create_directory_symlink(home / other, home / name / other);
    }
    CPresetFolder folder;
    CPresetFiles presets;
    CLoader loader;
    ScanPresetFolder(home.c_str(), folder, presets, loader, 0);
    EXPECT_EQ("(a(x )b(x )c(x )d(x ))", Show(folder, presets));
}

} // namespace
} // namespace Vantor::Audio::Plugin
