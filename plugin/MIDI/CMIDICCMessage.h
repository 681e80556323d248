#pragma once

#include "foundation/System/threads/CMTEventProvider.h"
#include "plugin/MIDI/IMIDICCMessage.h"

#include <atomic>

namespace Vantor::Audio::Plugin {

/// The last control change that a plug-in received. The audio thread sets it, and any thread may
/// read it: one that comes between two messages can see the channel of one and the number of the
/// other.
class CMIDICCMessage : public IMIDICCMessage {
public:
    int GetChannel() const override { return channel_; }
    int GetNumber() const override { return number_; }
    int GetValue() const override { return value_; }
    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }
    Core::IEventProvider& GetReceivedEvent() const override { return receivedEvent_; }

    void SetChannel(int channel) override { Set(channel, number_, value_, false); }
    void SetNumber(int number) override { Set(channel_, number, value_, false); }
    void SetValue(int value) override { Set(channel_, number_, value, false); }
    void CopyFrom(const IConstMIDICCMessage& source, bool force) override {
        Set(source.GetChannel(), source.GetNumber(), source.GetValue(), force);
    }
    /// Takes over a whole message.
    void Set(int channel, int number, int value, bool force);

private:
    std::atomic<int> channel_ = 0;
    std::atomic<int> number_ = 0;
    std::atomic<int> value_ = 0;
    mutable System::CMTEventProvider changedEvent_;
    mutable System::CMTEventProvider receivedEvent_;
};

} // namespace Vantor::Audio::Plugin
