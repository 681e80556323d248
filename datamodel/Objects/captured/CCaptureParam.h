#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "datamodel/TCaptureEvents.h"
#include "foundation/Core/events/TListener.h"
#include "foundation/System/threads/CMTEventProvider.h"

#include <atomic>
#include <cmath>

namespace Vantor::DataModel::Objects {

/// The value, raised to the minimum and lowered to the maximum; what is not a number becomes the
/// maximum.
double ClampToRange(const IConstParamInfo& info, double value);

/// A parameter's value, held within the range of its description but not snapped to its type. The
/// value may be read on any thread.
template <typename EventProvider>
class TCaptureParam
    : public TCaptureGesture<TDescribedCapture<IConstCaptureParam, CParamInfo, EventProvider>,
                             ICaptureParam> {
public:
    double GetValue() const override { return value_.load(std::memory_order_relaxed); }

    void SetValue(double value) override {
        const double clamped = ClampToRange(this->GetInfo(), value);
        if (!std::islessgreater(clamped, GetValue())) return;
        value_.store(clamped, std::memory_order_relaxed);
        this->NotifyValueChanged();
    }

private:
    std::atomic<double> value_ = 0;
};

/// The standard parameter. The owner describes it through GetInfo; a new one holds 0 until it has a
/// range. Used by one thread, which also runs the listeners.
class CCaptureParam : public TCaptureParam<Core::CEventProvider> {
public:
    CCaptureParam();

    void SetValue(double value) override;

    /// Fires for every value set, also when it changes nothing.
    Core::IEventProvider& GetValueSetEvent() const { return valueSetEvent_; }

private:
    void ClampAgain();

    mutable Core::CEventProvider valueSetEvent_;
    Core::TListener<CCaptureParam> infoListener_;
};

/// A parameter whose listeners connect and disconnect on other threads than the one that sets it.
/// It does not follow changes of its description: describe it before it is shared.
class CMTCaptureParam : public TCaptureParam<System::CMTEventProvider> {};

} // namespace Vantor::DataModel::Objects
