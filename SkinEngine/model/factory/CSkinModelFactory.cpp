/*
 * Runs the parser over a model file and turns its elements into objects of a model. The handlers
 * of the pre-parse file requests, those of the parse build objects and queue links, and the end of
 * MODEL runs the queue stage by stage. Links, refresh times and lists of identifiers last for one
 * pass and go in Clean, while the defines and the action factories stay. With a target, requests
 * and lookups go there, so the built objects are shared with it before the first link runs.
 */
#include "SkinEngine/model/factory/CSkinModelFactory.h"

#include "SkinEngine/model/ObjectIds.h"
#include "SkinEngine/model/actions/ICustomAction.h"
#include "SkinEngine/model/collections/CItemLifetime.h"
#include "SkinEngine/model/collections/CItemLink.h"
#include "SkinEngine/model/collections/CRecordedContent.h"
#include "SkinEngine/model/collections/SkinCollections.h"
#include "SkinEngine/model/factory/CModelElement.h"
#include "SkinEngine/parser/CSkinParser.h"
#include "SkinEngine/parser/SkinMessages.h"
#include "SkinEngine/parser/objects/CDynamicObject.h"
#include "SkinEngine/wrappers/WrapValue.h"
#include "datamodel/CChangeStep.h"
#include "datamodel/CReverse.h"
#include "datamodel/Objects/texts/CParamValueToText.h"
#include "foundation/Containers/Attributes.h"
#include "foundation/Core/IRefreshTime.h"

namespace Vantor::AppEngine {

using Containers::GetIntAttribute;
using Containers::IsAttributeEqual;
using DataModel::MakeBooleanInfo;

namespace {

constexpr const char* kModelTag = "MODEL";
constexpr const char* kRefreshTime = "refresh_time_ms";
constexpr const char* kRefreshTimeSuffix = "_refresh_time";

/// What the attributes of a model set for one of its objects; 0 for nothing.
int GetRefreshTimeOf(const char* id, const Containers::IConstNamedAttributes& model) {
    // The object's own entry wins if it is positive. With "lfo_refresh_time" at 20 and
    // "refresh_time_ms" at 50, "lfo" gets 20 and "env" gets 50. A negative general time counts as
    // 0.
    const int own = GetIntAttribute(model, Concatenate(id, kRefreshTimeSuffix).c_str(), 0);
    return own > 0 ? own : std::max(GetIntAttribute(model, kRefreshTime, 0), 0);
}

} // namespace

CSkinModelFactory::CSkinModelFactory(Core::IMessageLog* log, CSkinParser& parser, ISkinModel& model,
                                     ISkinModel* target)
    : log_(log), parser_(parser), model_(model), target_(target) {
    RegisterParseHandlers();
}

CSkinModelFactory::~CSkinModelFactory() = default;

bool CSkinModelFactory::RegisterActionFactory(const char* type, ICustomActionFactory* factory,
                                              bool isOwned) {
    // The factory must not be null, and it gets the log even when its type turns out to be taken.
    factory->SetLog(log_);
    const auto [entry, isNew] = actionFactories_.try_emplace(Core::OrEmpty(type), factory, isOwned);
    // For a taken type the entry still holds the earlier factory, so the refused one is deleted
    // here. Comparing the pointers, instead of asking isNew, spares a factory that is registered
    // twice under one type and is still in the map.
    if (isOwned && entry->second.GetObject() != factory) delete factory;
    return isNew;
}

ICustomActionFactory* CSkinModelFactory::FindActionFactory(const char* type) const {
    const auto found = actionFactories_.find(Core::OrEmpty(type));
    return found == actionFactories_.end() ? nullptr : found->second.GetObject();
}

bool CSkinModelFactory::PreParse(const char* path) {
    LogInformation(log_, "Pre-Parsing the model...");
    parser_.Reset();
    RegisterPreParseHandlers();
    // Lets the next lazy Parse skip its own pre-parse. The path is not remembered, so that call
    // has to name the same file.
    isPreParsed_ = RunPass(path);
    return isPreParsed_;
}

bool CSkinModelFactory::Parse(const char* path, bool isLazy) {
    if (!isLazy)
        GetRequests().AddRequest("*");
    else if (!isPreParsed_ && !PreParse(path))
        return false;
    // A pre-parse serves a single Parse; a later lazy call runs its own again.
    isPreParsed_ = false;
    parser_.Reset();
    RegisterParseHandlers();
    // Linking waits for the closing tag because a link may name an object that is built further
    // down in the file.
    parser_.RegisterCloseHandler(kModelTag, [this] { return LinkObjects(); });
    return RunPass(path);
}

bool CSkinModelFactory::RunPass(const char* path) {
    parser_.SetRootElement(kModelTag);
    // Set again for each pass, after the callers have reset the parser and before the first
    // element is read.
    ApplyDefines();
    const bool isParsed = parser_.ParseFile(path);
    // Needed when the pass breaks off before LinkObjects: its queued links would otherwise run in
    // the next pass. After a full parse there is nothing left to clear.
    Clean();
    return isParsed;
}

void CSkinModelFactory::RegisterPreParseHandlers() {
    // The pre-parse only accepts the root, as refresh times and "alive" matter once objects are
    // built.
    parser_.RegisterOpenHandler(kModelTag, [](const Attributes&) { return true; });
    RegisterElementRequests(*this);
}

void CSkinModelFactory::RegisterParseHandlers() {
    parser_.RegisterOpenHandler(kModelTag, std::bind_front(&CSkinModelFactory::OnModelOpen, this));
    RegisterElementBuilders(*this);
}

void CSkinModelFactory::ApplyDefines() {
    const auto names = defines_.NewNameIterator();
    for (names->First(); !names->IsEnd(); names->Next())
        parser_.SetVariable(names->GetValue(), defines_.GetValue(names->GetValue()));
}

bool CSkinModelFactory::OnModelOpen(const Attributes& attributes) {
    ApplyRefreshTimes(attributes);
    if (const char* const name = attributes.GetValue("id")) model_.SetName(name);
    // The model of an item offers no "alive": each item would share its own under the same
    // identifier in the one target.
    if (!target_) OfferAlive();
    return true;
}

void CSkinModelFactory::ApplyRefreshTimes(const Attributes& attributes) {
    const auto names = attributes.NewNameIterator();
    for (names->First(); !names->IsEnd(); names->Next()) {
        const std::string_view name = names->GetValue();
        const bool isRefreshTime = name == kRefreshTime || name.ends_with(kRefreshTimeSuffix);
        // Times of zero or less are not stored, so they cannot replace a positive one from an
        // earlier call in the same pass. The view spans a whole C string, which makes data()
        // usable as a terminated name.
        if (isRefreshTime && GetIntAttribute(attributes, name.data(), 0) > 0)
            refreshTimes_.SetValue(name.data(), attributes.GetValue(name.data()));
    }
    if (refreshTimes_.GetCount() == 0) return;
    // Covers the objects that the model already holds when the element opens. For elements that
    // are read later, GetRefreshTime looks up the stored times.
    for (const std::string& id : GetObjectIds(model_.GetObjects())) {
        auto* const timed =
            Runtime::Query<Core::IRefreshTime>(*model_.GetObjects().Find(id.c_str()));
        const int time = timed ? GetRefreshTimeOf(id.c_str(), refreshTimes_) : 0;
        // An object without a time of its own in the attributes keeps the one it has.
        if (time > 0) timed->SetRefreshTime(time);
    }
}

int CSkinModelFactory::GetRefreshTime(const Attributes& attributes) const {
    const int own = GetIntAttribute(attributes, kRefreshTime, 0);
    // Three places are tried in order: "refresh_time_ms" of the element, the model's entry for
    // this identifier, and the model's general time.
    return own > 0 ? own : GetRefreshTimeOf(attributes.GetValue("id"), refreshTimes_);
}

void CSkinModelFactory::OfferAlive() {
    constexpr const char* kId = "alive";
    // An "alive" that exists already is kept, so opening a model twice adds no duplicate.
    if (model_.GetObjects().Find(kId)) return;
    OfferSkinObject(model_, GetRequests(), kId, [this] {
        return DataModel::WrapConstParam(MakeBooleanInfo("asleep;alive"), model_,
                                         &ISkinModel::IsEnabled, model_.GetEnabledChangedEvent());
    });
}

void CSkinModelFactory::RequestObjectAttribute(const Attributes& attributes, const char* name) {
    if (const char* const id = attributes.GetValue(name)) GetRequests().AddRequest(id);
}

std::string CSkinModelFactory::GetPropertyId(const Attributes& attributes,
                                             const std::string& name) {
    const char* const id = attributes.GetValue("id");
    // The id "lfo" and the name "enabled" give "lfo.enabled". The parentheses matter: id + '.'
    // alone would advance the pointer by the character's code instead of joining text.
    return id && *id ? id + ('.' + name) : "";
}

bool CSkinModelFactory::SetupEnabledParam(Core::IEnable& object, const Attributes& attributes,
                                          const char* prefix) {
    const std::string name = Concatenate(prefix, "enabled");
    // Applied whether or not the property is requested, and before the offer, because the info is
    // made from the resulting state. With the prefix "x_" and the id "a" the property is
    // "a.x_enabled".
    object.SetEnabled(!IsAttributeEqual(attributes, name.c_str(), "false"));
    return OfferProperty(attributes, name, [&] {
        return DataModel::WrapParam(MakeBooleanInfo("disabled;enabled", object.IsEnabled()), object,
                                    &Core::IEnable::IsEnabled, &Core::IEnable::SetEnabled,
                                    object.GetEnabledChangedEvent());
    });
}

bool CSkinModelFactory::SetupReverseParam(DataModel::IReverse& object, const Attributes& attributes,
                                          const char* prefix) {
    using DataModel::IReverse;
    const std::string name = Concatenate(prefix, "reverse");
    // The default is the opposite of that for "enabled": an absent attribute leaves the object not
    // reversed.
    object.SetReverse(IsAttributeEqual(attributes, name.c_str(), "true"));
    return OfferProperty(attributes, name, [&] {
        return DataModel::WrapParam(MakeBooleanInfo("normal;reverse", object.IsReversed()), object,
                                    &IReverse::IsReversed, &IReverse::SetReverse,
                                    object.GetReverseChangedEvent());
    });
}

bool CSkinModelFactory::ReadValueFormat(Objects::CParamValueToText& converter,
                                        const Attributes& attributes, const char* prefix) const {
    const CPrefixedAttributes format(attributes, prefix);
    if (const char* const content = format.Get("content")) converter.SetTemplate(content);
    if (const auto flag = format.GetFlag("value_suffix")) converter.SetSIPrefix(*flag);
    if (const auto flag = format.GetFlag("drop_trailing_zeros"))
        converter.SetDropTrailingZeros(*flag);
    if (const auto flag = format.GetFlag("space_before_suffix"))
        converter.SetSpaceBeforeSuffix(*flag);
    if (const auto digits = format.GetInteger("significant_digits"))
        converter.SetSignificantDigits(*digits);

    const char* const number = format.Get("value_format");
    if (!number) return true;
    // The converter gets the text before it is checked; the check decides only about the warning
    // and the result. The settings above stay applied in either case.
    converter.SetFormat(number);
    if (Objects::CNumberFormat::IsValid(number)) return true;
    LogWarning(log_, "'", number, "': invalid value format, using \"%.2f\" instead.");
    return false;
}

void CSkinModelFactory::QueueLink(Link link, ELinkStage stage) {
    // Within a stage, links run in the order in which they were queued.
    links_[stage].push_back(std::move(link));
}

void CSkinModelFactory::WatchObject(const char* id, const std::function<void()>& release) {
    Runtime::IDynamicObject* const object = GetObjects().Find(id);
    CItemLifetime* const item = object ? Runtime::Query<CItemLifetime>(*object) : nullptr;
    // Only objects that ShareObjectsWithTarget has marked carry a lifetime. Those of the item
    // being linked right now are left out, since they belong to the same model as the link and
    // need no watcher.
    if (item && item != ownLifetime_ && release)
        model_.AddDisconnect(new CItemWatcher(*item, release), true);
}

void CSkinModelFactory::AddLink(DataModel::IDisconnectAndPause* link, const char* userTargets) {
    // The model then receives the wrapper instead of the bare link.
    if (target_) link = new CItemLink(link, *target_, SplitList(userTargets));
    model_.AddDisconnectAndPause(link, true);
}

bool CSkinModelFactory::LinkObjects() {
    // Has to exist before the first link runs, because it is asked at the end whether the work
    // they set off was cut short.
    DataModel::CChangeStep change;
    // Sharing comes first, as the links look up their objects in the target and would not find the
    // item's own ones otherwise.
    bool isLinked = !target_ || ShareObjectsWithTarget();
    // The &= does not short-circuit, so a failed stage still lets the later ones run and report
    // their own problems. Sources and counts precede the ordinary links, which may name objects of
    // the items.
    isLinked &= RunLinks(ELinkStage::CollectionSources,
                         "Pre-Linking objects (managing dynamic collections)...");
    isLinked &= RunLinks(ELinkStage::CollectionCounts, "Setting up collections count...");
    isLinked &= RunLinks(ELinkStage::Objects, "Linking objects...");
    StoreObjectsInformation();
    LogInformation(log_, "Cleaning...");
    Clean();
    // Comes after all stages, so that the model is switched on with its links in place.
    if (isEnabledAfterLink_) model_.SetEnabled(true);
    if (!change.IsChangeCutShort()) return isLinked;
    // Without a log nobody has seen the message, so the step is not marked as reported.
    if (log_) change.NoteReported();
    return LogError(log_, "Linking stopped: the formulas and links ask for too much work.");
}

bool CSkinModelFactory::ShareObjectsWithTarget() {
    auto* const lifetime = new CItemLifetime;
    model_.AddDisconnect(lifetime, true);
    // Set before any link runs, since WatchObject compares against it.
    ownLifetime_ = lifetime;
    bool isShared = true;
    for (const std::string& id : GetObjectIds(model_.GetObjects())) {
        // The cast is to a reference and throws std::bad_cast for an object of another class, so
        // everything in such a model has to derive from CDynamicObject.
        auto& object =
            dynamic_cast<Runtime::CDynamicObject&>(*model_.GetObjects().Find(id.c_str()));
        object.AddInterface<CItemLifetime>(*lifetime);
        // The target only registers the object, which stays with the model. A taken identifier
        // makes the result false, but the remaining objects are still shared.
        isShared &= target_->GetObjects().Add(id.c_str(), &object, false);
    }
    return isShared;
}

bool CSkinModelFactory::RunLinks(ELinkStage stage, const char* announcement) {
    LogInformation(log_, announcement);
    bool isLinked = true;
    // The list is taken out before it runs, so a link may queue others without disturbing the
    // loop. One added to the same stage does not run in this call; one added to a later stage
    // still does.
    for (const Link& link : std::exchange(links_[stage], {}))
        isLinked &= link();
    return isLinked;
}

void CSkinModelFactory::StoreObjectsInformation() {
    LogInformation(log_, "Storing objects information...");
    // Unknown or repeated identifiers only cause warnings here and do not fail the linking.
    for (const std::string& id : persistentIds_)
        if (!GetOwnerModel().MakePersistent(id.c_str(), true))
            LogWarning(log_, id.c_str(),
                       ": cannot make object persistent (already persistent or unknown object).");
    for (const std::string& id : exposedIds_)
        if (!GetOwnerModel().Expose(id.c_str()))
            LogWarning(log_, id.c_str(),
                       ": cannot expose object (already exposed or unknown object).");
}

void CSkinModelFactory::Clean() {
    // Clearing twice does no harm, which matters because LinkObjects cleans up and RunPass does so
    // again.
    refreshTimes_.Clear();
    links_.clear();
    persistentIds_.clear();
    exposedIds_.clear();
    pendingCollection_ = nullptr;
    ownLifetime_ = nullptr;
}

void CSkinModelFactory::StartRecording(CSkinCollectionBase* collection) {
    parser_.StartRecording();
    pendingCollection_ = collection;
}

std::unique_ptr<CRecordedContent> CSkinModelFactory::StopRecording() {
    auto elements = parser_.StopRecording();
    if (!elements) return nullptr;
    // The refresh times are passed along because Clean drops them at the end of the pass, while
    // items can still be built afterwards.
    return std::make_unique<CRecordedContent>(std::move(elements), parser_, refreshTimes_);
}

bool CSkinModelFactory::SetItemFactory(std::unique_ptr<ISkinCollectionItemFactory> factory) {
    // Taking the pointer out means that a collection gets one factory per recording. After a null
    // collection the factory is destroyed with the parameter.
    CSkinCollectionBase* const collection = std::exchange(pendingCollection_, nullptr);
    if (collection) collection->SetItemFactory(std::move(factory));
    return collection != nullptr;
}

} // namespace Vantor::AppEngine
