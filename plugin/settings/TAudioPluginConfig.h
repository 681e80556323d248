#pragma once

#include "plugin/settings/CAudioPluginDefaultSettings.h"
#include "plugin/settings/IStaticSettings.h"

#include <mutex>

namespace Vantor::Audio::Plugin {

/// The shared part of all instances, with the paths of a kind of plug-in.
template <class Paths>
class TAudioPluginConfig : public IStaticSettings {
public:
    explicit TAudioPluginConfig(const IPackageInfo* package)
        : dataPath_(package), defaultSettings_(dataPath_) {}

    void Initialize(const CParamInfos& inputs, const CParamInfos& outputs) override {
        // Hosts create instances on several threads at once; all wait for the preferences.
        std::call_once(isInitialized_, [&] {
            defaultSettings_.SetParamInfos(inputs, outputs);
            defaultSettings_.Load();
        });
    }
    CAudioPluginDefaultSettings& GetDefaultSettings() override { return defaultSettings_; }
    const IAudioPluginDataPath& GetDataPath() const override { return dataPath_; }

private:
    std::once_flag isInitialized_;
    const Paths dataPath_;
    CAudioPluginDefaultSettings defaultSettings_;
};

} // namespace Vantor::Audio::Plugin
