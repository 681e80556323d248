/*
 * Records whole curves over time and blends two neighbours in time when asked for a moment between
 * them. The ring picks a slot for each time and the list holds the curve under the same slot
 * number, so both must have the same size. Reading ends with a check of that agreement, because
 * evaluation relies on it.
 */
#include "math/CSweptCurvesFunction.h"

#include "foundation/Serialization/TypedObjects.h"
#include "math/Constants.h"

namespace Vantor::Math {

CSweptCurvesFunction::CSweptCurvesFunction()
    : curves_("value", 0, true), default_(new CConstantFunction) {}

CSweptCurvesFunction::CSweptCurvesFunction(const CSweptCurvesFunction& other)
    : ring_(other.ring_), curves_(other.curves_), default_(other.default_->Clone()) {}

void CSweptCurvesFunction::SetCapacity(unsigned capacity) {
    // All old curves are deleted first, so SetCount then creates nothing but null places, one for
    // each slot of the ring.
    Clear();
    ring_.SetCapacity(capacity);
    curves_.SetCount(ring_.GetCapacity());
}

void CSweptCurvesFunction::Clear() {
    ring_.Clear();
    curves_.SetCount(0);
}

bool CSweptCurvesFunction::AddCurve(double time, const IFunction& curve) {
    // The ring decides first; a refused time leaves before anything is cloned. Otherwise Set
    // deletes the curve that held the slot.
    const int slot = ring_.Add(time);
    if (slot == -1) return false;
    curves_.Set(slot, curve.Clone());
    return true;
}

double CSweptCurvesFunction::Evaluate(double offset, double x) const {
    if (ring_.GetCount() == 0) return default_->Evaluate(x);
    if (offset >= 0) return curves_[ring_.GetNewest()]->Evaluate(x);
    CTimeRing::SPlace place;
    // With a single recorded curve there is no pair to blend, so every negative offset gets the
    // default function.
    if (!ring_.Find(offset, place)) return default_->Evaluate(x);
    const double after = curves_[place.after]->Evaluate(x);
    const double before = curves_[place.before]->Evaluate(x);
    // Linear blend: with 2 before, 6 after and a weight of 0.25 the result is 2 + 0.25 * 4 = 3.
    return before + place.weight * (after - before);
}

bool CSweptCurvesFunction::Serialize(Serialization::IWriteDataStream& stream) const {
    bool isWritten = stream.WriteInt("version", 1);
    isWritten &= stream.WriteObject("values", curves_);
    isWritten &= ring_.Serialize(stream);
    isWritten &= stream.WriteObject("defaultValue", Serialization::CTypeSerializer(default_.get()));
    return isWritten;
}

bool CSweptCurvesFunction::DeSerialize(const Serialization::IReadDataStream& stream) {
    bool isRead = stream.ReadObject("values", curves_);
    isRead &= ring_.DeSerialize(stream);
    isRead &= ReadDefault(stream);
    // Consistent data is kept even if a full stream lacked something, though the result is then
    // false. Contradictory data resets everything below, the default function included.
    if (IsValid()) return isRead || stream.IsIncremental();

    ring_ = CTimeRing();
    curves_.SetCount(0);
    default_ = std::make_unique<CConstantFunction>();
    return stream.IsIncremental();
}

bool CSweptCurvesFunction::ReadDefault(const Serialization::IReadDataStream& stream) {
    IFunction* function = default_.get();
    Serialization::TRuntimeDeSerializer<IFunction> reader(function);
    const bool isRead = stream.ReadObject("defaultValue", reader) && function;
    // Only a full stream falls back to a constant; an increment without the function keeps the
    // present one. Either way default_ does not become null.
    if (!isRead && !stream.IsIncremental()) function = new CConstantFunction;
    if (function && function != default_.get()) default_.reset(function);
    return isRead;
}

bool CSweptCurvesFunction::IsValid() const {
    // The ring comes first, since ForEach yields usable slot numbers only for a valid one. Places
    // that hold no entry yet may be null.
    if (!ring_.IsValid(curves_.GetCount())) return false;
    bool hasAllCurves = true;
    ring_.ForEach([&](int slot) { hasAllCurves &= curves_[slot] != nullptr; });
    return hasAllCurves;
}

} // namespace Vantor::Math
