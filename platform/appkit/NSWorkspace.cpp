/*
 * Opens a file by running the desktop's xdg-open and waits for that command to end, so that its
 * exit status can be the answer to openFile:. An empty name fails before anything is started.
 */
#include "platform/appkit/NSWorkspace.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

static const platform::Registered<NSWorkspace> registered;

platform::MethodList NSWorkspace::Methods() {
    return {
        platform::ClassMethod<&NSWorkspace::sharedWorkspace>("sharedWorkspace"),
        platform::Method<&NSWorkspace::openFile>("openFile:"),
    };
}

NSWorkspace* NSWorkspace::sharedWorkspace() {
    // The static reference takes over the one Create returns, so the workspace lives on and each
    // call gets the same object.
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

    pid_t process;
    if (posix_spawnp(&process, opener, nullptr, nullptr, arguments, environ) != 0) return false;
    int status = 0;
    // A host that collects its children itself leaves no answer for us.
    if (waitpid(process, &status, 0) < 0) return true;
    // A child ended by a signal has no exit status and counts as a failure.
    return WIFEXITED(status) && WEXITSTATUS(status) == 0;
}
