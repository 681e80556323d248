/*
 * Moves parameters and objects into the filter by comparing them with the end properties of
 * variations_, which hold what was collected last. Collecting copies the differences and marks
 * them dirty. Outside a block, Apply then sets them on the filter; for a block, the variations are
 * handed out and EndBlock settles them. Either way ApplyChanges must follow a collection that
 * found something.
 */
#include "plugin/io/CFilterInputs.h"

#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "dsp/IFilter.h"
#include "plugin/CFilterLock.h"
#include "plugin/MIDI/CMIDICCSetting.h"
#include "plugin/MIDI/CMIDIEvent.h"
#include "plugin/MIDI/IMIDIController.h"
#include "plugin/io/ParamPositions.h"
#include "plugin/io/SetByGesture.h"

namespace Vantor::Audio::Plugin {

CFilterInputs::CFilterInputs(DSP::IFilter& filter, CFilterLock& filterLock)
    : filter_(filter), filterLock_(filterLock), objects_(filter) {
    variations_.Initialize(filter, 1);
}

bool CFilterInputs::IsBypassed() const {
    // False without connected parameters, and at exactly 0.5.
    return params_ && params_->GetItem(0).GetValue() > 0.5;
}

void CFilterInputs::ResetInputs() {
    for (int i = 0; params_ && i < params_->GetCount(); ++i) {
        auto& param = params_->GetItem(i);
        param.SetValue(param.GetInfo().GetDefault());
    }
    objects_.ResetInputObjects();
}

bool CFilterInputs::ProcessMIDIEvent(const MIDI::IConstMIDIEvent& event,
                                     const IMIDIController& settings) {
    if (!params_ || GetEventType(event) != MIDI::kControlChange) return false;

    for (int i = 0; i < params_->GetCount(); ++i) {
        // Settings are indexed like the host's parameters, bypass included, without the shift that
        // CollectParams makes.
        const IMIDICCSetting& setting = settings.GetInputSettings().GetItem(i);
        // Channels count from 0 in events and from 1 in settings, so event channel 0 matches
        // setting 1.
        if (!FollowsController(setting, GetChannel(event) + 1, GetData1(event))) continue;

        auto& param = params_->GetItem(i);
        const double position = GetData2(event) / MIDI::kMaxControllerValue;
        SetByGesture(param, NormalizedPositionToValue(param.GetInfo(), setting, position));
    }
    // True even when no parameter follows this controller.
    return true;
}

void CFilterInputs::Resize(int paramBlocks) {
    variations_.Resize(filter_, paramBlocks);
}

bool CFilterInputs::CollectParams(DSP::CFilterProperties& properties) const {
    bool isChanged = false;
    auto& values = properties.GetParamsValues();
    for (int i = 0; params_ && i < values.GetCount(); ++i) {
        // The bypass comes first in params_ and is unknown to the filter: its parameter 0 is item
        // 1 here.
        const double value = params_->GetItem(i + 1).GetValue();
        if (value == values.GetValue(i)) continue;
        values.SetValue(i, value);
        properties.GetDirtyFlags(DSP::kParams).GetItem(i).SetDirty();
        isChanged = true;
    }
    return isChanged;
}

bool CFilterInputs::CollectInputChanges(bool mayWait) {
    DSP::CFilterProperties& properties = variations_.GetEndProperties();
    const bool hasParams = CollectParams(properties);
    // The objects stand first because || would skip collecting them once a parameter had changed.
    return objects_.CollectChanges(properties, mayWait) || hasParams;
}

void CFilterInputs::ApplyAllInputs() {
    CollectInputChanges(true);
    variations_.GetEndProperties().MarkAllDirty();
    Apply();
}

void CFilterInputs::ApplyInputChanges() {
    if (CollectInputChanges(false)) Apply();
}

void CFilterInputs::Apply() {
    {
        const Core::CAutoLock lock(filterLock_);
        filter_.SetInputProperties(variations_.GetEndProperties());
    }
    variations_.ApplyChanges();
}

const DSP::CFilterPropertiesVariations* CFilterInputs::GetInputChangesForBlock(int samples) {
    if (!CollectInputChanges(false)) return nullptr;
    variations_.SetBlockLength(samples);
    return &variations_;
}

} // namespace Vantor::Audio::Plugin
