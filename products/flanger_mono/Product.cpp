#include "plugin/vst/entry/Product.h"

#include "dsp/CFilterProductInfo.h"
#include "dsp/CPackageInfo.h"
#include "dsp/flanger/CFlanger.h"

#include <aeffectx.h>

namespace Vantor::Audio::Plugin {

bool CanCreatePlugin() {
    return true;
}

const DSP::CFilterProductInfo& GetPluginObjectInfo() {
    static const DSP::CFilterProductInfo info("Mireval Audio", "Mireval's Flanger 3 (Mono)", "3.1",
                                              "Mireval Audio", "", 5, "MV Flanger 3 (Mono)");
    return info;
}

const IPackageInfo& GetPluginPackageInfo() {
    static const CPackageInfo info("Mireval Audio", "Mireval's Flanger 3", "Mono");
    return info;
}

int GetPluginUniqueID() {
    return CCONST('9', 'w', '4', 'w');
}

double GetPluginOutputRefreshRate() {
    return 50;
}

CPluginOptions GetPluginOptions() {
    return {true, true, true, true, false};
}

std::unique_ptr<DSP::IFilter> CreatePluginFilter() {
    return std::make_unique<PluginsFilters::CFlanger>();
}

} // namespace Vantor::Audio::Plugin
