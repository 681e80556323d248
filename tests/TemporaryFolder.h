#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

/// The path of a new folder, which is gone with this object. Tests run at the same time: no two of
/// them may write to one folder.
class TemporaryFolder : public std::filesystem::path {
public:
    TemporaryFolder() : path(Make()) {}
    ~TemporaryFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(*this, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

private:
    static std::string Make() {
        std::string name = std::filesystem::temp_directory_path() / "flanger-XXXXXX";
        if (!mkdtemp(name.data())) std::abort();
        return name;
    }
};
