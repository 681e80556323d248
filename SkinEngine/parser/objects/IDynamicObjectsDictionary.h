#pragma once

#include "foundation/Containers/IIterator.h"
#include "foundation/Core/IMessageLog.h"
#include "foundation/Core/events/IEventProvider.h"
#include "foundation/Runtime/IDynamicObject.h"

#include <memory>

namespace Vantor::Runtime {

/// Dynamic objects by identifier, which is compared exactly. One thread at a time.
class IDynamicObjectsDictionary {
public:
    /// Deletes the owned objects and tells nobody.
    virtual void Clear() = 0;
    /// False when the identifier is taken: an owned object is then deleted at once. A null
    /// identifier counts as the empty one.
    virtual bool Add(const char* id, IDynamicObject* object, bool isOwned) = 0;
    /// Takes the object out without deleting it, and tells whether it was owned. Null, and the flag
    /// untouched, when there is none.
    virtual IDynamicObject* Detach(const char* id, bool* wasOwned) = 0;
    virtual void Remove(const char* id) = 0;
    virtual IDynamicObject* Find(const char* id) const = 0;

    // All three walk in the same order, which depends only on what was added and removed.
    virtual std::unique_ptr<Containers::IIterator<IDynamicObject>> CreateIterator() = 0;
    virtual std::unique_ptr<Containers::IConstIterator<IDynamicObject>>
    CreateConstIterator() const = 0;
    virtual std::unique_ptr<Containers::IConstValueIterator<const char*>>
    CreateIdIterator() const = 0;

    virtual ~IDynamicObjectsDictionary() = default;
};

} // namespace Vantor::Runtime

namespace Vantor::AppEngine {

/// A dictionary that reports duplicates and can be observed.
class ISkinDynamicObjectsDictionary : public Runtime::IDynamicObjectsDictionary {
public:
    struct Entry {
        const char* id;
        Runtime::IDynamicObject* object;
    };
    using Event = Core::TIArgEventProvider<Entry&>;

    /// The log is borrowed and may be null. Returns the previous one.
    virtual Core::IMessageLog* SetMessageLog(Core::IMessageLog* log) = 0;
    virtual Core::IMessageLog* GetMessageLog() const = 0;

    // While either fires, the entry can be found.
    virtual Event& GetAddedEvent() = 0;
    virtual Event& GetRemovedEvent() = 0;
};

} // namespace Vantor::AppEngine
