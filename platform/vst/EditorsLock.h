#pragma once

#include <functional>

namespace platform {

// The editors of a module share one loop and one connection to the screen, and the idle call of any
// drives them all. Whichever of the host's threads works with them holds this lock, also while a
// dialog waits. It may take it again.
//
// No editor is taken from under its own code: not by another thread, and not by a host that answers
// one of its calls. Such work is left to the holder, who does it in order before it lets go.
class EditorsLock {
public:
    using Work = std::function<void()>;
    // Whether the menus and dialogs in the way are waited for, or end as cancelled.
    enum class Dialogs { Wait, Cancel };

    explicit EditorsLock(Dialogs dialogs = Dialogs::Wait);
    ~EditorsLock();
    EditorsLock(const EditorsLock&) = delete;
    EditorsLock& operator=(const EditorsLock&) = delete;

    // These two never wait: the caller may have a lock of the host's that the holder needs.
    static void DoOrSkip(const Work& work);
    static void DoOrLeave(const void* owner, Work work, Dialogs dialogs);

    // True until the work is done.
    static bool HasLeftWork(const void* owner);
    void DropLeftWork(const void* owner) const;

    // Lasts as long as a call to the host. On any thread; neither blocks nor allocates.
    class HostCall {
    public:
        HostCall();
        ~HostCall();
        HostCall(const HostCall&) = delete;
        HostCall& operator=(const HostCall&) = delete;

        bool IsByHolder() const { return isByHolder_; }

    private:
        const bool isByHolder_;
    };
    // This thread holds the lock, and the host is answering it.
    static bool IsInHostCall();
};

} // namespace platform
