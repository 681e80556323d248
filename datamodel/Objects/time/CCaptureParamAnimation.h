#pragma once

#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "datamodel/Objects/time/CCaptureParamTimeLink.h"
#include "datamodel/TCaptureEvents.h"
#include "datamodel/TICaptureObjectWrapper.h"
#include "foundation/Core/values/CEnable.h"

namespace Vantor::DataModel::Objects {

/// Stands in front of a parameter, the target, so that writes glide instead of jump. It shows the
/// value that the target is heading for, unlimited, and follows the target when others change it.
///
/// While disabled the target jumps. The timers outlive the animation; the target does too or is
/// disconnected first.
class CCaptureParamAnimation
    : public TCaptureGesture<
          TDescribedCapture<TIConstCaptureObjectWrapper<double, IConstParamInfo>, CParamInfo>,
          TICaptureObjectWrapper<double, IConstParamInfo>>,
      public virtual Core::TIConnect<ICaptureParam>,
      public virtual Core::IEnable,
      public virtual IDisconnectAndPause,
      public virtual Core::IRefreshTime {
public:
    explicit CCaptureParamAnimation(System::ITimerProvider* timers,
                                    ICaptureParam* target = nullptr);

    /// Takes the target's description and value.
    void Connect(ICaptureParam& target) override;
    void Disconnect() override;

    double GetValue() const override { return value_; }
    void SetValue(double value) override;

    bool IsEnabled() const override { return enable_.IsEnabled(); }
    Core::IEventProvider& GetEnabledChangedEvent() const override {
        return enable_.GetEnabledChangedEvent();
    }
    void SetEnabled(bool isEnabled) override;

    void SetDuration(int ms);
    void SetRefreshTime(int ms) override { link_.SetRefreshTime(ms); }
    int GetRefreshTime() const override { return link_.GetRefreshTime(); }
    void Pause(bool isPaused) override { link_.Pause(isPaused); }

private:
    void FollowTarget();
    void CopyTargetInfo();

    double value_ = 0;
    bool isSettingValue_ = false;
    int duration_ = 250;
    Core::CEnable enable_;
    ICaptureParam* target_ = nullptr;
    Core::TListener<CCaptureParamAnimation> targetValueListener_;
    Core::TListener<CCaptureParamAnimation> targetInfoListener_;
    CCaptureParamTimeLink link_; // from this to the target
};

} // namespace Vantor::DataModel::Objects
