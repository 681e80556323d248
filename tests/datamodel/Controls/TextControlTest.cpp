/*
 * Checks the controls that show a parameter or a string as text and take typed text back. For a
 * parameter the text is made from a template, and reading it has to undo the template, the unit
 * and the SI prefix before the value is clamped and written. The main rule is that confirming the
 * text as shown never changes the value, even where it could be read in another way. The string
 * control has no conversion and is checked for its events and gestures.
 */
#include "datamodel/Controls/CParamTextControl.h"
#include "datamodel/Controls/StringControls.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "datamodel/Objects/texts/CEnumToText.h"
#include "datamodel/Objects/texts/ValueText.h"
#include "tests/datamodel/EventLog.h"
#include "tests/datamodel/RangedParam.h"

#include <gtest/gtest.h>

namespace Vantor::DataModel::Controls {
namespace {

using Objects::CCaptureString;
using Objects::CRangedParam;

TEST(ParamDataToText, ShowsWhatTheDescriptionTells) {
    Objects::CParamDataToText converter("%.1f", false,
                                        "{name} {comment}: {min}..{max} ({default}) {value} "
                                        "{text_value}{unit}{other}");
    // Without a description the names are empty and the limits 0. A word in braces that the
    // converter does not know stays as it is.
    EXPECT_EQ(ShowValue(converter, 1), " : 0.0..0.0 (0.0) 1.0 1.00{other}");
    converter.SetParamInfo(Objects::CParamInfo(Objects::kInteger, "Shape", nullptr, "of the LFO",
                                               new Objects::CEnumToText("Sine;Triangle"), 0, 1, 0));
    EXPECT_EQ(ShowValue(converter, 1), "Shape of the LFO: 0.0..1.0 (0.0) 1.0 Triangle{other}");

    // Starts at a value that no name stands for, so the 1 must come from the conversion. Names are
    // matched to their place in the list, from 0.
    double value = 7;
    EXPECT_TRUE(converter.FromText("Triangle", &value));
    EXPECT_EQ(value, 1);
    EXPECT_FALSE(converter.FromText("Square", &value));

    // The clone belongs to the caller. It keeps the format and the template but not the
    // description of the parameter.
    const std::unique_ptr<Objects::IParamValueToText> clone(converter.Clone());
    EXPECT_EQ(ShowValue(*clone, 1), " : 0.0..0.0 (0.0) 1.0 1.00{other}") << "no parameter yet";
}

struct ParamTextControlTest : testing::Test {
    ParamTextControlTest() {
        param.GetInfo().SetUnit("dB");
        log.ListenTo(control);
    }

    CRangedParam param{-60, 6, -6};
    CRangedParam other{0, 1, 0};
    CParamTextControl control{&param};
    CEventLog log;
};

TEST_F(ParamTextControlTest, ShowsTheParameter) {
    EXPECT_STREQ(control.GetValue(), "-6.00 dB");
    param.BeginCapture();
    // A gesture on the parameter counts as one of this control too, unlike with the string control
    // below.
    EXPECT_TRUE(control.IsCaptured());
    param.SetValue(3);
    param.EndCapture();
    // The unit is part of the text, so changing it tells of a new value. A null unit is written as
    // nothing and leaves the space of the template.
    param.GetInfo().SetUnit(nullptr);
    EXPECT_EQ(log.Take(), "begin value end value");
    EXPECT_STREQ(control.GetValue(), "3.00 ");

    control.Connect(other);
    EXPECT_EQ(log.Take(), "value");
    param.SetValue(1);
    EXPECT_EQ(log.Take(), "");
}

TEST_F(ParamTextControlTest, TakesTypedTexts) {
    struct Case {
        const char* typed;
        double value;
        const char* shown;
    };
    // The rows build on each other. A text that is no number, or null, keeps the value of the row
    // before: "nan" stays at -60 and "quiet" at 6. Numbers outside the range stop at its ends.
    const Case cases[] = {
        {"3", 3, "3.00 dB"},  {"-1e9", -60, "-60.00 dB"}, {"nan", -60, "-60.00 dB"},
        {"12", 6, "6.00 dB"}, {"quiet", 6, "6.00 dB"},    {nullptr, 6, "6.00 dB"},
    };
    for (const Case& c : cases) {
        control.SetValue(c.typed);
        EXPECT_EQ(param.GetValue(), c.value);
        EXPECT_STREQ(control.GetValue(), c.shown);
    }
    log.Take();
    control.SetValue("quiet");
    EXPECT_EQ(log.Take(), "value value") << "first what was typed, then what is";
    // The control gets back the very pointer it gave out, so it must not lose the text while it is
    // replacing it.
    control.SetValue(control.GetValue());
    EXPECT_STREQ(control.GetValue(), "6.00 dB");
}

// The first gesture was begun by the control and ends when it leaves. The second was begun on the
// parameter itself and has to survive the control.
TEST_F(ParamTextControlTest, RebindingEndsItsOwnGestureOnly) {
    control.BeginCapture();
    control.Connect(other);
    EXPECT_FALSE(param.IsCaptured());
    other.BeginCapture();
    control.Connect(param);
    EXPECT_TRUE(other.IsCaptured());
}

TEST(ParamTextControl, ConfirmingTheShownTextKeepsTheValue) {
    const char* const templates[] = {"{value} {unit}",
                                     "{value}Hz",
                                     "{value}{unit}",
                                     "{text_value} {unit}",
                                     "{text_value}{unit}",
                                     "{name}: {value}",
                                     "{value}{unit} ({text_value})"};
    for (const char* shown : templates)
        for (const char* unit : {"Hz", "m"})
            for (const bool paramHasPrefix : {false, true})
                for (const bool controlHasPrefix : {false, true}) {
                    CRangedParam param(0, 1e6, 1500);
                    // The name holds a number of its own, which must not be taken for the value.
                    param.GetInfo().SetName("Band 2");
                    param.GetInfo().SetUnit(unit);
                    param.GetInfo().SetValueToText(
                        new Objects::CParamValueToText("%.2f", paramHasPrefix, "{value}"), true);
                    CParamTextControl control(&param);
                    control.GetConverter().SetTemplate(shown);
                    control.GetConverter().SetSIPrefix(controlHasPrefix);
                    // Copied, because the next line changes the text of the control.
                    const std::string text = control.GetValue();
                    // Moves the value away, so that 1500 can only come back by reading the text
                    // and not because nothing was written.
                    param.SetValue(7);
                    control.SetValue(text.c_str());
                    EXPECT_EQ(param.GetValue(), 1500) << text;
                }
}

TEST(ParamTextControl, TheShownTextWritesNothingEvenIfItReadsAsAnotherValue) {
    CRangedParam frequency(0, 1e6, 1500);
    // The value 2 is shown as "2" by this template, but as a name "2" is the choice at 1. Reading
    // the text would therefore switch to another choice.
    CRangedParam factor(0, 3, 2, Objects::kInteger);
    factor.GetInfo().SetValueToText(new Objects::CEnumToText("1;2;4;8"), true);
    for (CRangedParam* param : {&frequency, &factor}) {
        const double value = param->GetValue();
        CParamTextControl control(param);
        control.GetConverter().SetTemplate("{value}");
        if (param == &frequency) {
            // Pads the number with spaces on the right, which end up between it and whatever
            // follows.
            control.GetConverter().SetFormat("%-10.4f");
            control.GetConverter().SetSIPrefix(true);
        }
        // A copy is passed, so the control has to recognise its text by the characters and not by
        // the pointer.
        control.SetValue(std::string(control.GetValue()).c_str());
        EXPECT_EQ(param->GetValue(), value);
    }
}

TEST(ParamTextControl, KeepsAChoiceWhoseNameBeginsWithANumber) {
    // Read as a number, "12 dB" would be 12 and stop at the maximum of 2. The name has to win and
    // give 1.
    CRangedParam slope(0, 2, 1, Objects::kInteger);
    slope.GetInfo().SetValueToText(new Objects::CEnumToText("6 dB;12 dB;24 dB"), true);
    CParamTextControl control(&slope);
    control.SetValue(control.GetValue());
    EXPECT_EQ(slope.GetValue(), 1);
    control.SetValue("24 dB");
    EXPECT_EQ(slope.GetValue(), 2);
}

TEST(ParamTextViewer, WritesNumbersOfItsTypeIntoOtherTemplates) {
    CRangedParam param(0, 10, 5, Objects::kInteger);
    CParamTextViewer viewer(&param);
    viewer.GetConverter().SetTemplate("{value}/{max}");
    // The number is written without decimals because the parameter is an integer, also in a
    // template set later.
    EXPECT_STREQ(viewer.GetValue(), "5/10");
}

TEST(StringControl, EditsItsSource) {
    CCaptureString source, same, other;
    source.SetValue("A");
    same.SetValue("A");
    CStringControl control(&source);
    CEventLog log;
    log.ListenTo(control);
    log.ListenTo(source, "source.");

    control.BeginCapture();
    control.BeginCapture();
    control.SetValue("B");
    // The same text again raises nothing, so the log below has one value from the control and one
    // from its source.
    control.SetValue("B");
    control.EndCapture();
    control.EndCapture();
    EXPECT_EQ(log.Take(), "begin source.begin value source.value end source.end");
    source.BeginCapture();
    // Only a gesture begun by the control itself counts as its own.
    EXPECT_FALSE(control.IsCaptured());
    source.EndCapture();
    // Makes the text equal to that of the next source, so that connecting it shows no change of
    // value and the log holds just the gesture, ended on leaving.
    source.SetValue("A");
    log.Take();

    control.BeginCapture();
    control.Connect(same);
    EXPECT_EQ(log.Take(), "begin source.begin end source.end");
    // This source is empty, so here the text does change. The "C" that follows is heard from the
    // old source alone.
    control.Connect(other);
    source.SetValue("C");
    EXPECT_EQ(log.Take(), "value source.value");
    EXPECT_STREQ(control.GetValue(), "");
    EXPECT_EQ(&control.GetInfo(), &other.GetInfo());
}

} // namespace
} // namespace Vantor::DataModel::Controls
