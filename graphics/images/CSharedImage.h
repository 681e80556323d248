#pragma once

#include "graphics/NativeObjects.h"
#include "graphics/images/IImage.h"

namespace Vantor::Graphics {

/// One holder of a native image, which goes with the last of them. User-interface thread only.
class CSharedImage : public ISharedImage {
public:
    /// Null gives the empty image.
    explicit CSharedImage(TNativeObject<CGImageRef> image);

    CGImageRef GetNativeImage() const override { return image_.get(); }
    Core::C2DSize GetSize() const override;
    int GetBitsPerPixel() const override;
    std::unique_ptr<ISharedImage> Share() const override;
    int GetShareCount() const override { return static_cast<int>(image_.use_count()); }

private:
    CSharedImage(const CSharedImage&) = default;

    std::shared_ptr<CGImage> image_;
};

} // namespace Vantor::Graphics
