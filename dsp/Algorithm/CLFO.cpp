#include "dsp/Algorithm/CLFO.h"

#include <cmath>
#include <numbers>

namespace Vantor::Audio::DSP::Algorithm {

CLFO::CLFO(int size) : table(size) {}

void CLFO::FillSine(float minimum, float maximum) {
    const double step = 2 * std::numbers::pi / table.size;
    const float range = maximum - minimum;
    for (int i = 0; i < table.size; ++i)
        table.data[i] = static_cast<float>((std::sin(i * step) + 1) * 0.5 * range) + minimum;
}

void CLFO::FillTriangle() {
    const int quarter = table.size / 4;
    if (quarter == 0) return;

    const double step = 1.0 / quarter;
    for (int i = 0; i < quarter; ++i) {
        table.data[i] = static_cast<float>(i * step);
        table.data[quarter + i] = static_cast<float>(1 - i * step);
        table.data[2 * quarter + i] = static_cast<float>(1 - (quarter + i) * step);
        table.data[3 * quarter + i] = static_cast<float>(i * step - 1);
    }
}

void CLFO::Wrap() {
    // A rate beyond all sense must not outlast its own blocks.
    phase = std::isfinite(phase) ? std::fmod(phase, table.size) : 0;
}

void CLFO::Skip(int positions) {
    phase += positions;
    Wrap();
}

void CLFO::Read(float* __restrict values, int count) {
    for (int i = 0; i < count; ++i)
        values[i] = Read();
}

} // namespace Vantor::Audio::DSP::Algorithm
