#pragma once

#include "gui/system/NativeHandle.h"

namespace Vantor::GUI {

/// The cursors that the system provides. Where a platform has none for a kind, it is the arrow.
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

class ICursor {
public:
    virtual NativeHandle GetHandle() const = 0;
    /// The same as GetHandle.
    NativeHandle GetNativeHandle() const { return GetHandle(); }
    /// Shares the native cursor; the caller owns the new object.
    virtual ICursor* Clone() const = 0;
    /// The same as Clone.
    ICursor* CloneCursor() const { return Clone(); }
    virtual ~ICursor() = default;
};

} // namespace Vantor::GUI
