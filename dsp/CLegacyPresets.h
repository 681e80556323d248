#pragma once

#include "dsp/ILegacyPresets.h"
#include "dsp/ParamsValues.h"
#include "foundation/Core/values/TStoredValue.h"

#include <vector>

namespace Vantor::Audio::DSP {

class CLegacyPreset : public ILegacyPreset {
public:
    CLegacyPreset(int format, const char* name, const char* text, const CParamsValues& values)
        : format_(format), name_(name), text_(text), values_(values) {}

    int GetFormat() const override { return format_; }
    const char* GetName() const override { return name_.Get(); }
    const char* GetText() const override { return text_.Get(); }
    const CParamsValues& GetParamsValues() const override { return values_; }

private:
    int format_;
    Core::TStoredValue<const char*> name_;
    Core::TStoredValue<const char*> text_;
    CParamsValues values_;
};

class CLegacyPresets : public ILegacyPresets {
public:
    /// Copies the presets.
    explicit CLegacyPresets(int count = 0, const CLegacyPreset* presets = nullptr);

    int GetCount() const override { return static_cast<int>(presets_.size()); }
    int GetFormat0Count() const override;
    const ILegacyPreset* GetPreset(int index) const override { return &presets_[index]; }

private:
    std::vector<CLegacyPreset> presets_;
};

} // namespace Vantor::Audio::DSP
