#pragma once

#include "math/FunctionsLibrary.h"
#include "math/LibraryEntry.h"
#include "math/TFunctionObject.h"
#include "math/TNFunctionsAggregate.h"

namespace Vantor::Math {

/// The operations that merge a list of functions.
inline constexpr TLibraryEntry<double(double, double)> kOperations[] = {
    {FunctionsLibrary::Difference, "{F95377FF-6828-4a2d-8CB9-2A63C47EA65D}"},
    {FunctionsLibrary::Product, "{3D5E106B-C306-476c-8817-24E755168A5C}"},
    {FunctionsLibrary::Division, "{41B8F3B2-540C-4c85-B874-FFA435C71129}"},
    {FunctionsLibrary::Sum, "{B8280134-87FF-44ae-809E-1B645160B214}"},
};

/// Evaluates all its functions at the same x and merges the values from the first to the last.
/// Empty places are skipped, but an empty first one counts as 0.
template <double (*operation)(double, double)>
class TFunctionsOperation
    : public TFunctionObject<TFunctionsOperation<operation>, TNFunctionsAggregate> {
public:
    static constexpr const char* kClassId =
        FindClassId<kOperations, operation>(TIndices<kOperations>());

    explicit TFunctionsOperation(int count = 0, bool isOwner = false)
        : TFunctionsOperation::TFunctionObject(count, isOwner) {}

    double Evaluate(double x) const override {
        const CFunctionList& functions = this->functions_;
        const int count = functions.GetCount();
        double result = count > 0 && functions[0] ? functions[0]->Evaluate(x) : 0;
        for (int i = 1; i < count; ++i)
            if (functions[i]) result = operation(result, functions[i]->Evaluate(x));
        return result;
    }
};

} // namespace Vantor::Math
