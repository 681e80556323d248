/*
 * Extends an object's description with the dynamic value a custom property has by default.
 */
#pragma once

#include "datamodel/IObjectInfo.h"

namespace Vantor::DataModel::Objects {

class IDynamicPropertyValue;

class IConstCustomPropertyInfo : public virtual IConstObjectInfo {
public:
    virtual const IDynamicPropertyValue& GetDefaultValue() const = 0;
};

} // namespace Vantor::DataModel::Objects
