#include "gui/osx/runtime/COSXThreadInvoker.h"

#include "foundation/Core/CAutoLock.h"
#include "foundation/Core/TOwnership.h"
#include "foundation/System/threads/CCriticalSection.h"
#include "gui/osx/events/NativeEvents.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/runtime/RuntimeClasses.h"

#include <cstdint>
#include <future>
#include <map>

namespace Vantor::GUI {
namespace {

/// One call. Whoever waits for it is woken when it is destroyed, run or not.
class CallbackStruct {
public:
    CallbackStruct(Core::ICommand* command, bool owned) : command_(command, owned) {}
    ~CallbackStruct() {
        command_.Set(nullptr, false);
        outcome_.set_value(hasRun_);
    }

    std::future<bool> GetOutcome() { return outcome_.get_future(); }
    void Run() {
        if (command_.GetObject()) command_->Execute();
        hasRun_ = true;
    }

private:
    Core::TOwnership<Core::ICommand> command_;
    std::promise<bool> outcome_;
    bool hasRun_ = false;
};

} // namespace

/// The calls that wait for their turn. Each is announced to the thread by a carrier, an object of
/// the platform that cannot be called back: so the carriers share this state with the invoker.
class COSXThreadInvoker::CCalls : public std::enable_shared_from_this<CCalls> {
public:
    void SetThread(id thread) {
        const Core::CAutoLock lock(lock_);
        thread_ = CNativeRef::Retain(CastNativeObject(thread, objc_getClass("NSThread")));
    }

    id GetThread() {
        const Core::CAutoLock lock(lock_);
        return thread_.Get();
    }

    bool Post(std::unique_ptr<CallbackStruct> call) {
        CNativeRef thread;
        std::uint64_t number = 0;
        {
            const Core::CAutoLock lock(lock_);
            if (!thread_) return false;
            thread = CNativeRef::Retain(thread_.Get());
            number = ++lastNumber_;
            pending_.emplace(number, std::move(call));
        }
        SendMessage(CreateCarrier(number).Get(),
                    "performSelector:onThread:withObject:waitUntilDone:", GetCallbackSelector(),
                    thread.Get(), id(nil), NO);
        return true;
    }

    void Run(std::unique_ptr<CallbackStruct> call) {
        const auto self = shared_from_this();
        const Core::CAutoLock running(runLock_);
        if (call) call->Run();
        call.reset();
    }

    void Cancel() {
        const Core::CAutoLock running(runLock_);
        Pending cancelled; // outlives the lock: the destructors of commands may post
        const Core::CAutoLock lock(lock_);
        cancelled.swap(pending_);
    }

private:
    using Pending = std::map<std::uint64_t, std::unique_ptr<CallbackStruct>>;

    struct CTicket {
        std::shared_ptr<CCalls> calls;
        std::uint64_t number;
    };
    static constexpr TBackPointer<CTicket> kTicket{"ObjCCallbackClass_callbackData"};

    /// Null when it has run or was cancelled.
    std::unique_ptr<CallbackStruct> Take(std::uint64_t number) {
        const Core::CAutoLock lock(lock_);
        auto entry = pending_.extract(number);
        return entry ? std::move(entry.mapped()) : nullptr;
    }

    CNativeRef CreateCarrier(std::uint64_t number) {
        const Class carrierClass = GetHelperClass("COSXThreadInvoker_ObjCCallback", [](Class cls) {
            kTicket.AddTo(cls);
            AddMethod(cls, GetCallbackSelector(), OnCallback);
            AddMethod(cls, "dealloc", OnDealloc);
        });
        const id carrier = class_createInstance(carrierClass, 0);
        kTicket.Set(carrier, new CTicket{shared_from_this(), number});
        return CNativeRef::Adopt(carrier);
    }

    static void OnCallback(id self, SEL) {
        const auto& [calls, number] = *kTicket.Get(self);
        const Core::CAutoLock running(calls->runLock_);
        calls->Run(calls->Take(number));
    }

    // A thread that ends drops its carriers undelivered; their calls go with them.
    static void OnDealloc(id self, SEL selector) {
        const std::unique_ptr<CTicket> ticket(kTicket.Get(self));
        ticket->calls->Take(ticket->number);
        Private::COSXNativeEvent(self, selector).CallDefault(objc_getClass("NSObject"));
    }

    System::CCriticalSection runLock_; // held while a command runs; taken before lock_
    System::CCriticalSection lock_;
    CNativeRef thread_;
    Pending pending_;
    std::uint64_t lastNumber_ = 0;
};

COSXThreadInvoker::COSXThreadInvoker(NativeHandle thread) : calls_(std::make_shared<CCalls>()) {
    SetThread(thread);
}

COSXThreadInvoker::~COSXThreadInvoker() {
    SetThread(nil);
    CancelPending();
}

bool COSXThreadInvoker::InvokeSync(Core::ICommand* command, bool owned) {
    const std::shared_ptr<CCalls> calls = calls_; // the invoker may be gone before the answer
    auto call = std::make_unique<CallbackStruct>(command, owned);
    // The platform's own waiting would outlast a cancellation, for good if the host no longer lets
    // the thread's run loop turn.
    std::future<bool> outcome = call->GetOutcome();
    if (IsBoundToCurrentThread())
        calls->Run(std::move(call));
    else
        calls->Post(std::move(call));
    return outcome.get();
}

bool COSXThreadInvoker::InvokeAsync(Core::ICommand* command, bool owned) {
    const std::shared_ptr<CCalls> calls = calls_;
    return calls->Post(std::make_unique<CallbackStruct>(command, owned));
}

void COSXThreadInvoker::SetThread(NativeHandle thread) {
    calls_->SetThread(thread);
}

NativeHandle COSXThreadInvoker::GetThread() const {
    return calls_->GetThread();
}

bool COSXThreadInvoker::IsBoundToCurrentThread() const {
    const id thread = GetThread();
    return thread && thread == GetCurrentNativeThread();
}

void COSXThreadInvoker::CancelPending() {
    calls_->Cancel();
}

NativeHandle GetCurrentNativeThread() {
    return SendClassMessage("NSThread", "currentThread");
}

} // namespace Vantor::GUI
