#pragma once

#include "SkinEngine/ui/builder/CElement.h"
#include "graphics/images/IBitmap.h"
#include "graphics/images/IImage.h"

#include <memory>
#include <vector>

namespace Vantor::Graphics {
class CImageCatalog;
class CImageGraphics;
} // namespace Vantor::Graphics

// The pictures of an element. The parts of a name, such as "image" and "_hover", make up that of an
// attribute or stand in that of a file: see CSkinFiles. A picture that is missing is no error.
namespace Vantor::AppEngine {

using NameParts = std::vector<const char*>;

/// A picture with its "_mask" applied.
struct CSkinImage {
    /// Null when there is none.
    std::unique_ptr<Graphics::ISharedImage> image;
    /// Where it takes the mouse: its "_mouse_mask", or else its own alpha. Null: everywhere.
    std::unique_ptr<Graphics::ISharedBitmap> hitMask;
    bool hasAlpha = false;

    /// Gives the picture, if there is one, to a drawer or to the numbered place in one.
    template <class Target>
    bool GiveTo(Target& target, auto... index) const {
        if (!image) return false;
        if (hasAlpha)
            target.SetImageWithAlpha(index..., *image, hitMask.get(), 255);
        else
            target.SetImage(index..., *image, hitMask.get());
        return true;
    }
};

CSkinImage LoadImageAttribute(const CElement& element, const NameParts& name);

/// Returns whether there is such a picture.
bool LoadImage(const CElement& element, const char* name, Graphics::CImageGraphics& drawer);

/// A picture for as many of the looks as the catalogue has places: "_disabled", the plain one,
/// "_focus", "_hover", "_pushed". A look without one of its own gets the plain one.
void LoadStateImages(const CElement& element, const NameParts& name,
                     Graphics::CImageCatalog& catalog);

/// To be read before the options of the control, whose "positions_count" wins over the frames.
template <class FilmStrip>
void ReadFilmStrip(const CElement& element, FilmStrip& drawer) {
    drawer.SetImagesCount(element.GetInt("images_count", FilmStrip::kDefaultImagesCount));
    drawer.SetImageOrientation(!element.Is("image_orientation", "horizontal"));
    LoadStateImages(element, {"image"}, drawer.GetCatalog());
    drawer.FitSizeToImages();
}

} // namespace Vantor::AppEngine
