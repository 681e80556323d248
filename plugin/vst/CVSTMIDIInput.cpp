#include "plugin/vst/CVSTMIDIInput.h"

#include "plugin/CAudioPluginInternalsBase.h"

#include <aeffectx.h>

#include <cstring>

namespace VantorExt::VSTPlugin {

using namespace Vantor::Audio;

namespace {
constexpr int kMaxEvents = 2048;
}

CVSTMIDIInput::CVSTMIDIInput() : events_(kMaxEvents) {
    Clear();
}

void CVSTMIDIInput::Clear() {
    events_.GetStorage().Resize(0, false);
}

void CVSTMIDIInput::Receive(const VstEvents& events, Plugin::CAudioPluginInternalsBase& core) {
    MIDI::CMIDIEvent lastChange;
    bool hasChange = false;
    for (VstInt32 i = 0; i < events.numEvents; ++i) {
        if (!events.events[i] || events.events[i]->type != kVstMidiType) continue;
        const auto& source = *reinterpret_cast<const VstMidiEvent*>(events.events[i]);
        MIDI::CMIDIEvent event;
        std::memcpy(event.GetData(), source.midiData, sizeof source.midiData);
        event.SetTime(source.deltaFrames);

        Keep(event);
        if (!core.GetInputs().ProcessMIDIEvent(event, core.GetMIDIController())) continue;
        lastChange = event;
        hasChange = true;
    }
    if (hasChange)
        core.GetMIDIController().GetLastMessage().Set(
            GetChannel(lastChange) + 1, GetData1(lastChange), GetData2(lastChange), true);
}

void CVSTMIDIInput::Keep(const MIDI::CMIDIEvent& event) {
    auto& storage = events_.GetStorage();
    const int count = storage.GetSize();
    if (count == kMaxEvents) return;
    storage.Resize(count + 1, false);
    storage[count] = event;
}

} // namespace VantorExt::VSTPlugin
