#include "platform/quartz/Image.h"
#include "tests/TemporaryFolder.h"

#include <ImageIO/ImageIO.h>
#include <gdk-pixbuf/gdk-pixbuf.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using platform::Ref;

namespace {

class ImageSource : public testing::Test {
protected:
    std::string GetPath(const std::string& name) const { return folder_ / name; }

    static Ref<CGImage> Load(const std::string& path) {
        const auto text = Ref<const CFString>::Adopt(
            CFStringCreateWithCString(kCFAllocatorDefault, path.c_str(), kCFStringEncodingUTF8));
        const auto url = Ref<const CFURL>::Adopt(
            CFURLCreateWithFileSystemPath(kCFAllocatorDefault, text, kCFURLPOSIXPathStyle, false));
        const auto source = Ref<CGImageSource>::Adopt(CGImageSourceCreateWithURL(url, nullptr));
        return Ref<CGImage>::Adopt(CGImageSourceCreateImageAtIndex(source, 0, nullptr));
    }

    // Red on the left, and with alpha a half transparent green on the right.
    std::string Save(const char* format, bool hasAlpha) const {
        GdkPixbuf* pixbuf = gdk_pixbuf_new(GDK_COLORSPACE_RGB, hasAlpha, 8, 32, 16);
        gdk_pixbuf_fill(pixbuf, 0xFF0000FF);
        GdkPixbuf* right = gdk_pixbuf_new_subpixbuf(pixbuf, 16, 0, 16, 16);
        gdk_pixbuf_fill(right, 0x00FF0080);
        const std::string path = GetPath(std::string("picture.") + format);
        EXPECT_TRUE(gdk_pixbuf_save(pixbuf, path.c_str(), format, nullptr, nullptr));
        g_object_unref(right);
        g_object_unref(pixbuf);
        return path;
    }

private:
    const TemporaryFolder folder_;
};

TEST_F(ImageSource, ReadsTheFormatsThatUsersHave) {
    for (const char* format : {"png", "jpeg", "bmp", "tiff"}) {
        const auto image = Load(Save(format, false));
        ASSERT_TRUE(image) << format;
        EXPECT_EQ(CGImageGetWidth(image), 32u) << format;
        EXPECT_EQ(CGImageGetHeight(image), 16u) << format;
        EXPECT_EQ(CGImageGetBitsPerPixel(image), 24u) << format;
        EXPECT_GT(image->pixels.data[0], 250) << format;
        EXPECT_LT(image->pixels.data[1], 5) << format;
    }

    const unsigned char gif[] = {'G', 'I', 'F', '8', '9', 'a', 1, 0,   1, 0, 0x80, 0,
                                 0,   255, 0,   0,   0,   0,   0, ',', 0, 0, 0,    0,
                                 1,   0,   1,   0,   0,   2,   2, 'D', 1, 0, ';'};
    std::ofstream(GetPath("dot.gif")).write(reinterpret_cast<const char*>(gif), sizeof(gif));
    const auto dot = Load(GetPath("dot.gif"));
    ASSERT_TRUE(dot);
    EXPECT_EQ(dot->pixels.data[0] + dot->pixels.data[2], 255);
}

TEST_F(ImageSource, MultipliesColoursByAlpha) {
    const auto image = Load(Save("png", true));
    ASSERT_TRUE(image);
    EXPECT_EQ(CGImageGetBitsPerPixel(image), 32u);
    const auto* pixels = reinterpret_cast<const uint32_t*>(image->pixels.data);
    EXPECT_EQ(pixels[0], 0xFFFF0000);
    EXPECT_EQ(pixels[20], 0x80008000);
}

TEST_F(ImageSource, GivesNoImageForAFileItCannotRead) {
    EXPECT_FALSE(Load(GetPath("missing.png")));
    std::ofstream(GetPath("text.bmp")) << "no picture";
    EXPECT_FALSE(Load(GetPath("text.bmp")));

    std::ofstream(GetPath("drawing.svg"))
        << "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>";
    EXPECT_FALSE(Load(GetPath("drawing.svg"))); // may need minutes to be painted
    EXPECT_FALSE(Load("/dev/zero"));

    const std::string cut = Save("png", true);
    std::filesystem::resize_file(cut, std::filesystem::file_size(cut) / 2);
    EXPECT_FALSE(Load(cut));

    // A header that promises 30,000 x 30,000 pixels.
    const unsigned char header[] = {'B', 'M', 0, 0, 0,    0,    0, 0, 0,    0,    54, 0, 0, 0,
                                    40,  0,   0, 0, 0x30, 0x75, 0, 0, 0x30, 0x75, 0,  0, 1, 0,
                                    24,  0,   0, 0, 0,    0,    0, 0, 0,    0,    0,  0, 0, 0,
                                    0,   0,   0, 0, 0,    0,    0, 0, 0,    0,    0,  0};
    std::ofstream(GetPath("giant.bmp"))
        .write(reinterpret_cast<const char*>(header), sizeof(header));
    EXPECT_FALSE(Load(GetPath("giant.bmp")));
}

} // namespace
