#include "foundation/Serialization/TypedObjects.h"

#include "foundation/Serialization/xml/Base64.h"

namespace Vantor::Serialization {
namespace {

/// Differs from class to class, so that in an increment the values of one class are never taken for
/// those of another.
std::string MakeContentKey(const char* classId) {
    return Base64Encode(std::string("content") + classId);
}

} // namespace

bool CTypeSerializer::Serialize(IWriteDataStream& stream) const {
    if (!stream.WriteBool("isNull", !object_)) return false;
    const char* classId = object_ ? object_->GetClassId() : nullptr;
    if (!classId) return true;
    return stream.WriteString("type", classId) &&
           stream.WriteObject(MakeContentKey(classId).c_str(), *object_);
}

bool ReadTypedContent(const IReadDataStream& stream, ITypeSerializable& object) {
    const char* classId = object.GetClassId();
    if (classId && stream.ReadObject(MakeContentKey(classId).c_str(), object)) return true;
    return stream.ReadObject("content", object);
}

bool CTypeDeSerializerTester::DeSerialize(const IReadDataStream& stream) {
    bool isNull = false;
    Core::CCharString type;
    stream.ReadBool("isNull", isNull);
    needsObject_ = stream.IsIncremental() && !isNull && !ReadValue(stream, "type", type);
    return true;
}

} // namespace Vantor::Serialization
