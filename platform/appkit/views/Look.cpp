#include "platform/appkit/views/Look.h"

#include "platform/corefoundation/String.h"

#include <CoreFoundation/CoreFoundation.h>
#include <CoreGraphics/CGColor.h>
#include <CoreGraphics/CGColorSpace.h>

#include <algorithm>
#include <cmath>
#include <sstream>

namespace platform::appkit::look {
namespace {

struct Line {
    Ref<std::remove_pointer_t<CTLineRef>> line;
    CGFloat width = 0;
    CGFloat ascent = 0;
    CGFloat descent = 0;
};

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
    line.line = decltype(line.line)::Adopt(CTLineCreateWithAttributedString(attributed));
    line.width = CTLineGetTypographicBounds(line.line, &line.ascent, &line.descent, nullptr);
    for (const CFTypeRef object : {CFTypeRef(space), CFTypeRef(textColor), CFTypeRef(attributes),
                                   CFTypeRef(string), CFTypeRef(attributed)}) {
        CFRelease(object);
    }
    return line;
}

// The direction in which y grows upwards on the screen: 1, or -1 in a flipped view.
CGFloat Up(CGContextRef context) {
    return CGContextGetCTM(context).d < 0 ? -1 : 1;
}

CGPoint Middle(const CGRect& rect) {
    return {std::round(rect.origin.x + rect.size.width / 2),
            std::round(rect.origin.y + rect.size.height / 2)};
}

void DrawLines(CGContextRef context, std::initializer_list<CGPoint> points, CGFloat width,
               const Color& color) {
    CGContextSetRGBStrokeColor(context, color.red, color.green, color.blue, 1);
    CGContextSetLineWidth(context, width);
    CGContextStrokeLineSegments(context, points.begin(), points.size());
}

} // namespace

CTFontRef SystemFont() {
    static const Ref<CTFont> font =
        Ref<CTFont>::Adopt(CTFontCreateUIFontForLanguage(kCTFontSystemFontType, 12, nullptr));
    return font;
}

CTFontRef BoldFont() {
    static const Ref<CTFont> font = Ref<CTFont>::Adopt(CTFontCreateCopyWithSymbolicTraits(
        SystemFont(), 0, nullptr, kCTFontBoldTrait, kCTFontBoldTrait));
    return font;
}

CGSize TextSize(const std::string& text, CTFontRef font) {
    const Line line = MakeLine(text, kText, font);
    return {std::ceil(line.width), std::ceil(line.ascent + line.descent)};
}

CGFloat LineHeight(CTFontRef font) {
    return TextSize("X", font).height;
}

CGFloat TextWidth(const std::string& text, CTFontRef font) {
    return text.empty() ? 0 : MakeLine(text, kText, font).width;
}

size_t FittingLength(const std::string& text, CGFloat width, CTFontRef font) {
    std::vector<size_t> ends; // of its characters; hardly more than one fits into a pixel
    for (size_t i = 1; i <= text.size() && CGFloat(ends.size()) <= width; ++i) {
        if (i == text.size() || !IsInsideCharacter(text[i])) ends.push_back(i);
    }
    const auto tooLong = std::partition_point(ends.begin(), ends.end(), [&](size_t end) {
        return TextWidth(text.substr(0, end), font) <= width;
    });
    return tooLong == ends.begin() ? 0 : tooLong[-1];
}

std::vector<std::string> Wrap(const std::string& text, CGFloat width, CTFontRef font) {
    std::vector<std::string> lines;
    std::istringstream paragraphs(text);
    for (std::string paragraph; std::getline(paragraphs, paragraph);) {
        for (size_t length; (length = FittingLength(paragraph, width, font)) > 0;) {
            if (length == paragraph.size()) break;
            const size_t space = paragraph.rfind(' ', length);
            const bool endsAtSpace = space != std::string::npos && space > 0;
            // That belongs to neither line: it may be just what does not fit.
            lines.push_back(paragraph.substr(0, endsAtSpace ? space : length));
            paragraph.erase(0, endsAtSpace ? space + 1 : length);
        }
        lines.push_back(paragraph);
    }
    return lines;
}

void DrawText(CGContextRef context, const std::string& text, const CGRect& rect, Align align,
              const Color& color, CTFontRef font) {
    Line line = MakeLine(text, color, font);
    if (line.width > rect.size.width) {
        const CGFloat width = rect.size.width - TextWidth("…", font);
        line = MakeLine(text.substr(0, FittingLength(text, width, font)) + "…", color, font);
    }
    const CGFloat room = rect.size.width - line.width;
    const CGFloat indent = align == Align::Left || room < 0 ? 0
                           : align == Align::Center         ? std::floor(room / 2)
                                                            : room;
    // In a flipped view the text's descent is on the side of the larger y.
    const bool flipped = CGContextGetCTM(context).d < 0;
    const CGFloat below = flipped ? line.ascent : line.descent;
    const CGFloat free = (rect.size.height - line.ascent - line.descent) / 2;
    CGContextSaveGState(context);
    CGContextClipToRect(context, rect);
    CGContextSetTextPosition(context, rect.origin.x + indent,
                             std::round(rect.origin.y + free + below));
    CTLineDraw(line.line, context);
    CGContextRestoreGState(context);
}

void Fill(CGContextRef context, const CGRect& rect, const Color& color) {
    CGContextSetRGBFillColor(context, color.red, color.green, color.blue, 1);
    CGContextFillRect(context, rect);
}

void Outline(CGContextRef context, const CGRect& rect, const Color& color) {
    CGContextSetRGBStrokeColor(context, color.red, color.green, color.blue, 1);
    CGContextSetLineWidth(context, 1);
    CGContextStrokeRect(context, CGRectInset(rect, 0.5, 0.5));
}

void FillRounded(CGContextRef context, const CGRect& rect, const Color& color, CGFloat radius) {
    CGContextSetRGBFillColor(context, color.red, color.green, color.blue, 1);
    const CGFloat rows = std::min({std::floor(radius), rect.size.width / 2, rect.size.height / 2});
    CGContextFillRect(context, CGRectInset(rect, 0, rows));
    for (CGFloat row = 0; row < rows; ++row) {
        const CGFloat height = rows - row - 0.5;
        const CGFloat indent = rows - std::sqrt(rows * rows - height * height);
        for (const CGFloat offset : {row, rect.size.height - 1 - row}) {
            CGContextFillRect(context, CGRectMake(rect.origin.x + indent, rect.origin.y + offset,
                                                  rect.size.width - 2 * indent, 1));
        }
    }
}

void Bezel(CGContextRef context, const CGRect& rect, const Color& face, bool focused,
           const Color& edge) {
    FillRounded(context, rect, focused ? kAccent : edge);
    CGRect inner = CGRectInset(rect, 1, 1);
    if (focused) {
        FillRounded(context, inner, kLightAccent, kRounding - 1);
        inner = CGRectInset(inner, 1, 1);
    }
    FillRounded(context, inner, face, focused ? kRounding - 2 : kRounding - 1);
}

void Arrow(CGContextRef context, const CGRect& rect, Direction direction, const Color& color) {
    const CGPoint middle = Middle(rect);
    const CGFloat up = direction == Direction::Down ? -Up(context) : Up(context);
    const auto point = [&](CGFloat along, CGFloat across) {
        return direction == Direction::Right
                   ? CGPointMake(middle.x + along, middle.y + across)
                   : CGPointMake(middle.x + across, middle.y + along * up);
    };
    DrawLines(context, {point(-2, -4), point(2, 0), point(2, 0), point(-2, 4)}, 1.5, color);
}

void CheckMark(CGContextRef context, const CGRect& rect, const Color& color) {
    const CGPoint middle = Middle(rect);
    const auto point = [&](CGFloat x, CGFloat y) {
        return CGPointMake(middle.x + x, middle.y + y * Up(context));
    };
    DrawLines(context, {point(-4, 0), point(-1, -3), point(-1.5, -3), point(4, 3.5)}, 2, color);
}

} // namespace platform::appkit::look
