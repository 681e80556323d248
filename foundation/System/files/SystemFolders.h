#pragma once

#include "foundation/Core/CCharString.h"

namespace Vantor::System {

// Where the user's system wants files of a kind to be. Empty when it has no such place.

Core::CCharString GetUserDocumentsFolder();
Core::CCharString GetUserPreferencesFolder();
/// Where programs are installed. The platform has one folder for all architectures.
Core::CCharString GetProgramFilesFolder();
inline Core::CCharString GetProgramFilesX86Folder() {
    return GetProgramFilesFolder();
}
inline Core::CCharString GetProgramFilesX64Folder() {
    return GetProgramFilesFolder();
}

} // namespace Vantor::System
