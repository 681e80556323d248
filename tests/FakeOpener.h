#pragma once

#include "tests/TemporaryFolder.h"

#include <chrono>
#include <fstream>
#include <thread>

/// For as long as it lives, takes the place of the desktop's program that opens files and
/// addresses.
class FakeOpener {
public:
    FakeOpener() {
        const std::filesystem::path program = folder_ / "xdg-open";
        std::ofstream(program) << "#!/bin/sh\nprintf '%s|' \"$@\" > \"$0.new\"\n"
                                  "mv \"$0.new\" \"$0.log\"\n";
        std::filesystem::permissions(program, std::filesystem::perms::owner_all);
        setenv("PATH", (folder_.string() + ":" + searchPath_).c_str(), true);
    }
    ~FakeOpener() { setenv("PATH", searchPath_.c_str(), true); }

    /// Waits for its next run. Each argument ends in a bar.
    std::string TakeArguments() const {
        const std::filesystem::path log = folder_ / "xdg-open.log";
        for (int i = 0; i < 3000 && !std::filesystem::exists(log); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        std::string arguments;
        std::getline(std::ifstream(log), arguments);
        std::filesystem::remove(log);
        return arguments;
    }

private:
    const TemporaryFolder folder_;
    const std::string searchPath_ = std::getenv("PATH");
};
