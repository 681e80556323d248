#pragma once

#include "dsp/Algorithm/CCircularAudioBuffer.h"

#include <cmath>

namespace Vantor::Audio::DSP::Algorithm {

struct CRateAndPhase {
    double rate = 0; // in hertz
    float phase = 0; // as a fraction of one period
};

/// A low-frequency oscillator that reads one period of a waveform from a table with linear
/// interpolation. The phase is a double so that slow rates keep their precision over hours; wrap it
/// after every block to keep it small.
class CLFO {
public:
    /// The size is a power of two.
    explicit CLFO(int size);
    virtual ~CLFO() = default;

    void FillSine(float minimum, float maximum);
    /// From -1 to 1, in phase with the sine.
    void FillTriangle();

    void SetRateAndPhase(const CRateAndPhase& rateAndPhase, double sampleRate) {
        if (sampleRate == 0 || std::isnan(sampleRate)) return;
        increment = table.size * rateAndPhase.rate / sampleRate;
        offset = static_cast<float>(table.size) * rateAndPhase.phase;
    }
    void ResetPhase() { phase = 0; }
    void Wrap();
    /// Moves on by table positions, whatever the rate is.
    void Skip(int positions);

    /// The value for the current sample; then moves on to the next one.
    float Read() {
        const double tablePosition = offset + phase;
        phase += increment;
        // Towards zero, also for a negative offset: such a position is extrapolated.
        const int index = static_cast<int>(tablePosition);
        const float from = table.data[index & table.mask];
        const float to = table.data[(index + 1) & table.mask];
        return (to - from) * static_cast<float>(tablePosition - index) + from;
    }

    /// The values for the next `count` samples.
    void Read(float* values, int count);

    double increment = 0; // table positions per sample
    float offset = 0;     // in table positions, may be negative
    CCircularAudioBuffer table;
    double phase = 0; // in table positions
};

} // namespace Vantor::Audio::DSP::Algorithm
