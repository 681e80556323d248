#pragma once

#include "dsp/IAudioInit.h"
#include "foundation/Core/values/IValue.h"
#include "plugin/editor/IPluginGUIConnections.h"

namespace Vantor::Audio::Plugin {

/// How the plug-in processes sound at the moment.
inline DSP::CAudioSettings GetAudioSettings(const IPluginGUIConnections& connections) {
    return {.sampleRate = connections.GetSampleRate()->GetValue(),
            .maxBlockSize = static_cast<int>(connections.GetMaxBlockSize()->GetValue()),
            .connectedInputs = connections.GetConnectedInputsCount()->GetValue(),
            .connectedOutputs = connections.GetConnectedOutputsCount()->GetValue()};
}

} // namespace Vantor::Audio::Plugin
