/*
 * Paces and publishes what the filter puts out besides sound. When the pace in use says so, the
 * filter is started, parameters go out at once, and objects are tried on each call until no reader
 * holds them. Controllers go their own way: each call compares one parameter's rounded value with
 * the one last sent.
 */
#include "plugin/io/CFilterOutputs.h"

#include "plugin/MIDI/CMIDIEvent.h"
#include "plugin/MIDI/IMIDICCSetting.h"
#include "plugin/MIDI/IMIDIController.h"
#include "plugin/io/ParamPositions.h"

#include <algorithm>

namespace Vantor::Audio::Plugin {

CFilterOutputs::CFilterOutputs(DSP::IFilter& filter, CFilterLock& filterLock,
                               const IMIDIController& settings)
    : filter_(filter), filterLock_(filterLock), settings_(settings),
      privateParams_(filter.GetGUIOutputParamsInfos().GetCount()), objects_(filter),
      sentControllers_(filter.GetOutputParamsInfos().GetCount(), kNotSent) {
    for (int i = 0; i < privateParams_.GetCount(); ++i) {
        auto& param = privateParams_.GetStorage()[i];
        param.GetInfo() = filter.GetGUIOutputParamsInfos().GetItem(i);
        param.SetValue(param.GetInfo().GetDefault());
    }
}

DSP::IOutputDataSync& CFilterOutputs::GetOutputDataSync() {
    DSP::IOutputDataSync* const own = filter_.GetOutputDataSync();
    return own ? *own : sync_;
}

void CFilterOutputs::ApplyRefreshRate() {
    // Read once, as another thread may change it between the comparison and the setting.
    const double rate = refreshRate_;
    if (rate != GetOutputDataSync().GetRefreshRate()) GetOutputDataSync().SetRefreshRate(rate);
}

bool CFilterOutputs::IsDue() {
    ApplyRefreshRate();
    return GetOutputDataSync().IsSyncNeeded();
}

void CFilterOutputs::Restart(double sampleRate) {
    ApplyRefreshRate();
    sync_.SetSampleRate(sampleRate);
    ResendControllers();
    StartFilter();
    PublishOutputObjects(true);
}

void CFilterOutputs::AddProcessedSamples(int samples) {
    // The local pace counts only when the filter has none of its own.
    if (!filter_.GetOutputDataSync()) sync_.AddSamples(samples);
}

void CFilterOutputs::StartFilter() {
    const Core::CAutoLock lock(filterLock_);
    filter_.Start();
}

bool CFilterOutputs::PublishOutputObjects(bool mayWait) {
    const auto& values = filter_.GetGUIOutputParamsValues();
    for (int i = 0; i < privateParams_.GetCount(); ++i)
        privateParams_.GetStorage()[i].SetValue(values.GetValue(i));

    // Without objects this counts as published and UpdateOutputs is not called. Otherwise the
    // objects' lock is taken first and the filter's inside it; keep that order, or two threads
    // could block each other.
    return objects_.IsEmpty() || objects_.Publish(filter_, mayWait, [this] {
        const Core::CAutoLock lock(filterLock_);
        filter_.UpdateOutputs();
    });
}

bool CFilterOutputs::GetOutputCCEvent(int index, MIDI::IMIDIEvent& event) {
    // The exchange reads and clears the request in one step, so one that arrives later is kept for
    // the next call.
    if (mustResend_.exchange(false)) std::ranges::fill(sentControllers_, kNotSent);

    const IMIDICCSetting& setting = settings_.GetOutputSettings().GetItem(index);
    if (!setting.IsMIDIEnabled()) return false;

    const double position =
        ValueToNormalizedPosition(filter_.GetOutputParamsInfos().GetItem(index), setting,
                                  filter_.GetOutputParamsValues().GetValue(index));
    // Capped, then rounded: with a maximum of 127, position 0.5 gives 63.5 and is sent as 64,
    // while 1.2 stays at 127.
    const int value = static_cast<int>(
        std::min(position * MIDI::kMaxControllerValue, MIDI::kMaxControllerValue) + 0.5);
    if (value == sentControllers_[index]) return false;
    // Noted before the caller sends the event: if it is dropped, the same value is not offered
    // again until a resend.
    sentControllers_[index] = value;

    event.SetSize(3);
    SetEventType(event, MIDI::kControlChange);
    SetChannel(event, setting.GetChannel() - 1);
    SetData1(event, setting.GetNumber());
    SetData2(event, value);
    event.SetTime(0);
    return true;
}

} // namespace Vantor::Audio::Plugin
