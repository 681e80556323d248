#pragma once

#include "SkinEngine/widgets/3d/C3DObjectBase.h"
#include "datamodel/Controls/CParamViewerConfig.h"

#include <array>

namespace Vantor::DataModel::GUIWidgets {

/// Lines at the steps of three axes, in the three planes through their default values. The
/// descriptions must outlive it or be replaced first.
class C3DGrid : public GUI::OpenGL::C3DObjectBase {
public:
    C3DGrid(const Objects::IConstParamInfo& xInfo, const Objects::IConstParamInfo& yInfo,
            const Objects::IConstParamInfo& zInfo);

    Controls::CParamViewerConfig& GetXAxisConfig() { return axes_[0]; }
    Controls::CParamViewerConfig& GetYAxisConfig() { return axes_[1]; }
    Controls::CParamViewerConfig& GetZAxisConfig() { return axes_[2]; }

protected:
    void DrawObject() override;

private:
    std::array<Controls::CParamViewerConfig, 3> axes_;
};

} // namespace Vantor::DataModel::GUIWidgets
