#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/proxies/TTimerProxy.h"

#include <cmath>

namespace Vantor::DataModel::Objects {

/// The timer proxy of a parameter.
class CConstCaptureParamTimerProxy : public TTimerProxy<IConstCaptureParam> {
public:
    CConstCaptureParamTimerProxy(const IConstCaptureParam* source, System::ITimerProvider* timers)
        : TTimerProxy(*source, timers), source_(*source), value_(source->GetValue()) {}

    double GetValue() const override { return value_; }
    const IConstParamInfo& GetInfo() const override { return source_.GetInfo(); }

protected:
    /// Tells whether that changed anything.
    bool StoreValue(double value) {
        return std::islessgreater(value, std::exchange(value_, value));
    }

private:
    void ReadSource() override { value_ = source_.GetValue(); }

    const IConstCaptureParam& source_;
    double value_;
};

using CCaptureParamTimerProxy =
    TWritableTimerProxy<CConstCaptureParamTimerProxy, double, IConstParamInfo, ICaptureParam>;

} // namespace Vantor::DataModel::Objects
