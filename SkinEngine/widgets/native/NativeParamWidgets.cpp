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
    // The first of the two makes a host record a step, not a ramp from its last point.
    for (const double position : {control_.GetPosition(), isChecked ? 1.0 : 0.0})
        if (!gesture_.Continue([&] { control_.SetPosition(position); })) return;
    Invalidate(); // the parameter may have refused
    gesture_.End();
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
    const double position = last == 0 ? 0 : static_cast<double>(index) / last;
    if (!gesture_.Continue([&] { control_.SetPosition(position); })) return;
    Invalidate(); // the parameter may have refused
}

CGUISysParamTextEditBox::CGUISysParamTextEditBox(Objects::ICaptureParam& param)
    : THolder(&param), CTextEditBoxBase(&held_) {
    SetLiveUpdate(false);
}

} // namespace Vantor::DataModel::GUIWidgets
