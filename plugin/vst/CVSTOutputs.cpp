#include "plugin/vst/CVSTOutputs.h"

#include "plugin/CAudioPluginInternalsBase.h"
#include "plugin/MIDI/CMIDIEvent.h"

namespace VantorExt::VSTPlugin {

CVSTOutputs::CVSTOutputs(AudioEffectX& effect,
                         Vantor::Audio::Plugin::CAudioPluginInternalsBase& core, int firstIndex)
    : effect_(effect), core_(core),
      params_(effect, core.GetFilter().GetOutputParamsInfos(),
              core.GetMIDIController().GetOutputSettings(), firstIndex),
      midi_(params_.GetCount()) {}

void CVSTOutputs::PublishOutputs() {
    core_.GetOutputs().PublishOutputsIfDue([this] { PublishParams(); });
}

void CVSTOutputs::PublishParams() {
    const auto& values = core_.GetFilter().GetOutputParamsValues();
    const auto& settings = core_.GetMIDIController().GetOutputSettings();
    int i = 0;
    for (CVSTParamAdapter& param : params_) {
        if (settings.GetItem(i).IsAutomationEnabled()) {
            param.BeginCapture();
            param.SetValue(values.GetValue(i));
        } else {
            param.SetValueNoAutomation(values.GetValue(i));
        }
        Vantor::Audio::MIDI::CMIDIEvent event;
        if (core_.GetOutputs().GetOutputCCEvent(i, event)) midi_.Add(event);
        ++i;
    }
    midi_.Send(effect_);
}

void CVSTOutputs::OnOutputsChanged() {
    const auto& values = core_.GetFilter().GetOutputParamsValues();
    int i = 0;
    for (CVSTParamAdapter& param : params_)
        param.SetValueNoAutomation(values.GetValue(i++));
}

void CVSTOutputs::EndGestures() {
    for (CVSTParamAdapter& param : params_)
        param.EndCapture();
}

} // namespace VantorExt::VSTPlugin
