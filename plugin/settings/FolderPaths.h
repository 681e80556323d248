#pragma once

#include "foundation/Core/CCharString.h"

#include <filesystem>

namespace Vantor::Audio::Plugin {

// The folders that plug-ins keep their files in. Those of the user are created on the way. All are
// empty when the user's system has no place for such files.

/// A folder in a folder of the base. An empty or null sub-folder leaves its level out.
Core::CCharString MakeFolderPath(const char* base, const char* subFolder, const char* name);

/// Lies beside the plug-in's file, or else beside what this links to, and has its name. Comes with
/// the plug-in and is never created.
Core::CCharString GetDataFolderPath(const std::filesystem::path& plugin);
/// That of this very plug-in.
Core::CCharString GetPluginDataFolderPath();

/// In the user's documents.
Core::CCharString GetUserDocumentsFolderPath(const char* subFolder, const char* name);

// For this very plug-in: named after its file.
Core::CCharString GetUserPluginFolderPath(const char* vendor);
Core::CCharString GetUserPreferencesFolderPath(const char* vendor);

} // namespace Vantor::Audio::Plugin
