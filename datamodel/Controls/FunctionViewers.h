/*
 * Binds a captured function object to a set of axes and turns the events of all of them into a few
 * of its own. The object's changes arrive at Update and its gestures are passed on, while a change
 * of an axis raises the configuration event and then the general one. Listeners can therefore stay
 * connected to the viewer when Connect replaces the object. The curve and surface classes add
 * names for the axes and the lookup of a function value.
 */
#pragma once

#include "datamodel/Controls/CParamViewerConfig.h"
#include "datamodel/Controls/IFunctionViewers.h"
#include "datamodel/Objects/descriptions/TFunctionInfo.h"
#include "datamodel/TCaptureListener.h"
#include "foundation/Core/IConnect.h"
#include "foundation/Core/IUpdate.h"

#include <array>
#include <utility>

namespace Vantor::DataModel::Controls {

/// A curve or surface with one axis configuration for each axis of its description. The object must
/// outlive the viewer or be replaced first.
template <typename Interface, typename Object, size_t kAxes>
class TFunctionViewer : public virtual Interface,
                        public virtual Core::IUpdate,
                        public virtual Core::TIConnect<Object> {
public:
    // The viewer's own event, passed on from whichever object is bound.
    Core::IEventProvider& GetBeginCaptureEvent() const override { return beginCaptureEvent_; }
    Core::IEventProvider& GetEndCaptureEvent() const override { return endCaptureEvent_; }
    // Reads the object directly, so there is no second flag to keep in step.
    bool IsCaptured() const override { return object_->IsCaptured(); }
    Core::IEventProvider& GetConfigChangedEvent() const override { return configChangedEvent_; }
    Core::IEventProvider& GetZoomChangedEvent() const override { return zoomChangedEvent_; }

    // Each axis whose count really changes notifies by itself, so one call can raise several
    // configuration events.
    void ResetStepsCounts() override {
        for (CParamViewerConfig& axis : axes_)
            axis.ResetStepsCount();
    }

    /// The configurations move to the new description, and each says so.
    void Connect(Object& object) override { Bind(object); }

    // Reached when the object changes. The configuration event stays silent, since the axes are
    // the same.
    void Update() override { changedEvent_.Notify(); }

protected:
    using Infos = std::array<const Objects::IConstParamInfo*, kAxes>;

    // The object must not be null. The delegated constructor finishes first, so the axes and
    // commands exist by the time they are connected here.
    explicit TFunctionViewer(const Object* object)
        : TFunctionViewer(GetAxes(object->GetInfo()), std::make_index_sequence<kAxes>()) {
        for (const CParamViewerConfig& axis : axes_) {
            // One command serves all axes, so the viewer's event does not tell which axis changed.
            axis.GetChangedEvent().Connect(&configListener_);
            axis.GetZoomChangedEvent().Connect(&zoomListener_);
        }
        // The axes already have their descriptions; this call sets object_ and starts listening to
        // the object.
        Bind(*object);
    }

    // Shared by the constructor and Connect. It takes a const object, as the viewer only reads it.
    void Bind(const Object& object) {
        // Set before the axes move, because each SetParamInfo below raises events whose listeners
        // may ask for the object.
        object_ = &object;
        objectListener_.ListenTo(&object);
        const Infos infos = GetAxes(object.GetInfo());
        for (size_t i = 0; i < kAxes; ++i)
            axes_[i].SetParamInfo(*infos[i]);
    }

    void OnConfigChanged() {
        // A zoom change raises three events in turn: zoom, configuration and general, since the
        // axis fires its zoom event ahead of its changed event.
        configChangedEvent_.Notify();
        changedEvent_.Notify();
    }

    // Null only until the constructor calls Bind; other methods rely on it without a check.
    const Object* object_ = nullptr;
    // In the order of the description: the arguments first, the function's value last.
    std::array<CParamViewerConfig, kAxes> axes_;
    // Protected because the derived classes publish it, under different getter names.
    mutable Core::CEventProvider changedEvent_;

private:
    template <size_t... kIndices>
    TFunctionViewer(const Infos& infos, std::index_sequence<kIndices...>)
        : axes_{CParamViewerConfig(infos[kIndices])...},
          configListener_(this, &TFunctionViewer::OnConfigChanged),
          zoomListener_(this, &TFunctionViewer::OnZoomChanged),
          objectListener_(this, &TFunctionViewer::Update, &TFunctionViewer::OnObjectBeginCapture,
                          &TFunctionViewer::OnObjectEndCapture) {}

    void OnZoomChanged() { zoomChangedEvent_.Notify(); }
    void OnObjectBeginCapture() { beginCaptureEvent_.Notify(); }
    void OnObjectEndCapture() { endCaptureEvent_.Notify(); }

    mutable Core::CEventProvider configChangedEvent_;
    mutable Core::CEventProvider zoomChangedEvent_;
    mutable Core::CEventProvider beginCaptureEvent_;
    mutable Core::CEventProvider endCaptureEvent_;
    Core::TCommand<TFunctionViewer> configListener_;
    Core::TCommand<TFunctionViewer> zoomListener_;
    TCaptureListener<TFunctionViewer> objectListener_;
};

// Axis 0 carries the argument and axis 1 the curve's value, whichever way the curve is oriented.
class CCurveViewer : public TFunctionViewer<ICurveViewer, Objects::IConstCaptureCurve, 2> {
public:
    explicit CCurveViewer(const Objects::IConstCaptureCurve* curve);

    void Connect(Objects::IConstCaptureCurve& curve) override;

    void SetOrientation(bool isVertical) override;
    bool GetOrientation() const override { return isVertical_; }

    const IParamViewerConfig& GetXAxisConfig() const override { return axes_[0]; }
    // Settings changed through this reference reach the viewer's listeners by way of the axis
    // events.
    IParamViewerConfig& GetXAxisConfig() override { return axes_[0]; }
    const IParamViewerConfig& GetYAxisConfig() const override { return axes_[1]; }
    IParamViewerConfig& GetYAxisConfig() override { return axes_[1]; }
    const Objects::IConstCaptureCurve* GetCurve() const override { return object_; }

    double GetYPosition(bool clamp, double xPosition) const override;
    Core::IEventProvider& GetCurveChangedEvent() const override { return changedEvent_; }

private:
    bool isVertical_ = false;
};

// Axes 0 and 1 carry the arguments and axis 2 the value. Connect is inherited, so the axis events
// alone announce a new surface.
class CSurfaceViewer : public TFunctionViewer<ISurfaceViewer, Objects::IConstCaptureSurface, 3> {
public:
    explicit CSurfaceViewer(const Objects::IConstCaptureSurface* surface);

    const IParamViewerConfig& GetXAxisConfig() const override { return axes_[0]; }
    IParamViewerConfig& GetXAxisConfig() override { return axes_[0]; }
    const IParamViewerConfig& GetYAxisConfig() const override { return axes_[1]; }
    IParamViewerConfig& GetYAxisConfig() override { return axes_[1]; }
    const IParamViewerConfig& GetZAxisConfig() const override { return axes_[2]; }
    IParamViewerConfig& GetZAxisConfig() override { return axes_[2]; }
    const Objects::IConstCaptureSurface* GetSurface() const override { return object_; }

    // Only the result is clamped; the argument positions are used as given.
    double GetZPosition(bool clamp, double xPosition, double yPosition) const override;
    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }
};

} // namespace Vantor::DataModel::Controls
