/*
 * Both exported names take one path: check the host and the product, collect what the product
 * supplies, initialize its filter and wrap it all in an effect. A refusal on the way, or an
 * exception derived from std::exception, reaches the host as a null AEffect.
 */
#include "plugin/vst/entry/VSTPluginMain.h"

#include "dsp/CFilterProductInfo.h"
#include "dsp/CProcessConfig.h"
#include "plugin/vst/CVSTPlug.h"
#include "plugin/vst/VSTPlugEditor.h"
#include "plugin/vst/entry/Product.h"

#include <exception>

using namespace Vantor::Audio::Plugin;
using namespace VantorExt::VSTPlugin;

namespace {

bool SpeaksVST(audioMasterCallback host) {
    // The null test has to come first, as the version is asked through the same pointer.
    return host && host(nullptr, audioMasterVersion, 0, 0, nullptr, 0) != 0;
}

/// The host is going to own it.
AudioEffect* CreateVSTPlug(audioMasterCallback host, int uniqueID, CPackageDescriptor package) {
    // A missing filter must be caught here, because Initialize is called through the pointer next.
    if (!package.filter || !SpeaksVST(host)) return nullptr;
    // The plug-in core reads the filter's outputs before it starts it.
    package.filter->Initialize({.applyDefaults = true}, 44100);
    // Read before the package is moved away; the editor below is built on it.
    IPluginGUI* const gui = package.gui.get();
    auto* const effect = new CVSTPlug(host, std::move(package));
    effect->setUniqueID(uniqueID);
    if (gui) effect->setEditor(new VSTPlugEditor(*effect, *gui));
    return effect;
}

AudioEffect* createEffectInstance(audioMasterCallback host) {
    if (!CanCreatePlugin()) return nullptr;
    CPackageDescriptor package;
    // Runs before the assignments, so that the product's own values replace what it may have set
    // in the same fields.
    InitPluginDescription(package);
    package.filter = CreatePluginFilter();
    package.gui = CreatePluginGUI();
    package.productInfo = &GetPluginObjectInfo();
    package.packageInfo = &GetPluginPackageInfo();
    package.outputRefreshRate = GetPluginOutputRefreshRate();
    package.options = GetPluginOptions();
    return CreateVSTPlug(host, GetPluginUniqueID(), std::move(package));
}

} // namespace

AEffect* VSTPluginMain(audioMasterCallback host) {
    try {
        // The host is checked before createEffectInstance, so that one without VST costs no filter
        // and no GUI.
        AudioEffect* const effect = SpeaksVST(host) ? createEffectInstance(host) : nullptr;
        return effect ? effect->getAeffect() : nullptr;
    } catch (const std::exception&) {
        return nullptr; // out of memory or threads: hosts catch nothing
    }
}

AEffect* main_macho(audioMasterCallback host) {
    return VSTPluginMain(host);
}
