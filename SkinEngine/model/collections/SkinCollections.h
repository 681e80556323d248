#pragma once

#include "SkinEngine/model/collections/ISkinCollectionItemFactory.h"
#include "datamodel/ICollection.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/events/TArgEventProvider.h"
#include "foundation/Core/events/TCommand.h"

#include <algorithm>
#include <climits>
#include <functional>
#include <string>
#include <vector>

namespace Vantor::AppEngine {

class CItemBudget;

inline constexpr const char* kDefaultItemName = "item_id";

/// Keeps the items of a factory in step with a count. Items are added and removed at the end; a
/// count that changes meanwhile is caught up with afterwards. Lives on the thread of its model.
///
/// It stays smaller than it is asked to be when that is more than a state may hold, or than the
/// item budget of the model allows.
class CSkinCollectionBase : public virtual DataModel::IConstCollection {
public:
    /// The budget is the one that the items are paid from, and outlives the collection.
    CSkinCollectionBase(const char* id, CItemBudget& budget);
    ~CSkinCollectionBase() override;

    /// The template parameter in which items find their identifier, such as "band[2]".
    void SetItemName(const char* name) { itemName_ = name; }
    /// Once. Until then the count has no consequences.
    void SetItemFactory(std::unique_ptr<ISkinCollectionItemFactory> factory);
    /// Runs when the collection stays smaller than it was asked to be, unless another one of the
    /// same budget has just done so.
    void SetLimitHandler(std::function<void()> handler) { onLimit_ = std::move(handler); }

    int GetCount() const override { return count_; }
    Core::TIArgEventProvider<int>& GetCountChangingEvent() const override { return changingEvent_; }
    Core::IEventProvider& GetCountChangedEvent() const override { return changedEvent_; }
    /// For good: the count no longer changes.
    void Disconnect() override;

protected:
    void ChangeCount(int count);
    /// Ahead of their removal. Should the count stay higher after all, they are built anew.
    void DisconnectItemsFrom(int first);
    const std::string& GetItemName() const { return itemName_; }

private:
    virtual void AddItemAttributes(Containers::INamedAttributes&, int /*index*/) const {}

    void DisconnectItem(int index);
    bool IsInStep() const;
    void Sync();
    void Step();
    void Settle();
    void LimitCount(int most);
    void Resize(int count);
    void AddItems(int from, int to);
    void RemoveItems(int from, int to);

    const std::string id_;
    CItemBudget& budget_;
    std::string itemName_ = kDefaultItemName;
    std::function<void()> onLimit_;
    int count_ = 0;
    int connectedItems_ = 0;
    bool isSyncing_ = false;
    bool isDisconnected_ = false;
    mutable Core::TArgEventProvider<int> changingEvent_;
    mutable Core::CEventProvider changedEvent_;
    std::unique_ptr<ISkinCollectionItemFactory> factory_;
};

/// A COLLECTION: its count is set from outside.
class CSkinCollection : public CSkinCollectionBase, public virtual DataModel::ICollection {
public:
    using CSkinCollectionBase::CSkinCollectionBase;

    /// Holds for every later count: states and links don't look at the range of the parameter.
    void SetMaxCount(int count) { maxCount_ = count; }
    void SetCount(int count) override { ChangeCount(std::min(count, maxCount_)); }

private:
    int maxCount_ = INT_MAX;
};

/// A FOREACH: has an item for every index that all its sources have. The sources outlive it, or it
/// is disconnected first.
class CForEachSkinCollection : public CSkinCollectionBase {
public:
    struct CSource {
        std::string id;
        const DataModel::IConstCollection* collection;
    };

    using CSkinCollectionBase::CSkinCollectionBase;
    ~CForEachSkinCollection() override { CForEachSkinCollection::Disconnect(); }

    /// All at once: an item only knows the sources that there are when it is built.
    void AddSources(const std::vector<CSource>& sources);
    void Disconnect() override;

private:
    void AddItemAttributes(Containers::INamedAttributes& attributes, int index) const override;
    void OnSourceCountChanging(int count) { DisconnectItemsFrom(count); }
    void OnSourceCountChanged();

    std::vector<CSource> sources_;
    Core::TArgCommand<CForEachSkinCollection, int> changingListener_{
        this, &CForEachSkinCollection::OnSourceCountChanging};
    Core::TCommand<CForEachSkinCollection> changedListener_{
        this, &CForEachSkinCollection::OnSourceCountChanged};
};

} // namespace Vantor::AppEngine
