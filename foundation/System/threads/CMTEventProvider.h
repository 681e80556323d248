#pragma once

#include "foundation/Core/events/CEventProvider.h"
#include "foundation/System/threads/CCriticalSection.h"

namespace Vantor::System {

/// An event that several threads touch. Its lock is held while the listeners run, so they may use
/// the event themselves but must not wait for another thread that needs it, nor delete it.
class CMTEventProvider : public Core::CEventProvider {
public:
    void Connect(Core::ICommand* command) override;
    void Disconnect(Core::ICommand*& command, bool destroy) override;
    void DisconnectAll(const Core::ICommand* command) override;
    void Notify() override;

private:
    CCriticalSection lock_;
};

} // namespace Vantor::System
