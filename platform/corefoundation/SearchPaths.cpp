/*
 * Finds the folders for applications, settings and documents from environment variables, with
 * fallbacks below HOME. An empty string passes through the helpers as the sign that no folder is
 * known, and ends as an empty array, for which callers must be ready. The domain mask and the last
 * flag have no effect.
 */
#include "platform/corefoundation/Array.h"
#include "platform/corefoundation/String.h"

#include <Foundation/NSPathUtilities.h>

#include <cstdlib>
#include <fstream>
#include <string>

namespace {

// What the variable says, as far as it is an absolute path: others are to be ignored.
std::string Folder(const char* variable) {
    const char* value = std::getenv(variable);
    return value && *value == '/' ? value : "";
}

std::string BelowHome(const std::string& folder) {
    const std::string home = Folder("HOME");
    // Without a home there is no path, rather than one that starts at the root.
    return home.empty() ? "" : home + folder;
}

std::string FolderOr(const char* variable, const char* belowHome) {
    const std::string folder = Folder(variable);
    return folder.empty() ? BelowHome(belowHome) : folder;
}

// Users rename or translate the folder; the desktop notes it in a file of shell assignments.
std::string Documents() {
    if (const std::string folder = Folder("XDG_DOCUMENTS_DIR"); !folder.empty()) return folder;

    // A file that cannot be opened yields no lines, which leads to the default at the end.
    std::ifstream file(FolderOr("XDG_CONFIG_HOME", "/.config") + "/user-dirs.dirs");
    const std::string start = "XDG_DOCUMENTS_DIR=\"";
    const std::string homeVariable = "$HOME";
    for (std::string line; std::getline(file, line);) {
        if (!line.starts_with(start)) continue;
        // Takes what stands between the quotes. Without a closing one, rfind meets the opening
        // quote, the count wraps to the largest value and the whole rest is taken.
        const std::string value = line.substr(start.size(), line.rfind('"') - start.size());
        if (value.starts_with('/')) return value;
        // "$HOME/Papers" leaves "/Papers", which goes below the home folder.
        if (value.starts_with(homeVariable)) return BelowHome(value.substr(homeVariable.size()));
    }
    return BelowHome("/Documents");
}

std::string PathOf(NSSearchPathDirectory directory) {
    switch (directory) {
    case NSApplicationDirectory: {
        const std::string data = FolderOr("XDG_DATA_HOME", "/.local/share");
        return data.empty() ? "" : data + "/applications";
    }
    case NSLibraryDirectory:
        return FolderOr("XDG_CONFIG_HOME", "/.config");
    case NSDocumentDirectory:
        return Documents();
    }
    return "";
}

} // namespace

NSArray* NSSearchPathForDirectoriesInDomains(NSSearchPathDirectory directory,
                                             NSSearchPathDomainMask, BOOL) {
    const std::string path = PathOf(directory);
    std::vector<NSString*> paths;
    if (!path.empty()) paths.push_back(platform::MakeString(path));
    return platform::MakeArray(paths);
}
