#pragma once

#include "datamodel/Controls/CParamViewer.h"
#include "foundation/Core/events/CLifeGuard.h"
#include "foundation/Core/values/CEnable.h"

namespace Vantor::DataModel::Controls {

/// Through this a widget writes its parameter. The gesture of the control is one on the parameter,
/// so a host sees one edit a drag. A parameter has one gesture for all of its controls: when
/// another has ended it, a control that is still held begins it again before it writes. The widget
/// ends its gestures before it destroys the control.
class CParamControl : public CBaseParamViewer,
                      public virtual IParamControl,
                      public virtual Core::TIConnect<Objects::ICaptureParam> {
public:
    explicit CParamControl(Objects::ICaptureParam* param)
        : CBaseParamViewer(param), param_(param) {}

    /// Ends the gesture.
    void Connect(Objects::ICaptureParam& param) override;
    Objects::ICaptureParam* GetControlledParam() const override { return param_; }

    void BeginCapture() override;
    void EndCapture() override;
    void SetPosition(double position) override;
    void ResetToDefault() override;
    /// For a value that is no position of the axis; whether the control is enabled or not.
    void Write(double value);

    void BeginPositionCapture() override { positionCapture_.BeginCapture(); }
    void EndPositionCapture() override { positionCapture_.EndCapture(); }

    /// Stays off where the parameter has no values between the steps.
    void SetFineMode(bool isFine) override;
    bool IsFineMode() const override { return isFine_; }
    void SetFineRatio(int ratio) override;
    int GetFineRatio() const override { return fineRatio_; }
    double GetPageRatio() const override { return 5; }

    bool IsEnabled() const override { return enable_.IsEnabled(); }
    Core::IEventProvider& GetEnabledChangedEvent() const override {
        return enable_.GetEnabledChangedEvent();
    }
    void SetEnabled(bool isEnabled) override { enable_.SetEnabled(isEnabled); }

private:
    Objects::ICaptureParam* param_;
    Core::CEnable enable_;
    int fineRatio_ = 10;
    bool isFine_ = false;
    Core::CLifeGuard life_;
};

} // namespace Vantor::DataModel::Controls
