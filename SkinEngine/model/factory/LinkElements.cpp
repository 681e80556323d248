// The elements that make objects follow each other. They are built whether requested or not.

#include "SkinEngine/Formula/ParseFormula.h"
#include "SkinEngine/model/KeywordAttributes.h"
#include "SkinEngine/model/factory/CModelElement.h"
#include "datamodel/Objects/captured/IDynamicPropertyValue.h"
#include "datamodel/Objects/links/CCaptureParamConnection.h"
#include "datamodel/Objects/links/CCaptureParamLink.h"
#include "datamodel/Objects/links/CCaptureParamToStringLink.h"
#include "datamodel/Objects/links/CMultipleCaptureParamLink.h"
#include "datamodel/Objects/links/CaptureLinks.h"
#include "datamodel/Objects/links/MultipleCaptureLinks.h"
#include "datamodel/Objects/time/CCaptureParamTimeLink.h"
#include "math/FunctionsLibrary.h"
#include "math/TFunctionsOperation.h"

namespace Vantor::AppEngine {

using namespace DataModel::Objects;

namespace {

constexpr const char* kEnds = "from;to";
constexpr const char* kMergeFunction = "mux_function";

// Used twice for the same link: AddLink then also gives the factory the id of the target, and
// AddOneWayLink makes the link trigger on modify.
bool IsForUserOnly(const CModelElement& element) {
    return element.Is("trigger_condition", "modify");
}

/// A new link that the model owns; null when the element lacks an end.
template <class Link, class... Arguments>
Link* AddLink(CModelElement& element, Arguments... arguments) {
    // Checked before anything is allocated, so returning null leaves nothing to release. Once the
    // factory has the link, the model owns it and the pointer returned here is only borrowed.
    if (!element.RequireSources()) return nullptr;
    auto* const link = new Link(arguments...);
    element.GetFactory().AddLink(link, IsForUserOnly(element) ? element.Get("to") : nullptr);
    element.SetupEnabled(*link);
    return link;
}

template <class Link, class Owner, class End>
void QueueEnd(const CModelElement& element, Link& link, const char* id, void (Owner::*bind)(End*)) {
    // Nothing is bound yet: the factory gets one callback that binds the object with this id and
    // one that disconnects the whole link, not just this end. Both hold the link by reference, so
    // it has to outlive them.
    element.GetFactory().QueueConnect<std::remove_const_t<End>>(
        id, [&link, bind](End& end) { (link.*bind)(&end); }, [&link] { link.Disconnect(); });
}

/// AddLink for a link in one direction, which also queues the binding of its ends.
template <class Link, class... Arguments>
Link* AddOneWayLink(CModelElement& element, Arguments... arguments) {
    Link* const link = AddLink<Link>(element, arguments...);
    if (!link) return nullptr;
    link->SetTriggerOnModify(IsForUserOnly(element));
    // Links with AddSource take lists: two ids in "from" queue two calls. Other links take the
    // whole attribute as one id, so a list there would be looked up as a single name.
    if constexpr (requires { &Link::AddSource; }) {
        for (const std::string& id : SplitList(element.Get("from")))
            QueueEnd(element, *link, id.c_str(), &Link::AddSource);
        for (const std::string& id : SplitList(element.Get("to")))
            QueueEnd(element, *link, id.c_str(), &Link::AddDestination);
    } else {
        QueueEnd(element, *link, element.Get("from"), &Link::SetSource);
        QueueEnd(element, *link, element.Get("to"), &Link::SetTarget);
    }
    return link;
}

/// What links and connections between two parameters share.
template <class Link>
void SetupMapping(CModelElement& element, Link& link) {
    link.SetDiffMode(element.Is("mode", "diff"));
    link.SetNormalized(element.Is("normalized", "true"));
    link.SetResponseCurve(GetResponseCurveAttribute(element.GetAttributes(), "response_curve"));
    element.SetupReverse(link);
    // The switch reads and writes the link itself, with "normal" for false and "diff" for true.
    // The attribute is applied above, so the switch starts from it.
    element.Offer("mode", [&] {
        return DataModel::WrapParam(DataModel::MakeBooleanInfo("normal;diff", link.IsDiffMode()),
                                    link, &Link::IsDiffMode, &Link::SetDiffMode);
    });
}

template <class Link>
void BuildPlainLink(CModelElement& element) {
    AddOneWayLink<Link>(element);
}

void BuildParamLink(CModelElement& element) {
    auto* const link = AddOneWayLink<CCaptureParamLink>(element);
    if (!link) return;
    SetupMapping(element, *link);
    // Read after SetupMapping, because a formula takes the place of the response curve set there.
    const char* const formula = element.Get(kFormula);
    if (!formula) return;
    // A formula in another letter needs this attribute: "2*t" is a function of t only with "t"
    // given here, as "x" is assumed otherwise.
    const char* const variable = element.Get("variable");
    if (auto function = Math::ParseFunctionFormula(formula, variable ? variable : "x"))
        return link->SetFunction(function.release(), true);
    // The link has been added and its ends are queued, so it stays in the model despite the bad
    // formula. It falls back to a linear curve, whatever response_curve said.
    link->SetResponseCurve(EParamValueCurve::Linear);
    element.Fail({"Cannot create curve for link, invalid formula."});
}

// Calls AddLink directly, as the ends come from first_id and second_id and have their own setters.
void BuildConnection(CModelElement& element) {
    auto* const connection = AddLink<CCaptureParamConnection>(element);
    if (!connection) return;
    SetupMapping(element, *connection);
    connection->SetConstrained(element.Is("constraint", "true"));
    QueueEnd(element, *connection, element.Get("first_id"), &CCaptureParamConnection::SetFirst);
    QueueEnd(element, *connection, element.Get("second_id"), &CCaptureParamConnection::SetSecond);
}

void BuildTimeLink(CModelElement& element) {
    // Reaches the constructor of the link through the extra arguments of AddOneWayLink.
    System::ITimerProvider* const timers = element.GetModel().GetTimerProvider();
    if (auto* const link = AddOneWayLink<CCaptureParamTimeLink>(element, timers))
        element.SetupTimes(*link);
}

void BuildTextLink(CModelElement& element) {
    if (auto* const link = AddOneWayLink<CCaptureParamToStringLink>(element))
        element.GetFactory().ReadValueFormat(link->GetConverter(), element.GetAttributes());
}

MergeFunction ReadMergeFunction(const CModelElement& element) {
    // A missing or unknown keyword is not reported but gives the mean. "mean" itself works that
    // way too, as the table does not list it.
    static constexpr std::pair<const char*, MergeFunction> kKeywords[] = {
        {"max", MergeMax},          {"min", MergeMin},          {"-max", MergeNegMax},
        {"-min", MergeNegMin},      {"-mean", MergeNegMean},    {"=", MergeEqual},
        {"<", MergeIncreasing},     {"<=", MergeNonDecreasing}, {">", MergeDecreasing},
        {">=", MergeNonIncreasing},
    };
    for (const auto& [keyword, function] : kKeywords)
        if (element.Is(kMergeFunction, keyword)) return function;
    return MergeMean;
}

void BuildParamMultiLink(CModelElement& element) {
    auto* const link = AddOneWayLink<CMultipleCaptureParamLink>(element);
    if (!link) return;
    link->SetMergeFunction(ReadMergeFunction(element));
    link->SetNormalized(element.Is("normalized", "true"));
    element.SetupReverse(*link);
    // An absent limit is stored as 0 but switched off, which differs from a limit of "0". With
    // only trigger_max "5", the minimum is 0 and off, the maximum 5 and on.
    const std::optional<double> min = element.GetNumber("trigger_min");
    const std::optional<double> max = element.GetNumber("trigger_max");
    link->SetTriggerMin(min.value_or(0));
    link->SetTriggerMax(max.value_or(0));
    link->EnableTriggerMin(min.has_value());
    link->EnableTriggerMax(max.has_value());
}

void BuildCurveMultiLink(CModelElement& element) {
    using namespace Math::FunctionsLibrary;
    using Math::TFunctionsOperation;
    auto* const link = AddOneWayLink<CMultipleCaptureCurveLink>(element);
    if (!link) return;
    // Only these three keywords replace the operation; with any other the link keeps the one it
    // was constructed with.
    if (element.Is(kMergeFunction, "-")) link->SetOperation(TFunctionsOperation<Difference>());
    if (element.Is(kMergeFunction, "*")) link->SetOperation(TFunctionsOperation<Product>());
    if (element.Is(kMergeFunction, "/")) link->SetOperation(TFunctionsOperation<Division>());
}

void BuildStringMultiLink(CModelElement& element) {
    if (auto* const link = AddOneWayLink<CMultipleCaptureStringLink>(element))
        link->SetSeparator(element.Get("separator"));
}

// The last field names the attributes that hold the ends, and has to agree with those the builder
// reads: from and to wherever AddOneWayLink is used.
constexpr CElementKind kKinds[] = {
    {"PARAM_LINK", BuildParamLink, kEnds},
    {"PARAM_CONNECTION", BuildConnection, "first_id;second_id"},
    {"PARAM_TIME_LINK", BuildTimeLink, kEnds},
    {"PARAM_TO_STRING_LINK", BuildTextLink, kEnds},
    {"CURVE_LINK", BuildPlainLink<CCaptureCurveLink>, kEnds},
    {"STRING_LINK", BuildPlainLink<CCaptureStringLink>, kEnds},
    {"PROPERTY_LINK", BuildPlainLink<CCaptureCustomPropertyLink>, kEnds},
    {"PARAM_MULTI_LINK", BuildParamMultiLink, kEnds},
    {"CURVE_MULTI_LINK", BuildCurveMultiLink, kEnds},
    {"STRING_MULTI_LINK", BuildStringMultiLink, kEnds},
};

} // namespace

// The table is static, so the span stays valid for the whole run.
std::span<const CElementKind> GetLinkElements() {
    return kKinds;
}

} // namespace Vantor::AppEngine
