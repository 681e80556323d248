#pragma once

#include "SkinEngine/widgets/graphs/CPen.h"
#include "SkinEngine/widgets/graphs/CZoomableGraphics.h"
#include "datamodel/Controls/IFunctionViewers.h"

namespace Vantor::DataModel::GUIWidgets {

/// What the drawers of curves share: a pen, and points that lie either on whole pixels or, with
/// anti-aliasing, between them. Values outside their axis are drawn outside the drawer.
class CBaseCurveGraphics : public CZoomableGraphics {
public:
    void SetColor(const Graphics::CColor& color) { SetAndRedraw(pen_.color, color); }
    void SetPenStyle(Graphics::EPenStyle style) { SetAndRedraw(pen_.style, style); }
    void SetAntiAlias(bool isOn) { SetAndRedraw(isAntiAlias_, isOn); }
    bool IsAntiAlias() const { return isAntiAlias_; }

protected:
    using CZoomableGraphics::CZoomableGraphics;

    CPen pen_;

private:
    bool isAntiAlias_ = false;
};

/// A curve as a line, or as bars that grow from the default of its values. The argument runs to the
/// right and the value upwards; for a vertical viewer, downwards and to the right.
class CCurveGraphics : public CBaseCurveGraphics {
public:
    explicit CCurveGraphics(const Controls::ICurveViewer& viewer);

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;
    /// Near the line or on the bars, as they lie for a horizontal viewer.
    bool HitTest(const Core::C2DPoint& point) const override;

    void SetBarGraph(bool isBarGraph) { SetAndRedraw(isBarGraph_, isBarGraph); }
    /// Samples a pixel, where the argument has no steps of its own.
    void SetSampleRate(float rate) { SetAndRedraw(sampleRate_, rate); }

private:
    /// Along the argument's axis; the lengths are pixels.
    struct CSampling {
        int extent;
        int count;
        double step;
    };

    CSampling GetSampling() const;
    template <class Point>
    Point Place(double along, double valuePosition) const;
    template <class Point>
    Point Sample(double along, const CSampling& sampling) const;
    template <class Point>
    void DrawLine(Graphics::IDrawSurface& surface, const CSampling& sampling);
    template <class Point>
    void DrawBars(Graphics::IDrawSurface& surface, const CSampling& sampling) const;

    const Controls::ICurveViewer& viewer_;
    bool isBarGraph_ = false;
    float sampleRate_ = 1;
};

/// The values of one curve, to the right, against those of another, upwards, while both arguments
/// go from the start to the end of their axes.
class CXYCurvesGraphics : public CBaseCurveGraphics {
public:
    enum class EGraphStyle { Dots, Curve };

    static constexpr int kDefaultPositionsCount = 1024;

    CXYCurvesGraphics(const Controls::ICurveViewer& xViewer, const Controls::ICurveViewer& yViewer);

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* clip) override;

    void SetGraphStyle(EGraphStyle style) { SetAndRedraw(graphStyle_, style); }
    EGraphStyle GetGraphStyle() const { return graphStyle_; }
    void SetPositionsCount(int count) { SetAndRedraw(positionsCount_, count); }
    int GetPositionsCount() const { return positionsCount_; }

private:
    template <class Point>
    void DrawFigure(Graphics::IDrawSurface& surface);

    const Controls::ICurveViewer& xViewer_;
    const Controls::ICurveViewer& yViewer_;
    EGraphStyle graphStyle_ = EGraphStyle::Dots;
    int positionsCount_ = kDefaultPositionsCount;
};

} // namespace Vantor::DataModel::GUIWidgets
