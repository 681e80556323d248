#pragma once

#include "SkinEngine/widgets/knobs/CInactiveWidgetState.h"
#include "SkinEngine/widgets/knobs/LinearGraphics.h"
#include "SkinEngine/widgets/knobs/TFilmStripGraphics.h"
#include "datamodel/Controls/CParamViewer.h"
#include "gui/light/CLightWidget.h"

namespace Vantor::DataModel::GUIWidgets {

/// Shows a parameter and takes no input. It has no timer: it is as fast as its parameter, which
/// must outlive it or be replaced first. Belongs to its parent; user-interface thread only.
template <class Drawer>
class TParamMeter : public GUI::CLightWidget {
public:
    explicit TParamMeter(const Objects::IConstCaptureParam* param) : viewer_(param) {
        ConnectGraphics();
        SetMouseEnabled(false);
    }
    ~TParamMeter() override { DisconnectGraphics(); }

    Controls::CParamViewer& GetViewer() { return viewer_; }
    Drawer& GetDrawer() { return drawer_; }

    Graphics::I2DGraphics& GetGraphics() override { return drawer_; }

private:
    Controls::CParamViewer viewer_;
    CInactiveWidgetState state_{*this};
    Drawer drawer_{viewer_, state_};
};

using CGUIImageParamMeterGraphics =
    TFilmStripGraphics<InactiveWidget::EStateValue, InactiveWidget::kStatesCount>;
using CGUIImageParamLinearMeterGraphics =
    TGUISkinParamLinearMeterGraphics<InactiveWidget::EStateValue, InactiveWidget::kStatesCount>;

using CGUIImageParamMeter = TParamMeter<CGUIImageParamMeterGraphics>;
using CGUIImageParamLinearMeter = TParamMeter<CGUIImageParamLinearMeterGraphics>;

} // namespace Vantor::DataModel::GUIWidgets
