#include "plugin_host/action/CLoadAudioPluginActionFactory.h"

#include "plugin_host/action/CLoadAudioPluginAction.h"

namespace Vantor::Audio::PluginHost {

std::unique_ptr<AppEngine::ICustomAction>
CLoadAudioPluginActionFactory::Create(const Containers::IConstNamedAttributes& attributes,
                                      AppEngine::CSkinModelFactory&) {
    return std::make_unique<CLoadAudioPluginAction>(context_, attributes);
}

} // namespace Vantor::Audio::PluginHost
