#pragma once

#include "dsp/flanger/CFlanger.h"
#include "dsp/flanger/TStereoModulationFilter.h"

namespace PluginsFilters {

/// The stereo flanger: a mono one for each channel, with sweeps that lie apart by the spread.
class CStereoFlanger : public Vantor::Audio::DSP::TStereoModulationFilter<CFlanger, kPhase> {
public:
    CStereoFlanger() = default;
    CStereoFlanger(const CStereoFlanger& other) : IFilter(), TStereoModulationFilter(other) {}

    CStereoFlanger* Clone() const override { return new CStereoFlanger(*this); }
    const Vantor::Audio::DSP::CFilterProductInfo* GetProductInfo() const override;
};

} // namespace PluginsFilters
