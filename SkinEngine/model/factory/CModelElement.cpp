/*
 * Connects the tables of element kinds to the parser and carries out the steps that the kinds
 * share. The same tags are registered for two purposes: the pre-parse collects which objects are
 * wanted, and the build creates them through each kind's own function. Either way an element lives
 * only while its open handler runs, and its soundness is the handler's result.
 */
#include "SkinEngine/model/factory/CModelElement.h"

#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/parser/SkinMessages.h"

#include <algorithm>

namespace Vantor::AppEngine {

namespace {

constexpr int kLongestRefreshTimeMs = 1'000'000;

template <class Handle>
void RegisterElements(CSkinModelFactory& factory, Handle handle) {
    for (const auto& family :
         {GetObjectElements(), GetLinkElements(), GetActionElements(), GetCollectionElements()}) {
        for (const CElementKind& kind : family) {
            // The handler keeps references to the factory and to the table entry, so both have to
            // outlive its registration.
            factory.GetParser().RegisterOpenHandler(
                kind.tag, [&factory, &kind, handle](const auto& attributes) {
                    CModelElement element(factory, kind, attributes);
                    // Charged before the element is handled, in the pre-parse as well as in the
                    // build.
                    element.PayForTexts();
                    handle(element, kind);
                    return element.IsSound();
                });
        }
    }
}

} // namespace

void RegisterElementRequests(CSkinModelFactory& factory) {
    RegisterElements(factory, [](CModelElement& element, const auto&) { element.Request(); });
    RegisterCollectionEnds(factory, true);
}

void RegisterElementBuilders(CSkinModelFactory& factory) {
    RegisterElements(factory,
                     [](CModelElement& element, const auto& kind) { kind.build(element); });
    RegisterCollectionEnds(factory, false);
}

void CModelElement::Fail(std::initializer_list<const char*> message) {
    LogMessage(factory_.GetLog(), Core::kErrorMessage, message);
    isSound_ = false;
}

void CModelElement::PayForTexts() const {
    constexpr std::size_t kBytesPerCharacter = 64;
    std::size_t length = Core::StringLength(Get(kFormula));
    for (const std::string& source : SplitList(kind_.sources))
        length += Core::StringLength(Get(source.c_str()));
    // A formula of 100 characters and source attributes of 20 in total count as 120 * 64 = 7680
    // bytes.
    factory_.GetParser().AddExpansion(length * kBytesPerCharacter);
}

void CModelElement::Request() {
    // Such an object is wanted even if no other element names it, so it requests itself.
    if (Is("persistent", "true") || Is("exposed", "true"))
        factory_.RequestObjectAttribute(attributes_, "id");
    // Two lists are split here: the kind's list of attribute names, then the identifiers in each
    // attribute's value.
    for (const std::string& source : SplitList(kind_.sources))
        for (const std::string& id : SplitList(Get(source.c_str())))
            factory_.GetRequests().AddRequest(id.c_str());
    if (kind_.request) kind_.request(*this);
}

bool CModelElement::RequireId() {
    if (!*GetId()) Fail({"Cannot create ", kind_.tag, ", id field is empty."});
    return *GetId();
}

bool CModelElement::RequireSources() {
    for (const std::string& source : SplitList(kind_.sources)) {
        // Only the first missing attribute is reported.
        if (Get(source.c_str())) continue;
        Fail({factory_.GetParser().GetCurrentFile(), ": invalid link, missing ", source.c_str(),
              " attribute."});
        return false;
    }
    return true;
}

void CModelElement::ListAsPersistentOrExposed() {
    if (Is("persistent", "true")) factory_.AddPersistentObjectId(GetId());
    if (Is("exposed", "true")) factory_.AddExposedObjectId(GetId());
}

bool CModelElement::IsPropertyRequested() const {
    // A request for a single property, such as "enabled", is enough to have the whole object
    // built.
    return std::ranges::any_of(SplitList(kind_.properties), [&](const std::string& name) {
        const std::string id = CSkinModelFactory::GetPropertyId(attributes_, name);
        return factory_.GetRequests().GetParamRequest(id.c_str()) != 0;
    });
}

void CModelElement::SetupRefreshTime(Core::IRefreshTime& object) {
    // A time of 0 leaves the object with the refresh time it already has.
    if (const int time = factory_.GetRefreshTime(attributes_)) object.SetRefreshTime(time);
    Offer("refresh_time_ms", [&] {
        // The offered range begins at 0, but 0 is ignored here, so the object keeps its last
        // positive time.
        const auto set = [](Core::IRefreshTime& timed, int time) {
            if (time > 0) timed.SetRefreshTime(time);
        };
        return DataModel::WrapParam(
            DataModel::MakeIntegerInfo(0, kLongestRefreshTimeMs, object.GetRefreshTime(), "ms"),
            object, &Core::IRefreshTime::GetRefreshTime, set);
    });
}

} // namespace Vantor::AppEngine
