#pragma once

#include "foundation/Core/CCharString.h"
#include "plugin/settings/IAudioPluginDataPath.h"

namespace Vantor::Audio::Plugin {

class IPackageInfo;

/// The places of a plug-in that brings its data in a folder beside its own file. Making it creates
/// the user's folders.
class CAudioPluginDllFilePaths : public IAudioPluginDataPath {
public:
    /// Without a package the user's files lie in a folder named after the plug-in's file; a package
    /// without a family name has none.
    explicit CAudioPluginDllFilePaths(const IPackageInfo* package);

    const char* GetModelFilePath() const override { return modelFile_; }
    const char* GetSharedModelFilePath() const override { return sharedModelFile_; }
    const char* GetGlobalModelFilePath() const override { return globalModelFile_; }
    const char* GetManualFilePath() const override { return manualFile_; }
    const char* GetAboutFilePath() const override { return aboutFile_; }
    const char* GetFactoryPresetsFolderPath() const override { return factoryPresetsFolder_; }
    const char* GetFactoryDefaultSkinPath() const override { return factoryDefaultSkin_; }
    const char* GetLegalFolderPath() const override { return legalFolder_; }
    const char* GetGlobalPreferencesFilePath() const override { return globalPreferencesFile_; }
    const char* GetPreferencesFolderPath() const override { return preferencesFolder_; }
    const char* GetUserDataFolderPath() const override { return userDataFolder_; }
    const char* GetUserPresetsFolderPath() const override { return userPresetsFolder_; }

private:
    void SetDeliveredFiles();
    void SetUserData(const char* folder, const char* edition);

    Core::CCharString modelFile_;
    Core::CCharString sharedModelFile_;
    Core::CCharString globalModelFile_;
    Core::CCharString manualFile_;
    Core::CCharString aboutFile_;
    Core::CCharString factoryPresetsFolder_;
    Core::CCharString factoryDefaultSkin_;
    Core::CCharString legalFolder_;
    Core::CCharString globalPreferencesFile_;
    Core::CCharString preferencesFolder_;
    Core::CCharString userDataFolder_;
    Core::CCharString userPresetsFolder_;
};

} // namespace Vantor::Audio::Plugin
