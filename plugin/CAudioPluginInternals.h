#pragma once

#include "plugin/CAudioPluginInternalsBase.h"

#include <utility>

namespace Vantor::Audio::Plugin {

/// The core with the settings that all instances in the process share.
class CAudioPluginInternals : public CAudioPluginInternalsBase {
public:
    explicit CAudioPluginInternals(CPackageDescriptor package)
        : CAudioPluginInternals(GetStaticSettings(package.packageInfo), package) {}

private:
    // The package is moved only after its settings were looked up.
    CAudioPluginInternals(IStaticSettings& statics, CPackageDescriptor& package)
        : CAudioPluginInternalsBase(std::move(package), statics) {}
};

} // namespace Vantor::Audio::Plugin
