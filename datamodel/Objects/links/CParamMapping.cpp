/*
 * Converts values between two parameters, either directly or by way of their places in the two
 * ranges. Map applies the function and then the reversal; MapBack takes them in the opposite
 * order, and its starting range is the one that Map ended in.
 */
#include "datamodel/Objects/links/CParamMapping.h"

#include "datamodel/ClampPosition.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "math/FunctionsLibrary.h"
#include "math/IFunction.h"

namespace Vantor::DataModel::Objects {

namespace {

double ToPosition(double value, const IConstParamInfo& info) {
    return Math::FunctionsLibrary::Normalize(value, info.GetMin(), info.GetMax());
}

double FromPosition(double position, const IConstParamInfo& info) {
    // Clamped because the function may return a position outside 0 to 1.
    return Math::FunctionsLibrary::Denormalize(ClampPosition(position, 0), info.GetMin(),
                                               info.GetMax());
}

double Mirror(double value, const IConstParamInfo& info) {
    // In a range from 2 to 10, 3 becomes 9.
    return info.GetMin() + info.GetMax() - value;
}

} // namespace

double CParamMapping::Map(double value, const IConstParamInfo& from,
                          const IConstParamInfo& to) const {
    if (isNormalized) {
        const double position = function.Evaluate(ToPosition(value, from));
        return FromPosition(isReversed ? 1 - position : position, to);
    }
    const double mapped = function.Evaluate(value);
    return isReversed ? Mirror(mapped, to) : mapped;
}

double CParamMapping::MapBack(double value, const IConstParamInfo& from,
                              const IConstParamInfo& to) const {
    if (isNormalized) {
        const double position = ToPosition(value, from);
        return FromPosition(function.Evaluate(isReversed ? 1 - position : position), to);
    }
    // Doubling, reversed over 0 to 10, maps 3 to 6 and then to 4; here 4 mirrors to 6 and halving
    // gives 3.
    return function.Evaluate(isReversed ? Mirror(value, from) : value);
}

} // namespace Vantor::DataModel::Objects
