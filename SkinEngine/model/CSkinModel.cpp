#include "SkinEngine/model/CSkinModel.h"

#include "SkinEngine/model/CMissingObjects.h"
#include "SkinEngine/model/state/CSkinModelState.h"
#include "datamodel/CChangeStep.h"
#include "datamodel/ICollection.h"
#include "datamodel/IDisconnectAndPause.h"
#include "datamodel/TICaptureObjectProxy.h"

#include <utility>

namespace Vantor::AppEngine {

namespace {

constexpr const char* kStateKey = "state";
/// Links may go on changing the ranges of each other's targets.
constexpr int kMaxRounds = 16;

/// Null for an object that has nothing to store.
Core::IEventProvider* FindChangeEvent(Runtime::IDynamicObject& object) {
    if (const auto* value = Runtime::Query<Core::IValueChangedEventProvider>(object))
        return &value->GetValueChangedEvent();
    if (const auto* collection = Runtime::Query<DataModel::ICollection>(object))
        return &collection->GetCountChangedEvent();
    return nullptr;
}

/// What an entry does may add to the list.
template <typename Entry, typename Use>
void ForEach(const std::vector<Entry*>& list, Use use) {
    for (std::size_t i = 0; i < list.size(); ++i)
        use(*list[i]);
}

} // namespace

CSkinModel::CSkinModel(System::ITimerProvider* timers, System::IThreadInvoker* invoker,
                       Core::IMessageLog* log)
    : timers_(timers), invoker_(invoker), objects_(log) {}

CSkinModel::~CSkinModel() {
    CSkinModel::Clear();
}

void CSkinModel::CollectState(CState& state) const {
    state.Collect(persistentObjects_);
}

void CSkinModel::ApplyState(const CState& state, bool isIncremental) {
    const bool wasEnabled = isEnabled_;
    SetEnabled(false);
    SetRest(ERest::OwnLinks); // the items learn what is persistent by now
    untaken_ = state.Apply(persistentObjects_, isIncremental);
    if (wasEnabled) SetEnabled(true);
}

/// By now links have brought the items and the ranges that some values were waiting for. Each round
/// may do so for the next.
void CSkinModel::ApplyUntaken() {
    for (int round = 0; round < kMaxRounds && untaken_; ++round) {
        const std::unique_ptr<CState> state = std::exchange(untaken_, nullptr);
        if (!state->IsAnyTaken(persistentObjects_)) return;
        const DataModel::CChangeStep change;
        PauseLinks(true);
        SetRest(ERest::AllLinks); // or the items would pass these values on
        untaken_ = state->Apply(persistentObjects_, true);
        SetRest(ERest::OwnLinks);
        PauseLinks(false);
    }
    untaken_.reset();
}

bool CSkinModel::Serialize(Serialization::IWriteDataStream& stream) const {
    CState state;
    CollectState(state);
    return stream.WriteObject(kStateKey, state);
}

bool CSkinModel::DeSerialize(const Serialization::IReadDataStream& stream) {
    const bool isIncremental = stream.IsIncremental();
    CState state;
    if (isIncremental) CollectState(state);
    const bool isRead = stream.ReadObject(kStateKey, state);
    ApplyState(state, isIncremental);
    return isRead;
}

void CSkinModel::SetEnabled(bool isEnabled) {
    if (isEnabled == isEnabled_) return;
    if (isEnabled) {
        ResumeLinks();
        ApplyUntaken();
    }
    const DataModel::CChangeStep change;
    isEnabled_ = isEnabled;
    enabledChangedEvent_.Notify();
    if (!isEnabled) PauseLinks(true);
}

void CSkinModel::ResumeLinks() {
    const DataModel::CChangeStep change; // one allowance for all the links
    ForEach(proxies_, [](auto& proxy) { proxy.Refresh(); });
    PauseLinks(false);
}

void CSkinModel::PauseLinks(bool isPaused) {
    ForEach(links_, [=](auto& link) { link.Pause(isPaused); });
    SetRest(isPaused ? ERest::OwnLinks : ERest::None);
}

void CSkinModel::SetRest(ERest rest) {
    rest_ = rest;
    restEvent_.Notify();
}

void CSkinModel::SetRefreshEnabled(bool isEnabled) {
    ForEach(proxies_, [=](auto& proxy) { proxy.SetRefreshEnabled(isEnabled); });
}

CMissingObjects& CSkinModel::GetMissingObjects() {
    if (!missingObjects_) missingObjects_ = std::make_unique<CMissingObjects>();
    return *missingObjects_;
}

Objects::ICaptureParam& CSkinModel::GetMissingParam() {
    return GetMissingObjects().param;
}

Objects::ICaptureCurve& CSkinModel::GetMissingCurve() {
    return GetMissingObjects().curve;
}

Objects::ICaptureString& CSkinModel::GetMissingString() {
    return GetMissingObjects().string;
}

Objects::ICaptureSurface& CSkinModel::GetMissingSurface() {
    return GetMissingObjects().surface;
}

Objects::IConstAction& CSkinModel::GetMissingAction() {
    return GetMissingObjects().action;
}

bool CSkinModel::MakePersistent(const char* id, bool isTracked) {
    Runtime::IDynamicObject* object = objects_.Find(id);
    if (!object || !persistentObjects_.Add(id, object, false)) return false;

    Core::IEventProvider* event = FindChangeEvent(*object);
    CStateListeners& listeners = stateListeners_.try_emplace(id, this).first->second;
    listeners.any.ListenTo(event);
    if (isTracked) listeners.tracked.ListenTo(event);
    return true;
}

bool CSkinModel::Expose(const char* id) {
    Runtime::IDynamicObject* object = objects_.Find(id);
    return object && exposedObjects_.Add(id, object, false);
}

void CSkinModel::AddDependent(const char* id, std::weak_ptr<Core::IDisconnect> dependent) {
    auto& dependents = dependents_[id];
    std::erase_if(dependents, [](const auto& other) { return other.expired(); });
    dependents.push_back(std::move(dependent));
}

void CSkinModel::DisconnectDependents(const std::string& id) {
    const auto entry = dependents_.extract(id);
    if (!entry) return;
    for (const auto& dependent : entry.mapped())
        if (const auto alive = dependent.lock()) alive->Disconnect();
}

void CSkinModel::RemoveObject(const char* id) {
    if (!id) return;
    const std::string name = id; // may be the dictionary's own text
    stateListeners_.erase(name);
    DisconnectDependents(name);
    exposedObjects_.Remove(name.c_str());
    persistentObjects_.Remove(name.c_str());
    objects_.Remove(name.c_str());
}

void CSkinModel::DisconnectAll() {
    SetEnabled(false);
    stateListeners_.clear();
    while (!dependents_.empty())
        DisconnectDependents(dependents_.begin()->first);
    ForEach(connected_, [](auto& object) { object.Disconnect(); });
    ForEach(links_, [](auto& link) { link.Disconnect(); });
    links_.clear();
    connected_.clear();
    proxies_.clear();
}

void CSkinModel::Clear() {
    DisconnectAll();
    exposedObjects_.Clear();
    persistentObjects_.Clear();
    objects_.Clear();
    while (!owned_.empty()) {
        const std::unique_ptr<Core::IDestroy> newest = std::move(owned_.back());
        owned_.pop_back();
    }
}

} // namespace Vantor::AppEngine
