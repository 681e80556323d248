/*
 * Shows the filter's outputs that are not numbers to other threads. Publish runs the filter's
 * update and TakeChanges under the lock, so readers who hold it never meet a half-updated output,
 * and calls NotifyChanges after letting go. The filter's dirty flags decide which outputs are
 * passed on.
 */
#include "plugin/io/COutputObjects.h"

#include "dsp/IFilter.h"
#include "foundation/Core/values/IDirty.h"
#include "plugin/io/IPreferencesConnect.h"

namespace Vantor::Audio::Plugin {

namespace {

template <class Set, class Values>
void TakeChanges(Set& set, const Values& values, DSP::IFilter::CDirtyFlags& marks) {
    int index = 0;
    for (auto& output : set) {
        Core::IDirty& mark = marks.GetItem(index);
        if (mark.IsDirty()) {
            // Cleaned here, so the next publication skips this output unless the filter marks it
            // again.
            mark.SetClean();
            output.SetValueRef(values.GetValue(index));
        }
        ++index;
    }
}

template <class Set>
void NotifyChanges(Set& set) {
    // Runs on the publishing thread, after Publish has released the lock, so listeners do not hold
    // up readers.
    for (auto& output : set)
        output.NotifyIfChanged();
}

} // namespace

COutputObjects::COutputObjects(const DSP::IFilter& filter)
    : strings_(filter.GetOutputStringsInfos(), filter.GetOutputStringsValues(), lock_),
      curves_(filter.GetOutputCurvesInfos(), filter.GetOutputCurvesValues(), lock_),
      surfaces_(filter.GetOutputSurfacesInfos(), filter.GetOutputSurfacesValues(), lock_),
      customProperties_(filter.GetOutputCustomPropertiesInfos(),
                        filter.GetOutputCustomPropertiesValues(), lock_) {}

bool COutputObjects::IsEmpty() const {
    return strings_.GetCount() + curves_.GetCount() + surfaces_.GetCount() +
               customProperties_.GetCount() ==
           0;
}

void COutputObjects::TakeChanges(DSP::IFilter& filter) {
    // Qualified because the member of the same name hides the helper above.
    Plugin::TakeChanges(strings_, filter.GetOutputStringsValues(), filter.GetOutputStringsDirty());
    Plugin::TakeChanges(curves_, filter.GetOutputCurvesValues(), filter.GetOutputCurvesDirty());
    Plugin::TakeChanges(surfaces_, filter.GetOutputSurfacesValues(),
                        filter.GetOutputSurfacesDirty());
    Plugin::TakeChanges(customProperties_, filter.GetOutputCustomPropertiesValues(),
                        filter.GetOutputCustomPropertiesDirty());
}

void COutputObjects::NotifyChanges() {
    Plugin::NotifyChanges(strings_);
    Plugin::NotifyChanges(curves_);
    Plugin::NotifyChanges(surfaces_);
    Plugin::NotifyChanges(customProperties_);
}

void COutputObjects::DisconnectPreferences() {
    // Keeps a publication from exchanging the values while they are queried and disconnected.
    const Core::CAutoLock lock(lock_);
    for (const auto& property : customProperties_) {
        const auto* connect = Runtime::Query<IPreferencesConnect>(property.Get());
        if (connect) connect->Disconnect();
    }
}

} // namespace Vantor::Audio::Plugin
