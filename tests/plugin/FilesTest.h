#pragma once

#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>
#include <string>

namespace Vantor::Audio::Plugin {

/// Gives each test an empty home folder. It has the same path for all tests of a process: plug-ins
/// ask for their folders once.
class CFilesTest : public testing::Test {
protected:
    CFilesTest() { std::filesystem::create_directories(home); }
    ~CFilesTest() override { std::filesystem::remove_all(home); }

    static std::string Read(const std::filesystem::path& path) {
        std::ifstream file(path);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    static void Write(const std::filesystem::path& path, const std::string& text) {
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << text;
    }

    const std::filesystem::path home = GetHome();

private:
    static const std::filesystem::path& GetHome() {
        static const TemporaryFolder folder;
        return folder;
    }

    class CVariable {
    public:
        CVariable(const char* name, const char* value) : name_(name) {
            if (const char* old = std::getenv(name)) old_ = old;
            value ? setenv(name, value, true) : unsetenv(name);
        }
        ~CVariable() { old_ ? setenv(name_, old_->c_str(), true) : unsetenv(name_); }
        CVariable(const CVariable&) = delete;
        CVariable& operator=(const CVariable&) = delete;

    private:
        const char* name_;
        std::optional<std::string> old_;
    };

    const CVariable home_{"HOME", home.c_str()};
    const CVariable config_{"XDG_CONFIG_HOME", nullptr};
    const CVariable documents_{"XDG_DOCUMENTS_DIR", nullptr};
};

} // namespace Vantor::Audio::Plugin
