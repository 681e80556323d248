#pragma once

#include "datamodel/TICaptureObjectFactory.h"
#include "datamodel/proxies/TTimerProxy.h"

#include <memory>
#include <type_traits>

namespace Vantor::DataModel {

/// The timer proxy of a text, curve, surface or custom property. Its source is a factory, which
/// hands out copies and always has a value.
template <typename T, typename Info>
class TConstCaptureObjectTimerProxy : public TTimerProxy<TIConstCaptureObject<T, Info>> {
public:
    using Source = TIConstCaptureObjectFactory<T, Info>;

    TConstCaptureObjectTimerProxy(const Source* source, System::ITimerProvider* timers)
        : TTimerProxy<TIConstCaptureObject<T, Info>>(*source, timers), source_(*source),
          value_(source->CreateValue()) {}

    /// Valid until the value changes.
    T GetValue() const override {
        if constexpr (kIsText)
            return Core::OrEmpty(value_.get());
        else
            return *value_;
    }

    const Info& GetInfo() const override { return source_.GetInfo(); }

protected:
    /// Tells whether that changed anything. Only texts are compared.
    bool StoreValue(T value) {
        if constexpr (kIsText) {
            if (Core::StringsEqual(Core::OrEmpty(value), GetValue())) return false;
            value_.reset(Core::StringDuplicate(value));
        } else {
            value_.reset(value.Clone());
        }
        return true;
    }

private:
    static constexpr bool kIsText = std::is_pointer_v<T>;

    void ReadSource() override { value_.reset(source_.CreateValue()); }

    const Source& source_;
    std::unique_ptr<std::conditional_t<kIsText, char[], std::remove_reference_t<T>>> value_;
};

template <typename T, typename Info>
using TCaptureObjectTimerProxy = TWritableTimerProxy<TConstCaptureObjectTimerProxy<T, Info>, T,
                                                     Info, TICaptureObjectFactory<T, Info>>;

} // namespace Vantor::DataModel
