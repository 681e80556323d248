/*
 * Keeps a bitmap with one pixel per cell and stretches it onto a surface. Resize must succeed
 * before cells are set, as Set writes straight through the stored pixel pointer.
 */
#include "SkinEngine/widgets/graphs/CColorCells.h"

#include "graphics/surfaces/IDrawSurface.h"

#include <cstdint>

namespace Vantor::DataModel::GUIWidgets {

namespace {

constexpr std::int64_t kMaxCells = 4096 * 4096;

bool IsEmpty(const Core::C2DSize& size) {
    return size.GetWidth() <= 0 || size.GetHeight() <= 0;
}

} // namespace

bool CColorCells::IsPossible(const Core::C2DSize& size) {
    // Multiplied in 64 bits, since 70000 by 70000 would overflow an int.
    return !IsEmpty(size) && std::int64_t{size.GetWidth()} * size.GetHeight() <= kMaxCells;
}

bool CColorCells::Resize(const Core::C2DSize& size) {
    bitmap_.Resize(IsPossible(size) ? size : Core::C2DSize());
    // Read back at each resize, because Set needs both to match the bitmap.
    size_ = bitmap_.GetSize();
    pixels_ = bitmap_.GetData();
    return pixels_ != nullptr;
}

void CColorCells::Stretch(Graphics::IDrawSurface& surface, const Core::C2DRectangle& cells,
                          const Core::C2DRectangle& area) const {
    if (IsEmpty(cells.GetSize()) || IsEmpty(area.GetSize())) return;
    surface.StretchBitmap(bitmap_, cells, area);
}

} // namespace Vantor::DataModel::GUIWidgets
