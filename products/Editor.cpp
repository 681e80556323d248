#include "plugin/vst/entry/Product.h"
#include "plugin_gui/CAudioPluginSkinGUI.h"
#include "plugin_host/action/CLoadAudioPluginActionFactory.h"

namespace Vantor::Audio::Plugin {

// All products have the same editor, whose skins may host other plug-ins.
std::unique_ptr<IPluginGUI> CreatePluginGUI() {
    return std::make_unique<CAudioPluginSkinGUI>([](auto& window, auto& stateChanged, auto* model) {
        return std::make_unique<PluginHost::CLoadAudioPluginActionFactory>(window, stateChanged,
                                                                           model);
    });
}

} // namespace Vantor::Audio::Plugin
