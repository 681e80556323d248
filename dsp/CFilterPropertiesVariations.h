#pragma once

#include "dsp/CFilterProperties.h"
#include "dsp/IFilterPropertiesVariations.h"

namespace Vantor::Audio::DSP {

/// Carries changed inputs into a filter without a step: for one block, where every input starts,
/// where it ends and how far it moves per sample.
///
/// The owner writes new values into the end properties and marks them. When there are any, it calls
/// `SetBlockLength`, lets the filter process the block with this object, and calls `ApplyChanges`.
/// Between blocks start and end are equal and nothing is marked. Only the thread that runs the
/// filter uses it, and nothing allocates during a block.
class CFilterPropertiesVariations : public IConstFilterPropertiesVariations {
public:
    CFilterPropertiesVariations() = default;
    CFilterPropertiesVariations(const CFilterPropertiesVariations&) = delete;
    CFilterPropertiesVariations& operator=(const CFilterPropertiesVariations&) = delete;

    // References to start and end hold until the next `ApplyChanges`.
    const CFilterProperties& GetStartProperties() const override { return *start_; }
    const CFilterProperties& GetEndProperties() const override { return *end_; }
    CFilterProperties& GetStartProperties() { return *start_; }
    CFilterProperties& GetEndProperties() { return *end_; }
    const Containers::IConstVector<Containers::IConstValueVector<double>>&
    GetVariations(int kind) const override {
        return variations_[kind];
    }

    /// Makes room for the filter's inputs and for so many blocks of each kind, at least one.
    void Resize(const IFilter& filter, int blocks);
    /// The same, with every input at its default. Until the next `ApplyChanges` the start
    /// properties are marked as changed.
    void Initialize(const IFilter& filter, int blocks);
    /// Spreads what is marked in the end properties over a block of so many samples.
    void SetBlockLength(int samples);
    /// Makes the end of the block the start of the next one.
    void ApplyChanges();
    void CopyFrom(const IConstFilterPropertiesVariations& source);
    void ReleaseObjects();

    /// Multiplies a parameter's values and all that moves them.
    void ScaleParam(int index, double factor);

private:
    using CVariations = CoreUtilities::TDynamicCollection<
        CDynamicParamsValues, Containers::IConstValueVector<double>,
        Containers::IConstVector<Containers::IConstValueVector<double>>>;

    /// Makes room for so many blocks of each kind; there are none until an input changes.
    void PrepareVariations(int blocks);

    std::array<CFilterProperties, 2> properties_;
    CFilterProperties* start_ = &properties_[0];
    CFilterProperties* end_ = &properties_[1];
    std::array<CVariations, kPropertyKinds> variations_;
};

} // namespace Vantor::Audio::DSP
