/*
 * Lets several bitmaps and images work on one holder of pixels, and reads or writes single pixels
 * in the layout of their depth. Size, depth and data are asked of the current holder's context at
 * each call, so a holder put in by SetHolder shows at once. That swap concerns this bitmap alone:
 * others that share the old holder keep it with its pixels.
 */
#include "graphics/images/CSharedBitmap.h"

#include "graphics/images/CSharedImage.h"
#include "graphics/surfaces/CDrawSurface.h"
#include "graphics/surfaces/PixelFormats.h"

#include <cstring>

namespace Vantor::Graphics {

namespace {

template <class Iterator>
class TDIBPixelAccess : public IRGBPixelAccess {
public:
    // Pointer and stride are fixed here, so an access made before a Resize does not follow the
    // bitmap to its new pixels.
    TDIBPixelAccess(std::uint8_t* pixels, int width)
        : pixels_(pixels), stride_(Iterator::GetStride(width)) {}

    CColor GetPixel(const Core::C2DPoint& point) const override {
        return Iterator::Read(Locate(point));
    }
    void SetPixel(const Core::C2DPoint& point, const CColor& color) override {
        Iterator::Write(Locate(point), Iterator::Encode(color));
    }

private:
    std::uint8_t* Locate(const Core::C2DPoint& point) const {
        // At 32 bits, pixel (3, 2) lies two strides and 3 * 4 = 12 bytes behind the start.
        return pixels_ + static_cast<std::size_t>(point.GetY()) * stride_ +
               static_cast<std::size_t>(point.GetX()) * (Iterator::kBitsPerPixel / 8);
    }

    std::uint8_t* const pixels_;
    const std::size_t stride_;
};

} // namespace

CSharedBitmap::CSharedBitmap(std::shared_ptr<CNativeBitmapHolder> holder) {
    SetHolder(std::move(holder));
}

void CSharedBitmap::SetHolder(std::shared_ptr<CNativeBitmapHolder> holder) {
    // Null becomes a holder without a context, so the other methods can use holder_ unchecked.
    holder_ = holder ? std::move(holder) : std::make_shared<CNativeBitmapHolder>();
}

void CSharedBitmap::SetNativeContext(CGContextRef context) {
    // Without pixels of its own the holder counts as a view, and CreateImage copies instead of
    // sharing.
    SetHolder(std::make_shared<CNativeBitmapHolder>(TNativeObject<CGContextRef>(context), nullptr));
}

Core::C2DSize CSharedBitmap::GetSize() const {
    return GetBitmapContextSize(GetNativeContext());
}

int CSharedBitmap::GetBitsPerPixel() const {
    return GetBitmapContextBitsPerPixel(GetNativeContext());
}

std::uint8_t* CSharedBitmap::GetData() const {
    return GetBitmapContextData(GetNativeContext());
}

std::unique_ptr<IDrawSurface> CSharedBitmap::GetDrawSurface() const {
    return CreateDrawSurface(CGContextRetain(GetNativeContext()));
}

void CSharedBitmap::Clear() {
    std::uint8_t* data = GetData();
    if (!data) return;
    const Core::C2DSize size = GetSize();
    const std::size_t stride = VisitPixelFormat(GetBitsPerPixel(), [&]<class Iterator>(Iterator) {
        return Iterator::GetStride(size.GetWidth());
    });
    std::memset(data, 0, stride * static_cast<std::size_t>(size.GetHeight()));
}

std::unique_ptr<ISharedImage> CSharedBitmap::CreateImage() const {
    return std::make_unique<CSharedImage>(CreateSharedBitmapImage(holder_));
}

std::unique_ptr<IRGBPixelAccess> CSharedBitmap::CreatePixelAccess() const {
    std::uint8_t* data = GetData();
    if (!data) return nullptr;
    return VisitPixelFormat(GetBitsPerPixel(), [&]<class Iterator>(Iterator) {
        return std::unique_ptr<IRGBPixelAccess>(
            std::make_unique<TDIBPixelAccess<Iterator>>(data, GetSize().GetWidth()));
    });
}

std::unique_ptr<ISharedBitmap> CSharedBitmap::Share() const {
    // The constructor is protected and out of reach for make_unique.
    return std::unique_ptr<ISharedBitmap>(new CSharedBitmap(holder_));
}

CDIBBitmap::CDIBBitmap(const Core::C2DSize& size, int bitsPerPixel)
    : CSharedBitmap(CreateFlippedBitmapContext(size, bitsPerPixel)),
      requestedBitsPerPixel_(bitsPerPixel) {}

int CDIBBitmap::GetBitsPerPixel() const {
    // Once there are pixels their real depth counts: a bitmap asked for with 1 answers 8, one
    // asked for with 24 answers 32.
    return GetNativeContext() ? CSharedBitmap::GetBitsPerPixel() : requestedBitsPerPixel_;
}

void CDIBBitmap::Resize(const Core::C2DSize& size) {
    // After a refused size the bitmap is 0 x 0, so asking for the same size again makes a new
    // attempt.
    if (size == GetSize()) return;
    SetHolder(nullptr); // the new pixels may need the room
    SetHolder(CreateFlippedBitmapContext(size, requestedBitsPerPixel_));
}

CBitmapAdapter::CBitmapAdapter(CGContextRef context) : CSharedBitmap(nullptr) {
    // SetNativeContext takes over a reference; without this extra one the caller's own would be
    // used up.
    SetNativeContext(CGContextRetain(context));
}

} // namespace Vantor::Graphics
