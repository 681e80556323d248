#include "plugin_host/vst/CVSTAudioProcessor.h"

#include "dsp/AudioStreams.h"
#include "dsp/CProcessConfig.h"
#include "foundation/Core/Numbers.h"
#include "plugin/MIDI/IMIDIEvent.h"
#include "plugin_host/vst/Dispatch.h"

#include <algorithm>
#include <cstddef>
#include <cstring>

namespace Vantor::Audio::VSTHost {
namespace {

constexpr int kMaxEvents = 2048;

int CountOf(const Containers::IConstCount* streams) {
    return streams ? streams->GetCount() : 0;
}

void CopySamples(const float* from, int fromStride, float* to, int toStride, int count) {
    for (int i = 0; i < count; ++i)
        to[i * toStride] = from[i * fromStride];
}

/// The record is as long as its speakers need.
std::vector<std::byte> MakeArrangement(int channels) {
    VstSpeakerArrangement head{};
    head.type = channels == 0   ? kSpeakerArrEmpty
                : channels == 1 ? kSpeakerArrMono
                : channels == 2 ? kSpeakerArrStereo
                                : kSpeakerArrUserDefined;
    head.numChannels = channels;
    VstSpeakerProperties speaker{};
    speaker.type = kSpeakerUndefined;

    constexpr std::size_t kFirst = offsetof(VstSpeakerArrangement, speakers);
    std::vector<std::byte> record(std::max(sizeof head, kFirst + channels * sizeof speaker));
    std::memcpy(record.data(), &head, sizeof head);
    for (int i = 0; i < channels; ++i)
        std::memcpy(&record[kFirst + i * sizeof speaker], &speaker, sizeof speaker);
    return record;
}

} // namespace

/// Begins like VstEvents, with room for more.
struct CVSTAudioProcessor::CEvents {
    VstInt32 count;
    VstIntPtr reserved;
    VstMidiEvent* pointers[kMaxEvents];
    VstMidiEvent records[kMaxEvents];
};

void CVSTAudioProcessor::CChannels::Resize(int count, int blockSize) {
    pointers.resize(std::max(count, 0));
    scratch.resize(pointers.size());
    for (std::vector<float>& samples : scratch)
        samples.resize(blockSize);
}

CVSTAudioProcessor::CVSTAudioProcessor(AEffect& effect)
    : effect_(effect), params_(effect),
      processInfo_(std::max(effect.numInputs, 0), std::max(effect.numOutputs, 0)),
      events_(std::make_unique<CEvents>()) {
    static_assert(offsetof(CEvents, pointers) == offsetof(VstEvents, events));
    NameChannels();
    UpdateBuffers();
    hasOwnBypass_ = SendText(effect, effCanDo, "bypass") == 1;
    wantsTime_ = SendText(effect, effCanDo, "receiveVstTimeInfo") == 1;
}

CVSTAudioProcessor::~CVSTAudioProcessor() = default;

void CVSTAudioProcessor::NameChannels() {
    const auto name = [this](auto& channels, VstInt32 opcode) {
        for (int i = 0; i < channels.GetCount(); ++i) {
            VstPinProperties pin{};
            if (!Dispatch(effect_, opcode, i, 0, &pin)) continue;
            pin.label[kVstMaxLabelLen - 1] = '\0';
            channels.GetStorage()[i].SetName(pin.label);
        }
    };
    name(processInfo_.GetInputs(), effGetInputProperties);
    name(processInfo_.GetOutputs(), effGetOutputProperties);
}

int CVSTAudioProcessor::GetTailSize() const {
    // 0 is no answer, so 1 has to stand for no tail.
    const auto answer = static_cast<int>(Dispatch(effect_, effGetTailSize));
    return answer == 0 ? -1 : answer == 1 ? 0 : answer;
}

void CVSTAudioProcessor::Initialize(const DSP::CProcessConfig& config, double sampleRate) {
    Suspend();
    sampleRate_ = sampleRate;
    time_.GetInfo()->sampleRate = sampleRate;
    Dispatch(effect_, effSetSampleRate, 0, 0, nullptr, static_cast<float>(sampleRate));
    maxBlockSize_ = config.blockSize > 0 ? config.blockSize : kDefaultBlockSize;
    Dispatch(effect_, effSetBlockSize, 0, maxBlockSize_);
    if (config.inputs >= 0 && config.outputs >= 0) SetSpeakers(config.inputs, config.outputs);
    Resume();
    UpdateBuffers();
}

void CVSTAudioProcessor::SetResumed(bool isResumed) {
    if (isResumed == isResumed_) return;
    isResumed_ = isResumed;
    Dispatch(effect_, effMainsChanged, 0, isResumed);
}

void CVSTAudioProcessor::SetSpeakers(int inputs, int outputs) {
    auto in = MakeArrangement(std::min(inputs, std::max(effect_.numInputs, 0)));
    auto out = MakeArrangement(std::min(outputs, std::max(effect_.numOutputs, 0)));
    Dispatch(effect_, effSetSpeakerArrangement, 0, reinterpret_cast<VstIntPtr>(in.data()),
             out.data());
}

void CVSTAudioProcessor::UpdateBuffers() {
    inputs_.Resize(effect_.numInputs, maxBlockSize_);
    outputs_.Resize(effect_.numOutputs, maxBlockSize_);
    delayLine_.Configure(GetLatency(), std::min(inputs_.GetCount(), outputs_.GetCount()));
}

void CVSTAudioProcessor::SetBypass(bool isBypassed) {
    if (hasOwnBypass_) Dispatch(effect_, effSetBypass, 0, isBypassed);
    isBypassed_ = isBypassed;
}

void CVSTAudioProcessor::SetParameter(int index, float value) {
    if (index >= 0 && index < effect_.numParams) effect_.setParameter(&effect_, index, value);
}

VstTimeInfo* CVSTAudioProcessor::GetTimeInfo() {
    wantsTime_.store(true, std::memory_order_relaxed);
    return time_.GetInfo();
}

void CVSTAudioProcessor::UpdateTimeInfo(const DSP::ITransportInfo* transport) {
    if (!wantsTime_) return;
    transport ? time_.Update(*transport, sampleRate_) : time_.Reset(sampleRate_);
}

void CVSTAudioProcessor::Process(const DSP::CProcessData& data) {
    if (effect_.numInputs > inputs_.GetCount() || effect_.numOutputs > outputs_.GetCount())
        UpdateBuffers();
    UpdateTimeInfo(data.transport);

    if (!hasOwnBypass_) {
        delayLine_.SetDelay(GetLatency());
        if (isBypassed_) return FillOutputs(data, delayLine_.Process(data));
        delayLine_.Write(data);
    }

    // A block without samples may still bring events.
    for (int start = 0;;) {
        const CPiece piece{start, std::clamp<int>(data.samples - start, 0, maxBlockSize_)};
        ProcessPiece(data, piece);
        start += piece.length;
        if (start >= data.samples) break;
        time_.Advance(piece.length);
    }
    FillOutputs(data, std::clamp(effect_.numOutputs, 0, outputs_.GetCount()));
}

void CVSTAudioProcessor::ProcessPiece(const DSP::CProcessData& data, CPiece piece) {
    if (data.midiEvents) SendEvents(data, piece);
    for (int i = 0; i < inputs_.GetCount(); ++i)
        inputs_.pointers[i] = PrepareInput(data, i, piece);

    const int streams = std::min(CountOf(data.outputs), outputs_.GetCount());
    for (int i = 0; i < outputs_.GetCount(); ++i) {
        DSP::IAudioStream* const stream = i < streams ? &data.outputs->GetItem(i) : nullptr;
        float* const own = stream && stream->GetStride() == 1 ? stream->GetData() : nullptr;
        outputs_.pointers[i] = own ? own + piece.start : outputs_.scratch[i].data();
    }

    effect_.processReplacing(&effect_, inputs_.pointers.data(), outputs_.pointers.data(),
                             piece.length);

    for (int i = 0; i < streams; ++i) {
        DSP::IAudioStream& stream = data.outputs->GetItem(i);
        const int stride = stream.GetStride();
        if (stride == 1 || !stream.GetData()) continue;
        CopySamples(outputs_.scratch[i].data(), 1, stream.GetData() + piece.start * stride, stride,
                    piece.length);
    }
}

void CVSTAudioProcessor::SendEvents(const DSP::CProcessData& data, CPiece piece) {
    const int count = std::min(data.midiEvents->GetCount(), kMaxEvents);
    int sent = 0;
    for (int i = 0; i < count; ++i) {
        const MIDI::IConstMIDIEvent& event = data.midiEvents->GetItem(i);
        const int time =
            std::clamp(Core::TruncateToInt(event.GetTime()), 0, std::max(data.samples - 1, 0));
        if (time < piece.start || time - piece.start >= std::max(piece.length, 1)) continue;

        VstMidiEvent& record = events_->records[sent];
        record = {};
        record.type = kVstMidiType;
        record.byteSize = sizeof record;
        record.deltaFrames = time - piece.start;
        std::copy_n(event.GetData(), std::clamp<int>(event.GetSize(), 0, sizeof record.midiData),
                    record.midiData);
        events_->pointers[sent++] = &record;
    }
    events_->count = sent;
    if (sent > 0) Dispatch(effect_, effProcessEvents, 0, 0, events_.get());
}

float* CVSTAudioProcessor::PrepareInput(const DSP::CProcessData& data, int channel, CPiece piece) {
    float* const scratch = inputs_.scratch[channel].data();
    const int streams = CountOf(data.inputs);
    const int source = streams == 1 ? 0 : channel; // a single stream feeds every input
    const DSP::IAudioStream* const stream =
        source < streams ? &data.inputs->GetItem(source) : nullptr;
    const float* const samples = stream ? stream->GetData() : nullptr;
    if (!samples) {
        std::fill_n(scratch, piece.length, 0.0f);
        return scratch;
    }
    const int stride = stream->GetStride();
    if (stride == 1 && source == channel) return const_cast<float*>(samples) + piece.start;
    CopySamples(samples + piece.start * stride, stride, scratch, 1, piece.length);
    return scratch;
}

/// Those that nobody has written: from the only output of the plug-in, or else as they came in.
void CVSTAudioProcessor::FillOutputs(const DSP::CProcessData& data, int first) const {
    for (int i = first; i < CountOf(data.outputs); ++i) {
        DSP::IAudioStream& output = data.outputs->GetItem(i);
        if (i > 0 && effect_.numOutputs == 1)
            DSP::CopyStream(data.outputs->GetItem(0), output, data.samples);
        else if (i < CountOf(data.inputs))
            DSP::CopyStream(data.inputs->GetItem(i), output, data.samples);
        else
            DSP::CopyStream(DSP::CEmptyStream(data.samples), output, data.samples);
    }
}

} // namespace Vantor::Audio::VSTHost
