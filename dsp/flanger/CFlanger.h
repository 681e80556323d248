#pragma once

#include "dsp/CBaseCoreDSPFilter.h"
#include "dsp/flanger/CFlangerChannel.h"

namespace PluginsFilters {

/// The mono flanger: its channel of sound behind the interface of a filter. All its parameters can
/// move during a block.
class CFlanger : public Vantor::Audio::DSP::CBaseCoreDSPFilter {
public:
    CFlanger();
    CFlanger(const CFlanger&) = default;

    CFlanger* Clone() const override { return new CFlanger(*this); }
    const Vantor::Audio::DSP::CFilterProductInfo* GetProductInfo() const override;
    const Vantor::Audio::DSP::IProcessInfo& GetProcessInfo() const override;

protected:
    void OnInitialize(const Vantor::Audio::DSP::CProcessConfig& config, double sampleRate) override;
    void OnReset() override;
    void OnSkip(int samples) override;
    void OnUpdateParams(const CValues<double>& values) override;
    void OnProcess(const Vantor::Containers::IConstVector<Vantor::Audio::DSP::IAudioStream>& inputs,
                   Vantor::Containers::IVector<Vantor::Audio::DSP::IAudioStream>& outputs,
                   int samples,
                   const Vantor::Audio::DSP::IConstFilterPropertiesVariations* variations) override;

private:
    CFlangerChannel channel_;
};

} // namespace PluginsFilters
