/*
 * Loads image files and joins pictures with masks, working on 32-bit pixels with premultiplied
 * alpha. A path that ends in .png goes to CPNGReader, any other to LoadNativeImage. The reader
 * opens the file in its constructor, decodes straight into a bitmap's memory, then premultiplies,
 * and cleans up in its destructor however far it got. CreateAlphaMaskBitmap and CreateMaskedImage
 * first draw their images into bitmaps of a known layout, so that plain loops over bytes can do
 * the rest.
 */
#include "graphics/images/ImageFiles.h"

#include "foundation/System/files/Files.h"
#include "graphics/images/CSharedBitmap.h"
#include "graphics/surfaces/IDrawSurface.h"
#include "graphics/surfaces/PixelFormats.h"

#include <png.h>
#include <strings.h>

#include <csetjmp>
#include <cstdio>
#include <cstring>
#include <vector>

namespace Vantor::Graphics {

namespace {

// Reads one file. libpng leaves a function it fails in by a jump, past all destructors: whatever
// must be released therefore belongs to the object, and Decode has no objects of its own.
class CPNGReader {
public:
    explicit CPNGReader(const char* path)
        : file_(System::IsRegularFile(path) ? std::fopen(path, "rb") : nullptr) {
        // Every step needs the one before, so info_ is set only if all went well, and Read has
        // just that to check.
        if (!file_) return;
        png_ = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, OnError, OnWarning);
        if (png_) info_ = png_create_info_struct(png_);
    }
    ~CPNGReader() {
        // libpng accepts null structures here, so a reader that never got a file needs no test.
        png_destroy_read_struct(&png_, &info_, nullptr);
        if (file_) std::fclose(file_);
    }
    CPNGReader(const CPNGReader&) = delete;
    CPNGReader& operator=(const CPNGReader&) = delete;

    // Good for one call, as the bitmap moves out to the caller. After a failure hasAlpha is left
    // as it was.
    std::shared_ptr<CNativeBitmapHolder> Read(bool& hasAlpha) {
        if (!info_ || !Decode()) return nullptr;
        hasAlpha = Premultiply();
        return std::move(bitmap_);
    }

private:
    // Lands at the setjmp in Decode, which then sees 1 and answers false.
    [[noreturn]] static void OnError(png_structp png, png_const_charp) { png_longjmp(png, 1); }
    static void OnWarning(png_structp, png_const_charp) {}

    bool Decode() {
        // Must come before the libpng calls below, since an error in them jumps back to here.
        if (setjmp(png_jmpbuf(png_))) return false;
        png_init_io(png_, file_);
        png_read_info(png_, info_);

        // Whatever the file holds becomes blue, green, red and alpha bytes.
        png_set_expand(png_);
        png_set_strip_16(png_);
        png_set_gray_to_rgb(png_);
        png_set_bgr(png_);
        // Fills in an opaque fourth byte where the file has no alpha; existing alpha stays.
        png_set_filler(png_, 255, PNG_FILLER_AFTER);
        png_set_interlace_handling(png_);
        // From here on libpng reports the row length after the conversions, which MakeRows
        // compares.
        png_read_update_info(png_, info_);
        if (!MakeRows()) return false;
        png_read_image(png_, rows_.data());
        return true;
    }

    bool MakeRows() {
        const png_uint_32 width = png_get_image_width(png_, info_);
        const png_uint_32 height = png_get_image_height(png_, info_);
        bitmap_ = CreateFlippedBitmapContext({static_cast<int>(width), static_cast<int>(height)},
                                             CDIB32BGRIterator::kBitsPerPixel);
        const std::size_t stride = CDIB32BGRIterator::GetStride(static_cast<int>(width));
        // libpng writes that many bytes to each row, so a length other than the stride would spill
        // into the next row or past the end. For 100 pixels both have to be 400.
        if (!bitmap_ || png_get_rowbytes(png_, info_) != stride) return false;
        std::uint8_t* row = GetBitmapContextData(bitmap_->GetContext());
        rows_.resize(height);
        for (png_bytep& start : rows_) {
            start = row;
            row += stride;
        }
        return true;
    }

    // Answers whether any pixel lets something through.
    bool Premultiply() {
        const std::size_t width = png_get_image_width(png_, info_);
        std::uint8_t lowest = 255;
        for (std::uint8_t* pixel : rows_) {
            for (std::size_t x = 0; x < width; ++x, pixel += 4) {
                const int alpha = pixel[3];
                if (alpha == 255) continue;
                lowest = std::min(lowest, pixel[3]);
                // A colour of 200 at alpha 128 becomes 200 * 128 / 255 = 100, rounded down.
                for (int channel = 0; channel < 3; ++channel)
                    pixel[channel] = static_cast<std::uint8_t>(pixel[channel] * alpha / 255);
            }
        }
        return lowest < 255;
    }

    std::FILE* const file_;
    png_structp png_ = nullptr;
    png_infop info_ = nullptr;
    std::shared_ptr<CNativeBitmapHolder> bitmap_;
    std::vector<png_bytep> rows_;
};

std::uint32_t GetPixel(const std::uint8_t* row, int x) {
    std::uint32_t pixel;
    // Copying works at any alignment. On a little-endian machine the fourth byte, alpha, ends up
    // in the top eight bits.
    std::memcpy(&pixel, row + 4 * static_cast<std::size_t>(x), sizeof(pixel));
    return pixel;
}

// For 32-bit bitmaps with data only; CombineWithMask checks both first.
std::uint8_t* GetRow(const IBitmap& bitmap, int y) {
    return bitmap.GetData() + y * CDIB32BGRIterator::GetStride(bitmap.GetSize().GetWidth());
}

} // namespace

TNativeObject<CGImageRef> LoadImageFile(const char* path, bool* hasAlpha) {
    // Set first because the early return for an empty path does not come back to it.
    if (hasAlpha) *hasAlpha = false;
    if (!path || !*path) return nullptr;
    const char* extension = std::strrchr(path, '.');
    // Only the last dot counts and case does not: "knob.on.PNG" is read as PNG.
    if (!extension || strcasecmp(extension, ".png") != 0) return LoadNativeImage(path, hasAlpha);
    auto bitmap = ReadPNGFile(path, hasAlpha);
    return bitmap ? CreateSharedBitmapImage(std::move(bitmap)) : nullptr;
}

std::shared_ptr<CNativeBitmapHolder> ReadPNGFile(const char* path, bool* hasAlpha) {
    bool isTransparent = false;
    // The reader is a temporary: its file is closed and libpng's memory freed by the end of this
    // statement, while the bitmap lives on.
    auto bitmap = path ? CPNGReader(path).Read(isTransparent) : nullptr;
    if (hasAlpha) *hasAlpha = isTransparent;
    return bitmap;
}

void DrawImageIntoBitmap(const IImage& image, const IBitmap& target,
                         const Core::C2DPoint& destination) {
    if (const auto surface = target.GetDrawSurface())
        surface->DrawImage(image, Core::C2DPoint(), destination, image.GetSize());
}

std::unique_ptr<ISharedBitmap> CreateAlphaMaskBitmap(const IImage& image) {
    const Core::C2DSize size = image.GetSize();
    const CDIBBitmap drawn(size, 32);
    DrawImageIntoBitmap(image, drawn, Core::C2DPoint());

    auto mask = std::make_unique<CDIBBitmap>(size, 1);
    const std::uint8_t* source = drawn.GetData();
    std::uint8_t* target = mask->GetData();
    if (!source || !target) return mask;
    for (int y = 0; y < size.GetHeight(); ++y) {
        // Keeps the alpha byte alone: 0x80402010 >> 24 gives 0x80, a grey of 128.
        for (int x = 0; x < size.GetWidth(); ++x)
            target[x] = static_cast<std::uint8_t>(GetPixel(source, x) >> 24);
        // Source and target have different depths, so each moves on by its own stride.
        source += CDIB32BGRIterator::GetStride(size.GetWidth());
        target += CDIB8MonoIterator::GetStride(size.GetWidth());
    }
    return mask;
}

std::unique_ptr<ISharedBitmap> CombineWithMask(const IBitmap& picture, const IBitmap& mask) {
    constexpr int kDepth = CDIB32BGRIterator::kBitsPerPixel;
    auto result = std::make_unique<CDIBBitmap>(picture.GetSize(), kDepth);
    // If one of the three lacks pixels or has another depth, the result goes back as it was made,
    // with nothing combined.
    for (const IBitmap* bitmap :
         std::initializer_list<const IBitmap*>{&picture, &mask, result.get()})
        if (!bitmap->GetData() || bitmap->GetBitsPerPixel() != kDepth) return result;

    // Only the common part is written. With a picture 100 wide and a mask 80 wide, the last 20
    // columns stay zero and thus transparent.
    const int width = std::min(picture.GetSize().GetWidth(), mask.GetSize().GetWidth());
    const int height = std::min(picture.GetSize().GetHeight(), mask.GetSize().GetHeight());
    for (int y = 0; y < height; ++y) {
        const std::uint8_t* source = GetRow(picture, y);
        const std::uint8_t* maskPixel = GetRow(mask, y);
        std::uint8_t* target = GetRow(*result, y);
        for (int x = 0; x < width; ++x, source += 4, maskPixel += 4, target += 4) {
            // The mask's brightness becomes the alpha, and the colours are scaled to match: 200 at
            // an opacity of 51 gives 40.
            const int opacity = CDIB32BGRIterator::Read(maskPixel).GetLuminance();
            for (int channel = 0; channel < 3; ++channel)
                target[channel] = static_cast<std::uint8_t>(source[channel] * opacity / 255);
            target[3] = static_cast<std::uint8_t>(opacity);
        }
    }
    return result;
}

std::unique_ptr<ISharedImage> CreateMaskedImage(const IImage& image, const IImage& mask) {
    const CDIBBitmap drawnImage(image.GetSize(), 32);
    // Made in the image's size, not the mask's: a larger mask is cut off, and what a smaller one
    // leaves uncovered turns transparent.
    const CDIBBitmap drawnMask(image.GetSize(), 32);
    DrawImageIntoBitmap(image, drawnImage, Core::C2DPoint());
    DrawImageIntoBitmap(mask, drawnMask, Core::C2DPoint());
    // The combined bitmap is a temporary; its pixels last because the image holds a share of them.
    return CombineWithMask(drawnImage, drawnMask)->CreateImage();
}

} // namespace Vantor::Graphics
