#include "datamodel/Objects/texts/ValueText.h"

#include "datamodel/Objects/descriptions/EParamValueCurve.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "datamodel/Objects/texts/CEnumToText.h"
#include "datamodel/Objects/texts/CParamValueToText.h"
#include "math/IFunction.h"
#include "tests/datamodel/EventLog.h"

#include <gtest/gtest.h>

#include <cmath>
#include <memory>

namespace Vantor::DataModel::Objects {
namespace {

std::string ToText(const IParamValueToText& converter, double value) {
    char* text = nullptr;
    converter.ToText(text, value);
    const std::unique_ptr<char[]> owner(text);
    return text ? text : "<null>";
}

std::string FromText(const IParamValueToText& converter, const char* text) {
    double value = 0;
    if (!converter.FromText(text, &value)) return "<no value>";
    char printed[32];
    std::snprintf(printed, sizeof printed, "%.10g", value);
    return printed;
}

TEST(ParamValueToText, WritesNumbersWithPrefixes) {
    struct Case {
        const char* format;
        double value;
        const char* text;
    };
    const Case cases[] = {
        {"%.2f", 1500, "1.50kHz"},
        {"%.2f", 999, "999.00Hz"},
        {"%.2f", 0, "0.00Hz"},
        {"%.2f", -2000, "-2000.00Hz"},
        {"%.0f", 2500, "3kHz"},
        {"%.1f", 0.5, "0.5Hz"},
        {"%.1f", 0.0005, "0.5mHz"},
        {"%.3f", 2e-6, "0.002mHz"},
        {"%.1f", 5e-7, "0.5µHz"},
        {"%.0f", 3e12, "3THz"},
        {"%.0f", 3e15, "3000000000000000Hz"},
        {"%.0f", std::nan(""), "nanHz"},
        {"%.0f", INFINITY, "infHz"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(ToText(CParamValueToText(c.format, true, "{value}Hz"), c.value), c.text);
}

TEST(ParamValueToText, ShortensNumbers) {
    CParamValueToText text("%.2f", false, "{value}");
    text.SetSignificantDigits(3);
    EXPECT_EQ(ToText(text, 1234.5), "1230.00");
    EXPECT_EQ(ToText(text, -1234.5), "-1230.00");
    text.SetSIPrefix(true);
    text.SetSpaceBeforeSuffix(true);
    EXPECT_EQ(ToText(text, 1234.5), "1.23 k");
    text.SetSignificantDigits(-1);
    text.SetDropTrailingZeros(true);
    EXPECT_EQ(ToText(text, 1500), "1.5 k");
    EXPECT_EQ(ToText(text, 2000), "2 k");
    EXPECT_EQ(ToText(text, 5), "5 ");
    text.SetFormat("%.0f");
    EXPECT_EQ(ToText(text, 100), "100 ");
    text.SetFormat("%.1e");
    EXPECT_EQ(ToText(text, -1e10), "-1.0e+10 ") << "the zeros of an exponent count";
}

TEST(ParamValueToText, ExpandsTemplates) {
    const std::pair<const char*, const char*> cases[] = {
        {"{value}", "5"},     {"{{value}}", "{value}}"},  {"a{b", "a{b"},
        {"{unit}", "{unit}"}, {"{value}/{value}", "5/5"}, {"{a{value}", "{a{value}"},
        {"", "<null>"},       {"{value{{a", "{value{a"},
    };
    for (const auto& [textTemplate, text] : cases)
        EXPECT_EQ(ToText(CParamValueToText("%.0f", false, textTemplate), 5), text);
}

TEST(ParamValueToText, TakesAnyFormat) {
    const std::pair<const char*, std::string> cases[] = {
        {"%+07.1f dB", "+0001.5 dB"},
        {"100%% of %.0f%%", "100% of 2%"},
        {"%.1lf", "1.5"},
        {"none", "none"},
        {"", "<null>"},
        // Whatever could read or write where it must not.
        {"%s", "1.50"},
        {"%n", "1.50"},
        {"%f %f", "1.50"},
        {"%*f", "1.50"},
        {"%2$f", "1.50"},
        {"%d", "1.50"},
        {"%", "1.50"},
        {"%.Lf", "1.50"},
        {"%99999999999.1f", std::string(61, ' ') + "1.5"},
        {"%.2147483648f", "1.5" + std::string(63, '0')},
    };
    for (const auto& [format, text] : cases)
        EXPECT_EQ(ToText(CParamValueToText(format, false, "{value}"), 1.5), text) << format;
    EXPECT_EQ(ToText(CParamValueToText("%064.64f", false, "{value}"), -1e308).size(), 1 + 309 + 65);
}

TEST(ParamValueToText, ReadsWhatItWrites) {
    struct Case {
        const char* textTemplate;
        const char* text;
        const char* value;
    };
    const Case cases[] = {
        {"{value}", "1.50k Hz", "1500"},
        {"{value}", "1.50k", "1500"},
        {"{value}", " -2.5e3", "-2500"},
        {"{value}Hz", "1.5kHz", "1500"},
        {"{value} Hz", "2M", "2000000"},
        {"{value}", "0.5\xB5", "5e-07"},
        {"{value}", "0.50µ", "5e-07"},
        // Units that begin like a prefix.
        {"{value}", "5 m", "5"},
        {"{value}", "5ms", "5"},
        {"{value}m", "5m", "5"},
        {"{value}m", "5mm", "0.005"},
        {"{value} ms", "5ms", "5"},
        {"{value}", "k", "<no value>"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(FromText(CParamValueToText("%.2f", true, c.textTemplate), c.text), c.value)
            << c.textTemplate << " " << c.text;
    EXPECT_EQ(FromText(CParamValueToText("%.2f", false, "{value}"), "1.50k Hz"), "1.5");
}

TEST(ParamValueToText, TellsOfChangedSettings) {
    CParamValueToText text("%.2f", false, "{value}");
    CEventLog log;
    log.Listen(text.GetChangedEvent(), "changed");
    text.SetFormat("%.2f");
    text.SetTemplate("{value}");
    text.SetSIPrefix(false);
    text.SetSignificantDigits(-1);
    EXPECT_EQ(log.Take(), "");
    text.SetFormat("%.1f");
    text.SetDropTrailingZeros(true);
    EXPECT_EQ(log.Take(), "changed changed");

    const std::unique_ptr<IParamValueToText> copy(text.Clone());
    text.SetFormat("%.3f");
    EXPECT_EQ(ToText(*copy, 2.50), "2.5");
}

TEST(EnumToText, NamesValues) {
    struct Case {
        const char* names;
        int first;
        double value;
        const char* text;
    };
    const Case cases[] = {
        {"Sine;Triangle", 0, 0.4, "Sine"},
        {"Sine;Triangle", 0, 0.6, "Triangle"},
        {"Sine;Triangle", 0, 2, "Out Of Bounds"},
        {"Sine;Triangle", 0, -0.9, "Sine"},
        {"Sine;Triangle", 0, std::nan(""), "Out Of Bounds"},
        {"Sine;Triangle", 0, 1e300, "Out Of Bounds"},
        {"a;;b;", 0, 1, ""},
        {"a;;b;", 0, 3, ""},
        {"", 0, 0, "Out Of Bounds"},
        {"Left;Centre;Right", -1, -1, "Left"},
        {"Left;Centre;Right", -1, -0.6, "Left"},
        {"Left;Centre;Right", -1, 0, "Centre"},
        {"Left;Centre;Right", -1, 1, "Right"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(ToText(CEnumToText(c.names, c.first), c.value), c.text) << c.names << c.value;

    const CEnumToText shapes("Sine;Triangle", 3);
    EXPECT_EQ(FromText(shapes, "Triangle"), "4");
    EXPECT_EQ(FromText(shapes, "7"), "7");
    EXPECT_EQ(FromText(shapes, "sine"), "<no value>");
}

TEST(ParseValueText, ReadsByType) {
    struct Case {
        const char* text;
        int type;
        double value; // -1 when the text is not understood
    };
    const Case cases[] = {
        {"12abc", kInteger, 12}, {"no", kBoolean, 0},    {"yes", kBoolean2, 1},
        {"No", kBoolean, -1},    {"true", kInteger, -1}, {" 2.5e3", kFloat, 2500},
        {"", kFloat, -1},        {nullptr, kFloat, -1},
    };
    for (const Case& c : cases) {
        double value = -1;
        EXPECT_EQ(ParseValueText(c.text, &value, c.type), c.value >= 0);
        EXPECT_EQ(value, c.value);
    }
}

TEST(RoundToSignificantDigits, SurvivesAnyNumber) {
    EXPECT_EQ(RoundToSignificantDigits(3, 0.12345), 0.123);
    EXPECT_EQ(RoundToSignificantDigits(3, 0.0012345), 0.00123);
    EXPECT_EQ(RoundToSignificantDigits(1, 0.04), 0.04);
    EXPECT_EQ(RoundToSignificantDigits(1, 0.05), 0.05);
    EXPECT_EQ(RoundToSignificantDigits(0, -2.5), -3);
    EXPECT_EQ(RoundToSignificantDigits(3, 5e-324), 5e-324);
    EXPECT_EQ(RoundToSignificantDigits(400, 1.25), 1.25);
    EXPECT_EQ(RoundToSignificantDigits(3, INFINITY), INFINITY);
}

TEST(ParamValueCurve, BendsFromFastToSlowAndBack) {
    constexpr double kAtAQuarter[] = {0.79977552, 0.70596131, 0.52244274, 0.25,   0.5,
                                      0.32192809, 0.25,       0.18920712, 0.0625, 0.25,
                                      0.08211603, 0.02170154, 0.00462482};
    for (int curve = -1; curve <= kParamValueCurves; ++curve) {
        const Math::IFunction* forward = nullptr;
        const Math::IFunction* inverse = nullptr;
        GetCurveFunctions(static_cast<EParamValueCurve>(curve), &forward, &inverse);
        const bool known = curve >= 0 && curve < kParamValueCurves;
        EXPECT_NEAR(forward->Evaluate(0.25), known ? kAtAQuarter[curve] : 0.25, 1e-8) << curve;
        for (double x : {0.0, 0.25, 1.0})
            EXPECT_NEAR(inverse->Evaluate(forward->Evaluate(x)), x, 1e-12) << curve;
    }
}

} // namespace
} // namespace Vantor::DataModel::Objects
