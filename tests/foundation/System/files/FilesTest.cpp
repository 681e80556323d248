/*
 * Tries folders, directory walks and loadable modules against the real file system. The fixture's
 * tests create what they need in a temporary folder and then look for it. Modules are loaded from
 * the library at EFFECT_MODULE, directly, through a bundle folder or over a roundabout path, and
 * CCodeModule leads from an address in the loaded code back to its file.
 */
#include "foundation/System/files/Files.h"

#include "foundation/System/files/CCodeModule.h"
#include "foundation/System/files/CDirectoryWalker.h"
#include "foundation/System/files/CodeBundles.h"
#include "tests/TemporaryFolder.h"

#include <dlfcn.h>
#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

namespace Vantor::System {
namespace {

using testing::UnorderedElementsAre;

class FilesTest : public testing::Test {
protected:
    std::string InFolder(const char* name) const { return folder_ / name; }

    const TemporaryFolder folder_;
};

TEST_F(FilesTest, CreatesFoldersForTheOwnerOnly) {
    const std::string folder = InFolder("new");
    // Only the last component is created, so this check has to come while the parent is still
    // missing.
    EXPECT_FALSE(CreateFolder(InFolder("new/deep").c_str()));
    EXPECT_TRUE(CreateFolder(folder.c_str()));
    EXPECT_TRUE(CreateFolder(folder.c_str()));
    EXPECT_TRUE(IsFolder(folder.c_str()));
    EXPECT_EQ(std::filesystem::status(folder).permissions(), std::filesystem::perms::owner_all);

    const std::string file = InFolder("file");
    EXPECT_FALSE(FileExists(file.c_str()));
    std::ofstream(file.c_str()) << "text";
    EXPECT_TRUE(FileExists(file.c_str()));
    EXPECT_FALSE(IsFolder(file.c_str()));
    // An existing file counts as success just like an existing folder, so true alone does not
    // prove that a folder is there.
    EXPECT_TRUE(CreateFolder(file.c_str()));
}

TEST_F(FilesTest, WalksOverTheNamesInAFolder) {
    std::ofstream(InFolder("a")) << "text";
    std::filesystem::create_directory(InFolder("b"));
    CDirectoryWalker walker(folder_.c_str());
    // A new walker stands at its end until First is called. First also starts over, so both rounds
    // see the same four names, the two dot entries included.
    EXPECT_TRUE(walker.IsEnd());
    for (int round = 0; round < 2; ++round) {
        std::vector<std::string> names;
        for (walker.First(); !walker.IsEnd(); walker.Next())
            names.push_back(walker.GetValue());
        EXPECT_THAT(names, UnorderedElementsAre(".", "..", "a", "b"));
    }

    CDirectoryWalker missing(InFolder("none").c_str());
    // A missing folder gives a walk that is over at once, with null as its value.
    missing.First();
    EXPECT_TRUE(missing.IsEnd());
    EXPECT_EQ(missing.GetValue(), nullptr);
}

TEST_F(FilesTest, LoadsModulesAsFilesAndAsFolders) {
    const std::string file = EFFECT_MODULE;
    const std::string bundle = InFolder("Effect.vst");
    // The bundle keeps its code under Contents/Linux in a file named after itself: Effect.vst
    // holds Effect.so. Here that is a link to the plain library, which is why the paths below are
    // resolved before they are compared.
    std::filesystem::create_directories(bundle + "/Contents/Linux");
    std::filesystem::create_symlink(file, bundle + "/Contents/Linux/Effect.so");
    for (const std::string& path : {file, bundle, bundle + "/"}) {
        const ModuleHandle module = LoadModule(path.c_str());
        ASSERT_NE(module, nullptr) << path;
        const ModuleFunction entry = GetModuleFunction(module, "VSTPluginMain");
        ASSERT_NE(entry, nullptr) << path;
        EXPECT_EQ(GetModuleFunction(module, "main_macho"), nullptr);
        EXPECT_EQ(std::filesystem::weakly_canonical(
                      CCodeModule(reinterpret_cast<void*>(entry)).GetPath()),
                  std::filesystem::weakly_canonical(file));
        ReleaseModule(module);
        // RTLD_NOLOAD yields a handle only if the library is already in memory, so this shows that
        // the code stays mapped after its release.
        EXPECT_TRUE(dlopen(file.c_str(), RTLD_LAZY | RTLD_NOLOAD)) << "the code was unloaded";
    }

    std::ofstream(InFolder("text.so")) << "no code";
    std::filesystem::create_directory(InFolder("Empty.vst"));
    // A file that is no library, a bundle without code and a missing path yield null, as do a null
    // and an empty path. The functions that take a module accept null as well.
    for (const char* name : {"text.so", "Empty.vst", "none"})
        EXPECT_EQ(LoadModule(InFolder(name).c_str()), nullptr) << name;
    EXPECT_EQ(LoadModule(nullptr), nullptr);
    EXPECT_EQ(LoadModule(""), nullptr);
    EXPECT_EQ(GetModuleFunction(nullptr, "VSTPluginMain"), nullptr);
    ReleaseModule(nullptr);
}

TEST(CCodeModule, KnowsItsOwnFile) {
    // Without an address the object describes the module that this code belongs to, here the test
    // program.
    const CCodeModule module;
    EXPECT_EQ(*module.GetPath(), '/');
    EXPECT_TRUE(FileExists(module.GetPath()));
    EXPECT_STREQ(module.GetFileName(), "test_foundation");
    // The base address belongs to the module too, so looking it up must lead back to the same
    // base.
    EXPECT_EQ(CCodeModule(module.GetBaseAddress()).GetBaseAddress(), module.GetBaseAddress());

    const int noCode = 0; // on the stack, where the linker knows nothing
    const CCodeModule unknown(&noCode);
    // When no module is found, the given address itself serves as the base, and the file name
    // falls back to that of the test program.
    EXPECT_EQ(unknown.GetBaseAddress(), &noCode);
    EXPECT_STREQ(unknown.GetFileName(), "test_foundation");
}

// However the host got there: what lies beside the module is found by comparing paths.
TEST(CCodeModule, ToldWithoutDetours) {
    const std::filesystem::path file = std::filesystem::canonical(EFFECT_MODULE);
    const std::filesystem::path folder = file.parent_path();
    // Leaves the folder and enters it again, so the loader gets a path with a detour, while the
    // expected path was resolved above and has none.
    void* const module =
        dlopen((folder / ".." / folder.filename() / file.filename()).c_str(), RTLD_LAZY);
    ASSERT_TRUE(module);
    EXPECT_EQ(CCodeModule(dlsym(module, "VSTPluginMain")).GetPath(), file);
}

} // namespace
} // namespace Vantor::System
