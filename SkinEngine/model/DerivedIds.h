#pragma once

#include <array>

// What stands behind the identifier of an object in those of the objects derived from it.

namespace Vantor::AppEngine {

inline constexpr const char* kInfoSuffix = ".info";
inline constexpr std::array<const char*, 3> kAxisInfoSuffixes = {".x_info", ".y_info", ".z_info"};
inline constexpr const char* kDefaultSuffix = ".default";
inline constexpr const char* kMinSuffix = ".min";
inline constexpr const char* kMaxSuffix = ".max";
inline constexpr const char* kCountSuffix = ".count";

} // namespace Vantor::AppEngine
