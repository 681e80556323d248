#include "dsp/CBaseCoreDSPFilter.h"

#include "dsp/AudioStreams.h"
#include "dsp/CFilterProperties.h"
#include "dsp/CLegacyPresets.h"
#include "dsp/ParamsValues.h"
#include "foundation/Containers/ValueVector.h"
#include "foundation/Core/CCharString.h"
#include "foundation/Core/values/IDirty.h"

#include <limits>

namespace Vantor::Audio::DSP {

namespace {

/// An empty list that all filters share.
template <class List>
List& GetEmpty() {
    static List list;
    return list;
}

/// Marks of an output of which there are none.
class CNoDirtyFlags : public CoreUtilities::TCollection<Core::CDirty, Core::IDirty,
                                                        Containers::IVector<Core::IDirty>> {
public:
    CNoDirtyFlags() : TCollection(0) {}
};

template <class T>
using TNoObjects = Containers::TPointersValueVector<const T, const T&>;

} // namespace

void CBaseCoreDSPFilter::Initialize(const CProcessConfig& config, double sampleRate) {
    ioConfigIndex_ = config.ioConfigIndex;
    sampleRate_ = sampleRate;
    OnInitialize(config, sampleRate);
    if (config.applyDefaults) {
        CFilterProperties defaults;
        defaults.SetDefaults(*this);
        SetInputProperties(defaults);
    }
    silentSamples_ = 0;
    OnReset();
}

void CBaseCoreDSPFilter::SetInputProperties(const IConstFilterProperties& properties) {
    if (properties.IsDirty(kParams)) OnUpdateParams(properties.GetParamsValues());
}

const IIOConfiguration& CBaseCoreDSPFilter::GetCurrentIOConfiguration() const {
    const IProcessInfo& info = GetProcessInfo();
    const auto& alternatives = info.GetConfigurations();
    const bool isAlternative = ioConfigIndex_ >= 0 && ioConfigIndex_ < alternatives.GetCount();
    return isAlternative ? alternatives.GetItem(ioConfigIndex_) : info;
}

void CBaseCoreDSPFilter::Process(const CProcessData& data) {
    silentSamples_ = 0;
    if (data.inputs && data.outputs)
        OnProcess(*data.inputs, *data.outputs, data.samples, data.variations);
    OnPostProcess(data);
}

bool CBaseCoreDSPFilter::ProcessSilentInput(const CProcessData& data) {
    if (!data.outputs) return false;

    const int tail = GetTailSize();
    if (tail >= 0 && silentSamples_ >= tail && !MustProcessSilence()) {
        SkipSilence(data);
        return false;
    }

    silentSamples_ += data.samples;
    const CEmptyStreams silence(GetCurrentIOConfiguration().GetInputs().GetCount(), data.samples);
    OnProcess(silence, *data.outputs, data.samples, data.variations);
    CProcessData processed = data;
    processed.inputs = &silence;
    OnPostProcess(processed);
    return true;
}

void CBaseCoreDSPFilter::SkipSilence(const CProcessData& data) {
    if (data.variations) SetInputProperties(data.variations->GetStartProperties());
    OnSkip(data.samples);
    ClearStreams(*data.outputs);
    if (silentSamples_ < std::numeric_limits<std::int64_t>::max() - data.samples)
        silentSamples_ += data.samples;
    if (data.variations) SetInputProperties(data.variations->GetEndProperties());
}

void CBaseCoreDSPFilter::Start() {
    OnPreStart();
    OnStart();
}

void CBaseCoreDSPFilter::SetInputParamsInfos(
    const CInfos<DataModel::Objects::IConstParamInfo>& infos) {
    auto& params = inputParams_.GetStorage();
    params.Resize(infos.GetCount(), true);
    for (int i = 0; i < params.GetSize(); ++i)
        params[i] = infos.GetItem(i);
}

const IFilter::CValues<double>& CBaseCoreDSPFilter::GetOutputParamsValues() const {
    return GetEmpty<CParamsValues>();
}

const IFilter::CValues<double>& CBaseCoreDSPFilter::GetGUIOutputParamsValues() const {
    return GetEmpty<CParamsValues>();
}

const IFilter::CValues<const char*>& CBaseCoreDSPFilter::GetOutputStringsValues() const {
    return GetEmpty<Containers::ValueVector<const char*, Core::CCharString>>();
}

const IFilter::CValues<const Math::IFunction&>& CBaseCoreDSPFilter::GetOutputCurvesValues() const {
    return GetEmpty<TNoObjects<Math::IFunction>>();
}

const IFilter::CValues<const Math::IBinaryFunction&>&
CBaseCoreDSPFilter::GetOutputSurfacesValues() const {
    return GetEmpty<TNoObjects<Math::IBinaryFunction>>();
}

const IFilter::CValues<const DataModel::Objects::IDynamicPropertyValue&>&
CBaseCoreDSPFilter::GetOutputCustomPropertiesValues() const {
    return GetEmpty<TNoObjects<DataModel::Objects::IDynamicPropertyValue>>();
}

IFilter::CDirtyFlags& CBaseCoreDSPFilter::GetOutputStringsDirty() {
    return GetEmpty<CNoDirtyFlags>();
}

IFilter::CDirtyFlags& CBaseCoreDSPFilter::GetOutputCurvesDirty() {
    return GetEmpty<CNoDirtyFlags>();
}

IFilter::CDirtyFlags& CBaseCoreDSPFilter::GetOutputSurfacesDirty() {
    return GetEmpty<CNoDirtyFlags>();
}

IFilter::CDirtyFlags& CBaseCoreDSPFilter::GetOutputCustomPropertiesDirty() {
    return GetEmpty<CNoDirtyFlags>();
}

const ILegacyPresets* CBaseCoreDSPFilter::GetLegacyPresets() const {
    return &GetEmpty<CLegacyPresets>();
}

} // namespace Vantor::Audio::DSP
