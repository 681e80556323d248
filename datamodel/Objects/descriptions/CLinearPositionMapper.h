#pragma once

#include "datamodel/Objects/descriptions/IParamPositionMapper.h"

namespace Vantor::DataModel::Objects {

/// Maps the range of a parameter evenly to the positions 0 to 1. Values are snapped to the type on
/// both ways.
class CLinearPositionMapper : public virtual IParamPositionMapper {
public:
    CLinearPositionMapper(int type, double min, double max);

    double ValueToPosition(double value) const override;
    double PositionToValue(double position) const override;
    IParamPositionMapper* Clone() const override;

    void SetType(int type) { type_ = type; }
    void SetMin(double min);
    void SetMax(double max);

private:
    void UpdateScale();

    int type_;
    double min_;
    double max_;
    double scale_ = 1;
};

} // namespace Vantor::DataModel::Objects
