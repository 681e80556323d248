#pragma once

#include "datamodel/IObjectInfo.h"
#include "foundation/Core/events/CEventProvider.h"

#include <string>

namespace Vantor::DataModel {

/// A name and a comment, never null, and the event for their changes. Descriptions derive from it
/// and add their own fields. A copy starts without listeners; assigning keeps those of the target.
class CObjectInfo : public virtual IObjectInfo {
public:
    explicit CObjectInfo(const char* name = nullptr, const char* comment = nullptr);
    CObjectInfo(const CObjectInfo& other);
    CObjectInfo& operator=(const CObjectInfo& other);

    const char* GetName() const override { return name_.c_str(); }
    const char* GetComment() const override { return comment_.c_str(); }
    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }

    void SetName(const char* name) override;
    void SetComment(const char* comment) override;

    void CopyFrom(const IConstObjectInfo& source);

protected:
    /// Leaves the event to the derived class, which has more to copy.
    void CopyNameAndComment(const IConstObjectInfo& source);
    void NotifyChanged() { changedEvent_.Notify(); }

private:
    std::string name_;
    std::string comment_;
    mutable Core::CEventProvider changedEvent_;
};

} // namespace Vantor::DataModel
