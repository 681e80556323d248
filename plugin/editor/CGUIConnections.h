/*
 * Gathers in one record the pointers through which an editor reaches its plug-in. The fields are
 * public and are set directly or by CopyFrom, while readers go through the getters of the
 * interface, which return the fields as they are. A copy keeps the pointers it was given: if the
 * source is pointed at another object later, the copy has to be made again. Nothing here locks, so
 * filling a record and reading it must not overlap on different threads.
 */
#pragma once

#include "plugin/editor/IPluginGUIConnections.h"

namespace Vantor::Audio::Plugin {

/// The record itself. The plug-in core fills in the fields of one, and the editor and the models
/// keep copies of it. Owns nothing.
class CGUIConnections : public IPluginGUIConnections {
public:
    const DSP::IConstFilterProductInfo* GetProductInfo() const override { return productInfo; }
    const IPackageInfo* GetPackageInfo() const override { return packageInfo; }
    const DSP::IIOConfiguration* GetIOConfiguration() const override { return ioConfiguration; }
    const Core::TIConstValue<int>* GetConnectedInputsCount() const override {
        return connectedInputsCount;
    }
    const Core::TIConstValue<int>* GetConnectedOutputsCount() const override {
        return connectedOutputsCount;
    }
    // The getter is const but the object it leads to is not: a const record still lets its reader
    // change the inputs.
    CInputParams* GetInputParams() const override { return inputParams; }
    CInputStrings* GetInputStrings() const override { return inputStrings; }
    CInputCurves* GetInputCurves() const override { return inputCurves; }
    CInputSurfaces* GetInputSurfaces() const override { return inputSurfaces; }
    CInputCustomProperties* GetInputCustomProperties() const override {
        return inputCustomProperties;
    }
    // The outputs are handed out as const, so a reader of the record can watch them but not set
    // them.
    const COutputParams* GetOutputParams() const override { return outputParams; }
    const COutputParams* GetPrivateOutputParams() const override { return privateOutputParams; }
    const COutputStrings* GetOutputStrings() const override { return outputStrings; }
    const COutputCurves* GetOutputCurves() const override { return outputCurves; }
    const COutputSurfaces* GetOutputSurfaces() const override { return outputSurfaces; }
    const COutputCustomProperties* GetOutputCustomProperties() const override {
        return outputCustomProperties;
    }
    IAudioPluginModel* GetPluginModel() const override { return pluginModel; }
    Serialization::ISerializable* GetPluginState() const override { return pluginState; }
    Serialization::IHistoryManager* GetHistoryManager() const override { return historyManager; }
    IMIDIController* GetMIDIController() const override { return midiController; }
    IAudioPluginDefaultSettings* GetDefaultSettings() const override { return defaultSettings; }
    Core::TIValue<bool>* GetUseDefaultMIDIInputSettings() const override {
        return useDefaultMIDIInputSettings;
    }
    Core::TIValue<bool>* GetUseDefaultMIDIOutputSettings() const override {
        return useDefaultMIDIOutputSettings;
    }
    IPresetsManager* GetPresetsManager() const override { return presetsManager; }
    const IAudioPluginDataPath* GetDataPath() const override { return dataPath; }
    const Core::TIConstValue<double>* GetSampleRate() const override { return sampleRate; }
    const Core::TIConstValue<double>* GetMaxBlockSize() const override { return maxBlockSize; }
    // The one getter that returns a value instead of a pointer, so it needs no check for null.
    CPluginOptions GetOptions() const override { return options; }

    /// Null empties the record.
    void CopyFrom(const IPluginGUIConnections* source);

    // Null means not connected. A new record starts with every pointer null, and whoever reads one
    // has to check. The objects must outlive each record that points to them, or be dropped from
    // it first with CopyFrom(nullptr).
    const DSP::IConstFilterProductInfo* productInfo = nullptr;
    const IPackageInfo* packageInfo = nullptr;
    const DSP::IIOConfiguration* ioConfiguration = nullptr;
    const Core::TIConstValue<int>* connectedInputsCount = nullptr;
    const Core::TIConstValue<int>* connectedOutputsCount = nullptr;
    CInputParams* inputParams = nullptr;
    CInputStrings* inputStrings = nullptr;
    CInputCurves* inputCurves = nullptr;
    CInputSurfaces* inputSurfaces = nullptr;
    CInputCustomProperties* inputCustomProperties = nullptr;
    const COutputParams* outputParams = nullptr;
    // Has the same type as outputParams, so the compiler won't notice if the two are swapped.
    const COutputParams* privateOutputParams = nullptr;
    const COutputStrings* outputStrings = nullptr;
    const COutputCurves* outputCurves = nullptr;
    const COutputSurfaces* outputSurfaces = nullptr;
    const COutputCustomProperties* outputCustomProperties = nullptr;
    IAudioPluginModel* pluginModel = nullptr;
    Serialization::ISerializable* pluginState = nullptr;
    Serialization::IHistoryManager* historyManager = nullptr;
    IMIDIController* midiController = nullptr;
    IAudioPluginDefaultSettings* defaultSettings = nullptr;
    // Writable, unlike the counts and rates in this record, which are const values.
    Core::TIValue<bool>* useDefaultMIDIInputSettings = nullptr;
    Core::TIValue<bool>* useDefaultMIDIOutputSettings = nullptr;
    IPresetsManager* presetsManager = nullptr;
    const IAudioPluginDataPath* dataPath = nullptr;
    // Points to the value instead of holding the number, so a copy of the record reads the current
    // rate without being made again.
    const Core::TIConstValue<double>* sampleRate = nullptr;
    const Core::TIConstValue<double>* maxBlockSize = nullptr;
    // Not all false at the start: the entry at kStoresState is true, so a record that nobody has
    // filled reports that the state is stored.
    CPluginOptions options = kDefaultPluginOptions;
};

} // namespace Vantor::Audio::Plugin
