#include "foundation/System/timers/CTimerSerializer.h"

#include <algorithm>
#include <limits>
#include <numeric>

namespace Vantor::System {
namespace {

constexpr int kGranularity = 10;

int RoundPeriod(int ms) {
    constexpr int kLongest = std::numeric_limits<int>::max() / kGranularity * kGranularity;
    return (std::clamp(ms, 1, kLongest) - 1) / kGranularity * kGranularity + kGranularity;
}

} // namespace

// As with every provider, a command has one timer: adding it again gives it the new period.
void CTimerSerializer::AddTimer(int periodMs, Core::ICommand* command) {
    RemoveTimer(command, false);
    const int period = RoundPeriod(periodMs);
    entries_.push_back({command, period});
    SetBasePeriod(basePeriod_ == kNoPeriod ? period : std::gcd(basePeriod_, period));
}

void CTimerSerializer::RemoveTimer(Core::ICommand* command, bool destroy) {
    if (!command) return;
    const auto entry = std::ranges::find(entries_, command, &CEntry::command);
    const bool isFound = entry != entries_.end();
    if (isFound) {
        const auto index = static_cast<size_t>(entry - entries_.begin());
        if (index < next_) --next_;
        if (index < end_) --end_;
        entries_.erase(entry);
    }
    if (destroy) delete command;
    if (!isFound) return;

    if (entries_.empty()) {
        provider_->RemoveTimer(this, false);
        basePeriod_ = kNoPeriod;
        return;
    }
    int period = 0;
    for (const CEntry& other : entries_)
        period = std::gcd(period, other.period);
    SetBasePeriod(period);
}

void CTimerSerializer::SetBasePeriod(int period) {
    if (period == basePeriod_) return;
    basePeriod_ = period;
    if (!isEnabled_) return;
    SetEnabled(false);
    SetEnabled(true);
}

void CTimerSerializer::Execute() {
    const int step = basePeriod_;
    next_ = 0;
    end_ = entries_.size();
    while (next_ < end_) {
        CEntry& entry = entries_[next_++];
        entry.elapsed += step;
        if (entry.elapsed < entry.period) continue;
        entry.elapsed = 0;
        // It may add and remove timers, or destroy this object.
        if (!life_.Survives([&] { entry.command->Execute(); })) return;
    }
}

void CTimerSerializer::SetEnabled(bool isEnabled) {
    if (isEnabled == isEnabled_) return;
    isEnabled_ = isEnabled;
    if (isEnabled && basePeriod_ != kNoPeriod)
        provider_->AddTimer(basePeriod_, this);
    else
        provider_->RemoveTimer(this, false);
    enabledChangedEvent_.Notify();
}

void CTimerSerializer::SetTimerProvider(ITimerProvider* provider) {
    SetEnabled(false);
    provider_ = provider;
    SetEnabled(true);
}

void CTimerSerializer::ResetCounters() {
    for (CEntry& entry : entries_)
        entry.elapsed = 0;
}

} // namespace Vantor::System
