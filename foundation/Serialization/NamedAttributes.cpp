#include "foundation/Serialization/NamedAttributes.h"

#include "foundation/Serialization/NamedValues.h"
#include "foundation/Serialization/VectorSerializers.h"

#include <list>

namespace Vantor::Serialization {
namespace {

using Pair = TSerializableNamedValue<Core::CCharString>;

std::list<Pair> GetSortedPairs(const Containers::IConstNamedAttributes& attributes) {
    std::list<Pair> pairs;
    const auto names = attributes.NewNameIterator();
    const auto values = attributes.NewValueIterator();
    values->First();
    for (names->First(); !names->IsEnd() && !values->IsEnd(); names->Next(), values->Next())
        pairs.emplace_back(names->GetValue(), values->GetValue());
    pairs.sort(
        [](const Pair& a, const Pair& b) { return std::strcmp(a.GetName(), b.GetName()) < 0; });
    return pairs;
}

} // namespace

bool CNamedAttributesSerializer::Serialize(IWriteDataStream& stream) const {
    const std::list<Pair> pairs = GetSortedPairs(attributes_);
    return stream.WriteObject("namedValues", TStdContainerSerializer(pairs, "item"));
}

bool CNamedAttributesDeSerializer::DeSerialize(const IReadDataStream& stream) {
    std::list<Pair> pairs;
    if (stream.IsIncremental()) pairs = GetSortedPairs(attributes_);
    TStdContainerDeSerializer reader(pairs, "item");
    const bool isRead = stream.ReadObject("namedValues", reader) || stream.IsIncremental();
    attributes_.Clear();
    if (!isRead) return false;
    for (const Pair& pair : pairs)
        attributes_.SetValue(pair.GetName(), pair.GetValue());
    return true;
}

} // namespace Vantor::Serialization
