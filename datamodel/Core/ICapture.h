#pragma once

namespace Vantor::Core {

class IEventProvider;

/// The edit gesture on a value: a user holds it from the begin event to the end event, so that a
/// host can record all moves in between as one.
class IConstCapture {
public:
    virtual IEventProvider& GetBeginCaptureEvent() const = 0;
    virtual IEventProvider& GetEndCaptureEvent() const = 0;
    virtual bool IsCaptured() const = 0;
    virtual ~IConstCapture() = default;
};

/// A gesture is a flag, not a counter: beginning it twice or ending it while free changes nothing.
class ICapture : public virtual IConstCapture {
public:
    virtual void BeginCapture() = 0;
    virtual void EndCapture() = 0;
};

} // namespace Vantor::Core
