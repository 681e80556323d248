#pragma once

#include <random>
#include <vector>

/// A quarter of full loudness, and the same samples for the same seed.
inline std::vector<float> MakeNoise(int samples, unsigned seed = 1) {
    std::mt19937 random(seed);
    std::uniform_real_distribution<float> sample(-0.25f, 0.25f);
    std::vector<float> noise(samples);
    for (float& value : noise)
        value = sample(random);
    return noise;
}
