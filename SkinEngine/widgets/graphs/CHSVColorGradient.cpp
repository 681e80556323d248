/*
 * Turns a position into a colour between two end colours. Both ends are held as hue, saturation
 * and value; a position is clamped, the three are interpolated one by one, and ToRGB turns the
 * result back into channels. An end without a hue counts as hue 0: halfway from white (0, 0, 255)
 * to blue (4, 1, 255) lies (2, 0.5, 255), a light green.
 */
#include "SkinEngine/widgets/graphs/CHSVColorGradient.h"

#include "datamodel/ClampPosition.h"

#include <algorithm>
#include <cstdint>

using Vantor::Graphics::CColor;

CHSVColorGradient::CHSV CHSVColorGradient::ToHSV(const CColor& color) {
    const double red = color.red;
    const double green = color.green;
    const double blue = color.blue;
    const double value = std::max({red, green, blue});
    const double spread = value - std::min({red, green, blue});
    // Greys leave here, black among them, so neither division below can be by zero.
    if (spread == 0) return {0, 0, value};

    const double hue = red == value     ? (green - blue) / spread
                       : green == value ? (blue - red) / spread + 2
                                        : (red - green) / spread + 4;
    // Reds that lean to blue come out negative: 255, 0, 51 gives -0.2, which is moved to 5.8.
    return {hue < 0 ? hue + 6 : hue, spread / value, value};
}

CHSVColorGradient::CChannels CHSVColorGradient::ToRGB(const CHSV& color) {
    const double hue = color.hue;
    const double top = color.value;
    const double bottom = (1 - color.saturation) * top;
    const auto between = [=](double part) { return bottom + (top - bottom) * part; };
    if (hue < 1) return {top, between(hue), bottom};
    if (hue < 2) return {between(2 - hue), top, bottom};
    if (hue < 3) return {bottom, top, between(hue - 2)};
    if (hue < 4) return {bottom, between(4 - hue), top};
    if (hue < 5) return {between(hue - 4), bottom, top};
    return {top, bottom, between(6 - hue)};
}

CHSVColorGradient::CHSV CHSVColorGradient::Interpolate(double position) const {
    const double part = Vantor::DataModel::ClampPosition(position, 0);
    const auto between = [=](double low, double high) { return low + (high - low) * part; };
    return {between(low_.hue, high_.hue), between(low_.saturation, high_.saturation),
            between(low_.value, high_.value)};
}

CColor CHSVColorGradient::GetRGBAt(double position) const {
    const auto [red, green, blue] = ToRGB(Interpolate(position));
    // The casts cut off the fraction, so 127.5 becomes 127.
    return {static_cast<std::uint8_t>(red), static_cast<std::uint8_t>(green),
            static_cast<std::uint8_t>(blue)};
}

CHSVColorGradient::CChannels CHSVColorGradient::GetNormalizedRGBAt(double position) const {
    CHSV color = Interpolate(position);
    // Top and bottom in ToRGB are both multiples of the value, so scaling it alone scales each
    // channel.
    color.value *= 1.0 / 255;
    return ToRGB(color);
}
