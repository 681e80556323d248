#include "gui/osx/system/ShellOpen.h"

#include "foundation/Core/CCharString.h"
#include "gui/osx/CNSAutoreleasePool.h"
#include "gui/osx/runtime/NativeObjects.h"

namespace Vantor::System {

bool ShellOpen(const char* fileOrAddress) {
    std::string text = Core::OrEmpty(fileOrAddress);
    if (text.size() >= 2 && text.front() == '"' && text.back() == '"')
        text = text.substr(1, text.size() - 2);
    const GUI::CNSAutoreleasePool pool;
    return GUI::SendMessage<BOOL>(GUI::SendClassMessage("NSWorkspace", "sharedWorkspace"),
                                  "openFile:", GUI::CreateNSString(text.c_str()).Get());
}

} // namespace Vantor::System
