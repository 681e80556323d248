#pragma once

#include "datamodel/CObjectInfo.h"
#include "datamodel/Objects/captured/IAction.h"
#include "foundation/Core/TOwnership.h"
#include "foundation/Core/values/CEnable.h"

namespace Vantor::DataModel::Objects {

/// The description of an action. A new icon is not announced.
class CActionInfo : public CObjectInfo, public virtual IActionInfo {
public:
    explicit CActionInfo(const char* name = nullptr, const char* comment = nullptr,
                         std::shared_ptr<const Graphics::I2DGraphics> icon = nullptr)
        : CObjectInfo(name, comment), icon_(std::move(icon)) {}

    const Graphics::I2DGraphics* GetGraphics() const override { return icon_.get(); }
    void SetGraphics(std::shared_ptr<const Graphics::I2DGraphics> icon) override {
        icon_ = std::move(icon);
    }

private:
    std::shared_ptr<const Graphics::I2DGraphics> icon_;
};

/// The standard action: runs its command while it is enabled and has one. The owner names it
/// through GetInfo.
class CAction : public virtual IConstActionWrapper {
public:
    CAction(Core::ICommand* command, bool owned) : command_(command, owned) {}

    const IConstActionInfo& GetInfo() const override { return info_; }
    CActionInfo& GetInfo() { return info_; }

    bool IsEnabled() const override { return enable_.IsEnabled(); }
    Core::IEventProvider& GetEnabledChangedEvent() const override {
        return enable_.GetEnabledChangedEvent();
    }
    void SetEnabled(bool isEnabled) override { enable_.SetEnabled(isEnabled); }

    void Execute() override {
        if (IsEnabled() && command_.GetObject()) command_->Execute();
    }
    /// Leaves the action without a command.
    void Disconnect() override { SetCommand(nullptr, false); }
    void SetCommand(Core::ICommand* command, bool owned) { command_.Set(command, owned); }

private:
    CActionInfo info_;
    Core::TOwnership<Core::ICommand> command_;
    Core::CEnable enable_;
};

} // namespace Vantor::DataModel::Objects
