#pragma once

namespace Vantor::Core {
class IEventProvider;
}

namespace Vantor::DataModel {

/// What a user or a host is told about an object: the common base of every description.
class IConstObjectInfo {
public:
    virtual const char* GetName() const = 0;
    virtual const char* GetComment() const = 0;
    virtual Core::IEventProvider& GetChangedEvent() const = 0;
    virtual ~IConstObjectInfo() = default;
};

class IObjectInfo : public virtual IConstObjectInfo {
public:
    virtual void SetName(const char* name) = 0;
    virtual void SetComment(const char* comment) = 0;
};

} // namespace Vantor::DataModel
