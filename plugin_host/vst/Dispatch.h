#pragma once

#include <aeffectx.h>

#include <string>

namespace Vantor::Audio::VSTHost {

/// The room for every text that goes to a plug-in or comes from it: few keep to the SDK's limits.
inline constexpr int kTextSize = 256;

inline VstIntPtr Dispatch(AEffect& effect, VstInt32 opcode, VstInt32 index = 0, VstIntPtr value = 0,
                          void* pointer = nullptr, float option = 0) {
    return effect.dispatcher(&effect, opcode, index, value, pointer, option);
}

/// What the plug-in writes for the request; `answer` gets what it returns.
inline std::string AskText(AEffect& effect, VstInt32 opcode, VstInt32 index = 0,
                           VstIntPtr* answer = nullptr) {
    char text[kTextSize + 1] = {};
    const VstIntPtr result = Dispatch(effect, opcode, index, 0, text);
    if (answer) *answer = result;
    text[kTextSize - 1] = '\0';
    return text;
}

/// The plug-in gets a copy, in which it may read and write as far as in any other text.
inline VstIntPtr SendText(AEffect& effect, VstInt32 opcode, const std::string& text) {
    char copy[kTextSize] = {};
    text.copy(copy, kTextSize - 1);
    return Dispatch(effect, opcode, 0, 0, copy);
}

} // namespace Vantor::Audio::VSTHost
