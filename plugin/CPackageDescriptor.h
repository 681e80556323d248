#pragma once

#include "dsp/IFilter.h"
#include "plugin/PluginOptions.h"
#include "plugin/editor/IPluginGUI.h"

#include <memory>

namespace Vantor::Audio::DSP {
class IConstFilterProductInfo;
}

namespace Vantor::Audio::Plugin {

class IPackageInfo;

/// What one plug-in instance is made of.
struct CPackageDescriptor {
    std::unique_ptr<DSP::IFilter> filter;
    std::unique_ptr<IPluginGUI> gui; // may be null
    /// Outlives the instance, as the package does. Null stands for the filter's own.
    const DSP::IConstFilterProductInfo* productInfo = nullptr;
    const IPackageInfo* packageInfo = nullptr; // may be null
    double outputRefreshRate = 50;             // in publications a second
    CPluginOptions options = kDefaultPluginOptions;
};

/// Leaves the descriptor without any part and with the usual settings.
inline void InitPluginDescription(CPackageDescriptor& package) {
    package = {};
}

} // namespace Vantor::Audio::Plugin
