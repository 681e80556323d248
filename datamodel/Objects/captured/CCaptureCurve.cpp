/*
 * Builds a curve around the given function or, for null, around a clone of the shared identity.
 * That clone has no other owner, so null overrides the ownership flag.
 */
#include "datamodel/Objects/captured/CCaptureCurve.h"

#include "math/FunctionsLibrary.h"
#include "math/TFunction.h"

namespace Vantor::DataModel::Objects {

CConstCaptureCurve::CConstCaptureCurve(const Math::IFunction* function, bool owned)
    : TConstCaptureClone(
          function ? function
                   : Math::TFunction<&Math::FunctionsLibrary::Identity>::GetInstance()->Clone(),
          owned || !function) {}

} // namespace Vantor::DataModel::Objects
