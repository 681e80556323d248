#include "plugin/settings/CAudioPluginDllFilePaths.h"

#include "dsp/CPackageInfo.h"
#include "foundation/System/CFilePath.h"
#include "foundation/System/Files.h"
#include "plugin/settings/FolderPaths.h"

#include <initializer_list>

namespace Vantor::Audio::Plugin {

namespace {

constexpr const char* kVendor = "Mireval Audio";

Core::CCharString Join(const char* folder, std::initializer_list<const char*> components) {
    System::CFilePath path(folder);
    for (const char* component : components)
        path.Append(component);
    return path.GetString();
}

} // namespace

CAudioPluginDllFilePaths::CAudioPluginDllFilePaths(const IPackageInfo* package) {
    SetDeliveredFiles();

    const char* const vendor = package ? package->GetVendor() : kVendor;
    preferencesFolder_ = GetUserPreferencesFolderPath(vendor);
    if (!preferencesFolder_.IsEmpty())
        globalPreferencesFile_ = Join(preferencesFolder_, {"global.pref"});

    if (!package)
        SetUserData(GetUserPluginFolderPath(vendor), "");
    else if (*package->GetFamilyName())
        SetUserData(GetUserDocumentsFolderPath(vendor, package->GetFamilyName()),
                    package->GetSubName());
}

void CAudioPluginDllFilePaths::SetDeliveredFiles() {
    const Core::CCharString folder = GetPluginDataFolderPath();
    modelFile_ = Join(folder, {"Model", "model.model"});
    sharedModelFile_ = Join(folder, {"Model", "shared.model"});
    globalModelFile_ = Join(folder, {"Model", "global.model"});
    manualFile_ = Join(folder, {"manual.pdf"});
    aboutFile_ = Join(folder, {"About", "about.xml"});
    factoryPresetsFolder_ = Join(folder, {"Presets"});
    factoryDefaultSkin_ = Join(folder, {"Skins", "default.xml"});
    legalFolder_ = Join(folder, {"Legal"});
}

void CAudioPluginDllFilePaths::SetUserData(const char* folder, const char* edition) {
    if (!*folder) return;
    userDataFolder_ = Join(folder, {edition});
    System::CreateFolder(userDataFolder_);
    System::CreateFolder(Join(userDataFolder_, {"Skins"}));
    userPresetsFolder_ = Join(userDataFolder_, {"Presets"});
    System::CreateFolder(userPresetsFolder_);
}

} // namespace Vantor::Audio::Plugin
