#pragma once

#include "platform/corefoundation/RunLoop.h"

// Stands for a thread; always the same object on the same thread.
struct NSThread : platform::Object {
    static constexpr const char* ClassName = "NSThread";
    using Super = platform::Object;
    static platform::MethodList Methods();

    static NSThread* currentThread();

    const platform::Ref<CFRunLoop> runLoop =
        platform::Ref<CFRunLoop>::Adopt(platform::Create<CFRunLoop>());
};
