#pragma once

#include "gui/input/Events.h"

#include <Foundation/NSGeometry.h>
#include <objc/runtime.h>

namespace Vantor::GUI::Private {

// The messages that reach the toolkit's views and windows, one class for each signature. They
// retain nothing. Events travel as constants, so the answer to a message can be set in one.

/// A message without argument and answer.
class COSXNativeEvent : public virtual IEvent, public virtual INativeEvent {
public:
    COSXNativeEvent(id receiver, SEL selector) : receiver_(receiver), selector_(selector) {}

    const INativeEvent& GetNativeEvent() const override { return *this; }
    void CallDefault(Class superclass) const override { Call(superclass); }
    id GetReceiver() const override { return receiver_; }
    SEL GetSelector() const override { return selector_; }
    id GetNSEvent() const override { return nil; }
    const void* GetArguments() const override { return nullptr; }

protected:
    bool IsAnsweredBy(Class cls) const {
        return receiver_ && selector_ && cls && class_respondsToSelector(cls, selector_);
    }

    template <class Result = void, class... Arguments>
    Result Call(Class cls, Arguments... arguments) const {
        if (!IsAnsweredBy(cls)) return Result();
        const IMP method = class_getMethodImplementation(cls, selector_);
        return reinterpret_cast<Result (*)(id, SEL, Arguments...)>(method)(receiver_, selector_,
                                                                           arguments...);
    }

private:
    id receiver_;
    SEL selector_;
};

/// Input from the mouse or the keyboard.
class COSXNativeNSEvent : public COSXNativeEvent {
public:
    /// An argument that is no NSEvent counts as none.
    COSXNativeNSEvent(id receiver, SEL selector, id argument);

    void CallDefault(Class superclass) const override {
        if (event_) Call(superclass, event_);
    }
    id GetNSEvent() const override { return event_; }
    /// An NSEventType; 0 without an event.
    NSUInteger GetType() const;

private:
    id event_;
};

class COSXNativeShouldCloseEvent : public COSXNativeEvent {
public:
    COSXNativeShouldCloseEvent(id receiver, SEL selector, id sender)
        : COSXNativeEvent(receiver, selector), sender_(sender) {}

    void CallDefault(Class superclass) const override { Call<BOOL>(superclass, sender_); }
    /// Nobody can keep a window open.
    bool GetAnswer() const { return true; }

private:
    id sender_;
};

class COSXNativeNotificationEvent : public COSXNativeEvent {
public:
    COSXNativeNotificationEvent(id receiver, SEL selector, id notification)
        : COSXNativeEvent(receiver, selector), notification_(notification) {}

    void CallDefault(Class superclass) const override { Call(superclass, notification_); }
    id GetNotification() const { return notification_; }

private:
    id notification_;
};

class COSXNativeHitTestEvent : public COSXNativeEvent {
public:
    COSXNativeHitTestEvent(id receiver, SEL selector, NSPoint point)
        : COSXNativeEvent(receiver, selector), point_(point) {}

    void CallDefault(Class superclass) const override {
        if (IsAnsweredBy(superclass)) result_ = Call<id>(superclass, point_);
    }
    const void* GetArguments() const override { return &point_; }
    /// In the coordinates of the receiver's superview.
    NSPoint GetPoint() const { return point_; }
    void SetResult(id view) const { result_ = view; }
    id GetResult() const { return result_; }

private:
    NSPoint point_;
    mutable id result_ = nil;
};

class COSXNativeDrawEvent : public COSXNativeEvent {
public:
    COSXNativeDrawEvent(id receiver, SEL selector, NSRect rect)
        : COSXNativeEvent(receiver, selector), rect_(rect) {}

    void CallDefault(Class superclass) const override { Call(superclass, rect_); }
    const void* GetArguments() const override { return &rect_; }
    NSRect GetRect() const { return rect_; }

private:
    NSRect rect_;
};

class COSXNativeBoolEvent : public COSXNativeEvent {
public:
    COSXNativeBoolEvent(id receiver, SEL selector, bool value)
        : COSXNativeEvent(receiver, selector), value_(value) {}

    void CallDefault(Class superclass) const override { Call(superclass, BOOL(value_)); }
    bool GetValue() const { return value_; }

private:
    bool value_;
};

class COSXNativeBoolReturnEvent : public COSXNativeEvent {
public:
    using COSXNativeEvent::COSXNativeEvent;

    void CallDefault(Class superclass) const override {
        if (IsAnsweredBy(superclass)) answer_ = Call<BOOL>(superclass);
    }
    void SetAnswer(bool answer) const { answer_ = answer; }
    bool GetAnswer() const { return answer_; }

private:
    mutable bool answer_ = false;
};

} // namespace Vantor::GUI::Private
