#pragma once

#include <aeffectx.h>

#include <vector>

class AudioEffectX;

namespace Vantor::Audio::MIDI {
class IConstMIDIEvent;
}

namespace VantorExt::VSTPlugin {

/// Collects MIDI events and hands them to the host as one block. Used by the audio thread: it
/// allocates nothing after its construction.
class CVSTMIDIOutput {
public:
    explicit CVSTMIDIOutput(int capacity);
    CVSTMIDIOutput(const CVSTMIDIOutput&) = delete;
    CVSTMIDIOutput& operator=(const CVSTMIDIOutput&) = delete;

    /// For short messages.
    void Add(const Vantor::Audio::MIDI::IConstMIDIEvent& event);
    void Send(AudioEffectX& effect);

private:
    std::vector<VstMidiEvent> events_;
    std::vector<VstEvent*> block_; // a VstEvents: its header takes the first places
    VstInt32 count_ = 0;
};

} // namespace VantorExt::VSTPlugin
