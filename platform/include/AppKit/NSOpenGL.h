#pragma once

#include <cstdint>

// What a pixel format shall have, in a list that ends with 0. The first three stand alone, the
// others are followed by a number.
typedef uint32_t NSOpenGLPixelFormatAttribute;

inline constexpr NSOpenGLPixelFormatAttribute NSOpenGLPFADoubleBuffer = 5;
inline constexpr NSOpenGLPixelFormatAttribute NSOpenGLPFANoRecovery = 72;
inline constexpr NSOpenGLPixelFormatAttribute NSOpenGLPFAAccelerated = 73;
inline constexpr NSOpenGLPixelFormatAttribute NSOpenGLPFADepthSize = 12;
inline constexpr NSOpenGLPixelFormatAttribute NSOpenGLPFASampleBuffers = 55;
inline constexpr NSOpenGLPixelFormatAttribute NSOpenGLPFASamples = 56;
