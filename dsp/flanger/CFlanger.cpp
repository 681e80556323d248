/*
 * Puts a one-channel flanger behind the filter interface: it describes the parameters and the
 * layout and passes the calls on to its CFlangerChannel, which makes the sound. Values reach the
 * channel in the units of the descriptions, and the channel converts them. A block with moving
 * parameters is framed by its start and end properties, with the increments per sample handed over
 * in between. Descriptions, product record and layout are function statics, shared by all
 * instances.
 */
#include "dsp/flanger/CFlanger.h"

#include "datamodel/Objects/descriptions/CFunctionPositionMapper.h"
#include "datamodel/Objects/texts/CEnumToText.h"
#include "datamodel/Objects/texts/CParamValueToText.h"
#include "dsp/CProcessInfo.h"
#include "math/TFunction.h"

#include <algorithm>

namespace PluginsFilters {

using namespace Vantor;
using namespace Vantor::Audio::DSP;
using namespace Vantor::DataModel::Objects;

namespace {

/// Takes over converter and mapper.
CParamInfo MakeNumber(const char* name, const char* unit, const char* format, double min,
                      double defaultValue, double max, const char* comment = "",
                      const IParamPositionMapper* mapper = nullptr) {
    return CParamInfo(kFloat, name, unit, comment, new CParamValueToText(format, false, "{value}"),
                      min, max, defaultValue, mapper);
}

/// A knob law that leaves room for the slow rates, where the ear tells them apart.
const IParamPositionMapper* MakeRateMapper(double max) {
    namespace Library = Math::FunctionsLibrary;
    return new CFunctionPositionMapper(
        kFloat, Math::TFunction<Library::NormExp2>::GetInstance()->Clone(),
        Math::TFunction<Library::NormLog2>::GetInstance()->Clone(), 0, max);
}

using CParams = CoreUtilities::TCollection<CParamInfo, IConstParamInfo,
                                           Containers::IConstVector<IConstParamInfo>>;

const CParams& GetParams() {
    // The order is a contract: the channel picks values by position and advances them in threes.
    // Gain, dry and feedforward, then feedback, delay and depth, then rate, shape and phase must
    // stay neighbours.
    static const CParamInfo infos[kFlangerParamCount] = {
        MakeNumber("Gain", "dB", "%+.1f", -20, 0, 20),
        MakeNumber("Dry", "%", "%.0f", 0, 100, 100),
        MakeNumber("Feedfwd", "%", "%.0f", -100, 0, 100),
        MakeNumber("Feedback", "%", "%.0f", -100, 0, 100),
        MakeNumber("Delay", "ms", "%.2f", 0, 5, 10),
        MakeNumber("Depth", "%", "%.0f", 0, 50, 100),
        MakeNumber("Rate", "Hz", "%.2f", 0, 0.4f, 20, "Rate of the LFO.", MakeRateMapper(20)),
        CParamInfo(kInteger, "Shape", "", "0: Sine, 1:Triangle", new CEnumToText("Sine;Triangle"),
                   0, 1, 0),
        MakeNumber("Phase", "%", "%.0f", 0, 0, 100),
    };
    static const CParams params(kFlangerParamCount, infos);
    return params;
}

} // namespace

CFlanger::CFlanger() {
    SetInputParamsInfos(GetParams());
}

/// Hosts see that of the plug-in, which has a version of its own.
const CFilterProductInfo* CFlanger::GetProductInfo() const {
    static const CFilterProductInfo info("Mireval Audio", "Mireval's Flanger 3 (Mono)", "2.0",
                                         "Copyright Mireval Audio", "Classic Flanger Effect", 9,
                                         "");
    return &info;
}

const IProcessInfo& CFlanger::GetProcessInfo() const {
    // One channel each way, without buses or alternatives. Being static, it outlives the filter
    // that returns it.
    static const CProcessInfo info(1, 1);
    return info;
}

void CFlanger::OnInitialize(const CProcessConfig&, double sampleRate) {
    channel_.SetSampleRate(sampleRate);
    tailSize_ = -1; // at full feedback the echoes never end
}

void CFlanger::OnReset() {
    channel_.Reset();
}

void CFlanger::OnSkip(int samples) {
    // Moves the delay lines and the sweep on by that many samples without computing sound.
    channel_.Skip(samples);
}

void CFlanger::OnUpdateParams(const CValues<double>& values) {
    channel_.SetValues(values);
}

void CFlanger::OnProcess(const Containers::IConstVector<IAudioStream>& inputs,
                         Containers::IVector<IAudioStream>& outputs, int samples,
                         const IConstFilterPropertiesVariations* variations) {
    if (inputs.GetCount() == 0 || outputs.GetCount() == 0) return;

    int increments = 0;
    if (variations) {
        // The increments count from the start values, so these have to be in force first.
        SetInputProperties(variations->GetStartProperties());
        const auto& blocks = variations->GetVariations(kParams);
        // Blocks beyond what the channel can hold are left out. With no blocks at all the channel
        // runs on fixed values.
        increments = std::min(blocks.GetCount(), CFlangerChannel::kMaxVariations);
        for (int i = 0; i < increments; ++i)
            channel_.SetIncrements(i, blocks.GetItem(i));
    }

    const IAudioStream& input = inputs.GetItem(0);
    IAudioStream& output = outputs.GetItem(0);
    channel_.Process(input.GetData(), input.GetStride(), output.GetData(), output.GetStride(),
                     samples, increments);

    // Puts the exact end values in force: adding up increments gathers rounding errors, and a
    // block left out above would shift the end.
    if (variations) SetInputProperties(variations->GetEndProperties());
}

} // namespace PluginsFilters
