/*
 * Builds a surface around the given function or, for null, around a clone of the shared average.
 * The clone is always owned, even if the flag says otherwise.
 */
#include "datamodel/Objects/captured/CCaptureSurface.h"

#include "math/FunctionsLibrary.h"
#include "math/TBinaryFunction.h"

namespace Vantor::DataModel::Objects {

CConstCaptureSurface::CConstCaptureSurface(const Math::IBinaryFunction* function, bool owned)
    : TConstCaptureClone(
          function
              ? function
              : Math::TBinaryFunction<&Math::FunctionsLibrary::Average>::GetInstance()->Clone(),
          owned || !function) {}

} // namespace Vantor::DataModel::Objects
