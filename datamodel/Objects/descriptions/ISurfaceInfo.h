#pragma once

#include "datamodel/IObjectInfo.h"

namespace Vantor::Math {
class IBinaryFunction;
}

namespace Vantor::DataModel::Objects {

class IConstParamInfo;

/// Describes a function z = f(x, y) by its axes. Name and comment may be null.
class IConstSurfaceInfo : public virtual IConstObjectInfo {
public:
    virtual const IConstParamInfo& GetXInfo() const = 0;
    virtual const IConstParamInfo& GetYInfo() const = 0;
    virtual const IConstParamInfo& GetZInfo() const = 0;
    /// Valid until the description changes.
    virtual const Math::IBinaryFunction& GetDefaultFunction() const = 0;
};

} // namespace Vantor::DataModel::Objects
