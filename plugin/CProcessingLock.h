#pragma once

#include "foundation/System/threads/CLockableBool.h"

#include <atomic>

namespace Vantor::Audio::Plugin {

/// Lets in one thread at a time that drives the filter: the host's audio thread with a block, or
/// whoever starts and suspends it. Taken before every other lock of the plug-in.
///
/// It also notices when the host stops processing without a word. From then on the plug-in's own
/// worker may do the audio thread's work, as long as it never makes that thread wait for long.
class CProcessingLock : public Core::ILock {
public:
    static constexpr int kTickMs = 50;

    void Lock() override {
        isUsed_ = true;
        lock_.Lock();
        lock_.SetValue(true);
    }
    void Unlock() override {
        lock_.Unlock();
        isUsed_ = true;
    }

    /// To be called by the worker at every tick. Runs the work under the lock when the host does
    /// not process; never waits.
    template <class Work>
    void Tick(Work work) {
        NoticeSilence();
        if (lock_.GetValue() || !lock_.TryLock()) return;
        // The host may have come back between the two.
        if (!lock_.GetValue()) work();
        lock_.Unlock();
    }

private:
    static constexpr int kSilenceMs = 1500;

    void NoticeSilence() {
        const bool isWaiting = !isUsed_.exchange(false) && lock_.GetValue();
        silentTicks_ = isWaiting ? silentTicks_ + 1 : 0;
        if (silentTicks_ * kTickMs < kSilenceMs || !lock_.TryLock()) return;
        lock_.SetValue(false);
        lock_.Unlock();
    }

    System::CLockableBool lock_{true}; // the flag: the host processes
    std::atomic<bool> isUsed_ = false; // since the last tick
    int silentTicks_ = 0;
};

} // namespace Vantor::Audio::Plugin
