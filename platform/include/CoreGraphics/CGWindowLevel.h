#pragma once

#include <cstdint>

// How far up a window lies: the answer is for setLevel:.
typedef int32_t CGWindowLevel;
typedef int32_t CGWindowLevelKey;

// Above all others.
inline constexpr CGWindowLevelKey kCGScreenSaverWindowLevelKey = 13;

// Zero, the level of ordinary windows, for a key that nobody here asks for.
constexpr CGWindowLevel CGWindowLevelForKey(CGWindowLevelKey key) {
    return key == kCGScreenSaverWindowLevelKey ? 1000 : 0;
}
