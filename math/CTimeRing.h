#pragma once

#include "foundation/Core/TDynamicVector.h"
#include "foundation/Serialization/ISerializable.h"

namespace Vantor::Math {

/// The times of a bounded history: a ring of slots, a power of two of them, in which a new entry
/// takes the place of the oldest. The owner keeps what happened at these times in slots of its own.
///
/// Offsets are relative to the newest entry: 0 is the newest, negative ones lie in the past.
class CTimeRing {
public:
    /// Two slots next to each other in time and how far between them an offset lies, from 0 to 1.
    struct SPlace {
        int before;
        int after;
        double weight;
    };

    /// Forgets all entries. There are at least as many slots as asked for.
    void SetCapacity(unsigned capacity);
    /// Leaves neither entries nor slots.
    void Clear();
    int GetCapacity() const { return times_.GetSize(); }

    int GetCount() const { return count_; }
    int GetNewest() const { return newest_; }

    /// The slot of the new entry, or -1 when there are no slots or the time is not later than the
    /// newest one.
    int Add(double time);

    /// False when the entries do not reach back to the offset, which is negative.
    bool Find(double offset, SPlace& place) const;

    void SetDuration(double seconds) { duration_ = seconds; }

    bool Serialize(Serialization::IWriteDataStream& stream) const;
    /// Returns whether everything was there. What was read may contradict itself: see IsValid.
    bool DeSerialize(const Serialization::IReadDataStream& stream);
    /// Whether the ring is one that SetCapacity and Add can have made, for an owner with as many
    /// slots.
    bool IsValid(int slots) const;

    /// Calls visit(slot) for every entry.
    template <class Visit>
    void ForEach(Visit visit) const {
        for (int i = 0; i < count_; ++i)
            visit((newest_ - i) & mask_);
    }

private:
    int EstimatePosition(double offset) const;
    double TimeAt(int position) const { return times_[position & mask_]; }

    Core::TDynamicVector<double> times_;
    int newest_ = -1;
    int mask_ = 0;
    int count_ = 0;
    double duration_ = 0;
    double pointsPerSecond_ = 0;
};

} // namespace Vantor::Math
