#pragma once

#include "foundation/Containers/IVector.h"
#include "foundation/Core/TDynamicVector.h"

namespace Vantor::Core {

template <class Result, class Position>
struct TLinearInterpolator {
    static Result Interpolate(Result from, Result to, Position fraction) {
        return from + (to - from) * fraction;
    }
};

/// An expensive function sampled at equal steps over a range and read back with interpolation.
/// Takes at least two samples.
template <class T, class Interpolator>
class TLookupTable : public Containers::ICount {
public:
    /// All samples are 0 without a function.
    TLookupTable(int count, T (*function)(double), double minimum, double maximum)
        : count_(count), values_(count + 1), minimum_(minimum), maximum_(maximum) {
        UpdateScale();
        const double step = 1.0 / (count - 1) * (maximum - minimum);
        for (int i = 0; i < count; ++i)
            values_[i] = function ? function(step * i + minimum) : T();
        // Lets the last interval be read without a test.
        values_[count] = function ? function(maximum) : T();
    }

    int GetCount() const override { return count_; }
    /// Keeps the samples that still fit; new ones are unset.
    void SetCount(int count) override {
        count_ = count;
        values_.Resize(count + 1, false);
        UpdateScale();
    }

    /// Positions outside the range, NaN included, read as its nearer end or its start.
    T Lookup(double x) const {
        const double clamped = x > maximum_ ? maximum_ : x > minimum_ ? x : minimum_;
        const double position = (clamped - minimum_) * scale_;
        const int index = static_cast<int>(position);
        return Interpolator::Interpolate(values_[index], values_[index + 1], position - index);
    }

private:
    void UpdateScale() { scale_ = maximum_ != minimum_ ? (count_ - 1) / (maximum_ - minimum_) : 0; }

    int count_;
    TDynamicVector<T> values_;
    double minimum_;
    double maximum_;
    double scale_;
};

} // namespace Vantor::Core
