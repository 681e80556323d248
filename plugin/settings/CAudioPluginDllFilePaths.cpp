#include "plugin/settings/CAudioPluginDllFilePaths.h"

#include "dsp/CPackageInfo.h"
#include "foundation/System/files/CFilePath.h"
#include "foundation/System/files/Files.h"
#include "plugin/settings/FolderPaths.h"

#include <initializer_list>

namespace Vantor::Audio::Plugin {

namespace {

constexpr const char* kVendor = "Mireval Audio";

using System::JoinPath;

} // namespace

CAudioPluginDllFilePaths::CAudioPluginDllFilePaths(const IPackageInfo* package) {
    SetDeliveredFiles();

    const char* const vendor = package ? package->GetVendor() : kVendor;
    preferencesFolder_ = GetUserPreferencesFolderPath(vendor);
    if (!preferencesFolder_.IsEmpty())
        globalPreferencesFile_ = JoinPath(preferencesFolder_, {"global.pref"});

    if (!package)
        SetUserData(GetUserPluginFolderPath(vendor), "");
    else if (*package->GetFamilyName())
        SetUserData(GetUserDocumentsFolderPath(vendor, package->GetFamilyName()),
                    package->GetSubName());
}

void CAudioPluginDllFilePaths::SetDeliveredFiles() {
    const Core::CCharString folder = GetPluginDataFolderPath();
    modelFile_ = JoinPath(folder, {"Model", "model.model"});
    sharedModelFile_ = JoinPath(folder, {"Model", "shared.model"});
    globalModelFile_ = JoinPath(folder, {"Model", "global.model"});
    manualFile_ = JoinPath(folder, {"manual.pdf"});
    aboutFile_ = JoinPath(folder, {"About", "about.xml"});
    factoryPresetsFolder_ = JoinPath(folder, {"Presets"});
    factoryDefaultSkin_ = JoinPath(folder, {"Skins", "default.xml"});
    legalFolder_ = JoinPath(folder, {"Legal"});
}

void CAudioPluginDllFilePaths::SetUserData(const char* folder, const char* edition) {
    if (!*folder) return;
    userDataFolder_ = JoinPath(folder, {edition});
    System::CreateFolder(userDataFolder_);
    System::CreateFolder(JoinPath(userDataFolder_, {"Skins"}));
    userPresetsFolder_ = JoinPath(userDataFolder_, {"Presets"});
    System::CreateFolder(userPresetsFolder_);
}

} // namespace Vantor::Audio::Plugin
