// The elements that stand for a parameter, curve, surface, string or property.

#include "SkinEngine/Formula/ParseFormula.h"
#include "SkinEngine/model/factory/CModelElement.h"
#include "SkinEngine/model/factory/Describe.h"
#include "SkinEngine/model/factory/TFormulaObject.h"
#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/parser/SkinMessages.h"
#include "datamodel/CChangeStep.h"
#include "datamodel/Objects/captured/CCaptureCurve.h"
#include "datamodel/Objects/captured/CCaptureCustomProperty.h"
#include "datamodel/Objects/captured/CCaptureParam.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "datamodel/Objects/captured/CCaptureSurface.h"
#include "datamodel/Objects/captured/CConstantToCaptureParamAdapter.h"
#include "datamodel/Objects/captured/CFunctionValueParam.h"
#include "datamodel/Objects/time/CCaptureParamAnimation.h"
#include "datamodel/Objects/time/CCaptureSurfaceFromCurveOverTime.h"
#include "datamodel/Objects/time/CCurveFromParamOverTime.h"
#include "math/CFunctionSize.h"

#include <algorithm>

namespace Vantor::AppEngine {

using namespace DataModel::Objects;

namespace {

constexpr int kDefaultHistoryMs = 5000;

// The checks run in this order, so an element without its id or sources stops before its requests
// are looked up. An object that nobody requested is not built.
template <class Object>
bool IsWanted(CModelElement& element) {
    return element.RequireId() && element.RequireSources() && element.GetRequest<Object>() != 0;
}

// Sources

/// Binds the object, which the model owns, to the Source of that identifier at link time.
template <class Source, class Object, class Bind>
void QueueSource(const CModelElement& element, Object& object, const char* sourceId, Bind bind) {
    // The step runs later, so it keeps its own copies of both ids. The factory and the object are
    // held by reference and must still exist then.
    CSkinModelFactory& factory = element.GetFactory();
    factory.QueueLink([&factory, &object, bind, id = std::string(element.GetId()),
                       sourceId = std::string(sourceId)] {
        // A binding counts as a change step; when Spend refuses it, nothing is bound and the step
        // fails.
        if (!DataModel::CChangeStep().Spend()) return false;
        auto* const source =
            factory.FindObject<Source>(sourceId.c_str(), [&object] { object.Disconnect(); });
        if (!source) return false;
        // Has to come before the binding, which would otherwise close a circle of objects that
        // update each other. If a uses b and b uses a, the step that runs first binds and the
        // second is refused. A source that is no CDependent reaches DependOn as null.
        if constexpr (std::derived_from<Object, CDependent>) {
            if (!object.DependOn(dynamic_cast<const CDependent*>(source)))
                return LogError(factory.GetLog(), id.c_str(), ": formula depends on itself.");
        }
        // Accepts a setter of the object as well as a lambda that takes the object first.
        std::invoke(bind, object, source);
        return true;
    });
}

// Formulas

const char* GetVariable(const CModelElement& element, const char* name, const char* usual) {
    return element.Get(name) ? element.Get(name) : usual;
}

auto ParseParamFormula(const CModelElement& element) {
    return Math::ParseParametrizedConstantFormula(element.Get(kFormula));
}

auto ParseCurveFormula(const CModelElement& element) {
    return Math::ParseParametrizedFunctionFormula(element.Get(kFormula),
                                                  GetVariable(element, "variable", "x"));
}

auto ParseSurfaceFormula(const CModelElement& element) {
    return Math::ParseParametrizedBinaryFunctionFormula(element.Get(kFormula),
                                                        GetVariable(element, "x_variable", "x"),
                                                        GetVariable(element, "y_variable", "y"));
}

/// Calls `use` for every object that the formula names, with a null pointer of its kind.
template <class Formula, class Use>
void ForEachName(const Formula& formula, Use use) {
    const auto walk = [&]<class Kind>(const auto& names, const Kind* kind) {
        for (names->First(); !names->IsEnd(); names->Next())
            use(names->GetValue(), kind);
    };
    // The null pointers only carry a type, from which the callback deduces the kind. In "a + f(x)
    // + s(x, y)", with x and y as the variables, a is visited as a parameter, f as a curve and s
    // as a surface.
    walk(formula.NewParameterNameIterator(), static_cast<const IConstCaptureParam*>(nullptr));
    walk(formula.NewFunctionParameterNameIterator(),
         static_cast<const IConstCaptureCurve*>(nullptr));
    walk(formula.NewBinaryFunctionParameterNameIterator(),
         static_cast<const IConstCaptureSurface*>(nullptr));
}

template <auto Parse>
void RequestFormula(CModelElement& element) {
    // A formula that cannot be parsed requests nothing and is not reported here; BuildFormula does
    // that if the object is wanted. These requests are what lets IsWanted accept the objects that
    // a formula names.
    const auto formula = element.Get(kFormula) ? Parse(element) : nullptr;
    if (!formula) return;
    ForEachName(*formula, [&](const char* id, const auto*) {
        element.GetFactory().GetRequests().AddRequest(id);
    });
}

template <class Base, class Function>
void BuildFormula(CModelElement& element,
                  std::unique_ptr<Math::TIParametrizedFunction<Function>> formula) {
    if (!formula || Math::CFunctionSize(*formula->GetFunction()).IsTooLarge())
        return element.Fail({element.GetId(), ": invalid formula."});
    // Taken before the move and still valid after it: only the pointer changes hands, first to the
    // new object and then, along with that object, to the model.
    const auto& names = *formula;
    using Object = TFormulaObject<Base, Function>;
    auto made = std::make_unique<Object>(std::move(formula));
    Describe(element, made->GetInfo());
    Object& object = element.Add(std::move(made));
    ForEachName(names, [&]<class Source>(const char* id, const Source*) {
        QueueSource<Source>(element, object, id,
                            [name = std::string(id)](Object& user, const Source* source) {
                                user.Bind(name, *source);
                            });
    });
}

// The elements

void BuildParam(CModelElement& element) {
    if (!IsWanted<CCaptureParam>(element)) return;
    // With a formula the object is read-only and follows its sources, so it needs no starting
    // value as the plain parameter below does.
    if (element.Get(kFormula))
        return BuildFormula<CConstantToCaptureParamAdapter>(element, ParseParamFormula(element));
    auto param = std::make_unique<CCaptureParam>();
    Describe(element, param->GetInfo());
    // Describe has to come first, since it fills in the default used here.
    param->SetValue(param->GetInfo().GetDefault());
    element.Add(std::move(param));
}

void BuildCurve(CModelElement& element) {
    if (!IsWanted<CCaptureCurve>(element)) return;
    if (element.Get(kFormula))
        return BuildFormula<CConstCaptureCurve>(element, ParseCurveFormula(element));
    auto curve = std::make_unique<CCaptureCurve>();
    Describe(element, curve->GetInfo());
    element.Add(std::move(curve));
}

// Unlike a parameter or curve, a surface element has no plain form with a value that can be set:
// it is built from a formula only.
void BuildSurface(CModelElement& element) {
    if (IsWanted<CConstCaptureSurface>(element))
        BuildFormula<CConstCaptureSurface>(element, ParseSurfaceFormula(element));
}

void BuildString(CModelElement& element) {
    if (!IsWanted<CCaptureString>(element)) return;
    CCaptureString& string = element.Add(std::make_unique<CCaptureString>());
    element.ReadObjectInfo(string.GetInfo());
    // Stored twice: in the description as the value to go back to on a reset, and in the string as
    // the value to start with.
    string.GetInfo().SetDefaultValue(element.Get("default"));
    string.SetValue(element.Get("default"));
}

void BuildProperty(CModelElement& element) {
    if (IsWanted<CCaptureCustomProperty>(element))
        element.ReadObjectInfo(element.Add(std::make_unique<CCaptureCustomProperty>()).GetInfo());
}

/// Binding copies the description of the source, so the element's own name follows it.
template <class Object>
void QueueName(const CModelElement& element, Object& object) {
    // The builders call this after QueueSource, so that the name is queued behind the bindings. A
    // missing or empty name or comment leaves the one from the source in place.
    const char* const name = element.Get("name");
    const char* const comment = element.Get("comment");
    if (!name && !comment) return;
    element.GetFactory().QueueLink(
        [&object, name = Core::CCharString(name), comment = Core::CCharString(comment)] {
            if (!name.IsEmpty()) object.GetInfo().SetName(name);
            if (!comment.IsEmpty()) object.GetInfo().SetComment(comment);
            return true;
        });
}

/// What a history comes to at the shortest refresh time, which a link may set later.
template <class Object>
std::size_t GetMostBytes(const Object& history) {
    // A sample is counted as two doubles, 16 bytes, with one sample per unit of duration up to
    // kMaxSamples. A duration of 5000 thus comes to 80000 bytes unless kMaxSamples is lower.
    // Histories with kMaxCurvesBytes add that much on top.
    constexpr std::size_t kBytesPerSample = 2 * sizeof(double);
    std::size_t bytes = std::min(history.GetDuration(), Object::kMaxSamples) * kBytesPerSample;
    if constexpr (requires { Object::kMaxCurvesBytes; }) bytes += Object::kMaxCurvesBytes;
    return bytes;
}

template <class Object, class Source>
void BuildHistory(CModelElement& element, const char* sourceAttribute,
                  void (Object::*setSource)(const Source*)) {
    if (!IsWanted<Object>(element)) return;
    Object& history =
        element.Add(std::make_unique<Object>(nullptr, element.GetModel().GetTimerProvider()));
    // Has to precede GetMostBytes, which reads the duration.
    element.SetupTimes(history, kDefaultHistoryMs);
    // Tells the parser how much memory this one element may lead to.
    element.GetFactory().GetParser().AddExpansion(GetMostBytes(history));
    element.Offer("paused", [&] {
        return DataModel::WrapParam(DataModel::MakeBooleanInfo("running;paused"), history,
                                    &Object::IsPaused, &Object::SetPaused);
    });
    QueueSource<Source>(element, history, element.Get(sourceAttribute), setSource);
    QueueName(element, history);
}

// Object and Source are deduced from the type of SetParam, so the setter alone decides what is
// built and what kind of source is looked up.
void BuildParamHistory(CModelElement& element) {
    BuildHistory(element, "param_id", &CCurveFromParamOverTime::SetParam);
}

void BuildCurveHistory(CModelElement& element) {
    BuildHistory(element, "curve_id", &CCaptureSurfaceFromCurveOverTime::SetCurve);
}

void BuildCurveValue(CModelElement& element) {
    using Object = TDependent<CCaptureCurveValueParam>;
    if (!IsWanted<Object>(element)) return;
    // Both sources are null until the queued steps set them.
    Object& value = element.Add(std::make_unique<Object>(nullptr, nullptr));
    QueueSource<IConstCaptureCurve>(element, value, element.Get("curve_id"), &Object::SetCurve);
    QueueSource<IConstCaptureParam>(element, value, element.Get("x_param_id"), &Object::SetXParam);
    QueueName(element, value);
}

void BuildSurfaceValue(CModelElement& element) {
    using Object = TDependent<CCaptureSurfaceValueParam>;
    if (!IsWanted<Object>(element)) return;
    Object& value = element.Add(std::make_unique<Object>(nullptr, nullptr, nullptr));
    QueueSource<IConstCaptureSurface>(element, value, element.Get("surface_id"),
                                      &Object::SetSurface);
    QueueSource<IConstCaptureParam>(element, value, element.Get("x_param_id"), &Object::SetXParam);
    QueueSource<IConstCaptureParam>(element, value, element.Get("y_param_id"), &Object::SetYParam);
    QueueName(element, value);
}

void BuildAnimation(CModelElement& element) {
    using Object = TDependent<CCaptureParamAnimation>;
    // Tested ahead of IsWanted, so that a missing id or param_id is reported with this message.
    if (!*element.GetId() || !element.Get("param_id"))
        return element.Fail({"Cannot create parameter animator, id field is empty."});
    if (!IsWanted<Object>(element)) return;
    Object& animation =
        element.Add(std::make_unique<Object>(element.GetModel().GetTimerProvider()));
    element.GetModel().AddDisconnectAndPause(&animation, false);
    element.SetupTimes(animation);
    element.SetupEnabled(animation);
    // Looks for ICaptureParam rather than the const interface, since the animation changes its
    // target. The lambda is needed because Connect takes a reference.
    QueueSource<ICaptureParam>(element, animation, element.Get("param_id"),
                               [](Object& user, ICaptureParam* target) { user.Connect(*target); });
}

// Builds no object, so it does not ask IsWanted. The factory method is a template argument, which
// lets one builder serve both lists of ids.
template <void (CSkinModelFactory::*Add)(const char*)>
void BuildList(CModelElement& element) {
    for (const std::string& id : SplitList(element.Get("ids")))
        (element.GetFactory().*Add)(id.c_str());
}

// The third field names the attributes that refer to other objects, the fourth what is offered
// besides the object itself, such as "paused" in BuildHistory. The last has to use the same parser
// as the builder, or the names requested would not be the names bound.
constexpr CElementKind kKinds[] = {
    {"PARAM", BuildParam, nullptr, kEnumValues, RequestFormula<ParseParamFormula>},
    {"CURVE", BuildCurve, nullptr, nullptr, RequestFormula<ParseCurveFormula>},
    {"SURFACE", BuildSurface, nullptr, nullptr, RequestFormula<ParseSurfaceFormula>},
    {"STRING", BuildString},
    {"PROPERTY", BuildProperty},
    {"CURVE_FROM_PARAM_OVER_TIME", BuildParamHistory, "param_id", "paused;refresh_time_ms"},
    {"SURFACE_FROM_CURVE_OVER_TIME", BuildCurveHistory, "curve_id", "paused;refresh_time_ms"},
    {"CURVE_VALUE_PARAM", BuildCurveValue, "curve_id;x_param_id"},
    {"SURFACE_VALUE_PARAM", BuildSurfaceValue, "surface_id;x_param_id;y_param_id"},
    {"PARAM_ANIMATION", BuildAnimation, "param_id", "enabled;refresh_time_ms"},
    {"EXPOSED_OBJECTS", BuildList<&CSkinModelFactory::AddExposedObjectId>, "ids"},
    {"PERSISTENT_OBJECTS", BuildList<&CSkinModelFactory::AddPersistentObjectId>, "ids"},
};

} // namespace

std::span<const CElementKind> GetObjectElements() {
    return kKinds;
}

} // namespace Vantor::AppEngine
