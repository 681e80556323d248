#pragma once

#include <string>

#include <CoreGraphics/CGContext.h>
#include <CoreText/CoreText.h>

#include "platform/objc/Object.h"

// How windows and controls look: every colour, measure and way of drawing that more than one of
// them needs.
namespace platform::appkit::look {

struct Color {
    double red, green, blue;
};

inline constexpr Color kWindow{0.925, 0.925, 0.925};
inline constexpr Color kTitleBar{0.84, 0.84, 0.84};
inline constexpr Color kEdge{0.6, 0.6, 0.6};
inline constexpr Color kText{0, 0, 0};
inline constexpr Color kDimText{0.5, 0.5, 0.5};
inline constexpr Color kTextBackground{1, 1, 1};
inline constexpr Color kToolTip{1, 1, 0.86};

// The font of everything that was not given one.
CTFontRef SystemFont();

enum class Align { Left, Center, Right };

CGSize TextSize(const std::string& text, CTFontRef font = SystemFont());
// One line in the vertical middle of the rectangle, cut off where that ends.
void DrawText(CGContextRef context, const std::string& text, const CGRect& rect,
              Align align = Align::Left, const Color& color = kText, CTFontRef font = SystemFont());

void Fill(CGContextRef context, const CGRect& rect, const Color& color);
// A line of one pixel along the inside of the rectangle.
void Outline(CGContextRef context, const CGRect& rect, const Color& color = kEdge);

} // namespace platform::appkit::look
