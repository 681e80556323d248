#pragma once

#include "datamodel/CObjectInfo.h"
#include "datamodel/Objects/captured/IDynamicPropertyValue.h"
#include "datamodel/Objects/descriptions/ICustomPropertyInfo.h"

#include <memory>

namespace Vantor::DataModel::Objects {

/// The description of a custom property. The inputs of filters start with its default; a
/// CCaptureCustomProperty starts empty whatever it says.
class CCustomPropertyInfo : public CObjectInfo, public virtual IConstCustomPropertyInfo {
public:
    CCustomPropertyInfo();
    explicit CCustomPropertyInfo(const IConstCustomPropertyInfo& source);
    CCustomPropertyInfo(const CCustomPropertyInfo& source);
    CCustomPropertyInfo& operator=(const CCustomPropertyInfo& source);

    const IDynamicPropertyValue& GetDefaultValue() const override { return *defaultValue_; }

    using CObjectInfo::CopyFrom;
    void CopyFrom(const IConstCustomPropertyInfo& source);

private:
    std::unique_ptr<const IDynamicPropertyValue> defaultValue_;
};

} // namespace Vantor::DataModel::Objects
