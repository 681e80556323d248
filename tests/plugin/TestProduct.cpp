#include "tests/plugin/TestProduct.h"

#include "dsp/CPackageInfo.h"
#include "plugin/vst/entry/Product.h"

namespace Vantor::Audio::Plugin {

CTestProduct testProduct;

bool CanCreatePlugin() {
    return testProduct.canCreate;
}

const DSP::CFilterProductInfo& GetPluginObjectInfo() {
    static const DSP::CFilterProductInfo info("Maker", "Test Product", "3.1.2", "", "", 5, "Test");
    return info;
}

const IPackageInfo& GetPluginPackageInfo() {
    static const CPackageInfo info("Maker", "Tests", "Plain");
    return info;
}

int GetPluginUniqueID() {
    return CCONST('t', 'e', 's', 't');
}

double GetPluginOutputRefreshRate() {
    return 50;
}

CPluginOptions GetPluginOptions() {
    return {true, true, true, true, false};
}

std::unique_ptr<DSP::IFilter> CreatePluginFilter() {
    return std::move(testProduct.filter);
}

std::unique_ptr<IPluginGUI> CreatePluginGUI() {
    return std::move(testProduct.gui);
}

} // namespace Vantor::Audio::Plugin
