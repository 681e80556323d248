#include "foundation/System/threads/CMTEventProvider.h"

#include "foundation/Core/CAutoLock.h"

namespace Vantor::System {

using Core::CAutoLock;
using Core::CEventProvider;

void CMTEventProvider::Connect(Core::ICommand* command) {
    const CAutoLock lock(lock_);
    CEventProvider::Connect(command);
}

void CMTEventProvider::Disconnect(Core::ICommand*& command, bool destroy) {
    const CAutoLock lock(lock_);
    CEventProvider::Disconnect(command, destroy);
}

void CMTEventProvider::DisconnectAll(const Core::ICommand* command) {
    const CAutoLock lock(lock_);
    CEventProvider::DisconnectAll(command);
}

void CMTEventProvider::Notify() {
    const CAutoLock lock(lock_);
    CEventProvider::Notify();
}

} // namespace Vantor::System
