#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/texts/CParamDataToText.h"
#include "datamodel/TCaptureListener.h"
#include "foundation/Core/IConnect.h"
#include "foundation/Core/IUpdate.h"
#include "foundation/Core/events/CLifeGuard.h"

namespace Vantor::DataModel::Controls {

class IParamTextViewer : public virtual TIConstCaptureValue<const char*> {
public:
    virtual const Objects::IConstCaptureParam* GetParam() const = 0;
};

class IParamTextControl : public virtual IParamTextViewer,
                          public virtual TICaptureValue<const char*> {
public:
    virtual Objects::ICaptureParam* GetControlledParam() const = 0;
};

/// A parameter as the text that a widget shows. The text follows the value, the description and the
/// settings of the converter; the gesture is the parameter's. The parameter must outlive the viewer
/// or be replaced first.
class CBaseParamTextViewer : public virtual IParamTextViewer, public virtual Core::IUpdate {
public:
    const Objects::IConstCaptureParam* GetParam() const override { return param_; }
    const char* GetValue() const override { return text_.c_str(); }
    Core::IEventProvider& GetValueChangedEvent() const override { return valueChangedEvent_; }
    Core::IEventProvider& GetBeginCaptureEvent() const override { return beginCaptureEvent_; }
    Core::IEventProvider& GetEndCaptureEvent() const override { return endCaptureEvent_; }
    bool IsCaptured() const override { return param_->IsCaptured(); }

    void Update() override;

    Objects::CParamDataToText& GetConverter() { return converter_; }

protected:
    explicit CBaseParamTextViewer(const Objects::IConstCaptureParam* param);

    void SetParam(const Objects::IConstCaptureParam& param);

    std::string text_;
    mutable Core::CEventProvider valueChangedEvent_;
    Objects::CParamDataToText converter_{"%.1f", false, "{text_value} {unit}"};

private:
    void SyncParamInfo() { converter_.SetParamInfo(param_->GetInfo()); }
    void OnParamBeginCapture() { beginCaptureEvent_.Notify(); }
    void OnParamEndCapture() { endCaptureEvent_.Notify(); }

    const Objects::IConstCaptureParam* param_;
    mutable Core::CEventProvider beginCaptureEvent_;
    mutable Core::CEventProvider endCaptureEvent_;
    TCaptureListener<CBaseParamTextViewer> paramListener_;
    Core::TListener<CBaseParamTextViewer> infoListener_;
    Core::TListener<CBaseParamTextViewer> converterListener_;
};

class CParamTextViewer : public CBaseParamTextViewer,
                         public virtual Core::TIConnect<Objects::IConstCaptureParam> {
public:
    explicit CParamTextViewer(const Objects::IConstCaptureParam* param)
        : CBaseParamTextViewer(param) {}

    void Connect(Objects::IConstCaptureParam& param) override { SetParam(param); }
};

/// Writes the parameter too: what was typed gives way to the text of the value that it led to.
class CParamTextControl : public CBaseParamTextViewer,
                          public virtual IParamTextControl,
                          public virtual Core::TIConnect<Objects::ICaptureParam> {
public:
    explicit CParamTextControl(Objects::ICaptureParam* param)
        : CBaseParamTextViewer(param), param_(param) {}

    void Connect(Objects::ICaptureParam& param) override;
    Objects::ICaptureParam* GetControlledParam() const override { return param_; }

    /// A text that is not understood leaves the parameter alone, and so does the one that is shown,
    /// which need not read as the value that it stands for.
    void SetValue(const char* text) override;
    void BeginCapture() override;
    void EndCapture() override;

private:
    Objects::ICaptureParam* param_;
    bool isCaptureBegun_ = false; // by this control
    Core::CLifeGuard life_;
};

} // namespace Vantor::DataModel::Controls
