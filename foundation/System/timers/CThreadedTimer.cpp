#include "foundation/System/timers/CThreadedTimer.h"

namespace Vantor::System {

CThreadedTimer::CThreadedTimer(IThreadInvoker* target, bool isEnabled)
    : timer_(&loop_, target), isEnabled_(isEnabled) {
    if (isEnabled) loop_.Start();
}

CThreadedTimer::~CThreadedTimer() {
    loop_.Stop();
}

void CThreadedTimer::AddTimer(int periodMs, Core::ICommand* command) {
    timer_.AddTimer(periodMs, command);
}

void CThreadedTimer::RemoveTimer(Core::ICommand* command, bool destroy) {
    timer_.RemoveTimer(command, destroy);
}

void CThreadedTimer::SetEnabled(bool isEnabled) {
    if (isEnabled == isEnabled_) return;
    isEnabled_ = isEnabled;
    if (isEnabled)
        loop_.Start();
    else
        loop_.Stop();
    enabledChangedEvent_.Notify();
}

} // namespace Vantor::System
