#pragma once

#include "tools/manual/ReadManual.h"

#include <filesystem>

namespace Manual {

/// Sets the blocks on A4 pages. Pictures are PNG files in the folder. Throws when a file cannot be
/// read or written.
void WritePdf(const std::vector<CBlock>& blocks, const std::filesystem::path& picturesFolder,
              const std::filesystem::path& file);

} // namespace Manual
