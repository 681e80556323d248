#include "tests/plugin/MemoryCalls.h"

#include <cstdlib>
#include <new>

namespace {

thread_local int calls = 0;

} // namespace

int GetMemoryCalls() {
    return calls;
}

// The other forms of new and delete end here.

void* operator new(std::size_t size) {
    ++calls;
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
    if (memory) ++calls;
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept {
    operator delete(memory);
}
