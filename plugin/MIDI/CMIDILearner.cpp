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

void CMIDILearner::Learn() {
    if (!IsEnabled() || !IsFromController(source_)) return;
    const int number = source_.GetNumber();
    const int channel = source_.GetChannel();
    // The source tells of every value that a controller sends.
    if (number == target_.GetNumber() && channel == target_.GetChannel()) return;
    target_.SetNumber(number);
    target_.SetChannel(channel);
    learnedEvent_.Notify();
}

} // namespace Vantor::Audio::Plugin
