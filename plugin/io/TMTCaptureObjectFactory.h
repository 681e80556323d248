#pragma once

#include "foundation/Core/CAutoLock.h"
#include "foundation/Core/values/TStoredValue.h"
#include "plugin/io/TMTCaptureFactory.h"

#include <atomic>
#include <functional>
#include <type_traits>

namespace Vantor::Audio::Plugin {

/// An output of a filter that is no number. It refers to the filter's own object, which only
/// changes while the lock is held; whoever reads the output gets a copy made under that lock.
template <class T, class Info, class CInfo>
class TMTCaptureObjectFactory : public TMTCaptureFactory<T, Info, CInfo> {
public:
    using Created = typename Core::TIConstValueFactory<T>::Created;

    TMTCaptureObjectFactory(const Info& info, T value, Core::ILock& lock)
        : lock_(lock), value_(value) {
        this->GetInfo() = CInfo(info);
    }

    /// The lock that it shares with all of its kind: while it is held, the filter changes no
    /// output.
    void Lock() const { lock_.Lock(); }
    void Unlock() const { lock_.Unlock(); }

    Created CreateValue() const override {
        const Core::CAutoLock lock(lock_);
        return CloneValue(Get());
    }

    /// Puts a copy in the place of the filter's object.
    void SetValue(T value) override {
        {
            const Core::CAutoLock lock(lock_);
            copy_.Set(value);
            SetValueRef(copy_.Get());
        }
        NotifyIfChanged();
    }

    /// For the thread that publishes the outputs and holds the lock. Tells nobody yet.
    void SetValueRef(T value) {
        value_ = value;
        isChanged_ = true;
    }

    void NotifyIfChanged() {
        if (isChanged_.exchange(false)) this->NotifyValueChanged();
    }

    /// For the owner of the lock, as long as it holds it.
    T Get() const { return value_; }

private:
    using Reference = std::conditional_t<std::is_reference_v<T>,
                                         std::reference_wrapper<std::remove_reference_t<T>>, T>;

    Core::ILock& lock_;
    Reference value_;
    Core::TStoredValue<T> copy_;
    std::atomic<bool> isChanged_ = true;
};

} // namespace Vantor::Audio::Plugin
