/*
 * Moves a string viewer or control between sources, and passes a control's gesture on to its
 * source.
 */
#include "datamodel/Controls/StringControls.h"

#include <string>

namespace Vantor::DataModel::Controls {

CBaseStringViewer::CBaseStringViewer(const Objects::IConstCaptureString* source)
    : source_(source), valueListener_(this, &CBaseStringViewer::NotifyValueChanged) {
    valueListener_.ListenTo(&source->GetValueChangedEvent());
}

void CBaseStringViewer::SetSource(const Objects::IConstCaptureString& source) {
    // A copy, because GetValue reads from the new source after the switch.
    const std::string previousText = GetValue();
    source_ = &source;
    valueListener_.ListenTo(&source.GetValueChangedEvent());
    if (previousText != GetValue()) NotifyValueChanged();
}

void CStringControl::Connect(Objects::ICaptureString& source) {
    // Comes first so that the gesture ends on the source where it began.
    EndCapture();
    // Set before SetSource, whose notification may lead a listener to write.
    source_ = &source;
    SetSource(source);
}

void CStringControl::BeginCapture() {
    if (IsCaptured()) return;
    capture_.BeginCapture();
    source_->BeginCapture();
}

void CStringControl::EndCapture() {
    if (!IsCaptured()) return;
    capture_.EndCapture();
    source_->EndCapture();
}

} // namespace Vantor::DataModel::Controls
