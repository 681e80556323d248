/*
 * Stores named objects in singly linked chains, where the hash of the identifier modulo the number
 * of buckets picks the chain. The table grows when there are as many items as buckets, and items
 * change chains as whole list nodes, without being copied. Listeners hear of an addition after the
 * item is linked and of a removal before it is unlinked. Iterators read the live table, so the
 * dictionary must not change during a walk.
 */
#include "SkinEngine/parser/objects/CDynamicObjectsDictionary.h"

#include "SkinEngine/parser/SkinMessages.h"
#include "foundation/CoreUtilities/TTextMap.h"

#include <algorithm>
#include <array>
#include <cstdint>

namespace Vantor::AppEngine {

using Runtime::IDynamicObject;

namespace {

// Must stay ascending for the search in MakeRoomForOne. The order of walking depends on the bucket
// count, so changing an entry changes that order too.
constexpr std::array<std::uint32_t, 26> kBucketCounts = {
    193,       389,       769,        1543,       3079,      6151,      12289,
    24593,     49157,     98317,      196613,     393241,    786433,    1572869,
    3145739,   6291469,   12582917,   25165843,   50331653,  100663319, 201326611,
    402653189, 805306457, 1610612741, 3221225473, 4294967291};

} // namespace

/// Walks the buckets upwards, and each chain from its head.
template <class Interface>
class CDynamicObjectsDictionary::TPosition : public Interface {
public:
    // A new iterator stands at the end: First has to be called before a value is read.
    explicit TPosition(const std::vector<CChain>& buckets) : buckets_(buckets) {}

    bool IsEnd() const override { return bucket_ >= buckets_.size(); }
    void GoToEnd() override { bucket_ = kEnd; }
    void First() override { Seek(0); }
    void Next() override {
        if (!IsEnd() && ++item_ == buckets_[bucket_].end()) Seek(bucket_ + 1);
    }

protected:
    const CItem& GetItem() const { return *item_; }

private:
    // Larger than any index of a bucket, so IsEnd holds for it whatever the size of the table.
    static constexpr std::size_t kEnd = SIZE_MAX;

    // Stops at the first bucket from here on that is not empty, or at buckets_.size(), which IsEnd
    // takes for the end. With objects only in buckets 5 and 9, First stops at 5, and Next after
    // the last item there seeks from 6 and stops at 9.
    void Seek(std::size_t bucket) {
        while (bucket < buckets_.size() && buckets_[bucket].empty())
            ++bucket;
        bucket_ = bucket;
        if (!IsEnd()) item_ = buckets_[bucket].begin();
    }

    const std::vector<CChain>& buckets_;
    std::size_t bucket_ = kEnd;
    // Has a meaning only while IsEnd is false.
    CChain::const_iterator item_;
};

// Starting with 193 buckets rather than none keeps the modulo in GetBucket from dividing by zero.
CDynamicObjectsDictionary::CDynamicObjectsDictionary(Core::IMessageLog* log)
    : buckets_(kBucketCounts.front()), log_(log) {}

CDynamicObjectsDictionary::~CDynamicObjectsDictionary() {
    Clear();
}

// The table keeps the size it has grown to, so objects added afterwards may be walked in another
// order than in a new dictionary.
void CDynamicObjectsDictionary::Clear() {
    for (CChain& chain : buckets_)
        chain.clear();
    count_ = 0;
}

bool CDynamicObjectsDictionary::Add(const char* id, IDynamicObject* object, bool isOwned) {
    CChain added;
    // Building the item first puts an owned object under its holder at once: when the identifier
    // is taken, the local chain destroys both. From here on item.id is used, because Find answers
    // null for a null id without searching.
    const CItem& item = added.emplace_front(id, object, isOwned);
    // Has to come before GetBucket, whose result changes with the size of the table.
    MakeRoomForOne();
    if (Find(item.id))
        return LogError(log_, "'", id,
                        "' : this object identifier already exists, use another identifier.");
    CChain& chain = buckets_[GetBucket(item.id)];
    // Splicing moves the node itself, so the reference to the item stays valid for the entry
    // below.
    chain.splice_after(chain.before_begin(), added);
    ++count_;
    Entry entry{item.id, object};
    addedEvent_.Notify(entry);
    return true;
}

IDynamicObject* CDynamicObjectsDictionary::Detach(const char* id, bool* wasOwned) {
    CChain taken = TakeOut(id);
    if (taken.empty()) return nullptr;
    auto& holder = taken.front().object;
    if (wasOwned) *wasOwned = holder.IsOwned();
    // Gives up ownership, so that the item can be destroyed on return while the object lives on.
    // The flag must be read before this.
    holder.Set(holder.GetObject(), false);
    return holder.GetObject();
}

void CDynamicObjectsDictionary::Remove(const char* id) {
    // The returned chain is dropped here, which destroys the item and, if it was owned, the
    // object.
    TakeOut(id);
}

IDynamicObject* CDynamicObjectsDictionary::Find(const char* id) const {
    if (!id) return nullptr;
    for (const CItem& item : buckets_[GetBucket(id)])
        if (item.id == id) return item.object.GetObject();
    return nullptr;
}

std::unique_ptr<Containers::IIterator<IDynamicObject>> CDynamicObjectsDictionary::CreateIterator() {
    struct CObjects : TPosition<Containers::IIterator<IDynamicObject>> {
        using TPosition::TPosition;
        const IDynamicObject& GetValue() const override { return *GetItem().object; }
        IDynamicObject& GetValue() override { return *GetItem().object; }
    };
    return std::make_unique<CObjects>(buckets_);
}

std::unique_ptr<Containers::IConstIterator<IDynamicObject>>
CDynamicObjectsDictionary::CreateConstIterator() const {
    struct CObjects : TPosition<Containers::IConstIterator<IDynamicObject>> {
        using TPosition::TPosition;
        const IDynamicObject& GetValue() const override { return *GetItem().object; }
    };
    return std::make_unique<CObjects>(buckets_);
}

std::unique_ptr<Containers::IConstValueIterator<const char*>>
CDynamicObjectsDictionary::CreateIdIterator() const {
    struct CIds : TPosition<Containers::IConstValueIterator<const char*>> {
        using TPosition::TPosition;
        const char* GetValue() const override { return GetItem().id; }
    };
    return std::make_unique<CIds>(buckets_);
}

Core::IMessageLog* CDynamicObjectsDictionary::SetMessageLog(Core::IMessageLog* log) {
    return std::exchange(log_, log);
}

std::size_t CDynamicObjectsDictionary::GetBucket(const char* id) const {
    return CoreUtilities::CCharStringHash()(id) % buckets_.size();
}

// Takes the first size above the number of items: with 193 items in 193 buckets, the next one
// makes the table grow to 389. At the last size the chains just become longer.
void CDynamicObjectsDictionary::MakeRoomForOne() {
    if (count_ < buckets_.size()) return;
    const auto larger = std::ranges::upper_bound(kBucketCounts, count_);
    if (larger == kBucketCounts.end()) return;
    // The exchange installs the new table before the loop body runs, so GetBucket already counts
    // with the new size.
    for (CChain& old : std::exchange(buckets_, std::vector<CChain>(*larger))) {
        while (!old.empty()) {
            CChain& chain = buckets_[GetBucket(old.front().id)];
            // Each node goes to the head of its new chain, so two items that move from one old
            // chain to the same new one swap their order.
            chain.splice_after(chain.before_begin(), old, old.before_begin());
        }
    }
}

CDynamicObjectsDictionary::CChain CDynamicObjectsDictionary::TakeOut(const char* id) {
    CChain taken;
    Entry entry{id, Find(id)};
    if (!entry.object) return taken;
    // Fired while the item is still linked, so that listeners can find it.
    removedEvent_.Notify(entry);
    // Worked out after the event, because a listener that adds objects can make the table grow. If
    // a listener has removed the item itself, the loop finds nothing, and the count is not lowered
    // twice.
    CChain& chain = buckets_[GetBucket(id)];
    // A singly linked list can only unlink the node after a given position, hence the walk with
    // the position before the candidate.
    for (auto before = chain.before_begin(); std::next(before) != chain.end(); ++before) {
        if (std::next(before)->id != id) continue;
        taken.splice_after(taken.before_begin(), chain, before);
        --count_;
        break;
    }
    return taken;
}

} // namespace Vantor::AppEngine
