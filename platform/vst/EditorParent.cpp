#include "aeffeditor.h"
#include "platform/appkit/views/ChildWindow.h"

AEffEditorParent::AEffEditorParent(void* view)
    : window_(std::make_unique<platform::appkit::ChildWindow>(static_cast<NSView*>(view))) {}

AEffEditorParent::~AEffEditorParent() = default;

// The editors of this system take the number of a window for the pointer.
void* AEffEditorParent::get() const {
    return reinterpret_cast<void*>(window_->Number());
}
