#include "dsp/CFilterPropertiesVariations.h"

#include <utility>

namespace Vantor::Audio::DSP {

void CFilterPropertiesVariations::Resize(const IFilter& filter, int blocks) {
    for (CFilterProperties& properties : properties_)
        properties.Resize(filter);
    PrepareVariations(blocks);
}

void CFilterPropertiesVariations::Initialize(const IFilter& filter, int blocks) {
    start_->SetDefaults(filter);
    end_->CopyFrom(*start_);
    end_->ClearDirty();
    PrepareVariations(blocks);
}

void CFilterPropertiesVariations::PrepareVariations(int blocks) {
    for (int kind = 0; kind < kPropertyKinds; ++kind) {
        auto& variations = variations_[kind].GetStorage();
        variations.Resize(blocks, true);
        for (CDynamicParamsValues& variation : variations)
            variation.Resize(end_->GetDirtyFlags(kind).GetCount());
        variations.Resize(0, false);
    }
}

void CFilterPropertiesVariations::SetBlockLength(int samples) {
    const double share = samples == 0 ? 0 : 1.0 / samples;
    const auto& from = start_->GetParamsValues();
    const auto& to = end_->GetParamsValues();
    for (int kind = 0; kind < kPropertyKinds; ++kind) {
        auto& variations = variations_[kind].GetStorage();
        variations.Resize(end_->IsDirty(kind) ? 1 : 0, false);
        if (variations.GetSize() == 0) continue;

        const auto& flags = end_->GetDirtyFlags(kind);
        for (int i = 0; i < flags.GetCount(); ++i) {
            const double way = kind == kParams ? to.GetValue(i) - from.GetValue(i) : 1;
            variations[0].SetValue(i, flags.GetItem(i).IsDirty() ? way * share : 0);
        }
    }
}

void CFilterPropertiesVariations::ApplyChanges() {
    start_->TakeChanges(*end_);
    std::swap(start_, end_);
    start_->ClearDirty();
    end_->ClearDirty();
    for (CVariations& variations : variations_)
        variations.GetStorage().Resize(0, false);
}

void CFilterPropertiesVariations::CopyFrom(const IConstFilterPropertiesVariations& source) {
    start_->CopyFrom(source.GetStartProperties());
    end_->CopyFrom(source.GetEndProperties());
    for (int kind = 0; kind < kPropertyKinds; ++kind) {
        const auto& sourceVariations = source.GetVariations(kind);
        auto& variations = variations_[kind].GetStorage();
        variations.Resize(sourceVariations.GetCount(), false);
        for (int i = 0; i < variations.GetSize(); ++i)
            variations[i].CopyFrom(sourceVariations.GetItem(i));
    }
}

void CFilterPropertiesVariations::ReleaseObjects() {
    for (CFilterProperties& properties : properties_)
        properties.ReleaseObjects();
}

void CFilterPropertiesVariations::ScaleParam(int index, double factor) {
    const auto scale = [=](CDynamicParamsValues& values) {
        values.SetValue(index, values.GetValue(index) * factor);
    };
    scale(start_->GetParamsValues());
    scale(end_->GetParamsValues());
    for (CDynamicParamsValues& variation : variations_[kParams].GetStorage())
        scale(variation);
}

} // namespace Vantor::Audio::DSP
