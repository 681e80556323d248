#pragma once

#include "foundation/Containers/IVector.h"
#include "foundation/CoreUtilities/TCollection.h"
#include "plugin/MIDI/CMIDIEvent.h"

struct VstEvents;

namespace Vantor::Audio::Plugin {
class CAudioPluginInternalsBase;
}

namespace VantorExt::VSTPlugin {

/// The MIDI events that the host sent for the coming block. Used by the audio thread: it allocates
/// nothing after its construction, and what is too much for it is lost.
class CVSTMIDIInput {
public:
    using CEvents = Vantor::CoreUtilities::TDynamicCollection<
        Vantor::Audio::MIDI::CMIDIEvent, Vantor::Audio::MIDI::IConstMIDIEvent,
        Vantor::Containers::IConstVector<Vantor::Audio::MIDI::IConstMIDIEvent>>;

    CVSTMIDIInput();

    const CEvents& GetEvents() const { return events_; }
    /// Keeps the events for the filter, and lets the plug-in's parameters follow controllers.
    void Receive(const VstEvents& events, Vantor::Audio::Plugin::CAudioPluginInternalsBase& core);
    void Clear();

private:
    void Keep(const Vantor::Audio::MIDI::CMIDIEvent& event);

    CEvents events_;
};

} // namespace VantorExt::VSTPlugin
