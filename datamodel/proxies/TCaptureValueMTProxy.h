#pragma once

#include "datamodel/TCaptureEvents.h"
#include "datamodel/TICaptureObject.h"
#include "datamodel/TICaptureObjectProxy.h"
#include "foundation/Core/IConnect.h"
#include "foundation/Core/values/TStoredValue.h"

#include <memory>

namespace Vantor::System {
class IThreadInvoker;
}

namespace Vantor::DataModel {

template <typename T, typename Info>
class TProxyChannel;

/// Shows a capture object of one thread, the source's, on another, the target's, by posting copies.
/// The source's thread never waits for the target's. It exists for the five kinds of object of
/// ICaptureObjects.h, and not for sources on the audio thread: those take a timer proxy.
///
/// The description is copied once. Without a target invoker no event fires, and GetValue takes over
/// the latest value: for a reader with no thread of its own.
template <typename T, typename Info>
class TConstCaptureValueMTProxy
    : public TCaptureEvents<TIConstCaptureObjectProxy<TIConstCaptureObject<T, Info>>>,
      public virtual Core::IDisconnect {
public:
    /// Waits for the source's thread.
    TConstCaptureValueMTProxy(const TIConstCaptureObject<T, Info>* source,
                              System::IThreadInvoker* targetInvoker,
                              System::IThreadInvoker* sourceInvoker);
    ~TConstCaptureValueMTProxy() override;

    /// Whoever keeps the source disconnects this, on the source's thread, before the source or its
    /// invoker goes. The proxy then keeps its last value.
    std::weak_ptr<Core::IDisconnect> GetSourceSide() const;
    /// Lets go of the source and of the target invoker.
    void Disconnect() override;

    T GetValue() const override;
    const Info& GetInfo() const override { return *info_; }

    void Refresh() override;
    void SetRefreshEnabled(bool isEnabled) override;

protected:
    const std::shared_ptr<TProxyChannel<T, Info>> channel_;
    mutable Core::TStoredValue<T> value_;

private:
    friend class TProxyChannel<T, Info>;

    /// Tells whether that changed anything.
    bool TakePendingValue() const;

    std::unique_ptr<const Info> info_;
    const bool isPolled_;
    bool isRefreshEnabled_ = true;
};

/// Shows what is written to it at once, and posts it to the source, as it does its gestures. A
/// number or text that the source makes something else of comes back.
template <typename T, typename Info>
class TCaptureValueMTProxy
    : public TConstCaptureValueMTProxy<T, Info>,
      public virtual TICaptureObjectProxy<TIConstCaptureObject<T, Info>, TICaptureObject<T, Info>> {
public:
    TCaptureValueMTProxy(TICaptureObject<T, Info>* source, System::IThreadInvoker* targetInvoker,
                         System::IThreadInvoker* sourceInvoker);

    void SetValue(T value) override;
    void BeginCapture() override;
    void EndCapture() override;

private:
    TICaptureObject<T, Info>* source_; // only for the source's thread
};

} // namespace Vantor::DataModel
