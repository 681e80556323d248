#pragma once

#include "SkinEngine/widgets/graphs/CColorCells.h"
#include "SkinEngine/widgets/graphs/CHSVColorGradient.h"
#include "SkinEngine/widgets/graphs/CZoomableGraphics.h"
#include "datamodel/Controls/IFunctionViewers.h"
#include "foundation/System/timers/CPreciseCPUWatch.h"
#include "graphics/images/CPixelAllowance.h"

#include <vector>

namespace Vantor::DataModel::GUIWidgets {

/// What the colour maps share. These settings ask for no repainting: they are made before the map
/// is shown, or count from its next change on.
class CBaseColorMapDrawer : public CZoomableGraphics {
public:
    void SetLowColor(const Graphics::CColor& color) { gradient_.SetLowColor(color); }
    void SetHighColor(const Graphics::CColor& color) { gradient_.SetHighColor(color); }
    /// Cells a pixel, on the axes that have no steps of their own.
    void SetSampleRate(float rate) { sampleRate_ = rate; }
    /// Accepted for the skins' sake: how cells are smoothed is up to the surface.
    void SetAntiAlias(bool) {}

protected:
    using CZoomableGraphics::CZoomableGraphics;

    CHSVColorGradient gradient_;
    CColorCells cells_;
    float sampleRate_ = 1;
};

/// A surface seen from above, its values as colours. X runs to the right and y upwards; a vertical
/// map swaps them.
class CGUISurfaceColorMapDrawer : public CBaseColorMapDrawer {
public:
    explicit CGUISurfaceColorMapDrawer(const Controls::ISurfaceViewer& viewer);

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;
    /// Only when there is nothing to draw.
    bool IsTransparent() const override { return !CColorCells::IsPossible(CountCells()); }

    void SetVertical(bool isVertical) { SetAndRedraw(isVertical_, isVertical); }

private:
    /// None when an axis has too few.
    Core::C2DSize CountCells() const;
    void FillCells();

    const Controls::ISurfaceViewer& viewer_;
    bool isVertical_ = false;
};

/// What a curve was during the last seconds, its values as colours. The newest step lies at the
/// right edge, with the argument running upwards; for a vertical map at the bottom, with the
/// argument running to the right. The steps are kept in a ring, so that a tick costs the same
/// however long the history is. A change of size, direction or duration forgets them.
class CGUICurveOverTimeColorMapDrawer : public CBaseColorMapDrawer {
public:
    static constexpr int kDefaultDurationMs = 5000;

    explicit CGUICurveOverTimeColorMapDrawer(const Controls::ICurveViewer& viewer);

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;
    /// What lies behind shows where the history has not reached yet.
    bool IsTransparent() const override { return !isFull_ || CountCells() != cells_.GetSize(); }

    /// Adds the steps that have become due, fading from the curve of the last tick to the present
    /// one.
    void Tick();

    void SetOrientation(bool isVertical);
    void SetDuration(int milliseconds);
    /// A paused map stands still, and begins anew when it is resumed.
    void SetPaused(bool isPaused);
    bool IsPaused() const { return isPaused_; }

private:
    static constexpr int kNothingWritten = -1;

    int GetRingLength() const;
    Core::C2DSize CountCells() const;
    void FitCells();
    void Reset();
    double TakeDueSteps();
    void WriteSteps(double count);
    /// The part of a picture of that size that lies between two places on the axis of time.
    Core::C2DRectangle GetSlice(const Core::C2DSize& size, int begin, int end) const;

    const Controls::ICurveViewer& viewer_;
    bool isVertical_ = false;
    int durationMs_ = kDefaultDurationMs;
    bool isPaused_ = false;
    System::CPreciseCPUWatch clock_;
    double consumedMs_ = 0; // of the clock's time, what has been turned into steps
    int newestStep_ = kNothingWritten;
    bool isFull_ = false;
    std::vector<double> newestValues_; // as positions, one for each sample of the curve
    Graphics::CPixelAllowance valuesAllowance_;
};

} // namespace Vantor::DataModel::GUIWidgets
