#pragma once

#include "SkinEngine/widgets/3d/C3DObjectBase.h"
#include "SkinEngine/widgets/graphs/CHSVColorGradient.h"
#include "datamodel/Controls/FunctionViewers.h"

#include <vector>

namespace Vantor::DataModel::GUIWidgets {

struct CSceneAxis;

enum class E3DDrawStyle { Points, Wireframe, Solid };

/// A surface as a mesh whose colours tell its height. Its coordinates are the positions on its
/// axes. The surface must outlive it or be replaced first.
class C3DColorSurface : public GUI::OpenGL::C3DObjectBase {
public:
    explicit C3DColorSurface(const Objects::IConstCaptureSurface& surface);

    Controls::CSurfaceViewer& GetViewer() { return viewer_; }

    void SetDrawStyle(E3DDrawStyle style) { SetAndRedraw(drawStyle_, style); }
    E3DDrawStyle GetDrawStyle() const { return drawStyle_; }
    void SetLowColor(const Graphics::CColor& color);
    void SetHighColor(const Graphics::CColor& color);

protected:
    void DrawObject() override;

private:
    struct CVertex {
        double x;
        double y;
        double z;
        CHSVColorGradient::CChannels color;
    };
    using Column = std::vector<CVertex>;

    void SampleColumn(Column& column, double x, const CSceneAxis& yAxis) const;
    void DrawBetween(const Column& left, const Column& right) const;

    Controls::CSurfaceViewer viewer_;
    CHSVColorGradient gradient_;
    E3DDrawStyle drawStyle_ = E3DDrawStyle::Solid;
};

} // namespace Vantor::DataModel::GUIWidgets
