#include "dsp/CLegacyPresets.h"

#include <algorithm>

namespace Vantor::Audio::DSP {

CLegacyPresets::CLegacyPresets(int count, const CLegacyPreset* presets) {
    if (presets) presets_.assign(presets, presets + count);
}

int CLegacyPresets::GetFormat0Count() const {
    return static_cast<int>(std::count_if(presets_.begin(), presets_.end(), [](const auto& preset) {
        return preset.GetFormat() == 0;
    }));
}

} // namespace Vantor::Audio::DSP
