#pragma once

#include <algorithm>
#include <limits>
#include <vector>

namespace Vantor::Core {

/// The listeners of an event, called in the order of their connection. Not owned.
///
/// Listeners may do anything while they are called: connect and disconnect themselves or others,
/// notify the same event again, even delete the event. The rules:
/// - A listener that is still running is not called again by a nested notification. Nothing else
///   ends the cycles of values that update each other.
/// - A listener connected during a notification is called by it too, unless it takes the place of
///   one disconnected at the end of the list: reconnecting cannot keep a notification going.
/// - A disconnected listener is not called any more, not even by a notification on its way.
///
/// Calling allocates nothing. One thread at a time.
template <class Command>
class TListenerList {
public:
    TListenerList() = default;
    TListenerList(const TListenerList&) = delete;
    TListenerList& operator=(const TListenerList&) = delete;
    ~TListenerList() {
        for (Walk* walk = innermost_; walk; walk = walk->outer)
            walk->list = nullptr;
    }

    void Connect(Command* command) { commands_.push_back(command); }

    /// Removes the first connection of the command; false when there is none.
    bool Disconnect(const Command* command) {
        const auto found = std::find(commands_.begin(), commands_.end(), command);
        if (found == commands_.end()) return false;
        const int index = static_cast<int>(found - commands_.begin());
        commands_.erase(found);
        for (Walk* walk = innermost_; walk; walk = walk->outer)
            walk->Forget(index, GetCount());
        return true;
    }

    void DisconnectAll(const Command* command) {
        while (Disconnect(command)) {
        }
    }

    /// What becomes of a notification when one of its listeners notifies the same event again: it
    /// either leaves the listeners that follow to the nested one, or calls them once more.
    enum class ENesting { Finishes, Repeats };

    template <class Call>
    void ForEach(ENesting nesting, Call call) {
        Walk walk(*this);
        while (walk.next < GetCount()) {
            const int index = walk.next++;
            if (IsRunning(index)) continue;
            walk.running = index;
            call(*commands_[index]);
            if (!walk.list) return;
            walk.running = kNone;
        }
        if (walk.outer && nesting == ENesting::Finishes) walk.outer->next = kEnd;
    }

private:
    static constexpr int kNone = -1;
    static constexpr int kEnd = std::numeric_limits<int>::max();

    /// A notification on its way; lives on the stack of the thread that notifies.
    struct Walk {
        explicit Walk(TListenerList& owner);
        ~Walk() {
            if (list) list->innermost_ = outer;
        }

        void Forget(int index, int count) {
            if (index == running)
                running = kNone;
            else if (index < running)
                --running;
            if (next == kEnd) return;
            if (index < next) --next;
            if (next >= count) next = kEnd;
        }

        TListenerList* list; // null once the list is gone
        Walk* outer;
        int running = kNone;
        int next = 0;
    };

    int GetCount() const { return static_cast<int>(commands_.size()); }

    bool IsRunning(int index) const {
        for (const Walk* walk = innermost_; walk; walk = walk->outer)
            if (walk->running == index) return true;
        return false;
    }

    std::vector<Command*> commands_;
    Walk* innermost_ = nullptr;
};

// A walk leaves the list before it ends, which g++ does not always see.
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wdangling-pointer"
template <class Command>
TListenerList<Command>::Walk::Walk(TListenerList& owner) : list(&owner), outer(owner.innermost_) {
    owner.innermost_ = this;
}
#pragma GCC diagnostic pop

} // namespace Vantor::Core
