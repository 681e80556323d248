/*
 * Creates folders and tells what a path stands for, by asking the system afresh on each call.
 */
#include "foundation/System/files/Files.h"

#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>

namespace Vantor::System {

bool CreateFolder(const char* path) {
    return mkdir(path, S_IRWXU) == 0 || errno == EEXIST;
}

bool CreateFolders(const std::string& path) {
    // Starts at 1 to pass over the root: "/a/b" creates "/a" here and "/a/b" below. Failures on
    // the way are ignored, as only the last folder decides.
    for (size_t end = path.find('/', 1); end != std::string::npos; end = path.find('/', end + 1))
        CreateFolder(path.substr(0, end).c_str());
    return CreateFolder(path.c_str());
}

bool IsFolder(const char* path) {
    struct stat info;
    return stat(path, &info) == 0 && S_ISDIR(info.st_mode);
}

bool IsRegularFile(const char* path) {
    struct stat info;
    return stat(path, &info) == 0 && S_ISREG(info.st_mode);
}

bool FileExists(const char* path) {
    return access(path, F_OK) == 0;
}

} // namespace Vantor::System
