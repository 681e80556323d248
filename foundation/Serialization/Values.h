#pragma once

#include "foundation/Core/CCharString.h"
#include "foundation/Serialization/ISerializable.h"

namespace Vantor::Serialization {

// One name for reading, and one for writing, a value of any type: for templates, and for texts,
// whose buffers these functions take care of. An out-argument keeps its value when there is none to
// read.

inline bool ReadValue(const IReadDataStream& stream, const char* name, bool& out) {
    return stream.ReadBool(name, out);
}
inline bool ReadValue(const IReadDataStream& stream, const char* name, int& out) {
    return stream.ReadInt(name, out);
}
inline bool ReadValue(const IReadDataStream& stream, const char* name, float& out) {
    return stream.ReadFloat(name, out);
}
inline bool ReadValue(const IReadDataStream& stream, const char* name, double& out) {
    return stream.ReadDouble(name, out);
}
inline bool ReadValue(const IReadDataStream& stream, const char* name, IDeSerialize& object) {
    return stream.ReadObject(name, object);
}
/// A stored null string counts as missing.
bool ReadValue(const IReadDataStream& stream, const char* name, Core::CCharString& out);

inline bool WriteValue(IWriteDataStream& stream, const char* name, const bool& value) {
    return stream.WriteBool(name, value);
}
inline bool WriteValue(IWriteDataStream& stream, const char* name, const int& value) {
    return stream.WriteInt(name, value);
}
inline bool WriteValue(IWriteDataStream& stream, const char* name, const float& value) {
    return stream.WriteFloat(name, value);
}
inline bool WriteValue(IWriteDataStream& stream, const char* name, const double& value) {
    return stream.WriteDouble(name, value);
}
inline bool WriteValue(IWriteDataStream& stream, const char* name, const char* value) {
    return stream.WriteString(name, value);
}
inline bool WriteValue(IWriteDataStream& stream, const char* name, const Core::CCharString& value) {
    return stream.WriteString(name, value);
}
inline bool WriteValue(IWriteDataStream& stream, const char* name, const ISerialize& object) {
    return stream.WriteObject(name, object);
}

// The names that a list is stored under: its length as "itemCount", its elements as "item0",
// "item1"...
Core::CCharString CountKey(const char* prefix);
Core::CCharString IndexedKey(const char* prefix, int index);

} // namespace Vantor::Serialization
