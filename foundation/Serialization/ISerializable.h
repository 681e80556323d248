#pragma once

#include "foundation/Serialization/DataStreams.h"

namespace Vantor::Serialization {

/// Writes itself as named values. An implementation writes everything it owns, each value under its
/// own fixed name, does not stop at a failed write, and returns whether all writes succeeded.
class ISerialize {
public:
    virtual ~ISerialize() = default;
    virtual bool Serialize(IWriteDataStream& stream) const = 0;
};

/// Reads itself back. An implementation reads into its members, so that a missing value keeps them,
/// and returns whether everything was there. One that may be handed an increment of the undo
/// history returns the stream's IsIncremental when something was missing.
class IDeSerialize {
public:
    virtual ~IDeSerialize() = default;
    virtual bool DeSerialize(const IReadDataStream& stream) = 0;
};

class ISerializable : public virtual ISerialize, public virtual IDeSerialize {};

/// An object whose concrete class is stored with it, so that a reader can create it again. See
/// foundation/Runtime/ClassIds.h for the identifiers and their registration.
class ITypeSerializable : public virtual ISerializable {
public:
    virtual const char* GetClassId() const = 0;
};

} // namespace Vantor::Serialization
