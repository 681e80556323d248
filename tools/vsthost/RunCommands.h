#pragma once

#include <iosfwd>
#include <string>
#include <vector>

namespace VSTHost {

// The command line without the program's name. Returns the program's exit code.
int RunCommands(const std::vector<std::string>& arguments, std::ostream& out, std::ostream& errors);

} // namespace VSTHost
