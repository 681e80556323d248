#pragma once

#include "SkinEngine/parser/objects/IDynamicObjectsDictionary.h"
#include "foundation/Core/CCharString.h"
#include "foundation/Core/TOwnership.h"
#include "foundation/Core/events/TArgEventProvider.h"

#include <forward_list>
#include <vector>

namespace Vantor::AppEngine {

/// The named objects of a skin model. It has a hash table of its own, so that the order in which
/// objects are walked, and their faults reported, does not change with the standard library.
/// Belongs to its model and lives on the model's thread.
class CDynamicObjectsDictionary : public ISkinDynamicObjectsDictionary {
public:
    explicit CDynamicObjectsDictionary(Core::IMessageLog* log = nullptr);
    ~CDynamicObjectsDictionary() override;

    void Clear() override;
    bool Add(const char* id, Runtime::IDynamicObject* object, bool isOwned) override;
    Runtime::IDynamicObject* Detach(const char* id, bool* wasOwned) override;
    void Remove(const char* id) override;
    Runtime::IDynamicObject* Find(const char* id) const override;

    std::unique_ptr<Containers::IIterator<Runtime::IDynamicObject>> CreateIterator() override;
    std::unique_ptr<Containers::IConstIterator<Runtime::IDynamicObject>>
    CreateConstIterator() const override;
    std::unique_ptr<Containers::IConstValueIterator<const char*>> CreateIdIterator() const override;

    Core::IMessageLog* SetMessageLog(Core::IMessageLog* log) override;
    Core::IMessageLog* GetMessageLog() const override { return log_; }
    Event& GetAddedEvent() override { return addedEvent_; }
    Event& GetRemovedEvent() override { return removedEvent_; }

private:
    struct CItem {
        CItem(const char* itsId, Runtime::IDynamicObject* itsObject, bool isOwned)
            : id(itsId), object(itsObject, isOwned) {}

        Core::CCharString id;
        Core::TOwnership<Runtime::IDynamicObject> object;
    };
    using CChain = std::forward_list<CItem>;
    template <class Interface>
    class TPosition;

    std::size_t GetBucket(const char* id) const;
    void MakeRoomForOne();
    /// A chain of the one item, or an empty one.
    CChain TakeOut(const char* id);

    std::vector<CChain> buckets_;
    std::size_t count_ = 0;
    Core::IMessageLog* log_;
    Core::TArgEventProvider<Entry&> addedEvent_;
    Core::TArgEventProvider<Entry&> removedEvent_;
};

} // namespace Vantor::AppEngine
