/*
 * Copies a record field by field through the source's getters, so the source may be any
 * implementation of the interface. Only the pointers are copied, so both records then lead to the
 * same objects.
 */
#include "plugin/editor/CGUIConnections.h"

namespace Vantor::Audio::Plugin {

void CGUIConnections::CopyFrom(const IPluginGUIConnections* source) {
    // Assigning a fresh record also puts the options back to kDefaultPluginOptions, besides
    // setting the pointers to null.
    if (!source) {
        *this = {};
        return;
    }
    // A field added to the class needs its own line here; without one, a copy would keep its
    // former value.
    productInfo = source->GetProductInfo();
    packageInfo = source->GetPackageInfo();
    ioConfiguration = source->GetIOConfiguration();
    connectedInputsCount = source->GetConnectedInputsCount();
    connectedOutputsCount = source->GetConnectedOutputsCount();
    inputParams = source->GetInputParams();
    inputStrings = source->GetInputStrings();
    inputCurves = source->GetInputCurves();
    inputSurfaces = source->GetInputSurfaces();
    inputCustomProperties = source->GetInputCustomProperties();
    outputParams = source->GetOutputParams();
    privateOutputParams = source->GetPrivateOutputParams();
    outputStrings = source->GetOutputStrings();
    outputCurves = source->GetOutputCurves();
    outputSurfaces = source->GetOutputSurfaces();
    outputCustomProperties = source->GetOutputCustomProperties();
    pluginModel = source->GetPluginModel();
    pluginState = source->GetPluginState();
    historyManager = source->GetHistoryManager();
    midiController = source->GetMIDIController();
    defaultSettings = source->GetDefaultSettings();
    useDefaultMIDIInputSettings = source->GetUseDefaultMIDIInputSettings();
    useDefaultMIDIOutputSettings = source->GetUseDefaultMIDIOutputSettings();
    presetsManager = source->GetPresetsManager();
    dataPath = source->GetDataPath();
    sampleRate = source->GetSampleRate();
    maxBlockSize = source->GetMaxBlockSize();
    // Held by value, so a later change in the source needs another copy.
    options = source->GetOptions();
}

} // namespace Vantor::Audio::Plugin
