/*
 * Gives the adapter a constant to read in every case: null is replaced by a new one, which the
 * adapter must own.
 */
#include "datamodel/Objects/captured/CConstantToCaptureParamAdapter.h"

#include "math/Constants.h"

namespace Vantor::DataModel::Objects {

CConstantToCaptureParamAdapter::CConstantToCaptureParamAdapter(const Math::IConstant* constant,
                                                               bool owned)
    : constant_(constant ? constant : new Math::CConstant, owned || !constant) {}

} // namespace Vantor::DataModel::Objects
