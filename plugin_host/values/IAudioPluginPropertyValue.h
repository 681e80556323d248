#pragma once

#include "datamodel/Objects/captured/IDynamicPropertyValue.h"
#include "datamodel/Objects/captured/ILoadOnDemand.h"
#include "dsp/IAudioInit.h"
#include "plugin/io/IPreferencesConnect.h"

#include <memory>
#include <string>

namespace Vantor::Audio::Plugin {
class IAudioPlugin;
}

namespace Vantor::Audio::PluginHost {

/// The value of a custom property that holds a hosted plug-in. Its copies share that plug-in: the
/// last one to go closes it, on its own thread.
class IAudioPluginPropertyValue : public DataModel::Objects::IDynamicPropertyValue,
                                  public DataModel::Objects::ILoadOnDemand,
                                  public DSP::IAudioInit,
                                  public Plugin::IPreferencesConnect {
public:
    static constexpr const char* kInterfaceId = "{1CB9A905-C305-400d-8779-1D74B17255AB}";

    virtual std::string GetDisplayName() const = 0;
    /// Null when none was chosen, or when it is not loaded yet or could not be.
    virtual std::shared_ptr<Plugin::IAudioPlugin> GetPlugin() const = 0;
};

} // namespace Vantor::Audio::PluginHost
