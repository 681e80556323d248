#include "plugin/vst/CVSTMIDIOutput.h"

#include "plugin/MIDI/IMIDIEvent.h"

#include <audioeffectx.h>

#include <algorithm>
#include <cstring>

namespace VantorExt::VSTPlugin {

namespace {
constexpr int kHeader = offsetof(VstEvents, events) / sizeof(VstEvent*);
}

CVSTMIDIOutput::CVSTMIDIOutput(int capacity) : events_(capacity), block_(kHeader + capacity) {
    for (int i = 0; i < capacity; ++i)
        block_[kHeader + i] = reinterpret_cast<VstEvent*>(&events_[i]);
}

void CVSTMIDIOutput::Add(const Vantor::Audio::MIDI::IConstMIDIEvent& event) {
    VstMidiEvent& added = events_[count_++];
    added = {};
    added.type = kVstMidiType;
    added.byteSize = sizeof added;
    added.deltaFrames = static_cast<VstInt32>(event.GetTime());
    std::memcpy(added.midiData, event.GetData(), std::min(event.GetSize(), 3));
}

void CVSTMIDIOutput::Send(AudioEffectX& effect) {
    if (count_ == 0) return;
    std::memcpy(block_.data(), &count_, sizeof count_);
    count_ = 0;
    effect.sendVstEventsToHost(reinterpret_cast<VstEvents*>(block_.data()));
}

} // namespace VantorExt::VSTPlugin
