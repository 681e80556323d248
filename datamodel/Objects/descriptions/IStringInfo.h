/*
 * Extends an object's description with the text a string has by default.
 */
#pragma once

#include "datamodel/IObjectInfo.h"

namespace Vantor::DataModel::Objects {

class IConstStringInfo : public virtual IConstObjectInfo {
public:
    virtual const char* GetDefaultValue() const = 0;
};

} // namespace Vantor::DataModel::Objects
