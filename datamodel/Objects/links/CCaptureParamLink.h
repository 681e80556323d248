#pragma once

#include "datamodel/CReverse.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/EParamValueCurve.h"
#include "datamodel/TCaptureObjectLink.h"
#include "foundation/Core/TOwnership.h"

namespace Vantor::DataModel::Objects {

/// Drives a parameter by another one: through a function, over the values or over their places in
/// the two ranges, and optionally mirrored. In diff mode the target moves by what the source moves,
/// from wherever it stands.
///
/// New settings and a new range of the target apply to the current value at once.
class CCaptureParamLink : public TBaseCaptureObjectLink<IConstCaptureParam, ICaptureParam>,
                          public CReverse {
public:
    explicit CCaptureParamLink(const IConstCaptureParam* source = nullptr,
                               ICaptureParam* target = nullptr);
    ~CCaptureParamLink() override;

    void Update() override;

    /// The function may not be null.
    void SetFunction(const Math::IFunction* function, bool owned);
    void SetResponseCurve(EParamValueCurve curve);
    void SetNormalized(bool isNormalized);
    void SetDiffMode(bool isDiffMode);
    bool IsDiffMode() const { return isDiffMode_; }

protected:
    void ApplyReverse() override { UpdateUnlessTriggeredOnModify(); }
    void OnEnabled() override { lastSourceValue_ = source_->GetValue(); }
    void OnTargetAttached() override;

private:
    double MapValue(double value) const;
    void OnTargetInfoChanged();

    Core::TOwnership<const Math::IFunction> function_;
    std::size_t functionBytes_ = 0;
    bool isNormalized_ = false;
    bool isDiffMode_ = false;
    double lastSourceValue_ = 0;
    Core::TListener<CCaptureParamLink> targetInfoListener_;
};

} // namespace Vantor::DataModel::Objects
