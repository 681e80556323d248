#include "foundation/Serialization/CDataBuffer.h"

#include "foundation/Runtime/RegisterObjects.h"
#include "foundation/Serialization/CMemDataObject.h"

namespace Vantor::Serialization {

static const Runtime::TRegisterObjects<CDataBuffer, CDataBuffer> kRegistered;

CDataBuffer::CDataBuffer() = default;
CDataBuffer::~CDataBuffer() = default;
CDataBuffer::CDataBuffer(CDataBuffer&& other) noexcept = default;

bool CDataBuffer::Set(EDataKind kind, const void* data, int size) {
    object_.reset();
    return CPlainDataHolder::Set(kind, data, size);
}

bool CDataBuffer::GetObject(IDeSerialize& object) const {
    return object_ && object.DeSerialize(*object_);
}

bool CDataBuffer::SetObject(const ISerialize& object) {
    auto nested = std::make_unique<CMemDataObject>();
    object.Serialize(*nested);
    Set(EDataKind::Object, nullptr, 0);
    object_ = std::move(nested);
    return true;
}

bool CDataBuffer::Serialize(IWriteDataStream& stream) const {
    const bool hasType = stream.WriteInt("type", static_cast<int>(kind_));
    if (kind_ != EDataKind::Object)
        return stream.WriteData("value", bytes_.data(), static_cast<int>(bytes_.size())) && hasType;
    if (object_) stream.WriteObject("value", *object_);
    return hasType;
}

bool CDataBuffer::DeSerialize(const IReadDataStream& stream) {
    Set(kind_, nullptr, 0);
    int type;
    if (!stream.ReadInt("type", type)) return false;
    if (type < static_cast<int>(EDataKind::Empty) || type > static_cast<int>(EDataKind::Data))
        return false;
    kind_ = static_cast<EDataKind>(type);
    if (kind_ == EDataKind::Object) return ReadNested(stream);

    void* data = nullptr;
    int size = 0;
    if (!stream.ReadData("value", data, size)) return false;
    const std::unique_ptr<char[]> owned(static_cast<char*>(data));
    bytes_.assign(owned ? owned.get() : "", size);
    return true;
}

bool CDataBuffer::ReadNested(const IReadDataStream& stream) {
    auto nested = std::make_unique<CMemDataObject>();
    const bool read = stream.ReadObject("value", *nested);
    if (read || stream.IsIncremental()) object_ = std::move(nested);
    return read;
}

} // namespace Vantor::Serialization
