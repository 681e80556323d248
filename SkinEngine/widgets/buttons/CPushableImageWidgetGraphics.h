#pragma once

#include "SkinEngine/widgets/CPushableWidgetState.h"
#include "graphics/drawers/ImageDrawers.h"

namespace Vantor::DataModel::GUIWidgets {

/// One picture for each look of a button, never stretched. The state must outlive it.
class CPushableImageWidgetGraphics : public Graphics::CMultiImageDrawer {
public:
    explicit CPushableImageWidgetGraphics(const PushableWidget::IStateValue& state)
        : state_(state), stateListener_(this, &CPushableImageWidgetGraphics::OnStateChanged) {
        GetCatalog().SetCount(PushableWidget::kStatesCount);
        stateListener_.ListenTo(&state.GetValueChangedEvent());
        OnStateChanged();
    }

private:
    void OnStateChanged() { SetImageIndex(static_cast<int>(state_.GetValue())); }

    const PushableWidget::IStateValue& state_;
    Core::TListener<CPushableImageWidgetGraphics> stateListener_;
};

} // namespace Vantor::DataModel::GUIWidgets
