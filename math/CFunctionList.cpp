#include "math/CFunctionList.h"

#include "foundation/Serialization/TypedObjects.h"

namespace Vantor::Math {

CFunctionList::CFunctionList(const char* prefix, int count, bool isOwner)
    : prefix_(prefix), functions_(count), isOwner_(isOwner) {}

CFunctionList::CFunctionList(const CFunctionList& other)
    : prefix_(other.prefix_), functions_(other.functions_), isOwner_(false) {
    ReplaceBorrowed(true);
}

void CFunctionList::SetCount(int count) {
    for (int i = count; i < GetCount(); ++i)
        Set(i, nullptr);
    functions_.resize(count);
}

void CFunctionList::Set(int index, IFunction* function) {
    if (isOwner_ && functions_[index] != function) delete functions_[index];
    functions_[index] = function;
}

void CFunctionList::ReplaceBorrowed(bool byClones) {
    if (isOwner_) return;
    for (IFunction*& function : functions_)
        function = function && byClones ? function->Clone() : nullptr;
    isOwner_ = true;
}

bool CFunctionList::Serialize(Serialization::IWriteDataStream& stream) const {
    bool isWritten = stream.WriteInt(Serialization::CountKey(prefix_), GetCount());
    for (int i = 0; i < GetCount(); ++i)
        isWritten &= stream.WriteObject(Serialization::IndexedKey(prefix_, i),
                                        Serialization::CTypeSerializer(functions_[i]));
    return isWritten;
}

bool CFunctionList::DeSerialize(const Serialization::IReadDataStream& stream) {
    const bool wasOwner = isOwner_;
    ReplaceBorrowed(stream.IsIncremental());
    if (ReadEntries(stream)) return true;
    if (stream.IsIncremental()) return false;
    SetCount(0);
    isOwner_ = wasOwner;
    return false;
}

bool CFunctionList::ReadEntries(const Serialization::IReadDataStream& stream) {
    int count = GetCount();
    const bool hasCount = stream.ReadInt(Serialization::CountKey(prefix_), count);
    if (count < 0 || (!hasCount && !stream.IsIncremental())) return false;

    // The count may be wrong: the list only grows by what is there.
    if (count < GetCount()) SetCount(count);
    for (int i = 0; i < count; ++i) {
        const bool isNew = i == GetCount();
        if (isNew) functions_.push_back(nullptr);
        if (ReadEntry(stream, i) || (stream.IsIncremental() && !isNew)) continue;
        SetCount(i);
        return false;
    }
    return true;
}

bool CFunctionList::ReadEntry(const Serialization::IReadDataStream& stream, int index) {
    IFunction* function = functions_[index];
    Serialization::TRuntimeDeSerializer<IFunction> reader(function);
    const bool isRead = stream.ReadObject(Serialization::IndexedKey(prefix_, index), reader);
    if (function) Set(index, function);
    return isRead;
}

} // namespace Vantor::Math
