#include "plugin/io/ChannelCounts.h"

#include "dsp/IProcessInfo.h"

#include <algorithm>

namespace Vantor::Audio::Plugin {

CChannelCounts ResolveChannelCounts(const CChannelCounts& filter) {
    const auto [inputs, outputs] = filter;
    if (inputs == 0 && outputs == 0) return {2, 2};
    return {inputs == 0 ? outputs : inputs, outputs == 0 ? inputs : outputs};
}

CChannelCounts GetChannelCounts(const DSP::IIOConfiguration& configuration) {
    return ResolveChannelCounts(
        {configuration.GetInputs().GetCount(), configuration.GetOutputs().GetCount()});
}

int FindIOConfiguration(const DSP::IProcessInfo& filter, const CChannelCounts& channels) {
    const auto& configurations = filter.GetConfigurations();
    for (int i = 0; i < configurations.GetCount(); ++i)
        if (GetChannelCounts(configurations.GetItem(i)) == channels) return i;
    return -1;
}

CChannelCounts GetMaxChannelCounts(const DSP::IProcessInfo& filter) {
    CChannelCounts counts{filter.GetInputs().GetCount(), filter.GetOutputs().GetCount()};
    for (int i = 0; i < filter.GetConfigurations().GetCount(); ++i) {
        const DSP::IIOConfiguration& configuration = filter.GetConfigurations().GetItem(i);
        counts.inputs = std::max(counts.inputs, configuration.GetInputs().GetCount());
        counts.outputs = std::max(counts.outputs, configuration.GetOutputs().GetCount());
    }
    return counts;
}

} // namespace Vantor::Audio::Plugin
