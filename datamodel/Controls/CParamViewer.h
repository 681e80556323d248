/*
 * Joins an axis to a live parameter and caches where the parameter's value lies on it. Changes of
 * the value and of the axis both end in Update, while the parameter's gesture is mirrored in a
 * capture of its own. Replacing the parameter goes through SetParam, which moves listeners,
 * gesture state and description together.
 */
#pragma once

#include "datamodel/Controls/CParamViewerConfig.h"
#include "datamodel/Core/CCapture.h"
#include "datamodel/TCaptureListener.h"
#include "foundation/Core/IConnect.h"
#include "foundation/Core/IUpdate.h"

namespace Vantor::DataModel::Controls {

/// A parameter with its axis, kept up to date. The parameter must outlive the viewer or be replaced
/// first. Lives on the thread of its widget.
class CBaseParamViewer : public CParamViewerConfig,
                         public virtual IParamViewer,
                         public virtual Core::IUpdate {
public:
    const Objects::IConstCaptureParam* GetParam() const override { return param_; }
    double GetPosition() const override { return position_; }
    const Core::IConstCapture& GetPositionCapture() const override { return positionCapture_; }
    Core::IEventProvider& GetPositionChangedEvent() const override { return positionChangedEvent_; }

    Core::IEventProvider& GetBeginCaptureEvent() const override {
        return capture_.GetBeginCaptureEvent();
    }
    Core::IEventProvider& GetEndCaptureEvent() const override {
        return capture_.GetEndCaptureEvent();
    }
    bool IsCaptured() const override { return capture_.IsCaptured(); }

    void Update() override;

protected:
    // The parameter must not be null: its description is read before the body runs.
    explicit CBaseParamViewer(const Objects::IConstCaptureParam* param);

    void SetParam(const Objects::IConstCaptureParam& param);

    // Open to derived classes; neither SetParam nor the parameter's own gesture touches it.
    Core::CCapture capture_;
    Core::CCapture positionCapture_;

private:
    void OnParamBeginCapture() { positionCapture_.BeginCapture(); }
    void OnParamEndCapture() { positionCapture_.EndCapture(); }

    const Objects::IConstCaptureParam* param_;
    // The clamped result of the last Update. For a place beyond the visible part, call
    // ValueToPosition without clamping.
    double position_ = 0;
    mutable Core::CEventProvider positionChangedEvent_;
    // Declared behind the captures and the event that its callbacks use, so it is destroyed before
    // them.
    TCaptureListener<CBaseParamViewer> paramListener_;
    Core::TListener<CBaseParamViewer> configListener_;
};

/// For widgets that only show a parameter.
class CParamViewer : public CBaseParamViewer,
                     public virtual Core::TIConnect<Objects::IConstCaptureParam> {
public:
    explicit CParamViewer(const Objects::IConstCaptureParam* param) : CBaseParamViewer(param) {}

    void Connect(Objects::IConstCaptureParam& param) override { SetParam(param); }
};

} // namespace Vantor::DataModel::Controls
