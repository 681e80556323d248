#pragma once

#include "foundation/Core/events/TCommand.h"
#include "plugin/vst/CVSTMIDIOutput.h"
#include "plugin/vst/CVSTParamsAdapter.h"

namespace Vantor::Audio::Plugin {
class CAudioPluginInternalsBase;
}

namespace VantorExt::VSTPlugin {

/// The filter's output parameters on their way to the host: as values that it shows and, where the
/// user wants it, as automation and as MIDI controllers.
class CVSTOutputs {
public:
    /// `firstIndex` is the host's number of the first one.
    CVSTOutputs(AudioEffectX& effect, Vantor::Audio::Plugin::CAudioPluginInternalsBase& core,
                int firstIndex);

    CConstVSTParamsAdapter& GetParams() { return params_; }
    /// Only shows the present values: for while the host does not process.
    Vantor::Core::ICommand* GetOutputsChangedCommand() { return &onOutputsChanged_; }

    /// For the thread that holds the processing lock.
    void PublishOutputs();
    /// What is recorded as automation is one gesture from its first value to here.
    void EndGestures();

private:
    void PublishParams();
    void OnOutputsChanged();

    AudioEffectX& effect_;
    Vantor::Audio::Plugin::CAudioPluginInternalsBase& core_;
    CConstVSTParamsAdapter params_;
    CVSTMIDIOutput midi_;
    Vantor::Core::TCommand<CVSTOutputs> onOutputsChanged_{this, &CVSTOutputs::OnOutputsChanged};
};

} // namespace VantorExt::VSTPlugin
