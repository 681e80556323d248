#pragma once

#include <cstdint>

// Adds with a full memory barrier and returns the new value.
inline int32_t OSAtomicAdd32Barrier(int32_t amount, volatile int32_t* value) {
    return __atomic_add_fetch(value, amount, __ATOMIC_SEQ_CST);
}
