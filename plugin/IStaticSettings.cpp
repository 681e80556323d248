#include "plugin/IStaticSettings.h"

#include "plugin/CAudioPluginDllFilePaths.h"
#include "plugin/TAudioPluginConfig.h"

namespace Vantor::Audio::Plugin {

IStaticSettings& GetStaticSettings(const IPackageInfo* package) {
    static TAudioPluginConfig<CAudioPluginDllFilePaths> config(package);
    return config;
}

} // namespace Vantor::Audio::Plugin
