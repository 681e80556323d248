#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/TCaptureObjectLink.h"
#include "foundation/Core/IRefreshTime.h"
#include "foundation/System/timers/CPreciseCPUWatch.h"
#include "foundation/System/timers/ITimerProvider.h"

namespace Vantor::DataModel::Objects {

/// Lets a parameter glide to the value of another one: each change of the source starts a move of
/// the target, from where it stands, straight in time, within 250 ms unless set otherwise. The
/// target's edit gesture lasts until its move has ended, but no longer than one duration after
/// the source's.
///
/// The timers outlive the link and run on the thread that changes the source. A move that has begun
/// goes on while the link is paused or disabled.
class CCaptureParamTimeLink : public TBaseCaptureObjectLink<IConstCaptureParam, ICaptureParam>,
                              public virtual Core::IRefreshTime {
public:
    explicit CCaptureParamTimeLink(System::ITimerProvider* timers,
                                   const IConstCaptureParam* source = nullptr,
                                   ICaptureParam* target = nullptr);
    ~CCaptureParamTimeLink() override;

    /// What has given the source another value meanwhile, such as an undo, has ended the move, too.
    void Pause(bool isPaused) override;

    /// Starts a move.
    void Update() override;

    void SetRefreshTime(int ms) override;
    int GetRefreshTime() const override { return refreshTime_; }

    /// Up to 0 the target jumps, and so does a move on its way.
    void SetDuration(int ms);

    /// True while the link itself writes the target.
    bool IsStepping() const { return isStepping_; }

protected:
    void OnSourceBeginCapture() override;
    void OnSourceEndCapture() override;
    void OnTargetAttached() override { EndMove(); }

private:
    void OnTimer();
    void Step();
    double GetProgress() const;
    bool StepTo(double progress);
    void EndMove();
    void EndIfPending();

    System::ITimerProvider* timers_;
    Core::TCommand<CCaptureParamTimeLink> timer_;
    System::CPreciseCPUWatch clock_; // since the begin of the move
    System::CPreciseCPUWatch sinceSourceEnd_;
    int duration_ = 250;
    int refreshTime_ = 0;
    double start_ = 0;
    double goal_ = 0;
    bool isMoving_ = false;
    bool isStepping_ = false;
    bool isEndPending_ = false; // the source's gesture ended during a move
};

} // namespace Vantor::DataModel::Objects
