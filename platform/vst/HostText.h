#pragma once

#include "audioeffect.h"

#include <cstddef>

namespace platform {

// Lets an effect write a text into a buffer of ours and gives the host what fits into its own.
template <typename Write>
VstIntPtr WriteHostText(void* hostBuffer, VstInt32 hostSize, Write write) {
    if (!hostBuffer) return 0;
    char text[256] = "";
    const VstIntPtr result = write(text);
    text[sizeof text - 1] = '\0';
    vst_strncpy(static_cast<char*>(hostBuffer), text, static_cast<size_t>(hostSize) - 1);
    return result;
}

} // namespace platform
