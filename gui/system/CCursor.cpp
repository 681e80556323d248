/*
 * Wraps native cursor handles in shared ownership; both factories turn a null handle into a null
 * cursor.
 */
#include "gui/system/CCursor.h"

#include "gui/system/SystemServices.h"

#include <CoreFoundation/CFBase.h>

namespace Vantor::GUI {
namespace {

std::unique_ptr<ICursor> CreateCursor(NativeHandle handle) {
    return handle ? std::make_unique<CCursor>(handle) : nullptr;
}

} // namespace

CCursor::CCursor(ECursorKind kind) : CCursor(GetSystemCursorHandle(kind)) {}

void CCursor::SetHandle(NativeHandle handle) {
    // A shared_ptr that is given a deleter runs it even for a null pointer, and CFRelease crashes
    // on null, hence the empty pointer.
    handle_ = handle ? std::shared_ptr<objc_object>(handle, CFRelease) : nullptr;
}

std::unique_ptr<ICursor> CreateSystemCursor(ECursorKind kind) {
    return CreateCursor(GetSystemCursorHandle(kind));
}

std::unique_ptr<ICursor> CreateCursorFromFile(const char* path) {
    return CreateCursor(LoadCursorHandle(path));
}

} // namespace Vantor::GUI
