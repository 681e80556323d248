#pragma once

#include "graphics/images/CNativeBitmapHolder.h"
#include "graphics/images/IBitmap.h"

#include <memory>

namespace Vantor::Graphics {

/// Shares its pixels with other bitmaps and with images. User-interface thread only.
class CSharedBitmap : public ISharedBitmap {
public:
    CSharedBitmap(const CSharedBitmap&) = delete;
    CSharedBitmap& operator=(const CSharedBitmap&) = delete;

    CGContextRef GetNativeContext() const override { return holder_->GetContext(); }
    Core::C2DSize GetSize() const override;
    int GetBitsPerPixel() const override;
    std::uint8_t* GetData() const override;
    std::unique_ptr<IDrawSurface> GetDrawSurface() const override;
    void Clear() override;
    std::unique_ptr<ISharedImage> CreateImage() const override;
    std::unique_ptr<IRGBPixelAccess> CreatePixelAccess() const override;
    std::unique_ptr<ISharedBitmap> Share() const override;
    int GetShareCount() const override { return static_cast<int>(holder_.use_count()); }

    /// Leaves its pixels to those who share them and shows the context's, whose reference it takes
    /// over. Null: no pixels.
    void SetNativeContext(CGContextRef context);

protected:
    /// Null: no pixels.
    explicit CSharedBitmap(std::shared_ptr<CNativeBitmapHolder> holder);
    void SetHolder(std::shared_ptr<CNativeBitmapHolder> holder);

private:
    std::shared_ptr<CNativeBitmapHolder> holder_; // never null
};

/// A bitmap of its own. It remembers the depth asked for, so that one that was made without a size
/// can get one later.
class CDIBBitmap : public CSharedBitmap {
public:
    /// 32 for pictures with alpha, 1 for masks. See CreateBitmapContext for what can't be made.
    CDIBBitmap(const Core::C2DSize& size, int bitsPerPixel);

    int GetBitsPerPixel() const override;
    /// Starts with new, zeroed pixels unless it already has that size.
    void Resize(const Core::C2DSize& size);

private:
    const int requestedBitsPerPixel_;
};

/// A view of the pixels below somebody else's context.
class CBitmapAdapter : public CSharedBitmap {
public:
    explicit CBitmapAdapter(CGContextRef context);
};

} // namespace Vantor::Graphics
