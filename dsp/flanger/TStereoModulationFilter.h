#pragma once

#include "datamodel/Objects/texts/CParamValueToText.h"
#include "dsp/CFilterPropertiesVariations.h"
#include "dsp/flanger/TStereoFromMonoFilter.h"

namespace Vantor::Audio::DSP {

/// A stereo filter of two mono filters with an oscillator each. In place of the parameter
/// `kPhaseIndex` of T, which shifts the oscillator in percent of its period, there is "Spread",
/// which shifts the two against each other: at 100 % by half a period.
template <class T, int kPhaseIndex>
class TStereoModulationFilter : public TStereoFromMonoFilter<T> {
    using Base = TStereoFromMonoFilter<T>;

public:
    TStereoModulationFilter() {
        const auto& mono = this->left_.GetInputParamsInfos();
        auto& params = inputParams_.GetStorage();
        params.Resize(mono.GetCount(), true);
        for (int i = 0; i < params.GetSize(); ++i)
            params[i] = mono.GetItem(i);

        using namespace DataModel::Objects;
        params[kPhaseIndex] =
            CParamInfo(kFloat, "Spread", "%", "Stereo effect proportion",
                       new CParamValueToText("%.0f", false, "{value}"), 0, 100, 100);
    }
    TStereoModulationFilter(const TStereoModulationFilter& other)
        : IFilter(), Base(other), inputParams_(other.inputParams_) {}

    TStereoModulationFilter* Clone() const override { return new TStereoModulationFilter(*this); }

    void Initialize(const CProcessConfig& config, double sampleRate) override {
        Base::Initialize(config, sampleRate);
        half_.Resize(this->left_, config.paramBlocks);
    }

    const CBaseCoreDSPFilter::CParamInfos& GetInputParamsInfos() const override {
        return inputParams_;
    }

    void SetInputProperties(const IConstFilterProperties& properties) override {
        CFilterProperties& half = half_.GetStartProperties();
        half.CopyFrom(properties);
        CDynamicParamsValues& values = half.GetParamsValues();
        const double spread = values.GetValue(kPhaseIndex);
        values.SetValue(kPhaseIndex, spread * kLeft);
        this->left_.SetInputProperties(half);
        values.SetValue(kPhaseIndex, spread * kRight);
        this->right_.SetInputProperties(half);
        half.ReleaseObjects();
    }

    void Process(const CProcessData& data) override {
        ForBothHalves(data, [](T& half, int channel, const CProcessData& block) {
            Base::ProcessHalf(half, channel, block);
        });
    }

    bool ProcessSilentInput(const CProcessData& data) override {
        bool sounds = false;
        ForBothHalves(data, [&](T& half, int channel, const CProcessData& block) {
            sounds |= Base::ProcessSilentHalf(half, channel, block);
        });
        return sounds;
    }

private:
    // A quarter of a period each way at 100 %.
    static constexpr double kLeft = -0.25;
    static constexpr double kRight = 0.25;

    /// Hands each half the block as it sees it: with its own phase in place of the spread.
    template <class Run>
    void ForBothHalves(CProcessData data, Run run) {
        if (data.variations) {
            half_.CopyFrom(*data.variations);
            half_.ScaleParam(kPhaseIndex, kLeft);
            data.variations = &half_;
        }
        run(this->left_, 0, data);
        if (data.variations) half_.ScaleParam(kPhaseIndex, kRight / kLeft);
        run(this->right_, 1, data);
        half_.ReleaseObjects();
    }

    CBaseCoreDSPFilter::CParamInfos inputParams_;
    CFilterPropertiesVariations half_; // the inputs of one half, only during a call
};

} // namespace Vantor::Audio::DSP
