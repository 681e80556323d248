/*
 * Holds six texts about a product and one event for changes to them. The getters hand out pointers
 * into this object, so a caller that needs a text beyond the next CopyFrom must copy it. After
 * construction, CopyFrom is the only public way to change the texts.
 */
#pragma once

#include "datamodel/Objects/descriptions/IProductInfo.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/values/TStoredValue.h"

#include <string>

namespace Vantor::DataModel::Objects {

/// The copy of a product's description that a display keeps.
class CProductInfo : public virtual IConstProductInfo {
public:
    CProductInfo(const char* vendor, const char* name, const char* version, const char* copyright,
                 const char* comment);
    explicit CProductInfo(const IConstProductInfo& source);
    CProductInfo(const CProductInfo& source);
    // Replacing the contents goes through CopyFrom, which keeps the event and its listeners in
    // place.
    CProductInfo& operator=(const CProductInfo&) = delete;

    const char* GetName() const override { return name_.Get(); }
    const char* GetComment() const override { return comment_.Get(); }
    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }
    const char* GetVendor() const override { return vendor_.c_str(); }
    /// The name where there is no shorter one.
    const char* GetShortName() const override;
    const char* GetVersion() const override { return version_.Get(); }
    const char* GetCopyright() const override { return copyright_.Get(); }

    void CopyFrom(const IConstProductInfo& source);

private:
    void Replace(Core::TStoredValue<const char*>& text, const char* source);
    void ReplaceIfOther(std::string& text, const char* source);

    std::string vendor_;
    // Empty means that there is no separate short name.
    std::string shortName_;
    Core::TStoredValue<const char*> name_;
    Core::TStoredValue<const char*> version_;
    Core::TStoredValue<const char*> copyright_;
    Core::TStoredValue<const char*> comment_;
    // Mutable because GetChangedEvent is const, yet hands out the event for changing use.
    mutable Core::CEventProvider changedEvent_;
};

} // namespace Vantor::DataModel::Objects
