#pragma once

#include <string>

namespace Vantor::System {

/// Creates one folder that only its owner may enter. Also true when anything of that name is there
/// already.
bool CreateFolder(const char* path);
/// With those around it: a new user may have none of the system's own folders yet.
bool CreateFolders(const std::string& path);
bool IsFolder(const char* path);
/// False for folders, and for devices and pipes, reading which need not end.
bool IsRegularFile(const char* path);
/// True for anything that has this name, folders included.
bool FileExists(const char* path);

} // namespace Vantor::System
