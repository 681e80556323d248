#pragma once

namespace Vantor::System {

/// Opens a file, a folder or a web address with the program that the user chose for it. The text
/// may stand in double quotes; no shell ever sees it. Any thread.
bool ShellOpen(const char* fileOrAddress);

} // namespace Vantor::System
