#pragma once

#include "foundation/Core/C2DGeometry.h"
#include "gui/system/NativeHandle.h"

#include <memory>
#include <vector>

namespace Vantor::Graphics {
class IAdaptedDrawSurface;
class IDrawSurface;
} // namespace Vantor::Graphics

namespace Vantor::GUI {

/// What a view is painted on, in the toolkit's coordinates. Lives on the stack while the platform
/// has the view draw itself, and leaves the platform's context as it found it.
class CViewCanvas {
public:
    explicit CViewCanvas(NativeHandle view);
    ~CViewCanvas();

    /// Null when there is nothing to draw on.
    Graphics::IDrawSurface* GetSurface() const;
    std::vector<Core::C2DRectangle> GetDirtyAreas() const;

private:
    NativeHandle view_;
    NativeHandle context_;
    std::unique_ptr<Graphics::IAdaptedDrawSurface> surface_;
};

} // namespace Vantor::GUI
