#pragma once

#include "gui/input/Events.h"

namespace Vantor::GUI {

// These take an NSEvent or null.

EKeyCode TranslateKeyEvent(NativeHandle event);
/// What the key types; -1 when that is not one character. Only right for ASCII.
int GetCharacterOfKeyEvent(NativeHandle event);
bool IsModifierKeyDown(EModifierKey key, NativeHandle event);

} // namespace Vantor::GUI
