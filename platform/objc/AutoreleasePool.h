#pragma once

#include "platform/objc/Object.h"

namespace platform {

// Releases what the thread autoreleased during its life. Pools nest; each belongs to its thread.
class AutoreleasePool {
public:
    AutoreleasePool();
    ~AutoreleasePool();
    AutoreleasePool(const AutoreleasePool&) = delete;
    AutoreleasePool& operator=(const AutoreleasePool&) = delete;

private:
    friend id Autorelease(id object);

    void Drain();

    AutoreleasePool* outer_;
    std::vector<id> objects_;
};

} // namespace platform
