#include <mach-o/dyld.h>

#include <cstring>
#include <filesystem>
#include <string>

int _NSGetExecutablePath(char* buffer, uint32_t* size) {
    std::error_code error;
    const std::string path = std::filesystem::read_symlink("/proc/self/exe", error).string();
    const auto needed = static_cast<uint32_t>(path.size() + 1);
    if (*size < needed) {
        *size = needed;
        return -1;
    }
    std::memcpy(buffer, path.c_str(), needed);
    return 0;
}
