#pragma once

#include <filesystem>

// Programs know plug-ins as ".vst" bundles in "/Library/Audio/Plug-ins/VST", and store such paths.
// On this system they are bare ".so" files in another folder. Each function leaves alone the paths
// that it is not about.
namespace platform {

// From the folder that programs know to that of this system, and back.
std::filesystem::path ToLocalPluginPath(const std::filesystem::path& path);
std::filesystem::path ToPortablePluginPath(const std::filesystem::path& path);

// The bundle that a bare file passes for.
std::filesystem::path AsBundle(const std::filesystem::path& file);
// What stands for a bundle here: itself where there is one, or else the bare file of its name.
std::filesystem::path FindPluginFile(const std::filesystem::path& bundle);

} // namespace platform
