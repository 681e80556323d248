#pragma once

#include <string>

namespace VSTHost {

// Writes a few strummed chords: a sound with all frequencies, to try an effect on. Throws
// std::runtime_error.
void WriteSound(const std::string& target);

} // namespace VSTHost
