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
    if (!IsEnabled()) return;
    target_.SetNumber(source_.GetNumber());
    target_.SetChannel(source_.GetChannel());
    learnedEvent_.Notify();
}

} // namespace Vantor::Audio::Plugin
