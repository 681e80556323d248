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
        this->ProcessHalf(this->left_, 0, Spread(data, kLeft));
        this->ProcessHalf(this->right_, 1, Spread(data, kRight));
        half_.ReleaseObjects();
    }

    bool ProcessSilentInput(const CProcessData& data) override {
        const bool left = this->ProcessSilentHalf(this->left_, 0, Spread(data, kLeft));
        const bool right = this->ProcessSilentHalf(this->right_, 1, Spread(data, kRight));
        half_.ReleaseObjects();
        return left || right;
    }

private:
    // A quarter of a period each way at 100 %.
    static constexpr double kLeft = -0.25;
    static constexpr double kRight = 0.25;

    /// The block as one half sees it: with its own phase in place of the spread.
    CProcessData Spread(CProcessData data, double factor) {
        if (!data.variations) return data;
        half_.CopyFrom(*data.variations);
        half_.ScaleParam(kPhaseIndex, factor);
        data.variations = &half_;
        return data;
    }

    CBaseCoreDSPFilter::CParamInfos inputParams_;
    CFilterPropertiesVariations half_; // the inputs of one half, only during a call
};

} // namespace Vantor::Audio::DSP
