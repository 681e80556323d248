#pragma once

#include "foundation/Serialization/CPlainDataHolder.h"
#include "foundation/Serialization/ISerializable.h"

#include <memory>

namespace Vantor::Serialization {

class CIncrementalMemDataObject;

/// One value of an undo snapshot. Snapshots share it, so it never changes once it is in one.
class CIncrementalDataBuffer : public CPlainDataHolder {
public:
    CIncrementalDataBuffer();
    explicit CIncrementalDataBuffer(std::unique_ptr<CIncrementalMemDataObject> object);
    ~CIncrementalDataBuffer() override;

    bool GetObject(IDeSerialize& object) const override;
    bool SetObject(const ISerialize& object) override { return SetObject(object, nullptr); }
    /// Shares what the object writes as it did into the previous buffer.
    bool SetObject(const ISerialize& object, const CIncrementalDataBuffer* previous);

    using CPlainDataHolder::Equals;
    /// Whether both hold the same bytes; nested objects are only equal to themselves.
    bool Equals(const CIncrementalDataBuffer& other) const;

    const CIncrementalMemDataObject* GetNestedObject() const { return object_.get(); }

protected:
    bool Set(EDataKind kind, const void* data, int size) override;

private:
    std::unique_ptr<CIncrementalMemDataObject> object_;
};

} // namespace Vantor::Serialization
