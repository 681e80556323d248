/*
 * Takes a snapshot of the values of persistent objects, with the counts of their collections, and
 * puts it back later. Collect or DeSerialize fills the lists, Apply sets the values by id and
 * returns a state with what was not taken, and Add merges the items of one state into another.
 * Each kind of value has its own list, sorted by name; Add and TakeOver walk two lists side by
 * side and rely on that order. Curves, surfaces and properties are held as clones, so a state
 * keeps them as they were when the objects change.
 */
#include "SkinEngine/model/state/CSkinModelState.h"

#include "SkinEngine/model/DerivedIds.h"
#include "SkinEngine/model/ObjectIds.h"
#include "datamodel/ICollection.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "datamodel/Objects/captured/CEmptyDynamicPropertyValue.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/captured/IDynamicPropertyValue.h"
#include "datamodel/Objects/captured/ILoadOnDemand.h"
#include "datamodel/Objects/descriptions/DefaultValues.h"
#include "foundation/Serialization/NamedValues.h"
#include "foundation/Serialization/VectorSerializers.h"
#include "math/IBinaryFunction.h"
#include "math/IFunction.h"

#include <algorithm>
#include <cstring>
#include <list>
#include <map>
#include <set>
#include <string_view>

namespace Vantor::AppEngine {

using namespace DataModel::Objects;
using namespace Serialization;
using Runtime::IDynamicObjectsDictionary;

namespace {

// The version written. DeSerialize expects neither counts nor properties in version 1, and no
// properties in version 2. A new list needs a higher version and a check of its own there.
constexpr int kVersion = 3;
constexpr int kFirstVersionWithCounts = 2;
constexpr int kFirstVersionWithProperties = 3;

// Null for an unknown id and also for an object without the interface, so one list of ids can be
// tried on every kind of value.
template <typename Interface>
Interface* Find(const IDynamicObjectsDictionary& objects, const char* id) {
    Runtime::IDynamicObject* object = objects.Find(id);
    return object ? Runtime::Query<Interface>(*object) : nullptr;
}

template <typename Value>
auto Copy(const TSerializableNamedValue<Value>& item) {
    return item;
}

// The item owns its object, so a copy needs a clone; an item without an object stays without one.
template <typename Value>
TSerializableNamedTypedPointer<Value> Copy(const TSerializableNamedTypedPointer<Value>& item) {
    const Value* object = item.GetObject();
    return {item.GetName(), std::unique_ptr<Value>(object ? object->Clone() : nullptr)};
}

/// Named items, with the key and the prefix they are stored under. Sorted by name, so that equal
/// states are written alike and the undo history finds what differs.
template <typename Item>
struct TStoredList {
    bool Write(IWriteDataStream& stream) const {
        return stream.WriteObject(key, TVectorSerializer(items, prefix));
    }

    bool Read(const IReadDataStream& stream) {
        TStdContainerDeSerializer reader(items, prefix);
        const bool isRead = stream.ReadObject(key, reader);
        // The stream may hold another order. The sort is stable, so items of the same name keep
        // theirs.
        items.sort(IsBefore);
        return isRead;
    }

    void Add(const TStoredList& source, const TStoredList& except) {
        std::list<Item> added;
        // Moves forward only, in step with the source: with a, b, c there and b in except, a and c
        // are copied. The merge puts items already here ahead of new ones with the same name.
        auto other = except.items.begin();
        for (const Item& item : source.items)
            if (!except.SkipTo(item, other)) added.push_back(Copy(item));
        items.merge(added, IsBefore);
    }

    /// Moves the position forward to the namesake of the item. False when there is none.
    bool SkipTo(const Item& item, typename std::list<Item>::const_iterator& position) const {
        // Callers ask in ascending order, starting at begin(). In a list of a and c, asking for b
        // stops at c with false, and asking for c next still finds it. The position stays on a
        // match, so a second item of that name finds it too.
        while (position != items.end() && IsBefore(*position, item))
            ++position;
        return position != items.end() && !IsBefore(item, *position);
    }

    static bool IsBefore(const Item& a, const Item& b) {
        return std::strcmp(a.GetName(), b.GetName()) < 0;
    }

    const char* key;
    const char* prefix;
    std::list<Item> items = {};
};

/// The values of the objects of one kind.
template <typename Object, typename Item>
struct TValueList : TStoredList<Item> {
    static constexpr bool kHoldsClones = requires(Item item) { item.GetObject(); };

    void Collect(const IDynamicObjectsDictionary& objects, const std::vector<std::string>& ids) {
        for (const std::string& id : ids)
            if (const Object* object = Find<Object>(objects, id.c_str()))
                Append(id.c_str(), *object);
    }

    void Append(const char* id, const Object& object) {
        if constexpr (kHoldsClones) {
            using Value = std::remove_cvref_t<decltype(object.GetValue())>;
            this->items.emplace_back(id, std::unique_ptr<Value>(object.GetValue().Clone()));
        } else {
            this->items.emplace_back(id, object.GetValue());
        }
    }

    void Apply(const IDynamicObjectsDictionary& objects, TValueList& untaken) const {
        for (const Item& item : this->items) {
            // A parameter outside its range is passed to SetValue and also kept as untaken: with a
            // range of 0 to 10, a stored 12 clamps to 10, differs, and is copied.
            if (!IsTaken(objects, item)) untaken.items.push_back(Copy(item));
            Object* object = Find<Object>(objects, item.GetName());
            if (!object) continue;
            if constexpr (!kHoldsClones)
                object->SetValue(item.GetValue());
            else if (item.GetObject())
                object->SetValue(*item.GetObject());
        }
    }

    static bool IsTaken(const IDynamicObjectsDictionary& objects, const Item& item) {
        const Object* const object = Find<Object>(objects, item.GetName());
        if constexpr (std::is_same_v<Object, ICaptureParam>)
            return object && ClampToRange(object->GetInfo(), item.GetValue()) == item.GetValue();
        return object != nullptr;
    }

    static void Reset(const IDynamicObjectsDictionary& objects, const char* id) {
        if (Object* object = Find<Object>(objects, id))
            object->SetValue(GetDefaultValue(object->GetInfo()));
    }
};

struct CCountList : TStoredList<TSerializableNamedValue<int>> {
    using CItem = TSerializableNamedValue<int>;

    void Collect(const IDynamicObjectsDictionary& objects, const std::vector<std::string>& ids) {
        // With a suffix such as "_n", ids a and a1 would become a_n and a1_n, and the second sorts
        // first because 1 precedes the underscore.
        std::map<std::string, int> counts; // the suffix may change the order
        for (const std::string& id : ids)
            if (const auto* collection = Find<DataModel::ICollection>(objects, id.c_str()))
                counts[id + kCountSuffix] = collection->GetCount();
        for (const auto& [name, count] : counts)
            items.emplace_back(name.c_str(), count);
    }

    /// New items may bring collections of their own, so those not found are looked for again.
    void Apply(const IDynamicObjectsDictionary& objects, CCountList& untaken) const {
        // Counts are brought into the range from 0 to kMaxCollectionCount. For a repeated name,
        // emplace keeps the first.
        std::map<std::string, int> pending;
        for (const auto& item : items) {
            pending.emplace(GetCollectionId(item),
                            std::clamp(item.GetValue(), 0, CSkinModelState::kMaxCollectionCount));
        }
        const auto apply = [&](const auto& entry) {
            auto* collection = Find<DataModel::ICollection>(objects, entry.first.c_str());
            if (collection) collection->SetCount(entry.second);
            return collection != nullptr;
        };
        // Each pass drops the collections it found, and a pass that finds none ends the loop. If a
        // exists only within an item of z, the first pass sets z, the second a, and the third
        // removes nothing.
        while (std::erase_if(pending, apply) > 0) {
        }
        for (const CItem& item : items)
            if (pending.contains(GetCollectionId(item))) untaken.items.push_back(item);
    }

    static bool IsTaken(const IDynamicObjectsDictionary& objects, const CItem& item) {
        // The collection only has to exist; a count that Apply would clamp is still taken.
        return Find<DataModel::ICollection>(objects, GetCollectionId(item).c_str()) != nullptr;
    }

private:
    static std::string GetCollectionId(const CItem& item) {
        std::string id = item.GetName();
        id.resize(id.size() - std::min(id.size(), std::strlen(kCountSuffix)));
        return id;
    }
};

} // namespace

// The lists differ in type, so they are visited through member pointers: a generic lambda can pick
// the same list out of several states at once, as Apply and Add do.
struct CSkinModelState::CLists {
    template <typename Use>
    static void ForEachValueList(Use use) {
        use(&CLists::params), use(&CLists::curves), use(&CLists::surfaces), use(&CLists::strings),
            use(&CLists::properties);
    }
    template <typename Use>
    static void ForEachList(Use use) {
        use(&CLists::counts), ForEachValueList(use);
    }

    void ResetUnnamed(const IDynamicObjectsDictionary& objects) {
        // The views point into the names held by the lists, which must not change meanwhile. Names
        // of counts go in with their suffix, so an object with such an id is not reset either.
        std::set<std::string_view> named;
        const auto addNames = [&](const auto& list) {
            for (const auto& item : list.items)
                named.insert(item.GetName());
        };
        ForEachList([&](auto list) { addNames(this->*list); });
        for (const std::string& id : GetObjectIds(objects))
            if (!named.contains(id))
                ForEachValueList([&](auto list) { (this->*list).Reset(objects, id.c_str()); });
    }

    template <typename Object, typename Value>
    using TPlainList = TValueList<Object, TSerializableNamedValue<Value>>;
    template <typename Object, typename Value>
    using TTypedList = TValueList<Object, TSerializableNamedTypedPointer<Value>>;

    // Keys and prefixes belong to the stored format, so a changed one no longer matches older
    // states. Prefixes may repeat, as "s" and "p" do, because every list has its own key.
    TPlainList<ICaptureParam, double> params{{"params", "p"}};
    TTypedList<ICaptureCurve, Math::IFunction> curves{{"curves", "c"}};
    TTypedList<ICaptureSurface, Math::IBinaryFunction> surfaces{{"surfaces", "s"}};
    TPlainList<ICaptureString, Core::CCharString> strings{{"strings", "s"}};
    TTypedList<ICaptureCustomProperty, IDynamicPropertyValue> properties{{"properties", "p"}};
    CCountList counts{{"collectionCounts", "c"}};
};

// Defined here, like the destructor, because unique_ptr needs the complete CLists for both.
CSkinModelState::CSkinModelState() : lists_(std::make_unique<CLists>()) {}

CSkinModelState::~CSkinModelState() = default;

void CSkinModelState::Clear() {
    lists_ = std::make_unique<CLists>();
}

void CSkinModelState::Collect(const IDynamicObjectsDictionary& persistentObjects) {
    Clear();
    std::vector<std::string> ids = GetObjectIds(persistentObjects);
    // Append adds at the end, so sorted ids are what puts the lists in order.
    std::ranges::sort(ids);
    lists_->counts.Collect(persistentObjects, ids);
    CLists::ForEachValueList([&](auto list) { ((*lists_).*list).Collect(persistentObjects, ids); });
}

// The counts come first: the objects of a collection's items exist only then.
std::unique_ptr<CSkinModelState>
CSkinModelState::Apply(IDynamicObjectsDictionary& persistentObjects, bool isIncremental) const {
    auto untaken = std::make_unique<CSkinModelState>();
    lists_->counts.Apply(persistentObjects, untaken->lists_->counts);
    // Runs after the counts, so that the objects of newly made items are reset as well.
    if (!isIncremental) lists_->ResetUnnamed(persistentObjects);
    CLists::ForEachValueList(
        [&](auto list) { ((*lists_).*list).Apply(persistentObjects, (*untaken->lists_).*list); });
    return untaken;
}

void CSkinModelState::Add(const CSkinModelState& source, const CSkinModelState& except) {
    CLists::ForEachList(
        [&](auto list) { ((*lists_).*list).Add((*source.lists_).*list, (*except.lists_).*list); });
}

bool CSkinModelState::IsAnyTaken(const IDynamicObjectsDictionary& persistentObjects) const {
    bool isAnyTaken = false;
    CLists::ForEachList([&](auto list) {
        const auto& own = (*lists_).*list;
        isAnyTaken |= std::ranges::any_of(
            own.items, [&](const auto& item) { return own.IsTaken(persistentObjects, item); });
    });
    return isAnyTaken;
}

void CSkinModelState::TakeOver(const CSkinModelState& predecessor) {
    const auto& old = predecessor.lists_->properties;
    const CEmptyDynamicPropertyValue none;
    // One position serves the whole loop, as both lists are sorted. A value that loads on demand
    // is handed the old property of the same name, or the empty value when there is none.
    auto namesake = old.items.begin();
    for (auto& item : lists_->properties.items) {
        auto* code = item.GetObject() ? Runtime::Query<ILoadOnDemand>(*item.GetObject()) : nullptr;
        const auto* before = old.SkipTo(item, namesake) ? namesake->GetObject() : nullptr;
        if (code) code->TakeOver(before ? *before : none);
    }
}

bool CSkinModelState::Serialize(IWriteDataStream& stream) const {
    // The &= below evaluates its right side even after a failure, so every list is attempted.
    bool isWritten = stream.WriteInt("version", kVersion);
    isWritten &= lists_->params.Write(stream);
    isWritten &= lists_->curves.Write(stream);
    isWritten &= lists_->surfaces.Write(stream);
    isWritten &= lists_->strings.Write(stream);
    isWritten &= lists_->counts.Write(stream);
    isWritten &= lists_->properties.Write(stream);
    return isWritten;
}

bool CSkinModelState::DeSerialize(const IReadDataStream& stream) {
    int version = 0;
    stream.ReadInt("version", version);
    // An incremental stream is read as the current version, so counts and properties are tried
    // whatever number it holds. It may lack lists, and a failed read still returns true at the
    // end.
    if (stream.IsIncremental()) version = kVersion;

    bool isRead = lists_->params.Read(stream);
    isRead &= lists_->curves.Read(stream);
    isRead &= lists_->surfaces.Read(stream);
    isRead &= lists_->strings.Read(stream);
    if (version >= kFirstVersionWithCounts) isRead &= lists_->counts.Read(stream);
    if (version >= kFirstVersionWithProperties) isRead &= lists_->properties.Read(stream);
    return isRead || stream.IsIncremental();
}

} // namespace Vantor::AppEngine
