/*
 * Builds small models from text and checks what their elements do once loaded. A test loads a body
 * through ModelFile, writes to a source parameter with Set, and reads what links, formulas, timers
 * or actions have made of it with Get, Text, Curve or Shown. Tests that need a known start add
 * kParams, so their expected numbers follow from a = 2, b = 0 and c = 4. Action factories, defines
 * and requests for objects have to be in place before the parse, as it consults them. Time passes
 * only when a test advances the timers. Messages gather in the log, which Faults turns into one
 * string.
 */
#include "SkinEngine/model/actions/CBaseCustomAction.h"
#include "SkinEngine/model/factory/LoadSkinModel.h"
#include "datamodel/Objects/descriptions/ICurveInfo.h"
#include "datamodel/Objects/descriptions/IParamPositionMapper.h"
#include "datamodel/Objects/descriptions/ISurfaceInfo.h"
#include "datamodel/Objects/texts/IParamValueToText.h"
#include "foundation/CoreUtilities/CCallbackHelper.h"
#include "math/IBinaryFunction.h"
#include "math/IFunction.h"
#include "tests/SkinEngine/model/ModelFile.h"

using namespace Vantor;
using namespace Vantor::AppEngine;
using namespace Vantor::DataModel::Objects;

namespace {

struct ModelElements : testing::Test, ModelFile {
    // Throws when the curve does not exist, as Find does.
    double Curve(const char* id, double x) {
        return Find<IConstCaptureCurve>(id).GetValue().Evaluate(x);
    }

    // Gives the value as the parameter's own formatter writes it, with its format, suffix and
    // unit. The characters are copied into the result before the temporary CCharString is
    // destroyed.
    std::string Shown(const char* id) {
        const auto& param = Find<IConstCaptureParam>(id);
        char* text = nullptr;
        param.GetInfo().GetValueToText()->ToText(text, param.GetValue());
        return Core::CCharString(text, true).GetString();
    }
};

/// Adds 1 to the parameter named by "url".
struct CountFactory : CBaseCustomActionFactory {
    // Looks its parameter up in Connect and gives it up in Disconnect; Execute works only between
    // the two.
    struct Action : CBaseCustomAction {
        // The pointer becomes the result, so an unknown name in "url" makes the connection fail.
        bool Connect(IAppModelConnect& model) override {
            return (param = Find<ICaptureParam>(model, id, "counter"));
        }
        void Disconnect() override { param = nullptr; }
        void Execute() override {
            if (param) param->SetValue(param->GetValue() + 1);
        }
        // Checks that an action is disconnected before it is destroyed, so that it cannot keep a
        // pointer into the model.
        ~Action() override { EXPECT_EQ(param, nullptr); }

        Core::CCharString id;
        ICaptureParam* param = nullptr;
    };

    std::unique_ptr<ICustomAction> Create(const Containers::IConstNamedAttributes& attributes,
                                          CSkinModelFactory&) override {
        // Only the name is stored here. The parameter may come later in the file than the action,
        // so the lookup has to wait for Connect.
        auto action = std::make_unique<Action>();
        action->id = attributes.GetValue("url");
        return action;
    }
};

// The ranges of a and b differ by a factor of ten, so a normalized link gives other numbers than a
// plain one: a = 2 is 0.2 of its range and becomes 20 in b.
const std::string kParams = "<PARAM id='a' max='10' default='2'/><PARAM id='b' max='100'/>"
                            "<PARAM id='c' max='10' default='4'/>";

} // namespace

// Mixes good attributes with ones that make no sense, which have to be replaced by usable values
// and not fail the file.
TEST_F(ModelElements, DescribesParameters) {
    ASSERT_TRUE(Load(
        "<PARAM id='f' name='Rate' unit='Hz' min='10' max='2000' default='1500' value_format='%.1f'"
        " value_suffix='true' content='{value}Hz'/>"
        "<PARAM id='odd' type='integer' min='5' max='1' default='9'/>"
        "<PARAM id='nan' min='inf' max='x' default='nan' value_format='%s'/>"
        "<PARAM id='e' type='enumeration' enum_values='a;b;c' default='7'/>"
        "<STRING id='s' default='text'/><PROPERTY id='p'/>"
        "<CURVE id='k' x_max='8' y_name='Level'/>",
        "id='name'"));
    // Of the odd attributes only the format "%s" causes a message. A reversed range, numbers that
    // are not finite and an index past the end are put right silently.
    EXPECT_EQ(Faults(log), "W: '%s': invalid value format, using \"%.2f\" instead.");
    EXPECT_STREQ(model.GetName(), "name");
    // 1500 is scaled to 1.5 and gets the suffix "k" before the unit.
    EXPECT_EQ(Shown("f"), "1.5kHz");
    EXPECT_STREQ(Find<IConstParamInfo>("f.info").GetUnit(), "Hz");
    // The minimum of 5 lies above the maximum of 1, and the default of 9 fits neither; the value
    // ends at the minimum.
    EXPECT_EQ(Shown("odd"), "5");
    EXPECT_EQ(Shown("nan"), "0.00");
    EXPECT_EQ(Get("nan.max"), 1);
    // The default of 7 is past the three entries and becomes the last index, 2. When the list is
    // replaced, the index stays and picks "z".
    EXPECT_EQ(Shown("e"), "c");
    Find<ICaptureString>("e.enum_values").SetValue("x;y;z");
    EXPECT_EQ(Shown("e"), "z");
    EXPECT_EQ(Text("s"), "text");
    Find<ICaptureCustomProperty>("p");
    EXPECT_EQ(Find<IConstParamInfo>("k.x_info").GetMax(), 8);
    EXPECT_STREQ(Find<ICaptureCurve>("k").GetInfo().GetYInfo().GetName(), "Level");

    // The parameter "alive" exists without being declared in the file and follows the enabled
    // state of the model.
    EXPECT_EQ(Get("alive"), 1);
    model.SetEnabled(false);
    EXPECT_EQ(Get("alive"), 0);
}

// Sources are used before they are declared. With a = 2, line(1) is 2 and twice is 4, so plane
// gives 2 + 100 * 4 = 402. With a = 3 it gives 3 + 100 * 6 = 603.
TEST_F(ModelElements, FormulasFollowTheirSourcesInAnyOrder) {
    ASSERT_TRUE(
        Load("<PARAM id='sum' formula='plane(line(1), twice)'/>"
             "<SURFACE id='plane' formula='u + 100 * y' x_variable='u'/>"
             "<CURVE id='line' formula='a * t' variable='t'/>"
             "<PARAM id='twice' formula='2 * a'/>"
             "<CURVE_VALUE_PARAM id='at' name='At' curve_id='line' x_param_id='c'/>"
             "<SURFACE_VALUE_PARAM id='on' surface_id='plane' x_param_id='a' y_param_id='c'/>"
             "<PARAM_LINK from='sum' to='copy'/><PARAM id='copy' max='10000'/>" +
             kParams))
        << Faults(log);
    EXPECT_EQ(Get("copy"), 402);
    Set("a", 3);
    EXPECT_EQ(Get("copy"), 603);
    // line(c) is 3 * 4 = 12, and plane(a, c) is 3 + 100 * 4 = 403. Both must use the new value of
    // a.
    EXPECT_EQ(Get("at"), 12);
    EXPECT_EQ(Get("on"), 403);
    EXPECT_STREQ(Find<IConstParamInfo>("at.info").GetName(), "At");
}

// Each link is checked twice: after loading, which shows whether it carries a value at once, and
// after a change of a. With trigger_condition='modify' it waits for the change, so b stays 0 until
// then.
TEST(ModelLinks, CarryValuesAsTheirAttributesSay) {
    // In 'diff' mode only the change from 2 to 3 is added. Normalized and reversed, 0.2 becomes
    // 0.8 and gives 80. A formula takes precedence over a response curve: 2 + 5 = 7. A connection
    // starts by copying the second parameter to the first. A multi link averages by default, so 2
    // and 4 give 3, and the empty name after a last ";" is no source. With trigger_min='5' a value
    // of 3 is too low to be carried.
    const struct {
        const char* link;
        double first; // b, once loaded
        double then;  // after a has become 3
    } cases[] = {
        {"<PARAM_LINK from='a' to='b'/>", 2, 3},
        {"<PARAM_LINK from='a' to='b' enabled='false'/>", 0, 0},
        {"<PARAM_LINK from='a' to='b' trigger_condition='modify'/>", 0, 3},
        {"<PARAM_LINK from='a' to='b' mode='diff'/>", 0, 1},
        {"<PARAM_LINK from='a' to='b' normalized='true' reverse='true'/>", 80, 70},
        {"<PARAM_LINK from='a' to='b' response_curve='square'/>", 4, 9},
        {"<PARAM_LINK from='a' to='b' response_curve='square' formula='v+5' variable='v'/>", 7, 8},
        {"<PARAM_CONNECTION first_id='b' second_id='a' normalized='true'/>", 20, 30},
        {"<PARAM_MULTI_LINK from='a;c' to='b'/>", 3, 3.5},
        {"<PARAM_MULTI_LINK from='a;c;' to='b' mux_function='min'/>", 2, 3},
        {"<PARAM_MULTI_LINK from='a' to='b' trigger_condition='modify' trigger_min='5'/>", 0, 0},
    };
    // A model of its own for each link keeps one case from changing the start values of the next.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.link);
        ModelFile file;
        // The link stands before its parameters, so it can be resolved only after the whole file
        // is read.
        ASSERT_TRUE(file.Load(c.link + kParams));
        EXPECT_NEAR(file.Get("b"), c.first, 1e-9);
        file.Set("a", 3);
        EXPECT_NEAR(file.Get("b"), c.then, 1e-9);
    }
}

// The settings of a link are parameters named after its id, and changing one affects a link that
// is already running.
TEST_F(ModelElements, LinksOfferTheirSettings) {
    ASSERT_TRUE(Load(kParams + "<PARAM_LINK id='l' from='a' to='b'/>"));
    // Takes effect without a change of a. The value is mirrored in the range of b: 100 - 2 = 98.
    Set("l.reverse", 1);
    EXPECT_EQ(Get("b"), 98);
    Set("l.reverse", 0);
    // Mode 1 passes on differences: a goes from 2 to 3, so b goes from 50 to 51.
    Set("l.mode", 1);
    Set("b", 50);
    Set("a", 3);
    EXPECT_EQ(Get("b"), 51);
    // Once disabled, the link ignores the step of a from 3 to 9.
    Set("l.enabled", 0);
    Set("a", 9);
    EXPECT_EQ(Get("b"), 51);
}

// One change of a has to run through several links in a row. The text "3" reaches u both directly
// from s and by way of t.
TEST_F(ModelElements, LinksTextsCurvesAndProperties) {
    ASSERT_TRUE(Load(kParams +
                     "<STRING id='s'/><STRING id='t'/><STRING id='u'/><PROPERTY id='p'/>"
                     "<PROPERTY id='q'/><CURVE id='f' formula='a*x'/><CURVE id='g'/><CURVE id='h'/>"
                     "<PARAM_TO_STRING_LINK from='a' to='s' value_format='%.0f' content='{value}'/>"
                     "<STRING_LINK from='s' to='t'/><PROPERTY_LINK from='p' to='q'/>"
                     "<STRING_MULTI_LINK from='s;t' to='u' separator='+'/>"
                     "<CURVE_LINK from='f' to='g'/>"
                     "<CURVE_MULTI_LINK from='f;g' to='h' mux_function='*'/>"))
        << Faults(log);
    Set("a", 3);
    EXPECT_EQ(Text("u"), "3+3");
    // f is 3 * x and g is its copy, so h is their product: 6 * 6 = 36 at x = 2.
    EXPECT_EQ(Curve("h", 2), 36);
}

// Covers where the refresh time comes from, how far timed objects get in a given time, and that
// clearing the model releases its timers.
TEST_F(ModelElements, TimedObjectsRunOnTheModelsTimers) {
    ASSERT_TRUE(Load(kParams +
                         "<PARAM_TIME_LINK id='glide' from='a' to='b' duration_ms='100'"
                         " refresh_time_ms='10' trigger_condition='modify'/>"
                         "<PARAM_ANIMATION id='move' param_id='c' duration_ms='200'/>"
                         "<CURVE_FROM_PARAM_OVER_TIME id='past' param_id='a'/>"
                         "<SURFACE_FROM_CURVE_OVER_TIME id='all' curve_id='past' duration_ms='1000'"
                         " refresh_time_ms='0'/>",
                     "refresh_time_ms='25' past_refresh_time='5'"));
    // An element's own time comes first, then the root attribute that starts with its id, then the
    // general one of the root. A time of 0 counts as not given, so "all" gets 25.
    EXPECT_EQ(Get("glide.refresh_time_ms"), 10);
    EXPECT_EQ(Get("past.refresh_time_ms"), 5);
    EXPECT_EQ(Get("all.refresh_time_ms"), 25);
    // The time axis is in seconds and ends at 0: a duration of 1000 ms starts at -1, and without a
    // duration it starts at -5.
    EXPECT_EQ(Find<IConstParamInfo>("past.x_info").GetMin(), -5);
    EXPECT_EQ(Find<IConstParamInfo>("all.x_info").GetMin(), -1);

    // After 50 ms, b is halfway through its 100 ms from 0 to 10, and c is a quarter through its
    // 200 ms from 4 to 8. Both are at 5.
    Set("a", 10);
    Set("move", 8);
    timers.Advance(50);
    EXPECT_NEAR(Get("b"), 5, 0.01);
    EXPECT_NEAR(Get("c"), 5, 0.01);
    // Position 0 is the present. While the history is paused, the new value 1 must not show up
    // there.
    EXPECT_EQ(Curve("past", 0), 10);
    Set("past.paused", 1);
    Set("a", 1);
    timers.Advance(50);
    EXPECT_EQ(Curve("past", 0), 10);
    // Timers that outlived the objects they call would run into freed memory.
    model.Clear();
    EXPECT_EQ(timers.GetCount(), 0);
}

// A lazy parse builds only what is persistent, exposed, requested or needed by something that is
// built. Needs are followed through formulas, links and the url of an action.
TEST_F(ModelElements, ALazyParseBuildsWhatIsNamedAnywhere) {
    factory.RegisterActionFactory("count", new CountFactory, true);
    factory.GetDefines().SetValue("NAME", "defined");
    // A request may name a part of an object, and it has to be made before the parse.
    for (const char* id : {"wanted.max", "past.paused", "e.enum_values", "run.enabled"})
        model.GetExposure().AddRequest(id);
    ASSERT_TRUE(LoadLazily(
        kParams +
        "<PARAM id='unused'/><PARAM id='wanted'/><PARAM id='$NAME$' persistent='true'/>"
        "<PARAM id='f' formula='a' exposed='true'/><PARAM_LINK from='f' to='b'/>"
        "<CURVE_FROM_PARAM_OVER_TIME id='past' param_id='a'/>"
        "<PARAM id='e' type='enumeration' enum_values='x'/>"
        "<STRING id='s'/><STRING id='t'/><PERSISTENT_OBJECTS ids='s'/>"
        "<EXPOSED_OBJECTS ids='s;t'/>"
        "<ACTION id='run' type='count' url='c'/><ACTION id='idle' type='count' url='c'/>"));
    EXPECT_EQ(Faults(log), "");
    // a is needed by f and past, b is the target of the link from f, and c is looked up by the
    // action "run".
    for (const char* id : {"a", "b", "c", "wanted.max", "past", "e", "run"})
        EXPECT_TRUE(Has(id)) << id;
    // Requesting wanted.max builds that part but not the parameter itself, and asking for
    // past.paused does not bring past.refresh_time_ms along. The action "idle" is named by nobody.
    for (const char* id : {"unused", "wanted", "a.info", "alive", "idle", "past.refresh_time_ms"})
        EXPECT_FALSE(Has(id)) << id;
    // "defined" is the id that $NAME$ turns into, so defines are applied to ids before objects are
    // made persistent.
    for (const char* id : {"defined", "s"})
        EXPECT_TRUE(model.GetPersistentObjects().Find(id)) << id;
    for (const char* id : {"f", "s", "t"})
        EXPECT_TRUE(model.GetExposedObjects().Find(id)) << id;
}

// Custom actions can be reached through ACTION with a type, or through FUNCTION_INVOKE_ACTION,
// where arg_url arrives at the factory as "url".
TEST_F(ModelElements, RunsCustomActions) {
    EXPECT_TRUE(factory.RegisterActionFactory("count", new CountFactory, true));
    // A type name can be taken only once; the second attempt is refused and the first factory
    // stays in use.
    EXPECT_FALSE(factory.RegisterActionFactory("count", new CountFactory, true));
    ASSERT_TRUE(Load("<ACTION id='x' type='count' url='b' name='X' enabled='false'/>"
                     "<FUNCTION_INVOKE_ACTION id='y' function='count' arg_url='b'/>" +
                     kParams));
    auto& action = Find<IConstAction>("x");
    EXPECT_STREQ(action.GetInfo().GetName(), "X");
    // A disabled action ignores Execute, so b is still 0. The later two calls, one for each
    // action, make it 2.
    action.Execute();
    EXPECT_EQ(Get("b"), 0);
    Set("x.enabled", 1);
    action.Execute();
    Find<IConstAction>("y").Execute();
    EXPECT_EQ(Get("b"), 2);
}

// A bad element costs one error message and nothing else: the parse returns false, but the good
// elements around it are still built and linked.
TEST(ModelFaults, AreReportedOnceAndTheRestIsBuilt) {
    const std::pair<const char*, const char*> cases[] = {
        {"<CURVE/>", "Cannot create CURVE, id field is empty."},
        {"<PARAM_ANIMATION id='x'/>", "Cannot create parameter animator, id field is empty."},
        {"<COLLECTION><PARAM/></COLLECTION>", "Cannot create collection, id field is empty."},
        {"<FOREACH/>", "Cannot create \"foreach\" collection, collection_id field is empty."},
        {"<ACTION type='count'/>", "Cannot create action of type count: id field is empty."},
        {"<ACTION id='x' type='Count'/>", "Count: unkown action type"},
        {"<ACTION id='x' type='count' url='no'/>",
         "no: Unknown identifier (object does not exist)."},
        {"<PARAM_LINK from='a'/>", "/test.model: invalid link, missing to attribute."},
        {"<CURVE_VALUE_PARAM id='x'/>", "/test.model: invalid link, missing curve_id attribute."},
        {"<STRING id='s'/><STRING_LINK from='a' to='s'/>",
         "a: Unknown read only string identifier (wrong object type)."},
        {"<FOREACH collection_id='a'/>",
         "a: Unknown read only collection identifier (wrong object type)."},
        {"<PARAM id='a' exposed='true'/>",
         "'a' : this object identifier already exists, use another identifier."},
        {"<SURFACE id='x'/>", "x: invalid formula."},
        {"<PARAM_LINK from='a' to='b' formula='y'/>",
         "Cannot create curve for link, invalid formula."},
        {"<PARAM id='x' formula='k(1)'/><CURVE id='k' formula='t*x' variable='t'/>",
         "k: formula depends on itself."},
        {"<CURVE id='k'/><CURVE_VALUE_PARAM id='x' curve_id='k' x_param_id='x'/>",
         "x: formula depends on itself."},
        {"<PARAM_ANIMATION id='x' param_id='x'/>", "x: formula depends on itself."},
    };
    for (const auto& [body, fault] : cases) {
        SCOPED_TRACE(body);
        ModelFile file;
        file.factory.RegisterActionFactory("count", new CountFactory, true);
        // The parse is lazy, so without these requests a faulty element that nobody refers to
        // would be skipped and its fault never found.
        file.model.GetExposure().AddRequest("x");
        file.model.GetExposure().AddRequest("a");
        // The added link comes after the faulty element. It takes c from 4 to 2, which proves that
        // building went on.
        EXPECT_FALSE(file.LoadLazily(kParams + body + "<PARAM_LINK from='a' to='c'/>"));
        EXPECT_EQ(file.log.GetMessagesCountOfKind(Core::kErrorMessage), 1u);
        EXPECT_TRUE(Faults(file.log).ends_with(fault)) << Faults(file.log);
        // An unknown action type stops the file before anything is built. Then c may not exist,
        // and file.Get would throw, so the order of the two conditions matters.
        const bool endsInPreParse = std::string_view(fault).ends_with("action type");
        EXPECT_TRUE(endsInPreParse || file.Get("c") == 2);
    }
}

// Unknown ids in these lists are only warnings: the load succeeds, and the model is enabled
// afterwards.
TEST_F(ModelElements, WarnsOfListsThatNameNothing) {
    const std::string file =
        folder.Write("m", "<MODEL><PERSISTENT_OBJECTS ids='x'/><EXPOSED_OBJECTS ids='y'/></MODEL>");
    EXPECT_TRUE(LoadSkinModel(file.c_str(), model, &log));
    EXPECT_TRUE(model.IsEnabled());
    EXPECT_EQ(Faults(log),
              "W: x: cannot make object persistent (already persistent or unknown object).|"
              "W: y: cannot expose object (already exposed or unknown object).");
}

// The first file ends inside a collection and an open tag, with a link still waiting. If the
// factory kept any of that, the next parse would report x and y as unknown or put its objects into
// the collection.
TEST_F(ModelElements, AFileThatBreaksOffLeavesNothingForTheNext) {
    const std::string cut = folder.Write(
        "cut", "<MODEL><PARAM_LINK from='x' to='y'/><COLLECTION id='l' persistent='true'><PARAM");
    EXPECT_FALSE(factory.Parse(cut.c_str(), false));
    // Objects and messages of the first file are removed, so what is left to interfere is the
    // factory's own state.
    model.Clear();
    log.Clear();
    // Leaves the model disabled after a successful load, which is otherwise enabled at the end.
    factory.SetEnableAfterLink(false);
    EXPECT_TRUE(Load(kParams));
    EXPECT_EQ(Faults(log), "");
    EXPECT_FALSE(model.IsEnabled());
}

// Some of these circles never settle by themselves, such as a count that flips between 0 and 1 or
// a value that rises by 1 each round. Both the load and a later change have to return all the
// same.
TEST(ModelFaults, LinksInACircleComeToRest) {
    for (const char* body : {
             "<PARAM id='f' formula='p+1'/><PARAM_LINK from='f' to='p'/>",
             "<PARAM_LINK from='p' to='p' formula='x+1'/>",
             "<PARAM_CONNECTION first_id='p' second_id='p' reverse='true'/>",
             "<CURVE id='g'/><CURVE id='f' formula='g(x)+g(p)'/><CURVE_LINK from='f' to='g'/>",
             "<STRING id='s' default='s'/><STRING id='t'/><STRING_LINK from='t' to='s'/>"
             "<STRING_MULTI_LINK from='s;s' to='t' separator='+'/>",
             "<COLLECTION id='c'/><PARAM_LINK from='c.count' to='c.count' formula='1-x'/>",
             "<FOREACH id='e' collection_id='e'/>",
         }) {
        SCOPED_TRACE(body);
        ModelFile file;
        // The high maximum keeps the range of p from ending a rising circle early.
        EXPECT_TRUE(file.Load(std::string("<PARAM id='p' max='1e12'/>") + body))
            << Faults(file.log);
        // No value is checked, as it would depend on where the circle is cut.
        file.Set("p", 1);
    }
}

// The formula is long, with 1001 uses of x, but its value is just x. It shows that a history can
// keep large curves, and a history of very many points, and still be used in formulas.
TEST_F(ModelElements, AFormulaTakesAllThatAHistoryHolds) {
    std::string terms = "x";
    for (int i = 0; i < 100; ++i)
        terms += "+0*(x+x+x+x+x+x+x+x+x+x)";
    ASSERT_TRUE(Load("<CURVE id='c' formula='" + terms + R"('/>
        <SURFACE_FROM_CURVE_OVER_TIME id='past' curve_id='c' duration_ms='150' refresh_time_ms='10'/>
        <PARAM id='p' default='1'/>
        <CURVE_FROM_PARAM_OVER_TIME id='long' param_id='p' duration_ms='1e9' refresh_time_ms='150'/>
        <PARAM id='late' formula='long(0)'/>
        <CURVE id='row' formula='past(0,x)'/>)"));
    // Long enough for the 150 ms that the surface covers and for one refresh of "long".
    timers.Advance(160);
    EXPECT_EQ(Curve("row", 0.5), 0.5);
    EXPECT_EQ(Get("late"), 1);
}

// Two parameters are rounded down, one by its formula and one through a curve. Objects behind them
// must hear only of changes in the rounded value.
TEST_F(ModelElements, AnUnchangedNumberNotifiesNobody) {
    ASSERT_TRUE(Load(R"(<PARAM id='p' max='9'/><PARAM id='whole' formula='floor(p)'/>
        <CURVE id='steps' formula='floor(x)'/>
        <CURVE_VALUE_PARAM id='step' curve_id='steps' x_param_id='p'/>
        <CURVE id='line' formula='step*x'/>)"));
    int changes = 0;
    // Declared before the helpers that point to it, so it is destroyed after them.
    System::CLambda count([&] { ++changes; });
    const CoreUtilities::CCallbackHelper whole(
        Find<IConstCaptureParam>("whole").GetValueChangedEvent(), &count);
    const CoreUtilities::CCallbackHelper line(
        Find<IConstCaptureCurve>("line").GetValueChangedEvent(), &count);
    // floor(0.5) is still 0, so neither "whole" nor "line" may notify. At 1.5 both change to 1,
    // and each notifies exactly once, which makes 2.
    Set("p", 0.5);
    EXPECT_EQ(changes, 0);
    Set("p", 1.5);
    EXPECT_EQ(changes, 2);
}

// Every band depends on sr in several ways, and "sum" depends on 16 bands with 8 parameters each.
// One change of the rate must get through to all of them despite the limits on work.
TEST_F(ModelElements, AChangeReachesAllBandsOfAnEqualiser) {
    constexpr std::string_view kBand = R"(
        <PARAM id='w#' formula='2*pi*100*(#+1)/sr'/><PARAM id='al#' formula='sin(w#)/2'/>
        <PARAM id='n#' formula='1+al#/2'/><PARAM id='p#' formula='(1+al#*2)/n#'/>
        <PARAM id='q#' formula='-2*cos(w#)/n#'/><PARAM id='r#' formula='(1-al#*2)/n#'/>
        <PARAM id='s#' formula='-2*cos(w#)/n#'/><PARAM id='t#' formula='(1-al#/2)/n#'/>
        <CURVE id='c#' formula='10*log((p#^2+q#^2+r#^2+2*(p#*q#+q#*r#)*cos(2*pi*x/sr)
            +2*p#*r#*cos(4*pi*x/sr))/(1+s#^2+t#^2+2*(s#+s#*t#)*cos(2*pi*x/sr)
            +2*t#*cos(4*pi*x/sr)))/log(10)'/>)";
    // Writes the model for one rate. sr starts at 1 and gets the rate through a link, so a change
    // has to pass the link before it reaches the formulas.
    const auto describe = [&](const std::string& rate) {
        std::string text =
            "<PARAM id='rate' max='1e6' default='" + rate + "'/>" +
            "<PARAM id='sr' max='1e6' default='1'/><PARAM_LINK from='rate' to='sr'/>";
        // The leading 0 lets each band be added with the same "+".
        std::string sum = "0";
        for (int band = 0; band < 16; ++band) {
            for (const char c : kBand)
                text += c == '#' ? std::to_string(band) : std::string{c};
            sum += "+c" + std::to_string(band) + "(x)";
        }
        return text + "<CURVE id='sum' formula='" + sum + "'/>";
    };
    ASSERT_TRUE(Load(describe("48000"))) << Faults(log);
    const double before = Curve("sum", 2000);
    Set("rate", 8000);
    const double changed = Curve("sum", 2000);
    EXPECT_NE(changed, before);
    // The second model uses the same ids, so the first has to go.
    model.Clear();
    ASSERT_TRUE(Load(describe("8000")));
    // Compared exactly: a changed model and one loaded with the new rate evaluate the same
    // formulas on the same numbers, so a band left behind would show as a difference.
    EXPECT_EQ(changed, Curve("sum", 2000));
}
