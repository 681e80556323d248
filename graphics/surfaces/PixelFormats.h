#pragma once

#include "graphics/CColor.h"

#include <cstddef>
#include <cstdint>
#include <cstring>

namespace Vantor::Graphics {

// The layouts of bitmaps, as the code sees them that reads and writes pixels itself. Each encodes a
// colour once and then writes or blends it into any number of pixels. A coverage of 0 to 255 moves
// a pixel towards the colour by that many 256ths, so that 255 stops one step short of it.

inline int BlendChannel(int old, int target, int coverage) {
    return old + (((target - old) * coverage) >> 8);
}

inline std::size_t AlignRow(std::size_t bytes, std::size_t alignment) {
    return (bytes + alignment - 1) / alignment * alignment;
}

/// Grey.
struct CDIB8MonoIterator {
    using Value = std::uint8_t;
    static constexpr int kBitsPerPixel = 8;

    static std::size_t GetStride(int width) { return AlignRow(static_cast<std::size_t>(width), 4); }
    static Value Encode(const CColor& color) { return color.GetLuminance(); }
    static CColor Read(const std::uint8_t* pixel) { return {*pixel, *pixel, *pixel}; }
    static void Write(std::uint8_t* pixel, Value value) { *pixel = value; }
    static void Blend(std::uint8_t* pixel, Value value, int coverage) {
        *pixel = static_cast<std::uint8_t>(BlendChannel(*pixel, value, coverage));
    }
};

/// Five bits each of red, green and blue in a little-endian word; bit 15 is 0.
struct CDIB16BGRIterator {
    using Value = std::uint16_t;
    static constexpr int kBitsPerPixel = 16;

    static std::size_t GetStride(int width) {
        return AlignRow(2 * static_cast<std::size_t>(width), 4);
    }
    static Value Encode(const CColor& color) {
        return static_cast<Value>(color.red >> 3 << 10 | color.green >> 3 << 5 | color.blue >> 3);
    }
    static CColor Read(const std::uint8_t* pixel) {
        const int word = Load(pixel);
        const auto widen = [](int channel) { return static_cast<std::uint8_t>(channel << 3); };
        return {widen(word >> 10 & 31), widen(word >> 5 & 31), widen(word & 31)};
    }
    static void Write(std::uint8_t* pixel, Value value) { std::memcpy(pixel, &value, 2); }
    static void Blend(std::uint8_t* pixel, Value value, int coverage) {
        const int old = Load(pixel);
        int result = 0;
        for (int shift = 0; shift < 15; shift += 5)
            result |= BlendChannel(old >> shift & 31, value >> shift & 31, coverage) << shift;
        Write(pixel, static_cast<Value>(result));
    }

private:
    static Value Load(const std::uint8_t* pixel) {
        Value value;
        std::memcpy(&value, pixel, 2);
        return value;
    }
};

/// Blue, green and red bytes. No context of this system has it, but one it is handed may.
struct CDIB24BGRIterator {
    using Value = CColor;
    static constexpr int kBitsPerPixel = 24;

    static std::size_t GetStride(int width) {
        return AlignRow(3 * static_cast<std::size_t>(width), 4);
    }
    static Value Encode(const CColor& color) { return color; }
    static CColor Read(const std::uint8_t* pixel) { return {pixel[2], pixel[1], pixel[0]}; }
    static void Write(std::uint8_t* pixel, const Value& value) {
        pixel[0] = value.blue;
        pixel[1] = value.green;
        pixel[2] = value.red;
    }
    static void Blend(std::uint8_t* pixel, const Value& value, int coverage) {
        const int target[] = {value.blue, value.green, value.red};
        for (int i = 0; i < 3; ++i)
            pixel[i] = static_cast<std::uint8_t>(BlendChannel(pixel[i], target[i], coverage));
    }
};

/// Blue, green, red and alpha bytes, colours multiplied by alpha. The pen is opaque.
struct CDIB32BGRIterator {
    using Value = std::uint32_t;
    static constexpr int kBitsPerPixel = 32;

    static std::size_t GetStride(int width) { return 4 * static_cast<std::size_t>(width); }
    static Value Encode(const CColor& color) {
        return 0xFF000000u | static_cast<Value>(color.red << 16 | color.green << 8 | color.blue);
    }
    static CColor Read(const std::uint8_t* pixel) { return {pixel[2], pixel[1], pixel[0]}; }
    static void Write(std::uint8_t* pixel, Value value) { std::memcpy(pixel, &value, 4); }
    static void Blend(std::uint8_t* pixel, Value value, int coverage) {
        for (int i = 0; i < 3; ++i) {
            const int target = static_cast<int>(value >> 8 * i & 255);
            pixel[i] = static_cast<std::uint8_t>(BlendChannel(pixel[i], target, coverage));
        }
        pixel[3] = static_cast<std::uint8_t>(coverage + (pixel[3] * (255 - coverage) >> 8));
    }
};

/// Calls the visitor with the iterator of that depth; for any other depth the result is empty.
template <class Visitor>
auto VisitPixelFormat(int bitsPerPixel, Visitor visitor) -> decltype(visitor(CDIB8MonoIterator())) {
    switch (bitsPerPixel) {
    case 8:
        return visitor(CDIB8MonoIterator());
    case 16:
        return visitor(CDIB16BGRIterator());
    case 24:
        return visitor(CDIB24BGRIterator());
    case 32:
        return visitor(CDIB32BGRIterator());
    default:
        return decltype(visitor(CDIB8MonoIterator()))();
    }
}

} // namespace Vantor::Graphics
