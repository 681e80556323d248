#pragma once

namespace Vantor::Audio::MIDI {

/// One raw MIDI message.
class IConstMIDIEvent {
public:
    /// In bytes, the status byte included.
    virtual int GetSize() const = 0;
    virtual const unsigned char* GetData() const = 0;
    /// In samples from the start of the block.
    virtual double GetTime() const = 0;

protected:
    ~IConstMIDIEvent() = default;
};

class IMIDIEvent : public IConstMIDIEvent {
public:
    using IConstMIDIEvent::GetData;

    virtual void SetSize(int size) = 0;
    virtual unsigned char* GetData() = 0;
    virtual void SetTime(double time) = 0;

protected:
    ~IMIDIEvent() = default;
};

} // namespace Vantor::Audio::MIDI
