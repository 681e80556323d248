#include "platform/appkit/views/NSApplication.h"
#include "tools/appkitdemo/Commands.h"
#include "tools/appkitdemo/DemoWindow.h"

#include <optional>
#include <string_view>

// Shows one control of each kind. With the argument "commands" it does what its input says, which
// also works without a screen.
int main(int count, char** arguments) {
    const DemoWindow window;
    std::optional<Commands> commands;
    if (count > 1 && std::string_view(arguments[1]) == "commands") {
        commands.emplace();
        CFRunLoopGetCurrent()->Post([&] {
            NSEvent::mouseLocation(); // the screen answers when it has shown the window
            window.WritePlaces();
        });
    }
    NSApplication::sharedApplication()->run();
}
