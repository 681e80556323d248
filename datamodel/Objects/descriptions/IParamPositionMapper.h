#pragma once

namespace Vantor::DataModel::Objects {

/// The law between a parameter's value and the position (0 to 1) of its knob or of the host's
/// automation. Neither direction clamps: limiting to the range is the caller's business.
class IParamPositionMapper {
public:
    virtual double ValueToPosition(double value) const = 0;
    virtual double PositionToValue(double position) const = 0;
    virtual IParamPositionMapper* Clone() const = 0;
    virtual ~IParamPositionMapper() = default;
};

} // namespace Vantor::DataModel::Objects
