/*
 * Draws the text, fills and outlines of controls with Core Text and Core Graphics. Text goes
 * through MakeLine, which lays out a single line and measures it; TextSize reports these measures
 * and DrawText uses them to place the line, so both agree on the extent of a text. Colours are
 * opaque device RGB.
 */
#include "platform/appkit/Look.h"

#include <cmath>

#include <CoreFoundation/CoreFoundation.h>
#include <CoreGraphics/CGColor.h>
#include <CoreGraphics/CGColorSpace.h>

namespace platform::appkit::look {
namespace {

// A laid out line with its typographic measures; ascent and descent are the distances from the
// baseline to its two edges.
struct Line {
    Ref<std::remove_pointer_t<CTLineRef>> line;
    CGFloat width = 0;
    CGFloat ascent = 0;
    CGFloat descent = 0;
};

// Colour and font are attributes of the string, so they are fixed once the line is made and later
// changes to the context's fill colour do not alter it.
Line MakeLine(const std::string& text, const Color& color, CTFontRef font) {
    const CGFloat components[] = {color.red, color.green, color.blue, 1};
    const CGColorSpaceRef space = CGColorSpaceCreateDeviceRGB();
    const CGColorRef textColor = CGColorCreate(space, components);
    const void* keys[] = {kCTFontAttributeName, kCTForegroundColorAttributeName};
    const void* values[] = {font, textColor};
    const CFDictionaryRef attributes =
        CFDictionaryCreate(kCFAllocatorDefault, keys, values, std::size(keys),
                           &kCFTypeDictionaryKeyCallBacks, &kCFTypeDictionaryValueCallBacks);
    const CFStringRef string =
        CFStringCreateWithCString(kCFAllocatorDefault, text.c_str(), kCFStringEncodingUTF8);
    const CFAttributedStringRef attributed =
        CFAttributedStringCreate(kCFAllocatorDefault, string ? string : CFSTR(""), attributes);

    Line line;
    // Adopt takes over the reference that the Create function returned, without adding another.
    line.line = decltype(line.line)::Adopt(CTLineCreateWithAttributedString(attributed));
    line.width = CTLineGetTypographicBounds(line.line, &line.ascent, &line.descent, nullptr);
    for (const CFTypeRef object : {CFTypeRef(space), CFTypeRef(textColor), CFTypeRef(attributes),
                                   CFTypeRef(string), CFTypeRef(attributed)}) {
        CFRelease(object);
    }
    return line;
}

} // namespace

// The font is made once and kept by the static reference. Callers borrow it and must not release
// it.
CTFontRef SystemFont() {
    static const Ref<CTFont> font =
        Ref<CTFont>::Adopt(CTFontCreateUIFontForLanguage(kCTFontSystemFontType, 12, nullptr));
    return font;
}

// The colour has no influence on the size; MakeLine merely needs one. Rounding up keeps the text
// from being cut: a width of 40.2 with ascent 11.5 and descent 3 gives 41 by 15.
CGSize TextSize(const std::string& text, CTFontRef font) {
    const Line line = MakeLine(text, kText, font);
    return {std::ceil(line.width), std::ceil(line.ascent + line.descent)};
}

void DrawText(CGContextRef context, const std::string& text, const CGRect& rect, Align align,
              const Color& color, CTFontRef font) {
    const Line line = MakeLine(text, color, font);
    // Negative when the text is too wide. It then starts at the left edge whatever the alignment,
    // so its beginning stays visible. With 59.5 to spare, centring indents by 29 and right
    // alignment by 59.5.
    const CGFloat room = rect.size.width - line.width;
    const CGFloat indent = align == Align::Left || room < 0 ? 0
                           : align == Align::Center         ? std::floor(room / 2)
                                                            : room;
    // In a flipped view the text's descent is on the side of the larger y.
    const bool flipped = CGContextGetCTM(context).d < 0;
    // The distance from the text's edge at the smaller y to its baseline. For a height of 20,
    // ascent 11 and descent 3, the free space is 3 on each side, and the baseline lies at 14 when
    // flipped and at 6 otherwise.
    const CGFloat below = flipped ? line.ascent : line.descent;
    const CGFloat free = (rect.size.height - line.ascent - line.descent) / 2;
    // A clip can only be narrowed, so restoring the saved state is what lifts it for later
    // drawing.
    CGContextSaveGState(context);
    CGContextClipToRect(context, rect);
    CGContextSetTextPosition(context, rect.origin.x + indent,
                             std::round(rect.origin.y + free + below));
    CTLineDraw(line.line, context);
    CGContextRestoreGState(context);
}

void Fill(CGContextRef context, const CGRect& rect, const Color& color) {
    // The colour remains set in the context after the call.
    CGContextSetRGBFillColor(context, color.red, color.green, color.blue, 1);
    CGContextFillRect(context, rect);
}

void Outline(CGContextRef context, const CGRect& rect, const Color& color) {
    CGContextSetRGBStrokeColor(context, color.red, color.green, color.blue, 1);
    CGContextSetLineWidth(context, 1);
    // A stroke lies half on each side of its path. Moved in by 0.5, the path of a rectangle from 0
    // to 10 runs at 0.5 and 9.5 and covers 0 to 1 and 9 to 10, all inside.
    CGContextStrokeRect(context, CGRectInset(rect, 0.5, 0.5));
}

} // namespace platform::appkit::look
