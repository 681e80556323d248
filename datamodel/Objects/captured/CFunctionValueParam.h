#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "datamodel/Objects/descriptions/TFunctionInfo.h"
#include "datamodel/TCaptureEvents.h"
#include "datamodel/TCaptureListener.h"
#include "datamodel/TICaptureObjectWrapper.h"
#include "math/CFunctionSize.h"
#include "math/IBinaryFunction.h"
#include "math/IFunction.h"

#include <type_traits>

namespace Vantor::DataModel::Objects {

/// The base of read-only parameters that show the value of a curve or surface at the values of
/// other parameters. Such a parameter describes itself like the function's value axis, shows that
/// axis's default while a source is missing, and is captured while any source is. Reading it reads
/// the sources, which may be of this kind too; so it is a CChangeStep, and gives the default if
/// refused.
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
            : owner_(owner),
              listener_(this, &TSource::OnValueChanged, &TSource::OnBegin, &TSource::OnEnd) {}

        const Object* Get() const { return object_; }
        /// What it takes to evaluate a function; 0 for a parameter.
        std::size_t GetBytes() const { return bytes_; }

        void Bind(const Object* object) {
            object_ = object;
            Measure();
            listener_.ListenTo(object);
            OnEnd(); // that of the previous source would never be heard
        }

    private:
        void Measure() {
            if constexpr (!std::is_same_v<Object, IConstCaptureParam>) {
                bytes_ = object_ ? Math::CFunctionSize(object_->GetValue()).GetBytes() : 0;
                CChangeStep().Spend(bytes_);
            }
        }

        void OnValueChanged() {
            Measure();
            owner_->NotifyValueChanged();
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
        std::size_t bytes_ = 0;
        bool captured_ = false;
        TCaptureListener<TSource> listener_;
    };

    CFunctionValueParam();

    template <typename FunctionObject>
    void BindFunction(TSource<FunctionObject>& source, const FunctionObject* function) {
        source.Bind(function);
        infoListener_.ListenTo(function ? &function->GetInfo().GetChangedEvent() : nullptr);
        if (!function) return;
        valueAxis_ = GetAxes(function->GetInfo()).back();
        CopyValueAxis();
    }

private:
    void OnSourceCaptured();
    void OnSourceReleased();
    void CopyValueAxis();

    int capturedSources_ = 0;
    const IConstParamInfo* valueAxis_ = nullptr;
    Core::TListener<CFunctionValueParam> infoListener_;
};

/// y = f(x)
class CCaptureCurveValueParam : public CFunctionValueParam {
public:
    CCaptureCurveValueParam(const IConstCaptureCurve* curve, const IConstCaptureParam* x);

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
