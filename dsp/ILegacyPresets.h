#pragma once

#include "foundation/Containers/IVector.h"

namespace Vantor::Audio::DSP {

/// A preset built into a filter.
class ILegacyPreset {
public:
    /// How the values are applied: 0 or 1.
    virtual int GetFormat() const = 0;
    /// May be null, and so may the text.
    virtual const char* GetName() const = 0;
    virtual const char* GetText() const = 0;
    /// One for every input parameter of the filter.
    virtual const Containers::IConstValueVector<double>& GetParamsValues() const = 0;
    virtual ~ILegacyPreset() = default;
};

class ILegacyPresets {
public:
    virtual int GetCount() const = 0;
    /// How many of them have the format 0.
    virtual int GetFormat0Count() const = 0;
    virtual const ILegacyPreset* GetPreset(int index) const = 0;
    virtual ~ILegacyPresets() = default;
};

} // namespace Vantor::Audio::DSP
