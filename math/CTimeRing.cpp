/*
 * Keeps increasing times in a ring and finds the two entries around a past moment. Positions count
 * on from the oldest entry to the newest and may be negative; they become slots only through the
 * mask, so they can be compared by age. The average density that Add maintains gives Find a
 * starting point, from which it walks to the right pair.
 */
#include "math/CTimeRing.h"

#include "foundation/Serialization/VectorSerializers.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace Vantor::Math {

void CTimeRing::SetCapacity(unsigned capacity) {
    // Keeps the rounded number of slots within the range of int.
    capacity = std::min(capacity, 1u << 30);
    const bool isPowerOfTwo = capacity >= 2 && std::has_single_bit(capacity);
    // Powers of two from 2 up stay as they are, and 5 becomes 8. The added 1 matters only for a
    // capacity of 1, which becomes 2.
    const int slots = std::bit_ceil(isPowerOfTwo ? capacity : capacity + 1);
    Clear();
    times_.Resize(slots, true);
    std::fill(times_.begin(), times_.end(), 0.0);
    mask_ = slots - 1;
}

void CTimeRing::Clear() {
    times_.Resize(0, true);
    mask_ = 0;
    newest_ = -1;
    count_ = 0;
}

int CTimeRing::Add(double time) {
    if (GetCapacity() == 0 || std::isnan(time)) return -1;
    // Strictly later times keep the divisions here and in Find away from zero.
    if (newest_ != -1 && !(time > TimeAt(newest_))) return -1;

    // From -1 the first entry gets slot 0; after the last slot the mask leads back to 0.
    newest_ = (newest_ + 1) & mask_;
    count_ = std::min(count_ + 1, GetCapacity());
    times_[newest_] = time;
    // Intervals divided by the time they span: entries at 0, 1, 2 and 6 give 3 / 6 = 0.5 points
    // per second.
    if (count_ >= 2) pointsPerSecond_ = (count_ - 1) / (time - TimeAt(newest_ - count_ + 1));
    return newest_;
}

/// Where the entry before the offset would be if all were evenly spaced: between the oldest and the
/// one before the newest.
int CTimeRing::EstimatePosition(double offset) const {
    const double stepsBack = -(offset * pointsPerSecond_ + 0.5);
    const int mostSteps = count_ - 1;
    if (std::isnan(stepsBack)) return newest_ - mostSteps; // a stored density can be anything
    // Clamping before the cast keeps huge values out of int. It needs at least one step as the
    // upper bound, which Find ensures by asking for two entries.
    return newest_ - static_cast<int>(std::clamp<double>(stepsBack, 1, mostSteps));
}

bool CTimeRing::Find(double offset, SPlace& place) const {
    if (count_ < 2) return false;
    const int oldest = newest_ - count_ + 1;
    // The search stops one short of the newest entry so that position + 1 is still an entry.
    const int last = newest_ - 1;
    const double time = offset + TimeAt(newest_);

    int position = EstimatePosition(offset);
    // Forward until the entry is no longer earlier than the time, then back until it is no longer
    // later. The estimate thus affects only the number of steps.
    while (position < last && time > TimeAt(position))
        ++position;
    // The bound is tested first, since below the oldest entry the mask would wrap round to a wrong
    // one.
    while (position >= oldest && time < TimeAt(position))
        --position;
    if (position < oldest) return false;

    const double before = TimeAt(position);
    // For times 0, 1 and 4 and offset -1.5 the time is 2.5, which lies (2.5 - 1) / 3 = 0.5 of the
    // way from the second entry to the third.
    place = {position & mask_, (position + 1) & mask_,
             (time - before) / (TimeAt(position + 1) - before)};
    return true;
}

bool CTimeRing::Serialize(Serialization::IWriteDataStream& stream) const {
    bool isWritten = stream.WriteObject("times", Serialization::TVectorSerializer(times_, "time"));
    isWritten &= stream.WriteInt("currentIndex", newest_);
    isWritten &= stream.WriteInt("mask", mask_);
    isWritten &= stream.WriteInt("pointsCount", count_);
    isWritten &= stream.WriteDouble("duration", duration_);
    isWritten &= stream.WriteDouble("pointsPerSecond", pointsPerSecond_);
    return isWritten;
}

bool CTimeRing::DeSerialize(const Serialization::IReadDataStream& stream) {
    if (!stream.IsIncremental()) {
        // Fields that a full stream lacks end up as zero instead of keeping their earlier values.
        newest_ = mask_ = count_ = 0;
        duration_ = pointsPerSecond_ = 0;
    }

    Serialization::TDynamicVectorDeSerializer<decltype(times_)> times(times_, "time");
    bool isRead = stream.ReadObject("times", times);
    isRead &= stream.ReadInt("currentIndex", newest_);
    isRead &= stream.ReadInt("mask", mask_);
    isRead &= stream.ReadInt("pointsCount", count_);
    isRead &= stream.ReadDouble("duration", duration_);
    isRead &= stream.ReadDouble("pointsPerSecond", pointsPerSecond_);
    return isRead;
}

bool CTimeRing::IsValid(int slots) const {
    const unsigned capacity = GetCapacity();
    // With these bounds every masked position lies within the owner's slots. A newest index of -1
    // is accepted only while there are no entries.
    return slots == GetCapacity() && capacity >= 2 && std::has_single_bit(capacity) &&
           mask_ == slots - 1 && count_ >= 0 && count_ <= slots && newest_ <= mask_ &&
           newest_ >= (count_ == 0 ? -1 : 0);
}

} // namespace Vantor::Math
