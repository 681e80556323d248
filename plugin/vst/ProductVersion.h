#pragma once

namespace VantorExt::VSTPlugin {

/// A version text as the number that hosts compare: the digits after the first dot are thousandths,
/// so "3.1" is 3100 and "3.1.2" is 3120.
int ParseProductVersion(const char* version);

} // namespace VantorExt::VSTPlugin
