#pragma once

#include "foundation/Core/values/IEnable.h"

namespace Vantor::AppEngine {
class ISkinModel;
}

namespace Vantor::Audio::Plugin {

/// The data models that belong to a plug-in rather than to one of its skins. Any of them may be
/// null. Their objects belong to a thread of their own: others reach them through proxies.
class IAudioPluginModel : public Core::IEnable {
public:
    /// The instance's own; it is what enabling and the events are about.
    virtual const AppEngine::ISkinModel* GetModel() const = 0;
    virtual AppEngine::ISkinModel* GetModel() = 0;
    /// Shared by all instances in the process.
    virtual const AppEngine::ISkinModel* GetSharedModel() const = 0;
    virtual AppEngine::ISkinModel* GetSharedModel() = 0;
    /// Shared too, and kept from one run of the host to the next.
    virtual const AppEngine::ISkinModel* GetGlobalModel() const = 0;
    virtual AppEngine::ISkinModel* GetGlobalModel() = 0;

    /// What the model would store changed.
    virtual Core::IEventProvider& GetStateChangedEvent() const = 0;
    /// So did something that belongs to the undo history.
    virtual Core::IEventProvider& GetTrackedStateChangedEvent() const = 0;
};

} // namespace Vantor::Audio::Plugin
