#include "plugin/presets/CAudioPluginLegacyPresets.h"

#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "dsp/ILegacyPresets.h"
#include "foundation/Core/CRandomGenerator.h"
#include "plugin/editor/IPluginGUIConnections.h"
#include "plugin/io/SetByGesture.h"
#include "plugin/presets/IPresetFileLoader.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Audio::Plugin {

namespace {

// How the values of a preset are meant.
constexpr int kPlainValues = 0;
constexpr int kRandomise = 1; // those parameters whose value is not 0

} // namespace

bool CAudioPluginLegacyPreset::Exists() const {
    return index_ < bank_->GetCount();
}

const char* CAudioPluginLegacyPreset::GetName() const {
    const char* const name = Exists() ? bank_->GetPreset(index_)->GetName() : nullptr;
    return name ? name : "";
}

bool CAudioPluginLegacyPreset::Load() {
    if (!Exists()) return false;
    plugin_->SetCurrentPreset(index_);
    auto* const params = connections_->GetInputParams();
    if (!params) return false;

    SetByGesture(params->GetItem(0), 0.0); // the bypass
    const DSP::ILegacyPreset& preset = *bank_->GetPreset(index_);
    const auto& values = preset.GetParamsValues();
    const int count = std::min(params->GetCount() - 1, values.GetCount());
    if (preset.GetFormat() == kPlainValues) {
        for (int i = 0; i < count; ++i)
            SetByGesture(params->GetItem(i + 1), values.GetValue(i));
    } else if (preset.GetFormat() == kRandomise) {
        Core::CRandomGenerator random;
        random.Seed();
        for (int i = 0; i < count; ++i) {
            if (!std::islessgreater(values.GetValue(i), 0)) continue;
            auto& param = params->GetItem(i + 1);
            SetByGesture(param, random.Uniform(param.GetInfo().GetMin(), param.GetInfo().GetMax()));
        }
    }
    return true;
}

CAudioPluginLegacyPresets::CAudioPluginLegacyPresets(const DSP::ILegacyPresets& bank,
                                                     IPresetFileLoader& plugin,
                                                     const IPluginGUIConnections& connections) {
    for (int i = 0; i < bank.GetCount(); ++i)
        presets_.emplace_back(bank, i, plugin, connections);
}

} // namespace Vantor::Audio::Plugin
