#pragma once

namespace Vantor::Audio::Plugin {

/// Where a plug-in finds and keeps its files. All paths are absolute; an empty one stands for a
/// place that the user's system does not have. They never change, and any thread may ask.
class IAudioPluginDataPath {
public:
    // Delivered with the plug-in and only read. Nobody has checked that they exist.
    virtual const char* GetModelFilePath() const = 0;
    virtual const char* GetSharedModelFilePath() const = 0;
    virtual const char* GetGlobalModelFilePath() const = 0;
    virtual const char* GetManualFilePath() const = 0;
    virtual const char* GetAboutFilePath() const = 0;
    virtual const char* GetFactoryPresetsFolderPath() const = 0;
    virtual const char* GetFactoryDefaultSkinPath() const = 0;
    virtual const char* GetLegalFolderPath() const = 0;

    // The user's own. The folders exist.
    virtual const char* GetGlobalPreferencesFilePath() const = 0;
    virtual const char* GetPreferencesFolderPath() const = 0;
    virtual const char* GetUserDataFolderPath() const = 0;
    virtual const char* GetUserPresetsFolderPath() const = 0;
    virtual ~IAudioPluginDataPath() = default;
};

} // namespace Vantor::Audio::Plugin
