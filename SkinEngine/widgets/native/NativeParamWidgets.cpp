#include "SkinEngine/widgets/native/NativeParamWidgets.h"

#include "foundation/Core/Numbers.h"

#include <algorithm>

namespace Vantor::DataModel::GUIWidgets {

CGUISysParamCheckBox::CGUISysParamCheckBox(Objects::ICaptureParam& param) : control_(&param) {
    positionListener_.ListenTo(&control_.GetPositionChangedEvent());
}

void CGUISysParamCheckBox::Invalidate() {
    SetChecked(control_.GetPosition() > 0.5);
    CCheckBoxBase::Invalidate();
}

void CGUISysParamCheckBox::OnClick() {
    const bool isChecked = IsChecked(); // before a redraw can take it back
    control_.BeginCapture();
    // A host that records the gesture then has a step, not a ramp from its last point.
    control_.SetPosition(control_.GetPosition());
    control_.SetPosition(isChecked ? 1 : 0);
    control_.EndCapture();
    Invalidate(); // the parameter may have refused
}

CGUISysParamDropDownList::CGUISysParamDropDownList(Objects::ICaptureParam& param)
    : control_(&param) {
    positionListener_.ListenTo(&control_.GetPositionChangedEvent());
}

void CGUISysParamDropDownList::Invalidate() {
    if (const int last = GetItemCount() - 1; last >= 0) {
        const int nearest = Core::TruncateToInt(last * control_.GetPosition() + 0.5);
        SetSelectedIndex(std::clamp(nearest, 0, last));
    }
    CDropDownListWidgetBase::Invalidate();
}

void CGUISysParamDropDownList::OnSelectionChanged(int index) {
    const int last = GetItemCount() - 1;
    if (last < 0) return;
    control_.SetPosition(last == 0 ? 0 : static_cast<double>(index) / last);
    Invalidate(); // the parameter may have refused
}

CGUISysParamTextEditBox::CGUISysParamTextEditBox(Objects::ICaptureParam& param)
    : THolder(&param), CTextEditBoxBase(&held_) {
    SetLiveUpdate(false);
}

} // namespace Vantor::DataModel::GUIWidgets
