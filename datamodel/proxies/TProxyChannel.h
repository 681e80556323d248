#pragma once

#include "datamodel/TCaptureListener.h"
#include "datamodel/proxies/TCaptureValueMTProxy.h"
#include "foundation/Core/CAutoLock.h"
#include "foundation/System/threads/CCriticalSection.h"
#include "foundation/System/threads/Invoke.h"

#include <type_traits>

namespace Vantor::DataModel {

/// What lies between a cross-thread proxy and its source. Posted commands share it, so either side
/// may go at any time: it takes its invoker along, and what was posted to it does nothing.
template <typename T, typename Info>
class TProxyChannel : public Core::IDisconnect,
                      public std::enable_shared_from_this<TProxyChannel<T, Info>> {
public:
    using Proxy = TConstCaptureValueMTProxy<T, Info>;
    using Source = TICaptureObject<T, Info>;
    using Copy = std::unique_ptr<Core::TStoredValue<T>>;

    TProxyChannel(Proxy& proxy, System::IThreadInvoker* targetInvoker,
                  System::IThreadInvoker* sourceInvoker)
        : proxy_(&proxy), targetInvoker_(targetInvoker), sourceInvoker_(sourceInvoker) {}

    // For the source's thread.

    void Connect(const TIConstCaptureObject<T, Info>& source) {
        source_ = &source;
        listener_.ListenTo(source_);
    }

    void Disconnect() override {
        if (!source_) return;
        if (source_->IsCaptured()) OnSourceEndCapture(); // the real end would never be heard
        source_ = nullptr;
        listener_.Leave();
        {
            const Core::CAutoLock lock(lock_);
            sourceInvoker_ = nullptr;
        }
        if (captured_) std::exchange(captured_, nullptr)->EndCapture();
    }

    // For the target's thread.

    /// What was written before still arrives.
    void Close() {
        const Core::CAutoLock lock(lock_);
        if (!std::exchange(proxy_, nullptr)) return;
        targetInvoker_ = nullptr;
        PostToSource([this] { Disconnect(); });
    }

    /// Null when there is none.
    Copy TakePendingValue() {
        const Core::CAutoLock lock(lock_);
        return std::move(pending_);
    }

    void RequestRefresh() {
        const Core::CAutoLock lock(lock_);
        if (!pending_ || std::exchange(isRefreshPosted_, true)) return;
        PostToTarget([this] {
            ForgetPostedRefresh();
            proxy_->Refresh();
        });
    }

    void Write(Source* source, T value) {
        Copy copy = std::make_unique<Core::TStoredValue<T>>(value);
        const Copy overtaken = BeginWrite();
        PostToSource([this, source, copy = std::move(copy)] {
            source->SetValue(copy->Get());
            EndWrite();
            // Objects are not compared: the proxy would take its own value for a change.
            if (source_ && !std::is_reference_v<T>) OnSourceValueChanged();
        });
    }

    void SetCaptured(Source* source, bool isCaptured) {
        PostToSource([this, source, isCaptured] {
            captured_ = isCaptured ? source : nullptr;
            isApplyingGesture_ = true;
            isCaptured ? source->BeginCapture() : source->EndCapture();
            isApplyingGesture_ = false;
        });
    }

private:
    template <typename Function>
    void PostToSource(Function function) {
        const Core::CAutoLock lock(lock_);
        if (!sourceInvoker_) return;
        System::Post(*sourceInvoker_, [self = this->shared_from_this(), run = std::move(function)] {
            if (self->source_) run();
        });
    }

    template <typename Function>
    void PostToTarget(Function function) {
        const Core::CAutoLock lock(lock_);
        if (!targetInvoker_) return;
        System::Post(*targetInvoker_, [self = this->shared_from_this(), run = std::move(function)] {
            if (self->proxy_) run();
        });
    }

    void ForgetPostedRefresh() {
        const Core::CAutoLock lock(lock_);
        isRefreshPosted_ = false;
    }

    /// Returns the pending value, which the write overtakes.
    Copy BeginWrite() {
        const Core::CAutoLock lock(lock_);
        ++writesUnderWay_;
        return std::move(pending_);
    }

    void EndWrite() {
        const Core::CAutoLock lock(lock_);
        --writesUnderWay_;
    }

    // A value that a write is about to replace would make a dragged knob jump back.
    void OnSourceValueChanged() {
        Copy copy = std::make_unique<Core::TStoredValue<T>>(source_->GetValue());
        const Core::CAutoLock lock(lock_);
        if (writesUnderWay_ > 0) return;
        pending_.swap(copy);
        RequestRefresh();
    }

    void OnSourceBeginCapture() {
        if (!isApplyingGesture_) PostToTarget([this] { proxy_->capture_.BeginCapture(); });
    }

    void OnSourceEndCapture() {
        if (!isApplyingGesture_) PostToTarget([this] { proxy_->capture_.EndCapture(); });
    }

    Proxy* proxy_; // of the target's thread

    System::CCriticalSection lock_;
    System::IThreadInvoker* targetInvoker_;
    System::IThreadInvoker* sourceInvoker_;
    Copy pending_;
    bool isRefreshPosted_ = false;
    int writesUnderWay_ = 0;

    // Of the source's thread:
    const TIConstCaptureObject<T, Info>* source_ = nullptr;
    Source* captured_ = nullptr; // the source, while the proxy holds its gesture
    bool isApplyingGesture_ = false;
    TCaptureListener<TProxyChannel> listener_{this, &TProxyChannel::OnSourceValueChanged,
                                              &TProxyChannel::OnSourceBeginCapture,
                                              &TProxyChannel::OnSourceEndCapture};
};

} // namespace Vantor::DataModel
