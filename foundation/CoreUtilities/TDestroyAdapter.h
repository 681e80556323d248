#pragma once

#include "foundation/Core/TOwnership.h"

#include <memory>

namespace Vantor::CoreUtilities {

/// Owns an object of any type, so that objects of unrelated types can have one owner.
template <class T>
class TDestroyAdapter : public virtual Core::IDestroy {
public:
    explicit TDestroyAdapter(T* object) : object_(object) {}

private:
    const std::unique_ptr<T> object_;
};

} // namespace Vantor::CoreUtilities
