#pragma once

#include "datamodel/Objects/descriptions/CCurveInfo.h"
#include "datamodel/Objects/descriptions/CCustomPropertyInfo.h"
#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "datamodel/Objects/descriptions/CStringInfo.h"
#include "datamodel/Objects/descriptions/CSurfaceInfo.h"
#include "dsp/IFilter.h"
#include "foundation/CoreUtilities/TCollection.h"

#include <cstdint>

namespace Vantor::Audio::DSP {

/// What filters have in common: descriptions, configuration, and the rule that a filter rests once
/// the input was silent for longer than its tail. A concrete filter tells its product and channels,
/// fills the descriptions in its constructor and overrides the hooks, `OnProcess` above all.
///
/// A filter with outputs or built-in presets overrides their getters too: here they are empty.
class CBaseCoreDSPFilter : public virtual IFilter {
public:
    template <class Info, class Interface>
    using TInfos = CoreUtilities::TDynamicCollection<Info, Interface, CInfos<Interface>>;
    using CParamInfos = TInfos<DataModel::Objects::CParamInfo, DataModel::Objects::IConstParamInfo>;
    using CStringInfos =
        TInfos<DataModel::Objects::CStringInfo, DataModel::Objects::IConstStringInfo>;
    using CCurveInfos = TInfos<DataModel::Objects::CCurveInfo, DataModel::Objects::IConstCurveInfo>;
    using CSurfaceInfos =
        TInfos<DataModel::Objects::CSurfaceInfo, DataModel::Objects::IConstSurfaceInfo>;
    using CCustomPropertyInfos = TInfos<DataModel::Objects::CCustomPropertyInfo,
                                        DataModel::Objects::IConstCustomPropertyInfo>;

    void Initialize(const CProcessConfig& config, double sampleRate) override;
    void Suspend() override {}
    void SetInputProperties(const IConstFilterProperties& properties) override;
    const IIOConfiguration& GetCurrentIOConfiguration() const override;
    int GetTailSize() const override { return tailSize_; }
    int GetLatency() const override { return latency_; }
    void Process(const CProcessData& data) override;
    bool ProcessSilentInput(const CProcessData& data) override;
    void Reset() override { OnReset(); }
    Serialization::ISerializable* GetInternalState() override { return nullptr; }
    IOutputDataSync* GetOutputDataSync() override { return nullptr; }
    void Start() override;
    void UpdateOutputs() override {}

    const CParamInfos& GetInputParamsInfos() const override { return inputParams_; }
    const CStringInfos& GetInputStringsInfos() const override { return inputStrings_; }
    const CCurveInfos& GetInputCurvesInfos() const override { return inputCurves_; }
    const CSurfaceInfos& GetInputSurfacesInfos() const override { return inputSurfaces_; }
    const CCustomPropertyInfos& GetInputCustomPropertiesInfos() const override {
        return inputCustomProperties_;
    }

    const CParamInfos& GetOutputParamsInfos() const override { return outputParams_; }
    const CValues<double>& GetOutputParamsValues() const override;
    const CParamInfos& GetGUIOutputParamsInfos() const override { return guiOutputParams_; }
    const CValues<double>& GetGUIOutputParamsValues() const override;
    const CStringInfos& GetOutputStringsInfos() const override { return outputStrings_; }
    const CValues<const char*>& GetOutputStringsValues() const override;
    CDirtyFlags& GetOutputStringsDirty() override;
    const CCurveInfos& GetOutputCurvesInfos() const override { return outputCurves_; }
    const CValues<const Math::IFunction&>& GetOutputCurvesValues() const override;
    CDirtyFlags& GetOutputCurvesDirty() override;
    const CSurfaceInfos& GetOutputSurfacesInfos() const override { return outputSurfaces_; }
    const CValues<const Math::IBinaryFunction&>& GetOutputSurfacesValues() const override;
    CDirtyFlags& GetOutputSurfacesDirty() override;
    const CCustomPropertyInfos& GetOutputCustomPropertiesInfos() const override {
        return outputCustomProperties_;
    }
    const CValues<const DataModel::Objects::IDynamicPropertyValue&>&
    GetOutputCustomPropertiesValues() const override;
    CDirtyFlags& GetOutputCustomPropertiesDirty() override;
    const ILegacyPresets* GetLegacyPresets() const override;

protected:
    CBaseCoreDSPFilter() = default;
    CBaseCoreDSPFilter(const CBaseCoreDSPFilter&) = default;
    CBaseCoreDSPFilter& operator=(const CBaseCoreDSPFilter&) = delete;

    /// An input parameter changed. There is one value for every parameter.
    virtual void OnUpdateParams(const CValues<double>&) {}
    /// Moves on over silence without any output.
    virtual void OnSkip(int /*samples*/) {}
    virtual void OnPreStart() {}
    virtual void OnStart() {}
    /// Sizes buffers; the sample rate is stored already. `OnReset` follows.
    virtual void OnInitialize(const CProcessConfig&, double /*sampleRate*/) {}
    virtual void OnReset() {}
    /// After every block that was computed.
    virtual void OnPostProcess(const CProcessData&) {}
    /// Keeps the filter at work when its tail is over.
    virtual bool MustProcessSilence() const { return false; }
    /// Computes every sample of every output and applies the variations, when there are any: their
    /// start before, their end after the block.
    virtual void OnProcess(const Containers::IConstVector<IAudioStream>& /*inputs*/,
                           Containers::IVector<IAudioStream>& /*outputs*/, int /*samples*/,
                           const IConstFilterPropertiesVariations* /*variations*/) {}

    void SetInputParamsInfos(const CInfos<DataModel::Objects::IConstParamInfo>& infos);

    double sampleRate_ = 0;
    int tailSize_ = 0;
    int latency_ = 0;
    CParamInfos inputParams_;
    CStringInfos inputStrings_;
    CCurveInfos inputCurves_;
    CSurfaceInfos inputSurfaces_;
    CCustomPropertyInfos inputCustomProperties_;
    CParamInfos outputParams_;
    CParamInfos guiOutputParams_;
    CStringInfos outputStrings_;
    CCurveInfos outputCurves_;
    CSurfaceInfos outputSurfaces_;
    CCustomPropertyInfos outputCustomProperties_;

private:
    void SkipSilence(const CProcessData& data);

    std::int64_t silentSamples_ = 0; // since the last block with sound
    int ioConfigIndex_ = -1;
};

} // namespace Vantor::Audio::DSP
