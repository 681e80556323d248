#include "foundation/System/files/CCodeModule.h"

#include <dlfcn.h>
#include <mach-o/dyld.h>

#include <filesystem>
#include <string>

namespace Vantor::System {
namespace {

const char kOwnCode = 0;

std::filesystem::path GetExecutablePath() {
    uint32_t size = 0;
    _NSGetExecutablePath(nullptr, &size);
    std::string path(size, '\0');
    if (_NSGetExecutablePath(path.data(), &size) != 0) return {};
    return path.c_str();
}

/// Absolute and without detours, so that paths below the same folder begin alike.
std::filesystem::path MakeFullPath(const std::filesystem::path& file) {
    std::error_code error;
    return std::filesystem::weakly_canonical(file.parent_path(), error) / file.filename();
}

} // namespace

CCodeModule::CCodeModule(const void* code) : baseAddress_(code ? code : &kOwnCode) {
    Dl_info info{};
    const bool isFound = dladdr(baseAddress_, &info) != 0;
    if (isFound) baseAddress_ = info.dli_fbase;

    // The linker repeats the path it was given: for the program that may be a bare name.
    const std::filesystem::path path = isFound && info.dli_fname ? info.dli_fname : "";
    path_ = MakeFullPath(path.has_parent_path() ? path : GetExecutablePath()).c_str();
}

const char* CCodeModule::GetFileName() const {
    return path_.GetCharPointer(path_.ReverseFindChar('/') + 1);
}

} // namespace Vantor::System
