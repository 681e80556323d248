#pragma once

#include "graphics/images/CSharedBitmap.h"
#include "graphics/surfaces/PixelFormats.h"

#include <cstddef>

namespace Vantor::DataModel::GUIWidgets {

/// The picture of a colour map, with one pixel for each of its cells. The drawer fills it and
/// stretches it over its area.
class CColorCells {
public:
    /// False for a size that is empty or beyond reason.
    static bool IsPossible(const Core::C2DSize& size);

    /// New cells are transparent; with the size it had, all stays. False, and no cells, for a size
    /// that is not possible.
    bool Resize(const Core::C2DSize& size);
    const Core::C2DSize& GetSize() const { return size_; }
    void Clear() { bitmap_.Clear(); }

    /// The cell must exist.
    void Set(int x, int y, const Graphics::CColor& color) {
        const std::size_t index = static_cast<std::size_t>(y * size_.GetWidth() + x);
        Pixel::Write(pixels_ + index * sizeof(Pixel::Value), Pixel::Encode(color));
    }

    void Stretch(Graphics::IDrawSurface& surface, const Core::C2DRectangle& cells,
                 const Core::C2DRectangle& area) const;
    void StretchAll(Graphics::IDrawSurface& surface, const Core::C2DRectangle& area) const {
        Stretch(surface, {Core::C2DPoint(), size_}, area);
    }

private:
    using Pixel = Graphics::CDIB32BGRIterator;

    Graphics::CDIBBitmap bitmap_{{}, Pixel::kBitsPerPixel};
    // Of the bitmap, which is too slow to ask for each cell.
    Core::C2DSize size_;
    std::uint8_t* pixels_ = nullptr;
};

} // namespace Vantor::DataModel::GUIWidgets
