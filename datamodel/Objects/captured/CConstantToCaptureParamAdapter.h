#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "datamodel/TCaptureEvents.h"
#include "foundation/Core/TOwnership.h"
#include "math/IConstant.h"

namespace Vantor::DataModel::Objects {

/// Shows a constant of a formula as a read-only parameter. It reads the constant on every call and
/// tells nobody when the constant changes.
class CConstantToCaptureParamAdapter : public TDescribedCapture<IConstCaptureParam, CParamInfo> {
public:
    /// Null gives 0.
    CConstantToCaptureParamAdapter(const Math::IConstant* constant, bool owned);

    double GetValue() const override { return constant_->GetValue(); }

private:
    Core::TOwnership<const Math::IConstant> constant_;
};

} // namespace Vantor::DataModel::Objects
