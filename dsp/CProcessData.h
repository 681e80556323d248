#pragma once

#include "dsp/IAudioStream.h"
#include "foundation/Containers/IVector.h"

namespace Vantor::Audio::MIDI {
class IConstMIDIEvent;
}

namespace Vantor::Audio::DSP {

class IConstFilterPropertiesVariations;
class ITransportInfo;

/// One block of sound. Everything is borrowed for the length of the call and may be null.
struct CProcessData {
    const Containers::IConstVector<IAudioStream>* inputs = nullptr;
    Containers::IVector<IAudioStream>* outputs = nullptr;
    int samples = 0;
    /// Null when no input value changes during the block.
    const IConstFilterPropertiesVariations* variations = nullptr;
    const Containers::IConstVector<MIDI::IConstMIDIEvent>* midiEvents = nullptr;
    /// Null when the host tells no time.
    const ITransportInfo* transport = nullptr;
};

} // namespace Vantor::Audio::DSP
