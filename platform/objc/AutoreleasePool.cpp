#include "platform/objc/AutoreleasePool.h"

namespace platform {
namespace {

// A plain pointer, so that it can still be read while the thread's other variables are destroyed.
constinit thread_local AutoreleasePool* innermost = nullptr;

} // namespace

AutoreleasePool::AutoreleasePool() : outer_(std::exchange(innermost, this)) {}

AutoreleasePool::~AutoreleasePool() {
    bool open = false;
    for (const AutoreleasePool* pool = innermost; pool && !open; pool = pool->outer_) {
        open = pool == this;
    }
    if (!open) return; // ended together with one around it

    // Pools that were left open inside this one end with it.
    for (; innermost != this; innermost = innermost->outer_)
        innermost->Drain();
    Drain();
    innermost = outer_;
}

void AutoreleasePool::Drain() {
    // A dealloc may autorelease further objects into this very pool.
    while (!objects_.empty()) {
        const id last = objects_.back();
        objects_.pop_back();
        Release(last);
    }
}

id Autorelease(id object) {
    if (!object) return nullptr;
    if (!innermost) {
        // Without a pool of the caller's, objects live as long as the thread.
        thread_local AutoreleasePool lasting;
        if (!innermost) return object; // the thread is ending and that pool is gone
    }
    innermost->objects_.push_back(object);
    return object;
}

namespace {

struct NSAutoreleasePool : Object {
    static constexpr const char* ClassName = "NSAutoreleasePool";
    using Super = Object;
    static MethodList Methods() { return {Method<&ReleaseMessage>("drain")}; }

    static void ReleaseMessage(NSAutoreleasePool* self) { Release(self); }

    AutoreleasePool pool;
};
const Registered<NSAutoreleasePool> registered;

} // namespace
} // namespace platform
