// COLLECTION and FOREACH. Their content is recorded, and built once for every item.

#include "SkinEngine/model/collections/CSkinModelCollectionItemFactory.h"
#include "SkinEngine/model/collections/SkinCollections.h"
#include "SkinEngine/model/factory/CModelElement.h"
#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/parser/SkinMessages.h"

#include <algorithm>
#include <climits>

namespace Vantor::AppEngine {

using Containers::CNamedAttributes;
using DataModel::IConstCollection;
using DataModel::MakeIntegerInfo;
using ELinkStage = CSkinModelFactory::ELinkStage;

namespace {

constexpr const char* kSources = "collection_id";
constexpr const char* kItemName = "item_name";
constexpr const char* kCount = "count";

void RecordForRequests(CModelElement& element) {
    // The content is kept instead of handled. A copy of the attributes goes with it because the
    // close handler receives none, and RequestForAllItems needs them.
    element.GetFactory().GetParser().StartRecording(
        std::make_unique<CNamedAttributes>(element.GetAttributes()));
}

/// One replay with a wildcard for the index requests the objects of every item there may be.
bool RequestForAllItems(CSkinParser& parser) {
    constexpr const char* kAnyIndex = "[*]";
    std::unique_ptr<CNamedAttributes> element;
    const std::unique_ptr<IParsedTemplate> content = parser.StopRecording(&element);
    // With nothing recorded there is nothing to request, and the pass goes on.
    if (!content || !element) return true;
    const char* const givenName = element->GetValue(kItemName);
    const char* const itemName = givenName ? givenName : kDefaultItemName;
    CNamedAttributes parameters;
    // For the id "voices" and the item name "v", the variable "v" becomes "voices[*]", so an
    // identifier built from it matches each index.
    parameters.SetValue(itemName, Concatenate(element->GetValue("id"), kAnyIndex).c_str());
    // A FOREACH over "osc;env" with the item name "v" also gets "osc_v" as "osc[*]" and "env_v" as
    // "env[*]".
    for (const std::string& source : SplitList(element->GetValue(kSources)))
        parameters.SetValue((source + '_' + itemName).c_str(), (source + kAnyIndex).c_str());
    // The replay uses the same parser, whose pre-parse handlers are still registered, so the
    // content files its requests like ordinary elements.
    content->Instantiate(parameters, &parser);
    return true;
}

bool HandOverContent(CSkinModelFactory& factory) {
    // After a refused element no collection is waiting, and SetItemFactory then drops the content.
    // The result stays true, as Refuse has already dealt with the failure.
    if (auto content = factory.StopRecording())
        factory.SetItemFactory(std::make_unique<CSkinModelCollectionItemFactory>(
            factory.GetOwnerModel(), std::move(content)));
    return true;
}

/// A new collection that the model owns and that waits for its content.
template <class Collection>
Collection& AddCollection(CModelElement& element) {
    CSkinModelFactory& factory = element.GetFactory();
    auto* const collection =
        new Collection(element.GetId(), factory.GetOwnerModel().GetItemBudget());
    // A collection with an identifier is registered under it, which can fail when checked; one
    // without is merely handed to the model for ownership.
    if (*element.GetId())
        element.Check(element.GetModel().AddCollection(element.GetId(), collection, true));
    else
        element.GetModel().AddDisconnect(collection, true);
    if (const char* const name = element.Get(kItemName)) collection->SetItemName(name);
    collection->SetLimitHandler(
        [&objects = factory.GetObjects(), id = std::string(element.GetId())] {
            LogError(objects.GetMessageLog(), id.c_str(), ": too many collection items.");
        });
    // From here to the closing tag the children are recorded, so that they are built for the items
    // and not once in the surrounding model.
    factory.StartRecording(collection);
    return *collection;
}

void Refuse(CModelElement& element, const char* message) {
    // Recording starts even without a collection. Otherwise the children of the refused element
    // would be built as if they stood directly in the model.
    element.GetFactory().StartRecording(nullptr);
    element.Fail({message});
}

void BuildCollection(CModelElement& element) {
    if (!element.Get("id")) return Refuse(element, "Cannot create collection, id field is empty.");
    auto& collection = AddCollection<CSkinCollection>(element);
    // The limits are settled from the outside in, which keeps the lower bound of each clamp at or
    // below the upper one. A "max_count" of 4, a "min_count" of 6 and a "count" of 2 end as 4, 4
    // and 4; a negative maximum becomes 0.
    const int max = std::max(element.GetInteger("max_count").value_or(INT_MAX), 0);
    const int min = std::clamp(element.GetInteger("min_count").value_or(0), 0, max);
    const int count = std::clamp(element.GetInteger(kCount).value_or(0), min, max);
    collection.SetMaxCount(max);
    element.Offer(kCount, [&] {
        return DataModel::WrapParam(MakeIntegerInfo(min, max, count), collection,
                                    &CSkinCollection::GetCount, &CSkinCollection::SetCount,
                                    collection.GetCountChangedEvent());
    });
    element.ListAsPersistentOrExposed();
    // Setting the count has to wait, as the item factory arrives only with the closing tag, after
    // this function has returned.
    const auto setCount = [&collection, count] {
        collection.SetCount(count);
        return true;
    };
    element.GetFactory().QueueLink(setCount, ELinkStage::CollectionCounts);
}

bool BindSources(CSkinModelFactory& factory, CForEachSkinCollection& collection,
                 const std::vector<std::string>& ids) {
    std::vector<CForEachSkinCollection::CSource> sources;
    for (const std::string& id : ids) {
        // If the source belongs to an item of another collection, the release disconnects this one
        // before the source goes.
        const auto* const source = factory.FindObject<IConstCollection>(
            id.c_str(), [&collection] { collection.Disconnect(); });
        if (source) sources.push_back({id, source});
    }
    collection.AddSources(sources);
    // Sources that were found are bound even if others are missing, but a single missing one makes
    // the link fail.
    return sources.size() == ids.size();
}

void BuildForEach(CModelElement& element) {
    if (!element.Get(kSources))
        return Refuse(element,
                      "Cannot create \"foreach\" collection, collection_id field is empty.");
    auto& collection = AddCollection<CForEachSkinCollection>(element);
    element.Offer(kCount, [&] {
        // Read-only, unlike the count of a COLLECTION, because the number of items follows from
        // the sources.
        return DataModel::WrapConstParam(MakeIntegerInfo(0, INT_MAX, 0), collection,
                                         &IConstCollection::GetCount,
                                         collection.GetCountChangedEvent());
    });
    CSkinModelFactory& factory = element.GetFactory();
    // The list is split now and stored in the link, so the link does not depend on the element's
    // attributes later. The factory and the collection are passed by reference and must still
    // exist when the links run.
    factory.QueueLink(std::bind_front(BindSources, std::ref(factory), std::ref(collection),
                                      SplitList(element.Get(kSources))),
                      ELinkStage::CollectionSources);
}

constexpr CElementKind kKinds[] = {
    {"COLLECTION", BuildCollection, nullptr, nullptr, RecordForRequests},
    {"FOREACH", BuildForEach, kSources, nullptr, RecordForRequests},
};

} // namespace

// The span refers to a constant table with static lifetime, so callers may keep it.
std::span<const CElementKind> GetCollectionElements() {
    return kKinds;
}

void RegisterCollectionEnds(CSkinModelFactory& factory, bool isPreParse) {
    // The flag has to match the open handlers in use: those of the pre-parse store the attributes
    // with the recording, those of the parse leave a collection waiting in the factory.
    for (const CElementKind& kind : kKinds)
        factory.GetParser().RegisterCloseHandler(kind.tag, [&factory, isPreParse] {
            return isPreParse ? RequestForAllItems(factory.GetParser()) : HandOverContent(factory);
        });
}

} // namespace Vantor::AppEngine
