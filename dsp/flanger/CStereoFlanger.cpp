#include "dsp/flanger/CStereoFlanger.h"

namespace PluginsFilters {

/// Hosts see that of the plug-in, which has a version of its own.
const Vantor::Audio::DSP::CFilterProductInfo* CStereoFlanger::GetProductInfo() const {
    static const Vantor::Audio::DSP::CFilterProductInfo info(
        "Mireval Audio", "Mireval's Flanger 3 (Stereo)", "2.0", "Copyright Mireval Audio",
        "Classic Stereo Flanger Effect", 9, "");
    return &info;
}

} // namespace PluginsFilters
