#pragma once

#include "gui/input/Events.h"

namespace Vantor::GUI::Private {

/// Stands for no message of the platform.
class CDummyEvent : public virtual IEvent, public virtual INativeEvent {
public:
    const INativeEvent& GetNativeEvent() const override { return *this; }
    void CallDefault(objc_class*) const override {}
    NativeHandle GetReceiver() const override { return nullptr; }
    const objc_selector* GetSelector() const override { return nullptr; }
    NativeHandle GetNSEvent() const override { return nullptr; }
    const void* GetArguments() const override { return nullptr; }
};

/// A message of the platform, for those who take a plain event.
class CEvent : public virtual IEvent {
public:
    explicit CEvent(const INativeEvent& message) : message_(message) {}

    const INativeEvent& GetNativeEvent() const override { return message_; }

private:
    const INativeEvent& message_;
};

/// The base of an event that the toolkit makes up: there is no message behind it.
template <class Interface>
class TEventWithoutMessage : public virtual Interface {
public:
    const INativeEvent& GetNativeEvent() const override { return message_; }

private:
    CDummyEvent message_;
};

} // namespace Vantor::GUI::Private
