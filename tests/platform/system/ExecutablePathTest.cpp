#include <gtest/gtest.h>
#include <mach-o/dyld.h>

#include <filesystem>
#include <string>

namespace {

TEST(ExecutablePathTest, TellsTheRoomItNeedsFirst) {
    char none = '#';
    uint32_t size = 1;
    ASSERT_EQ(_NSGetExecutablePath(&none, &size), -1);
    EXPECT_EQ(none, '#');

    std::string path(size, '#');
    ASSERT_EQ(_NSGetExecutablePath(path.data(), &size), 0);
    EXPECT_EQ(path.back(), '\0');
    path.pop_back();
    EXPECT_EQ(std::filesystem::path(path).filename(), "test_platform_system");
    EXPECT_TRUE(std::filesystem::exists(path));
}

} // namespace
