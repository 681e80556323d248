#pragma once

#include "foundation/Serialization/CDataBuffer.h"
#include "foundation/Serialization/CHeldValuesStream.h"

#include <functional>
#include <map>
#include <string>

namespace Vantor::Serialization {

/// A set of named values in memory, with their kinds: a value is only read as the kind it was
/// written as. It can itself be written into another document and read back. For state that is
/// captured now and stored later; the undo history has its own, which shares what did not change.
class CMemDataObject : public CHeldValuesStream, public ISerializable {
public:
    bool IsIncremental() const override { return false; }

    bool WriteBool(const char* name, const bool& value) override;
    bool WriteInt(const char* name, const int& value) override;
    bool WriteFloat(const char* name, const float& value) override;
    bool WriteDouble(const char* name, const double& value) override;
    bool WriteString(const char* name, const char* value) override;
    bool WriteData(const char* name, const void* data, int size) override;
    /// True whatever the object's Serialize says: what it wrote is kept.
    bool WriteObject(const char* name, const ISerialize& object) override;

    /// True also when there was none.
    bool RemoveValue(const char* name);
    void Clear() { values_.clear(); }

    bool Serialize(IWriteDataStream& stream) const override;
    /// Replaces all values. Reads what it can; false when anything was missing or broken.
    bool DeSerialize(const IReadDataStream& stream) override;

protected:
    const IConstDataHolder* Find(const char* name) const override;

private:
    // Sorted, so that equal states are written alike.
    std::map<std::string, CDataBuffer, std::less<>> values_;
};

} // namespace Vantor::Serialization
