#include "plugin_host/vst/CVSTEditorAdapter.h"

#include "plugin_host/vst/Dispatch.h"

#include <utility>

namespace Vantor::Audio::VSTHost {

bool CVSTEditorAdapter::Open(void* parentView) {
    ReadSize();
    // An editor that is open already leaves its old parent only with this call.
    const auto previous = std::exchange(parent_, std::make_unique<AEffEditorParent>(parentView));
    Dispatch(effect_, effEditOpen, 0, 0, parent_->get());
    ReadSize(); // some know it only now
    return true;
}

void CVSTEditorAdapter::Close() {
    if (const auto parent = std::move(parent_)) Dispatch(effect_, effEditClose);
    SetSize({});
}

void CVSTEditorAdapter::Idle() {
    Dispatch(effect_, effIdle);
    Dispatch(effect_, effEditIdle);
    if (pollsSize_) ReadSize();
}

void CVSTEditorAdapter::ReadSize() {
    ERect* rect = nullptr;
    Dispatch(effect_, effEditGetRect, 0, 0, &rect);
    if (rect) SetSize({rect->right - rect->left, rect->bottom - rect->top});
}

void CVSTEditorAdapter::SetSize(const Core::C2DSize& size) {
    if (size == size_) return;
    size_ = size;
    sizeChangedEvent_.Notify();
}

} // namespace Vantor::Audio::VSTHost
