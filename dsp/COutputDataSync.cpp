#include "dsp/COutputDataSync.h"

#include "dsp/IFilter.h"
#include "foundation/Core/Numbers.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Audio::DSP {

void COutputDataSync::SetRefreshRate(double rate) {
    refreshRate_ = rate;
    UpdatePeriod();
}

void COutputDataSync::SetSampleRate(double sampleRate) {
    sampleRate_ = sampleRate;
    UpdatePeriod();
    elapsed_ = period_;
}

void COutputDataSync::UpdatePeriod() {
    const bool hasRate = refreshRate_ != 0 && !std::isnan(refreshRate_);
    period_ = hasRate ? Core::TruncateToInt(sampleRate_ / refreshRate_) : 0;
}

template <class Operation>
void COutputDataSyncMux::ForEach(Operation operation) const {
    for (IFilter* filter : filters_)
        if (IOutputDataSync* sync = filter->GetOutputDataSync()) operation(*sync);
}

bool COutputDataSyncMux::IsSyncNeeded() const {
    bool isNeeded = false;
    ForEach([&](const IOutputDataSync& sync) { isNeeded = isNeeded || sync.IsSyncNeeded(); });
    return isNeeded;
}

void COutputDataSyncMux::Reset() {
    ForEach([](IOutputDataSync& sync) { sync.Reset(); });
}

void COutputDataSyncMux::SetRefreshRate(double rate) {
    ForEach([=](IOutputDataSync& sync) { sync.SetRefreshRate(rate); });
}

double COutputDataSyncMux::GetRefreshRate() const {
    double rate = 0;
    ForEach([&](const IOutputDataSync& sync) { rate = std::max(rate, sync.GetRefreshRate()); });
    return rate;
}

IOutputDataSync* COutputDataSyncMux::GetActiveSync() {
    IOutputDataSync* active = nullptr;
    ForEach([&](IOutputDataSync&) { active = this; });
    return active;
}

} // namespace Vantor::Audio::DSP
