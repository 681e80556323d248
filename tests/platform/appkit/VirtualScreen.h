#pragma once

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <string>

// A screen that lies in memory only, with a pointer and a keyboard that xdotool moves.
class VirtualScreen {
public:
    VirtualScreen() {
        int numbers[2];
        if (pipe(numbers) != 0) return;
        process_ = fork();
        if (process_ == 0) {
            const std::string descriptor = std::to_string(numbers[1]);
            execlp("Xvfb", "Xvfb", "-displayfd", descriptor.c_str(), "-screen", "0", "800x600x24",
                   "-nolisten", "tcp", nullptr);
            _exit(127);
        }
        close(numbers[1]);
        std::string display = ":"; // the number comes in pieces, up to the end of the line
        for (char digit; read(numbers[0], &digit, 1) == 1 && digit != '\n';)
            display += digit;
        close(numbers[0]);
        setenv("DISPLAY", display.c_str(), true);
    }
    ~VirtualScreen() {
        kill(process_, SIGTERM);
        waitpid(process_, nullptr, 0);
        unsetenv("DISPLAY");
    }

private:
    pid_t process_ = -1;
};
