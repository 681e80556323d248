#include "platform/appkit/desktop/NSWorkspace.h"

#include <poll.h>
#include <spawn.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

static const platform::Registered<NSWorkspace> registered;

namespace {

// Without a desktop around it, the opener lasts as long as the program that it started: no reason
// to keep the user waiting.
bool FailsSoon(pid_t process) {
    constexpr int kMilliseconds = 1000;
    const int descriptor = static_cast<int>(syscall(SYS_pidfd_open, process, 0));
    if (descriptor >= 0) {
        pollfd end{descriptor, POLLIN, 0};
        poll(&end, 1, kMilliseconds);
        close(descriptor);
    }
    int status = 0;
    // A host that collects its children itself leaves no answer for us.
    return waitpid(process, &status, WNOHANG) == process && status != 0;
}

} // namespace

platform::MethodList NSWorkspace::Methods() {
    return {
        platform::ClassMethod<&NSWorkspace::sharedWorkspace>("sharedWorkspace"),
        platform::Method<&NSWorkspace::openFile>("openFile:"),
    };
}

NSWorkspace* NSWorkspace::sharedWorkspace() {
    static const auto workspace =
        platform::Ref<NSWorkspace>::Adopt(platform::Create<NSWorkspace>());
    return workspace;
}

bool NSWorkspace::openFile(NSString* file) {
    std::string argument = platform::TextOf(file);
    if (argument.empty()) return false;
    if (argument.starts_with('-')) argument.insert(0, "./"); // a file's name, no option
    char opener[] = "xdg-open";
    char* const arguments[] = {opener, argument.data(), nullptr};

    // What it starts lives on without us and must hold none of the host's files and devices open.
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_addclosefrom_np(&actions, STDERR_FILENO + 1);
    pid_t process;
    const int error = posix_spawnp(&process, opener, &actions, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&actions);
    return error == 0 && !FailsSoon(process);
}
