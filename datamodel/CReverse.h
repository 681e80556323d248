#pragma once

#include "foundation/Core/events/CEventProvider.h"

namespace Vantor::DataModel {

/// Something that can run from its maximum to its minimum.
class IReverse {
public:
    virtual void SetReverse(bool isReversed) = 0;
    virtual bool IsReversed() const = 0;
    virtual Core::IEventProvider& GetReverseChangedEvent() const = 0;
    virtual ~IReverse() = default;
};

/// The reverse flag of a derived class.
class CReverse : public virtual IReverse {
public:
    void SetReverse(bool isReversed) override {
        if (isReversed == isReversed_) return;
        isReversed_ = isReversed;
        ApplyReverse();
        reverseChangedEvent_.Notify();
    }
    bool IsReversed() const override { return isReversed_; }
    Core::IEventProvider& GetReverseChangedEvent() const override { return reverseChangedEvent_; }

protected:
    /// Runs for a new flag, before the listeners hear of it.
    virtual void ApplyReverse() {}

private:
    bool isReversed_ = false;
    mutable Core::CEventProvider reverseChangedEvent_;
};

} // namespace Vantor::DataModel
