/*
 * Models the flanger for one channel. An oscillator moves a reading point behind the writing point
 * of two ring buffers, one for the input and one for the mix that feeds itself. Initialize comes
 * first because it sizes the buffers, then Update sets the values; for a moving block
 * SetIncrements follows, then Process for each sample, and Wrap at the end. Since results are
 * compared by bits, the order of operations and each cast between float and double are part of the
 * behaviour.
 */
#pragma once

#include <array>
#include <bit>
#include <cmath>
#include <cstdint>
#include <limits>
#include <vector>

/// The flanger written down as plainly as possible: one sample after the other, everything computed
/// anew for each. Slow, and the measure for the real one: both must give the same bits.
class CPlainFlanger {
public:
    using CValues = std::array<double, 9>;

    void Initialize(double rate) {
        const int needed = static_cast<int>(rate * static_cast<double>(0.04f)) + 1;
        // Doubles the size, so it stays a power of two, as the mask in Process requires. At 48000
        // Hz, 1920 samples are needed and 2048 are taken. The buffers do not shrink at a lower
        // rate.
        while (static_cast<int>(inputLine_.size()) < needed)
            inputLine_.resize(inputLine_.empty() ? 2 : 2 * inputLine_.size());
        feedbackLine_.resize(inputLine_.size());
        if (rate_ != rate && hasValues_) {
            rate_ = rate;
            // The slot holds the delay in samples, so a new rate needs it computed again from the
            // milliseconds. The rate is stored first because the coefficients divide by it.
            slots_[0][4] = (delayInMs_ * rate_) * 0.001;
            ComputeCoefficients();
        }
        rate_ = rate;
        Reset();
    }

    void Reset() {
        inputLine_.assign(inputLine_.size(), 0);
        feedbackLine_.assign(feedbackLine_.size(), 0);
        // The writing position can stay where it is, since in cleared buffers every position is
        // alike.
        Current().phase = 0;
    }

    /// What a clone has in place of the running oscillator.
    void StopOscillator() { sine_ = triangle_ = {}; }

    void Update(const CValues& values) {
        // Kept in milliseconds for a later change of the sample rate.
        delayInMs_ = values[4];
        hasValues_ = true;
        Store(0, values);
        ComputeCoefficients();
    }

    // Increments are converted like the values, which works because each conversion is a plain
    // factor. There is room for two levels, 0 and 1.
    void SetIncrements(int block, const CValues& increments) { Store(block + 1, increments); }

    float Process(float input, int blocks) {
        const float x = IsFinite(input) ? input : 0;

        COscillator& oscillator = Current();
        const double tablePosition = static_cast<double>(oscillator.offset) + oscillator.phase;
        // Advances only after the position was taken, so the first sample uses the phase as it
        // stands.
        oscillator.phase = oscillator.phase + oscillator.increment;
        const int k = static_cast<int>(tablePosition);
        const float a = GetShape(k);
        const float b = GetShape(k + 1);
        const float lfo = (b - a) * static_cast<float>(tablePosition - k) + a;

        // At full depth the delay swings between 0 and twice its value; 240 samples at a depth of
        // 0.8 go from 48 to 432.
        const float d = (lfo * depth_ + 1.0f) * delay_;
        const int id = static_cast<int>(d);
        const float frac = d - static_cast<float>(id);
        const int mask = static_cast<int>(inputLine_.size()) - 1;
        // The extra 1 is needed because the current mix is not computed yet when the feedback line
        // is read. The mask folds negative positions back into the buffer.
        const int r1 = (position_ - id - 1) & mask;
        const int r2 = (position_ - id - 2) & mask;

        inputLine_[position_] = x;
        float y = x * dryGain_;
        const float echo = feedbackLine_[r1] + (feedbackLine_[r2] - feedbackLine_[r1]) * frac;
        y = y + echo * feedback_;
        // An exponent of 0 means zero or subnormal, 0xFF infinity or NaN. Neither may enter the
        // feedback line, where it would go round; a -0 becomes 0 as well.
        const std::uint32_t exponent = (std::bit_cast<std::uint32_t>(y) >> 23) & 0xFF;
        if (exponent == 0 || exponent == 0xFF) y = 0;
        feedbackLine_[position_] = y;
        const float past = inputLine_[r1] + (inputLine_[r2] - inputLine_[r1]) * frac;
        const float output = y + past * feedforwardGain_;
        position_ = (position_ + 1) & mask;

        // Goes from the highest level down, so an increment has already moved when it is added to
        // the value. The other direction would end at different values.
        for (int block = blocks - 1; block >= 0; --block)
            for (int i = 0; i < 9; ++i)
                slots_[block][i] += slots_[block + 1][i];
        if (blocks > 0) ComputeCoefficients();
        return output;
    }

    // Takes off whole turns: 9000 becomes 9000 - 8192 = 808. Within a block the phase grows on,
    // and wrapping it there would round differently.
    void Wrap() { Current().phase -= 4096.0 * static_cast<int>(Current().phase / 4096); }

private:
    struct COscillator {
        double increment = 0;
        float offset = 0;
        double phase = 0;
    };

    static bool IsFinite(float x) {
        return ((std::bit_cast<std::uint32_t>(x) >> 23) & 0xFF) != 0xFF;
    }

    COscillator& Current() { return isTriangle_ ? triangle_ : sine_; }

    float GetShape(int index) const {
        const int i = index & 4095;
        if (!isTriangle_) {
            const double step = 6.283185307179586 / 4096;
            // Goes through the range 0 to 2 and back in float. The plain sine would be more exact
            // and differ in the last bits.
            return static_cast<float>((std::sin(i * step) + 1) * 0.5 * 2.0f) + -1.0f;
        }
        // Rises from 0 to 1 at index 1024, falls to -1 at 3072 and returns to 0.
        if (i < 1024) return static_cast<float>(i * (1.0 / 1024));
        if (i < 3072) return static_cast<float>(1 - (i - 1024) * (1.0 / 1024));
        return static_cast<float>((i - 3072) * (1.0 / 1024) - 1);
    }

    static double GetGain(double decibels) {
        // A NaN fails both comparisons and ends at -60.
        double x = decibels > 60 ? 60 : decibels > -60 ? decibels : -60;
        const auto entry = [](int i) {
            return std::pow(10.0, (i == 1023 + 1 ? 60 : 1.0 / 1023 * 120 * i + -60) * 0.05);
        };
        // The table has 1024 points over 120 dB. 0 dB falls at 511.5, halfway between two of them,
        // where the straight line lies slightly above the curve; this is why unity gain comes out
        // as 1.0000228. At 60 dB the index is 1023, so entry 1024 must exist as well.
        const double t = (x - -60) * (1023 / 120.0);
        const int i = static_cast<int>(t);
        return entry(i) + (entry(i + 1) - entry(i)) * (t - i);
    }

    void Store(int slot, const CValues& values) {
        slots_[slot] = values;
        for (const int percent : {1, 2, 3, 5, 8})
            slots_[slot][percent] = values[percent] * 0.01;
        // 1 ms at 48000 Hz becomes 48 samples.
        slots_[slot][4] = (values[4] * rate_) * 0.001;
    }

    void ComputeCoefficients() {
        const CValues& now = slots_[0];
        const double gain = GetGain(now[0]);
        dryGain_ = static_cast<float>(gain * now[1]);
        feedforwardGain_ = static_cast<float>(gain * now[2]);
        feedback_ = static_cast<float>(now[3]);
        delay_ = static_cast<float>(now[4]);
        depth_ = static_cast<float>(now[5]);

        const double shape = std::isnan(now[7]) ? 0 : now[7];
        // The phase moves over to the other oscillator, so a change of shape does not make the
        // sweep jump. A shape that is neither 0 nor 1 keeps the current wave, and NaN counts as 0.
        const double phase = Current().phase;
        if (shape == 0) isTriangle_ = false;
        if (shape == 1) isTriangle_ = true;
        Current().phase = phase;
        // Steps through the table for each sample: 1 Hz at 48000 Hz gives 4096 / 48000, about
        // 0.085.
        Current().increment = 4096 * now[6] / rate_;
        Current().offset = 4096.0f * static_cast<float>(now[8]);
    }

    double rate_ = 0;
    double delayInMs_ = 0;
    bool hasValues_ = false;
    // The current values, their increments, and the increments of those, all in converted units.
    std::array<CValues, 3> slots_{};
    float dryGain_ = 0, feedforwardGain_ = 0, feedback_ = 0, delay_ = 0, depth_ = 0;
    bool isTriangle_ = false;
    COscillator sine_, triangle_;
    std::vector<float> inputLine_, feedbackLine_;
    // The next place to write, shared by both lines, which therefore must have the same size.
    int position_ = 0;
};
