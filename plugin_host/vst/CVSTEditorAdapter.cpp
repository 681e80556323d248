#include "plugin_host/vst/CVSTEditorAdapter.h"

#include "plugin_host/vst/Dispatch.h"

#include <utility>

namespace Vantor::Audio::VSTHost {

/// How many idle calls without a change end a gesture; 0.4 s, as often as a window makes them.
constexpr int kGesturePause = 8;

bool CVSTEditorAdapter::Open(void* parentView) {
    if (parent_) Close();
    thread_ = std::this_thread::get_id();
    TakeAskedSize();
    ReadSize();
    parent_ = std::make_unique<AEffEditorParent>(parentView);
    Dispatch(effect_, effEditOpen, 0, 0, parent_->get());
    ReadSize(); // some know it only now
    return true;
}

void CVSTEditorAdapter::Close() {
    const bool wasOpen = parent_ != nullptr;
    if (const auto parent = std::move(parent_)) Dispatch(effect_, effEditClose);
    EndGestures();
    thread_ = std::thread::id();
    SetSize({});
    if (wasOpen) closedEvent_.Notify();
}

void CVSTEditorAdapter::Idle() {
    isIdling_ = !std::exchange(isStateNew_, false);
    Dispatch(effect_, effIdle);
    Dispatch(effect_, effEditIdle);
    isIdling_ = false;
    if (++idlesSinceEdit_ > kGesturePause) EndGestures();
    TakeAskedSize();
    if (pollsSize_) ReadSize();
}

void CVSTEditorAdapter::OnAutomated(DataModel::Objects::ICaptureParam& param) {
    if (thread_ != std::this_thread::get_id() || !isIdling_) return;
    idlesSinceEdit_ = 0;
    if (param.IsCaptured()) return;
    edited_.push_back(&param);
    param.BeginCapture();
}

void CVSTEditorAdapter::OnEditEnded() {
    if (thread_ == std::this_thread::get_id()) EndGestures();
}

void CVSTEditorAdapter::EndGestures() {
    for (DataModel::Objects::ICaptureParam* param : std::exchange(edited_, {}))
        param->EndCapture();
}

void CVSTEditorAdapter::OnPluginSizeWindow(const Core::C2DSize& size) {
    askedSize_ = {size.GetWidth(), size.GetHeight()};
    if (thread_ == std::this_thread::get_id()) TakeAskedSize();
}

void CVSTEditorAdapter::TakeAskedSize() {
    const auto [width, height] = askedSize_.exchange({});
    if (width >= 0 && height >= 0) SetSize({width, height});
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
