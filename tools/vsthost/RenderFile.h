#pragma once

#include <string>

namespace VSTHost {

class CHostedEffect;

// Sends a sound file through the effect, block by block, into a new WAV file of 32-bit samples. The
// effect's latency is taken out. Its tail is added: as long as the effect says, or, when it doesn't
// know, until nothing is heard any more. Throws std::runtime_error.
void RenderFile(CHostedEffect& effect, const std::string& source, const std::string& target,
                int blockSize);

} // namespace VSTHost
