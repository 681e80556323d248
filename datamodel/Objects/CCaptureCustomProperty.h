#pragma once

#include "datamodel/Objects/CCustomPropertyInfo.h"
#include "datamodel/Objects/ICaptureObjects.h"
#include "datamodel/Objects/TCaptureClone.h"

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
