#pragma once

#include "SkinEngine/widgets/3d/C3DObjectBase.h"
#include "datamodel/Controls/FunctionViewers.h"
#include "graphics/CColor.h"

#include <vector>

namespace Vantor::DataModel::GUIWidgets {

/// A line in space whose x and y are the values of two curves and whose z is their argument, with a
/// translucent band to the line of their default values. The curves must outlive it or be replaced
/// first.
class C3DXYZCurves : public GUI::OpenGL::C3DObjectBase {
public:
    static constexpr int kDefaultPositionsCount = 1024;

    C3DXYZCurves(const Objects::IConstCaptureCurve& xCurve,
                 const Objects::IConstCaptureCurve& yCurve);

    Controls::CCurveViewer& GetXViewer() { return xViewer_; }
    Controls::CCurveViewer& GetYViewer() { return yViewer_; }

    void SetColor(const Graphics::CColor& color) { SetAndRedraw(color_, color); }
    void SetPositionsCount(int count) { SetAndRedraw(positionsCount_, count); }
    int GetPositionsCount() const { return positionsCount_; }

protected:
    void DrawObject() override;

private:
    struct CPoint {
        float x;
        float y;
        float z;
    };

    std::vector<CPoint> SamplePoints() const;
    void DrawLine(const std::vector<CPoint>& points) const;
    void DrawBand(const std::vector<CPoint>& points) const;

    Controls::CCurveViewer xViewer_;
    Controls::CCurveViewer yViewer_;
    Graphics::CColor color_;
    int positionsCount_ = kDefaultPositionsCount;
};

} // namespace Vantor::DataModel::GUIWidgets
