#pragma once

#include "gui/input/Events.h"

namespace Vantor::GUI {

// Both take an NSEvent or null.

EKeyCode TranslateKeyEvent(NativeHandle event);
bool IsModifierKeyDown(EModifierKey key, NativeHandle event);

} // namespace Vantor::GUI
