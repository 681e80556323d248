#include "tools/vsthost/WriteSound.h"

#include <cmath>
#include <random>
#include <stdexcept>
#include <vector>

#include "tools/vsthost/CNewFile.h"
#include "tools/vsthost/SoundFile.h"

namespace VSTHost {
namespace {

constexpr int kSampleRate = 44100;
constexpr double kSecondsPerChord = 2.5;
constexpr double kSecondsPerString = 0.03;

// Adds a plucked string: noise that goes round in a line as long as the note's period and loses
// its high frequencies on the way.
void Pluck(std::vector<float>& sound, double seconds, double frequency, std::minstd_rand& random) {
    std::vector<float> line(static_cast<size_t>(kSampleRate / frequency));
    std::uniform_real_distribution<float> noise(-0.2f, 0.2f);
    for (float& sample : line)
        sample = noise(random);

    size_t position = 0;
    for (auto i = static_cast<size_t>(seconds * kSampleRate); i < sound.size(); ++i) {
        float& sample = line[position];
        position = (position + 1) % line.size();
        sound[i] += sample;
        sample = 0.498f * (sample + line[position]);
    }
}

} // namespace

void WriteSound(const std::string& target) {
    // Semitones above the low E of a guitar: E minor, C, G and D.
    constexpr int kChords[][5] = {
        {0, 7, 12, 15, 19}, {8, 12, 15, 20, 24}, {3, 7, 10, 15, 22}, {10, 17, 22, 26, 29}};
    constexpr double kLowE = 82.41;
    std::vector<float> sound(
        static_cast<size_t>(std::size(kChords) * kSecondsPerChord * kSampleRate));
    std::minstd_rand random; // the same sound every time
    double start = 0;
    for (const auto& chord : kChords) {
        double pluck = start;
        for (const int semitones : chord) {
            Pluck(sound, pluck, kLowE * std::exp2(semitones / 12.0), random);
            pluck += kSecondsPerString;
        }
        start += kSecondsPerChord;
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
