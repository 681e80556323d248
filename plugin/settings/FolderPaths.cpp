#include "plugin/settings/FolderPaths.h"

#include "foundation/System/files/CCodeModule.h"
#include "foundation/System/files/CFilePath.h"
#include "foundation/System/files/Files.h"
#include "foundation/System/files/SystemFolders.h"

#include <string>

namespace Vantor::Audio::Plugin {

namespace {

Core::CCharString GetPluginFileName() {
    return System::CFilePath(System::CCodeModule().GetPath()).GetFileNameWithoutExtension().c_str();
}

std::filesystem::path NameDataFolder(std::filesystem::path plugin) {
    return plugin.replace_extension() += " data";
}

} // namespace

Core::CCharString MakeFolderPath(const char* base, const char* subFolder, const char* name) {
    if (!base || !*base) return {}; // or the folders would land wherever the host was started
    System::CFilePath path(base);
    if (subFolder && *subFolder) path.Append(subFolder);
    path.Append(name);
    System::CreateFolders(path.GetString());
    return path.GetString();
}

Core::CCharString GetDataFolderPath(const std::filesystem::path& plugin) {
    const std::filesystem::path folder = NameDataFolder(plugin);
    std::error_code error;
    // Many users link plug-ins to where their host looks for them, and only the file.
    if (System::IsFolder(folder.c_str()) || !std::filesystem::is_symlink(plugin, error))
        return folder.c_str();
    return NameDataFolder(std::filesystem::canonical(plugin, error)).c_str();
}

Core::CCharString GetPluginDataFolderPath() {
    return GetDataFolderPath(System::CCodeModule().GetPath());
}

Core::CCharString GetUserDocumentsFolderPath(const char* subFolder, const char* name) {
    return MakeFolderPath(System::GetUserDocumentsFolder(), subFolder, name);
}

Core::CCharString GetUserPluginFolderPath(const char* vendor) {
    return GetUserDocumentsFolderPath(vendor, GetPluginFileName());
}

Core::CCharString GetUserPreferencesFolderPath(const char* vendor) {
    return MakeFolderPath(System::GetUserPreferencesFolder(), vendor, GetPluginFileName());
}

} // namespace Vantor::Audio::Plugin
