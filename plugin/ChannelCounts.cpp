#include "plugin/ChannelCounts.h"

#include "dsp/IProcessInfo.h"

namespace Vantor::Audio::Plugin {

CChannelCounts GetChannelCounts(const DSP::IIOConfiguration& configuration) {
    const int inputs = configuration.GetInputs().GetCount();
    const int outputs = configuration.GetOutputs().GetCount();
    if (inputs == 0 && outputs == 0) return {2, 2};
    return {inputs == 0 ? outputs : inputs, outputs == 0 ? inputs : outputs};
}

} // namespace Vantor::Audio::Plugin
