#pragma once

namespace Vantor::Audio::DSP {
class IIOConfiguration;
}

namespace Vantor::Audio::Plugin {

struct CChannelCounts {
    int inputs = 0;
    int outputs = 0;
    bool operator==(const CChannelCounts&) const = default;
};

/// The channels that a host is told of. Hosts expect sound on both sides of an effect: a side
/// without channels gets as many as the other one, and an effect without any is stereo.
CChannelCounts GetChannelCounts(const DSP::IIOConfiguration& configuration);

} // namespace Vantor::Audio::Plugin
