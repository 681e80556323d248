#pragma once

namespace Vantor::Audio::DSP {
class IIOConfiguration;
class IProcessInfo;
} // namespace Vantor::Audio::DSP

namespace Vantor::Audio::Plugin {

struct CChannelCounts {
    int inputs = 0;
    int outputs = 0;
    bool operator==(const CChannelCounts&) const = default;
};

/// What a host is told in place of a filter's own counts. Hosts expect sound on both sides of an
/// effect: a side without channels gets as many as the other one, and an effect without any is
/// stereo.
CChannelCounts ResolveChannelCounts(const CChannelCounts& filter);
CChannelCounts GetChannelCounts(const DSP::IIOConfiguration& configuration);

/// The number of the filter's configuration that a host sees with these channels; -1 stands for the
/// main one, and for none.
int FindIOConfiguration(const DSP::IProcessInfo& filter, const CChannelCounts& channels);

/// The most channels that the filter itself works with on each side.
CChannelCounts GetMaxChannelCounts(const DSP::IProcessInfo& filter);

} // namespace Vantor::Audio::Plugin
