#pragma once

#include "platform/objc/Object.h"

#include <CoreGraphics/CGContext.h>
#include <CoreText/CoreText.h>

#include <string>
#include <vector>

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
inline constexpr Color kFace{0.99, 0.99, 0.99}; // of all that can be pressed
inline constexpr Color kPressed{0.82, 0.84, 0.87};
inline constexpr Color kAccent{0.16, 0.42, 0.75}; // the selection, the focus, the default button
inline constexpr Color kOnAccent{1, 1, 1};
inline constexpr Color kLightAccent{0.78, 0.86, 0.96};

inline constexpr CGFloat kRounding = 4;

// The font of everything that was not given one.
CTFontRef SystemFont();
CTFontRef BoldFont();

enum class Align { Left, Center, Right };

CGSize TextSize(const std::string& text, CTFontRef font = SystemFont());
CGFloat LineHeight(CTFontRef font);
// For carets and selections: the exact width of a text, and how many of its bytes, in whole
// characters, fit into a width.
CGFloat TextWidth(const std::string& text, CTFontRef font);
size_t FittingLength(const std::string& text, CGFloat width, CTFontRef font);
// The text in lines of that width at most; its own line ends stay.
std::vector<std::string> Wrap(const std::string& text, CGFloat width,
                              CTFontRef font = SystemFont());
// One line in the vertical middle of the rectangle; dots stand for what does not fit.
void DrawText(CGContextRef context, const std::string& text, const CGRect& rect,
              Align align = Align::Left, const Color& color = kText, CTFontRef font = SystemFont());

void Fill(CGContextRef context, const CGRect& rect, const Color& color);
// A line of one pixel along the inside of the rectangle.
void Outline(CGContextRef context, const CGRect& rect, const Color& color = kEdge);
// A filled rectangle with round corners; half its side as radius makes a circle.
void FillRounded(CGContextRef context, const CGRect& rect, const Color& color,
                 CGFloat radius = kRounding);
// A rounded face inside an edge. What has the focus shows a stronger one.
void Bezel(CGContextRef context, const CGRect& rect, const Color& face, bool focused = false,
           const Color& edge = kEdge);

enum class Direction { Right, Up, Down };
// Both stand in the middle of the rectangle.
void Arrow(CGContextRef context, const CGRect& rect, Direction direction,
           const Color& color = kText);
void CheckMark(CGContextRef context, const CGRect& rect, const Color& color = kText);

} // namespace platform::appkit::look
