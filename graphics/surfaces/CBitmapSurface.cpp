/*
 * Draws lines and points straight into a bitmap context's memory, with the code instantiated for
 * each pixel format. CreateDIBSurface picks the format by bits per pixel. Each line or point
 * operation then builds a CPen, which takes a snapshot of pixels, origin and clip from GetTarget,
 * shifts points from user space to bitmap pixels and tests the clip before it writes. Lines and
 * smooth points go to the rasterizer together with the pen; whole points are written directly.
 */
#include "graphics/surfaces/CBitmapSurface.h"

#include "graphics/surfaces/PixelFormats.h"
#include "graphics/surfaces/Rasterizer.h"

namespace Vantor::Graphics {

namespace {

/// The software drawing of one pixel format.
template <class Iterator>
class TDIBSurface : public CBitmapSurface {
public:
    using CBitmapSurface::CBitmapSurface;

    void DrawLine(const Core::C2DPoint& from, const Core::C2DPoint& to) override {
        const Core::C2DPoint ends[] = {from, to};
        DrawPolyline(ends, 2);
    }

    // A count below two draws nothing, as there is no segment. The clip only serves to skip
    // segments early here: the rasterizer gets the bounds of the whole bitmap, and the pen tests
    // the clip again for each pixel.
    void DrawPolyline(const Core::C2DPoint* points, int count) override {
        const CPen pen(*this);
        if (pen.IsIdle()) return;
        for (int i = 1; i < count; ++i) {
            const auto from = pen.Place(points[i - 1]), to = pen.Place(points[i]);
            if (MayTouch(from, to, pen.GetClip()))
                Graphics::DrawLine(pen, from, to, pen.GetBitmap());
        }
    }

    void DrawPoint(const Core::C2DPoint& point) override { DrawPoints(&point, 1); }

    // Needs no IsIdle test: with an empty clip the pen rejects each point.
    void DrawPoints(const Core::C2DPoint* points, int count) override {
        const CPen pen(*this);
        for (int i = 0; i < count; ++i) {
            const TPlace<std::int64_t> place = pen.Place(points[i]);
            pen.Write(place.x, place.y);
        }
    }

    void DrawLine(const CFloatPoint& from, const CFloatPoint& to) override {
        const CFloatPoint ends[] = {from, to};
        DrawPolyline(ends, 2);
    }

    void DrawPolyline(const CFloatPoint* points, int count) override {
        const CPen pen(*this);
        if (pen.IsIdle()) return;
        for (int i = 1; i < count; ++i) {
            const auto from = pen.Place(points[i - 1]), to = pen.Place(points[i]);
            if (MayTouch(from, to, pen.GetClip())) DrawSmoothLine(pen, from, to, pen.GetBitmap());
        }
    }

    void DrawPoint(const CFloatPoint& point) override { DrawPoints(&point, 1); }

    void DrawPoints(const CFloatPoint* points, int count) override {
        const CPen pen(*this);
        if (pen.IsIdle()) return;
        for (int i = 0; i < count; ++i)
            DrawSmoothPoint(pen, pen.Place(points[i]), pen.GetClip());
    }

private:
    /// Lives for one operation: origin, clip and pen colour may change between two.
    class CPen {
    public:
        // Stride and colour are worked out once here, not again for each pixel.
        explicit CPen(const TDIBSurface& surface)
            : target_(surface.GetTarget()), stride_(Iterator::GetStride(target_.width)),
              value_(Iterator::Encode(surface.GetPenColor())) {}

        // GetClip has inclusive edges, so an empty clip would come out with its last column before
        // its first. Callers that use those edges stop here first.
        bool IsIdle() const {
            return target_.clip.GetWidth() == 0 || target_.clip.GetHeight() == 0;
        }
        CPixelBounds GetBitmap() const { return {0, 0, target_.width - 1, target_.height - 1}; }
        // The last column and row are included: a clip from 0 to 10 gives 0 to 9.
        CPixelBounds GetClip() const {
            return {target_.clip.GetLeft(), target_.clip.GetTop(), target_.clip.GetRight() - 1,
                    target_.clip.GetBottom() - 1};
        }
        // Adds in 64 bits, since a coordinate near the limit of int would overflow once the origin
        // is added.
        TPlace<std::int64_t> Place(const Core::C2DPoint& point) const {
            return {std::int64_t{point.GetX()} + target_.origin.GetX(),
                    std::int64_t{point.GetY()} + target_.origin.GetY()};
        }
        TPlace<float> Place(const CFloatPoint& point) const {
            return {point.x + static_cast<float>(target_.origin.GetX()),
                    point.y + static_cast<float>(target_.origin.GetY())};
        }

        void Write(std::int64_t x, std::int64_t y) const {
            if (IsInside(x, y)) Iterator::Write(Locate(x, y), value_);
        }
        void Blend(int x, int y, int coverage) const {
            if (IsInside(x, y)) Iterator::Blend(Locate(x, y), value_, coverage);
        }

    private:
        // Left and top belong to the clip, right and bottom do not. The clip lies within the
        // bitmap, so a point that passes has no negative coordinate; the unsigned casts in Locate
        // rely on that.
        bool IsInside(std::int64_t x, std::int64_t y) const {
            const Core::C2DRectangle& clip = target_.clip;
            return x >= clip.GetLeft() && x < clip.GetRight() && y >= clip.GetTop() &&
                   y < clip.GetBottom();
        }
        // For points that passed IsInside. With 32 bits per pixel, x 3 and y 2 lie 2 * stride_ +
        // 12 bytes from the start.
        std::uint8_t* Locate(std::int64_t x, std::int64_t y) const {
            return target_.pixels + static_cast<std::size_t>(y) * stride_ +
                   static_cast<std::size_t>(x) * (Iterator::kBitsPerPixel / 8);
        }

        // Has to be declared before stride_, whose initializer reads its width.
        const CTarget target_;
        const std::size_t stride_;
        const typename Iterator::Value value_;
    };
};

} // namespace

// Quartz counts rows from the bottom, the result from the top. In a flipped context of height 100,
// ty is 100 and the origin's y is 0; moved down by 10, ty is 90 and y is 10.
Core::C2DVector CBitmapSurface::GetOrigin() const {
    const CGAffineTransform transform = CGContextGetCTM(GetNativeContext());
    const int height = GetBitmapContextSize(GetNativeContext()).GetHeight();
    // Rounded down on both sides of zero, so that lines stay where the fills around them are.
    return {TruncateToInt(std::floor(transform.tx + 0.5)),
            TruncateToInt(height - std::floor(transform.ty + 0.5))};
}

CBitmapSurface::CTarget CBitmapSurface::GetTarget() const {
    CTarget target;
    target.pixels = GetBitmapContextData(GetNativeContext());
    // The clip is still empty here, so a pen on this target writes nothing.
    if (!target.pixels) return target;
    const Core::C2DSize size = GetBitmapContextSize(GetNativeContext());
    target.width = size.GetWidth();
    target.height = size.GetHeight();
    target.origin = GetOrigin();
    target.clip = GetClipRect();
    // GetClipRect answers in user space, so the shift must come before the cut to the bitmap's
    // size.
    target.clip.Offset(target.origin);
    target.clip = target.clip.Intersection({Core::C2DPoint(), size});
    return target;
}

std::unique_ptr<IAdaptedDrawSurface> CreateDIBSurface(CGContextRef context) {
    auto surface =
        VisitPixelFormat(GetBitmapContextBitsPerPixel(context), [=]<class Iterator>(Iterator) {
            return std::unique_ptr<IAdaptedDrawSurface>(
                std::make_unique<TDIBSurface<Iterator>>(context));
        });
    // Without a matching format the inherited Quartz drawing does the work. Either way just one
    // surface receives the context's reference.
    return surface ? std::move(surface) : std::make_unique<CBitmapSurface>(context);
}

} // namespace Vantor::Graphics
