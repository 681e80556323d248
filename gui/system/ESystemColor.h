/*
 * Names the system colours that GetSystemColor can be asked for.
 */
#pragma once

namespace Vantor::GUI {

enum class ESystemColor { Text, TextBackground, DialogBackground };

} // namespace Vantor::GUI
