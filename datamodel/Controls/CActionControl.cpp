/*
 * Passes the enable event of the bound action on through an event of its own, so listeners stay
 * attached when Connect swaps the action.
 */
#include "datamodel/Controls/CActionControl.h"

namespace Vantor::DataModel::Controls {

CActionControl::CActionControl(Objects::IConstAction* action)
    : action_(action), enabledListener_(&enabledChangedEvent_, &Core::CEventProvider::Notify) {
    enabledListener_.ListenTo(&action->GetEnabledChangedEvent());
}

void CActionControl::Connect(Objects::IConstAction& action) {
    // Taken before the swap, since IsEnabled asks the current action.
    const bool wasEnabled = IsEnabled();
    action_ = &action;
    enabledListener_.ListenTo(&action.GetEnabledChangedEvent());
    actionChangedEvent_.Notify();
    if (IsEnabled() != wasEnabled) enabledChangedEvent_.Notify();
}

} // namespace Vantor::DataModel::Controls
