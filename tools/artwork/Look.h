#pragma once

#include "tools/artwork/CCanvas.h"

#include <string>

// What all pictures of the default skin have in common. The colours of its texts, and that of the
// panel once more, stand in the skin file.

namespace Artwork {

inline constexpr CColor kPanel = {0x14171C};
inline constexpr CColor kHeader = {0x1C2027};
inline constexpr CColor kCard = {0x1E232B};
inline constexpr CColor kWell = {0x0F1115};
inline constexpr CColor kAccent = {0xFFAE42};
inline constexpr CColor kIcon = {0x9AA4B2};
inline constexpr CColor kBright = {0xF2F4F7};
inline constexpr CColor kLight = {0xFFFFFF};
inline constexpr CColor kShade = {0x000000};

enum class EState { kNormal, kHover, kPushed, kDisabled };

/// The name under which a skin finds the picture of a state by itself.
inline std::string GetFileName(const std::string& name, EState state = EState::kNormal) {
    constexpr const char* kSuffixes[] = {"", "_hover", "_pushed", "_disabled"};
    return name + kSuffixes[static_cast<int>(state)] + ".png";
}

// Each writes its pictures into the folder.
void DrawControls(const std::filesystem::path& folder);
void DrawButtons(const std::filesystem::path& folder);
void DrawPanel(const std::filesystem::path& folder);

} // namespace Artwork
