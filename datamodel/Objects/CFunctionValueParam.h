#pragma once

#include "datamodel/Objects/CParamInfo.h"
#include "datamodel/Objects/ICaptureObjects.h"
#include "datamodel/Objects/TFunctionInfo.h"
#include "datamodel/TCaptureEvents.h"
#include "datamodel/TICaptureObjectWrapper.h"
#include "foundation/Core/TCommand.h"

namespace Vantor::DataModel::Objects {

/// The base of read-only parameters that show the value of a curve or surface at the values of
/// other parameters. Such a parameter describes itself like the function's value axis, shows that
/// axis's default while a source is missing, and is captured while any source is.
///
/// It owns no source and lives on their thread. Rebinding one tells no listener of a new value.
class CFunctionValueParam
    : public TDescribedCapture<TIConstCaptureObjectWrapper<double, IConstParamInfo>, CParamInfo> {
protected:
    /// A source, or none: passes on its new values and its gesture.
    template <typename Object>
    class TSource {
    public:
        explicit TSource(CFunctionValueParam* owner)
            : owner_(owner), valueListener_(owner, &CFunctionValueParam::NotifyValueChanged),
              beginListener_(this, &TSource::OnBegin), endListener_(this, &TSource::OnEnd) {}

        const Object* Get() const { return object_; }

        void Bind(const Object* object) {
            if (object_) Unbind();
            object_ = object;
            if (!object) return;
            object->GetValueChangedEvent().Connect(&valueListener_);
            object->GetBeginCaptureEvent().Connect(&beginListener_);
            object->GetEndCaptureEvent().Connect(&endListener_);
        }

    private:
        void Unbind() {
            object_->GetValueChangedEvent().DisconnectAll(&valueListener_);
            object_->GetBeginCaptureEvent().DisconnectAll(&beginListener_);
            object_->GetEndCaptureEvent().DisconnectAll(&endListener_);
            OnEnd(); // this source's end would never be heard
        }

        void OnBegin() {
            if (captured_) return;
            captured_ = true;
            owner_->OnSourceCaptured();
        }

        void OnEnd() {
            if (!captured_) return;
            captured_ = false;
            owner_->OnSourceReleased();
        }

        CFunctionValueParam* owner_;
        const Object* object_ = nullptr;
        bool captured_ = false;
        Core::TCommand<CFunctionValueParam> valueListener_;
        Core::TCommand<TSource> beginListener_;
        Core::TCommand<TSource> endListener_;
    };

    CFunctionValueParam();

    template <typename FunctionObject>
    void BindFunction(TSource<FunctionObject>& source, const FunctionObject* function) {
        if (source.Get()) source.Get()->GetInfo().GetChangedEvent().DisconnectAll(&infoListener_);
        source.Bind(function);
        if (!function) return;
        valueAxis_ = GetAxes(function->GetInfo()).back();
        CopyValueAxis();
        function->GetInfo().GetChangedEvent().Connect(&infoListener_);
    }

private:
    void OnSourceCaptured();
    void OnSourceReleased();
    void CopyValueAxis();

    int capturedSources_ = 0;
    const IConstParamInfo* valueAxis_ = nullptr;
    Core::TCommand<CFunctionValueParam> infoListener_;
};

/// y = f(x)
class CCaptureCurveValueParam : public CFunctionValueParam {
public:
    CCaptureCurveValueParam(const IConstCaptureCurve* curve, const IConstCaptureParam* x);
    ~CCaptureCurveValueParam() override;

    double GetValue() const override;
    void Disconnect() override;

    void SetCurve(const IConstCaptureCurve* curve) { BindFunction(curve_, curve); }
    void SetXParam(const IConstCaptureParam* param) { x_.Bind(param); }

private:
    TSource<IConstCaptureCurve> curve_;
    TSource<IConstCaptureParam> x_;
};

/// z = f(x, y)
class CCaptureSurfaceValueParam : public CFunctionValueParam {
public:
    CCaptureSurfaceValueParam(const IConstCaptureSurface* surface, const IConstCaptureParam* x,
                              const IConstCaptureParam* y);
    ~CCaptureSurfaceValueParam() override;

    double GetValue() const override;
    void Disconnect() override;

    void SetSurface(const IConstCaptureSurface* surface) { BindFunction(surface_, surface); }
    void SetXParam(const IConstCaptureParam* param) { x_.Bind(param); }
    void SetYParam(const IConstCaptureParam* param) { y_.Bind(param); }

private:
    TSource<IConstCaptureSurface> surface_;
    TSource<IConstCaptureParam> x_;
    TSource<IConstCaptureParam> y_;
};

} // namespace Vantor::DataModel::Objects
