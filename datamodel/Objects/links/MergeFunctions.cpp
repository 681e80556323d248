/*
 * Reduces a sequence of values to one number: an extreme, a mean, the negative of one of these, or
 * 1 or 0 for whether neighbouring values keep an order. Each function starts with First, so the
 * iterator's position on entry does not matter.
 */
#include "datamodel/Objects/links/MergeFunctions.h"

#include <cmath>

namespace Vantor::DataModel::Objects {

namespace {

/// Keeps the first value until a later one is better.
template <typename IsBetter>
double Select(MergedValues& values, IsBetter isBetter) {
    values.First();
    if (values.IsEnd()) return 0;
    double selected = values.GetValue().GetValue();
    for (values.Next(); !values.IsEnd(); values.Next()) {
        const double value = values.GetValue().GetValue();
        // With the strict comparisons used here the first of equals stays. A later NaN is passed
        // over, but one in first place is kept.
        if (isBetter(value, selected)) selected = value;
    }
    return selected;
}

template <typename IsInOrder>
double TestOrder(MergedValues& values, IsInOrder isInOrder) {
    values.First();
    // Read without a test for the end, so there must be at least one value; a single one gives 1.
    double previous = values.GetValue().GetValue();
    for (values.Next(); !values.IsEnd(); values.Next()) {
        const double value = values.GetValue().GetValue();
        // The values 1, 3, 2 fail MergeIncreasing at the pair 3 and 2.
        if (!isInOrder(previous, value)) return 0;
        previous = value;
    }
    return 1;
}

} // namespace

double MergeMax(MergedValues& values) {
    return Select(values, [](double value, double max) { return value > max; });
}

double MergeMin(MergedValues& values) {
    return Select(values, [](double value, double min) { return value < min; });
}

double MergeMean(MergedValues& values) {
    double sum = 0;
    int count = 0;
    for (values.First(); !values.IsEnd(); values.Next(), ++count)
        sum += values.GetValue().GetValue();
    // Without values, the division would be 0 by 0.
    return count == 0 ? 0 : sum / count;
}

double MergeNegMax(MergedValues& values) {
    // The result is negated and not the inputs: 2 and 5 give -5.
    return -MergeMax(values);
}

double MergeNegMin(MergedValues& values) {
    return -MergeMin(values);
}

double MergeNegMean(MergedValues& values) {
    return -MergeMean(values);
}

// What is not a number passes the first two tests and that for equality.

double MergeIncreasing(MergedValues& values) {
    return TestOrder(values, [](double a, double b) { return !(a >= b); });
}

double MergeNonDecreasing(MergedValues& values) {
    return TestOrder(values, [](double a, double b) { return !(a > b); });
}

double MergeDecreasing(MergedValues& values) {
    // NaN fails this test and the next, because comparisons with it are false.
    return TestOrder(values, [](double a, double b) { return a > b; });
}

double MergeNonIncreasing(MergedValues& values) {
    return TestOrder(values, [](double a, double b) { return a >= b; });
}

double MergeEqual(MergedValues& values) {
    return TestOrder(values, [](double a, double b) { return !std::islessgreater(a, b); });
}

} // namespace Vantor::DataModel::Objects
