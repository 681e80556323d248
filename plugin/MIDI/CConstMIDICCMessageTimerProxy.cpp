#include "plugin/MIDI/CConstMIDICCMessageTimerProxy.h"

#include "foundation/System/ITimerProvider.h"

namespace Vantor::Audio::Plugin {

CConstMIDICCMessageTimerProxy::CConstMIDICCMessageTimerProxy(const IConstMIDICCMessage& source,
                                                             System::ITimerProvider& timers)
    : source_(source), timers_(timers) {
    source_.GetReceivedEvent().ConnectRef(&onReceived_);
    source_.GetChangedEvent().ConnectRef(&onChanged_);
    timers_.AddTimer(refreshTime_, &onTimer_);
}

CConstMIDICCMessageTimerProxy::~CConstMIDICCMessageTimerProxy() {
    source_.GetReceivedEvent().DisconnectAll(&onReceived_);
    source_.GetChangedEvent().DisconnectAll(&onChanged_);
    timers_.RemoveTimer(&onTimer_, false);
}

void CConstMIDICCMessageTimerProxy::SetRefreshTime(int ms) {
    refreshTime_ = ms;
    timers_.RemoveTimer(&onTimer_, false);
    timers_.AddTimer(refreshTime_, &onTimer_);
}

void CConstMIDICCMessageTimerProxy::OnTimer() {
    if (isReceivedPending_.exchange(false)) receivedEvent_.Notify();
    if (isChangedPending_.exchange(false)) changedEvent_.Notify();
}

} // namespace Vantor::Audio::Plugin
