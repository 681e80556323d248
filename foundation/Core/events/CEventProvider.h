#pragma once

#include "foundation/Core/events/IEventProvider.h"
#include "foundation/Core/events/TListenerList.h"

#include <atomic>

namespace Vantor::Core {

/// The event of an object that one thread uses at a time; for others there is
/// System::CMTEventProvider. Listeners run on the thread that notifies; TListenerList tells what
/// they may do meanwhile. A listener that notifies the same event again leaves the listeners that
/// follow it to the nested notification, so that those are called once.
class CEventProvider : public IEventProvider, public virtual INotify {
public:
    void Connect(ICommand* command) override;
    void Disconnect(ICommand*& command, bool destroy) override;
    void DisconnectAll(const ICommand* command) override;
    void Notify() override;

    /// What happens while disabled is not announced later either: the owner compares its state.
    void Enable(bool isEnabled) { isEnabled_ = isEnabled; }

private:
    using Listeners = TListenerList<ICommand>;

    Listeners listeners_;
    std::atomic<bool> isEnabled_ = true;
};

} // namespace Vantor::Core
