#pragma once

#include "math/IFunction.h"

#include <vector>

namespace Vantor::Math {

/// Functions of one variable in the order of their use; an entry may be empty. Either owns all its
/// entries or none; a copy and a list that was read own theirs. Stored as a count and one typed
/// object an entry, under names that begin with the prefix.
class CFunctionList : public Serialization::ISerializable {
public:
    CFunctionList(const char* prefix, int count, bool isOwner);
    CFunctionList(const CFunctionList& other);
    CFunctionList& operator=(const CFunctionList&) = delete;
    ~CFunctionList() override { SetCount(0); }

    int GetCount() const { return static_cast<int>(functions_.size()); }
    void SetCount(int count);

    const IFunction* operator[](int index) const { return functions_[index]; }
    /// Deletes the entry it replaces, when that is owned.
    void Set(int index, IFunction* function);

    /// From now on the list deletes its entries, also those it was given before.
    void TakeOwnership() { isOwner_ = true; }

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    /// False when a full stream lacks an entry or holds one that cannot be created; the list is
    /// empty then. An increment changes the entries it holds, of a borrowed list their clones.
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    /// Puts clones, or empty places, where a list that owns nothing has its entries, and owns them.
    void ReplaceBorrowed(bool byClones);
    bool ReadEntries(const Serialization::IReadDataStream& stream);

    const char* prefix_;
    std::vector<IFunction*> functions_;
    bool isOwner_;
};

} // namespace Vantor::Math
