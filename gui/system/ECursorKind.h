#pragma once

namespace Vantor::GUI {

/// The cursors that the system provides. One that a platform lacks is shown as the arrow.
enum class ECursorKind {
    Normal,
    Hand,
    Cross,
    Wait,
    Up,
    Size,
    SizeHorizontal,
    SizeVertical,
    SizeUpLeft,
    SizeUpRight,
    No,
    Working,
    IBeam,
    OpenHand,
};

} // namespace Vantor::GUI
