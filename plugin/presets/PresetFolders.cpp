#include "plugin/presets/PresetFolders.h"

#include "foundation/System/files/CDirectoryWalker.h"
#include "foundation/System/files/Files.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <string>
#include <vector>

namespace Vantor::Audio::Plugin {

namespace {

using System::JoinPath;

/// Follows links, but visits every folder once: links may lead to each other.
class CPresetScan {
public:
    explicit CPresetScan(const char* root) { Claim(root); }

    void Scan(const char* path, CPresetFolder& folder) {
        std::vector<std::string> subFolders;
        std::vector<std::string> files;
        ReadNames(path, subFolders, files);

        auto& nodes = folder.GetSubFolders().GetStorage();
        nodes.Resize(0, false);
        nodes.Resize(static_cast<int>(subFolders.size()), true);
        for (size_t i = 0; i < subFolders.size(); ++i) {
            nodes[i] = CPresetFolder(subFolders[i].c_str());
            Scan(JoinPath(path, {subFolders[i].c_str()}), nodes[i]);
        }

        auto& items = folder.GetItems().GetStorage();
        items.Resize(static_cast<int>(files.size()), true);
        for (size_t i = 0; i < files.size(); ++i) {
            items[i] = static_cast<int>(presets_.size());
            presets_.emplace_back(JoinPath(path, {files[i].c_str()}));
        }
    }

    const std::vector<std::string>& GetPresets() const { return presets_; }

private:
    void ReadNames(const char* path, std::vector<std::string>& subFolders,
                   std::vector<std::string>& files) {
        System::CDirectoryWalker walker(path);
        for (walker.First(); !walker.IsEnd(); walker.Next()) {
            const std::string name = walker.GetValue();
            if (name == "." || name == "..") continue;
            if (System::IsFolder(JoinPath(path, {name.c_str()})))
                subFolders.push_back(name);
            else if (IsPresetFile(name.c_str()))
                files.push_back(name);
        }
        std::sort(subFolders.begin(), subFolders.end());
        std::sort(files.begin(), files.end());
        std::erase_if(subFolders, [&](const std::string& name) {
            return !Claim(JoinPath(path, {name.c_str()}));
        });
    }

    /// False for a folder that was met before, under whatever name.
    bool Claim(const char* folder) {
        std::error_code error;
        return claimed_.insert(std::filesystem::canonical(folder, error)).second;
    }

    std::set<std::filesystem::path> claimed_;
    std::vector<std::string> presets_;
};

} // namespace

void ScanPresetFolder(const char* path, CPresetFolder& folder, CPresetFiles& presets,
                      IPresetFileLoader& loader, int firstIndex) {
    CPresetScan scan(path);
    scan.Scan(path, folder);

    auto& files = presets.GetStorage();
    files.Resize(static_cast<int>(scan.GetPresets().size()), true);
    for (int i = 0; i < files.GetSize(); ++i) {
        files[i].SetInternals(&loader);
        files[i].SetPath(firstIndex + i, scan.GetPresets()[i].c_str());
    }
}

} // namespace Vantor::Audio::Plugin
