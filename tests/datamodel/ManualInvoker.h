#pragma once

#include "foundation/Core/TOwnership.h"
#include "foundation/System/IThreadInvoker.h"

#include <list>

namespace Vantor::DataModel {

/// Stands for a thread that runs what is posted to it when the test says so.
class CManualInvoker : public System::IThreadInvoker {
public:
    bool InvokeSync(Core::ICommand* command, bool owned) override {
        const Core::TOwnership<Core::ICommand> holder(command, owned);
        holder->Execute();
        return true;
    }

    bool InvokeAsync(Core::ICommand* command, bool owned) override {
        posted_.emplace_back(command, owned);
        return true;
    }

    /// Returns how many commands ran.
    int RunPosted() {
        int count = 0;
        for (; !posted_.empty(); posted_.pop_front(), ++count)
            posted_.front()->Execute();
        return count;
    }

private:
    std::list<Core::TOwnership<Core::ICommand>> posted_;
};

} // namespace Vantor::DataModel
