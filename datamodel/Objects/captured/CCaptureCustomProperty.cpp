/*
 * Wraps the given value or, for null, a newly made empty one. Nobody else holds the new one, so it
 * is owned whatever the flag says.
 */
#include "datamodel/Objects/captured/CCaptureCustomProperty.h"

#include "datamodel/Objects/captured/CEmptyDynamicPropertyValue.h"

namespace Vantor::DataModel::Objects {

CConstCaptureCustomProperty::CConstCaptureCustomProperty(const IDynamicPropertyValue* value,
                                                         bool owned)
    : TConstCaptureClone(value ? value : new CEmptyDynamicPropertyValue, owned || !value) {}

} // namespace Vantor::DataModel::Objects
