/*
 * Turns the events of a plug-in's parameters into reports of changed state and steps of undo.
 * There is one listener for each parameter, and all of them feed the same two fields: the number
 * of open gestures and whether a value has changed while tracking was on.
 */
#include "plugin_host/action/CUndoTracker.h"

#include "SkinEngine/ui/window/ISkinWindow.h"
#include "plugin_host/action/CParameterListener.h"

#include <utility>

namespace Vantor::Audio::PluginHost {

class CUndoTracker::CListener : public CParameterListener {
public:
    CListener(const CHostingObjects::ConstParam& param, CUndoTracker& tracker)
        : CParameterListener(param, tracker.objects_.invoker), tracker_(tracker) {}

private:
    void OnCaptureBegun() override { ++tracker_.gestures_; }
    void OnValueChanged() override { tracker_.OnChanged(); }
    void OnCaptureEnded() override { tracker_.OnGestureEnded(); }

    CUndoTracker& tracker_;
};

CUndoTracker::CUndoTracker(const CHostingContext& context, const CHostingObjects& objects)
    : context_(context), objects_(objects) {
    switchListener_.ListenTo(GetChangesOf(objects.trackUndo));
    if (objects.trackUndo) OnSwitched();
}

CUndoTracker::~CUndoTracker() = default;

void CUndoTracker::SetParameters(const Plugin::IAudioProcessor::Parameters* params) {
    listeners_.clear();
    // The old listeners take their pending events with them, so a gesture still open would never
    // be counted down.
    gestures_ = 0;
    hasChanged_ = false;
    for (int i = 0; params && i < params->GetCount(); ++i)
        listeners_.push_back(std::make_unique<CListener>(params->GetItem(i), *this));
}

void CUndoTracker::ToggleTracking() {
    isTracking_ = !isTracking_;
    EditIfThere(objects_.trackUndo, isTracking_ ? 1.0 : 0.0);
}

void CUndoTracker::OnChanged() {
    hasChanged_ |= isTracking_;
    context_.stateChanged.Execute();
}

void CUndoTracker::OnGestureEnded() {
    if (gestures_ > 0) --gestures_;
    // With two knobs held, the first release leaves a count of 1 and returns before hasChanged_ is
    // cleared; the second reaches 0 and commits one step for both.
    if (gestures_ > 0 || !std::exchange(hasChanged_, false) || !isTracking_) return;
    context_.stateChanged.Execute();
    context_.window.CommitPastChange();
}

} // namespace Vantor::Audio::PluginHost
