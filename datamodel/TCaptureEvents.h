#pragma once

#include "datamodel/Core/CCapture.h"

namespace Vantor::DataModel {

/// The events and the gesture flag of a class that implements Interface, one of the read-only
/// capture interfaces. The class adds the value and notifies its changes.
template <typename Interface, typename EventProvider = Core::CEventProvider>
class TCaptureEvents : public virtual Interface {
public:
    Core::IEventProvider& GetValueChangedEvent() const override { return valueChangedEvent_; }
    Core::IEventProvider& GetBeginCaptureEvent() const override {
        return capture_.GetBeginCaptureEvent();
    }
    Core::IEventProvider& GetEndCaptureEvent() const override {
        return capture_.GetEndCaptureEvent();
    }
    bool IsCaptured() const override { return capture_.IsCaptured(); }

protected:
    void NotifyValueChanged() { valueChangedEvent_.Notify(); }

    Core::TCapture<EventProvider> capture_;

private:
    mutable EventProvider valueChangedEvent_;
};

/// Lets users begin and end the gesture of Base, a class made with TCaptureEvents, on its way to
/// Interface, the writable counterpart of what Base implements.
template <typename Base, typename Interface>
class TCaptureGesture : public Base, public virtual Interface {
public:
    using Base::Base;

    void BeginCapture() override { this->capture_.BeginCapture(); }
    void EndCapture() override { this->capture_.EndCapture(); }
};

/// The read-only half of a capture object that holds its own description. The owner describes the
/// object through GetInfo; everybody else reads the description.
template <typename Interface, typename Info, typename EventProvider = Core::CEventProvider>
class TDescribedCapture : public TCaptureEvents<Interface, EventProvider> {
public:
    const Info& GetInfo() const override { return info_; }
    Info& GetInfo() { return info_; }

private:
    Info info_;
};

} // namespace Vantor::DataModel
