#pragma once

#include "datamodel/IObjectInfo.h"

namespace Vantor::DataModel::Objects {

/// Describes a product: its name and, as the comment, what it is. Texts may be null.
class IConstProductInfo : public virtual IConstObjectInfo {
public:
    virtual const char* GetVendor() const = 0;
    virtual const char* GetShortName() const = 0;
    virtual const char* GetVersion() const = 0;
    virtual const char* GetCopyright() const = 0;
};

} // namespace Vantor::DataModel::Objects
