#include "dsp/flanger/CFlangerChannel.h"

#include "foundation/Core/TLookupTable.h"
#include "math/FunctionsLibrary.h"

#include <algorithm>
#include <cmath>

namespace PluginsFilters {

using Vantor::Audio::DSP::Algorithm::CLFO;

namespace {

constexpr int kOscillatorSize = 4096;

// Twice the longest sweep, in seconds.
constexpr float kLineLength = 0.04f;

double DecibelsToGain(double decibels) {
    using CGainTable =
        Vantor::Core::TLookupTable<double, Vantor::Core::TLinearInterpolator<double, double>>;
    static const CGainTable table(1024, Vantor::Math::FunctionsLibrary::FromdB, -60, 60);
    return table.Lookup(decibels);
}

} // namespace

struct CFlangerChannel::CSteady {
    CCoefficients all;
    const CCoefficients& operator[](int) const { return all; }
};

struct CFlangerChannel::CRamp {
    const CCoefficients* each;
    const CCoefficients& operator[](int i) const { return each[i]; }
};

CFlangerChannel::CFlangerChannel()
    : triangle_(kOscillatorSize), sine_(kOscillatorSize), oscillator_(&sine_) {
    triangle_.FillTriangle();
    sine_.FillSine(-1, 1);
}

CFlangerChannel::CFlangerChannel(const CFlangerChannel& other)
    : sampleRate_(other.sampleRate_), delayInMs_(other.delayInMs_), hasValues_(other.hasValues_),
      coefficients_(other.coefficients_), values_(other.values_), increments_(other.increments_),
      inputLine_(other.inputLine_), feedbackLine_(other.feedbackLine_), triangle_(kOscillatorSize),
      sine_(kOscillatorSize),
      oscillator_(other.oscillator_ == &other.triangle_ ? &triangle_ : &sine_) {
    triangle_.FillTriangle();
    sine_.FillSine(-1, 1);
}

void CFlangerChannel::SetSampleRate(double sampleRate) {
    const int longestDelay = static_cast<int>(sampleRate * kLineLength) + 1;
    inputLine_.Resize(longestDelay);
    feedbackLine_.Resize(longestDelay);

    if (sampleRate_ == sampleRate) return;
    sampleRate_ = sampleRate;
    if (!hasValues_) return;
    values_[kDelay] = delayInMs_ * sampleRate_ * 0.001;
    UpdateCoefficients();
}

void CFlangerChannel::Reset() {
    inputLine_.Clear();
    feedbackLine_.Clear();
    oscillator_->ResetPhase();
}

void CFlangerChannel::Skip(int samples) {
    inputLine_.Skip(samples);
    feedbackLine_.Skip(samples);
    oscillator_->phase += oscillator_->increment * samples;
    oscillator_->Wrap();
}

void CFlangerChannel::SetValues(const CValueBlock& values) {
    if (Convert(values, values_)) {
        delayInMs_ = values.GetValue(kDelay);
        hasValues_ = true;
    }
    UpdateCoefficients();
}

void CFlangerChannel::SetIncrements(int variation, const CValueBlock& increments) {
    Convert(increments, increments_[static_cast<std::size_t>(variation)]);
}

bool CFlangerChannel::Convert(const CValueBlock& block, CValues& values) const {
    if (block.GetCount() != kFlangerParamCount) return false;
    for (int i = 0; i < kFlangerParamCount; ++i)
        values[static_cast<std::size_t>(i)] = block.GetValue(i);
    for (const EFlangerParam percent : {kDry, kFeedforward, kFeedback, kDepth, kPhase})
        values[percent] *= 0.01;
    values[kDelay] = values[kDelay] * sampleRate_ * 0.001;
    return true;
}

void CFlangerChannel::UpdateCoefficients() {
    UpdateGains();
    UpdateSweep();
    UpdateOscillator();
}

void CFlangerChannel::UpdateGains() {
    const double gain = DecibelsToGain(values_[kGain]);
    coefficients_.dryGain = static_cast<float>(gain * values_[kDry]);
    coefficients_.feedforwardGain = static_cast<float>(gain * values_[kFeedforward]);
}

void CFlangerChannel::UpdateSweep() {
    coefficients_.feedback = static_cast<float>(values_[kFeedback]);
    coefficients_.delay = static_cast<float>(values_[kDelay]);
    coefficients_.depth = static_cast<float>(values_[kDepth]);
}

void CFlangerChannel::UpdateOscillator() {
    const double shape = values_[kShape];
    CLFO* chosen = oscillator_;
    if (shape == 0 || std::isnan(shape)) chosen = &sine_;
    if (shape == 1) chosen = &triangle_;
    chosen->phase = oscillator_->phase;
    oscillator_ = chosen;
    oscillator_->SetRateAndPhase({values_[kRate], static_cast<float>(values_[kPhase])},
                                 sampleRate_);
}

void CFlangerChannel::Process(const float* input, int inputStride, float* output, int outputStride,
                              int samples, int variations) {
    if (inputLine_.size == 0 || feedbackLine_.size == 0) return;

    float sweep[kRun];
    for (int done = 0; done < samples; done += kRun) {
        const int count = std::min(samples - done, kRun);
        if (variations == 0) {
            oscillator_->Read(sweep, count);
            ProcessRun(input, inputStride, output, outputStride, count, sweep,
                       CSteady{coefficients_});
        } else {
            CCoefficients coefficients[kRun];
            ReadRamp(sweep, coefficients, count, variations);
            ProcessRun(input, inputStride, output, outputStride, count, sweep, CRamp{coefficients});
        }
        input += static_cast<std::ptrdiff_t>(count) * inputStride;
        output += static_cast<std::ptrdiff_t>(count) * outputStride;
    }
    oscillator_->Wrap();
}

// What does not move is not computed again: of the increments usually one is not 0.
void CFlangerChannel::ReadRamp(float* sweep, CCoefficients* coefficients, int samples,
                               int variations) {
    const auto moves = [&](std::initializer_list<EFlangerParam> params) {
        return std::any_of(params.begin(), params.end(), [&](EFlangerParam param) {
            return increments_[0][param] != 0 || (variations > 1 && increments_[1][param] != 0);
        });
    };
    const bool gainsMove = moves({kGain, kDry, kFeedforward});
    const bool oscillatorMoves = moves({kRate, kShape, kPhase});

    for (int i = 0; i < samples; ++i) {
        coefficients[i] = coefficients_;
        sweep[i] = oscillator_->Read();

        for (int k = variations - 1; k > 0; --k)
            for (int p = 0; p < kFlangerParamCount; ++p)
                increments_[k - 1][p] += increments_[k][p];
        for (int p = 0; p < kFlangerParamCount; ++p)
            values_[p] += increments_[0][p];
        if (gainsMove) UpdateGains();
        if (oscillatorMoves) UpdateOscillator();
        UpdateSweep();
    }
}

template <class Course>
void CFlangerChannel::ProcessRun(const float* input, int inputStride, float* output,
                                 int outputStride, int samples, const float* sweep,
                                 Course coefficients) {
    int delays[kRun];
    float fractions[kRun];
    for (int i = 0; i < samples; ++i) {
        const float delay = (sweep[i] * coefficients[i].depth + 1) * coefficients[i].delay;
        delays[i] = static_cast<int>(delay);
        fractions[i] = delay - static_cast<float>(delays[i]);
    }

    float* const past = inputLine_.data.get();
    float* const echo = feedbackLine_.data.get();
    const unsigned mask = static_cast<unsigned>(inputLine_.mask);
    unsigned now = static_cast<unsigned>(inputLine_.position);
    for (int i = 0; i < samples; ++i) {
        const float in = *input;
        const float x = std::isfinite(in) ? in : 0;
        const unsigned near = (now - static_cast<unsigned>(delays[i]) - 1) & mask;
        const unsigned far = (near - 1) & mask;
        const float fraction = fractions[i];

        past[now] = x;
        float y = x * coefficients[i].dryGain;
        y += (echo[near] + (echo[far] - echo[near]) * fraction) * coefficients[i].feedback;
        // Denormals would slow the loop down, and what is not finite would never leave it.
        if (!std::isnormal(y)) y = 0;
        echo[now] = y;
        *output = y + (past[near] + (past[far] - past[near]) * fraction) *
                          coefficients[i].feedforwardGain;

        now = (now + 1) & mask;
        input += inputStride;
        output += outputStride;
    }
    inputLine_.position = feedbackLine_.position = static_cast<int>(now);
}

} // namespace PluginsFilters
