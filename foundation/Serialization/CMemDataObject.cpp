#include "foundation/Serialization/CMemDataObject.h"

#include "foundation/Serialization/Values.h"

namespace Vantor::Serialization {

const IConstDataHolder* CMemDataObject::Find(const char* name) const {
    const auto found = values_.find(name);
    return found == values_.end() ? nullptr : &found->second;
}

bool CMemDataObject::WriteBool(const char* name, const bool& value) {
    return values_[name].SetBool(value);
}

bool CMemDataObject::WriteInt(const char* name, const int& value) {
    return values_[name].SetInt(value);
}

bool CMemDataObject::WriteFloat(const char* name, const float& value) {
    return values_[name].SetFloat(value);
}

bool CMemDataObject::WriteDouble(const char* name, const double& value) {
    return values_[name].SetDouble(value);
}

bool CMemDataObject::WriteString(const char* name, const char* value) {
    return values_[name].SetString(value);
}

bool CMemDataObject::WriteData(const char* name, const void* data, int size) {
    return values_[name].SetData(data, size);
}

bool CMemDataObject::WriteObject(const char* name, const ISerialize& object) {
    return values_[name].SetObject(object);
}

bool CMemDataObject::RemoveValue(const char* name) {
    const auto found = values_.find(name);
    if (found != values_.end()) values_.erase(found);
    return true;
}

bool CMemDataObject::Serialize(IWriteDataStream& stream) const {
    bool ok = stream.WriteInt("ItemsCount", static_cast<int>(values_.size()));
    int index = 0;
    for (const auto& [name, buffer] : values_) {
        ok &= stream.WriteString(IndexedKey("ItemName", index), name.c_str());
        ok &= stream.WriteObject(IndexedKey("Item", index), buffer);
        ++index;
    }
    return ok;
}

bool CMemDataObject::DeSerialize(const IReadDataStream& stream) {
    Clear();
    int count = 0;
    bool ok = stream.ReadInt("ItemsCount", count) && count >= 0;
    for (int index = 0; index < count; ++index) {
        Core::CCharString name;
        CDataBuffer buffer;
        const bool hasName = ReadValue(stream, IndexedKey("ItemName", index), name);
        const bool hasItem = stream.ReadObject(IndexedKey("Item", index), buffer);
        // A broken item costs only itself. A missing one shows that the count is wrong.
        if (!hasName && !hasItem) return false;
        ok &= hasName && hasItem;
        if (hasName && hasItem) values_.try_emplace(name.GetString(), std::move(buffer));
    }
    return ok;
}

} // namespace Vantor::Serialization
