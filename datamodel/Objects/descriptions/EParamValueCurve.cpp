/*
 * Looks up the function pair for a response curve. Each case names the forward function first and
 * its inverse second, so opposite curves use the same two functions swapped: Log3 gives NormLog3
 * and NormExp3, Exp3 the reverse.
 */
#include "datamodel/Objects/descriptions/EParamValueCurve.h"

#include "math/FunctionsLibrary.h"
#include "math/TFunction.h"

namespace Vantor::DataModel::Objects {

namespace {

struct CCurvePair {
    const Math::IFunction* forward;
    const Math::IFunction* inverse;
};

// The functions are template arguments, so each has a TFunction type of its own and GetInstance
// needs no argument to find it.
template <double (*kForward)(double), double (*kInverse)(double)>
CCurvePair Pair() {
    return {Math::TFunction<kForward>::GetInstance(), Math::TFunction<kInverse>::GetInstance()};
}

CCurvePair GetPair(EParamValueCurve curve) {
    using namespace Math::FunctionsLibrary;
    // A new curve needs a case here, or it silently becomes linear.
    switch (curve) {
    case EParamValueCurve::Log3:
        return Pair<NormLog3, NormExp3>();
    case EParamValueCurve::Log2:
        return Pair<NormLog2, NormExp2>();
    case EParamValueCurve::Log1:
        return Pair<NormLog1, NormExp1>();
    case EParamValueCurve::SquareRoot:
        return Pair<SquareRoot, Square>();
    case EParamValueCurve::Log:
        return Pair<NormLog, NormExp>();
    case EParamValueCurve::Exp:
        return Pair<NormExp, NormLog>();
    case EParamValueCurve::Square:
        return Pair<Square, SquareRoot>();
    case EParamValueCurve::Exp1:
        return Pair<NormExp1, NormLog1>();
    case EParamValueCurve::Exp2:
        return Pair<NormExp2, NormLog2>();
    case EParamValueCurve::Exp3:
        return Pair<NormExp3, NormLog3>();
    default: // Log0 and Exp0, too: stored settings expect them to be linear
        return Pair<Identity, Identity>();
    }
}

} // namespace

// Both output pointers are written without a test, so neither may be null.
void GetCurveFunctions(EParamValueCurve curve, const Math::IFunction** forward,
                       const Math::IFunction** inverse) {
    const CCurvePair pair = GetPair(curve);
    *forward = pair.forward;
    *inverse = pair.inverse;
}

} // namespace Vantor::DataModel::Objects
