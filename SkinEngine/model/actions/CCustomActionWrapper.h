#pragma once

#include "SkinEngine/model/actions/ICustomAction.h"
#include "datamodel/Objects/captured/CAction.h"
#include "foundation/Core/events/TCommand.h"
#include "foundation/System/threads/TAsyncCommand.h"

#include <utility>

namespace Vantor::AppEngine {

/// A custom action as an action of the model.
class CCustomActionWrapper : public DataModel::Objects::CAction {
public:
    CCustomActionWrapper(std::unique_ptr<ICustomAction> action, System::IThreadInvoker* invoker)
        : CAction(nullptr, false), action_(std::move(action)),
          command_(action_.get(), &ICustomAction::Execute),
          disconnect_(action_.get(), &ICustomAction::Disconnect, invoker), hasInvoker_(invoker) {
        SetCommand(&command_, false);
    }

    void Disconnect() override { action_->Disconnect(); }
    /// An item that the action names has been removed, perhaps by a write that the action is still
    /// making. The item's objects last until this has had its turn.
    void DisconnectSoon() { hasInvoker_ ? disconnect_.Execute() : Disconnect(); }

private:
    std::unique_ptr<ICustomAction> action_;
    Core::TCommand<ICustomAction> command_;
    System::TAsyncCommand<ICustomAction> disconnect_;
    const bool hasInvoker_;
};

} // namespace Vantor::AppEngine
