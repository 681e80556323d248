#pragma once

#include "gui/system/ECursorKind.h"
#include "gui/system/ICursor.h"

#include <memory>

namespace Vantor::GUI {

/// A native cursor, which lives as long as one of the copies and clones that share it. Widgets keep
/// a clone of the cursor they are given. User-interface thread only.
class CCursor : public ICursor {
public:
    /// Takes over the handle's reference.
    explicit CCursor(NativeHandle handle) { SetHandle(handle); }
    explicit CCursor(ECursorKind kind);

    NativeHandle GetHandle() const override { return handle_.get(); }
    CCursor* Clone() const override { return new CCursor(*this); }
    /// Takes over the handle's reference. Clones keep the previous cursor.
    void SetHandle(NativeHandle handle);

private:
    std::shared_ptr<objc_object> handle_;
};

/// Null when the platform has no such cursor.
std::unique_ptr<ICursor> CreateSystemCursor(ECursorKind kind);
/// Null when the platform cannot make a cursor of the file.
std::unique_ptr<ICursor> CreateCursorFromFile(const char* path);

} // namespace Vantor::GUI
