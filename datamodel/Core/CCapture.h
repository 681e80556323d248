#pragma once

#include "datamodel/Core/ICapture.h"
#include "foundation/Core/events/CEventProvider.h"

#include <atomic>

namespace Vantor::Core {

/// An edit gesture on its own; capture objects hold one. The flag may be read on any thread, the
/// events fire on the thread that begins or ends the gesture.
template <typename EventProvider>
class TCapture : public virtual ICapture {
public:
    IEventProvider& GetBeginCaptureEvent() const override { return beginCaptureEvent_; }
    IEventProvider& GetEndCaptureEvent() const override { return endCaptureEvent_; }
    bool IsCaptured() const override { return captured_.load(std::memory_order_relaxed); }

    void BeginCapture() override {
        if (!captured_.exchange(true, std::memory_order_relaxed)) beginCaptureEvent_.Notify();
    }

    void EndCapture() override {
        if (captured_.exchange(false, std::memory_order_relaxed)) endCaptureEvent_.Notify();
    }

private:
    mutable EventProvider beginCaptureEvent_;
    mutable EventProvider endCaptureEvent_;
    std::atomic<bool> captured_ = false;
};

class CCapture : public TCapture<CEventProvider> {};

} // namespace Vantor::Core
