#pragma once

#include "gui/system/NativeHandle.h"

namespace Vantor::GUI {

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
