#pragma once

#include "foundation/Core/events/TCommand.h"
#include "foundation/Core/values/CEnable.h"

namespace Vantor::Audio::Plugin {

class IConstMIDICCMessage;
class IMIDICCSetting;

/// Assigns a controller to a parameter by example: while enabled, the parameter's setting follows
/// whatever controller moves. Runs on the thread of the message's events, so give it a
/// CConstMIDICCMessageTimerProxy. Message and setting must outlive it.
class CMIDILearner : public Core::CEnable {
public:
    CMIDILearner(const IConstMIDICCMessage& source, IMIDICCSetting& target, bool isEnabled);
    ~CMIDILearner() override;
    CMIDILearner(const CMIDILearner&) = delete;
    CMIDILearner& operator=(const CMIDILearner&) = delete;

    /// Another controller has been assigned.
    Core::IEventProvider& GetLearnedEvent() { return learnedEvent_; }
    /// Assigns the controller that moved last, as each message does. False when it was none.
    bool Learn();

private:
    void OnMessage();

    const IConstMIDICCMessage& source_;
    IMIDICCSetting& target_;
    Core::CEventProvider learnedEvent_;
    Core::TCommand<CMIDILearner> onMessage_{this, &CMIDILearner::OnMessage};
};

} // namespace Vantor::Audio::Plugin
