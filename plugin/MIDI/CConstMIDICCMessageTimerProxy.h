#pragma once

#include "foundation/Core/IConnect.h"
#include "foundation/Core/IRefreshTime.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/TListener.h"
#include "plugin/MIDI/IMIDICCMessage.h"

#include <atomic>

namespace Vantor::System {
class ITimerProvider;
}

namespace Vantor::Audio::Plugin {

/// Shows a message that the audio thread sets to another thread: what happened to it since the last
/// tick is told at the next one, once. Lives on the thread of its timers, and not longer than the
/// message.
class CConstMIDICCMessageTimerProxy : public IConstMIDICCMessage,
                                      public Core::IRefreshTime,
                                      public Core::IDisconnect {
public:
    CConstMIDICCMessageTimerProxy(const IConstMIDICCMessage& source,
                                  System::ITimerProvider& timers);
    ~CConstMIDICCMessageTimerProxy() override;
    CConstMIDICCMessageTimerProxy(const CConstMIDICCMessageTimerProxy&) = delete;
    CConstMIDICCMessageTimerProxy& operator=(const CConstMIDICCMessageTimerProxy&) = delete;

    /// Stops following the message for good.
    void Disconnect() override;

    int GetChannel() const override { return source_.GetChannel(); }
    int GetNumber() const override { return source_.GetNumber(); }
    int GetValue() const override { return source_.GetValue(); }
    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }
    Core::IEventProvider& GetReceivedEvent() const override { return receivedEvent_; }

    void SetRefreshTime(int ms) override;
    int GetRefreshTime() const override { return refreshTime_; }

private:
    using CListener = Core::TListener<CConstMIDICCMessageTimerProxy>;

    void OnReceived() { isReceivedPending_ = true; }
    void OnChanged() { isChangedPending_ = true; }
    void OnTimer();

    const IConstMIDICCMessage& source_;
    System::ITimerProvider* timers_; // null once disconnected
    int refreshTime_ = 50;
    std::atomic<bool> isReceivedPending_ = false;
    std::atomic<bool> isChangedPending_ = false;
    mutable Core::CEventProvider changedEvent_;
    mutable Core::CEventProvider receivedEvent_;
    CListener onReceived_{this, &CConstMIDICCMessageTimerProxy::OnReceived};
    CListener onChanged_{this, &CConstMIDICCMessageTimerProxy::OnChanged};
    Core::TCommand<CConstMIDICCMessageTimerProxy> onTimer_{this,
                                                           &CConstMIDICCMessageTimerProxy::OnTimer};
};

} // namespace Vantor::Audio::Plugin
