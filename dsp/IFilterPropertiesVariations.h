#pragma once

#include "dsp/IFilterProperties.h"

namespace Vantor::Audio::DSP {

/// How the inputs of a filter move during one block.
class IConstFilterPropertiesVariations {
public:
    virtual const IConstFilterProperties& GetStartProperties() const = 0;
    /// The changed marks tell what moves during the block.
    virtual const IConstFilterProperties& GetEndProperties() const = 0;
    /// The blocks of one kind, empty when nothing of it moves. The first holds for every parameter
    /// what is added to it per sample, and for every other input the share of the way from start to
    /// end that one sample makes; each further block is added to the one before it.
    virtual const Containers::IConstVector<Containers::IConstValueVector<double>>&
    GetVariations(int kind) const = 0;
    virtual ~IConstFilterPropertiesVariations() = default;
};

} // namespace Vantor::Audio::DSP
