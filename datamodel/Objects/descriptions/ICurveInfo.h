#pragma once

#include "datamodel/IObjectInfo.h"

namespace Vantor::Math {
class IFunction;
}

namespace Vantor::DataModel::Objects {

class IConstParamInfo;

/// Describes a function of one variable by its axes. Name and comment may be null.
class IConstCurveInfo : public virtual IConstObjectInfo {
public:
    virtual const IConstParamInfo& GetXInfo() const = 0;
    virtual const IConstParamInfo& GetYInfo() const = 0;
    /// Valid until the description changes.
    virtual const Math::IFunction& GetDefaultFunction() const = 0;
};

} // namespace Vantor::DataModel::Objects
