#include "plugin/vst/CVSTParamAdapter.h"

#include "plugin/io/ParamPositions.h"

#include <audioeffectx.h>

#include <cmath>

namespace VantorExt::VSTPlugin {

using namespace Vantor::Audio::Plugin;

CVSTParamAdapter::CVSTParamAdapter(AudioEffectX& effect, int index,
                                   const Vantor::DataModel::Objects::IConstParamInfo& info,
                                   const IMIDICCSetting& setting)
    : effect_(effect), index_(index), info_(info), setting_(setting), value_(info.GetDefault()) {}

void CVSTParamAdapter::SetValueNoAutomation(double value) {
    if (!std::isfinite(value)) return;
    if (value_.exchange(value) != value) changedEvent_.Notify();
}

void CVSTParamAdapter::SetValue(double value) {
    if (!std::isfinite(value)) return;
    const bool isChanged = value_.exchange(value) != value;
    if (isCaptured_ && notification_ == EHostNotification::kAll)
        effect_.setParameterAutomated(index_, GetNormalizedValue());
    if (isChanged) changedEvent_.Notify();
}

void CVSTParamAdapter::BeginCapture() {
    if (isCaptured_.exchange(true)) return;
    if (notification_ != EHostNotification::kNone) effect_.beginEdit(index_);
    beginEvent_.Notify();
}

void CVSTParamAdapter::EndCapture() {
    if (!isCaptured_.exchange(false)) return;
    if (notification_ != EHostNotification::kNone) effect_.endEdit(index_);
    endEvent_.Notify();
}

float CVSTParamAdapter::GetNormalizedValue() const {
    return static_cast<float>(ValueToNormalizedPosition(info_, setting_, value_));
}

void CVSTParamAdapter::SetNormalizedValue(float position) {
    // Setting what was read must not move the value by a rounding error.
    if (!std::isfinite(position) || position == GetNormalizedValue()) return;
    SetValueNoAutomation(NormalizedPositionToValue(info_, setting_, position));
}

} // namespace VantorExt::VSTPlugin
