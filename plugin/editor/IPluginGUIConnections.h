/*
 * An abstract record through which an editor or a model reaches a plug-in's values and services
 * without knowing the classes behind them. Inputs are handed out as mutable vectors and outputs as
 * constant ones, so what the user sets goes in through the first group and what the filter shows
 * comes back through the second. The getters are const, but many give mutable objects: constness
 * guards the record, not what it leads to.
 */
#pragma once

#include "datamodel/Objects/captured/ICaptureObjectFactories.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "foundation/Containers/IVector.h"
#include "plugin/PluginOptions.h"

namespace Vantor::Serialization {
// Declarations are enough, since the record only hands out pointers to these. Whoever calls them
// includes their headers.
class IHistoryManager;
class ISerializable;
} // namespace Vantor::Serialization

namespace Vantor::Audio::DSP {
class IConstFilterProductInfo;
class IIOConfiguration;
} // namespace Vantor::Audio::DSP

namespace Vantor::Audio::Plugin {

class IAudioPluginDataPath;
class IAudioPluginDefaultSettings;
class IAudioPluginModel;
class IMIDIController;
class IPackageInfo;
class IPresetsManager;

/// All that an editor or a plug-in model may use of a plug-in. Any pointer may be null. What they
/// lead to belongs to the plug-in, which takes the record back before it goes.
class IPluginGUIConnections {
public:
    using CInputParams = Containers::IVector<DataModel::Objects::ICaptureParam>;
    using CInputStrings = Containers::IVector<DataModel::Objects::ICaptureStringFactory>;
    using CInputCurves = Containers::IVector<DataModel::Objects::ICaptureCurveFactory>;
    using CInputSurfaces = Containers::IVector<DataModel::Objects::ICaptureSurfaceFactory>;
    using CInputCustomProperties =
        Containers::IVector<DataModel::Objects::ICaptureCustomPropertyFactory>;

    using COutputParams = Containers::IConstVector<DataModel::Objects::IConstCaptureParam>;
    using COutputStrings = Containers::IConstVector<DataModel::Objects::IConstCaptureStringFactory>;
    using COutputCurves = Containers::IConstVector<DataModel::Objects::IConstCaptureCurveFactory>;
    using COutputSurfaces =
        Containers::IConstVector<DataModel::Objects::IConstCaptureSurfaceFactory>;
    using COutputCustomProperties =
        Containers::IConstVector<DataModel::Objects::IConstCaptureCustomPropertyFactory>;

    virtual const DSP::IConstFilterProductInfo* GetProductInfo() const = 0;
    virtual const IPackageInfo* GetPackageInfo() const = 0;

    virtual const DSP::IIOConfiguration* GetIOConfiguration() const = 0;
    // The constant value interface lets a reader follow the count but not set it.
    virtual const Core::TIConstValue<int>* GetConnectedInputsCount() const = 0;
    virtual const Core::TIConstValue<int>* GetConnectedOutputsCount() const = 0;

    // Written by the editor as well as read, so the elements are not constant.
    virtual CInputParams* GetInputParams() const = 0;
    // From here to the custom properties the elements are factories, not the values themselves as
    // with the parameters.
    virtual CInputStrings* GetInputStrings() const = 0;
    virtual CInputCurves* GetInputCurves() const = 0;
    virtual CInputSurfaces* GetInputSurfaces() const = 0;
    virtual CInputCustomProperties* GetInputCustomProperties() const = 0;

    // Vector and elements are both of constant types, so a reader can show these values but not
    // set them from here.
    virtual const COutputParams* GetOutputParams() const = 0;
    /// Not told to the host.
    virtual const COutputParams* GetPrivateOutputParams() const = 0;
    virtual const COutputStrings* GetOutputStrings() const = 0;
    virtual const COutputCurves* GetOutputCurves() const = 0;
    virtual const COutputSurfaces* GetOutputSurfaces() const = 0;
    virtual const COutputCustomProperties* GetOutputCustomProperties() const = 0;

    virtual IAudioPluginModel* GetPluginModel() const = 0;
    virtual Serialization::ISerializable* GetPluginState() const = 0;
    virtual Serialization::IHistoryManager* GetHistoryManager() const = 0;
    virtual IMIDIController* GetMIDIController() const = 0;
    virtual IAudioPluginDefaultSettings* GetDefaultSettings() const = 0;
    // Writable, unlike the counts above, so a control can switch it as well as show it.
    virtual Core::TIValue<bool>* GetUseDefaultMIDIInputSettings() const = 0;
    virtual Core::TIValue<bool>* GetUseDefaultMIDIOutputSettings() const = 0;
    virtual IPresetsManager* GetPresetsManager() const = 0;
    virtual const IAudioPluginDataPath* GetDataPath() const = 0;
    virtual const Core::TIConstValue<double>* GetSampleRate() const = 0;
    // A double like the sample rate, not an int: convert it before sizing a buffer by it.
    virtual const Core::TIConstValue<double>* GetMaxBlockSize() const = 0;
    // Returned as a value, so unlike the pointers above it needs no null check.
    virtual CPluginOptions GetOptions() const = 0;
    // Virtual, so that an implementation can be deleted through this interface.
    virtual ~IPluginGUIConnections() = default;
};

} // namespace Vantor::Audio::Plugin
