#include "datamodel/Objects/descriptions/SnapValueToType.h"

#include "datamodel/Objects/descriptions/IParamInfo.h"

#include <cmath>

namespace Vantor::DataModel::Objects {

double SnapValueToType(int type, double value, double min, double max) {
    switch (type) {
    case kBoolean:
    case kBoolean2:
        return value - min > (max - min) * 0.5 ? max : min;
    case kInteger:
        // Halves away from zero. Subtracting from zero gives a plain zero where negating would give
        // one that shows as "-0".
        return value < 0 ? 0.0 - std::floor(0.5 - value) : std::floor(value + 0.5);
    default:
        return value;
    }
}

} // namespace Vantor::DataModel::Objects
