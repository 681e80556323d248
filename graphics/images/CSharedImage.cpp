/*
 * Puts a native image into a shared pointer whose deleter releases it.
 */
#include "graphics/images/CSharedImage.h"

namespace Vantor::Graphics {

// The empty image is counted as well.
CSharedImage::CSharedImage(TNativeObject<CGImageRef> image)
    : image_(image.release(), [](CGImageRef native) { CGImageRelease(native); }) {}

Core::C2DSize CSharedImage::GetSize() const {
    return GetNativeImageSize(image_.get());
}

int CSharedImage::GetBitsPerPixel() const {
    return GetNativeImageBitsPerPixel(image_.get());
}

std::unique_ptr<ISharedImage> CSharedImage::Share() const {
    // Copies the pointer, not the picture; the copy constructor is private, so make_unique can't
    // call it.
    return std::unique_ptr<ISharedImage>(new CSharedImage(*this));
}

} // namespace Vantor::Graphics
