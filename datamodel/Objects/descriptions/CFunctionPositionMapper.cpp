/*
 * Bends the even mapping of a range with a pair of functions that work on positions. Towards the
 * value the function comes first and the linear law second; the way back runs in reverse order, so
 * the two functions must be inverses of each other.
 */
#include "datamodel/Objects/descriptions/CFunctionPositionMapper.h"

#include "math/IFunction.h"

namespace Vantor::DataModel::Objects {

CFunctionPositionMapper::CFunctionPositionMapper(int type, const Math::IFunction* positionToValue,
                                                 const Math::IFunction* valueToPosition, double min,
                                                 double max)
    : linear_(type, min, max), positionToValue_(positionToValue),
      valueToPosition_(valueToPosition) {}

// Each copy needs its own functions, since both are deleted with their mapper.
CFunctionPositionMapper::CFunctionPositionMapper(const CFunctionPositionMapper& other)
    : linear_(other.linear_), positionToValue_(other.positionToValue_->Clone()),
      valueToPosition_(other.valueToPosition_->Clone()) {}

// Defined here because deleting the functions needs the full IFunction, which the header only
// declares.
CFunctionPositionMapper::~CFunctionPositionMapper() = default;

double CFunctionPositionMapper::ValueToPosition(double value) const {
    return valueToPosition_->Evaluate(linear_.ValueToPosition(value));
}

double CFunctionPositionMapper::PositionToValue(double position) const {
    // With a squaring function and a range of 0 to 10, position 0.5 becomes 0.25 and then 2.5.
    return linear_.PositionToValue(positionToValue_->Evaluate(position));
}

IParamPositionMapper* CFunctionPositionMapper::Clone() const {
    return new CFunctionPositionMapper(*this);
}

} // namespace Vantor::DataModel::Objects
