#pragma once

#include "foundation/System/threads/CMTEventProvider.h"

#include <atomic>

namespace Vantor::DataModel {

/// That a change has met the bounds of CChangeStep, kept until somebody tells the user. One for the
/// plug-in file: a change knows neither its model nor an editor. Any thread but the audio thread.
class CCutShortNotice {
public:
    static CCutShortNotice& GetInstance();

    /// Does nothing once the notice was taken: what is cut short once mostly is at every tick.
    void Raise();
    /// On the thread of the change.
    Core::IEventProvider& GetRaisedEvent() { return raisedEvent_; }
    bool IsRaised() const { return state_ == EState::Raised; }
    /// True for the one caller who is to tell the user.
    bool Take() { return Move(EState::Raised, EState::Taken); }
    /// It can be raised again.
    void Renew() { Move(EState::Taken, EState::Quiet); }

private:
    enum class EState { Quiet, Raised, Taken };

    bool Move(EState from, EState to) { return state_.compare_exchange_strong(from, to); }

    std::atomic<EState> state_ = EState::Quiet;
    System::CMTEventProvider raisedEvent_;
};

} // namespace Vantor::DataModel
