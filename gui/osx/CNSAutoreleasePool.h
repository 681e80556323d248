#pragma once

#include "gui/osx/SendMessage.h"

#include <AppKit/NSApplication.h>

namespace Vantor::GUI {

/// To be held wherever the platform's objects are used in a call that does not come from the
/// platform, such as those of a host: it frees what they left behind.
class [[nodiscard]] CNSAutoreleasePool {
public:
    CNSAutoreleasePool() {
        NSApplicationLoad();
        pool_ = CreateNativeObject("NSAutoreleasePool");
    }
    ~CNSAutoreleasePool() { SendMessage(pool_, "release"); }
    CNSAutoreleasePool(const CNSAutoreleasePool&) = delete;
    CNSAutoreleasePool& operator=(const CNSAutoreleasePool&) = delete;

private:
    id pool_;
};

} // namespace Vantor::GUI
