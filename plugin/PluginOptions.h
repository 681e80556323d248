#pragma once

#include <array>

namespace Vantor::Audio::Plugin {

/// Switches that a product is built with.
using CPluginOptions = std::array<bool, 5>;

/// The only one in use: the plug-in's state is stored in projects and presets.
inline constexpr int kStoresState = 2;

inline constexpr CPluginOptions kDefaultPluginOptions = {false, true, true, false, false};

} // namespace Vantor::Audio::Plugin
