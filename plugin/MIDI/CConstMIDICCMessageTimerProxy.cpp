#include "plugin/MIDI/CConstMIDICCMessageTimerProxy.h"

#include "foundation/System/timers/ITimerProvider.h"

#include <utility>

namespace Vantor::Audio::Plugin {

CConstMIDICCMessageTimerProxy::CConstMIDICCMessageTimerProxy(const IConstMIDICCMessage& source,
                                                             System::ITimerProvider& timers)
    : source_(source), timers_(&timers) {
    onReceived_.ListenTo(&source_.GetReceivedEvent());
    onChanged_.ListenTo(&source_.GetChangedEvent());
    timers_->AddTimer(refreshTime_, &onTimer_);
}

CConstMIDICCMessageTimerProxy::~CConstMIDICCMessageTimerProxy() {
    CConstMIDICCMessageTimerProxy::Disconnect();
}

void CConstMIDICCMessageTimerProxy::Disconnect() {
    onReceived_.ListenTo(nullptr);
    onChanged_.ListenTo(nullptr);
    if (timers_) std::exchange(timers_, nullptr)->RemoveTimer(&onTimer_, false);
}

void CConstMIDICCMessageTimerProxy::SetRefreshTime(int ms) {
    refreshTime_ = ms;
    if (timers_) timers_->AddTimer(refreshTime_, &onTimer_);
}

void CConstMIDICCMessageTimerProxy::OnTimer() {
    if (isReceivedPending_.exchange(false)) receivedEvent_.Notify();
    if (isChangedPending_.exchange(false)) changedEvent_.Notify();
}

} // namespace Vantor::Audio::Plugin
