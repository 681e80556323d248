#pragma once

namespace Vantor::Serialization {

class ISerialize;
class IDeSerialize;

/// Reads a set of named, typed values, any of which may be a nested set. A name is compared byte
/// for byte; a value is read as the kind it was written as.
///
/// A read that finds nothing returns false and leaves its out-arguments as they were, so callers
/// pass their members directly and keep what a document does not tell. One thread at a time.
class IReadDataStream {
public:
    virtual ~IReadDataStream() = default;

    /// True for a set that holds only what differs from a known state: there, a missing value means
    /// "not changed" instead of "wrong".
    virtual bool IsIncremental() const = 0;

    virtual bool ReadBool(const char* name, bool& out) const = 0;
    virtual bool ReadInt(const char* name, int& out) const = 0;
    virtual bool ReadFloat(const char* name, float& out) const = 0;
    virtual bool ReadDouble(const char* name, double& out) const = 0;
    /// Hands out a new[] text, or null for a stored null string. ReadValue in Values.h is the safe
    /// way.
    virtual bool ReadString(const char* name, char*& out) const = 0;
    /// Hands out a new[] block of `char`; the caller frees it as such.
    virtual bool ReadData(const char* name, void*& out, int& size) const = 0;
    /// Calls the object with the nested set and returns its answer. The object must not keep the
    /// set.
    virtual bool ReadObject(const char* name, IDeSerialize& object) const = 0;
};

/// Writes a set of named, typed values. Writing a name replaces what it held, of whatever kind. All
/// values are copied. One thread at a time.
class IWriteDataStream {
public:
    virtual ~IWriteDataStream() = default;

    virtual bool WriteBool(const char* name, const bool& value) = 0;
    virtual bool WriteInt(const char* name, const int& value) = 0;
    virtual bool WriteFloat(const char* name, const float& value) = 0;
    virtual bool WriteDouble(const char* name, const double& value) = 0;
    virtual bool WriteString(const char* name, const char* value) = 0;
    virtual bool WriteData(const char* name, const void* data, int size) = 0;
    /// Calls the object with a new nested set. The object must not keep the set.
    virtual bool WriteObject(const char* name, const ISerialize& object) = 0;
};

class IReadWriteDataStream : public IReadDataStream, public virtual IWriteDataStream {};

} // namespace Vantor::Serialization
