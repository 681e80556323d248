#pragma once

#include "datamodel/Controls/IParamViewer.h"

namespace Vantor::DataModel::Controls {

/// What a widget that draws a curve needs of it: the place of the curve's value for each place on
/// the argument's axis.
class ICurveViewer : public virtual Core::IConstCapture {
public:
    /// The direction of the argument's axis.
    virtual void SetOrientation(bool isVertical) = 0;
    virtual bool GetOrientation() const = 0;

    virtual const IParamViewerConfig& GetXAxisConfig() const = 0;
    virtual IParamViewerConfig& GetXAxisConfig() = 0;
    virtual const IParamViewerConfig& GetYAxisConfig() const = 0;
    virtual IParamViewerConfig& GetYAxisConfig() = 0;
    virtual const Objects::IConstCaptureCurve* GetCurve() const = 0;

    virtual double GetYPosition(bool clamp, double xPosition) const = 0;
    virtual void ResetStepsCounts() = 0;

    /// Fires whenever the curve needs drawing again.
    virtual Core::IEventProvider& GetCurveChangedEvent() const = 0;
    virtual Core::IEventProvider& GetConfigChangedEvent() const = 0;
    virtual Core::IEventProvider& GetZoomChangedEvent() const = 0;
};

/// The same for a surface.
class ISurfaceViewer : public virtual Core::IConstCapture {
public:
    virtual const IParamViewerConfig& GetXAxisConfig() const = 0;
    virtual IParamViewerConfig& GetXAxisConfig() = 0;
    virtual const IParamViewerConfig& GetYAxisConfig() const = 0;
    virtual IParamViewerConfig& GetYAxisConfig() = 0;
    virtual const IParamViewerConfig& GetZAxisConfig() const = 0;
    virtual IParamViewerConfig& GetZAxisConfig() = 0;
    virtual const Objects::IConstCaptureSurface* GetSurface() const = 0;

    virtual double GetZPosition(bool clamp, double xPosition, double yPosition) const = 0;
    virtual void ResetStepsCounts() = 0;

    virtual Core::IEventProvider& GetChangedEvent() const = 0;
    virtual Core::IEventProvider& GetConfigChangedEvent() const = 0;
    virtual Core::IEventProvider& GetZoomChangedEvent() const = 0;
};

} // namespace Vantor::DataModel::Controls
