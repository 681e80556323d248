/*
 * Renders a sound file through an effect, faster or slower than real time. In RenderFile's loop
 * one CBlock reads from the source and spreads its channels over the effect's inputs, the effect
 * processes the block, and a second CBlock writes the result without the latency. The loop goes on
 * as far as the tail may reach; afterwards the target is cut to its proper end. Output goes to a
 * CNewFile, which takes the target's name only after reading, writing and closing have all
 * succeeded.
 */
#include "tools/vsthost/RenderFile.h"

#include "tools/vsthost/CHostedEffect.h"
#include "tools/vsthost/CNewFile.h"
#include "tools/vsthost/SoundFile.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <vector>

namespace VSTHost {
namespace {

// Caps a tail that the effect states, and bounds the search for silence when it states none.
constexpr int kLongestTailInSeconds = 30;
constexpr float kSilence = 1e-5f; // -100 dB

// A block of samples as files have them (interleaved) and as effects do (channel by channel).
class CBlock {
public:
    CBlock(int channels, int frames)
        : interleaved_(static_cast<size_t>(channels) * frames), samples_(interleaved_.size()),
          channels_(channels), frames_(frames) {
        // Channel i starts at i * frames. The pointers lead into samples_, so that vector must
        // keep its size.
        for (int i = 0; i < channels; ++i)
            pointers_.push_back(&samples_[size_t(i) * frames]);
    }

    float** GetChannels() { return pointers_.data(); }

    // Fills the block; what the file lacks is silence, and its channels repeat over the block's.
    void Read(SNDFILE* file, int fileChannels) {
        std::ranges::fill(interleaved_, 0.0f);
        // A short read leaves the zeros in place. fileChannels must not exceed channels_, or this
        // would write past the buffer; RenderFile checks that beforehand.
        sf_readf_float(file, interleaved_.data(), frames_);
        // A mono file reaches both of two inputs; a stereo file on four inputs gives them channels
        // 0, 1, 0, 1.
        for (int i = 0; i < channels_; ++i)
            for (int k = 0; k < frames_; ++k)
                pointers_[i][k] = interleaved_[size_t(k) * fileChannels + i % fileChannels];
    }

    bool Write(SNDFILE* file, int first, int count) {
        for (int i = 0; i < channels_; ++i)
            for (int k = 0; k < count; ++k)
                interleaved_[size_t(k) * channels_ + i] = pointers_[i][first + k];
        return sf_writef_float(file, interleaved_.data(), count) == count;
    }

    // How many of these frames there are up to the last one that is heard.
    int CountUntilSilence(int first, int count) const {
        // Walks back from the end: with first 188, count 324 and the last loud sample in frame
        // 200, it returns 13.
        for (; count > 0; --count)
            for (const float* channel : pointers_)
                if (std::abs(channel[first + count - 1]) > kSilence) return count;
        return 0;
    }

private:
    // Stays declared before samples_, which takes its size from it.
    std::vector<float> interleaved_;
    std::vector<float> samples_;
    std::vector<float*> pointers_;
    int channels_;
    int frames_;
};

// An effect answers 1 for no tail and 0 when it doesn't know.
sf_count_t GetLongestTail(VstIntPtr answer, int sampleRate) {
    const sf_count_t longest = sf_count_t(kLongestTailInSeconds) * sampleRate;
    if (answer == 1) return 0;
    // Zero and negative answers get the whole limit, at 44100 Hz 1323000 frames.
    return answer > 0 ? std::min<sf_count_t>(answer, longest) : longest;
}

void TellTime(VstTimeInfo& time, sf_count_t position) {
    time.samplePos = static_cast<double>(position);
    // Quarter notes so far: frame 44100 at 44100 Hz and tempo 120 gives 1 * 120 / 60 = 2.
    // sampleRate and tempo must be set before.
    time.ppqPos = time.samplePos / time.sampleRate * time.tempo / 60;
    time.flags |= kVstTransportPlaying | kVstPpqPosValid;
}

} // namespace

void RenderFile(CHostedEffect& effect, const std::string& source, const std::string& target,
                int blockSize) {
    SF_INFO info{};
    const CSoundFile in = OpenSoundFile(source, SFM_READ, info);
    const int fileChannels = info.channels;
    const int inputs = effect.GetEffect().numInputs;
    const int outputs = effect.GetEffect().numOutputs;
    if (fileChannels > inputs)
        throw std::runtime_error("'" + source + "' has " + std::to_string(fileChannels) +
                                 " channels, the plug-in takes " + std::to_string(inputs));

    // Declared before out, so that after a throw out is closed first and the work file removed
    // second.
    CNewFile file(target);
    SF_INFO outInfo{};
    outInfo.samplerate = info.samplerate;
    outInfo.channels = outputs;
    outInfo.format = SF_FORMAT_WAV | SF_FORMAT_FLOAT;
    CSoundFile out = OpenSoundFile(file.GetWorkPath(), SFM_WRITE, outInfo);

    CBlock inBlock(inputs, blockSize);
    CBlock outBlock(outputs, blockSize);
    effect.Resume(info.samplerate, blockSize);
    // Latency and tail are read after Resume, since both can depend on the sample rate.
    sf_count_t latency = effect.GetEffect().initialDelay;
    const VstIntPtr tail = effect.Dispatch(effGetTailSize);
    const sf_count_t longest = info.frames + GetLongestTail(tail, info.samplerate);
    sf_count_t end = tail > 0 ? longest : info.frames; // moves on as long as a sound is heard
    sf_count_t written = 0;
    bool complete = true;
    // Counts frames written, not read: past the source's end Read supplies silence, which pushes
    // out the delayed sound and the tail.
    for (sf_count_t position = 0; written < longest && complete; position += blockSize) {
        inBlock.Read(in.get(), fileChannels);
        TellTime(effect.GetTime(), position);
        effect.Process(inBlock.GetChannels(), outBlock.GetChannels(), blockSize);

        // With a latency of 700 and blocks of 512, the first block skips 512 and writes 0, the
        // second skips 188 and writes 324, and later ones skip nothing.
        const auto skipped = static_cast<int>(std::min<sf_count_t>(latency, blockSize));
        const auto count =
            static_cast<int>(std::min<sf_count_t>(longest - written, blockSize - skipped));
        complete = outBlock.Write(out.get(), skipped, count);
        if (const int heard = outBlock.CountUntilSilence(skipped, count))
            end = std::max(end, written + heard);
        latency -= skipped;
        written += count;
    }
    effect.Suspend();
    // When the tail is unknown, the loop has written 30 seconds beyond the source. This cuts back
    // to the last heard frame, but never below the source's length.
    if (sf_command(out.get(), SFC_FILE_TRUNCATE, &end, sizeof end)) complete = false;

    // Read ignores how much it got, so a read error comes to light here.
    if (sf_error(in.get())) throw std::runtime_error("cannot read all of '" + source + "'");
    // Closing comes first in the condition, so it happens even after a failed write. It is done by
    // hand because the deleter would drop its result, and before Finish because the file must be
    // closed by then.
    if (sf_close(out.release()) || !complete)
        throw std::runtime_error("cannot write all of '" + target + "'");
    file.Finish();
}

} // namespace VSTHost
