#pragma once

#include "datamodel/Objects/captured/CAction.h"
#include "foundation/Core/events/TListener.h"
#include "foundation/System/threads/TAsyncCommand.h"

#include <functional>
#include <utility>

namespace Vantor::DataModel::Objects {

// Member functions of any owner as actions, for menus and skins. The owner must outlive its action,
// and names it through GetInfo. Enable states belong to one thread.

template <class Owner, class Interface>
class TActionWrapperBase : public virtual Interface {
public:
    using Function = void (Owner::*)();
    using EnabledGetter = bool (Owner::*)() const;
    using EnabledEventGetter = Core::IEventProvider& (Owner::*)();

    const IConstActionInfo& GetInfo() const override { return info_; }
    CActionInfo& GetInfo() { return info_; }
    Core::IEventProvider& GetEnabledChangedEvent() const override { return enabledChangedEvent_; }

    bool IsEnabled() const override {
        if (getEnabled_) isEnabled_ = std::invoke(getEnabled_, owner_);
        return isEnabled_;
    }

protected:
    TActionWrapperBase(Owner* owner, EnabledGetter getEnabled, EnabledEventGetter getEvent)
        : owner_(owner), getEnabled_(getEnabled) {
        if (getEvent) relay_.ListenTo(&(owner->*getEvent)());
    }

    Owner* const owner_;
    mutable bool isEnabled_ = true;
    mutable Core::CEventProvider enabledChangedEvent_;

private:
    CActionInfo info_;
    const EnabledGetter getEnabled_;
    Core::TListener<Core::CEventProvider> relay_{&enabledChangedEvent_,
                                                 &Core::CEventProvider::Notify};
};

/// Runs the function at once. The enable state is the owner's as far as it has members for it.
template <class Owner>
class TActionWrapper : public TActionWrapperBase<Owner, IAction> {
    using Base = TActionWrapperBase<Owner, IAction>;

public:
    using EnabledSetter = void (Owner::*)(bool);

    TActionWrapper(Owner* owner, typename Base::Function function,
                   typename Base::EnabledGetter getEnabled = nullptr,
                   EnabledSetter setEnabled = nullptr,
                   typename Base::EnabledEventGetter getEvent = nullptr)
        : Base(owner, getEnabled, getEvent), function_(function), setEnabled_(setEnabled),
          ownerAnnouncesChanges_(setEnabled && getEvent) {}

    void Execute() override { std::invoke(function_, this->owner_); }

    void SetEnabled(bool isEnabled) override {
        if (std::exchange(this->isEnabled_, isEnabled) == isEnabled) return;
        if (setEnabled_) std::invoke(setEnabled_, this->owner_, isEnabled);
        if (!ownerAnnouncesChanges_) this->enabledChangedEvent_.Notify();
    }

private:
    const typename Base::Function function_;
    const EnabledSetter setEnabled_;
    const bool ownerAnnouncesChanges_;
};

/// Runs the function later on the invoker's thread, for what may delete the widget that asks for
/// it. Runs that are still due die with the action.
template <class Owner>
class TConstAsyncActionWrapper : public TActionWrapperBase<Owner, IConstAction> {
    using Base = TActionWrapperBase<Owner, IConstAction>;

public:
    TConstAsyncActionWrapper(System::IThreadInvoker* invoker, Owner* owner,
                             typename Base::Function function,
                             typename Base::EnabledGetter getEnabled = nullptr,
                             typename Base::EnabledEventGetter getEvent = nullptr)
        : Base(owner, getEnabled, getEvent), command_(owner, function, invoker) {}

    void Execute() override { command_.Execute(); }

private:
    System::TAsyncCommand<Owner> command_;
};

} // namespace Vantor::DataModel::Objects
