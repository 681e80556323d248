#pragma once

#include "graphics/CColor.h"

/// The colours between two others, by hue, saturation and value. The hue never wraps around: from
/// orange to pink it passes green and blue, not red. Runs from black to white at first. A plain
/// value that tells nobody of its changes.
class CHSVColorGradient {
public:
    struct CChannels {
        double red;
        double green;
        double blue;
    };

    void SetLowColor(const Vantor::Graphics::CColor& color) { low_ = ToHSV(color); }
    void SetHighColor(const Vantor::Graphics::CColor& color) { high_ = ToHSV(color); }

    /// The low colour lies at 0 and below, the high one at 1 and above.
    Vantor::Graphics::CColor GetRGBAt(double position) const;
    /// The same with channels from 0 to 1.
    CChannels GetNormalizedRGBAt(double position) const;

    bool operator==(const CHSVColorGradient&) const = default;

private:
    struct CHSV {
        double hue = 0;        // in sixths of the circle, from red
        double saturation = 0; // up to 1
        double value = 0;      // up to 255

        bool operator==(const CHSV&) const = default;
    };

    static CHSV ToHSV(const Vantor::Graphics::CColor& color);
    static CChannels ToRGB(const CHSV& color);
    CHSV Interpolate(double position) const;

    CHSV low_;
    CHSV high_{0, 0, 255};
};
