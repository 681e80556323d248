#pragma once

#include "foundation/Core/events/TListener.h"
#include "plugin_host/IAudioProcessor.h"
#include "plugin_host/action/CHostingContext.h"
#include "plugin_host/action/CHostingObjects.h"

#include <memory>

namespace Vantor::Audio::PluginHost {

/// Reports every change of a hosted parameter as one of the editor's state and, while tracking is
/// on, makes a step of undo of each gesture on the plug-in. For the thread of the skin.
class CUndoTracker {
public:
    CUndoTracker(const CHostingContext& context, const CHostingObjects& objects);
    ~CUndoTracker();

    /// Null: no plug-in.
    void SetParameters(const Plugin::IAudioProcessor::Parameters* params);
    bool IsTracking() const { return isTracking_; }
    void ToggleTracking();

private:
    class CListener;

    void OnSwitched() { isTracking_ = objects_.trackUndo->GetValue() != 0; }
    void OnChanged();
    void OnGestureEnded();

    const CHostingContext& context_;
    const CHostingObjects& objects_;
    std::vector<std::unique_ptr<CListener>> listeners_;
    int gestures_ = 0; // on several parameters at once
    bool hasChanged_ = false;
    bool isTracking_ = true;
    Core::TListener<CUndoTracker> switchListener_{this, &CUndoTracker::OnSwitched};
};

} // namespace Vantor::Audio::PluginHost
