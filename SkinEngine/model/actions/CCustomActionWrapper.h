#pragma once

#include "SkinEngine/model/actions/ICustomAction.h"
#include "datamodel/Objects/captured/CAction.h"
#include "foundation/Core/events/TCommand.h"

#include <utility>

namespace Vantor::AppEngine {

/// A custom action as an action of the model.
class CCustomActionWrapper : public DataModel::Objects::CAction {
public:
    explicit CCustomActionWrapper(std::unique_ptr<ICustomAction> action)
        : CAction(nullptr, false), action_(std::move(action)),
          command_(action_.get(), &ICustomAction::Execute) {
        SetCommand(&command_, false);
    }

    void Disconnect() override { action_->Disconnect(); }

private:
    std::unique_ptr<ICustomAction> action_;
    Core::TCommand<ICustomAction> command_;
};

} // namespace Vantor::AppEngine
