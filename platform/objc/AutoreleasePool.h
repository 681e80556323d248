#pragma once

#include "platform/objc/Object.h"

namespace platform {

// Releases at its end what its thread has autoreleased since its start. Pools nest.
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
