/*
 * Holds one snapshot value, either as plain bytes or as a nested set of values. Set drops the
 * nested set whenever plain data arrives, so the two never stay side by side.
 */
#include "foundation/Serialization/history/CIncrementalDataBuffer.h"

#include "foundation/Serialization/history/CIncrementalMemDataObject.h"

namespace Vantor::Serialization {

CIncrementalDataBuffer::CIncrementalDataBuffer() = default;
CIncrementalDataBuffer::~CIncrementalDataBuffer() = default;

CIncrementalDataBuffer::CIncrementalDataBuffer(std::unique_ptr<CIncrementalMemDataObject> object)
    : object_(std::move(object)) {
    kind_ = EDataKind::Object;
}

bool CIncrementalDataBuffer::GetObject(IDeSerialize& object) const {
    return object_ && object.DeSerialize(*object_);
}

bool CIncrementalDataBuffer::SetObject(const ISerialize& object,
                                       const CIncrementalDataBuffer* previous) {
    auto nested =
        std::make_unique<CIncrementalMemDataObject>(previous ? previous->object_.get() : nullptr);
    const bool isWritten = object.Serialize(*nested);
    nested->ShareUnchanged();
    // The previous set belongs to another buffer, which may go first. The link is cut only after
    // ShareUnchanged, which still reads through it.
    nested->ForgetPrevious();
    // Must come before the assignment, because Set resets object_.
    Set(EDataKind::Object, nullptr, 0);
    object_ = std::move(nested);
    return isWritten;
}

bool CIncrementalDataBuffer::Equals(const CIncrementalDataBuffer& other) const {
    // Snapshots share unchanged buffers, so the address alone settles equality for an unchanged
    // nested object.
    return this == &other ||
           (!object_ && !other.object_ && kind_ == other.kind_ && bytes_ == other.bytes_);
}

bool CIncrementalDataBuffer::Set(EDataKind kind, const void* data, int size) {
    object_.reset();
    return CPlainDataHolder::Set(kind, data, size);
}

} // namespace Vantor::Serialization
