/*
 * Replaces the global operators new and delete with malloc and free and counts the requests, so
 * that a test can compare the count before and after a piece of code.
 */
#include "tests/dsp/Allocations.h"

#include <cstdlib>
#include <new>

// One count per thread, so allocations elsewhere do not disturb a measurement.
static thread_local long allocations = 0;

long CountAllocations() {
    return allocations;
}

// Every form, so that memory always goes back where it came from.
void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    ++allocations;
    return std::malloc(size);
}

void* operator new(std::size_t size) {
    // Goes through the form that counts, so each request is counted once.
    if (void* memory = operator new(size, std::nothrow)) return memory;
    throw std::bad_alloc();
}

void* operator new[](std::size_t size) {
    return operator new(size);
}
void* operator new[](std::size_t size, const std::nothrow_t&) noexcept {
    return operator new(size, std::nothrow);
}

void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
void operator delete[](void* memory) noexcept {
    std::free(memory);
}
void operator delete[](void* memory, std::size_t) noexcept {
    std::free(memory);
}
