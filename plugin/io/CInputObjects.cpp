/*
 * Holds the filter's inputs that are not numbers, one set per kind, with a single lock shared by
 * all of them. CollectChanges looks for changes without the lock, then takes the changed items
 * under it into the filter's properties and marks the matching dirty flags. Resetting, listing the
 * events and releasing visit the sets through ForEach.
 */
#include "plugin/io/CInputObjects.h"

#include "dsp/IFilter.h"
#include "foundation/Core/values/IDirty.h"
#include "plugin/io/CCustomPropertyValuePostCreateCallback.h"
#include "plugin/io/IPreferencesConnect.h"

#include <algorithm>
#include <memory>

namespace Vantor::Audio::Plugin {

namespace {

template <class Set>
bool IsChanged(const Set& set) {
    return std::any_of(set.begin(), set.end(), [](const auto& input) { return input.IsChanged(); });
}

// Input, item and mark share one index, so it advances for unchanged inputs too.
template <class Set, class Items>
void TakeChanges(Set& set, Items& items, Containers::IVector<Core::IDirty>& marks) {
    int index = 0;
    for (auto& input : set) {
        if (input.IsChanged()) {
            items.SetValue(index, input.TakeItem());
            marks.GetItem(index).SetDirty();
        }
        ++index;
    }
}

} // namespace

// The sets keep to the order of the filter's descriptions. lock_ is declared before them, so it
// exists when they receive it.
CInputObjects::CInputObjects(const DSP::IFilter& filter)
    : strings_(filter.GetInputStringsInfos(), lock_), curves_(filter.GetInputCurvesInfos(), lock_),
      surfaces_(filter.GetInputSurfacesInfos(), lock_),
      customProperties_(filter.GetInputCustomPropertiesInfos(), lock_) {}

template <class Function>
void CInputObjects::ForEach(Function function) {
    const auto callForAll = [&](auto& set) { std::for_each(set.begin(), set.end(), function); };
    callForAll(strings_);
    callForAll(curves_);
    callForAll(surfaces_);
    callForAll(customProperties_);
}

bool CInputObjects::IsEmpty() const {
    return strings_.GetCount() + curves_.GetCount() + surfaces_.GetCount() +
               customProperties_.GetCount() ==
           0;
}

// The pointers lead into the inputs held here, so they must not be used after this object is gone.
std::vector<Core::IEventProvider*> CInputObjects::GetValueChangedEvents() {
    std::vector<Core::IEventProvider*> events;
    ForEach([&](auto& input) { events.push_back(&input.GetValueChangedEvent()); });
    return events;
}

void CInputObjects::ResetInputObjects() {
    ForEach([](auto& input) { input.Reset(); });
}

bool CInputObjects::CollectChanges(DSP::IFilterProperties& properties, bool mayWait) {
    // Looked at without the lock, so a block with nothing new never touches it.
    if (!IsChanged(strings_) && !IsChanged(curves_) && !IsChanged(surfaces_) &&
        !IsChanged(customProperties_))
        return false;

    // When TryLock fails, false means busy rather than unchanged: nothing has been taken or
    // marked, and a later call can still collect it.
    if (mayWait)
        lock_.Lock();
    else if (!lock_.TryLock())
        return false;
    TakeChanges(strings_, properties.GetStrings(), properties.GetDirtyFlags(DSP::kStrings));
    TakeChanges(curves_, properties.GetCurves(), properties.GetDirtyFlags(DSP::kCurves));
    TakeChanges(surfaces_, properties.GetSurfaces(), properties.GetDirtyFlags(DSP::kSurfaces));
    TakeChanges(customProperties_, properties.GetCustomProperties(),
                properties.GetDirtyFlags(DSP::kCustomProperties));
    lock_.Unlock();
    return true;
}

void CInputObjects::InitCustomProperties(const DSP::CAudioSettings& settings) {
    const Core::CAutoLock lock(lock_); // or what is set meanwhile would be overwritten
    for (auto& property : customProperties_) {
        if (!ProcessesSound(property.GetItem()->Get())) continue;
        // A new value, owned here, is prepared in place of the current item, which others may be
        // using.
        const std::unique_ptr<DataModel::Objects::IDynamicPropertyValue> value(
            property.CreateValue());
        // If the value needed nothing, it is dropped and the input is not set again.
        if (InitCustomPropertyValue(*value, settings)) property.SetValue(*value);
    }
}

void CInputObjects::DisconnectPreferences() {
    for (const auto& property : customProperties_) {
        // Held in a local because connect points into what it refers to.
        const auto item = property.GetItem();
        const auto* connect = Runtime::Query<IPreferencesConnect>(item->Get());
        if (connect) connect->Disconnect();
    }
}

void CInputObjects::ReleaseUnusedItems() {
    ForEach([](auto& input) { input.ReleaseUnusedItems(); });
}

} // namespace Vantor::Audio::Plugin
