#include "plugin/CAudioPluginInternalsBase.h"

#include "datamodel/Objects/texts/CEnumToText.h"
#include "dsp/CFilterProductInfo.h"
#include "dsp/CProcessConfig.h"
#include "dsp/CProcessData.h"
#include "dsp/IProcessInfo.h"
#include "plugin/io/GetAudioSettings.h"
#include "plugin/settings/CAudioPluginDefaultSettings.h"

#include <algorithm>
#include <utility>

namespace Vantor::Audio::Plugin {

using DataModel::Objects::CParamInfo;
using DataModel::Objects::IConstParamInfo;

namespace {

using CParamInfos = DSP::IFilter::CInfos<IConstParamInfo>;

constexpr int kCleanUpMs = 100;
constexpr int kMaxUndoStates = 128;
constexpr double kBypassFadeMs = 10;

const CParamInfos& GetBypassInfo() {
    static const CParamInfo info(DataModel::Objects::kBoolean, "Bypass", "", "",
                                 new DataModel::Objects::CEnumToText("Off;On"), 0, 1, 0);
    static const CoreUtilities::TCollection<CParamInfo, IConstParamInfo, CParamInfos> infos(1,
                                                                                            &info);
    return infos;
}

/// The first instance in the process lets the user's preferences be read.
CAudioPluginDefaultSettings& LoadDefaultSettings(IStaticSettings& statics, double refreshRate,
                                                 const CParamInfos& inputs,
                                                 const CParamInfos& outputs) {
    CAudioPluginDefaultSettings& settings = statics.GetDefaultSettings();
    settings.SetDefaultOutputRefreshRate(refreshRate);
    statics.Initialize(inputs, outputs);
    return settings;
}

/// The fields that say what the plug-in is and where its files lie.
CGUIConnections Describe(const CPackageDescriptor& package, const DSP::IFilter& filter,
                         const IAudioPluginDataPath& dataPath) {
    CGUIConnections connections;
    connections.productInfo = package.productInfo ? package.productInfo : filter.GetProductInfo();
    connections.packageInfo = package.packageInfo;
    connections.options = package.options;
    connections.ioConfiguration = &filter.GetProcessInfo();
    connections.dataPath = &dataPath;
    return connections;
}

} // namespace

CAudioPluginInternalsBase::CAudioPluginInternalsBase(CPackageDescriptor package,
                                                     IStaticSettings& statics)
    : gui_(std::move(package.gui)), filter_(std::move(package.filter)),
      filterLock_(filter_->GetInternalState()),
      inputParamsInfos_(GetBypassInfo(), filter_->GetInputParamsInfos()),
      defaultSettings_(LoadDefaultSettings(statics, package.outputRefreshRate, inputParamsInfos_,
                                           filter_->GetOutputParamsInfos())),
      connections_(Describe(package, *filter_, statics.GetDataPath())),
      midiController_(inputParamsInfos_.GetCount(), filter_->GetOutputParamsInfos().GetCount()),
      midiInputs_(kMIDIInput, midiController_.GetInputSettings(), defaultSettings_),
      midiOutputs_(kMIDIOutput, midiController_.GetOutputSettings(), defaultSettings_),
      inputs_(*filter_, filterLock_), outputs_(*filter_, filterLock_, midiController_),
      state_({.connections = connections_,
              .presets = presets_,
              .midiInputs = midiInputs_,
              .midiOutputs = midiOutputs_,
              .inputs = inputs_,
              .outputs = outputs_,
              .filterState = filter_->GetInternalState(),
              .filterLock = filterLock_,
              .model = model_,
              .gui = gui_.get()}),
      presets_(*filter_, connections_, state_, inputs_), history_(&state_),
      onInputChanged_(this, &CAudioPluginInternalsBase::OnInputChanged),
      onOutputRefreshRateChanged_(this, &CAudioPluginInternalsBase::OnOutputRefreshRateChanged),
      onTimer_(this, &CAudioPluginInternalsBase::OnTimer),
      onCleanUp_(this, &CAudioPluginInternalsBase::ReleaseUnusedInputValues) {
    history_.SetMaxStatesCount(kMaxUndoStates);
    history_.SetIncremental(true);

    defaultSettings_.GetOutputRefreshRateChangedEvent().ConnectRef(&onOutputRefreshRateChanged_);
    OnOutputRefreshRateChanged();

    for (Core::IEventProvider* event : GetInputEvents())
        event->Connect(&onInputChanged_);

    worker_.AddTimer(CProcessingLock::kTickMs, &onTimer_);
    if (!inputs_.GetObjects().IsEmpty()) worker_.AddTimer(kCleanUpMs, &onCleanUp_);
    worker_.Start();
}

CAudioPluginInternalsBase::~CAudioPluginInternalsBase() {
    Shutdown();
    defaultSettings_.GetOutputRefreshRateChangedEvent().DisconnectAll(&onOutputRefreshRateChanged_);
}

void CAudioPluginInternalsBase::Connect(IPluginGUIConnections::CInputParams& inputParams,
                                        const IPluginGUIConnections::COutputParams& outputParams,
                                        Core::ICommand* onInputChanged,
                                        Core::ICommand* onOutputsChanged) {
    inputs_.Connect(inputParams);
    onOutputsChanged_ = onOutputsChanged;
    onExternalInputChanged_ = onInputChanged;
    state_.SetFilterStateLoadedCommand(onInputChanged);
    if (onInputChanged)
        for (Core::IEventProvider* event : inputs_.GetObjects().GetValueChangedEvents())
            event->Connect(onInputChanged);

    CInputObjects& inputs = inputs_.GetObjects();
    COutputObjects& outputs = outputs_.GetObjects();
    connections_.connectedInputsCount = &connectedInputs_;
    connections_.connectedOutputsCount = &connectedOutputs_;
    connections_.inputParams = &inputParams;
    connections_.inputStrings = &inputs.GetStrings();
    connections_.inputCurves = &inputs.GetCurves();
    connections_.inputSurfaces = &inputs.GetSurfaces();
    connections_.inputCustomProperties = &inputs.GetCustomProperties();
    connections_.outputParams = &outputParams;
    connections_.privateOutputParams = &outputs_.GetPrivateParams();
    connections_.outputStrings = &outputs.GetStrings();
    connections_.outputCurves = &outputs.GetCurves();
    connections_.outputSurfaces = &outputs.GetSurfaces();
    connections_.outputCustomProperties = &outputs.GetCustomProperties();
    connections_.pluginModel = &model_;
    connections_.pluginState = &state_;
    connections_.historyManager = &history_;
    connections_.midiController = &midiController_;
    connections_.defaultSettings = &defaultSettings_;
    connections_.useDefaultMIDIInputSettings = &midiInputs_.GetUsesDefaults();
    connections_.useDefaultMIDIOutputSettings = &midiOutputs_.GetUsesDefaults();
    connections_.presetsManager = &presets_;
    connections_.sampleRate = &sampleRate_;
    connections_.maxBlockSize = &maxBlockSize_;

    model_.Connect(&connections_);
    if (gui_) gui_->Connect(&connections_);
}

std::vector<Core::IEventProvider*> CAudioPluginInternalsBase::GetInputEvents() {
    std::vector<Core::IEventProvider*> events = inputs_.GetObjects().GetValueChangedEvents();
    if (gui_) events.push_back(&gui_->GetStateChangedEvent());
    events.push_back(&model_.GetStateChangedEvent());
    return events;
}

void CAudioPluginInternalsBase::Shutdown() {
    if (std::exchange(isShutDown_, true)) return;
    worker_.Stop();
    worker_.DiscardAll();
    for (Core::IEventProvider* event : GetInputEvents()) {
        event->DisconnectAll(&onInputChanged_);
        event->DisconnectAll(onExternalInputChanged_);
    }
    // The editor shows objects of the models, and these read those of the filter.
    if (gui_) gui_->Connect(nullptr);
    inputs_.GetObjects().DisconnectPreferences();
    outputs_.GetObjects().DisconnectPreferences();
    model_.Connect(nullptr);
}

void CAudioPluginInternalsBase::OnOutputRefreshRateChanged() {
    outputs_.SetRefreshRate(defaultSettings_.GetOutputRefreshRate());
}

void CAudioPluginInternalsBase::Resume(const DSP::CProcessConfig& config, double sampleRate) {
    const Core::CAutoLock processing(processingLock_);
    sampleRate_.SetValue(sampleRate);
    maxBlockSize_.SetValue(std::max(config.blockSize, 0));
    inputs_.Resize(config.paramBlocks);
    if (config.applyDefaults) presets_.LoadDefaultPreset();

    // The defaults that count are the plug-in's, not the filter's.
    DSP::CProcessConfig filterConfig = config;
    filterConfig.applyDefaults = false;
    {
        const Core::CAutoLock lock(filterLock_);
        filter_->Initialize(filterConfig, sampleRate);
    }
    const DSP::IIOConfiguration& current = filter_->GetCurrentIOConfiguration();
    connectedInputs_.SetValue(config.inputs < 0 ? current.GetInputs().GetCount() : config.inputs);
    connectedOutputs_.SetValue(config.outputs < 0 ? current.GetOutputs().GetCount()
                                                  : config.outputs);

    bypassManager_.Prepare(filter_.get(), config.blockSize, sampleRate);
    bypassManager_.SetCrossfadeTime(kBypassFadeMs);
    inputs_.GetObjects().InitCustomProperties(GetAudioSettings(connections_));
    inputs_.ApplyAllInputs();
    outputs_.Restart(sampleRate);
    hasSounded_ = false;
    isStarted_ = true;
}

void CAudioPluginInternalsBase::Suspend() {
    const Core::CAutoLock processing(processingLock_);
    const Core::CAutoLock lock(filterLock_);
    filter_->Suspend();
}

void CAudioPluginInternalsBase::TakeInputsAtOnce() {
    inputs_.ApplyInputChanges();
    bypassManager_.SetBypassAtOnce(inputs_.IsBypassed());
}

void CAudioPluginInternalsBase::Process(DSP::CProcessData& data, bool isSilent) {
    // Hosts go on setting things after the start, and there is no sound yet to glide from.
    if (!hasSounded_) TakeInputsAtOnce();
    if (data.samples > 0) hasSounded_ = true;

    bypassManager_.SetBypass(inputs_.IsBypassed());
    // An empty block leaves them for the next, which has samples to glide over.
    data.variations = data.samples > 0 ? inputs_.GetInputChangesForBlock(data.samples) : nullptr;
    {
        const Core::CAutoLock lock(filterLock_);
        if (isSilent)
            bypassManager_.ProcessSilence(data);
        else
            bypassManager_.Process(data);
    }
    if (data.variations) inputs_.EndBlock();
    outputs_.AddProcessedSamples(data.samples);
}

void CAudioPluginInternalsBase::OnTimer() {
    if (!isStarted_ || state_.IsLoading()) return;
    processingLock_.Tick([this] {
        constexpr double kTick = CProcessingLock::kTickMs / 1000.0;
        outputs_.AddProcessedSamples(static_cast<int>(sampleRate_.GetValue() * kTick));
        // What the user changes meanwhile shows in the outputs too.
        if (outputs_.IsDue()) inputs_.ApplyInputChanges();
        outputs_.PublishOutputsIfDue([this] { onOutputsChanged_->Execute(); });
    });
}

} // namespace Vantor::Audio::Plugin
