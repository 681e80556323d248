#include "datamodel/Objects/captured/ActionWrappers.h"

#include "tests/foundation/System/Fixtures.h"

#include <gtest/gtest.h>

namespace Vantor::DataModel::Objects {
namespace {

struct COwner {
    void Run() { ++runs; }
    bool IsEnabled() const { return enable.IsEnabled(); }
    void SetEnabled(bool isEnabled) { enable.SetEnabled(isEnabled); }
    Core::IEventProvider& GetEvent() { return enable.GetEnabledChangedEvent(); }

    Core::CEnable enable;
    int runs = 0;
};

TEST(ActionWrappers, AnnounceEachChangeOfTheEnableStateOnce) {
    COwner owner;
    TActionWrapper<COwner> plain(&owner, &COwner::Run);
    TActionWrapper<COwner> bound(&owner, &COwner::Run, &COwner::IsEnabled, &COwner::SetEnabled,
                                 &COwner::GetEvent);
    for (IAction* action : {&plain, &bound}) {
        COwner counter;
        Core::TListener<COwner> listener(&counter, &COwner::Run);
        listener.ListenTo(&action->GetEnabledChangedEvent());
        action->SetEnabled(false);
        action->SetEnabled(false);
        EXPECT_FALSE(action->IsEnabled());
        EXPECT_EQ(counter.runs, 1);
    }
    EXPECT_FALSE(owner.IsEnabled());
}

TEST(ActionWrappers, RunLaterButNotAfterTheirEnd) {
    COwner owner;
    System::CManualInvoker invoker;
    {
        TConstAsyncActionWrapper<COwner> action(&invoker, &owner, &COwner::Run);
        action.Execute();
        action.Execute();
        EXPECT_EQ(owner.runs, 0);
        invoker.RunAll();
        action.Execute();
    }
    invoker.RunAll();
    EXPECT_EQ(owner.runs, 2);
}

} // namespace
} // namespace Vantor::DataModel::Objects
