#include "tools/vsthost/WriteSound.h"

#include "tools/vsthost/CNewFile.h"
#include "tools/vsthost/SoundFile.h"

#include <cmath>
#include <random>
#include <stdexcept>
#include <vector>

namespace VSTHost {
namespace {

constexpr int kSampleRate = 44100;
constexpr int kStrumsPerChord = 4;
constexpr double kSecondsPerStrum = 0.6;
constexpr double kSecondsPerString = 0.02;
constexpr float kLoss = 0.998f;
// How much brightness each round takes: little, for there must be something to flange.
constexpr float kDamping = 0.05f;

// Adds a plucked string: noise that goes round in a line as long as the note's period and loses
// its high frequencies on the way.
void Pluck(std::vector<float>& sound, double seconds, double frequency, std::minstd_rand& random) {
    std::vector<float> line(static_cast<size_t>(kSampleRate / frequency));
    std::uniform_real_distribution<float> noise(-0.1f, 0.1f);
    for (float& sample : line)
        sample = noise(random);

    size_t position = 0;
    for (auto i = static_cast<size_t>(seconds * kSampleRate); i < sound.size(); ++i) {
        float& sample = line[position];
        position = (position + 1) % line.size();
        sound[i] += sample;
        sample = kLoss * ((1 - kDamping) * sample + kDamping * line[position]);
    }
}

} // namespace

void WriteSound(const std::string& target) {
    // Semitones above the low E of a guitar: E minor, C, G and D.
    constexpr int kChords[][5] = {
        {0, 7, 12, 15, 19}, {8, 12, 15, 20, 24}, {3, 7, 10, 15, 22}, {10, 17, 22, 26, 29}};
    constexpr double kLowE = 82.41;
    constexpr int kStrums = kStrumsPerChord * static_cast<int>(std::size(kChords));
    std::vector<float> sound(static_cast<size_t>(kStrums * kSecondsPerStrum * kSampleRate));
    std::minstd_rand random; // the same sound every time
    for (int strum = 0; strum < kStrums; ++strum) {
        double start = strum * kSecondsPerStrum;
        for (const int semitones : kChords[strum / kStrumsPerChord]) {
            Pluck(sound, start, kLowE * std::exp2(semitones / 12.0), random);
            start += kSecondsPerString;
        }
    }

    CNewFile file(target);
    SF_INFO info{};
    info.samplerate = kSampleRate;
    info.channels = 1;
    info.format = SF_FORMAT_WAV | SF_FORMAT_FLOAT;
    CSoundFile out = OpenSoundFile(file.GetWorkPath(), SFM_WRITE, info);
    const auto count = static_cast<sf_count_t>(sound.size());
    const bool isComplete = sf_write_float(out.get(), sound.data(), count) == count;
    if (sf_close(out.release()) || !isComplete)
        throw std::runtime_error("cannot write all of '" + target + "'");
    file.Finish();
}

} // namespace VSTHost
