#pragma once

namespace Vantor::Core {
class ICommand;
}

namespace Vantor::Containers {
class INamedAttributes;
}

namespace Vantor::Audio::Plugin {
class IPluginGUIConnections;
}

namespace Vantor::AppEngine {

class ISkinModel;
class ISkinModelExposure;

/// Sets the variables, all beginning with "PLUGIN_", that tell a skin what the plug-in is and has.
void ExposePluginDefines(const Audio::Plugin::IPluginGUIConnections& plugin,
                         Containers::INamedAttributes& defines);

/// What runs, on the model's thread, when an exposed object changes. Each may be null, and outlives
/// the model's objects.
struct CExposureHooks {
    // For every change of an input or of a MIDI setting, whoever made it.
    Core::ICommand* stateChanged = nullptr;
    Core::ICommand* trackedStateChanged = nullptr;
    // Only when a MIDI setting is changed through the model.
    Core::ICommand* stopDefaultMIDIInput = nullptr;
    Core::ICommand* stopDefaultMIDIOutput = nullptr;
};

/// Adds the requested ones of the plug-in's objects, "dsp.*" and "midi.*", to the model as proxies
/// on its timers. Null requests all. Disconnect the model before the plug-in goes.
void ExposePluginObjects(const Audio::Plugin::IPluginGUIConnections& plugin, ISkinModel& model,
                         const ISkinModelExposure* requests, const CExposureHooks& hooks);

} // namespace Vantor::AppEngine
