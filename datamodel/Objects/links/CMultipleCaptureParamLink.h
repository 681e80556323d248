#pragma once

#include "datamodel/CReverse.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/links/MergeFunctions.h"
#include "datamodel/TMultipleCaptureObjectLink.h"

namespace Vantor::DataModel::Objects {

/// Sets parameters to the merged value of others; normalized, it merges the places in their ranges.
///
/// With a trigger range only sources whose value lies in it start an update. So a group of buttons,
/// all of them sources and destinations, can switch off the others when one is switched on.
class CMultipleCaptureParamLink
    : public TMultipleCaptureObjectLink<IConstCaptureParam, ICaptureParam>,
      public CReverse {
public:
    void SetMergeFunction(MergeFunction function);
    void SetNormalized(bool isNormalized);

    // Values or, normalized, places in the range from 0 to 1.
    void SetTriggerMin(double min) { triggerMin_ = min; }
    void SetTriggerMax(double max) { triggerMax_ = max; }
    void EnableTriggerMin(bool isEnabled) { hasTriggerMin_ = isEnabled; }
    void EnableTriggerMax(bool isEnabled) { hasTriggerMax_ = isEnabled; }

protected:
    void Update(const IConstCaptureParam* changed) override;
    void ApplyReverse() override { UpdateForSettings(); }

private:
    double GetComparableValue(const IConstCaptureParam& param) const;
    bool IsInTriggerRange(const IConstCaptureParam& param) const;
    double ComputeMergedValue() const;

    MergeFunction merge_ = MergeMax;
    bool isNormalized_ = false;
    double triggerMin_ = 0;
    double triggerMax_ = 0;
    bool hasTriggerMin_ = false;
    bool hasTriggerMax_ = false;
};

} // namespace Vantor::DataModel::Objects
