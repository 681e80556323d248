#pragma once

#include "foundation/Containers/IIterator.h"
#include "foundation/Core/values/IValue.h"

namespace Vantor::DataModel::Objects {

using MergedValues = Containers::IConstIterator<Core::TIConstValue<double>>;

/// Makes one value of several, which are at least one.
using MergeFunction = double (*)(MergedValues& values);

double MergeMax(MergedValues& values);
double MergeMin(MergedValues& values);
double MergeMean(MergedValues& values);
double MergeNegMax(MergedValues& values);
double MergeNegMin(MergedValues& values);
double MergeNegMean(MergedValues& values);

// 1 when every value stands in this order to the next one, else 0.
double MergeIncreasing(MergedValues& values);
double MergeNonDecreasing(MergedValues& values);
double MergeDecreasing(MergedValues& values);
double MergeNonIncreasing(MergedValues& values);
double MergeEqual(MergedValues& values);

} // namespace Vantor::DataModel::Objects
