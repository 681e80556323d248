/*
 * Begins and ends captures on several controls as one edit, and calls back when such an edit has
 * lost its ground. Begin marks the captures that it starts itself, and End ends the marked ones
 * alone. Both go through the life guard, because the calls may destroy the gesture.
 */
#include "SkinEngine/widgets/CGesture.h"

#include "datamodel/Controls/IParamViewer.h"

#include <utility>

namespace Vantor::DataModel::GUIWidgets {

CGesture::CGesture(std::initializer_list<Core::ICapture*> captures) {
    for (Core::ICapture* capture : captures)
        entries_.push_back({capture, false});
}

bool CGesture::Begin() {
    isActive_ = true;
    for (CEntry& entry : entries_) {
        if (entry.capture->IsCaptured()) continue;
        // Set before the call, so that an End from inside BeginCapture finds this capture too.
        entry.isBegunHere = true;
        // Whoever hears of one capture may end the gesture before the next.
        if (!life_.Survives([&] { entry.capture->BeginCapture(); }) || !isActive_) return false;
    }
    return true;
}

bool CGesture::End() {
    isActive_ = false;
    for (CEntry& entry : entries_) {
        // Cleared before the call: a nested or second End, such as the destructor's, does not end
        // the capture again.
        if (!std::exchange(entry.isBegunHere, false)) continue;
        if (!life_.Survives([&] { entry.capture->EndCapture(); })) return false;
    }
    return true;
}

CInterruptListener::CInterruptListener(
    const Core::IConstEnable& widget,
    std::initializer_list<const Controls::IParamControl*> controls, std::function<void()> interrupt)
    : widget_(widget), interrupt_(std::move(interrupt)) {
    listeners_.emplace_back(this, &CInterruptListener::OnEnabledChanged)
        .ListenTo(&widget.GetEnabledChangedEvent());
    for (const Controls::IParamControl* control : controls)
        listeners_.emplace_back(this, &CInterruptListener::OnRebound)
            .ListenTo(&control->GetParamInfoChangedEvent());
}

void CInterruptListener::OnEnabledChanged() {
    if (!widget_.IsEnabled()) interrupt_();
}

} // namespace Vantor::DataModel::GUIWidgets
