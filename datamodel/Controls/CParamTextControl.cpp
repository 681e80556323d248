/*
 * Keeps a parameter's value as text and fires when that text changes. Parameter and converter both
 * trigger Update, which formats the value anew; a new description gets there by way of the
 * converter. The control also works in the other direction: it parses typed text, clamps the
 * number and writes it.
 */
#include "datamodel/Controls/CParamTextControl.h"

#include "datamodel/Objects/captured/CCaptureParam.h"
#include "datamodel/Objects/texts/ValueText.h"
#include "foundation/Core/CCharString.h"

#include <cmath>

namespace Vantor::DataModel::Controls {

CBaseParamTextViewer::CBaseParamTextViewer(const Objects::IConstCaptureParam* param)
    : paramListener_(this, &CBaseParamTextViewer::Update,
                     &CBaseParamTextViewer::OnParamBeginCapture,
                     &CBaseParamTextViewer::OnParamEndCapture),
      infoListener_(this, &CBaseParamTextViewer::SyncParamInfo),
      converterListener_(this, &CBaseParamTextViewer::Update) {
    if (Objects::IsWhole(param->GetInfo().GetType())) converter_.SetFormat("%.0f");
    // Has to precede SetParam, which does not call Update itself and relies on the converter's
    // event for the first text.
    converterListener_.ListenTo(&converter_.GetChangedEvent());
    SetParam(*param);
}

void CBaseParamTextViewer::SetParam(const Objects::IConstCaptureParam& param) {
    param_ = &param;
    paramListener_.ListenTo(&param);
    infoListener_.ListenTo(&param.GetInfo().GetChangedEvent());
    SyncParamInfo();
}

void CBaseParamTextViewer::Update() {
    std::string text = ShowValue(converter_, param_->GetValue());
    if (text == text_) return;
    text_ = std::move(text);
    valueChangedEvent_.Notify();
}

void CParamTextControl::Connect(Objects::ICaptureParam& param) {
    // Only a gesture begun here is ended; one that another control holds on the old parameter goes
    // on.
    if (isCaptureBegun_) EndCapture();
    param_ = &param;
    SetParam(param);
}

void CParamTextControl::BeginCapture() {
    isCaptureBegun_ = true;
    param_->BeginCapture();
}

void CParamTextControl::EndCapture() {
    isCaptureBegun_ = false;
    param_->EndCapture();
}

void CParamTextControl::SetValue(const char* text) {
    // A value of 0.123 may show as 0.1, and entering the same text again must not overwrite it
    // with 0.1.
    if (text_ == Core::OrEmpty(text)) return;
    text_ = Core::OrEmpty(text);
    double value = 0;
    const bool isNumber = converter_.FromText(text_.c_str(), &value) && !std::isnan(value);
    const auto write = [&] { param_->SetValue(ClampToRange(param_->GetInfo(), value)); };
    // The change may be the end of the widget.
    if (isNumber && !life_.Survives(write)) return;
    // When the input does not parse, listeners first hear of the typed text; Update then restores
    // the text of the unchanged value and fires again.
    valueChangedEvent_.Notify();
    Update();
}

} // namespace Vantor::DataModel::Controls
