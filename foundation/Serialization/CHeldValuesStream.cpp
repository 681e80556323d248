#include "foundation/Serialization/CHeldValuesStream.h"

namespace Vantor::Serialization {

bool CHeldValuesStream::ReadBool(const char* name, bool& out) const {
    const auto* holder = Find(name);
    return holder && holder->GetBool(out);
}

bool CHeldValuesStream::ReadInt(const char* name, int& out) const {
    const auto* holder = Find(name);
    return holder && holder->GetInt(out);
}

bool CHeldValuesStream::ReadFloat(const char* name, float& out) const {
    const auto* holder = Find(name);
    return holder && holder->GetFloat(out);
}

bool CHeldValuesStream::ReadDouble(const char* name, double& out) const {
    const auto* holder = Find(name);
    return holder && holder->GetDouble(out);
}

bool CHeldValuesStream::ReadString(const char* name, char*& out) const {
    const auto* holder = Find(name);
    return holder && holder->GetString(out);
}

bool CHeldValuesStream::ReadData(const char* name, void*& out, int& size) const {
    const auto* holder = Find(name);
    return holder && holder->GetData(out, size);
}

bool CHeldValuesStream::ReadObject(const char* name, IDeSerialize& object) const {
    const auto* holder = Find(name);
    return holder && holder->GetObject(object);
}

} // namespace Vantor::Serialization
