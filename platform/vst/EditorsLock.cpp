#include "platform/vst/EditorsLock.h"

#include "platform/appkit/views/NoModalRuns.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <exception>
#include <list>
#include <memory>
#include <thread>

namespace platform {
namespace {

using Cancellation = std::unique_ptr<appkit::NoModalRuns>;

struct LeftWork {
    const void* owner;
    EditorsLock::Work work;
    Cancellation cancellation;
};

std::mutex mutex; // guards what follows, and is never held for long
std::condition_variable released;
std::atomic<std::thread::id> holder;
Ref<CFRunLoop> holdersLoop;
int depth = 0;
std::list<LeftWork> leftWork;

int holdersHostCalls = 0; // for the holder alone

bool IsHeldHere() {
    return holder == std::this_thread::get_id();
}

bool IsFree() {
    return depth == 0 || IsHeldHere();
}

bool IsBusy() {
    return !IsFree() || EditorsLock::IsInHostCall();
}

Cancellation CancelIf(EditorsLock::Dialogs dialogs) {
    if (dialogs == EditorsLock::Dialogs::Wait) return nullptr;
    return std::make_unique<appkit::NoModalRuns>(*holdersLoop.Get());
}

void Take() {
    holdersLoop = CFRunLoop::currentRunLoop();
    holder = std::this_thread::get_id();
    ++depth;
}

// As for any call of the host's, running out of memory ends the work and nothing else.
void Do(const EditorsLock::Work& work, std::unique_lock<std::mutex>& lock) {
    lock.unlock();
    try {
        work();
    } catch (const std::exception&) {
    }
    lock.lock();
}

void Release(std::unique_lock<std::mutex>& lock) {
    for (; depth == 1 && !leftWork.empty(); leftWork.pop_front())
        Do(leftWork.front().work, lock);
    if (--depth > 0) return;
    holder = std::thread::id();
    holdersLoop = nullptr;
    released.notify_all();
}

void DoAsHolder(const EditorsLock::Work& work, std::unique_lock<std::mutex>& lock) {
    Take();
    Do(work, lock);
    Release(lock);
}

} // namespace

EditorsLock::EditorsLock(Dialogs dialogs) {
    std::unique_lock lock(mutex);
    const Cancellation cancellation = IsFree() ? nullptr : CancelIf(dialogs);
    released.wait(lock, IsFree);
    Take();
}

EditorsLock::~EditorsLock() {
    std::unique_lock lock(mutex);
    Release(lock);
}

void EditorsLock::DoOrSkip(const Work& work) {
    std::unique_lock lock(mutex);
    if (!IsBusy()) DoAsHolder(work, lock);
}

void EditorsLock::DoOrLeave(const void* owner, Work work, Dialogs dialogs) {
    std::unique_lock lock(mutex);
    if (!IsBusy()) return DoAsHolder(work, lock);
    leftWork.push_back({owner, std::move(work), CancelIf(dialogs)});
}

bool EditorsLock::HasLeftWork(const void* owner) {
    const std::scoped_lock lock(mutex);
    return std::ranges::count(leftWork, owner, &LeftWork::owner) > 0;
}

void EditorsLock::DropLeftWork(const void* owner) const {
    const std::scoped_lock lock(mutex);
    std::erase_if(leftWork, [&](const LeftWork& left) { return left.owner == owner; });
}

EditorsLock::HostCall::HostCall() : isByHolder_(IsHeldHere()) {
    if (isByHolder_) ++holdersHostCalls;
}

EditorsLock::HostCall::~HostCall() {
    if (isByHolder_) --holdersHostCalls;
}

bool EditorsLock::IsInHostCall() {
    return IsHeldHere() && holdersHostCalls > 0;
}

} // namespace platform
