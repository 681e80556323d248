#pragma once

#include <cstdint>

namespace Vantor::Graphics {

/// An opaque colour.
struct CColor {
    std::uint8_t red = 0;
    std::uint8_t green = 0;
    std::uint8_t blue = 0;

    bool operator==(const CColor&) const = default;

    /// The one rule by which colours become grey, in grey bitmaps and in masks alike.
    std::uint8_t GetLuminance() const {
        return static_cast<std::uint8_t>((red + 2 * green + blue) / 4);
    }
};

} // namespace Vantor::Graphics
