#include "plugin/settings/IStaticSettings.h"

#include "plugin/settings/CAudioPluginDllFilePaths.h"
#include "plugin/settings/TAudioPluginConfig.h"

namespace Vantor::Audio::Plugin {

IStaticSettings& GetStaticSettings(const IPackageInfo* package) {
    static TAudioPluginConfig<CAudioPluginDllFilePaths> config(package);
    return config;
}

} // namespace Vantor::Audio::Plugin
