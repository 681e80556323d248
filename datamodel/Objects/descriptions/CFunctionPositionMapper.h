#pragma once

#include "datamodel/Objects/descriptions/CLinearPositionMapper.h"

#include <memory>

namespace Vantor::Math {
class IFunction;
}

namespace Vantor::DataModel::Objects {

/// Gives a knob a curved law: the linear law with a function of the position in front of it, and
/// that function's inverse behind it on the way back.
class CFunctionPositionMapper : public virtual IParamPositionMapper {
public:
    /// Takes over both functions: a shared one is passed as a clone.
    CFunctionPositionMapper(int type, const Math::IFunction* positionToValue,
                            const Math::IFunction* valueToPosition, double min, double max);
    ~CFunctionPositionMapper() override;

    double ValueToPosition(double value) const override;
    double PositionToValue(double position) const override;
    IParamPositionMapper* Clone() const override;

private:
    CFunctionPositionMapper(const CFunctionPositionMapper& other);

    CLinearPositionMapper linear_;
    std::unique_ptr<const Math::IFunction> positionToValue_;
    std::unique_ptr<const Math::IFunction> valueToPosition_;
};

} // namespace Vantor::DataModel::Objects
