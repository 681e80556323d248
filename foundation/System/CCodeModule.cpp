/*
 * Finds the loaded image that holds an address, with its base and its file. The constructor does
 * all the work; GetFileName only points into the stored path.
 */
#include "foundation/System/CCodeModule.h"

#include <filesystem>
#include <string>

#include <dlfcn.h>
#include <mach-o/dyld.h>

namespace Vantor::System {
namespace {

// Its address lies in the image that this code is linked into.
const char ownCode = 0;

std::string GetExecutablePath() {
    uint32_t size = 0;
    // Without a buffer the call only reports the size needed.
    _NSGetExecutablePath(nullptr, &size);
    std::string path(size, '\0');
    if (_NSGetExecutablePath(path.data(), &size) != 0) return {};
    // Going through c_str() drops the zeros behind the path.
    return path.c_str();
}

} // namespace

CCodeModule::CCodeModule(const void* code) : baseAddress_(code ? code : &ownCode) {
    Dl_info info{};
    const bool isFound = dladdr(baseAddress_, &info) != 0;
    if (isFound) baseAddress_ = info.dli_fbase;

    // The linker repeats the path it was given: for the program that may be a bare name.
    const std::string path = isFound && info.dli_fname ? info.dli_fname : "";
    const bool isPath = path.find('/') != std::string::npos;
    std::error_code error;
    path_ =
        (isPath ? std::filesystem::absolute(path, error).string() : GetExecutablePath()).c_str();
}

const char* CCodeModule::GetFileName() const {
    return path_.GetCharPointer(path_.ReverseFindChar('/') + 1);
}

} // namespace Vantor::System
