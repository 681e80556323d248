#include "dsp/CLegacyPresets.h"

#include <algorithm>

namespace Vantor::Audio::DSP {

CLegacyPresets::CLegacyPresets(int count, const CLegacyPreset* presets)
    : presets_(presets, presets + (presets ? count : 0)) {}

int CLegacyPresets::GetFormat0Count() const {
    return static_cast<int>(std::count_if(presets_.begin(), presets_.end(), [](const auto& preset) {
        return preset.GetFormat() == 0;
    }));
}

} // namespace Vantor::Audio::DSP
