/*
 * Draws lines, fills, pictures, layers and text through Quartz, in a user space where y grows
 * downwards. Pictures and layers are flipped locally before they are drawn, and the variants with
 * alpha wrap the plain ones in a saved state. Text passes through CreateLine, which joins string,
 * font and pen colour into a Core Text line that is then either measured or drawn. The surface
 * keeps its own copy of the pen colour beside the context's stroke colour, and SaveState and
 * RestoreState keep the two in step. CreateDrawSurface decides whether a context gets this class
 * or one that writes pixels itself.
 */
#include "graphics/surfaces/CDrawSurface.h"

#include "graphics/images/CNativeBitmapHolder.h"
#include "graphics/surfaces/CBitmapSurface.h"
#include "graphics/text/CFont.h"

#include <ApplicationServices/ApplicationServices.h>

#include <cmath>
#include <numbers>

namespace Vantor::Graphics {

namespace {

// Brings a colour or alpha byte into the range of 0 to 1 that Quartz expects: 255 gives 1, 128
// about 0.502.
constexpr float kPerByte = 0.003921569f;
constexpr float kPerHalfTurn = 1.0f / 180;

CGRect ToNative(const Core::C2DRectangle& rectangle) {
    return CGRectMake(rectangle.GetLeft(), rectangle.GetTop(), rectangle.GetWidth(),
                      rectangle.GetHeight());
}

Core::C2DRectangle GetWhole(CGImageRef image) {
    return {Core::C2DPoint(), GetNativeImageSize(image)};
}

// The centre of the pixel where the line starts or ends.
CGPoint GetCenter(double x, double y) {
    return CGPointMake(x + 0.5, y + 0.5);
}

// How far a turned text reaches along the axes, for one unit of its width and one of its height.
struct CRotation {
    // The signs are dropped because only the extent counts: 90 and 270 degrees both give about 0
    // along and 1 across.
    explicit CRotation(float degrees) {
        const auto radians = static_cast<float>(degrees * kPerHalfTurn * std::numbers::pi);
        along = std::fabs(std::cos(radians));
        across = std::fabs(std::sin(radians));
    }
    // TurnContext unpacks the two by position, so their order matters.
    double along;
    double across;
};

// The typographic measures of a line, without the leading. Ascent and descent stay unrounded,
// since the baseline is placed with them.
struct CLineBounds {
    explicit CLineBounds(CTLineRef line)
        : width(CTLineGetTypographicBounds(line, &ascent, &descent, nullptr)) {}
    // Rounds up so that no part of a pixel is lost, and adds before it rounds: a width of 40.2,
    // ascent 9.3 and descent 2.4 give 41 by 12.
    Core::C2DSize GetSize() const {
        return {TruncateToInt(std::ceil(width)), TruncateToInt(std::ceil(ascent + descent))};
    }

    CGFloat ascent = 0;
    CGFloat descent = 0;
    // Must stay the last member: its initializer fills ascent and descent through pointers.
    // Declared earlier, it would have its results overwritten by their zeros.
    double width;
};

// Turns the context for a text at an angle, within an area that starts at the origin. Answers the
// size of the box to lay the text out in: it fills the area once it is turned.
CGSize TurnContext(CGContextRef context, const Core::C2DSize& area, float angle, CTLineRef line) {
    const double areaWidth = area.GetWidth();
    const double areaHeight = area.GetHeight();
    // Without an angle the box is the area itself and the context stays as it is.
    if (angle == 0) return CGSizeMake(areaWidth, areaHeight);

    const auto [along, across] = CRotation(angle);
    double width = 0;
    double height = 0;
    // A box turned by the angle covers along * width + across * height horizontally and across *
    // width + along * height vertically. These two equations are solved for the box. At 90 degrees
    // the scale is -1, and an area of 20 by 100 gives a box of 100 by 20. Near 45 degrees the
    // scale approaches zero and the division would fail.
    if (std::fabs(along - across) >= 1e-6) {
        const double scale = along * along - across * across;
        width = (along * areaWidth - across * areaHeight) / scale;
        height = (along * areaHeight - across * areaWidth) / scale;
    } else { // at 45 degrees many boxes fill the area: the text's own height decides
        height = CTLineGetImageBounds(line, context).size.height;
        // Follows from the vertical equation with along equal to across: an area height of 100 and
        // a text height of 12 give about 141.4 - 12 = 129.4.
        width = areaHeight / along - height;
    }

    // Brings angles such as -90 to 270, so that four quarters are enough below.
    const float turn = std::fmod(angle + 360.0f, 360.0f);
    // The text turns about the start of its box, so each quarter moves that start to where the
    // turned box fits the area. At 90 degrees the text runs upwards and starts at the bottom left;
    // at 180 it starts at the bottom right, at 270 at the top right.
    if (turn <= 90) {
        CGContextTranslateCTM(context, 0, width * across);
    } else if (turn <= 180) {
        CGContextTranslateCTM(context, width * along, areaHeight);
    } else if (turn <= 270) {
        CGContextTranslateCTM(context, areaWidth, areaHeight - width * across);
    } else {
        CGContextTranslateCTM(context, areaWidth - width * along, 0);
    }
    // Comes after the shift, which is measured along the unturned axes. The angle is negated
    // because y grows downwards: a positive angle turns the text anticlockwise.
    CGContextRotateCTM(context, -angle * kPerHalfTurn * std::numbers::pi);
    return CGSizeMake(width, height);
}

} // namespace

// Answers null without a font or a native string, and callers then draw nothing or report an empty
// size. The pen colour becomes part of the line, so a later SetPenColor does not change a line
// already made. Needs no context, which lets texts be measured without one.
TNativeObject<CTLineRef> CDrawSurface::CreateLine(const char* text) const {
    const auto string = textStyle_.font ? CreateNativeString(text) : nullptr;
    if (!string) return nullptr;
    const TNativeObject<CGColorSpaceRef> space(CGColorSpaceCreateWithName(kCGColorSpaceGenericRGB));
    const CGFloat components[] = {penColor_.red * kPerByte, penColor_.green * kPerByte,
                                  penColor_.blue * kPerByte, 1};
    const TNativeObject<CGColorRef> nativeColor(CGColorCreate(space.get(), components));
    const int style = textStyle_.isUnderlined ? kCTUnderlineStyleSingle : kCTUnderlineStyleNone;
    const TNativeObject<CFNumberRef> underline(
        CFNumberCreate(kCFAllocatorDefault, kCFNumberIntType, &style));

    const void* keys[] = {kCTFontAttributeName, kCTForegroundColorAttributeName,
                          kCTUnderlineStyleAttributeName};
    const void* values[] = {textStyle_.font.get(), nativeColor.get(), underline.get()};
    // The callbacks make the dictionary retain its keys and values, so the local objects may
    // release theirs on return.
    const TNativeObject<CFDictionaryRef> attributes(
        CFDictionaryCreate(kCFAllocatorDefault, keys, values, std::size(keys),
                           &kCFTypeDictionaryKeyCallBacks, &kCFTypeDictionaryValueCallBacks));
    const TNativeObject<CFAttributedStringRef> attributed(
        CFAttributedStringCreate(kCFAllocatorDefault, string.get(), attributes.get()));
    return TNativeObject<CTLineRef>(CTLineCreateWithAttributedString(attributed.get()));
}

// The adapter was made for this context and goes first. The reference passes to the caller, and
// the surface is left without a context.
CGContextRef CDrawSurface::DetachNativeContext() {
    bitmap_.reset();
    return context_.release();
}

// Pointers handed out by GetBitmap end here; the next call makes an adapter for the new context.
void CDrawSurface::SetNativeContext(CGContextRef context) {
    bitmap_.reset();
    context_.reset(context);
}

// The copy is needed beside the stroke colour because CreateLine takes the text colour from it,
// and the surfaces that write pixels take their pen from it.
void CDrawSurface::SetPenColor(const CColor& color) {
    penColor_ = color;
    CGContextSetRGBStrokeColor(context_.get(), color.red * kPerByte, color.green * kPerByte,
                               color.blue * kPerByte, 1);
}

void CDrawSurface::DrawLine(const Core::C2DPoint& from, const Core::C2DPoint& to) {
    const CGPoint ends[] = {GetCenter(from.GetX(), from.GetY()), GetCenter(to.GetX(), to.GetY())};
    CGContextStrokeLineSegments(context_.get(), ends, 2);
}

// Strokes each segment by itself through the virtual DrawLine. Fewer than two points draw nothing.
void CDrawSurface::DrawPolyline(const Core::C2DPoint* points, int count) {
    for (int i = 1; i < count; ++i)
        DrawLine(points[i - 1], points[i]);
}

void CDrawSurface::DrawPoint(const Core::C2DPoint& point) {
    DrawPoint(CFloatPoint{static_cast<float>(point.GetX()), static_cast<float>(point.GetY())});
}

void CDrawSurface::DrawPoints(const Core::C2DPoint* points, int count) {
    for (int i = 0; i < count; ++i)
        DrawPoint(points[i]);
}

// The outline stays inside the rectangle: with left 10 and width 5 it covers columns 10 to 14,
// hence the 1 taken off right and bottom. The first corner is repeated to close it. The sides go
// through the virtual DrawLine, so a derived surface draws them in its own way.
void CDrawSurface::DrawRectangle(const Core::C2DRectangle& rectangle) {
    if (rectangle.GetWidth() == 0 || rectangle.GetHeight() == 0) return;
    const int right = rectangle.GetRight() - 1;
    const int bottom = rectangle.GetBottom() - 1;
    const Core::C2DPoint corners[] = {rectangle.GetOrigin(),
                                      {right, rectangle.GetTop()},
                                      {right, bottom},
                                      {rectangle.GetLeft(), bottom},
                                      rectangle.GetOrigin()};
    for (int i = 1; i < 5; ++i)
        DrawLine(corners[i - 1], corners[i]);
}

void CDrawSurface::DrawLine(const CFloatPoint& from, const CFloatPoint& to) {
    const CGPoint ends[] = {GetCenter(from.x, from.y), GetCenter(to.x, to.y)};
    CGContextStrokeLineSegments(context_.get(), ends, 2);
}

void CDrawSurface::DrawPolyline(const CFloatPoint* points, int count) {
    for (int i = 1; i < count; ++i)
        DrawLine(points[i - 1], points[i]);
}

// A line without length would not show.
void CDrawSurface::DrawPoint(const CFloatPoint& point) {
    const CGPoint center = GetCenter(point.x, point.y);
    // Half a pixel long and within the pixel: the point (4, 7) gives a line from (5, 7.5) to (4.5,
    // 7.5).
    const CGPoint ends[] = {CGPointMake(center.x + 0.5, center.y), center};
    CGContextStrokeLineSegments(context_.get(), ends, 2);
}

void CDrawSurface::DrawPoints(const CFloatPoint* points, int count) {
    for (int i = 0; i < count; ++i)
        DrawPoint(points[i]);
}

// The same colour also paints the background of text that is not transparent.
void CDrawSurface::SetFillColor(const CColor& color) {
    CGContextSetRGBFillColor(context_.get(), color.red * kPerByte, color.green * kPerByte,
                             color.blue * kPerByte, 1);
}

// Takes the edges as they are, without the half pixel that lines need: a fill covers what lies
// between its edges.
void CDrawSurface::FillRectangle(const Core::C2DRectangle& rectangle) {
    CGContextFillRect(context_.get(), ToNative(rectangle));
}

// The common end of all picture and bitmap drawing. An absent image, an empty source or a source
// that misses the image draws nothing.
void CDrawSurface::DrawNativeImage(CGImageRef image, const Core::C2DRectangle& source,
                                   const Core::C2DRectangle& destination) {
    if (!image || source.GetWidth() <= 0 || source.GetHeight() <= 0) return;
    // The whole image is retained rather than copied, so that the holder has a reference to
    // release in both cases.
    const TNativeObject<CGImageRef> part(
        source == GetWhole(image) ? CGImageRetain(image)
                                  : CGImageCreateWithImageInRect(image, ToNative(source)));
    if (!part) return;
    // Quartz puts pictures upright where y grows upwards.
    const double height = destination.GetHeight();
    CGContextSaveGState(context_.get());
    // Moves to the lower edge of the destination and turns y upwards from there. With top 10 and
    // height 20 the new zero lies at 30, and the picture reaches up to 10.
    CGContextTranslateCTM(context_.get(), 0, destination.GetTop() + height);
    CGContextScaleCTM(context_.get(), 1, -1);
    CGContextDrawImage(context_.get(),
                       CGRectMake(destination.GetLeft(), 0, destination.GetWidth(), height),
                       part.get());
    CGContextRestoreGState(context_.get());
}

// Quartz replaces the context's alpha rather than multiplying it, so the former value has to come
// back from the saved state; otherwise later drawing would stay translucent.
template <class Draw>
void CDrawSurface::DrawWithAlpha(std::uint8_t alpha, Draw draw) {
    SaveState();
    CGContextSetAlpha(context_.get(), alpha * kPerByte);
    draw();
    RestoreState();
}

// Source and destination share one size, so the picture is not scaled.
void CDrawSurface::DrawImage(const IImage& image, const Core::C2DPoint& source,
                             const Core::C2DPoint& destination, const Core::C2DSize& size) {
    DrawNativeImage(image.GetNativeImage(), {source, size}, {destination, size});
}

void CDrawSurface::DrawImageAlpha(const IImage& image, const Core::C2DPoint& source,
                                  const Core::C2DPoint& destination, const Core::C2DSize& size,
                                  std::uint8_t alpha) {
    DrawWithAlpha(alpha, [&] { DrawImage(image, source, destination, size); });
}

void CDrawSurface::StretchImage(const IImage& image, const Core::C2DRectangle& source,
                                const Core::C2DRectangle& destination) {
    DrawNativeImage(image.GetNativeImage(), source, destination);
}

void CDrawSurface::DrawBitmap(const IBitmap& bitmap, const Core::C2DPoint& source,
                              const Core::C2DPoint& destination, const Core::C2DSize& size) {
    StretchBitmap(bitmap, {source, size}, {destination, size});
}

void CDrawSurface::DrawBitmapAlpha(const IBitmap& bitmap, const Core::C2DPoint& source,
                                   const Core::C2DPoint& destination, const Core::C2DSize& size,
                                   std::uint8_t alpha) {
    DrawWithAlpha(alpha, [&] { DrawBitmap(bitmap, source, destination, size); });
}

// The image made from the bitmap is a temporary that lives until the call has returned, long
// enough for the drawing.
void CDrawSurface::StretchBitmap(const IBitmap& bitmap, const Core::C2DRectangle& source,
                                 const Core::C2DRectangle& destination) {
    DrawNativeImage(CreateImageFromBitmapContext(bitmap.GetNativeContext()).get(), source,
                    destination);
}

// Flips about the layer's lower edge, as DrawNativeImage does for pictures: a layer of height 30
// at y 5 moves the zero to 35. The cast keeps the sum out of int, where it could overflow.
void CDrawSurface::DrawLayer(const IDrawLayer& layer, const Core::C2DPoint& destination) {
    CGContextSaveGState(context_.get());
    CGContextTranslateCTM(context_.get(), 0,
                          static_cast<double>(destination.GetY()) + layer.GetSize().GetHeight());
    CGContextScaleCTM(context_.get(), 1, -1);
    CGContextDrawLayerAtPoint(context_.get(), CGPointMake(destination.GetX(), 0),
                              layer.GetNativeLayer());
    CGContextRestoreGState(context_.get());
}

void CDrawSurface::DrawLayerAlpha(const IDrawLayer& layer, const Core::C2DPoint& destination,
                                  std::uint8_t alpha) {
    DrawWithAlpha(alpha, [&] { DrawLayer(layer, destination); });
}

void CDrawSurface::StretchLayer(const IDrawLayer& layer, const Core::C2DRectangle& destination) {
    CGContextDrawLayerInRect(context_.get(), ToNative(destination), layer.GetNativeLayer());
}

// The position is the start of the baseline, not the top left corner of the text.
void CDrawSurface::DrawTextLine(CTLineRef line, double x, double y) {
    CGContextSetShouldAntialias(context_.get(), textStyle_.isAntialiased);
    CGContextSetTextPosition(context_.get(), x, y);
    CTLineDraw(line, context_.get());
}

// Ignores the font's angle; only DrawTextInRect turns the text. The background must be filled
// first, or it would cover the letters. The ascent leads from the top to the baseline: top 20 and
// ascent 9.3 give 29.3.
void CDrawSurface::DrawText(const char* text, const Core::C2DPoint& topLeft) {
    if (!context_) return;
    const auto line = CreateLine(text);
    if (!line) return;
    const CLineBounds bounds(line.get());
    if (!hasTransparentTextBackground_) FillRectangle({topLeft, bounds.GetSize()});
    DrawTextLine(line.get(), topLeft.GetX(), topLeft.GetY() + bounds.ascent);
}

// Draws single lines only; with other options nothing happens, not even the background. The text
// is not clipped, so one too long for the area reaches beyond it.
void CDrawSurface::DrawTextInRect(const char* text, const Core::C2DRectangle& area,
                                  const CTextOptions& options) {
    if (!options.singleLine || !context_) return;
    const auto line = CreateLine(text);
    if (!line) return;
    // Filled before the context is turned, so the background covers the upright area whatever the
    // angle.
    if (!hasTransparentTextBackground_) FillRectangle(area);

    const CGContextRef context = context_.get();
    CGContextSaveGState(context);
    // TurnContext expects an area that starts at the origin.
    CGContextTranslateCTM(context, area.GetLeft(), area.GetTop());

    const auto [width, height] = TurnContext(context, area.GetSize(), textStyle_.angle, line.get());
    const CLineBounds bounds(line.get());
    // Positions are now measured in the turned box. In a width of 100, a text 40 wide starts at 30
    // when centred and at 60 when aligned right. A text wider than the box gives a negative start
    // when centred and hangs over equally on both sides.
    double x = 0;
    if (options.horizontalAlignment == EHorizontalAlignment::Center) x = (width - bounds.width) / 2;
    if (options.horizontalAlignment == EHorizontalAlignment::Right) x = width - bounds.width;
    // Top is the default. With height 30, ascent 9 and descent 3 the baseline lies at 9 for the
    // top, 9 + 18 / 2 = 18 for the centre and 27 for the bottom.
    double baseline = bounds.ascent;
    if (options.verticalAlignment == EVerticalAlignment::Center)
        baseline += (height - bounds.ascent - bounds.descent) / 2;
    if (options.verticalAlignment == EVerticalAlignment::Bottom) baseline = height - bounds.descent;
    CGContextTranslateCTM(context, x, baseline);
    DrawTextLine(line.get(), 0, 0);
    CGContextRestoreGState(context);
}

void CDrawSurface::SetFont(const IFont& font) {
    // A skin may name a font in bytes that are no UTF-8: its labels still have to show.
    CTFontRef native = font.GetNativeFont();
    if (!native) native = GetDefaultFont().GetNativeFont();
    // The holder releases a reference later, so it needs one of its own; the font then also
    // outlives the object it came from.
    CFRetain(native);
    // An angle that is infinite or not a number becomes 0, as it would spoil the transform and the
    // sizes computed from it.
    textStyle_ = {TNativeObject<CTFontRef>(native), font.IsUnderline(),
                  font.GetQuality() != EFontQuality::NotAntialiased,
                  std::isfinite(font.GetAngle()) ? font.GetAngle() : 0};
}

Core::C2DSize CDrawSurface::MeasureText(const char* text) const {
    const auto line = CreateLine(text);
    return line ? CLineBounds(line.get()).GetSize() : Core::C2DSize();
}

// The upright box around the turned text, rounded to the nearest pixel. A text of 40 by 12 at 30
// degrees is 34.64 + 6 wide and 20 + 10.39 high, which gives 41 by 30.
Core::C2DSize CDrawSurface::GetTextSize(const char* text) const {
    const Core::C2DSize size = MeasureText(text);
    const float angle = textStyle_.angle;
    if (angle == 0) return size;
    const double width = size.GetWidth();
    const double height = size.GetHeight();
    const CRotation rotation(angle);
    return {TruncateToInt(width * rotation.along + height * rotation.across + 0.5),
            TruncateToInt(width * rotation.across + height * rotation.along + 0.5)};
}

// Several lines have an empty size, just as DrawTextInRect draws nothing for them. The width has
// no influence.
Core::C2DSize CDrawSurface::GetTextSizeForOptions(const char* text, const CTextOptions& options,
                                                  int) const {
    return options.singleLine ? GetTextSize(text) : Core::C2DSize();
}

// Adds to earlier shifts; RestoreState takes back those made since the matching SaveState.
void CDrawSurface::Translate(const Core::C2DVector& offset) {
    CGContextTranslateCTM(context_.get(), offset.GetX(), offset.GetY());
}

Core::C2DVector CDrawSurface::GetOrigin() const {
    const CGAffineTransform transform = CGContextGetCTM(context_.get());
    return {TruncateToInt(-std::trunc(transform.tx + 0.5)),
            TruncateToInt(-std::trunc(transform.ty + 0.5))};
}

// In user space: after a Translate by 10, a clip that began at 0 begins at -10. CBitmapSurface
// adds its origin to get back to pixels.
Core::C2DRectangle CDrawSurface::GetClipRect() const {
    const CGRect clip = CGContextGetClipBoundingBox(context_.get());
    return {TruncateToInt(clip.origin.x), TruncateToInt(clip.origin.y),
            TruncateToInt(clip.size.width + 0.5), TruncateToInt(clip.size.height + 0.5)};
}

// Quartz can only narrow a clip. To widen it again, save the state before and restore it
// afterwards.
void CDrawSurface::ClipToRect(const Core::C2DRectangle& rectangle) {
    CGContextClipToRect(context_.get(), ToNative(rectangle));
}

// Quartz does not know the surface's copy of the pen colour, so that is stacked separately. Font
// and text background are not part of the saved state.
void CDrawSurface::SaveState() {
    CGContextSaveGState(context_.get());
    savedPenColors_.push_back(penColor_);
}

void CDrawSurface::RestoreState() {
    CGContextRestoreGState(context_.get());
    // A call without a matching SaveState has no colour to take back, and popping an empty vector
    // is undefined.
    if (savedPenColors_.empty()) return;
    penColor_ = savedPenColors_.back();
    savedPenColors_.pop_back();
}

// Makes the adapter on first use and keeps it, so repeated calls give the same pointer. The
// surface owns it, until the context is detached or replaced. A context without pixels gives null.
IBitmap* CDrawSurface::GetBitmap() const {
    if (!bitmap_ && GetBitmapContextData(context_.get()))
        bitmap_ = std::make_unique<CBitmapAdapter>(context_.get());
    return bitmap_.get();
}

std::unique_ptr<IAdaptedDrawSurface> CreateDrawSurface(CGContextRef context) {
    if (!context) return nullptr;
    if (GetBitmapContextData(context)) return CreateDIBSurface(context);
    return std::make_unique<CDrawSurface>(context);
}

// A given font stays set on the surface after the call. With neither surface nor font the size is
// empty, because the scratch surface has no font and CreateLine gives null.
Core::C2DSize MeasureText(const char* text, const CTextOptions& options, int width,
                          const IFont* font, IDrawSurface* surface) {
    CDrawSurface scratch(nullptr);
    IDrawSurface& measuring = surface ? *surface : scratch;
    if (font) measuring.SetFont(*font);
    return measuring.GetTextSizeForOptions(text, options, width);
}

} // namespace Vantor::Graphics
