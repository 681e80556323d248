#pragma once

#include "dsp/CFilterProductInfo.h"
#include "dsp/CProcessConfig.h"
#include "dsp/CProcessData.h"
#include "dsp/IFilterProperties.h"
#include "dsp/IFilterPropertiesVariations.h"
#include "dsp/ILegacyPresets.h"
#include "dsp/IOutputDataSync.h"
#include "dsp/IProcessInfo.h"

namespace Vantor::DataModel::Objects {
class IConstCurveInfo;
class IConstCustomPropertyInfo;
class IConstParamInfo;
class IConstStringInfo;
class IConstSurfaceInfo;
} // namespace Vantor::DataModel::Objects

namespace Vantor::Serialization {
class ISerializable;
}

namespace Vantor::Audio::DSP {

/// What makes or changes the sound of a plug-in. It tells what it takes and gives, and works block
/// by block. A filter has no lock: whoever drives it lets one thread in at a time. `Process` and
/// `ProcessSilentInput` run on the host's audio thread.
///
/// The order of life is `Initialize`, `SetInputProperties` with what changed, `Start`, then blocks;
/// `Suspend` may come between any two of them, and `Initialize` again.
class IFilter {
public:
    template <class T>
    using CInfos = Containers::IConstVector<T>;
    template <class T>
    using CValues = Containers::IConstValueVector<T>;
    using CDirtyFlags = Containers::IVector<Core::IDirty>;

    /// An equal filter; the caller owns it.
    virtual IFilter* Clone() const = 0;
    /// One record for all filters of a class.
    virtual const CFilterProductInfo* GetProductInfo() const = 0;

    virtual void Initialize(const CProcessConfig& config, double sampleRate) = 0;
    virtual void Suspend() = 0;

    virtual const CInfos<DataModel::Objects::IConstParamInfo>& GetInputParamsInfos() const = 0;
    virtual const CInfos<DataModel::Objects::IConstStringInfo>& GetInputStringsInfos() const = 0;
    virtual const CInfos<DataModel::Objects::IConstCurveInfo>& GetInputCurvesInfos() const = 0;
    virtual const CInfos<DataModel::Objects::IConstSurfaceInfo>& GetInputSurfacesInfos() const = 0;
    virtual const CInfos<DataModel::Objects::IConstCustomPropertyInfo>&
    GetInputCustomPropertiesInfos() const = 0;
    /// Takes over the values that are marked as changed.
    virtual void SetInputProperties(const IConstFilterProperties& properties) = 0;

    virtual const IProcessInfo& GetProcessInfo() const = 0;
    virtual const IIOConfiguration& GetCurrentIOConfiguration() const = 0;
    /// For how many samples the output goes on after the input fell silent; -1 is without end.
    virtual int GetTailSize() const = 0;
    /// By how many samples the output lags behind the input.
    virtual int GetLatency() const = 0;

    virtual void Process(const CProcessData& data) = 0;
    /// For a block whose inputs are all silent; they are not read. False when the outputs were only
    /// cleared.
    virtual bool ProcessSilentInput(const CProcessData& data) = 0;
    /// Forgets the sound so far.
    virtual void Reset() = 0;

    /// What the filter wants stored with the plug-in's state besides its inputs, or null. It is
    /// used from other threads, so the caller locks around its calls when there is one.
    virtual Serialization::ISerializable* GetInternalState() = 0;
    /// Null lets the caller pace the publication of the outputs.
    virtual IOutputDataSync* GetOutputDataSync() = 0;
    virtual void Start() = 0;
    /// Brings the output values up to date before they are read.
    virtual void UpdateOutputs() = 0;

    virtual const CInfos<DataModel::Objects::IConstParamInfo>& GetOutputParamsInfos() const = 0;
    virtual const CValues<double>& GetOutputParamsValues() const = 0;
    /// Parameters that only the editor shows.
    virtual const CInfos<DataModel::Objects::IConstParamInfo>& GetGUIOutputParamsInfos() const = 0;
    virtual const CValues<double>& GetGUIOutputParamsValues() const = 0;

    // Whoever reads a value that is marked as changed clears the mark.
    virtual const CInfos<DataModel::Objects::IConstStringInfo>& GetOutputStringsInfos() const = 0;
    virtual const CValues<const char*>& GetOutputStringsValues() const = 0;
    virtual CDirtyFlags& GetOutputStringsDirty() = 0;
    virtual const CInfos<DataModel::Objects::IConstCurveInfo>& GetOutputCurvesInfos() const = 0;
    virtual const CValues<const Math::IFunction&>& GetOutputCurvesValues() const = 0;
    virtual CDirtyFlags& GetOutputCurvesDirty() = 0;
    virtual const CInfos<DataModel::Objects::IConstSurfaceInfo>& GetOutputSurfacesInfos() const = 0;
    virtual const CValues<const Math::IBinaryFunction&>& GetOutputSurfacesValues() const = 0;
    virtual CDirtyFlags& GetOutputSurfacesDirty() = 0;
    virtual const CInfos<DataModel::Objects::IConstCustomPropertyInfo>&
    GetOutputCustomPropertiesInfos() const = 0;
    virtual const CValues<const DataModel::Objects::IDynamicPropertyValue&>&
    GetOutputCustomPropertiesValues() const = 0;
    virtual CDirtyFlags& GetOutputCustomPropertiesDirty() = 0;

    /// Presets built into the filter; never null.
    virtual const ILegacyPresets* GetLegacyPresets() const = 0;

    virtual ~IFilter() = default;
};

} // namespace Vantor::Audio::DSP
