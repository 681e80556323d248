#pragma once

#include <cstdint>

// Copies the path of the process's executable file with its terminator. When the buffer is too
// small, writes nothing but the size needed and returns -1.
int _NSGetExecutablePath(char* buffer, uint32_t* size);
