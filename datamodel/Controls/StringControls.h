#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/TCaptureEvents.h"
#include "foundation/Core/IConnect.h"
#include "foundation/Core/events/TListener.h"

namespace Vantor::DataModel::Controls {

/// How a widget sees a string, the source: it shows the source's text and description and can move
/// to another source, which it announces when the text differs. Its gesture is its own. The source
/// must outlive it or be replaced first.
class CBaseStringViewer : public TCaptureEvents<Objects::IConstCaptureString> {
public:
    const char* GetValue() const override { return source_->GetValue(); }
    const Objects::IConstStringInfo& GetInfo() const override { return source_->GetInfo(); }

protected:
    explicit CBaseStringViewer(const Objects::IConstCaptureString* source);

    void SetSource(const Objects::IConstCaptureString& source);

private:
    const Objects::IConstCaptureString* source_;
    Core::TListener<CBaseStringViewer> valueListener_;
};

class CStringViewer : public CBaseStringViewer,
                      public virtual Core::TIConnect<Objects::IConstCaptureString> {
public:
    explicit CStringViewer(const Objects::IConstCaptureString* source)
        : CBaseStringViewer(source) {}

    void Connect(Objects::IConstCaptureString& source) override { SetSource(source); }
};

/// Writes its source too. A gesture on the control is one on the source.
class CStringControl : public CBaseStringViewer,
                       public virtual Objects::ICaptureString,
                       public virtual Core::TIConnect<Objects::ICaptureString> {
public:
    explicit CStringControl(Objects::ICaptureString* source)
        : CBaseStringViewer(source), source_(source) {}

    /// Ends the gesture.
    void Connect(Objects::ICaptureString& source) override;

    void SetValue(const char* text) override { source_->SetValue(text); }
    void BeginCapture() override;
    void EndCapture() override;

private:
    Objects::ICaptureString* source_;
};

} // namespace Vantor::DataModel::Controls
