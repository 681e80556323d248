#pragma once

#include "gui/system/NativeHandle.h"

#include <array>

namespace Vantor::GUI {

enum class EMessageBoxType { None, Info, Error, Warning };

/// A question to the user. The texts stay the caller's; null stands for an empty one.
struct CMessageBoxDescription {
    static constexpr int kMostButtons = 4;
    // What a box answers in place of a button's index:
    static constexpr int kNoAnswer = -1;  ///< Its time was up.
    static constexpr int kTakenAway = -2; ///< Nobody was there, or it went with an editor.

    NativeHandle parent = nullptr;
    const char* message = nullptr;
    const char* title = nullptr;
    std::array<const char*, kMostButtons> buttonTitles{};
    /// Without buttons the box has one of its own, which counts as the first.
    int buttonCount = 0;
    /// From 1 on, the box closes by itself after that time.
    int timeoutSeconds = 0;
    EMessageBoxType type = EMessageBoxType::None;
};

} // namespace Vantor::GUI
