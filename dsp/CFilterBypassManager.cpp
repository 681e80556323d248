#include "dsp/CFilterBypassManager.h"

#include "dsp/AudioStreams.h"
#include "dsp/IFilter.h"
#include "foundation/Containers/TVectorMux.h"

#include <algorithm>
#include <cstring>

namespace Vantor::Audio::DSP {

namespace {

int GetInputCount(const IFilter& filter) {
    return filter.GetCurrentIOConfiguration().GetInputs().GetCount();
}

int GetOutputCount(const IFilter& filter) {
    return filter.GetCurrentIOConfiguration().GetOutputs().GetCount();
}

} // namespace

void CFilterBypassManager::Prepare(IFilter* filter, int blockSize, double sampleRate) {
    filter_ = filter;
    sampleRate_ = sampleRate;
    state_ = EState::kSettled;
    if (!filter) return;
    UpdateLatency();

    const int inputs = GetInputCount(*filter);
    GetScratch(std::max(inputs, GetOutputCount(*filter)), std::max(blockSize, 0));
    auto& lines = delayLines_.GetStorage();
    lines.Resize(inputs, true);
    for (CDynamicAudioStream& line : lines) {
        line.Resize(0);
        line.Resize(std::max(blockSize, 0) + latency_);
    }
}

void CFilterBypassManager::SetCrossfadeTime(double milliseconds) {
    if (!(sampleRate_ > 0 && milliseconds > 0)) {
        step_ = 0;
        state_ = EState::kSettled;
        return;
    }
    // In single precision: its rounding decides on which sample a fade ends.
    constexpr float kSecondsPerMillisecond = 0.001f;
    step_ = static_cast<float>(1.0 / kSecondsPerMillisecond / (sampleRate_ * milliseconds));
    if (latency_ > 0) step_ = std::min(step_, 1.0f / static_cast<float>(latency_));
}

void CFilterBypassManager::SetBypass(bool bypass) {
    if (isActive_ != bypass) return;
    isActive_ = !bypass;
    if (step_ == 0 || state_ != EState::kSettled) return;
    state_ = isActive_ ? EState::kInputFade : EState::kOutputFade;
    position_ = isActive_ ? 0 : 1;
}

void CFilterBypassManager::SetBypassAtOnce(bool bypass) {
    isActive_ = !bypass;
    state_ = EState::kSettled;
}

void CFilterBypassManager::Process(const CProcessData& data) {
    ProcessBlock(data, false);
}

bool CFilterBypassManager::ProcessSilence(const CProcessData& data) {
    return ProcessBlock(data, true);
}

bool CFilterBypassManager::ProcessBlock(const CProcessData& data, bool isSilent) {
    if (!filter_) return false;

    UpdateLatency();
    const int inputCount = GetInputCount(*filter_);
    const int outputCount = GetOutputCount(*filter_);
    const CEmptyStreams silence(inputCount, data.samples);
    const CConstStreams& inputs = isSilent || !data.inputs ? silence : *data.inputs;
    const CConstStreams& delayed = GetDelayedInputs(inputs, data.samples);
    if (!data.outputs || (state_ == EState::kSettled && isActive_))
        return RunFilter(data, isSilent);

    // An output without an input of its own has silence for its dry sound.
    CStreams& outputs = *data.outputs;
    const CEmptyStreams rest(std::max(outputs.GetCount() - delayed.GetCount(), 0), data.samples);
    const Containers::TConstVectorMux<IAudioStream> dry(delayed, rest);

    CProcessData unheard = data;
    if (state_ == EState::kOutputFade) {
        CDynamicAudioStreams& processed = GetScratch(outputCount, data.samples);
        unheard.outputs = &processed;
        const bool result = RunFilter(unheard, isSilent);
        Fade(dry, processed, outputs, data.samples);
        return result;
    }

    // In silence too: the listener waits for the end of the fade to hear the filter's echoes.
    const bool fadesInput = state_ == EState::kInputFade;
    CDynamicAudioStreams& scratch =
        GetScratch(fadesInput ? std::max(inputCount, outputCount) : outputCount, data.samples);
    if (fadesInput) Fade(silence, inputs, scratch, data.samples);
    unheard.inputs = fadesInput ? &scratch : nullptr;
    unheard.outputs = &scratch;
    const bool result = RunFilter(unheard, isSilent || !fadesInput);
    CopyStreams(dry, outputs, data.samples);
    return result;
}

bool CFilterBypassManager::RunFilter(const CProcessData& data, bool isSilent) {
    if (isSilent) return filter_->ProcessSilentInput(data);
    filter_->Process(data);
    return true;
}

void CFilterBypassManager::Fade(const CConstStreams& dry, const CConstStreams& processed,
                                CStreams& output, int samples) {
    if (samples <= 0) return;
    const float step = isActive_ ? step_ : -step_;
    if (CrossfadeStreams(dry, processed, output, samples, position_, step)) return;

    const EState first = isActive_ ? EState::kInputFade : EState::kOutputFade;
    const EState second = isActive_ ? EState::kOutputFade : EState::kInputFade;
    state_ = state_ == first ? second : EState::kSettled;
    position_ = isActive_ ? 0 : 1;
}

void CFilterBypassManager::UpdateLatency() {
    latency_ = std::max(filter_->GetLatency(), 0);
}

const CFilterBypassManager::CConstStreams&
CFilterBypassManager::GetDelayedInputs(const CConstStreams& inputs, int samples) {
    auto& lines = delayLines_.GetStorage();
    if (latency_ == 0) {
        // What the lines hold gets old, and must not be heard when the latency grows.
        for (CDynamicAudioStream& line : lines)
            line.Resize(0);
        return inputs;
    }
    const CEmptyStream silence(samples);
    for (int i = 0; i < lines.GetSize(); ++i)
        Delay(lines[i], i < inputs.GetCount() ? inputs.GetItem(i) : silence, samples);
    return delayLines_;
}

void CFilterBypassManager::Delay(CDynamicAudioStream& line, const IAudioStream& input,
                                 int samples) const {
    // The last samples move to the front. When the latency grew there are too few of them: silence
    // comes first.
    const int length = line.GetLength();
    const int kept = std::min(length, latency_);
    const int missing = latency_ - kept;
    line.Resize(std::max(length, latency_ + samples));
    float* const data = line.GetData();
    std::memmove(data + missing, data + length - kept, sizeof(float) * kept);
    std::fill_n(data, missing, 0.0f);
    line.Resize(latency_ + samples);

    const float* const source = input.GetData();
    for (int i = 0; i < samples; ++i)
        data[latency_ + i] = source[static_cast<std::ptrdiff_t>(i) * input.GetStride()];
}

CDynamicAudioStreams& CFilterBypassManager::GetScratch(int count, int samples) {
    auto& streams = scratch_.GetStorage();
    streams.Resize(count, false);
    for (CDynamicAudioStream& stream : streams)
        stream.Resize(samples);
    return scratch_;
}

} // namespace Vantor::Audio::DSP
