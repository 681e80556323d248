/*
 * Hands the words after the program's name to RunCommands and returns its exit code.
 */
#include "tools/vsthost/RunCommands.h"

#include <iostream>

int main(int argc, char** argv) {
    return VSTHost::RunCommands({argv + 1, argv + argc}, std::cout, std::cerr);
}
