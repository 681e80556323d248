/*
 * Checks that two loaded copies of one library keep their Objective-C classes and windows apart
 * from each other and from the test's own. Each Copy opens its own file and looks up its functions
 * by name.
 */
#include "tests/TemporaryFolder.h"
#include "tests/platform/appkit/TestView.h"

#include <dlfcn.h>
#include <gtest/gtest.h>

#include <filesystem>

namespace {

// Loaded from a file of its own, so that it is another module each time.
class Copy {
public:
    Copy() {
        const std::filesystem::path file = folder_ / "Copy.so";
        std::filesystem::copy_file(PLATFORM_COPY, file);
        module_ = dlopen(file.c_str(), RTLD_NOW | RTLD_LOCAL);
        EXPECT_TRUE(module_) << dlerror();
    }
    ~Copy() { dlclose(module_); }

    bool MakeClass(const char* name) { return Find<bool(const char*)>("MakeClass")(name); }
    bool KnowsClass(const char* name) { return Find<bool(const char*)>("KnowsClass")(name); }
    size_t OpenWindow() { return Find<size_t()>("OpenWindow")(); }

private:
    template <class Function>
    Function* Find(const char* name) {
        return reinterpret_cast<Function*>(dlsym(module_, name));
    }

    // Outlives the module: the destructor's body closes the library before the members, and so the
    // folder, are destroyed.
    const TemporaryFolder folder_;
    void* module_;
};

TEST(PlatformCopies, SeeNothingOfEachOther) {
    const platform::Ref<NSWindow> ours = MakeTestWindow();
    Copy stereo;
    Copy mono;
    EXPECT_TRUE(stereo.MakeClass("TestOfOneCopy"));
    EXPECT_TRUE(stereo.KnowsClass("TestOfOneCopy"));
    EXPECT_FALSE(mono.KnowsClass("TestOfOneCopy"));
    EXPECT_FALSE(objc_getClass("TestOfOneCopy"));
    // Each copy answers 1, although the test's own window is open and, for the second, the first
    // copy's too.
    EXPECT_EQ(stereo.OpenWindow(), 1u);
    EXPECT_EQ(mono.OpenWindow(), 1u);
}

} // namespace
