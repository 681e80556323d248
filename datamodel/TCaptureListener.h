#pragma once

#include "datamodel/CChangeStep.h"
#include "foundation/Core/events/TListener.h"

namespace Vantor::DataModel {

/// The reactions of T to the three events of a capture object. Each is a step of a change, and is
/// left out when that has gone too far: see CChangeStep.
template <typename T>
class TCaptureListener {
public:
    using Reaction = void (T::*)();

    TCaptureListener(T* target, Reaction onValueChanged, Reaction onBeginCapture,
                     Reaction onEndCapture)
        : target_(target), onValueChanged_(onValueChanged), onBeginCapture_(onBeginCapture),
          onEndCapture_(onEndCapture) {}

    /// Leaves the previous object. Null: listens to none.
    template <typename Object>
    void ListenTo(const Object* object) {
        if (!object) return Leave();
        value_.ListenTo(&object->GetValueChangedEvent());
        begin_.ListenTo(&object->GetBeginCaptureEvent());
        end_.ListenTo(&object->GetEndCaptureEvent());
    }

    void Leave() {
        value_.ListenTo(nullptr);
        begin_.ListenTo(nullptr);
        end_.ListenTo(nullptr);
    }

private:
    void OnValueChanged() {
        if (CChangeStep step; step.Spend()) (target_->*onValueChanged_)();
    }
    void OnBeginCapture() {
        if (CChangeStep step; step.IsInReach()) (target_->*onBeginCapture_)();
    }
    void OnEndCapture() {
        if (CChangeStep step; step.IsInReach()) (target_->*onEndCapture_)();
    }

    T* target_;
    Reaction onValueChanged_;
    Reaction onBeginCapture_;
    Reaction onEndCapture_;
    Core::TListener<TCaptureListener> value_{this, &TCaptureListener::OnValueChanged};
    Core::TListener<TCaptureListener> begin_{this, &TCaptureListener::OnBeginCapture};
    Core::TListener<TCaptureListener> end_{this, &TCaptureListener::OnEndCapture};
};

} // namespace Vantor::DataModel
