#pragma once

namespace Vantor::Math {
class IFunction;
}

namespace Vantor::DataModel::Objects {

class IConstParamInfo;

/// What a parameter's value means for another parameter: the function applies to the value itself
/// or, normalized, to its place in the range, which keeps the result within the other range.
struct CParamMapping {
    const Math::IFunction& function;
    bool isNormalized;
    bool isReversed; // the result is mirrored in the other range

    double Map(double value, const IConstParamInfo& from, const IConstParamInfo& to) const;
    /// Undoes Map of the mapping with the inverse function.
    double MapBack(double value, const IConstParamInfo& from, const IConstParamInfo& to) const;
};

} // namespace Vantor::DataModel::Objects
