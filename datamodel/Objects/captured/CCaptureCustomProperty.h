#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/captured/TCaptureClone.h"
#include "datamodel/Objects/descriptions/CCustomPropertyInfo.h"

namespace Vantor::DataModel::Objects {

/// A described value of a type that only its users know.
class CConstCaptureCustomProperty
    : public TConstCaptureClone<IDynamicPropertyValue, IConstCaptureCustomProperty,
                                CCustomPropertyInfo> {
public:
    /// Null gives an empty value.
    explicit CConstCaptureCustomProperty(const IDynamicPropertyValue* value = nullptr,
                                         bool owned = false);
};

class CCaptureCustomProperty : public TCaptureClone<CConstCaptureCustomProperty,
                                                    IDynamicPropertyValue, ICaptureCustomProperty> {
};

} // namespace Vantor::DataModel::Objects
