/*
 * Writes a parameter's value into a string through a converter. A change of the converter leads to
 * Update, while a change of the source's description goes to the converter.
 */
#include "datamodel/Objects/links/CCaptureParamToStringLink.h"

#include "datamodel/Objects/texts/ValueText.h"

namespace Vantor::DataModel::Objects {

CCaptureParamToStringLink::CCaptureParamToStringLink(const IConstCaptureParam* source,
                                                     ICaptureString* target)
    : converterListener_(this, &CCaptureParamToStringLink::UpdateUnlessTriggeredOnModify),
      sourceInfoListener_(this, &CCaptureParamToStringLink::SyncParamInfo) {
    converterListener_.ListenTo(&converter_.GetChangedEvent());
    SetSource(source);
    SetTarget(target);
}

void CCaptureParamToStringLink::Update() {
    if (!source_ || !target_) return;
    const std::string text = ShowValue(converter_, source_->GetValue());
    // The text's length is charged to the change step; if Spend refuses it, the target keeps its
    // old text.
    if (CChangeStep().Spend(text.size())) target_->SetValue(text.c_str());
}

void CCaptureParamToStringLink::OnSourceAttached() {
    sourceInfoListener_.ListenTo(source_ ? &source_->GetInfo().GetChangedEvent() : nullptr);
    SyncParamInfo();
}

void CCaptureParamToStringLink::SyncParamInfo() {
    // Without a source, a default description takes the place of the last one's.
    if (source_)
        converter_.SetParamInfo(source_->GetInfo());
    else
        converter_.SetParamInfo(CParamInfo());
}

} // namespace Vantor::DataModel::Objects
