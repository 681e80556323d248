#pragma once

#include "platform/corefoundation/RunLoop.h"

#include <string>

// Does what the standard input says, whatever the window is busy with:
//
//     mousemove X Y    mousedown BUTTON    mouseup BUTTON    click BUTTON
//     key NAME         type TEXT
//
// These are xdotool's: with it, a real pointer and keyboard do the same on a screen. And:
//
//     picture FILE     writes what the screen shows
//     color            writes the colour under the pointer
//
class Commands final : public RunLoopSource {
public:
    Commands();
    ~Commands() override;

    int Descriptor() const override { return 0; }
    bool HasWork() override;
    // The end of the input ends the program.
    void Work() override;

private:
    void Perform(const std::string& line);

    std::string waiting_;
};
