#pragma once

#include "foundation/Containers/IIterator.h"
#include "foundation/Containers/IVector.h"

#include <memory>

namespace Vantor::Containers {

/// Named texts, such as the attributes of a skin element. See Attributes.h for reading them as
/// numbers, colours and paths.
class IConstNamedAttributes : public virtual IConstCount {
public:
    using Iterator = IConstValueIterator<const char*>;

    /// Null when there is no such attribute; "" for an empty one.
    virtual const char* GetValue(const char* name) const = 0;
    // Both walk in the same order, which may be any.
    virtual std::unique_ptr<Iterator> NewNameIterator() const = 0;
    virtual std::unique_ptr<Iterator> NewValueIterator() const = 0;
};

class INamedAttributes : public virtual IConstNamedAttributes {
public:
    /// Ignores a null or empty name. May be called during a walk when the attribute exists.
    virtual void SetValue(const char* name, const char* value) = 0;
    virtual void RemoveValue(const char* name) = 0;
    virtual void Clear() = 0;
};

} // namespace Vantor::Containers
