#include <filesystem>

#include <dlfcn.h>
#include <gtest/gtest.h>

#include "tests/platform/appkit/TestView.h"

namespace {

// Loaded from a file of its own, so that it is another module each time.
class Copy {
public:
    explicit Copy(const char* name) : file_(std::filesystem::temp_directory_path() / name) {
        std::filesystem::copy_file(PLATFORM_COPY, file_,
                                   std::filesystem::copy_options::overwrite_existing);
        module_ = dlopen(file_.c_str(), RTLD_NOW | RTLD_LOCAL);
        EXPECT_TRUE(module_) << dlerror();
    }
    ~Copy() {
        dlclose(module_);
        std::filesystem::remove(file_);
    }

    bool MakeClass(const char* name) { return Find<bool(const char*)>("MakeClass")(name); }
    bool KnowsClass(const char* name) { return Find<bool(const char*)>("KnowsClass")(name); }
    size_t OpenWindow() { return Find<size_t()>("OpenWindow")(); }

private:
    template <class Function>
    Function* Find(const char* name) {
        return reinterpret_cast<Function*>(dlsym(module_, name));
    }

    const std::filesystem::path file_;
    void* module_;
};

TEST(PlatformCopies, SeeNothingOfEachOther) {
    const platform::Ref<NSWindow> ours = MakeTestWindow();
    Copy stereo("PlatformCopyStereo.so");
    Copy mono("PlatformCopyMono.so");
    EXPECT_TRUE(stereo.MakeClass("TestOfOneCopy"));
    EXPECT_TRUE(stereo.KnowsClass("TestOfOneCopy"));
    EXPECT_FALSE(mono.KnowsClass("TestOfOneCopy"));
    EXPECT_FALSE(objc_getClass("TestOfOneCopy"));
    EXPECT_EQ(stereo.OpenWindow(), 1u);
    EXPECT_EQ(mono.OpenWindow(), 1u);
}

} // namespace
