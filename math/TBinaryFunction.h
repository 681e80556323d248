/*
 * Wraps plain functions of two variables as function objects. The table pairs each function with
 * an identifier, and the class template takes the function as its argument, so that every function
 * becomes a type of its own. The objects hold no state: the type alone says what is computed,
 * which is why one shared instance can serve many holders.
 */
#pragma once

#include "math/FunctionsLibrary.h"
#include "math/IBinaryFunction.h"
#include "math/LibraryEntry.h"
#include "math/TFunctionObject.h"

namespace Vantor::Math {

/// Every member of the library of functions of two variables.
inline constexpr TLibraryEntry<double(double, double)> kBinaryFunctions[] = {
    {FunctionsLibrary::Average, "{9038848C-7E52-4f6e-AE4A-ED90434DA85A}"},
    {FunctionsLibrary::Max, "{B48E24EF-CB0D-4bc6-B55E-370474A89CE7}"},
    {FunctionsLibrary::Min, "{95C6E20A-3D3C-4087-AE9E-33900A0BE55C}"},
    {FunctionsLibrary::Sum, "{A5E6BA89-DBC5-4659-BCAB-6CAD11C0FDB3}"},
    {FunctionsLibrary::Difference, "{B32E9916-D75D-4a9f-B240-C07B49A87E16}"},
    {FunctionsLibrary::Product, "{6CD1764A-CCA1-4872-B522-E5D286388A08}"},
    {FunctionsLibrary::Power, "{F9BD87B6-6B43-4678-BF35-84EB34DC47C2}"},
    {FunctionsLibrary::Division, "{B5669294-5F80-4c67-B405-5D4B61363532}"},
    {FunctionsLibrary::Module, "{5300A115-1DD0-4694-B21A-6D6E1232AF8A}"},
    {FunctionsLibrary::Distance, "{9704DD1D-629D-45ea-AB62-D54657D47EC9}"},
    {FunctionsLibrary::Equality, "{63B8D979-D152-438a-87B6-B48231AA2B6E}"},
    {FunctionsLibrary::NotEqual, "{BA4B3571-18B4-41af-90BE-C43889CFB186}"},
    {FunctionsLibrary::LowerThan, "{A8DC6D2E-36B4-4c13-859A-A79594E40ABA}"},
    {FunctionsLibrary::LowerThanEqual, "{AEE0F237-8EEC-43fc-B440-EFA3DC05AA2E}"},
    {FunctionsLibrary::GreaterThan, "{7C4EE5B2-03D0-4d5c-A040-35E565535C0A}"},
    {FunctionsLibrary::GreaterThanEqual, "{1840E00F-B2A7-46e7-B48B-79ECC2E61AEA}"},
    {FunctionsLibrary::And, "{CB069C1A-0CF5-46e2-B43F-E0DDDCDC739F}"},
    {FunctionsLibrary::Or, "{31547569-62DE-4f2d-817B-E272ACD7E188}"},
    {FunctionsLibrary::Modulo, "{531FD5C1-F795-41af-8E20-BB3B4C1DAEA4}"},
    {FunctionsLibrary::X, "{665E9CCB-3130-40d1-A010-CF45501EF826}"},
    {FunctionsLibrary::Y, "{5B8476AC-CC3B-4cd5-9F3B-3AB71CE7E2D0}"},
};

/// What TFunction is, for the functions of two variables.
template <double (*function)(double, double)>
class TBinaryFunction : public TFunctionObject<TBinaryFunction<function>, IBinaryFunction> {
public:
    // Found at compile time by comparing the function with each row. For Max, row 0 (Average) does
    // not match and row 1 does, so the identifier of row 1 is taken.
    static constexpr const char* kClassId =
        FindClassId<kBinaryFunctions, function>(TIndices<kBinaryFunctions>());

    // Created on the first call, which C++ makes safe between threads. The instance has static
    // storage, so holders must take it as not owned, as TMember does for its default; Clone still
    // gives a separate heap object.
    static TBinaryFunction* GetInstance() {
        static TBinaryFunction instance;
        return &instance;
    }

    double Evaluate(double x, double y) const override { return function(x, y); }
    // There is nothing to write beyond the type itself, so this succeeds without touching the
    // stream, and reading does the same.
    bool Serialize(Serialization::IWriteDataStream&) const override { return true; }
    bool DeSerialize(const Serialization::IReadDataStream&) override { return true; }
};

} // namespace Vantor::Math
