/*
 * Keeps a cached position in step with a parameter: changes of the parameter's value, its
 * description or the axis settings lead to Update, which recomputes the position and announces it
 * only when it differs.
 */
#include "datamodel/Controls/CParamViewer.h"

namespace Vantor::DataModel::Controls {

CBaseParamViewer::CBaseParamViewer(const Objects::IConstCaptureParam* param)
    : CParamViewerConfig(&param->GetInfo()),
      paramListener_(this, &CBaseParamViewer::Update, &CBaseParamViewer::OnParamBeginCapture,
                     &CBaseParamViewer::OnParamEndCapture),
      configListener_(this, &CBaseParamViewer::Update) {
    // Must come before SetParam, whose SetParamInfo call then computes the first position through
    // Update.
    configListener_.ListenTo(&GetChangedEvent());
    SetParam(*param);
}

void CBaseParamViewer::SetParam(const Objects::IConstCaptureParam& param) {
    // Set first, since the notifications below end in Update, which reads param_.
    param_ = &param;
    paramListener_.ListenTo(&param);
    if (param.IsCaptured())
        positionCapture_.BeginCapture();
    else
        positionCapture_.EndCapture();
    SetParamInfo(param.GetInfo());
}

void CBaseParamViewer::Update() {
    const double position = ValueToPosition(true, param_->GetValue());
    if (position == position_) return;
    position_ = position;
    positionChangedEvent_.Notify();
}

} // namespace Vantor::DataModel::Controls
