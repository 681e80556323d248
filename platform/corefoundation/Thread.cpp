#include "platform/corefoundation/Thread.h"

#include <unistd.h>

#include <future>

namespace {

using platform::Ref;

const platform::Registered<NSThread> registered;

constinit thread_local NSThread* current = nullptr;

// The main thread's object lives as long as the module: globals that are destroyed after main still
// take their timers out of its run loop.
__attribute__((init_priority(102))) Ref<NSThread> mainThread;

struct OtherThread {
    ~OtherThread() {
        thread->runLoop->Close();
        current = nullptr;
    }
    const Ref<NSThread> thread = Ref<NSThread>::Adopt(platform::Create<NSThread>());
};

void PerformOnThread(platform::Object* self, SEL selector, NSThread* thread, id argument,
                     bool wait) {
    const Ref<objc_object> receiver(self);
    const Ref<objc_object> heldArgument(argument);
    const auto perform = [receiver, heldArgument, selector] {
        const IMP method = class_getMethodImplementation(receiver->isa, selector);
        reinterpret_cast<void (*)(id, SEL, id)>(method)(receiver, selector, heldArgument);
    };
    if (wait && thread == NSThread::currentThread()) return perform();
    if (!wait) return thread->runLoop->Post(perform);

    // A thread that ends first drops the call and with it the promise, which ends the wait, too.
    auto promise = std::make_shared<std::promise<void>>();
    const std::future<void> done = promise->get_future();
    thread->runLoop->Post([perform, promise = std::move(promise)] {
        perform();
        promise->set_value();
    });
    done.wait();
}

// The root class itself knows no threads.
const bool added = [] {
    const auto method =
        platform::Method<&PerformOnThread>("performSelector:onThread:withObject:waitUntilDone:");
    return class_addMethod(platform::ClassOf<platform::Object>(), sel_registerName(method.selector),
                           method.implementation, nullptr);
}();

} // namespace

platform::MethodList NSThread::Methods() {
    return {platform::ClassMethod<&NSThread::currentThread>("currentThread")};
}

NSThread* NSThread::currentThread() {
    if (current) return current;
    if (gettid() == getpid()) {
        mainThread = Ref<NSThread>::Adopt(platform::Create<NSThread>());
        return current = mainThread;
    }
    static thread_local const OtherThread other;
    return current = other.thread;
}
