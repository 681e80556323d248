#pragma once

#include "datamodel/Core/CCapture.h"
#include "datamodel/Objects/captured/IAction.h"
#include "foundation/Core/events/TListener.h"

namespace Vantor::DataModel::Controls {

/// What an action button binds to: it follows the action's enable state, and its gesture lasts
/// while the button is pressed. The action must outlive the control or be replaced first.
class CActionControl : public Core::CCapture,
                       public virtual Core::TIConnect<Objects::IConstAction>,
                       public virtual Core::IConstEnable {
public:
    explicit CActionControl(Objects::IConstAction* action);

    void Connect(Objects::IConstAction& action) override;
    Objects::IConstAction* GetAction() const { return action_; }
    Core::IEventProvider& GetActionChangedEvent() const { return actionChangedEvent_; }

    bool IsEnabled() const override { return action_->IsEnabled(); }
    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }

private:
    Objects::IConstAction* action_;
    mutable Core::CEventProvider actionChangedEvent_;
    mutable Core::CEventProvider enabledChangedEvent_;
    Core::TListener<Core::CEventProvider> enabledListener_;
};

} // namespace Vantor::DataModel::Controls
