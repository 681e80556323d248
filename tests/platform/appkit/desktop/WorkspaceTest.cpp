/*
 * Tests opening a file through the workspace with a shell script standing in for xdg-open. The
 * fixture puts its temporary folder at the front of PATH, so the script is found first, and
 * restores PATH afterwards. The script logs its arguments for the tests to compare.
 */
#include "platform/appkit/desktop/NSWorkspace.h"
#include "platform/objc/AutoreleasePool.h"
#include "tests/Eventually.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

namespace fs = std::filesystem;

// Takes the desktop's place for a while.
struct WorkspaceTest : ::testing::Test {
    WorkspaceTest() {
        // Each argument is logged with a "|" after it, so an argument split in two would show.
        // "$0.log" lies beside the script, and the last command makes it fail for "missing".
        std::ofstream(folder / "xdg-open")
            << "#!/bin/sh\nprintf '%s|' \"$@\" > \"$0.log\"\n[ \"$1\" != missing ]\n";
        fs::permissions(folder / "xdg-open", fs::perms::owner_all);
        setenv("PATH", (folder.string() + ":" + path).c_str(), true);
    }
    ~WorkspaceTest() override { setenv("PATH", path.c_str(), true); }

    static bool Open(const char* file) {
        return NSWorkspace::sharedWorkspace()->openFile(platform::MakeString(file));
    }
    std::string Opened() const {
        std::ostringstream log;
        log << std::ifstream(folder / "xdg-open.log").rdbuf();
        return log.str();
    }

    const platform::AutoreleasePool pool;
    // Initialised before the constructor's body changes PATH, and copied because the destructor
    // needs the old value.
    const std::string path = std::getenv("PATH");
    const TemporaryFolder folder;
};

TEST_F(WorkspaceTest, HandsOverOneArgumentAsItIs) {
    EXPECT_TRUE(Open("/a b/\"$(touch x)\"; c"));
    EXPECT_EQ(Opened(), "/a b/\"$(touch x)\"; c|");
    EXPECT_TRUE(Open("--version"));
    EXPECT_EQ(Opened(), "./--version|");
    EXPECT_FALSE(Open("missing"));
    EXPECT_FALSE(Open(""));
}

// waitid succeeds while there is a child, running or dead, and fails once none is left. WNOWAIT
// leaves a dead child uncollected, so asking does not change the answer.
bool HasChildren() {
    siginfo_t child;
    return waitid(P_ALL, 0, &child, WEXITED | WNOHANG | WNOWAIT) == 0;
}

TEST_F(WorkspaceTest, NeitherWaitsForTheProgramThatShowsTheFileNorLeavesItDead) {
    // The opener goes on until somebody reads what it has to say.
    const fs::path end = folder / "end";
    ASSERT_EQ(mkfifo(end.c_str(), 0600), 0);
    std::ofstream(folder / "xdg-open") << "#!/bin/sh\necho closed > \"$1\"\n";
    EXPECT_TRUE(Open(end.c_str()));
    std::string answer;
    // The script blocks on the pipe until this line opens it for reading. Had openFile waited for
    // the script, the test would never get here.
    std::ifstream(end) >> answer;
    EXPECT_EQ(answer, "closed");
    EXPECT_TRUE(Eventually([] { return !HasChildren(); }));
}

} // namespace
