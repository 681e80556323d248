/*
 * Records plain numbers over time and interpolates linearly between them. The ring assigns a slot
 * to each time, and the number goes to the same slot of values_, so the two arrays must keep equal
 * lengths. Reading fills both separately and then checks that they fit.
 */
#include "math/CSweptValues.h"

#include "foundation/Serialization/VectorSerializers.h"

#include <algorithm>

namespace Vantor::Math {

void CSweptValues::SetCapacity(unsigned capacity) {
    ring_.SetCapacity(capacity);
    // Takes the ring's capacity, not the one asked for, because the ring rounds up: 5 becomes 8.
    values_.Resize(ring_.GetCapacity(), true);
    std::fill(values_.begin(), values_.end(), 0.0);
}

bool CSweptValues::AddPoint(double time, double value) {
    const int slot = ring_.Add(time);
    if (slot == -1) return false;
    values_[slot] = value;
    return true;
}

double CSweptValues::Evaluate(double offset) const {
    if (ring_.GetCount() == 0) return defaultValue_;
    if (offset >= 0) return values_[ring_.GetNewest()];
    CTimeRing::SPlace place;
    if (!ring_.Find(offset, place)) return defaultValue_;
    const double before = values_[place.before];
    // For times 0, 1 and 3 with values 0, 10 and 20, offset -0.5 means time 2.5, so the weight is
    // 0.75 and the result 17.5.
    return before + place.weight * (values_[place.after] - before);
}

bool CSweptValues::Serialize(Serialization::IWriteDataStream& stream) const {
    bool isWritten = stream.WriteInt("version", 1);
    isWritten &= stream.WriteObject("values", Serialization::TVectorSerializer(values_, "value"));
    isWritten &= ring_.Serialize(stream);
    isWritten &= stream.WriteDouble("defaultValue", defaultValue_);
    return isWritten;
}

bool CSweptValues::DeSerialize(const Serialization::IReadDataStream& stream) {
    // A full stream must not inherit the earlier default if it brings none; an increment may.
    if (!stream.IsIncremental()) defaultValue_ = 0;

    int version = 0;
    bool isRead = stream.ReadInt("version", version);
    Serialization::TDynamicVectorDeSerializer<decltype(values_)> values(values_, "value");
    isRead &= stream.ReadObject("values", values);
    isRead &= ring_.DeSerialize(stream);
    isRead &= stream.ReadDouble("defaultValue", defaultValue_);
    // Parts that don't fit together are all thrown away, the default value too, since their slots
    // could lie outside the array.
    if (ring_.IsValid(values_.GetSize())) return isRead || stream.IsIncremental();

    *this = CSweptValues();
    return stream.IsIncremental();
}

} // namespace Vantor::Math
