#include "plugin/vst/CVSTPlug.h"

#include "dsp/CFilterProductInfo.h"
#include "dsp/CProcessConfig.h"
#include "dsp/CProcessData.h"
#include "dsp/IProcessInfo.h"
#include "foundation/Core/TScopeExit.h"
#include "foundation/Serialization/xml/CXmlDataObject.h"
#include "plugin/vst/CVSTTransportInfo.h"
#include "plugin/vst/ProductVersion.h"

#include <algorithm>
#include <cstring>
#include <memory>
#include <utility>

namespace VantorExt::VSTPlugin {

using namespace Vantor;
using namespace Vantor::Audio;
using Plugin::GetMaxChannelCounts;

namespace {

constexpr size_t kMaxParamText = 23;
constexpr VstInt32 kMaxBlockSize = 1 << 20;
constexpr float kMaxSampleRate = 1e7;

/// Cut to whole characters; null is the empty text.
void WriteText(char* to, const char* from, size_t maxLength) {
    vst_strncpy(to, from ? from : "", maxLength);
}

int CountParams(const DSP::IFilter& filter) {
    const int bypass = 1;
    return bypass + filter.GetInputParamsInfos().GetCount() +
           filter.GetOutputParamsInfos().GetCount();
}

/// Whether a pair of channels begins at the pin.
bool IsPair(const Containers::IConstVector<DSP::IBusInfo>& buses, int pin) {
    for (int i = 0; i < buses.GetCount(); ++i) {
        const DSP::IBusInfo& bus = buses.GetItem(i);
        if (bus.GetFirstChannel() == pin && bus.GetLastChannel() == pin + 1) return true;
    }
    return false;
}

void DescribePin(VstPinProperties& pin, bool isPair, int channels, VstInt32 arrangement) {
    const bool hasArrangement = arrangement != kSpeakerArrEmpty;
    pin = {}; // hosts show the labels without having cleared them
    pin.flags = kVstPinIsActive;
    if (isPair || (!hasArrangement && channels > 1)) pin.flags |= kVstPinIsStereo;
    if (!hasArrangement) return;
    pin.flags |= kVstPinUseSpeaker;
    pin.arrangementType = arrangement;
}

void CopyInputsToOutputs(float** inputs, int inputCount, float** outputs, int outputCount,
                         int frames) {
    for (int i = 0; inputCount > 0 && i < outputCount; ++i)
        std::memmove(outputs[i], inputs[std::min(i, inputCount - 1)], sizeof(float) * frames);
}

/// Ends the processing also when memory runs out in the middle of it.
class CProcessing {
public:
    explicit CProcessing(Plugin::CAudioPluginInternalsBase& core) : core_(core) {
        core_.BeginProcessing();
    }
    ~CProcessing() { core_.EndProcessing(); }

private:
    Plugin::CAudioPluginInternalsBase& core_;
};

} // namespace

CVSTPlug::CVSTPlug(audioMasterCallback host, Plugin::CPackageDescriptor package)
    : AudioEffectX(host, 1, CountParams(*package.filter)), core_(std::move(package)),
      inputParams_(*this, core_.GetInputParamsInfos(), core_.GetMIDIController().GetInputSettings(),
                   0),
      outputs_(*this, core_, inputParams_.GetCount()), channels_(core_.GetIOChannelCounts()),
      inputStreams_(GetMaxChannelCounts(core_.GetFilter().GetProcessInfo()).inputs),
      outputStreams_(GetMaxChannelCounts(core_.GetFilter().GetProcessInfo()).outputs) {
    setNumInputs(channels_.inputs);
    setNumOutputs(channels_.outputs);
    canProcessReplacing();
    programsAreChunks();
    isSynth(getPlugCategory() == kPlugCategSynth);

    core_.Connect(inputParams_, outputs_.GetParams(), nullptr, outputs_.GetOutputsChangedCommand());
    core_.Resume({.applyDefaults = true}, getSampleRate());
    setInitialDelay(core_.GetFilter().GetLatency());
    SetHostNotification(EHostNotification::kAll);
}

CVSTPlug::~CVSTPlug() {
    setEditor(nullptr);
    core_.Shutdown();
}

void CVSTPlug::open() {
    hostSendsTime_ = canHostDo("sendVstTimeInfo") == 1;
}

void CVSTPlug::setSampleRate(float sampleRate) {
    const bool isRate = sampleRate > 0 && sampleRate <= kMaxSampleRate;
    if (!isRate || sampleRate == getSampleRate()) return;
    AudioEffectX::setSampleRate(sampleRate);
    Restart();
}

void CVSTPlug::setBlockSize(VstInt32 blockSize) {
    AudioEffectX::setBlockSize(std::clamp(blockSize, 0, kMaxBlockSize));
}

int CVSTPlug::FindConfiguration() {
    return FindIOConfiguration(core_.GetFilter().GetProcessInfo(), channels_);
}

void CVSTPlug::Restart() {
    core_.Resume({.blockSize = getBlockSize(),
                  .ioConfigIndex = FindConfiguration(),
                  .inputs = channels_.inputs,
                  .outputs = channels_.outputs},
                 getSampleRate());
}

void CVSTPlug::resume() {
    chunk_.Clear(true);
    Restart();
    {
        const CProcessing processing(core_);
        outputs_.PublishOutputs();
    }
    AudioEffectX::resume();
}

void CVSTPlug::suspend() {
    outputs_.EndGestures();
    core_.Suspend();
    if (std::exchange(isLatencyNew_, false)) ioChanged();
}

bool CVSTPlug::setSpeakerArrangement(VstSpeakerArrangement* input, VstSpeakerArrangement* output) {
    channels_ = {input->numChannels, output->numChannels};
    const bool isKnown = FindConfiguration() >= 0 || core_.GetIOChannelCounts() == channels_;
    if (isKnown) {
        inputArrangement_ = input->type;
        outputArrangement_ = output->type;
    }
    Restart();
    return isKnown;
}

void CVSTPlug::processReplacing(float** inputs, float** outputs, VstInt32 frames) {
    if (frames < 0) return;
    const CProcessing processing(core_);
    const int hostInputs = getAeffect()->numInputs;
    const int hostOutputs = getAeffect()->numOutputs;
    const DSP::IIOConfiguration& configuration = core_.GetFilter().GetCurrentIOConfiguration();
    const int filterOutputs = configuration.GetOutputs().GetCount();
    DSP::CAudioStreams inputStreams =
        inputStreams_.Wrap(inputs, hostInputs, configuration.GetInputs().GetCount(), frames);
    DSP::CAudioStreams outputStreams =
        outputStreams_.Wrap(outputs, hostOutputs, filterOutputs, frames);
    const CVSTTransportInfo transport(*this);

    DSP::CProcessData data;
    data.inputs = &inputStreams;
    data.outputs = &outputStreams;
    data.samples = frames;
    data.midiEvents = &midiInput_.GetEvents();
    data.transport = hostSendsTime_ ? &transport : nullptr;
    core_.Process(data, inputStreams.GetCount() > 0 && IsSilent(inputStreams, frames));
    outputs_.PublishOutputs();

    if (filterOutputs == 0) CopyInputsToOutputs(inputs, hostInputs, outputs, hostOutputs, frames);
    midiInput_.Clear();
    UpdateLatency();
}

void CVSTPlug::ProcessAccumulating(float** inputs, float** outputs, VstInt32 frames) {
    if (frames < 0) return;
    const int channels = getAeffect()->numOutputs;
    auto& streams = accumulated_.GetStorage();
    streams.Resize(channels, false);
    accumulatedBuffers_.clear();
    for (DSP::CDynamicAudioStream& stream : streams) {
        stream.Resize(frames);
        accumulatedBuffers_.push_back(stream.GetData());
    }
    processReplacing(inputs, accumulatedBuffers_.data(), frames);
    DSP::CAudioStreams sums = outputStreams_.Wrap(outputs, channels, channels, frames);
    DSP::MixStreams(accumulated_, sums, frames);
}

void CVSTPlug::UpdateLatency() {
    core_.LockDSP();
    const int latency = core_.GetFilter().GetLatency();
    core_.UnlockDSP();
    if (latency == getAeffect()->initialDelay) return;
    setInitialDelay(latency);
    isLatencyNew_ = true;
}

VstInt32 CVSTPlug::processEvents(VstEvents* events) {
    midiInput_.Receive(*events, core_);
    return 1;
}

CVSTParamAdapter* CVSTPlug::FindParam(int index) {
    if (index < 0) return nullptr;
    if (index < inputParams_.GetCount()) return &inputParams_.begin()[index];
    index -= inputParams_.GetCount();
    auto& outputs = outputs_.GetParams();
    return index < outputs.GetCount() ? &outputs.begin()[index] : nullptr;
}

void CVSTPlug::SetHostNotification(EHostNotification notification) {
    inputParams_.SetHostNotification(notification);
    outputs_.GetParams().SetHostNotification(notification);
}

void CVSTPlug::setParameter(VstInt32 index, float value) {
    if (auto* const param = FindParam(index)) param->SetNormalizedValue(value);
}

float CVSTPlug::getParameter(VstInt32 index) {
    const auto* const param = FindParam(index);
    return param ? param->GetNormalizedValue() : 0;
}

void CVSTPlug::getParameterName(VstInt32 index, char* text) {
    const auto* const param = FindParam(index);
    if (!param) return WriteText(text, "Unknown", kMaxParamText);
    Core::CCharString name(index < inputParams_.GetCount() ? "" : "OUT:");
    name.Append(param->GetInfo().GetName(), false);
    WriteText(text, name, kMaxParamText);
}

void CVSTPlug::getParameterLabel(VstInt32 index, char* text) {
    const auto* const param = FindParam(index);
    WriteText(text, param ? param->GetInfo().GetUnit() : nullptr, kMaxParamText);
}

void CVSTPlug::getParameterDisplay(VstInt32 index, char* text) {
    char* value = nullptr;
    if (const auto* const param = FindParam(index))
        param->GetInfo().GetValueToText()->ToText(value, param->GetValue());
    const std::unique_ptr<char[]> owner(value);
    WriteText(text, value, kMaxParamText);
}

bool CVSTPlug::setBypass(bool on) {
    FindParam(0)->SetValueNoAutomation(on ? 1 : 0);
    return true;
}

VstInt32 CVSTPlug::getChunk(void** data, bool) {
    Serialization::CXmlDataObject document("Preset");
    // What could not be written is missing in the document. The rest is still the user's work.
    Serialize(document);
    chunk_.Clear(false);
    document.Print(chunk_);
    *data = const_cast<char*>(chunk_.GetString());
    return chunk_.GetLength() + 1;
}

VstInt32 CVSTPlug::setChunk(void* data, VstInt32 size, bool) {
    Serialization::CXmlDataObject document("Preset");
    if (!data || !document.Parse(static_cast<const char*>(data), size)) return 0;
    return DeSerialize(document);
}

bool CVSTPlug::Serialize(Serialization::IWriteDataStream& stream) const {
    return core_.GetState().SaveStateIfAllowed(stream);
}

bool CVSTPlug::DeSerialize(const Serialization::IReadDataStream& stream) {
    SetHostNotification(EHostNotification::kGestures);
    const Core::TScopeExit restore([this] { SetHostNotification(EHostNotification::kAll); });
    return core_.GetState().LoadProject(stream);
}

void CVSTPlug::getProgramName(char* name) {
    std::strcpy(name, "User Program");
}

bool CVSTPlug::getProgramNameIndexed(VstInt32, VstInt32, char* text) {
    getProgramName(text);
    return true;
}

bool CVSTPlug::getInputProperties(VstInt32 index, VstPinProperties* properties) {
    const auto& buses = core_.GetFilter().GetCurrentIOConfiguration().GetInputBuses();
    DescribePin(*properties, IsPair(buses, index), channels_.inputs, inputArrangement_);
    return true;
}

bool CVSTPlug::getOutputProperties(VstInt32 index, VstPinProperties* properties) {
    const auto& buses = core_.GetFilter().GetCurrentIOConfiguration().GetOutputBuses();
    DescribePin(*properties, IsPair(buses, index), channels_.outputs, outputArrangement_);
    return true;
}

VstInt32 CVSTPlug::getNumMidiInputChannels() {
    return 16;
}

VstInt32 CVSTPlug::getNumMidiOutputChannels() {
    return 16;
}

VstInt32 CVSTPlug::getTailSize() {
    // For the host 0 is unknown and 1 is none.
    const int size = core_.GetFilter().GetTailSize();
    if (size == 0) return 1;
    return size < 0 ? 0 : size;
}

bool CVSTPlug::getEffectName(char* name) {
    WriteText(name, core_.GetProductInfo().GetShortName(), kVstMaxEffectNameLen - 1);
    return true;
}

bool CVSTPlug::getVendorString(char* text) {
    WriteText(text, core_.GetProductInfo().GetVendor(), kVstMaxVendorStrLen - 1);
    return true;
}

bool CVSTPlug::getProductString(char* text) {
    WriteText(text, core_.GetProductInfo().GetName(), kVstMaxProductStrLen - 1);
    return true;
}

VstInt32 CVSTPlug::getVendorVersion() {
    return ParseProductVersion(core_.GetProductInfo().GetVersion());
}

VstPlugCategory CVSTPlug::getPlugCategory() {
    switch (core_.GetProductInfo().GetCategory()) {
    case 0:
        return kPlugCategAnalysis;
    case 1:
    case 3:
        return kPlugCategMastering;
    case 2:
    case 4:
    case 5:
        return kPlugCategEffect;
    case 7:
        return kPlugCategSynth;
    case 8:
        return kPlugCategGenerator;
    default:
        return kPlugCategUnknown;
    }
}

VstInt32 CVSTPlug::canDo(char* text) {
    if (!text) return 0;
    // Makes one host show the editor's view as it is.
    if (std::strcmp(text, "hasCockosViewAsConfig") == 0)
        return getEditor() ? static_cast<VstInt32>(0xBEEF0000) : 0;
    constexpr const char* kAbilities[] = {
        "sizeWindow",       "conformsToWindowRules", "sendVstEvents",      "sendVstMidiEvent",
        "receiveVstEvents", "receiveVstMidiEvent",   "receiveVstTimeInfo", "bypass"};
    return std::ranges::any_of(
        kAbilities, [=](const char* ability) { return std::strcmp(text, ability) == 0; });
}

} // namespace VantorExt::VSTPlugin
