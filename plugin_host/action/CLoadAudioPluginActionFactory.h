#pragma once

#include "SkinEngine/model/actions/CBaseCustomAction.h"
#include "plugin_host/action/CHostingContext.h"

namespace Vantor::Audio::PluginHost {

/// Makes the actions through which a skin hosts other plug-ins. What it is given outlives the skin.
class CLoadAudioPluginActionFactory : public AppEngine::ICustomActionFactory {
public:
    /// The command tells the editor that its state has changed. The model, which may be null, has
    /// the preferences.
    CLoadAudioPluginActionFactory(AppEngine::ISkinWindow& window, Core::ICommand& stateChanged,
                                  AppEngine::ISkinModel* globalModel)
        : context_{window, stateChanged, globalModel} {}

    /// It never has anything to report.
    Core::IMessageLog* SetLog(Core::IMessageLog*) override { return nullptr; }
    std::unique_ptr<AppEngine::ICustomAction>
    Create(const Containers::IConstNamedAttributes& attributes,
           AppEngine::CSkinModelFactory& modelFactory) override;

private:
    CHostingContext context_;
};

} // namespace Vantor::Audio::PluginHost
