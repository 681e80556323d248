#pragma once

#include "dsp/Algorithm/CCircularAudioBuffer.h"
#include "dsp/Algorithm/CLFO.h"
#include "foundation/Containers/IVector.h"

#include <array>
#include <span>

namespace PluginsFilters {

/// The order in which the flanger lists its parameters and their values travel.
enum EFlangerParam : int {
    kGain,        // dB
    kDry,         // %
    kFeedforward, // %
    kFeedback,    // %
    kDelay,       // ms
    kDepth,       // %
    kRate,        // Hz
    kShape,       // 0 sine, 1 triangle
    kPhase,       // % of a period
    kFlangerParamCount,
};

/// The signal path of the flanger for one channel of sound, without anything a host or an editor
/// knows of it. The input is mixed with copies of itself from a few milliseconds ago; an oscillator
/// sweeps the delay. Which value is single and which double precision, and the order of operations,
/// are part of the sound: the same input gives the same samples everywhere.
///
/// Values may be anything, since presets keep what they were given. It computes with the nearest
/// that make sense.
class CFlangerChannel {
public:
    using CValueBlock = Vantor::Containers::IConstValueVector<double>;

    /// How many blocks of increments `Process` can add up: the second changes the first.
    static constexpr int kMaxVariations = 2;

    CFlangerChannel();
    /// The copy's oscillator stands still until its next `SetValues`.
    CFlangerChannel(const CFlangerChannel& other);

    /// Makes room for the longest delay. Clear with `Reset` before the next block.
    void SetSampleRate(double sampleRate);
    void Reset();
    /// Goes on as if so many samples of silence had been processed.
    void Skip(int samples);

    /// Values in the units of the parameters. A block of another size changes no value.
    void SetValues(const CValueBlock& values);
    /// What `SetValues` set moves by these in every sample of the next block.
    void SetIncrements(int variation, const CValueBlock& increments);

    /// Sample i stands at i times the stride. Input and output may be the same samples.
    void Process(const float* input, int inputStride, float* output, int outputStride, int samples,
                 int variations);

private:
    using CValues = std::array<double, kFlangerParamCount>;

    /// What the signal path multiplies by: one value each, or one for every sample of a run.
    template <class Value>
    struct TCoefficients {
        Value dryGain;
        Value feedforwardGain;
        Value feedback;
        Value delay; // in samples
        Value depth;
    };

    /// For how many samples the delays and ramps are computed ahead.
    static constexpr int kRun = 32;

    /// Parameters move in groups of three neighbours, which cost little more than one: those of
    /// the gains, the delays and the oscillator. A group is named by its first parameter.
    static constexpr int kGroup = 3;
    static_assert(kFlangerParamCount == 3 * kGroup, "every parameter moves with a group");

    /// The values of a group at every sample of a run, and after the last one.
    using CCourses = std::array<std::array<double, kRun + 1>, kGroup>;
    using CRamp = TCoefficients<std::array<float, kRun>>;

    /// What does not move reads the same at every sample.
    struct CSteady {
        float value = 0;
        float operator[](int) const { return value; }
    };

    struct CRange {
        double lowest;
        double highest;
    };

    bool Convert(const CValueBlock& block, CValues& values) const;
    CRange GetRange(int param) const;
    double GetLimited(EFlangerParam param) const;
    void UpdateCoefficients();
    void SetOscillator(double rate, double shape, double phase);
    bool Moves(int param) const;
    bool GroupMoves(EFlangerParam first) const;
    CCourses AdvanceGroup(EFlangerParam first, int samples);
    void KeepInRange(int param, std::span<double> course) const;
    void StartRamp(CRamp& ramp) const;
    void ReadGains(CRamp& ramp, int samples);
    void ReadDelays(CRamp& ramp, int samples);
    void ReadMovingSweep(float* sweep, int samples);
    void ReadRamp(float* sweep, CRamp& ramp, int samples);
    template <class Coefficients>
    void ProcessRun(const float* input, int inputStride, float* output, int outputStride,
                    int samples, const float* sweep, const Coefficients& coefficients);

    double sampleRate_ = 0;
    double delayInMs_ = 0;
    bool hasValues_ = false;
    TCoefficients<CSteady> coefficients_;
    CValues values_{}; // percents as fractions, the delay in samples
    std::array<CValues, kMaxVariations> increments_{};
    Vantor::Audio::DSP::Algorithm::CCircularAudioBuffer inputLine_;
    Vantor::Audio::DSP::Algorithm::CCircularAudioBuffer feedbackLine_;
    Vantor::Audio::DSP::Algorithm::CLFO triangle_;
    Vantor::Audio::DSP::Algorithm::CLFO sine_;
    Vantor::Audio::DSP::Algorithm::CLFO* oscillator_;
};

} // namespace PluginsFilters
