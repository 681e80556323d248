/*
 * A reference gained by Retain or taken over by Adopt ends with one release here.
 */
#include "gui/osx/runtime/CNativeRef.h"

#include "gui/osx/SendMessage.h"

namespace Vantor::GUI {

CNativeRef CNativeRef::Retain(NativeHandle object) {
    return CNativeRef(SendMessage<id>(object, "retain"));
}

CNativeRef::~CNativeRef() {
    SendMessage(object_, "release");
}

} // namespace Vantor::GUI
