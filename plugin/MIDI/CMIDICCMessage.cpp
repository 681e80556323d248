#include "plugin/MIDI/CMIDICCMessage.h"

namespace Vantor::Audio::Plugin {

void CMIDICCMessage::Set(int channel, int number, int value, bool force) {
    const bool isNew = channel != channel_ || number != number_ || value != value_;
    if (isNew || force) {
        channel_ = channel;
        number_ = number;
        value_ = value;
        changedEvent_.Notify();
    }
    receivedEvent_.Notify();
}

} // namespace Vantor::Audio::Plugin
