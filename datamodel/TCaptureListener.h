#pragma once

#include "foundation/Core/TListener.h"

namespace Vantor::DataModel {

/// The reactions of T to the three events of a capture object.
template <typename T>
class TCaptureListener {
public:
    using Reaction = void (T::*)();

    TCaptureListener(T* target, Reaction onValueChanged, Reaction onBeginCapture,
                     Reaction onEndCapture)
        : value_(target, onValueChanged), begin_(target, onBeginCapture),
          end_(target, onEndCapture) {}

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
    Core::TListener<T> value_;
    Core::TListener<T> begin_;
    Core::TListener<T> end_;
};

} // namespace Vantor::DataModel
