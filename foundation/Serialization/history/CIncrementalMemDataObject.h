#pragma once

#include "foundation/Serialization/CHeldValuesStream.h"
#include "foundation/Serialization/history/CIncrementalDataBuffer.h"
#include "foundation/Serialization/history/CSharedValues.h"

#include <type_traits>

namespace Vantor::Serialization {

/// A snapshot of the undo history: while an object writes itself into it, it shares every value
/// that did not change with the snapshot taken before. From two neighbours it makes the increment
/// that leads from one state to the other. For the history and whoever else asks what has changed;
/// CMemDataObject is for the rest.
class CIncrementalMemDataObject : public CHeldValuesStream {
public:
    CIncrementalMemDataObject() = default;
    /// The previous snapshot must live until ForgetPrevious, or as long as this one.
    explicit CIncrementalMemDataObject(const CIncrementalMemDataObject* previous);

    bool IsIncremental() const override { return isIncremental_; }

    bool WriteBool(const char* name, const bool& value) override;
    bool WriteInt(const char* name, const int& value) override;
    bool WriteFloat(const char* name, const float& value) override;
    bool WriteDouble(const char* name, const double& value) override;
    bool WriteString(const char* name, const char* value) override;
    bool WriteData(const char* name, const void* data, int size) override;
    bool WriteObject(const char* name, const ISerialize& object) override;

    /// True also when there was none.
    bool RemoveValue(const char* name);
    /// Makes room for the same object's present state.
    void Clear();

    /// Whether every value written so far is as in the previous snapshot. Never without one.
    bool IsUnchanged() const { return isUnchanged_; }
    /// To be called when the object has written itself: gives back the memory of what is unchanged.
    void ShareUnchanged();
    void ForgetPrevious() { previous_ = nullptr; }

    /// Fills a new object with the values that differ between two neighbours, as they are in `to`.
    /// It is incremental unless all of them differ. False for snapshots that are no neighbours.
    static bool MakeIncrement(const CIncrementalMemDataObject& from,
                              const CIncrementalMemDataObject& to, CIncrementalMemDataObject& out);

protected:
    const IConstDataHolder* Find(const char* name) const override;

private:
    using Value = CSharedValues::Value;

    template <class... Values>
    bool Write(const char* name, bool (CPlainDataHolder::*set)(Values...),
               std::type_identity_t<Values>... values);
    int Renew(const char* name);
    const Value& GetPrevious(int slot) const;

    bool IsEmpty() const;
    void CollectChanges(const CIncrementalMemDataObject& from, const CIncrementalMemDataObject& to);
    bool CollectNestedChanges(int slot, const CIncrementalMemDataObject& from,
                              const CIncrementalMemDataObject& to);

    const CIncrementalMemDataObject* previous_ = nullptr;
    CSharedValues values_;
    int nextSlot_ = 0;
    bool isUnchanged_ = false;
    bool isIncremental_ = false;
};

} // namespace Vantor::Serialization
