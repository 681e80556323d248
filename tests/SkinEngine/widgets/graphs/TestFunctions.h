/*
 * Lets curve and surface widgets be fed from any callable. The callable is wrapped in a function
 * object that implements one of the math interfaces, and a captured curve or surface receives that
 * object through SetValue once its axes are described. Nothing here can be saved or loaded.
 */
#pragma once

#include "datamodel/Objects/captured/CCaptureCurve.h"
#include "datamodel/Objects/captured/CCaptureSurface.h"
#include "math/IBinaryFunction.h"
#include "math/IFunction.h"
#include "math/TFunctionObject.h"

#include <functional>

namespace Vantor::DataModel::GUIWidgets {

// Without arguments the axis runs from 0 to 1 with default 0. The name strings stay empty.
inline Objects::CParamInfo MakeAxis(double min = 0, double max = 1, double defaultValue = 0) {
    return Objects::CParamInfo(Objects::kFloat, "", "", "", nullptr, min, max, defaultValue);
}

template <class Interface, class... Arguments>
struct TTestFunction : Math::TFunctionObject<TTestFunction<Interface, Arguments...>, Interface> {
    static constexpr const char* kClassId = "";
    using Function = std::function<double(Arguments...)>;

    // The callable must not be empty: calling an empty std::function throws std::bad_function_call
    // from Evaluate.
    explicit TTestFunction(Function evaluate) : function(std::move(evaluate)) {}
    double Evaluate(Arguments... arguments) const override { return function(arguments...); }
    bool Serialize(Serialization::IWriteDataStream&) const override { return false; }
    bool DeSerialize(const Serialization::IReadDataStream&) override { return false; }

    Function function;
};

/// The identity at first, on axes from 0 to 1.
struct CTestCurve : Objects::CCaptureCurve {
    using Function = TTestFunction<Math::IFunction, double>;

    // The argument describes the y axis only; x stays at 0 to 1 whatever is passed.
    explicit CTestCurve(const Objects::CParamInfo& values = MakeAxis()) {
        GetInfo().SetXInfo(MakeAxis());
        GetInfo().SetYInfo(values);
    }
    void Set(Function::Function function) { SetValue(Function(std::move(function))); }
};

/// On axes from 0 to 1.
struct CTestSurface : Objects::CCaptureSurface {
    using Function = TTestFunction<Math::IBinaryFunction, double, double>;

    explicit CTestSurface(Function::Function function) {
        GetInfo().SetXInfo(MakeAxis());
        GetInfo().SetYInfo(MakeAxis());
        GetInfo().SetZInfo(MakeAxis());
        SetValue(Function(std::move(function)));
    }
};

} // namespace Vantor::DataModel::GUIWidgets
