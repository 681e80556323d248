/*
 * Replaces global operator new and delete with versions built on malloc and free that count their
 * calls for each thread, so that a test can compare GetMemoryCalls before and after a piece of
 * work. The operators below all end in Allocate or Free, which raise the counter.
 */
#include "tests/MemoryCalls.h"

#include <cstdlib>
#include <new>

namespace {

thread_local int calls = 0;

void* Allocate(std::size_t size) noexcept {
    ++calls;
    // malloc may return null for zero bytes, which would look like a failure, so a request for 0
    // asks for 1.
    return std::malloc(size ? size : 1);
}

void* AllocateOrThrow(std::size_t size) {
    if (void* memory = Allocate(size)) return memory;
    throw std::bad_alloc();
}

void Free(void* memory) noexcept {
    // Deleting null is allowed and frees nothing, so it does not count.
    if (memory) ++calls;
    std::free(memory);
}

} // namespace

int GetMemoryCalls() {
    return calls;
}

// All forms, since a sanitizer would put its own in the place of those left out.

void* operator new(std::size_t size) {
    return AllocateOrThrow(size);
}
void* operator new[](std::size_t size) {
    return AllocateOrThrow(size);
}
void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    return Allocate(size);
}
void* operator new[](std::size_t size, const std::nothrow_t&) noexcept {
    return Allocate(size);
}
void operator delete(void* memory) noexcept {
    Free(memory);
}
void operator delete[](void* memory) noexcept {
    Free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    Free(memory);
}
void operator delete[](void* memory, std::size_t) noexcept {
    Free(memory);
}
void operator delete(void* memory, const std::nothrow_t&) noexcept {
    Free(memory);
}
void operator delete[](void* memory, const std::nothrow_t&) noexcept {
    Free(memory);
}
