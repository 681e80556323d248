/*
 * Checks that class identifiers create the right math objects through CreateObject. Plain library
 * functions are recognised by their values: the created object and the library function are
 * evaluated at the same points and must agree exactly. Objects assembled from other functions are
 * recognised by their dynamic type in ExpectCreated. In both cases the object must also report the
 * identifier it was created from.
 */
#include "foundation/Runtime/CObjectsFactory.h"
#include "math/CSweptCurvesFunction.h"
#include "math/CSweptValues.h"
#include "math/Combinations.h"
#include "math/Compositions.h"
#include "math/FunctionsLibrary.h"
#include "math/Proxies.h"
#include "math/TFunctionsOperation.h"

#include <gtest/gtest.h>

using namespace Vantor::Math;
using Vantor::Runtime::CreateObject;

// The identifiers stand in stored documents: each must go on creating the same class.

TEST(RegisterFunctions, IdentifiersCreateTheFunctionsOfOneVariable) {
    // Each row ties an identifier to the library function that serves as its reference. A new
    // registered function of one variable needs a row here, and an existing identifier must not be
    // moved to another function.
    const struct {
        const char* id;
        double (*function)(double);
    } cases[] = {
        {"{83A9F6B1-2360-44f2-9EA2-C0A75A47A554}", FunctionsLibrary::Identity},
        {"{69196412-EAD8-45aa-B0F6-BD128B2E5E8E}", FunctionsLibrary::Negate},
        {"{F31A0DDB-1670-420a-AA0B-4AED41271DBC}", FunctionsLibrary::Square},
        {"{9BA5267D-D300-4315-8C25-BDF46423F139}", FunctionsLibrary::SquareRoot},
        {"{40211AEA-B310-4254-BE94-B7E5B99CE707}", FunctionsLibrary::Exp},
        {"{7367BBAB-A156-48b9-A512-4F1912C56839}", FunctionsLibrary::Log},
        {"{FB1F81BF-F8E7-40ba-8EBE-403988A2E994}", FunctionsLibrary::NormExp},
        {"{94E073D9-BACD-49be-B08C-A70980F5E84E}", FunctionsLibrary::NormLog},
        {"{8D0E0F88-5C79-4f48-AD24-1C6BE1A8904B}", FunctionsLibrary::NormExp1},
        {"{10DF14BD-357A-4458-905B-369AD2FD8B21}", FunctionsLibrary::NormLog1},
        {"{47C095AC-4502-4b60-97D3-B3D3F3A7A87A}", FunctionsLibrary::NormExp2},
        {"{716AB1B3-FEA8-4dec-B3EA-99B1CCDF852D}", FunctionsLibrary::NormLog2},
        {"{F9CA1474-22AE-400b-AFC8-D9A077738A81}", FunctionsLibrary::NormExp3},
        {"{7F4CF089-3DF2-40e4-83F3-736603B40160}", FunctionsLibrary::NormLog3},
        {"{9C5BC273-DBD2-4900-B2C7-BAA8A4284487}", FunctionsLibrary::TodB},
        {"{18C4A2D7-BD79-486a-B12E-B21F32FBBF0F}", FunctionsLibrary::FromdB},
        {"{F6D3F1CB-9FC7-414e-A0EF-A5D60928AC52}", FunctionsLibrary::Not},
        {"{8D84EA0E-1D78-4169-96A2-A6C37A8ACD46}", FunctionsLibrary::Cos},
        {"{50F1B4E0-13CD-42b1-AD49-4D63F0CF2432}", FunctionsLibrary::Sin},
        {"{4E0F4888-B561-4e5a-9563-315B667D1E18}", FunctionsLibrary::Tan},
        {"{83C7C189-D7BB-4b92-899F-892D82545E44}", FunctionsLibrary::Cosh},
        {"{07429AE8-D018-4df8-B2F3-C9534773818F}", FunctionsLibrary::Sinh},
        {"{37350F24-0D6A-43ac-BAF2-EC78838DA237}", FunctionsLibrary::Tanh},
        {"{D40F8690-718C-4618-8C0F-0557C0DE4093}", FunctionsLibrary::Floor},
        {"{BC7532AE-67AC-4498-9173-B49FBADBBCD8}", FunctionsLibrary::Ceil},
        {"{D5FB4F0A-614D-422e-877F-87FB9894ADCB}", FunctionsLibrary::Round},
        {"{7D162F87-5903-4052-9DE6-1A40211A5812}", FunctionsLibrary::Abs},
    };
    for (const auto& c : cases) {
        const auto function = CreateObject<IFunction>(c.id);
        // ASSERT ends the test at once, because the lines below dereference the object.
        ASSERT_TRUE(function) << c.id;
        // The text is compared character by character, so the mixed upper and lower case of the
        // identifiers counts.
        EXPECT_STREQ(function->GetClassId(), c.id);
        // The points tell similar functions apart: at 2.5 Floor gives 2 while Round gives 3, and
        // at 0.3 Ceil gives 1 while Round gives 0. None of them makes a listed function return
        // NaN, which would fail EXPECT_EQ even if both sides agreed. Log(0) is minus infinity, and
        // that does equal itself.
        for (double x : {0.0, 0.3, 2.5})
            EXPECT_EQ(function->Evaluate(x), c.function(x)) << c.id;
        // An identifier belongs to one interface. Asking for it through the other must give an
        // empty pointer, not an object of the wrong kind.
        EXPECT_FALSE(CreateObject<IBinaryFunction>(c.id));
    }
}

TEST(RegisterFunctions, IdentifiersCreateTheFunctionsOfTwoVariables) {
    // The same scheme for two arguments. The order of the arguments matters for functions such as
    // Difference, Power, X and Y, so the reference is called with x and y in the same order as the
    // object.
    const struct {
        const char* id;
        double (*function)(double, double);
    } cases[] = {
        {"{9038848C-7E52-4f6e-AE4A-ED90434DA85A}", FunctionsLibrary::Average},
        {"{B48E24EF-CB0D-4bc6-B55E-370474A89CE7}", FunctionsLibrary::Max},
        {"{95C6E20A-3D3C-4087-AE9E-33900A0BE55C}", FunctionsLibrary::Min},
        {"{A5E6BA89-DBC5-4659-BCAB-6CAD11C0FDB3}", FunctionsLibrary::Sum},
        {"{B32E9916-D75D-4a9f-B240-C07B49A87E16}", FunctionsLibrary::Difference},
        {"{6CD1764A-CCA1-4872-B522-E5D286388A08}", FunctionsLibrary::Product},
        {"{F9BD87B6-6B43-4678-BF35-84EB34DC47C2}", FunctionsLibrary::Power},
        {"{B5669294-5F80-4c67-B405-5D4B61363532}", FunctionsLibrary::Division},
        {"{5300A115-1DD0-4694-B21A-6D6E1232AF8A}", FunctionsLibrary::Module},
        {"{9704DD1D-629D-45ea-AB62-D54657D47EC9}", FunctionsLibrary::Distance},
        {"{63B8D979-D152-438a-87B6-B48231AA2B6E}", FunctionsLibrary::Equality},
        {"{BA4B3571-18B4-41af-90BE-C43889CFB186}", FunctionsLibrary::NotEqual},
        {"{A8DC6D2E-36B4-4c13-859A-A79594E40ABA}", FunctionsLibrary::LowerThan},
        {"{AEE0F237-8EEC-43fc-B440-EFA3DC05AA2E}", FunctionsLibrary::LowerThanEqual},
        {"{7C4EE5B2-03D0-4d5c-A040-35E565535C0A}", FunctionsLibrary::GreaterThan},
        {"{1840E00F-B2A7-46e7-B48B-79ECC2E61AEA}", FunctionsLibrary::GreaterThanEqual},
        {"{CB069C1A-0CF5-46e2-B43F-E0DDDCDC739F}", FunctionsLibrary::And},
        {"{31547569-62DE-4f2d-817B-E272ACD7E188}", FunctionsLibrary::Or},
        {"{531FD5C1-F795-41af-8E20-BB3B4C1DAEA4}", FunctionsLibrary::Modulo},
        {"{665E9CCB-3130-40d1-A010-CF45501EF826}", FunctionsLibrary::X},
        {"{5B8476AC-CC3B-4cd5-9F3B-3AB71CE7E2D0}", FunctionsLibrary::Y},
    };
    for (const auto& c : cases) {
        const auto function = CreateObject<IBinaryFunction>(c.id);
        ASSERT_TRUE(function) << c.id;
        EXPECT_STREQ(function->GetClassId(), c.id);
        // The pairs include x below, equal to and above y. Equality is what separates LowerThan
        // from LowerThanEqual: at (1, 1) the first gives 0 and the second 1. y is never 0, since 0
        // / 0 would be NaN and could not pass EXPECT_EQ.
        for (double x : {0.0, 1.0, 2.5})
            for (double y : {1.0, 2.0})
                EXPECT_EQ(function->Evaluate(x, y), c.function(x, y)) << c.id;
        EXPECT_FALSE(CreateObject<IFunction>(c.id));
    }
}

// Creates an object through Interface and checks that it really is a Class. Both template
// arguments have to be written out, as neither can be deduced from the identifier.
template <class Class, class Interface>
static void ExpectCreated(const char* id) {
    const auto object = CreateObject<Interface>(id);
    // This returns from the helper only, so the calling test goes on to the next identifier after
    // a failure. The early return also keeps the lines below from using an empty pointer.
    ASSERT_TRUE(object) << id;
    EXPECT_STREQ(object->GetClassId(), id);
    // The interface pointer does not reveal which class was made, so the cast asks the object
    // itself. It yields null for an unrelated class and would also accept a class derived from
    // Class.
    EXPECT_TRUE(dynamic_cast<Class*>(object.get())) << id;
}

// Interface is the one through which the object is requested: IConstant for constants, IFunction
// for one variable and IBinaryFunction for two. Each identifier must appear with its own class,
// because a swapped pair would still create objects and only the cast would notice.
TEST(RegisterFunctions, IdentifiersCreateTheFunctionsMadeOfOthers) {
    ExpectCreated<CBinaryFunctionComposition, IBinaryFunction>(
        "{D9BEEC6F-C530-46c7-A19C-FF009E5E2C26}");
    ExpectCreated<CBinaryFunctionProxy, IBinaryFunction>("{3F409A8F-20F5-4531-80DA-99441215C125}");
    ExpectCreated<CBinaryFunctionsCombination, IBinaryFunction>(
        "{A8FBFEF4-0FFE-41a6-83AC-D8B94B84AABF}");
    ExpectCreated<CConstant, IConstant>("{8794ACBA-1CC8-4ab8-902F-3A2C352E66CE}");
    ExpectCreated<CConstantBinaryFunction, IBinaryFunction>(
        "{D21815E0-885C-4996-B493-90E08E953055}");
    ExpectCreated<CConstantComposition, IConstant>("{83F37E7C-0ABF-4083-9F35-DD6310CC0951}");
    ExpectCreated<CConstantFunction, IFunction>("{72E2E475-5248-41cb-BBE2-9E1F1E4BAF30}");
    ExpectCreated<CConstantsCombination, IConstant>("{5145420A-1DCF-449e-8AC4-0006CF96D0F2}");
    ExpectCreated<CFunctionProxy, IFunction>("{709DCE8B-8C2B-44c4-AF00-EF02D7F53121}");
    ExpectCreated<CFunctionsCombination, IFunction>("{FA439331-DF20-4e00-8922-1FEEE83F9B39}");
    ExpectCreated<CFunctionsComposition, IFunction>("{C6B18AB7-10C4-46c3-975E-91255060ECA9}");
    // The two swept classes differ in interface: the history of curves needs a second variable to
    // evaluate its curves at, the history of plain values does not.
    ExpectCreated<CSweptCurvesFunction, IBinaryFunction>("{D4E5AB2C-72BD-446e-BC18-BA7745DCA94A}");
    ExpectCreated<CSweptValues, IFunction>("{852FDB81-5DDA-4440-9598-AF98A8CFBC3D}");
    // Each instantiation of the template is a class of its own and so has its own identifier.
    // Difference, for example, is registered twice: as an IBinaryFunction in the table above and
    // as an IFunction operation here, under different identifiers.
    ExpectCreated<TFunctionsOperation<FunctionsLibrary::Difference>, IFunction>(
        "{F95377FF-6828-4a2d-8CB9-2A63C47EA65D}");
    ExpectCreated<TFunctionsOperation<FunctionsLibrary::Product>, IFunction>(
        "{3D5E106B-C306-476c-8817-24E755168A5C}");
    ExpectCreated<TFunctionsOperation<FunctionsLibrary::Division>, IFunction>(
        "{41B8F3B2-540C-4c85-B874-FFA435C71129}");
    ExpectCreated<TFunctionsOperation<FunctionsLibrary::Sum>, IFunction>(
        "{B8280134-87FF-44ae-809E-1B645160B214}");
}
