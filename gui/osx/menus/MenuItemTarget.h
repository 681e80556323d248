#pragma once

#include "foundation/Core/events/ICommand.h"
#include "gui/osx/runtime/CNativeRef.h"

namespace Vantor::GUI {

/// The target for the items of a native menu: executes the command with the index of the item that
/// was chosen. Neither the command nor the menu is owned; without a menu it does nothing.
CNativeRef CreateMenuItemTarget(Core::TIArgCommand<int>* command, NativeHandle menu);
void SetMenuOfItemTarget(NativeHandle target, NativeHandle menu);

/// Appends an item whose choice goes to the target. Without a target it has no action.
NativeHandle AddNativeMenuItem(NativeHandle menu, const char* title, NativeHandle target);

} // namespace Vantor::GUI
