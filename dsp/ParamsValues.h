#pragma once

#include "foundation/Containers/IVector.h"
#include "foundation/Containers/TVectorMux.h"

#include <vector>

// Blocks of parameter values, one for each parameter in the order of the filter's descriptions.
namespace Vantor::Audio::DSP {

/// A block of fixed size. An index outside it reads as 0 and takes no value.
class CParamsValues : public Containers::IValueVector<double> {
public:
    /// All 0 without values.
    explicit CParamsValues(int count = 0, const double* values = nullptr);
    explicit CParamsValues(const Containers::IConstValueVector<double>& source);

    int GetCount() const override { return static_cast<int>(values_.size()); }
    double GetValue(int index) const override { return Contains(index) ? values_[index] : 0; }
    void SetValue(int index, double value) override {
        if (Contains(index)) values_[index] = value;
    }

private:
    bool Contains(int index) const { return index >= 0 && index < GetCount(); }

    std::vector<double> values_;
};

/// A block whose size can change. Indexes are not checked. Going back to a size it had before
/// allocates nothing.
class CDynamicParamsValues : public Containers::IValueVector<double> {
public:
    explicit CDynamicParamsValues(int count = 0, const double* values = nullptr);

    int GetCount() const override { return static_cast<int>(values_.size()); }
    double GetValue(int index) const override { return values_[index]; }
    void SetValue(int index, double value) override { values_[index] = value; }

    /// New values are 0.
    void Resize(int count) { values_.resize(static_cast<std::size_t>(count)); }
    void CopyFrom(const Containers::IConstValueVector<double>& source);

private:
    std::vector<double> values_;
};

/// Two blocks read as one. They are borrowed.
using CConstParamsValuesMux = Containers::TConstValueVectorMux<double>;

} // namespace Vantor::Audio::DSP
