#pragma once

#include "gui/light/CLightWidget.h"

#include <memory>

namespace Vantor::Graphics {
class IBitmap;
}

namespace Vantor::GUI {

/// Draws a light widget and, over it, its children. A widget that is faded or cached goes through a
/// bitmap, any other straight onto the surface. A part of that widget.
class CLightWidget::CRecursiveGraphics : public Graphics::I2DGraphics {
public:
    explicit CRecursiveGraphics(CLightWidget& owner);
    ~CRecursiveGraphics() override;

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;
    /// Hidden children count too: the mouse finds its widget by another search.
    bool HitTest(const Core::C2DPoint& point) const override;
    RedrawEvent& GetRedrawEvent() const override { return owner_.GetInvalidatedRectEvent(); }
    bool IsTransparent() const override { return owner_.GetGraphics().IsTransparent(); }
    void SetSize(const Core::C2DSize& size) override { owner_.SetSize(size); }
    Core::C2DSize GetSize() const override { return owner_.GetSize(); }
    Core::IEventProvider& GetSizeChangedEvent() const override {
        return owner_.GetGraphics().GetSizeChangedEvent();
    }

    void SetCached(bool isCached);
    bool IsCached() const { return isCached_; }
    void SetDirty() { isDirty_ = true; }

private:
    void DrawRegion(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion& region);
    void DrawContent(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion& region);
    void RefreshBitmap(const Graphics::ISimple2DRegion& region);

    CLightWidget& owner_;
    bool isCached_ = false;
    bool isDirty_ = true;
    std::unique_ptr<Graphics::IBitmap> bitmap_;
};

} // namespace Vantor::GUI
