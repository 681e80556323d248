#include "SkinEngine/model/AddSkinObject.h"
#include "SkinEngine/model/CSkinModelExposure.h"
#include "SkinEngine/parser/objects/CDynamicObject.h"
#include "SkinEngine/parser/objects/IDynamicObjectsDictionary.h"
#include "SkinEngine/wrappers/WrapValue.h"
#include "datamodel/Objects/captured/IDynamicPropertyValue.h"
#include "datamodel/Objects/time/CCaptureParamTimerProxy.h"
#include "datamodel/proxies/TCaptureObjectTimerProxy.h"
#include "plugin/MIDI/CConstMIDICCMessageTimerProxy.h"
#include "plugin/MIDI/IMIDICCSetting.h"
#include "plugin/MIDI/IMIDIController.h"
#include "plugin/editor/IPluginGUIConnections.h"
#include "plugin/model/ExposePlugin.h"

#include <cmath>
#include <limits>
#include <string>

namespace Vantor::AppEngine {

using namespace Audio::Plugin;
using namespace DataModel;
using namespace DataModel::Objects;

namespace {

constexpr int kLastChannel = 16;
constexpr int kLastController = 127;

// The timer proxy of each kind of source.

auto MakeProxy(ICaptureParam& source, System::ITimerProvider* timers) {
    return std::make_unique<CCaptureParamTimerProxy>(&source, timers);
}

auto MakeProxy(const IConstCaptureParam& source, System::ITimerProvider* timers) {
    return std::make_unique<CConstCaptureParamTimerProxy>(&source, timers);
}

template <typename T, typename Info>
auto MakeProxy(TICaptureObjectFactory<T, Info>& source, System::ITimerProvider* timers) {
    return std::make_unique<TCaptureObjectTimerProxy<T, Info>>(&source, timers);
}

template <typename T, typename Info>
auto MakeProxy(const TIConstCaptureObjectFactory<T, Info>& source, System::ITimerProvider* timers) {
    return std::make_unique<TConstCaptureObjectTimerProxy<T, Info>>(&source, timers);
}

/// A wrapper of a value that other threads change. It hands out its owner's event, which has a
/// lock, instead of one of its own, which a proxy could not join or leave while it fires.
template <typename Wrapper>
class TSharedValueWrapper : public Wrapper {
public:
    template <typename... Arguments>
    TSharedValueWrapper(Core::IEventProvider& changedEvent, Arguments&&... arguments)
        : Wrapper(std::forward<Arguments>(arguments)..., COwnerEvents()),
          changedEvent_(changedEvent) {}

    Core::IEventProvider& GetValueChangedEvent() const override { return changedEvent_; }

private:
    Core::IEventProvider& changedEvent_;
};

CParamInfo Named(CParamInfo info, const std::string& name) {
    info.SetName(name.c_str());
    return info;
}

class CPluginExposure {
public:
    CPluginExposure(const IPluginGUIConnections& plugin, ISkinModel& model,
                    const ISkinModelExposure& requests, const CExposureHooks& hooks)
        : plugin_(plugin), model_(model), requests_(requests), hooks_(hooks) {}

    void ExposeFilter() {
        ExposeList("dsp.input", plugin_.GetInputParams());
        ExposeList("dsp.input_string", plugin_.GetInputStrings());
        ExposeList("dsp.input_curve", plugin_.GetInputCurves());
        ExposeList("dsp.input_surface", plugin_.GetInputSurfaces());
        ExposeList("dsp.input_property", plugin_.GetInputCustomProperties());
        ExposeList("dsp.output", plugin_.GetOutputParams());
        ExposeList("dsp.private_output", plugin_.GetPrivateOutputParams());
        ExposeList("dsp.output_string", plugin_.GetOutputStrings());
        ExposeList("dsp.output_curve", plugin_.GetOutputCurves());
        ExposeList("dsp.output_surface", plugin_.GetOutputSurfaces());
        ExposeList("dsp.output_property", plugin_.GetOutputCustomProperties());
    }

    void ExposeAudioConfiguration() {
        constexpr double kMax = std::numeric_limits<int>::max();
        ExposeValue("dsp.sample_rate", plugin_.GetSampleRate(), MakeFloatInfo(0, kMax, 0, "Hz"));
        ExposeValue("dsp.max_block_size", plugin_.GetMaxBlockSize(),
                    MakeFloatInfo(0, kMax, 0, "samples"));
        const CParamInfo count = MakeIntegerInfo(0, kMax, 0);
        ExposeValue("dsp.connected_inputs_count", plugin_.GetConnectedInputsCount(), count);
        ExposeValue("dsp.connected_outputs_count", plugin_.GetConnectedOutputsCount(), count);
    }

    void ExposeMIDI() {
        IMIDIController* midi = plugin_.GetMIDIController();
        if (!midi) return;
        ExposeLastMessage(midi->GetLastMessage());
        ExposeSettings("midi.input", midi->GetInputSettings(), plugin_.GetInputParams(),
                       hooks_.stopDefaultMIDIInput);
        ExposeSettings("midi.output", midi->GetOutputSettings(), plugin_.GetOutputParams(),
                       hooks_.stopDefaultMIDIOutput);
    }

private:
    template <typename List>
    void ExposeList(const char* prefix, List* list) {
        for (int i = 0; list && i < list->GetCount(); ++i)
            ExposeItem(prefix + std::to_string(i), list->GetItem(i));
    }

    template <typename Source>
    void ExposeItem(const std::string& id, Source& source) {
        using Proxy = typename decltype(MakeProxy(source, nullptr))::element_type;
        const std::string pausedId = id + ".paused";
        int flags = GetRequest<Proxy>(requests_, id.c_str());
        if (requests_.GetParamRequest(pausedId.c_str())) flags |= kRequestObject;
        if (!flags) return;

        Proxy& proxy = AddProxy(id, source, flags);
        OfferSkinObject(model_, requests_, pausedId.c_str(), [&] {
            return WrapParam(MakeBooleanInfo("running;paused"), proxy, &Proxy::IsPaused,
                             &Proxy::SetPaused);
        });
    }

    /// Read-only objects run no hook: a moving meter does not modify the preset.
    template <typename Source>
    auto& AddProxy(const std::string& id, Source& source, int flags) {
        auto owner = MakeProxy(source, model_.GetTimerProvider());
        auto& proxy = *owner;
        if constexpr (!std::is_const_v<Source>) {
            for (Core::ICommand* hook : {hooks_.stateChanged, hooks_.trackedStateChanged})
                if (hook) proxy.GetValueChangedEvent().Connect(hook);
        }
        AddSkinObject(model_, id.c_str(), std::move(owner), flags);
        return proxy;
    }

    template <typename T>
    void ExposeValue(const char* id, const Core::TIConstValue<T>* value, const CParamInfo& info) {
        const int flags = requests_.GetParamRequest(id);
        if (!value || !flags) return;
        auto* wrapper = new TSharedValueWrapper<CConstParamWrapper>(
            value->GetValueChangedEvent(), info, [value]() -> double { return value->GetValue(); });
        model_.AddDisconnect(wrapper, true);
        AddProxy<const IConstCaptureParam>(id, *wrapper, flags);
    }

    void ExposeLastMessage(const IConstMIDICCMessage& message) {
        const char* const id = "midi.last_message";
        const char* const channelId = "midi.last_message.channel";
        const char* const numberId = "midi.last_message.cc";
        if (!requests_.IsRequested(id) && !requests_.GetParamRequest(channelId) &&
            !requests_.GetParamRequest(numberId))
            return;

        auto* proxy = new CConstMIDICCMessageTimerProxy(message, *model_.GetTimerProvider());
        model_.AddDisconnect(proxy, true);
        auto entry = std::make_unique<Runtime::CDynamicObject>();
        entry->AddInterface<Core::IRefreshTime>(*proxy);
        model_.GetObjects().Add(id, entry.release(), true);

        const auto offer = [&](const char* name, int min, int max, auto getter) {
            OfferSkinObject(model_, requests_, name, [&] {
                return WrapConstParam(MakeIntegerInfo(min, max, min), *proxy, getter,
                                      proxy->GetChangedEvent());
            });
        };
        offer(channelId, 1, kLastChannel, &IConstMIDICCMessage::GetChannel);
        offer(numberId, 0, kLastController, &IConstMIDICCMessage::GetNumber);
    }

    /// One parameter's MIDI setting, on its way into the model.
    struct CSetting {
        std::string id;
        IMIDICCSetting& fields;
        const IConstParamInfo& param;
        Core::ICommand* stopDefault;
    };

    template <typename Params>
    void ExposeSettings(const char* prefix, IMIDIController::CSettings& settings,
                        const Params* params, Core::ICommand* stopDefault) {
        const int count = params ? std::min(settings.GetCount(), params->GetCount()) : 0;
        for (int i = 0; i < count; ++i)
            ExposeSetting({prefix + std::to_string(i), settings.GetItem(i),
                           params->GetItem(i).GetInfo(), stopDefault});
    }

    void ExposeSetting(const CSetting& setting) {
        using S = IMIDICCSetting;
        const std::string name = Core::OrEmpty(setting.param.GetName());
        ExposeField(setting, ".channel", &S::GetChannel, &S::SetChannel,
                    [&] { return Named(MakeIntegerInfo(0, kLastChannel, 0), name + " Channel"); });
        ExposeField(setting, ".cc", &S::GetNumber, &S::SetNumber,
                    [&] { return Named(MakeIntegerInfo(0, kLastController, 0), name + " CC"); });
        ExposeField(setting, ".enabled", &S::IsMIDIEnabled, &S::SetMIDIEnabled,
                    [&] { return Named(MakeBooleanInfo("Off;On"), name + " Enabled"); });
        ExposeField(setting, ".min", &S::GetMin, &S::SetMin,
                    [&] { return Named(CParamInfo(setting.param), name + " min"); });
        ExposeField(setting, ".max", &S::GetMax, &S::SetMax,
                    [&] { return Named(CParamInfo(setting.param), name + " max"); });
    }

    template <typename T, typename Describe>
    void ExposeField(const CSetting& setting, const char* suffix, T (IMIDICCSetting::*get)() const,
                     void (IMIDICCSetting::*set)(T), Describe describe) {
        const std::string id = setting.id + suffix;
        const int flags = requests_.GetParamRequest(id.c_str());
        if (!flags) return;

        IMIDICCSetting& fields = setting.fields;
        const auto write = [&fields, get, set, stopDefault = setting.stopDefault](double value) {
            if (!std::isfinite(value)) return; // such a range would leave the host without control
            const T previous = (fields.*get)();
            (fields.*set)(ToPropertyValue<T>(value));
            if (stopDefault && (fields.*get)() != previous) stopDefault->Execute();
        };
        auto* wrapper = new TSharedValueWrapper<CParamWrapper>(fields.GetChangedEvent(), describe(),
                                                               BindGetter(fields, get), write);
        model_.AddDisconnect(wrapper, true);
        AddProxy<ICaptureParam>(id, *wrapper, flags);
    }

    const IPluginGUIConnections& plugin_;
    ISkinModel& model_;
    const ISkinModelExposure& requests_;
    const CExposureHooks& hooks_;
};

} // namespace

void ExposePluginObjects(const IPluginGUIConnections& plugin, ISkinModel& model,
                         const ISkinModelExposure* requests, const CExposureHooks& hooks) {
    CPluginExposure exposure(plugin, model, OrUnfiltered(requests), hooks);
    exposure.ExposeFilter();
    exposure.ExposeAudioConfiguration();
    exposure.ExposeMIDI();
}

} // namespace Vantor::AppEngine
