#include "tools/vsthost/RenderFile.h"

#include "tools/vsthost/CHostedEffect.h"
#include "tools/vsthost/CNewFile.h"
#include "tools/vsthost/SoundFile.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace VSTHost {
namespace {

constexpr int kLongestTailInSeconds = 30;

// A block of samples as files have them (interleaved) and as effects do (channel by channel).
class CBlock {
public:
    CBlock(int channels, int frames)
        : interleaved_(static_cast<size_t>(channels) * frames), samples_(interleaved_.size()),
          channels_(channels), frames_(frames) {
        for (int i = 0; i < channels; ++i)
            pointers_.push_back(&samples_[size_t(i) * frames]);
    }

    float** GetChannels() { return pointers_.data(); }

    // Fills the block; what the file lacks is silence, and its channels repeat over the block's.
    void Read(SNDFILE* file, int fileChannels) {
        std::ranges::fill(interleaved_, 0.0f);
        sf_readf_float(file, interleaved_.data(), frames_);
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

private:
    std::vector<float> interleaved_;
    std::vector<float> samples_;
    std::vector<float*> pointers_;
    int channels_;
    int frames_;
};

sf_count_t GetTail(CHostedEffect& effect, int sampleRate) {
    const VstIntPtr tail = effect.Dispatch(effGetTailSize);
    if (tail <= 1) return 0; // unknown, or none
    return std::min<sf_count_t>(tail, sf_count_t(kLongestTailInSeconds) * sampleRate);
}

void TellTime(VstTimeInfo& time, sf_count_t position) {
    time.samplePos = static_cast<double>(position);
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

    CNewFile file(target);
    SF_INFO outInfo{};
    outInfo.samplerate = info.samplerate;
    outInfo.channels = outputs;
    outInfo.format = SF_FORMAT_WAV | SF_FORMAT_FLOAT;
    CSoundFile out = OpenSoundFile(file.GetWorkPath(), SFM_WRITE, outInfo);

    CBlock inBlock(inputs, blockSize);
    CBlock outBlock(outputs, blockSize);
    effect.Resume(info.samplerate, blockSize);
    sf_count_t latency = effect.GetEffect().initialDelay;
    sf_count_t left = info.frames + GetTail(effect, info.samplerate);
    bool complete = true;
    for (sf_count_t position = 0; left > 0 && complete; position += blockSize) {
        inBlock.Read(in.get(), fileChannels);
        TellTime(effect.GetTime(), position);
        effect.Process(inBlock.GetChannels(), outBlock.GetChannels(), blockSize);

        const auto skipped = static_cast<int>(std::min<sf_count_t>(latency, blockSize));
        const auto count = static_cast<int>(std::min<sf_count_t>(left, blockSize - skipped));
        complete = outBlock.Write(out.get(), skipped, count);
        latency -= skipped;
        left -= count;
    }
    effect.Suspend();

    if (sf_error(in.get())) throw std::runtime_error("cannot read all of '" + source + "'");
    if (sf_close(out.release()) || !complete)
        throw std::runtime_error("cannot write all of '" + target + "'");
    file.Finish();
}

} // namespace VSTHost
