#include "plugin/MIDI/CMIDILearner.h"

#include "plugin/MIDI/IMIDICCMessage.h"
#include "plugin/MIDI/IMIDICCSetting.h"

namespace Vantor::Audio::Plugin {

CMIDILearner::CMIDILearner(const IConstMIDICCMessage& source, IMIDICCSetting& target,
                           bool isEnabled)
    : CEnable(isEnabled), source_(source), target_(target) {
    source_.GetChangedEvent().ConnectRef(&onMessage_);
}

CMIDILearner::~CMIDILearner() {
    source_.GetChangedEvent().DisconnectAll(&onMessage_);
}

void CMIDILearner::OnMessage() {
    if (IsEnabled()) Learn();
}

bool CMIDILearner::Learn() {
    const int number = source_.GetNumber(); // once, for the next message may come at any time
    if (!IsController(number)) return false;
    const int channel = source_.GetChannel();
    // The source tells of every value that a controller sends.
    if (number == target_.GetNumber() && channel == target_.GetChannel()) return true;
    target_.SetNumber(number);
    target_.SetChannel(channel);
    learnedEvent_.Notify();
    return true;
}

} // namespace Vantor::Audio::Plugin
