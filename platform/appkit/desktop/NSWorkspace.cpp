#include "platform/appkit/desktop/NSWorkspace.h"

#include "platform/corefoundation/HostSignals.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <future>
#include <thread>

static const platform::Registered<NSWorkspace> registered;

namespace {

// Somebody has to collect the process whenever it ends, as the host may last for days.
std::future<int> AwaitEnd(pid_t process) {
    std::promise<int> end;
    std::future<int> status = end.get_future();
    const platform::LeaveSignalsToHost signals;
    std::thread([process, end = std::move(end)]() mutable {
        int how = 0; // stays when the host collects its children itself
        waitpid(process, &how, 0);
        end.set_value(how);
    }).detach();
    return status;
}

// Without a desktop around it, the opener lasts as long as the program that it started: no reason
// to keep the user waiting.
bool FailsSoon(pid_t process) {
    std::future<int> status = AwaitEnd(process);
    return status.wait_for(std::chrono::seconds(1)) == std::future_status::ready &&
           status.get() != 0;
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
