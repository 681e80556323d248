/*
 * Makes a new plug-in instance at each call of the entry point. It asks the host for its version,
 * gathers the product's filter, GUI and infos into a package, initializes the filter and moves the
 * package into a CVSTPlug, whose AEffect the host receives.
 */
#include "plugin/vst/VSTPluginMain.h"

#include "dsp/CFilterProductInfo.h"
#include "dsp/CProcessConfig.h"
#include "plugin/vst/CVSTPlug.h"
#include "plugin/vst/Product.h"
#include "plugin/vst/VSTPlugEditor.h"

using namespace Vantor::Audio::Plugin;
using namespace VantorExt::VSTPlugin;

namespace {

CPackageDescriptor DescribePackage() {
    CPackageDescriptor package;
    package.filter = CreatePluginFilter();
    package.gui = CreatePluginGUI();
    package.productInfo = &GetPluginObjectInfo();
    package.packageInfo = &GetPluginPackageInfo();
    package.options = {true, true, true, true, false};
    return package;
}

} // namespace

AEffect* VSTPluginMain(audioMasterCallback host) {
    // A host that answers 0 is turned away before anything is created.
    if (!host(nullptr, audioMasterVersion, 0, 0, nullptr, 0)) return nullptr;

    CPackageDescriptor package = DescribePackage();
    // The plug-in core reads the filter's outputs before it starts it.
    package.filter->Initialize({.applyDefaults = true}, 44100);
    // Read before the package is moved away, as the editor below still needs the GUI. It is null
    // for a product without one.
    IPluginGUI* const gui = package.gui.get();
    auto* const effect = new CVSTPlug(host, std::move(package));
    effect->setUniqueID(GetPluginUniqueID());
    if (gui) effect->setEditor(new VSTPlugEditor(*effect, *gui));
    return effect->getAeffect();
}

AEffect* main_macho(audioMasterCallback host) {
    return VSTPluginMain(host);
}
