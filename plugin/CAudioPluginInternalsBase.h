#pragma once

#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "dsp/CFilterBypassManager.h"
#include "dsp/IAudioInit.h"
#include "foundation/Containers/TVectorMux.h"
#include "foundation/Serialization/history/CIncrementalHistoryManager.h"
#include "foundation/System/threads/CMessageLoop.h"
#include "plugin/CPackageDescriptor.h"
#include "plugin/CProcessingLock.h"
#include "plugin/io/CFilterInputs.h"
#include "plugin/io/CFilterOutputs.h"
#include "plugin/io/ChannelCounts.h"
#include "plugin/model/CAudioPluginModel.h"
#include "plugin/presets/CPresetsManager.h"
#include "plugin/settings/IStaticSettings.h"
#include "plugin/state/CPluginState.h"

namespace Vantor::Audio::DSP {
struct CProcessConfig;
struct CProcessData;
} // namespace Vantor::Audio::DSP

namespace Vantor::Audio::Plugin {

/// The core of one plug-in instance, between the host's wrapper, the filter and the editor. The
/// wrapper owns it, connects it once to the parameters that the host sees, and starts it; after
/// that the host's threads, the editor and a worker of its own use it at the same time.
///
/// The host sees one parameter more than the filter has: the bypass comes first.
class CAudioPluginInternalsBase {
public:
    CAudioPluginInternalsBase(CPackageDescriptor package, IStaticSettings& statics);
    ~CAudioPluginInternalsBase();
    CAudioPluginInternalsBase(const CAudioPluginInternalsBase&) = delete;
    CAudioPluginInternalsBase& operator=(const CAudioPluginInternalsBase&) = delete;

    /// The first command, if any, hears of changed inputs that the host does not see as parameters.
    /// The second takes over the values of the output parameters while the host does not process.
    void Connect(IPluginGUIConnections::CInputParams& inputParams,
                 const IPluginGUIConnections::COutputParams& outputParams,
                 Core::ICommand* onInputChanged, Core::ICommand* onOutputsChanged);
    /// Cuts all links to the parameters, before they go. Nothing may follow but the destruction;
    /// a second call does nothing.
    void Shutdown();

    DSP::IFilter& GetFilter() { return *filter_; }
    // Around calls into a filter that may have a state of its own: other threads load it.
    void LockDSP() { filterLock_.Lock(); }
    void UnlockDSP() { filterLock_.Unlock(); }
    /// Of the filter's main configuration, as a host is told of them.
    CChannelCounts GetIOChannelCounts() const {
        return GetChannelCounts(filter_->GetProcessInfo());
    }
    const DSP::IConstFilterProductInfo& GetProductInfo() const { return *connections_.productInfo; }
    const DSP::IFilter::CInfos<DataModel::Objects::IConstParamInfo>& GetInputParamsInfos() const {
        return inputParamsInfos_;
    }
    CMIDIController& GetMIDIController() { return midiController_; }
    CFilterInputs& GetInputs() { return inputs_; }
    CFilterOutputs& GetOutputs() { return outputs_; }
    CPluginState& GetState() { return state_; }
    const CPluginState& GetState() const { return state_; }
    /// An input that is no number, the editor's state or the model's changed. Fires on the thread
    /// that changed it.
    Core::IEventProvider& GetInputObjectsChangedEvent() { return inputObjectsChangedEvent_; }

    /// Starts processing, or starts it again for another configuration. With the configuration's
    /// defaults applied the default preset is loaded.
    void Resume(const DSP::CProcessConfig& config, double sampleRate);
    void Suspend();
    // Around a block and the publication of its outputs.
    void BeginProcessing() { processingLock_.Lock(); }
    void EndProcessing() { processingLock_.Unlock(); }
    void Process(DSP::CProcessData& data, bool isSilent);

    /// The worker's beat. Publishes outputs while the host does not process.
    void OnTimer();

private:
    std::vector<Core::IEventProvider*> GetInputEvents();
    void TakeInputsAtOnce();
    void OnInputChanged() { inputObjectsChangedEvent_.Notify(); }
    void OnOutputRefreshRateChanged();
    void ReleaseUnusedInputValues() { inputs_.GetObjects().ReleaseUnusedItems(); }

    using CValueInt = Core::TValue<int, System::CMTEventProvider>;
    using CValueDouble = Core::TValue<double, System::CMTEventProvider>;
    using CCommand = Core::TCommand<CAudioPluginInternalsBase>;

    const std::unique_ptr<IPluginGUI> gui_;
    const std::unique_ptr<DSP::IFilter> filter_;
    CFilterLock filterLock_;
    const Containers::TConstVectorMux<DataModel::Objects::IConstParamInfo> inputParamsInfos_;
    CAudioPluginDefaultSettings& defaultSettings_;
    CGUIConnections connections_;

    CMIDIController midiController_;
    TInstanceMIDISettings<CInputMIDICCSetting> midiInputs_;
    TInstanceMIDISettings<CMIDICCSetting> midiOutputs_;
    CValueDouble sampleRate_;
    CValueDouble maxBlockSize_;
    CValueInt connectedInputs_;
    CValueInt connectedOutputs_;

    CFilterInputs inputs_;
    CFilterOutputs outputs_;
    DSP::CFilterBypassManager bypassManager_;
    CAudioPluginModel model_;
    CPluginState state_;
    CPresetsManager presets_;
    Serialization::CIncrementalHistoryManager history_;

    CProcessingLock processingLock_;
    std::atomic<bool> isStarted_ = false;
    bool hasSounded_ = false; // since the last start; under the processing lock
    bool isShutDown_ = false;
    System::CMTEventProvider inputObjectsChangedEvent_;
    Core::ICommand* onExternalInputChanged_ = nullptr;
    Core::ICommand* onOutputsChanged_ = nullptr;
    CCommand onInputChanged_;
    CCommand onOutputRefreshRateChanged_;
    CCommand onTimer_;
    CCommand onCleanUp_;
    System::CMessageLoop worker_;
};

} // namespace Vantor::Audio::Plugin
