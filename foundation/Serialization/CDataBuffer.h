#pragma once

#include "foundation/Serialization/CPlainDataHolder.h"
#include "foundation/Serialization/ISerializable.h"

#include <memory>

namespace Vantor::Serialization {

class CMemDataObject;

/// One value of a memory data object, with its kind, and the record ("type", "value") it is stored
/// as when that object is written into another document. Owned by the data object.
class CDataBuffer : public CPlainDataHolder, public ISerializable {
public:
    static constexpr const char* kClassId = "{E39EF26D-BED5-40a7-8E3F-F563B4FC5CCE}";
    static constexpr const char* kInterfaceId = kClassId;

    CDataBuffer();
    ~CDataBuffer() override;
    CDataBuffer(CDataBuffer&& other) noexcept;

    const char* GetClassId() const { return kClassId; }

    bool GetObject(IDeSerialize& object) const override;
    /// True whatever the object's Serialize says: what it wrote is kept.
    bool SetObject(const ISerialize& object) override;

    bool Serialize(IWriteDataStream& stream) const override;
    bool DeSerialize(const IReadDataStream& stream) override;

protected:
    bool Set(EDataKind kind, const void* data, int size) override;

private:
    bool ReadNested(const IReadDataStream& stream);

    std::unique_ptr<CMemDataObject> object_;
};

} // namespace Vantor::Serialization
