/*
 * Writes PNG files with libpng and reads them back through the file loaders, the mask functions
 * and the resource manager. Expected pixels are 32-bit values with alpha in the top byte and
 * colours already multiplied by it. A failed load gives null and sets hasAlpha to false.
 * CGraphicResourcesManager remembers what it loaded, failures included, until Purge drops it, so
 * the later steps of its tests depend on the earlier ones.
 */
#include "graphics/images/ImageFiles.h"

#include "graphics/CGraphicResourcesManager.h"
#include "graphics/images/CImageCatalog.h"
#include "tests/TemporaryFolder.h"
#include "tests/graphics/Pictures.h"

#include <gtest/gtest.h>
#include <png.h>
#include <sys/stat.h>

#include <filesystem>
#include <fstream>

namespace Vantor::Graphics {
namespace {

using Core::C2DPoint;
using Core::C2DSize;

/// Writes PNG files of any kind: each row as the file holds it.
class CPictureFolder : public testing::Test {
protected:
    std::string GetPath(const std::string& name) const { return folder_ / name; }

    using Rows = std::vector<std::vector<png_byte>>;
    // The height is the number of rows. Each row must hold all the bytes that width, colour type
    // and depth call for, since libpng reads through bare pointers and cannot notice a short one.
    std::string Write(const std::string& name, int width, int colorType, int bitDepth, Rows rows,
                      const std::vector<png_byte>& paletteAlpha = {},
                      int interlace = PNG_INTERLACE_NONE) const {
        const std::string path = GetPath(name);
        std::FILE* file = std::fopen(path.c_str(), "wb");
        png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
        png_infop info = png_create_info_struct(png);
        png_init_io(png, file);
        png_set_IHDR(png, info, static_cast<png_uint_32>(width),
                     static_cast<png_uint_32>(rows.size()), bitDepth, colorType, interlace,
                     PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
        const png_color palette[] = {{255, 0, 0}, {0, 0, 255}};
        if (colorType == PNG_COLOR_TYPE_PALETTE) png_set_PLTE(png, info, palette, 2);
        // The list may be shorter than the palette; entries without a value are opaque.
        if (!paletteAlpha.empty())
            png_set_tRNS(png, info, paletteAlpha.data(), static_cast<int>(paletteAlpha.size()),
                         nullptr);
        std::vector<png_bytep> pointers;
        for (auto& row : rows)
            pointers.push_back(row.data());
        // libpng stores the pointers, not the pixels, so rows and pointers have to live until
        // png_write_png is done.
        png_set_rows(png, info, pointers.data());
        png_write_png(png, info, PNG_TRANSFORM_IDENTITY, nullptr);
        png_destroy_write_struct(&png, &info);
        std::fclose(file);
        return path;
    }
    std::string WriteRGBA(const std::string& name, std::vector<png_byte> row) const {
        // The file gets a single row with 4 bytes per pixel: 4000 bytes make a picture of 1000 x
        // 1.
        const int width = static_cast<int>(row.size() / 4);
        return Write(name, width, PNG_COLOR_TYPE_RGB_ALPHA, 8, {std::move(row)});
    }

    /// Begins a file of that many pixels each way.
    void WriteFirstRow(const std::string& name, png_uint_32 side) const {
        std::FILE* file = std::fopen(GetPath(name).c_str(), "wb");
        png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
        png_infop info = png_create_info_struct(png);
        png_init_io(png, file);
        // The header promises side x side pixels although one row follows, so a picture of giant
        // size takes a small file.
        png_set_IHDR(png, info, side, side, 8, PNG_COLOR_TYPE_RGB_ALPHA, PNG_INTERLACE_NONE,
                     PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
        png_write_info(png, info);
        png_write_row(png, std::vector<png_byte>(4 * std::size_t{side}, 77).data());
        // As png_write_end is not called, the compressed row could stay in libpng's buffers; the
        // flush brings it into the file.
        png_write_flush(png);
        png_destroy_write_struct(&png, &info);
        std::fclose(file);
    }

private:
    const TemporaryFolder folder_;
};

using ImageFiles = CPictureFolder;

TEST_F(ImageFiles, APipeIsNoPicture) {
    // A plain open for reading would wait until someone writes to the pipe, so a loader that tries
    // it hangs here.
    ASSERT_EQ(mkfifo(GetPath("x.png").c_str(), 0600), 0);
    EXPECT_FALSE(LoadImageFile(GetPath("x.png").c_str(), nullptr));
}

TEST_F(ImageFiles, LongFilmStripsAreLoadedMaskedAndDrawn) {
    constexpr int kFrames = 129;
    constexpr int kSide = 256;
    Rows rows;
    // Each row holds the number of its frame as grey level. Together there are 33024 rows, and
    // frame 128 starts at row 32768, beyond the range of signed 16-bit coordinates.
    for (int y = 0; y < kFrames * kSide; ++y)
        rows.push_back({static_cast<png_byte>(y / kSide)});
    const std::string path = Write("strip.png", 1, PNG_COLOR_TYPE_GRAY, 8, rows);
    const CSharedImage strip(LoadImageFile(path.c_str(), nullptr));
    ASSERT_EQ(strip.GetSize(), C2DSize(1, kFrames * kSide));
    // An opaque white mask changes nothing, so both images have to show the same pixels.
    const auto masked = CreateMaskedImage(strip, *MakePicture(1, kFrames * kSide, 0xFFFFFFFF));

    for (const IImage* image : std::initializer_list<const IImage*>{&strip, masked.get()})
        for (const int frame : {0, 63, 127, 128}) {
            const CCanvas canvas(1, kSide);
            // The factor 0x010101 puts the level into all three channels: frame 63 is 0xFF3F3F3F.
            // Read one row too low, it would show 255 such pixels instead of 256.
            canvas.GetDrawSurface()->DrawImage(*image, {0, frame * kSide}, {}, {1, kSide});
            EXPECT_EQ(canvas.CountOf(0xFF000000 + frame * 0x010101u), kSide) << frame;
        }
}

TEST(CDynamicImageCatalog, ANegativeCountLeavesNoPictures) {
    CDynamicImageCatalog catalog(2);
    catalog.SetCount(-1);
    EXPECT_EQ(catalog.GetCount(), 0);
}

TEST_F(ImageFiles, DecodeEveryKindOfPNG) {
    struct Case {
        const char* name;
        int colorType, bitDepth;
        Rows row;
        std::vector<png_byte> paletteAlpha;
        std::uint32_t left, right;
    };
    // Each picture has two pixels. Colours are multiplied by alpha: 255 with alpha 128 gives 0x80.
    // Samples of 16 bits keep their high byte, so the 9s vanish. The top two bits of 0x40 are 0
    // and 1, the values of the left and right pixel, either as grey or as palette index. The one
    // palette alpha, 128, belongs to entry 0, red; entry 1 stays opaque.
    const Case cases[] = {
        {"RGBA", PNG_COLOR_TYPE_RGB_ALPHA, 8, {{255, 0, 0, 128, 9, 8, 7, 0}}, {}, 0x80800000, 0},
        {"RGB", PNG_COLOR_TYPE_RGB, 8, {{255, 0, 0, 1, 2, 3}}, {}, 0xFFFF0000, 0xFF010203},
        {"RGB16",
         PNG_COLOR_TYPE_RGB,
         16,
         {{255, 9, 0, 0, 0, 0, 1, 9, 2, 9, 3, 9}},
         {},
         0xFFFF0000,
         0xFF010203},
        {"grey", PNG_COLOR_TYPE_GRAY, 8, {{7, 255}}, {}, 0xFF070707, 0xFFFFFFFF},
        {"black and white", PNG_COLOR_TYPE_GRAY, 1, {{0x40}}, {}, 0xFF000000, 0xFFFFFFFF},
        {"grey alpha",
         PNG_COLOR_TYPE_GRAY_ALPHA,
         8,
         {{255, 128, 7, 255}},
         {},
         0x80808080,
         0xFF070707},
        {"palette", PNG_COLOR_TYPE_PALETTE, 8, {{0, 1}}, {}, 0xFFFF0000, 0xFF0000FF},
        {"palette alpha", PNG_COLOR_TYPE_PALETTE, 1, {{0x40}}, {128}, 0x80800000, 0xFF0000FF},
    };
    for (const Case& c : cases) {
        const std::string path =
            Write("picture.png", 2, c.colorType, c.bitDepth, c.row, c.paletteAlpha);
        bool hasAlpha = false;
        const auto bitmap = ReadPNGFile(path.c_str(), &hasAlpha);
        ASSERT_TRUE(bitmap) << c.name;
        const auto* pixels =
            reinterpret_cast<const std::uint32_t*>(GetBitmapContextData(bitmap->GetContext()));
        EXPECT_EQ(pixels[0], c.left) << c.name;
        EXPECT_EQ(pixels[1], c.right) << c.name;
        // Wherever a case has transparency, its left pixel has some, so that pixel's alpha gives
        // the expected answer.
        EXPECT_EQ(hasAlpha, c.left >> 24 < 255) << c.name;
    }
}

TEST_F(ImageFiles, DecodeInterlacedPNG) {
    // Adam7 interlacing works in blocks of 8 x 8, so 9 x 9 pixels add incomplete blocks at the
    // right and at the bottom. The levels run from 0 to 240 without repeating, so a misplaced
    // pixel shows.
    Rows rows(9, std::vector<png_byte>(9));
    for (int i = 0; i < 81; ++i)
        rows[static_cast<std::size_t>(i / 9)][static_cast<std::size_t>(i % 9)] =
            static_cast<png_byte>(3 * i);
    const auto path = Write("a.png", 9, PNG_COLOR_TYPE_GRAY, 8, rows, {}, PNG_INTERLACE_ADAM7);
    const auto bitmap = ReadPNGFile(path.c_str(), nullptr);
    ASSERT_TRUE(bitmap);
    // Grey is the same in every colour byte, so the first byte of each pixel is enough. Rows of 36
    // bytes follow each other without padding.
    for (int i = 0; i < 81; ++i)
        EXPECT_EQ(GetBitmapContextData(bitmap->GetContext())[4 * i], 3 * i);
}

TEST_F(ImageFiles, GiveNoImageForDamagedOrGiantFiles) {
    const std::string good = WriteRGBA("good.png", std::vector<png_byte>(4000, 77));
    std::ifstream stream(good, std::ios::binary);
    const std::string content(std::istreambuf_iterator<char>(stream), {});
    const auto load = [&](std::string bytes) {
        std::ofstream(GetPath("bad.png"), std::ios::binary) << bytes;
        // Starts as true so that a failed load has to reset it. The pixels of the file have alpha
        // 77, so a successful load has to report true.
        bool hasAlpha = true;
        const auto image = LoadImageFile(GetPath("bad.png").c_str(), &hasAlpha);
        EXPECT_EQ(image != nullptr, hasAlpha);
        return image != nullptr;
    };
    EXPECT_TRUE(load(content));
    // A PNG file ends with the 4-byte checksum of its pixel data and a 12-byte end chunk. Cuts
    // within these 16 bytes are left out, since all pixel data is still there.
    for (std::size_t size = 0; size + 16 < content.size(); ++size)
        EXPECT_FALSE(load(content.substr(0, size))) << size;
    // Any single wrong byte is an error or at least harmless.
    for (std::size_t i = 0; i < content.size(); ++i) {
        std::string damaged = content;
        // Inverts all 8 bits. Whether the picture loads is left open, but load still checks that
        // the image and hasAlpha agree.
        damaged[i] = static_cast<char>(~damaged[i]);
        load(damaged);
    }

    // More than memory holds: 65536 x 65536 pixels are 0 bytes for 32-bit arithmetic.
    for (const png_uint_32 side : {65536u, 30000u, 999999u}) {
        WriteFirstRow("giant.png", side);
        EXPECT_FALSE(LoadImageFile(GetPath("giant.png").c_str(), nullptr)) << side;
    }

    EXPECT_FALSE(LoadImageFile(nullptr, nullptr));
    EXPECT_FALSE(LoadImageFile("", nullptr));
    EXPECT_FALSE(LoadImageFile(GetPath("missing.png").c_str(), nullptr));
}

TEST_F(ImageFiles, LeaveOtherFormatsToThePlatform) {
    const std::string path = WriteRGBA("PICTURE.PNG", {255, 0, 0, 255});
    EXPECT_TRUE(LoadImageFile(path.c_str(), nullptr));
    // The picture has an alpha channel, but its one pixel is opaque, so hasAlpha must become
    // false: the pixels decide, not the format.
    bool hasAlpha = true;
    std::filesystem::copy(path, GetPath("no extension"));
    const auto image = LoadImageFile(GetPath("no extension").c_str(), &hasAlpha);
    EXPECT_EQ(GetNativeImageBitsPerPixel(image.get()), 32);
    EXPECT_FALSE(hasAlpha);
    const CCanvas canvas(1, 1);
    // image keeps its own reference, so shared needs another, which CGImageRetain adds.
    CSharedImage shared{TNativeObject<CGImageRef>(CGImageRetain(image.get()))};
    DrawImageIntoBitmap(shared, canvas, {0, 0});
    EXPECT_EQ(canvas.At(0, 0), 0xFFFF0000u);

    std::filesystem::copy(WriteRGBA("b.png", {255, 0, 0, 128}), GetPath("alpha"));
    // hasAlpha is false from the load above, so this one has to set it.
    EXPECT_TRUE(LoadImageFile(GetPath("alpha").c_str(), &hasAlpha));
    EXPECT_TRUE(hasAlpha);
}

TEST(Masks, ShowAlphaAsGrey) {
    // The right half is black with alpha 128, so the grey of 128 in the mask can come from alpha
    // alone.
    const auto picture = MakePicture(6, 3, [](int x, int) { return x < 3 ? 0 : 0x80000000u; });
    const auto mask = CreateAlphaMaskBitmap(*picture);
    EXPECT_EQ(mask->GetBitsPerPixel(), 8);
    EXPECT_EQ(mask->GetSize(), C2DSize(6, 3));
    const auto pixels = mask->CreatePixelAccess();
    EXPECT_EQ(pixels->GetPixel({2, 2}), CColor());
    EXPECT_EQ(pixels->GetPixel({3, 2}), (CColor{128, 128, 128}));
}

TEST(Masks, MakePicturesTransparent) {
    const auto picture = MakePicture(2, 3, 0xFFC86432);
    // White, grey 128, and nothing below.
    const auto mask = MakePicture(2, 2, [](int, int y) { return y ? 0xFF808080 : 0xFFFFFFFF; });
    // The mask's brightness becomes alpha: at 128 of 255, the channels 200, 100 and 50 turn into
    // 100, 50 and 25, which is 0x80643219. Row 2 lies below the mask and becomes fully
    // transparent.
    const auto masked = CreateMaskedImage(*picture, *mask);
    const CCanvas canvas(2, 3);
    DrawImageIntoBitmap(*masked, canvas, {0, 0});
    EXPECT_EQ(canvas.At(0, 0), 0xFFC86432u);
    EXPECT_EQ(canvas.At(1, 1), 0x80643219u);
    EXPECT_EQ(canvas.At(1, 2), 0u);
}

using CGraphicResourcesManagerTest = CPictureFolder;

TEST_F(CGraphicResourcesManagerTest, LoadsEachFileOnce) {
    CGraphicResourcesManager resources;
    const std::string path = WriteRGBA("a.png", {255, 0, 0, 128});
    bool hasAlpha = false;
    auto first = resources.GetImage(path.c_str(), &hasAlpha);
    EXPECT_TRUE(hasAlpha);
    // With the file gone, the second request can succeed only from memory.
    std::filesystem::remove(path);
    auto second = resources.GetImage(path.c_str(), nullptr);
    EXPECT_EQ(first->GetNativeImage(), second->GetNativeImage());
    // The holders are first, second and the manager itself.
    EXPECT_EQ(second->GetShareCount(), 3);

    first.reset();
    // Purge(false) drops pictures that nobody else holds. second still uses this one, so it stays
    // available without its file until second is released, too.
    resources.Purge(false);
    EXPECT_TRUE(resources.GetImage(path.c_str(), nullptr));
    second.reset();
    resources.Purge(false);
    EXPECT_FALSE(resources.GetImage(path.c_str(), &hasAlpha));
    EXPECT_FALSE(hasAlpha);

    // The failure is remembered, too.
    WriteRGBA("a.png", {255, 0, 0, 128});
    // The file is back, but Purge(false) keeps the remembered failure; Purge(true) drops it, and
    // the file is read again.
    resources.Purge(false);
    EXPECT_FALSE(resources.GetImage(path.c_str(), nullptr));
    resources.Purge(true);
    EXPECT_TRUE(resources.GetImage(path.c_str(), nullptr));
}

TEST_F(CGraphicResourcesManagerTest, KnowsAFileByItsRealPath) {
    CGraphicResourcesManager resources;
    const std::string path = WriteRGBA("a.png", {255, 0, 0, 128});
    // The link leads to its own folder, so here/here/a.png is the same file as a.png.
    std::filesystem::create_directory_symlink(".", GetPath("here"));
    // Requests every kind of result for a file, here used as picture and mask at once. The results
    // are dropped, but the manager keeps them, so the bytes left shrink if a name is taken for a
    // new file and stay equal if it is recognised.
    const auto loadAll = [&](const std::string& name) {
        resources.GetMaskedImage(name.c_str(), name.c_str(), nullptr);
        resources.GetBitmap(name.c_str());
        resources.GetAlphaMaskBitmap(name.c_str());
        return CPixelAllowance::GetBytesLeft();
    };
    const std::size_t left = loadAll(path);
    for (const char* name : {"./a.png", "././/a.png", "here/here/a.png"})
        EXPECT_EQ(loadAll(GetPath(name)), left) << name;
}

TEST_F(CPictureFolder, PicturesOfEveryFormatShareOneAllowance) {
    const std::string png = WriteRGBA("a.png", {255, 0, 0, 128});
    const std::string other = WriteRGBA("a.other", {255, 0, 0, 128});
    CPixelAllowance allButAPixel;
    // Leaves 4 bytes, enough for one 32-bit pixel, which is the size of each file's picture.
    ASSERT_TRUE(allButAPixel.Resize(CPixelAllowance::GetBytesLeft() - 4));
    for (const auto& [first, second] : {std::pair(png, other), std::pair(other, png)}) {
        // Holds the last 4 bytes until the end of the round, so the other format finds none. Its
        // release lets the next round begin with the same allowance, in the opposite order.
        const auto image = LoadImageFile(first.c_str(), nullptr);
        EXPECT_TRUE(image);
        EXPECT_FALSE(LoadImageFile(second.c_str(), nullptr));
    }
}

TEST_F(CGraphicResourcesManagerTest, PutsMasksOnPictures) {
    CGraphicResourcesManager resources;
    const std::string path = WriteRGBA("a.png", {255, 0, 0, 255});
    const std::string maskPath = WriteRGBA("mask.png", {128, 128, 128, 255});
    const auto plain = resources.GetImage(path.c_str(), nullptr);
    bool hasAlpha = true;
    // Without a usable mask, the result is the plain picture itself, not a copy.
    for (const char* none : {"", static_cast<const char*>(nullptr), "missing.png"}) {
        const auto image = resources.GetMaskedImage(path.c_str(), none, &hasAlpha);
        EXPECT_EQ(image->GetNativeImage(), plain->GetNativeImage());
        EXPECT_FALSE(hasAlpha);
    }
    const auto masked = resources.GetMaskedImage(path.c_str(), maskPath.c_str(), &hasAlpha);
    // The file is opaque; the transparency comes from the mask's grey of 128.
    EXPECT_TRUE(hasAlpha);
    EXPECT_NE(masked->GetNativeImage(), plain->GetNativeImage());
    // The pair of picture and mask is remembered as well, so asking again gives the same image.
    EXPECT_EQ(resources.GetMaskedImage(path.c_str(), maskPath.c_str(), nullptr)->GetNativeImage(),
              masked->GetNativeImage());
    EXPECT_FALSE(resources.GetMaskedImage("missing.png", maskPath.c_str(), &hasAlpha));
    EXPECT_FALSE(hasAlpha);
}

TEST_F(CGraphicResourcesManagerTest, MakesMasksForTheMouse) {
    CGraphicResourcesManager resources;
    const std::string opaque = WriteRGBA("a.png", {10, 20, 30, 255});
    const std::string transparent = WriteRGBA("b.png", {255, 255, 255, 100});
    // The bitmap holds grey levels: 10, 20 and 30 become 20.
    EXPECT_EQ(resources.GetBitmap(opaque.c_str())->GetData()[0], 20);
    // An opaque picture has no alpha mask, so callers must expect null even for a file that loads.
    EXPECT_EQ(resources.GetAlphaMaskBitmap(opaque.c_str()), nullptr);
    const auto mask = resources.GetAlphaMaskBitmap(transparent.c_str());
    EXPECT_EQ(mask->GetData()[0], 100);
    // Equal addresses show that the mask is made once and shared. The grey bitmap of the same file
    // has its own pixels: it holds brightness, while the mask holds alpha.
    EXPECT_EQ(resources.GetAlphaMaskBitmap(transparent.c_str())->GetData(), mask->GetData());
    EXPECT_NE(resources.GetBitmap(transparent.c_str())->GetData(), mask->GetData());
    EXPECT_EQ(resources.GetBitmap("missing.png"), nullptr);
    EXPECT_EQ(resources.GetBitmap(""), nullptr);
}

} // namespace
} // namespace Vantor::Graphics
