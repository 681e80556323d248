#pragma once

#include "datamodel/CReverse.h"
#include "datamodel/Core/ICapture.h"
#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/EParamValueCurve.h"
#include "foundation/Core/values/IEnable.h"

namespace Vantor::DataModel::Controls {

/// The axis on which a widget shows a parameter: turns values into positions and back. A position
/// is a place in the visible part of the axis, from 0 to 1; values outside that part lie beyond.
///
/// Of the settings only real changes are announced, response curves excepted.
class IParamViewerConfig : public virtual IReverse {
public:
    virtual const Objects::IConstParamInfo* GetParamInfo() const = 0;

    virtual void SetResponseCurve(Objects::EParamValueCurve curve) = 0;
    /// The functions are borrowed.
    virtual void SetResponseCurveFunctions(const Math::IFunction* forward,
                                           const Math::IFunction* inverse) = 0;
    virtual void SetLogarithmic(bool isLogarithmic) = 0;
    /// Whether values lie where the parameter's own position mapper puts them. On a logarithmic
    /// axis they never do.
    virtual void SetUseParameterCurve(bool usesParameterCurve) = 0;

    /// At least 1. The offset says which part shows: 0 the start of the axis, 1 its end.
    virtual void SetZoom(double zoom) = 0;
    virtual double GetZoom() const = 0;
    virtual void SetOffset(double offset) = 0;
    virtual double GetOffset() const = 0;

    /// Positions zoom divides each step into more positions the larger the zoom is: as many as the
    /// zoom or, with a base factor above 1, as the largest power of that factor up to the zoom. The
    /// maximum limits them; -1 does not.
    virtual void SetPositionsZoomEnabled(bool isEnabled) = 0;
    virtual bool IsPositionsZoomEnabled() const = 0;
    virtual void SetPositionsZoomBaseFactor(int factor) = 0;
    virtual void SetMaxPositionsZoom(int zoom) = 0;

    /// How many positions the whole axis has; -1 is a continuous one. Parameters that are not
    /// continuous have at most one for each of their values.
    virtual void SetStepsCount(int count) = 0;
    virtual int GetStepsCount() const = 0;
    virtual int GetSubdividedStepsCount() const = 0;
    virtual double GetVisibleStepsCount() const = 0;
    virtual void ResetStepsCount() = 0;

    virtual double GetDefaultPosition(bool clamp) const = 0;
    // Where the axis begins and ends: also when it is reversed, the first is the lower one.
    virtual double GetMinPosition(bool clamp) const = 0;
    virtual double GetMaxPosition(bool clamp) const = 0;

    virtual double ValueToPosition(bool clamp, double value) const = 0;
    virtual double PositionToValue(double position) const = 0;

    /// Fires for every setting and every change of the description, behind the event of its own
    /// that a setting may have.
    virtual Core::IEventProvider& GetChangedEvent() const = 0;
    virtual Core::IEventProvider& GetZoomChangedEvent() const = 0;
    virtual Core::IEventProvider& GetOffsetChangedEvent() const = 0;
    virtual Core::IEventProvider& GetParamInfoChangedEvent() const = 0;
};

/// A parameter on its axis. The gesture of a viewer is its own; that of the parameter, whoever
/// makes it, is the position capture.
class IParamViewer : public virtual Core::IConstCapture, public virtual IParamViewerConfig {
public:
    virtual const Objects::IConstCaptureParam* GetParam() const = 0;
    virtual double GetPosition() const = 0;
    virtual const Core::IConstCapture& GetPositionCapture() const = 0;
    virtual Core::IEventProvider& GetPositionChangedEvent() const = 0;
};

/// A parameter that a widget changes by position.
class IParamControl : public virtual IParamViewer,
                      public virtual Core::ICapture,
                      public virtual Core::IEnable {
public:
    // Both do nothing while disabled. A drag goes between BeginCapture and EndCapture.
    virtual void SetPosition(double position) = 0;
    virtual void ResetToDefault() = 0;

    // Begin and end the position capture without a gesture on the parameter.
    virtual void BeginPositionCapture() = 0;
    virtual void EndPositionCapture() = 0;

    /// Divides the steps for precise dragging. A continuous axis has none: there the widget divides
    /// the way that the mouse goes.
    virtual void SetFineMode(bool isFine) = 0;
    virtual bool IsFineMode() const = 0;
    virtual void SetFineRatio(int ratio) = 0;
    virtual int GetFineRatio() const = 0;

    virtual Objects::ICaptureParam* GetControlledParam() const = 0;
    /// The steps that a page key moves.
    virtual double GetPageRatio() const = 0;
};

} // namespace Vantor::DataModel::Controls
