#pragma once

#include "gui/input/Events.h"

namespace Vantor::GUI {

// These take an NSEvent or null.

EKeyCode TranslateKeyEvent(NativeHandle event);
/// The character by which shortcuts know the key: a Latin letter, whatever alphabet it types. -1
/// when there is none. Only right for ASCII.
int GetCharacterOfKeyEvent(NativeHandle event);
bool IsModifierKeyDown(EModifierKey key, NativeHandle event);

} // namespace Vantor::GUI
