#pragma once

#include "plugin/CAudioPluginInternalsBase.h"

#include <utility>

namespace Vantor::Audio::Plugin {

/// The core with the settings that all instances in the process share.
class CAudioPluginInternals : public CAudioPluginInternalsBase {
public:
    explicit CAudioPluginInternals(CPackageDescriptor package)
        : CAudioPluginInternalsBase(std::move(package), GetStaticSettings(package.packageInfo)) {}
};

} // namespace Vantor::Audio::Plugin
