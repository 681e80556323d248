/*
 * Computes the flanger's sound for one channel: the input and its echoes go into two ring buffers,
 * which are read at a delay that a slow oscillator sweeps. Parameters are kept in values_,
 * converted but not limited, and become limited coefficients for the signal path. Process works in
 * short runs; each gets its sweep first and, if parameters move, a ramp with coefficients for
 * every sample, and then goes through ProcessRun. SetSampleRate has to come before SetValues, and
 * both before sound. The two lines share size and position, so what is done to one must be done to
 * the other.
 */
#include "dsp/flanger/CFlangerChannel.h"

#include "foundation/Core/Limit.h"
#include "foundation/Core/TLookupTable.h"
#include "math/FunctionsLibrary.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <limits>

namespace PluginsFilters {

using Vantor::Audio::DSP::Algorithm::CLFO;
using Vantor::Core::Limit;

namespace {

constexpr int kOscillatorSize = 4096;

// Twice the longest sweep, in seconds.
constexpr float kLineLength = 0.04f;

// Bounds the memory for the lines, to about 400,000 samples each, and keeps the cast of their
// length to int within range.
constexpr double kMaxSampleRate = 1e7;
// Both gain limits lie within the -60 to 60 dB that the gain table covers.
constexpr double kMinGain = -60; // dB
constexpr double kMaxGain = 20;
constexpr double kMaxRate = 20; // Hz

// The oscillator reads its table through an int, which this leaves room for a run in.
constexpr double kMaxPhase = 1 << 30;

constexpr double kInfinity = std::numeric_limits<double>::infinity();

using CGainTable =
    Vantor::Core::TLookupTable<double, Vantor::Core::TLinearInterpolator<double, double>>;

/// From decibels to factors.
const CGainTable& GetGainTable() {
    static const CGainTable table(1024, Vantor::Math::FunctionsLibrary::FromdB, -60, 60);
    return table;
}

// The standard library's tests compare floats, which takes the signal path noticeably longer than a
// look at the exponent: all ones if the value is not finite, all zeros if it is a denormal or zero.
constexpr unsigned kExponent = 0x7f800000;

// For example, 1.0 gives 0x3f800000, infinity and NaN give 0x7f800000, and 0 gives 0. The sign bit
// is masked out.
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

// Copies the sound so far but builds its own oscillators, whose phase and increment start afresh.
// The pointer is translated to the member of the same shape; copied as it is, it would lead into
// the other object.
CFlangerChannel::CFlangerChannel(const CFlangerChannel& other)
    : sampleRate_(other.sampleRate_), delayInMs_(other.delayInMs_), hasValues_(other.hasValues_),
      coefficients_(other.coefficients_), values_(other.values_), increments_(other.increments_),
      inputLine_(other.inputLine_), feedbackLine_(other.feedbackLine_), triangle_(kOscillatorSize),
      sine_(kOscillatorSize),
      oscillator_(other.oscillator_ == &other.triangle_ ? &triangle_ : &sine_) {
    triangle_.FillTriangle();
    sine_.FillSine(-1, 1);
}

// The lines are sized before the coefficients are worked out, since the limit of the delay comes
// from their size. Only the delay is stored in samples, so it alone is converted again from
// milliseconds: 5 ms are 240 samples at 48000 Hz and 480 at 96000 Hz.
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
    // The other oscillator needs no reset: it takes over the phase of this one when it is chosen.
    oscillator_->ResetPhase();
}

void CFlangerChannel::Skip(int samples) {
    inputLine_.Skip(samples);
    feedbackLine_.Skip(samples);
    oscillator_->phase += oscillator_->increment * samples;
    oscillator_->Wrap();
}

void CFlangerChannel::SetValues(const CValueBlock& values) {
    // Without a sample rate the delay has no length in samples, so the values are dropped and have
    // to be set again later.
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

// Pure scaling without offsets, so the same code serves values and increments. At 48000 Hz a delay
// that grows by 1 ms over 480 samples has an increment of 1/480 ms, which becomes 0.1 samples; 480
// of them make the 48 samples of 1 ms. A block of another size leaves the target as it was.
bool CFlangerChannel::Convert(const CValueBlock& block, CValues& values) const {
    if (block.GetCount() != kFlangerParamCount) return false;
    for (int i = 0; i < kFlangerParamCount; ++i)
        values[static_cast<std::size_t>(i)] = block.GetValue(i);
    for (const EFlangerParam percent : {kDry, kFeedforward, kFeedback, kDepth, kPhase})
        values[percent] *= 0.01;
    values[kDelay] = values[kDelay] * sampleRate_ * 0.001;
    return true;
}

CFlangerChannel::CRange CFlangerChannel::GetRange(int param) const {
    switch (param) {
    case kGain:
        return {kMinGain, kMaxGain};
    // A line size of 2048 allows (2048 - 2) / 2 = 1023 samples. A line without memory gives 0
    // rather than a negative limit.
    case kDelay:
        // At full depth the sweep doubles the delay, and the interpolation reads two samples more.
        return {0, static_cast<double>(std::max(inputLine_.size - 2, 0) / 2)};
    case kRate:
        return {0, Limit(sampleRate_ / 2, 0, kMaxRate)};
    // Needs no limits, as a value other than 0 and 1 just keeps the current oscillator.
    case kShape:
        return {-kInfinity, kInfinity};
    default:
        return {-1, 1};
    }
}

// Limits on reading and leaves values_ alone, so a ramp goes on from its true position and not
// from the limit.
double CFlangerChannel::GetLimited(EFlangerParam param) const {
    const auto [lowest, highest] = GetRange(param);
    return Limit(values_[param], lowest, highest);
}

// The gain is multiplied into the two paths that the input feeds but not into the feedback, so it
// does not change how fast echoes die away.
void CFlangerChannel::UpdateCoefficients() {
    const double gain = GetGainTable().Lookup(GetLimited(kGain));
    coefficients_.dryGain = {static_cast<float>(gain * GetLimited(kDry))};
    coefficients_.feedforwardGain = {static_cast<float>(gain * GetLimited(kFeedforward))};
    coefficients_.feedback = {static_cast<float>(GetLimited(kFeedback))};
    coefficients_.delay = {static_cast<float>(GetLimited(kDelay))};
    coefficients_.depth = {static_cast<float>(GetLimited(kDepth))};
    SetOscillator(GetLimited(kRate), GetLimited(kShape), GetLimited(kPhase));
}

// Between the shapes the oscillator stays what it is.
inline void CFlangerChannel::SetOscillator(double rate, double shape, double phase) {
    CLFO* const chosen = shape == 0 ? &sine_ : shape == 1 ? &triangle_ : oscillator_;
    // Hands the phase over, so that the sweep goes on from the same place when the shape changes.
    if (chosen != oscillator_) chosen->phase = oscillator_->phase;
    oscillator_ = chosen;
    oscillator_->SetRateAndPhase({rate, static_cast<float>(phase)}, sampleRate_);
}

void CFlangerChannel::Process(const float* input, int inputStride, float* output, int outputStride,
                              int samples, int variations) {
    // Before SetSampleRate the lines are empty; the output is then left untouched.
    if (inputLine_.size == 0 || feedbackLine_.size == 0) return;

    // AdvanceGroup adds the second increments in any case, so those of an earlier block must go.
    if (variations < 2) increments_[1].fill(0); // nothing changes the increments
    CRamp ramp;
    if (variations > 0) StartRamp(ramp);
    float sweep[kRun];
    // The local arrays hold kRun samples, so a longer block is cut into runs, the last of which
    // may be shorter.
    for (int done = 0; done < samples; done += kRun) {
        const int count = std::min(samples - done, kRun);
        if (std::abs(oscillator_->phase) > kMaxPhase) oscillator_->Wrap();
        if (variations == 0) {
            oscillator_->Read(sweep, count);
            ProcessRun(input, inputStride, output, outputStride, count, sweep, coefficients_);
        } else {
            ReadRamp(sweep, ramp, count);
            ProcessRun(input, inputStride, output, outputStride, count, sweep, ramp);
        }
        input += static_cast<std::ptrdiff_t>(count) * inputStride;
        output += static_cast<std::ptrdiff_t>(count) * outputStride;
    }
    oscillator_->Wrap();
    // The ramp has moved values_ on. The coefficients must follow, because the next block starts
    // from them.
    if (variations > 0) UpdateCoefficients();
}

// The answer holds for a whole block: the first increment changes only where the second is not 0.
// StartRamp can therefore fill the resting groups once, before the first run.
bool CFlangerChannel::Moves(int param) const {
    return increments_[0][param] != 0 || increments_[1][param] != 0;
}

bool CFlangerChannel::GroupMoves(EFlangerParam first) const {
    return Moves(first) || Moves(first + 1) || Moves(first + 2);
}

// Writes the value of each sample before moving on, so the first sample gets the start value. A
// value of 1 with increment 0.5 and change 0.25 runs 1, 1.75, 2.75. The one entry more than there
// are samples is what the next sample will need. Values and increments are written back so that
// the next run continues the course.
CFlangerChannel::CCourses CFlangerChannel::AdvanceGroup(EFlangerParam first, int samples) {
    double values[kGroup], increments[kGroup], changes[kGroup];
    std::copy_n(&values_[first], kGroup, values);
    std::copy_n(&increments_[0][first], kGroup, increments);
    std::copy_n(&increments_[1][first], kGroup, changes);
    CCourses courses;
    for (int i = 0; i < samples; ++i) {
        for (int p = 0; p < kGroup; ++p) {
            courses[p][i] = values[p];
            increments[p] += changes[p];
            values[p] += increments[p];
        }
    }
    for (int p = 0; p < kGroup; ++p) {
        courses[p][samples] = values_[first + p] = values[p];
        increments_[0][first + p] = increments[p];
        KeepInRange(first + p, std::span(courses[p]).first(samples + 1));
    }
    return courses;
}

// A straight course whose ends lie within the range never leaves it.
inline void CFlangerChannel::KeepInRange(int param, std::span<double> course) const {
    const auto [lowest, highest] = GetRange(param);
    const auto isInside = [&](double value) { return value >= lowest && value <= highest; };
    // With a second increment the course is bent: it can start and end within the range and still
    // leave it in between, so each value is limited.
    if (increments_[1][param] == 0 && isInside(course.front()) && isInside(course.back())) return;
    for (double& value : course)
        value = Limit(value, lowest, highest);
}

void CFlangerChannel::StartRamp(CRamp& ramp) const {
    ramp.dryGain.fill(coefficients_.dryGain.value);
    ramp.feedforwardGain.fill(coefficients_.feedforwardGain.value);
    ramp.feedback.fill(coefficients_.feedback.value);
    ramp.delay.fill(coefficients_.delay.value);
    ramp.depth.fill(coefficients_.depth.value);
}

void CFlangerChannel::ReadGains(CRamp& ramp, int samples) {
    const auto [decibels, dry, feedforward] = AdvanceGroup(kGain, samples);
    const CGainTable& gains = GetGainTable();
    // A resting gain needs one lookup for the run, even if dry or feedforward moves.
    const bool gainMoves = Moves(kGain);
    double gain = gains.Lookup(decibels[0]);
    for (int i = 0; i < samples; ++i) {
        if (gainMoves) gain = gains.Lookup(decibels[i]);
        ramp.dryGain[i] = static_cast<float>(gain * dry[i]);
        ramp.feedforwardGain[i] = static_cast<float>(gain * feedforward[i]);
    }
}

void CFlangerChannel::ReadDelays(CRamp& ramp, int samples) {
    const auto [feedback, delay, depth] = AdvanceGroup(kFeedback, samples);
    for (int i = 0; i < samples; ++i) {
        ramp.feedback[i] = static_cast<float>(feedback[i]);
        ramp.delay[i] = static_cast<float>(delay[i]);
        ramp.depth[i] = static_cast<float>(depth[i]);
    }
}

// The oscillator is set after each sample, for the next.
void CFlangerChannel::ReadMovingSweep(float* sweep, int samples) {
    // Sample 0 uses the oscillator as UpdateCoefficients or the previous run left it; hence the
    // index i + 1 below.
    const auto [rate, shape, phase] = AdvanceGroup(kRate, samples);
    for (int i = 0; i < samples; ++i) {
        sweep[i] = oscillator_->Read();
        SetOscillator(rate[i + 1], shape[i + 1], phase[i + 1]);
    }
}

// Usually one parameter moves. The other groups keep what StartRamp gave them.
void CFlangerChannel::ReadRamp(float* sweep, CRamp& ramp, int samples) {
    if (GroupMoves(kGain)) ReadGains(ramp, samples);
    if (GroupMoves(kFeedback)) ReadDelays(ramp, samples);
    // A clone's oscillator stands still until it is set.
    if (GroupMoves(kRate) || oscillator_->increment == 0)
        ReadMovingSweep(sweep, samples);
    else
        oscillator_->Read(sweep, samples);
}

// Coefficients is either the fixed set, which gives the same value for every index, or a ramp with
// a value for each sample.
template <class Coefficients>
void CFlangerChannel::ProcessRun(const float* input, int inputStride, float* output,
                                 int outputStride, int samples, const float* sweep,
                                 const Coefficients& coefficients) {
    // One mask and one position serve both lines, which SetSampleRate gives the same length.
    const unsigned mask = static_cast<unsigned>(inputLine_.mask);
    unsigned now = static_cast<unsigned>(inputLine_.position);

    // The delays don't depend on the sound: computed ahead, in a loop that becomes vector code.
    unsigned near[kRun];
    unsigned far[kRun];
    float fractions[kRun];
    for (int i = 0; i < samples; ++i) {
        // A delay of 240 samples at depth 0.5 swings between 120 and 360 as the sweep goes from -1
        // to 1.
        const float delay = (sweep[i] * coefficients.depth[i] + 1) * coefficients.delay[i];
        const int whole = static_cast<int>(delay);
        fractions[i] = delay - static_cast<float>(whole);
        // The extra 1 keeps even a delay of 0 one sample behind, as the echo for the current
        // sample is not written yet. Unsigned arithmetic and the mask wrap the index: with a mask
        // of 2047, position 3 and 10 whole samples give 2040.
        near[i] = (now + i - whole - 1) & mask;
        far[i] = (now + i - whole - 2) & mask;
    }

    float* const past = inputLine_.data.get();
    float* const echo = feedbackLine_.data.get();
    // Must run in order: a delay shorter than the run reads echoes written earlier in this loop.
    // Each input is read before its output is written, so both may be one buffer with equal
    // strides.
    for (int i = 0; i < samples; ++i) {
        const float fraction = fractions[i];
        float x = input[static_cast<std::ptrdiff_t>(i) * inputStride];
        if (!IsFinite(x)) x = 0;
        past[now] = x;
        float y = x * coefficients.dryGain[i];
        y += (echo[near[i]] + (echo[far[i]] - echo[near[i]]) * fraction) * coefficients.feedback[i];
        // Denormals would slow the loop down, and what is not finite would never leave it.
        if (!IsNormal(y)) y = 0;
        // Stored before the feedforward part is added, which therefore reaches the output but does
        // not circulate.
        echo[now] = y;
        y += (past[near[i]] + (past[far[i]] - past[near[i]]) * fraction) *
             coefficients.feedforwardGain[i];
        output[static_cast<std::ptrdiff_t>(i) * outputStride] = IsFinite(y) ? y : 0;
        now = (now + 1) & mask;
    }
    inputLine_.position = feedbackLine_.position = static_cast<int>(now);
}

} // namespace PluginsFilters
