#include "platform/corefoundation/PluginFiles.h"
#include "platform/corefoundation/String.h"

#include <CoreFoundation/CFBundle.h>
#include <dlfcn.h>

#include <filesystem>
#include <utility>

namespace {

// A module is either a bundle folder or, as the hosts of this machine have it, the bare file.
std::filesystem::path FindExecutable(const std::filesystem::path& path) {
    std::error_code error;
    if (!std::filesystem::is_directory(path, error)) return path;
    const std::filesystem::path folder = path.has_filename() ? path : path.parent_path();
    const std::string name = folder.stem().string() + ".so";
    // Plug-ins that come with data have their file directly in the folder.
    if (std::filesystem::exists(folder / name, error)) return folder / name;
    return folder / "Contents" / "Linux" / name;
}

} // namespace

struct CFBundle : platform::Object {
    static constexpr const char* ClassName = "NSBundle";
    using Super = platform::Object;

    explicit CFBundle(std::filesystem::path path) : path_(std::move(path)) {}

    bool Load() {
        if (!module_) module_ = dlopen(FindExecutable(path_).c_str(), RTLD_NOW | RTLD_LOCAL);
        return module_ != nullptr;
    }
    void* FindFunction(const char* name) const { return module_ ? dlsym(module_, name) : nullptr; }

private:
    const std::filesystem::path path_;
    void* module_ = nullptr; // never closed: it may have brought GTK, which cannot be loaded twice
};

CFBundleRef CFBundleCreate(CFAllocatorRef, CFURLRef url) {
    if (!url) return nullptr;
    const auto path = platform::Ref<CFString>::Adopt(
        const_cast<CFString*>(CFURLCopyFileSystemPath(url, kCFURLPOSIXPathStyle)));
    std::error_code error;
    const std::filesystem::path full =
        platform::FindPluginFile(std::filesystem::absolute(path->Text(), error));
    return std::filesystem::exists(full, error) ? platform::Create<CFBundle>(full) : nullptr;
}

Boolean CFBundleLoadExecutable(CFBundleRef bundle) {
    return bundle->Load();
}

void* CFBundleGetFunctionPointerForName(CFBundleRef bundle, CFStringRef name) {
    return bundle->FindFunction(platform::TextOf(name).c_str());
}
