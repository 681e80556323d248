#include "dsp/flanger/CFlangerChannel.h"

#include "foundation/Core/Limit.h"
#include "foundation/Core/TLookupTable.h"
#include "math/FunctionsLibrary.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace PluginsFilters {

using Vantor::Audio::DSP::Algorithm::CLFO;
using Vantor::Core::Limit;

namespace {

constexpr int kOscillatorSize = 4096;

// Twice the longest sweep, in seconds.
constexpr float kLineLength = 0.04f;

constexpr double kMaxSampleRate = 1e7;
constexpr double kMinGain = -60; // dB
constexpr double kMaxGain = 20;
constexpr double kMaxRate = 20; // Hz

// The oscillator reads its table through an int, which this leaves room for a run in.
constexpr double kMaxPhase = 1 << 30;

double DecibelsToGain(double decibels) {
    using CGainTable =
        Vantor::Core::TLookupTable<double, Vantor::Core::TLinearInterpolator<double, double>>;
    static const CGainTable table(1024, Vantor::Math::FunctionsLibrary::FromdB, -60, 60);
    return table.Lookup(decibels);
}

// The standard library's tests compare floats, which takes the signal path noticeably longer than a
// look at the exponent: all ones if the value is not finite, all zeros if it is a denormal or zero.
constexpr unsigned kExponent = 0x7f800000;

unsigned GetExponent(float value) {
    return std::bit_cast<unsigned>(value) & kExponent;
}

bool IsFinite(float value) {
    return GetExponent(value) != kExponent;
}

bool IsNormal(float value) {
    return IsFinite(value) && GetExponent(value) != 0;
}

} // namespace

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
    const int longestDelay =
        static_cast<int>(Limit(sampleRate, 0, kMaxSampleRate) * kLineLength) + 1;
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
    if (sampleRate_ == 0 || std::isnan(sampleRate_)) return;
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

CFlangerChannel::CValues CFlangerChannel::Limited(CValues values) const {
    // At full depth the sweep doubles the delay, and the interpolation reads two samples more.
    const int longestDelay = std::max(inputLine_.size - 2, 0) / 2;
    for (const EFlangerParam fraction : {kDry, kFeedforward, kFeedback, kDepth, kPhase})
        values[fraction] = Limit(values[fraction], -1, 1);
    values[kGain] = Limit(values[kGain], kMinGain, kMaxGain);
    values[kDelay] = Limit(values[kDelay], 0, longestDelay);
    values[kRate] = Limit(values[kRate], 0, Limit(sampleRate_ / 2, 0, kMaxRate));
    return values;
}

// A straight course whose first and last sample lie within the limits never leaves them.
bool CFlangerChannel::StaysWithinLimits(int samples) const {
    CValues last = values_;
    for (int p = 0; p < kFlangerParamCount; ++p)
        last[p] += increments_[0][p] * (samples - 1);
    return increments_[1] == CValues() && Limited(values_) == values_ && Limited(last) == last;
}

void CFlangerChannel::UpdateCoefficients() {
    const CValues values = Limited(values_);
    const double gain = DecibelsToGain(values[kGain]);
    coefficients_.dryGain = {static_cast<float>(gain * values[kDry])};
    coefficients_.feedforwardGain = {static_cast<float>(gain * values[kFeedforward])};
    coefficients_.feedback = {static_cast<float>(values[kFeedback])};
    coefficients_.delay = {static_cast<float>(values[kDelay])};
    coefficients_.depth = {static_cast<float>(values[kDepth])};
    SetOscillator(values);
}

// Between the shapes the oscillator stays what it is.
void CFlangerChannel::SetOscillator(const CValues& values) {
    const double shape = values[kShape];
    CLFO* chosen = oscillator_;
    if (shape == 0 || std::isnan(shape)) chosen = &sine_;
    if (shape == 1) chosen = &triangle_;
    chosen->phase = oscillator_->phase;
    oscillator_ = chosen;
    oscillator_->SetRateAndPhase({values[kRate], static_cast<float>(values[kPhase])}, sampleRate_);
}

void CFlangerChannel::Process(const float* input, int inputStride, float* output, int outputStride,
                              int samples, int variations) {
    if (inputLine_.size == 0 || feedbackLine_.size == 0) return;

    if (variations < 2) increments_[1].fill(0); // nothing changes the increments
    const bool needsLimits = variations > 0 && !StaysWithinLimits(samples);
    float sweep[kRun];
    for (int done = 0; done < samples; done += kRun) {
        const int count = std::min(samples - done, kRun);
        if (std::abs(oscillator_->phase) > kMaxPhase) oscillator_->Wrap();
        if (variations == 0) {
            oscillator_->Read(sweep, count);
            ProcessRun(input, inputStride, output, outputStride, count, sweep, coefficients_);
        } else {
            CRamp ramp;
            ReadRamp(sweep, ramp, count, needsLimits);
            ProcessRun(input, inputStride, output, outputStride, count, sweep, ramp);
        }
        input += static_cast<std::ptrdiff_t>(count) * inputStride;
        output += static_cast<std::ptrdiff_t>(count) * outputStride;
    }
    oscillator_->Wrap();
    if (variations > 0) UpdateCoefficients();
}

bool CFlangerChannel::Moves(EFlangerParam param) const {
    return increments_[0][param] != 0 || increments_[1][param] != 0;
}

// The oscillator is set after each sample, for the next. While none of its values moves, once is
// enough; that once starts a clone's, which stands still for the first sample.
void CFlangerChannel::ReadMovingSweep(float* sweep, const CCourse& course, int samples) {
    const int oneByOne = Moves(kRate) || Moves(kShape) || Moves(kPhase) ? samples : 1;
    for (int i = 0; i < oneByOne; ++i) {
        sweep[i] = oscillator_->Read();
        SetOscillator(course[i + 1]);
    }
    oscillator_->Read(sweep + oneByOne, samples - oneByOne);
}

// Usually one parameter moves, so what costs most is not computed again without need.
void CFlangerChannel::ReadRamp(float* sweep, CRamp& ramp, int samples, bool needsLimits) {
    CCourse course;
    CValues values = values_;
    CValues increments = increments_[0];
    const CValues changes = increments_[1];
    for (int i = 0; i < samples; ++i) {
        course[i] = values;
        for (int p = 0; p < kFlangerParamCount; ++p) {
            increments[p] += changes[p];
            values[p] += increments[p];
        }
    }
    course[samples] = values_ = values;
    increments_[0] = increments;
    for (int i = 0; needsLimits && i <= samples; ++i)
        course[i] = Limited(course[i]);

    const bool gainMoves = Moves(kGain);
    double gain = DecibelsToGain(course[0][kGain]);
    for (int i = 0; i < samples; ++i) {
        if (gainMoves) gain = DecibelsToGain(course[i][kGain]);
        ramp.dryGain[i] = static_cast<float>(gain * course[i][kDry]);
        ramp.feedforwardGain[i] = static_cast<float>(gain * course[i][kFeedforward]);
        ramp.feedback[i] = static_cast<float>(course[i][kFeedback]);
        ramp.delay[i] = static_cast<float>(course[i][kDelay]);
        ramp.depth[i] = static_cast<float>(course[i][kDepth]);
    }
    ReadMovingSweep(sweep, course, samples);
}

template <class Coefficients>
void CFlangerChannel::ProcessRun(const float* input, int inputStride, float* output,
                                 int outputStride, int samples, const float* sweep,
                                 const Coefficients& coefficients) {
    const unsigned mask = static_cast<unsigned>(inputLine_.mask);
    unsigned now = static_cast<unsigned>(inputLine_.position);

    // The delays don't depend on the sound: computed ahead, in a loop that becomes vector code.
    unsigned near[kRun];
    unsigned far[kRun];
    float fractions[kRun];
    for (int i = 0; i < samples; ++i) {
        const float delay = (sweep[i] * coefficients.depth[i] + 1) * coefficients.delay[i];
        const int whole = static_cast<int>(delay);
        fractions[i] = delay - static_cast<float>(whole);
        near[i] = (now + i - whole - 1) & mask;
        far[i] = (now + i - whole - 2) & mask;
    }

    float* const past = inputLine_.data.get();
    float* const echo = feedbackLine_.data.get();
    for (int i = 0; i < samples; ++i) {
        const float fraction = fractions[i];
        float x = input[static_cast<std::ptrdiff_t>(i) * inputStride];
        if (!IsFinite(x)) x = 0;
        past[now] = x;
        float y = x * coefficients.dryGain[i];
        y += (echo[near[i]] + (echo[far[i]] - echo[near[i]]) * fraction) * coefficients.feedback[i];
        // Denormals would slow the loop down, and what is not finite would never leave it.
        if (!IsNormal(y)) y = 0;
        echo[now] = y;
        y += (past[near[i]] + (past[far[i]] - past[near[i]]) * fraction) *
             coefficients.feedforwardGain[i];
        output[static_cast<std::ptrdiff_t>(i) * outputStride] = IsFinite(y) ? y : 0;
        now = (now + 1) & mask;
    }
    inputLine_.position = feedbackLine_.position = static_cast<int>(now);
}

} // namespace PluginsFilters
