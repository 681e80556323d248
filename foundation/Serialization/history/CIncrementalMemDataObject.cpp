/*
 * Records the values an object writes, one slot per name, and compares each with the previous
 * snapshot on the way in. An equal value shares the earlier buffer, and isUnchanged_ falls as soon
 * as one differs, also within a nested object. MakeIncrement later walks two neighbouring
 * snapshots and gathers only what differs. The previous snapshot must stay alive until writing and
 * sharing are done or the link is forgotten.
 */
#include "foundation/Serialization/history/CIncrementalMemDataObject.h"

namespace Vantor::Serialization {

CIncrementalMemDataObject::CIncrementalMemDataObject(const CIncrementalMemDataObject* previous)
    : previous_(previous), values_(previous ? &previous->values_ : nullptr),
      isUnchanged_(previous) {}

const IConstDataHolder* CIncrementalMemDataObject::Find(const char* name) const {
    return values_.Get(values_.FindSlot(name)).get();
}

const CSharedValues::Value& CIncrementalMemDataObject::GetPrevious(int slot) const {
    // Static, since the function returns a reference that has to outlive the call.
    static const Value none;
    return previous_ ? previous_->values_.Get(slot) : none;
}

/// The slot that a value is written to, emptied. Objects write their values in the same order every
/// time, so each is expected behind the last one.
int CIncrementalMemDataObject::Renew(const char* name) {
    const int slot = values_.FindOrAddSlot(name, nextSlot_);
    nextSlot_ = slot + 1;
    // Emptied first, so that a failed write leaves no older value under the name.
    if (values_.Get(slot)) values_.Set(slot, nullptr);
    return slot;
}

// The setter alone determines Values; type_identity_t keeps the arguments out of the deduction, so
// they convert to what the setter takes.
template <class... Values>
bool CIncrementalMemDataObject::Write(const char* name, bool (CPlainDataHolder::*set)(Values...),
                                      std::type_identity_t<Values>... values) {
    const int slot = Renew(name);
    const Value& previous = GetPrevious(slot);
    if (previous && previous->Equals(values...)) {
        values_.Set(slot, previous);
        return true;
    }
    isUnchanged_ = false;
    auto buffer = std::make_shared<CIncrementalDataBuffer>();
    if (!(buffer.get()->*set)(values...)) return false;
    values_.Set(slot, std::move(buffer));
    return true;
}

bool CIncrementalMemDataObject::WriteBool(const char* name, const bool& value) {
    return Write(name, &CPlainDataHolder::SetBool, value);
}

bool CIncrementalMemDataObject::WriteInt(const char* name, const int& value) {
    return Write(name, &CPlainDataHolder::SetInt, value);
}

bool CIncrementalMemDataObject::WriteFloat(const char* name, const float& value) {
    return Write(name, &CPlainDataHolder::SetFloat, value);
}

bool CIncrementalMemDataObject::WriteDouble(const char* name, const double& value) {
    return Write(name, &CPlainDataHolder::SetDouble, value);
}

bool CIncrementalMemDataObject::WriteString(const char* name, const char* value) {
    return Write(name, &CPlainDataHolder::SetString, value);
}

bool CIncrementalMemDataObject::WriteData(const char* name, const void* data, int size) {
    return Write(name, &CPlainDataHolder::SetData, data, size);
}

bool CIncrementalMemDataObject::WriteObject(const char* name, const ISerialize& object) {
    const int slot = Renew(name);
    const Value& previous = GetPrevious(slot);
    auto buffer = std::make_shared<CIncrementalDataBuffer>();
    const bool isWritten = buffer->SetObject(object, previous.get());
    // Read after SetObject has cut the link to the previous set, so ForgetPrevious must leave this
    // flag alone.
    const bool isUnchanged = buffer->GetNestedObject()->IsUnchanged();
    isUnchanged_ &= isUnchanged;
    // A nested set counts as unchanged only if it had a previous one, so previous is not null when
    // it is chosen. Reusing its buffer lets a later comparison succeed by address.
    if (isWritten) values_.Set(slot, isUnchanged ? previous : std::move(buffer));
    return isWritten;
}

bool CIncrementalMemDataObject::RemoveValue(const char* name) {
    const int slot = values_.FindSlot(name);
    if (values_.Get(slot)) values_.Set(slot, nullptr);
    return true;
}

void CIncrementalMemDataObject::Clear() {
    values_.Clear();
    nextSlot_ = 0;
    // As in the constructor: without a previous snapshot the set counts as changed from the start,
    // even if nothing is written.
    isUnchanged_ = previous_;
}

void CIncrementalMemDataObject::ShareUnchanged() {
    if (previous_) values_.SharePages(previous_->values_);
}

// Slots can exist without a value, so their number alone does not tell.
bool CIncrementalMemDataObject::IsEmpty() const {
    for (int slot = 0; slot < values_.GetSlotCount(); ++slot)
        if (values_.Get(slot)) return false;
    return true;
}

bool CIncrementalMemDataObject::MakeIncrement(const CIncrementalMemDataObject& from,
                                              const CIncrementalMemDataObject& to,
                                              CIncrementalMemDataObject& out) {
    // Either order is fine: redoing goes from the previous snapshot to its successor, undoing the
    // other way.
    if (to.previous_ != &from && from.previous_ != &to) return false;
    out.CollectChanges(from, to);
    return true;
}

void CIncrementalMemDataObject::CollectChanges(const CIncrementalMemDataObject& from,
                                               const CIncrementalMemDataObject& to) {
    // Takes over the slots of the target state, so the loop's slot numbers are valid here too.
    // From {width=1, height=2} to {width=1, height=3}, only height=3 is stored and the set is
    // marked incremental.
    values_ = CSharedValues(&to.values_);
    for (int slot = 0; slot < to.values_.GetSlotCount(); ++slot) {
        const Value& value = to.values_.Get(slot);
        if (!value) continue;
        // The slots of nested sets may differ: an object can have been rewritten since.
        const int fromSlot = from.values_.FindSlot(to.values_.GetName(slot), slot);
        const Value& before = from.values_.Get(fromSlot);
        if (before && before->Equals(*value)) {
            // Marks that a missing value means "as before" rather than "not stored".
            isIncremental_ = true;
        } else if (before && before->GetNestedObject() && value->GetNestedObject()) {
            // The right side runs even when the flag is already set; a short-circuiting || would
            // lose the nested changes.
            isIncremental_ |=
                CollectNestedChanges(slot, *before->GetNestedObject(), *value->GetNestedObject());
        } else {
            // New values, changed plain ones and switches between plain and nested are passed on
            // whole.
            values_.Set(slot, value);
        }
    }
}

/// True when something was left out.
bool CIncrementalMemDataObject::CollectNestedChanges(int slot,
                                                     const CIncrementalMemDataObject& from,
                                                     const CIncrementalMemDataObject& to) {
    auto changes = std::make_unique<CIncrementalMemDataObject>();
    changes->CollectChanges(from, to);
    const bool isIncremental = changes->isIncremental_;
    // No changes and nothing left out would mean that the set was emptied, unless it was empty.
    const bool wasEmptied = !isIncremental && !from.IsEmpty();
    // From {width=1} to an empty set, an empty set is stored. From {width=1} to an equal set in
    // another buffer, nothing is stored and the caller learns that something was left out.
    if (changes->IsEmpty() && !wasEmptied) return true;
    values_.Set(slot, std::make_shared<CIncrementalDataBuffer>(std::move(changes)));
    // False for a set stored in full, such as {width=2} after {width=1}; the parent is then not
    // marked incremental on its account.
    return isIncremental;
}

} // namespace Vantor::Serialization
