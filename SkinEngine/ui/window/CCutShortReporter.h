#pragma once

#include "foundation/Core/events/TListener.h"

namespace Vantor::System {
class IThreadInvoker;
}

namespace Vantor::AppEngine {

/// Tells the user of a change that was cut short, in a skin or a model file. Of all those that are
/// started one does, and once, until another skin is loaded. A member of the skin window.
class CCutShortReporter {
public:
    /// Runs the box, when the change has returned. Any thread may post to it.
    explicit CCutShortReporter(System::IThreadInvoker& invoker) : invoker_(invoker) {}

    /// Also reports what happened while no skin was shown.
    void Start();
    void Stop() { listener_.ListenTo(nullptr); }

private:
    void PostReport();

    System::IThreadInvoker& invoker_;
    Core::TListener<CCutShortReporter> listener_{this, &CCutShortReporter::PostReport};
};

} // namespace Vantor::AppEngine
