#pragma once

namespace Vantor::Core {
class IEventProvider;
}

namespace Vantor::Audio::Plugin {

/// A received control change.
class IConstMIDICCMessage {
public:
    /// 1 to 16; 0 before any message.
    virtual int GetChannel() const = 0;
    virtual int GetNumber() const = 0;
    virtual int GetValue() const = 0;
    virtual Core::IEventProvider& GetChangedEvent() const = 0;
    /// Fires for every message, also for one like the last.
    virtual Core::IEventProvider& GetReceivedEvent() const = 0;
    virtual ~IConstMIDICCMessage() = default;
};

/// The numbers from 120 on are orders to the whole channel, such as "All Notes Off", which some
/// keyboards send by themselves.
inline bool IsController(int number) {
    return number < 120;
}

class IMIDICCMessage : public IConstMIDICCMessage {
public:
    virtual void SetChannel(int channel) = 0;
    virtual void SetNumber(int number) = 0;
    virtual void SetValue(int value) = 0;
    /// With force set the message counts as changed whatever it says.
    virtual void CopyFrom(const IConstMIDICCMessage& source, bool force) = 0;
};

} // namespace Vantor::Audio::Plugin
