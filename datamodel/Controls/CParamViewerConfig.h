/*
 * Holds the settings of one axis and the description of the parameter it shows. Conversions read
 * these fields on every call, so a change takes effect at once and listeners only need to ask
 * again. The general changed event covers every setting, while zoom, offset and description have
 * events of their own as well. Subclasses and viewers replace the description through
 * SetParamInfo, which also moves the listener.
 */
#pragma once

#include "datamodel/Controls/IParamViewer.h"
#include "foundation/Core/events/TListener.h"

namespace Vantor::DataModel::Controls {

/// The standard axis. It follows its description, which must outlive it or be replaced first.
class CParamViewerConfig : public virtual IParamViewerConfig, public CReverse {
public:
    // The description must not be null. The axis starts with the linear response curve.
    explicit CParamViewerConfig(const Objects::IConstParamInfo* info);

    // Fits the steps count to the new description and keeps the other settings, such as zoom and
    // direction. Notifies even if the description is the same one.
    void SetParamInfo(const Objects::IConstParamInfo& info);
    const Objects::IConstParamInfo* GetParamInfo() const override { return info_; }

    void SetReverse(bool isReversed) override;
    void SetResponseCurve(Objects::EParamValueCurve curve) override;
    void SetResponseCurveFunctions(const Math::IFunction* forward,
                                   const Math::IFunction* inverse) override;
    void SetLogarithmic(bool isLogarithmic) override;
    void SetUseParameterCurve(bool usesParameterCurve) override;

    void SetZoom(double zoom) override;
    double GetZoom() const override { return zoom_; }
    void SetOffset(double offset) override;
    double GetOffset() const override { return offset_; }

    void SetPositionsZoomEnabled(bool isEnabled) override;
    bool IsPositionsZoomEnabled() const override { return isPositionsZoomEnabled_; }
    void SetPositionsZoomBaseFactor(int factor) override;
    void SetMaxPositionsZoom(int zoom) override;

    void SetStepsCount(int count) override;
    int GetStepsCount() const override { return stepsCount_; }
    int GetSubdividedStepsCount() const override;
    double GetVisibleStepsCount() const override;
    void ResetStepsCount() override;

    double GetDefaultPosition(bool clamp) const override;
    double GetMinPosition(bool clamp) const override;
    double GetMaxPosition(bool clamp) const override;

    double ValueToPosition(bool clamp, double value) const override;
    double PositionToValue(double position) const override;

    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }
    Core::IEventProvider& GetZoomChangedEvent() const override { return zoomChangedEvent_; }
    Core::IEventProvider& GetOffsetChangedEvent() const override { return offsetChangedEvent_; }
    Core::IEventProvider& GetParamInfoChangedEvent() const override { return infoChangedEvent_; }

protected:
    /// Leaves the listeners alone.
    void ApplyStepsCount(int count);

private:
    // For settings whose only event is the general one; assigning an equal value is silent.
    template <typename T>
    void Change(T& setting, T value);

    void UpdateRange();
    int GetNaturalStepsCount() const;
    double GetPositionsZoomFactor() const;
    // The length of zoomed axis ahead of the visible part. Zoom 4 with offset 0.5 gives 1.5, so
    // the view covers the places from 1.5 / 4 = 0.375 to 2.5 / 4 = 0.625.
    double GetZoomShift() const { return (zoom_ - 1) * offset_; }
    double Normalize(double value) const;
    double Denormalize(double place) const;

    const Objects::IConstParamInfo* info_;
    // Both are used without a null check by every conversion and must be inverse to each other, or
    // a position would not lead back to its value.
    const Math::IFunction* forward_;
    const Math::IFunction* inverse_;
    bool isLogarithmic_ = false;
    // Has no effect while isLogarithmic_ is set.
    bool usesParameterCurve_ = true;
    double zoom_ = 1;
    double offset_ = 0;
    bool isPositionsZoomEnabled_ = false;
    int positionsZoomBaseFactor_ = 1;
    int maxPositionsZoom_ = -1;
    // Either -1 or at least 1; write it only through ApplyStepsCount, which keeps this so.
    int stepsCount_ = -1;
    // Mutable because the const getters hand out providers that can be changed.
    mutable Core::CEventProvider changedEvent_;
    mutable Core::CEventProvider zoomChangedEvent_;
    mutable Core::CEventProvider offsetChangedEvent_;
    mutable Core::CEventProvider infoChangedEvent_;
    // Declared last so that it is destroyed before the events that UpdateRange notifies.
    Core::TListener<CParamViewerConfig> infoListener_;
};

} // namespace Vantor::DataModel::Controls
