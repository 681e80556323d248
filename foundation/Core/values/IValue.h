#pragma once

#include "foundation/Core/events/IEventProvider.h"
#include "foundation/Runtime/ClassIds.h"

namespace Vantor::Core {

/// Events are reached through read-only objects too: whoever may read a value may listen to it.
class IValueChangedEventProvider {
public:
    virtual IEventProvider& GetValueChangedEvent() const = 0;
    virtual ~IValueChangedEventProvider() = default;
};

template <class T>
class TIConstValue : public virtual IValueChangedEventProvider {
public:
    virtual T GetValue() const = 0;
};

template <class T>
class TIValue : public virtual TIConstValue<T> {
public:
    virtual void SetValue(T value) = 0;
};

} // namespace Vantor::Core

template <>
inline constexpr const char*
    Vantor::Runtime::kInterfaceIdOf<Vantor::Core::IValueChangedEventProvider> =
        "{DC3A7CEB-F679-4717-9E05-43AA308C0208}";
