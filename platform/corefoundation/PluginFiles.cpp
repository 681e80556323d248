/*
 * Translates plug-in paths by swapping a leading folder and, separately, the extension.
 * FindPluginFile joins both steps: the folder first, then the extension if no bundle exists there.
 * The disk is touched only for that check.
 */
#include "platform/corefoundation/PluginFiles.h"

#include <strings.h>

#include <string>

namespace fs = std::filesystem;

namespace platform {
namespace {

constexpr char kPortableFolder[] = "/Library/Audio/Plug-ins/VST";
constexpr char kLocalFolder[] = "/usr/lib/vst";
constexpr char kBundleExtension[] = ".vst";
constexpr char kFileExtension[] = ".so";

// Without regard to case, as the system that the portable name comes from compares.
fs::path ReplaceFolder(const fs::path& path, const std::string& folder, const char* replacement) {
    const std::string& text = path.native();
    if (strncasecmp(text.c_str(), folder.c_str(), folder.size()) != 0) return path;
    const std::string rest = text.substr(folder.size());
    // The folder must end at a separator: "/usr/lib/vst/a.so" leaves "/a.so" and is moved,
    // "/usr/lib/vst3/a.so" leaves "3/a.so" and stays.
    return rest.empty() || rest.front() == '/' ? fs::path(replacement + rest) : path;
}

} // namespace

fs::path ToLocalPluginPath(const fs::path& path) {
    return ReplaceFolder(path, kPortableFolder, kLocalFolder);
}

fs::path ToPortablePluginPath(const fs::path& path) {
    return ReplaceFolder(path, kLocalFolder, kPortableFolder);
}

fs::path AsBundle(const fs::path& file) {
    return file.extension() == kFileExtension ? fs::path(file).replace_extension(kBundleExtension)
                                              : file;
}

fs::path FindPluginFile(const fs::path& bundle) {
    fs::path local = ToLocalPluginPath(bundle);
    // Keeps exists() from throwing; a check that fails counts as no bundle.
    std::error_code unknown;
    if (local.extension() != kBundleExtension || fs::exists(local, unknown)) return local;
    return local.replace_extension(kFileExtension);
}

} // namespace platform
