/*
 * Keeps function pointers that are all borrowed or all owned, and moves them to and from streams.
 * Copying and reading both turn a borrowed list into an owned one through the same helper, so
 * later steps can replace or delete entries without touching the lender's objects.
 */
#include "math/CFunctionList.h"

#include "foundation/Serialization/Reading.h"
#include "foundation/Serialization/TypedObjects.h"

#include <memory>

namespace Vantor::Math {
namespace {

using Entry = std::unique_ptr<IFunction>;

bool ReadEntry(const Serialization::IReadDataStream& stream, const char* key, Entry& entry) {
    // The reader starts from the present object and may exchange the pointer. Only a different,
    // non-null result replaces the entry, so an object changed in place is not deleted.
    IFunction* function = entry.get();
    Serialization::TRuntimeDeSerializer<IFunction> reader(function);
    const bool isRead = stream.ReadObject(key, reader);
    if (function && function != entry.get()) entry.reset(function);
    return isRead;
}

} // namespace

CFunctionList::CFunctionList(const char* prefix, int count, bool isOwner)
    : prefix_(prefix), functions_(count), isOwner_(isOwner) {}

CFunctionList::CFunctionList(const CFunctionList& other)
    : prefix_(other.prefix_), functions_(other.functions_), isOwner_(false) {
    ReplaceBorrowed(true);
}

void CFunctionList::SetCount(int count) {
    // Dropped entries go through Set, which deletes owned ones; resize alone would only forget
    // them. For a larger count the loop does nothing and the new places are null.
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
    // An increment needs objects to change, so it gets clones; for a full stream the borrowed
    // places are just emptied.
    ReplaceBorrowed(stream.IsIncremental());
    if (ReadEntries(stream)) return true;
    if (stream.IsIncremental()) return false;
    // Must precede the restored flag: what was read so far is owned, and would leak if the list
    // counted as borrowed again.
    SetCount(0);
    isOwner_ = wasOwner;
    return false;
}

bool CFunctionList::ReadEntries(const Serialization::IReadDataStream& stream) {
    using Serialization::EListRead;
    // The unique pointers take over the entries, which the list must own by now; clearing
    // functions_ leaves each with one owner.
    std::vector<Entry> entries(functions_.begin(), functions_.end());
    functions_.clear();
    const EListRead read = ReadList(stream, prefix_, entries, [&](const char* key, Entry& entry) {
        return ReadEntry(stream, key, entry);
    });
    // With the room made beforehand, push_back cannot throw after release and lose the object.
    functions_.reserve(entries.size());
    for (Entry& entry : entries)
        functions_.push_back(entry.release());

    if (read != EListRead::Partly) return read == EListRead::Wholly;
    // An increment is silent on the entries that stay, but must bring all that are new.
    int count = GetCount();
    stream.ReadInt(Serialization::CountKey(prefix_), count);
    return stream.IsIncremental() && count == GetCount();
}

} // namespace Vantor::Math
