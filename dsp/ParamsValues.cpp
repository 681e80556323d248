/*
 * Fills blocks of parameter values from a raw array or another block, copying the numbers so that
 * the source may go away afterwards.
 */
#include "dsp/ParamsValues.h"

#include <algorithm>

namespace Vantor::Audio::DSP {

CParamsValues::CParamsValues(int count, const double* values) : values_(count) {
    if (values) std::copy_n(values, count, values_.begin());
}

CParamsValues::CParamsValues(const Containers::IConstValueVector<double>& source)
    : values_(source.GetCount()) {
    for (int i = 0; i < GetCount(); ++i)
        values_[i] = source.GetValue(i);
}

CDynamicParamsValues::CDynamicParamsValues(int count, const double* values) : values_(count) {
    if (values) std::copy_n(values, count, values_.begin());
}

void CDynamicParamsValues::CopyFrom(const Containers::IConstValueVector<double>& source) {
    // Comes first because the loop runs to this block's own count, which must match the source.
    Resize(source.GetCount());
    for (int i = 0; i < GetCount(); ++i)
        values_[i] = source.GetValue(i);
}

} // namespace Vantor::Audio::DSP
