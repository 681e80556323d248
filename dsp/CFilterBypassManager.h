#pragma once

#include "dsp/CDynamicAudioStream.h"
#include "dsp/CProcessData.h"

namespace Vantor::Audio::DSP {

class IFilter;

/// Runs a filter's blocks and switches it off and on without clicks.
///
/// Bypassed, the filter goes on working on silence and the listener hears the dry input, delayed by
/// the filter's latency. To switch on, the filter's input first fades in while the listener still
/// hears the dry sound; then the output fades from dry to processed. Switching off goes the same
/// way back, and a switch during a fade turns it round where it is.
///
/// Blocks and switches run on the audio thread, `Prepare` and `SetCrossfadeTime` where the
/// filter is started; the owner lets one thread in at a time. Blocks up to the prepared size
/// allocate nothing.
class CFilterBypassManager {
public:
    CFilterBypassManager() = default;
    CFilterBypassManager(const CFilterBypassManager&) = delete;
    CFilterBypassManager& operator=(const CFilterBypassManager&) = delete;

    /// For an initialised filter, which is borrowed, or none. Ends any fade.
    void Prepare(IFilter* filter, int blockSize, double sampleRate);
    /// How long each of the two fades takes; at least as long as the filter's latency. Without a
    /// time the filter is switched at once. Call after `Prepare`.
    void SetCrossfadeTime(double milliseconds);

    void SetBypass(bool bypass);
    /// Without a fade.
    void SetBypassAtOnce(bool bypass);
    void Process(const CProcessData& data);
    /// For a block whose inputs are all silent; they are not read. Returns what the filter's
    /// `ProcessSilentInput` does.
    bool ProcessSilence(const CProcessData& data);

private:
    using CStreams = Containers::IVector<IAudioStream>;
    using CConstStreams = Containers::IConstVector<IAudioStream>;

    enum class EState {
        kInputFade,  // the filter's input fades, the output is dry
        kOutputFade, // the output fades between dry and processed
        kSettled,
    };

    bool ProcessBlock(const CProcessData& data, bool isSilent);
    bool RunFilter(const CProcessData& data, bool isSilent);
    void UpdateLatency();
    /// The inputs as they were `latency_` samples ago.
    const CConstStreams& GetDelayedInputs(const CConstStreams& inputs, int samples);
    void Delay(CDynamicAudioStream& line, const IAudioStream& input, int samples) const;
    CDynamicAudioStreams& GetScratch(int count, int samples);
    /// Takes the fade on by a block, and the state with it when it is over.
    void Fade(const CConstStreams& dry, const CConstStreams& processed, CStreams& output,
              int samples);

    IFilter* filter_ = nullptr;
    double sampleRate_ = 0;
    int latency_ = 0;
    bool isActive_ = true;
    EState state_ = EState::kSettled;
    float position_ = 0;           // of the fade: 0 dry, 1 processed
    float step_ = 0;               // how far a fade gets in one sample; 0 switches at once
    CDynamicAudioStreams scratch_; // what the filter hears or says while that is not the output
    CDynamicAudioStreams delayLines_;
};

} // namespace Vantor::Audio::DSP
