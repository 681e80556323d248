/*
 * Converts between parameter values and positions on an axis that can be curved, reversed, stepped
 * and zoomed. A value is normalized to a place from 0 to 1, sent through the inverse curve,
 * reversed, snapped to a step and then scaled and shifted by the zoom; PositionToValue undoes this
 * in the opposite order. The setters store a setting and notify, and nothing is cached except the
 * steps count, which is fitted again whenever the description changes.
 */
#include "datamodel/Controls/CParamViewerConfig.h"

#include "datamodel/ClampPosition.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "datamodel/Objects/descriptions/SnapValueToType.h"
#include "foundation/Core/Numbers.h"
#include "math/IFunction.h"

namespace Vantor::DataModel::Controls {

using Objects::IConstParamInfo;

namespace {

constexpr int kContinuous = -1;

// The nearest of so many places from 0 to 1.
double SnapToStep(double place, int steps) {
    // Zero or less means continuous, so the place passes through unchanged.
    if (steps <= 0) return place;
    // A single step would make the divisor below 0.
    if (steps == 1) return 0;
    // The steps include both ends, so 5 of them lie 0.25 apart: place 0.3 gives 4 * 0.3 + 0.5 =
    // 1.7, cut to 1, and so 0.25.
    return Core::TruncateToInt((steps - 1.0) * place + 0.5) / (steps - 1.0);
}

} // namespace

CParamViewerConfig::CParamViewerConfig(const IConstParamInfo* info)
    : infoListener_(this, &CParamViewerConfig::UpdateRange) {
    Objects::GetCurveFunctions(Objects::EParamValueCurve::Linear, &forward_, &inverse_);
    SetParamInfo(*info);
}

void CParamViewerConfig::SetParamInfo(const IConstParamInfo& info) {
    info_ = &info;
    infoListener_.ListenTo(&info.GetChangedEvent());
    UpdateRange();
    infoChangedEvent_.Notify();
}

// Parameters that are not continuous get a step for each value by themselves. Fewer steps stay as
// they were set.
void CParamViewerConfig::UpdateRange() {
    // Applies the present count again to cut it to the new range: 11 steps for an integer from 0
    // to 10 become 5 when the range shrinks to 0 to 4.
    ApplyStepsCount(stepsCount_);
    changedEvent_.Notify();
}

template <typename T>
void CParamViewerConfig::Change(T& setting, T value) {
    if (setting == value) return;
    setting = value;
    changedEvent_.Notify();
}

void CParamViewerConfig::SetReverse(bool isReversed) {
    // Compared before the base class stores the new direction, because the old one is gone
    // afterwards.
    const bool isChange = isReversed != IsReversed();
    CReverse::SetReverse(isReversed);
    if (isChange) changedEvent_.Notify();
}

void CParamViewerConfig::SetResponseCurve(Objects::EParamValueCurve curve) {
    Objects::GetCurveFunctions(curve, &forward_, &inverse_);
    changedEvent_.Notify();
}

void CParamViewerConfig::SetResponseCurveFunctions(const Math::IFunction* forward,
                                                   const Math::IFunction* inverse) {
    forward_ = forward;
    inverse_ = inverse;
    changedEvent_.Notify();
}

void CParamViewerConfig::SetLogarithmic(bool isLogarithmic) {
    Change(isLogarithmic_, isLogarithmic);
}

void CParamViewerConfig::SetUseParameterCurve(bool usesParameterCurve) {
    Change(usesParameterCurve_, usesParameterCurve);
}

void CParamViewerConfig::SetZoom(double zoom) {
    // Unlike "==" this also keeps out what is no number, which a skin may write.
    if (!std::islessgreater(zoom, zoom_)) return;
    // Never below 1, so PositionToValue can divide by the zoom and its logarithm is never
    // negative.
    zoom_ = std::max(zoom, 1.0);
    zoomChangedEvent_.Notify();
    changedEvent_.Notify();
}

void CParamViewerConfig::SetOffset(double offset) {
    // Rejects NaN as SetZoom does; other offsets are stored as given, without a limit to 0 to 1.
    if (!std::islessgreater(offset, offset_)) return;
    offset_ = offset;
    offsetChangedEvent_.Notify();
    changedEvent_.Notify();
}

void CParamViewerConfig::SetPositionsZoomEnabled(bool isEnabled) {
    Change(isPositionsZoomEnabled_, isEnabled);
}

void CParamViewerConfig::SetPositionsZoomBaseFactor(int factor) {
    Change(positionsZoomBaseFactor_, factor);
}

void CParamViewerConfig::SetMaxPositionsZoom(int zoom) {
    Change(maxPositionsZoom_, zoom);
}

void CParamViewerConfig::SetStepsCount(int count) {
    // ApplyStepsCount may alter the request, so the stored counts are compared: asking for 20
    // steps where 11 are the limit and already set notifies nobody.
    const int previous = stepsCount_;
    ApplyStepsCount(count);
    if (stepsCount_ != previous) changedEvent_.Notify();
}

void CParamViewerConfig::ResetStepsCount() {
    SetStepsCount(GetNaturalStepsCount());
}

void CParamViewerConfig::ApplyStepsCount(int count) {
    // For an integer from 0 to 10 the natural count is 11: both -1 and 20 become 11, 5 stays, and
    // 0 becomes 1. On a continuous parameter each negative count becomes -1 and there is no upper
    // limit.
    const int natural = GetNaturalStepsCount();
    if (natural != kContinuous && (count < 0 || count > natural)) count = natural;
    stepsCount_ = count < 0 ? kContinuous : std::max(count, 1);
}

int CParamViewerConfig::GetNaturalStepsCount() const {
    switch (info_->GetType()) {
    case Objects::kBoolean:
    case Objects::kBoolean2:
        return 2;
    case Objects::kInteger:
        // Both ends count, hence the 1 added: 0 to 10 has 11 values. The result is at least 1 even
        // if the maximum lies below the minimum.
        return std::max(Core::TruncateToInt(info_->GetMax() + 1 - info_->GetMin()), 1);
    default:
        return kContinuous;
    }
}

double CParamViewerConfig::GetPositionsZoomFactor() const {
    if (!isPositionsZoomEnabled_) return 1;
    const double base = positionsZoomBaseFactor_;
    // With zoom 5, base 2 gives 4, since log 5 / log 2 is about 2.3 and is cut to 2; base 1 gives
    // 5. Bases up to 1 take the other branch because the logarithm of 1 would be a zero divisor.
    const double factor =
        base > 1 ? std::pow(base, std::floor(std::log(zoom_) / std::log(base))) : std::floor(zoom_);
    // The outer limit keeps the factor at 1 or more even for a maximum of 0.
    return std::max(maxPositionsZoom_ == -1 ? factor : std::min<double>(factor, maxPositionsZoom_),
                    1.0);
}

int CParamViewerConfig::GetSubdividedStepsCount() const {
    if (stepsCount_ <= 0) return stepsCount_;
    // Multiplies the gaps between steps, not the steps, so the original steps keep their places: 5
    // steps with factor 4 have 4 * 4 + 1 = 17 positions.
    return Core::TruncateToInt(std::trunc(GetPositionsZoomFactor()) * (stepsCount_ - 1.0) + 1);
}

double CParamViewerConfig::GetVisibleStepsCount() const {
    if (stepsCount_ <= 0) return stepsCount_;
    // Counts the gaps in the visible part and need not be whole: 5 steps at zoom 5 with factor 4
    // give 4 / 5 * 4 + 1 = 4.2.
    return (stepsCount_ - 1.0) / zoom_ * GetPositionsZoomFactor() + 1;
}

double CParamViewerConfig::GetDefaultPosition(bool clamp) const {
    return ValueToPosition(clamp, info_->GetDefault());
}

double CParamViewerConfig::GetMinPosition(bool clamp) const {
    // On a reversed axis the largest value lies at the start.
    return ValueToPosition(clamp, IsReversed() ? info_->GetMax() : info_->GetMin());
}

double CParamViewerConfig::GetMaxPosition(bool clamp) const {
    return ValueToPosition(clamp, IsReversed() ? info_->GetMin() : info_->GetMax());
}

double CParamViewerConfig::ValueToPosition(bool clamp, double value) const {
    // On a plain linear axis from 0 to 10, 7.5 has place 0.75; zoom 2 with offset 0.5 makes it
    // 0.75 * 2 - 0.5 = 1, the end of the visible part. Reversed, the place is 0.25 and the
    // position 0.
    double place = inverse_->Evaluate(Normalize(value));
    if (IsReversed()) place = 1 - place;
    const double position = SnapToStep(place, GetSubdividedStepsCount()) * zoom_ - GetZoomShift();
    return clamp ? ClampPosition(position, 0) : position;
}

double CParamViewerConfig::PositionToValue(double position) const {
    // Snaps before reversing, the mirror of ValueToPosition. The steps lie symmetrically between 0
    // and 1, so both directions use the same grid.
    double place = SnapToStep((position + GetZoomShift()) / zoom_, GetSubdividedStepsCount());
    if (IsReversed()) place = 1 - place;
    return Objects::SnapValueToType(info_->GetType(), Denormalize(forward_->Evaluate(place)),
                                    info_->GetMin(), info_->GetMax());
}

// A range without extent has all values at its start, and so has a logarithmic one that begins at
// 0.
double CParamViewerConfig::Normalize(double value) const {
    const double min = info_->GetMin();
    const double max = info_->GetMax();
    // The mapper is asked ahead of the extent check below, so a range without extent reaches it
    // too.
    if (usesParameterCurve_ && !isLogarithmic_)
        return info_->GetPositionMapper()->ValueToPosition(value);
    if (max == min) return 0;
    if (!isLogarithmic_) return (value - min) / (max - min);
    // Equal ratios take equal distances: from 20 to 20000, the value 200 lies at log 10 / log
    // 1000, a third of the way. The ratios need minimum, maximum and value to share a sign.
    return min == 0 ? 0 : std::log(value / min) / std::log(max / min);
}

double CParamViewerConfig::Denormalize(double place) const {
    const double min = info_->GetMin();
    const double max = info_->GetMax();
    // Must be tested before the mapper, as in Normalize, or the two directions would disagree when
    // both settings are on.
    if (isLogarithmic_) return min == 0 ? 0 : min * std::pow(max / min, place);
    if (usesParameterCurve_) return info_->GetPositionMapper()->PositionToValue(place);
    return min + (max - min) * place;
}

} // namespace Vantor::DataModel::Controls
