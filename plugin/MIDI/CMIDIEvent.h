#pragma once

#include "plugin/MIDI/IMIDIEvent.h"

#include <array>

namespace Vantor::Audio::MIDI {

/// A short message, held by value. Starts with three bytes of 0.
class CMIDIEvent final : public IMIDIEvent {
public:
    int GetSize() const override { return size_; }
    const unsigned char* GetData() const override { return data_.data(); }
    double GetTime() const override { return time_; }

    void SetSize(int size) override { size_ = size; }
    /// Room for four bytes.
    unsigned char* GetData() override { return data_.data(); }
    void SetTime(double time) override { time_ = time; }

private:
    std::array<unsigned char, 4> data_{};
    int size_ = 3;
    double time_ = 0;
};

/// The highest value of a controller.
inline constexpr double kMaxControllerValue = 127;

enum EEventType : int { kNoteOff, kNoteOn, kControlChange, kProgramChange, kOtherEvent };

// What a message says. An event without data, or too short for what is asked, gives -1 and ignores
// what is set.

int GetEventType(const IConstMIDIEvent& event);
/// Keeps the channel. kOtherEvent changes nothing.
void SetEventType(IMIDIEvent& event, int type);
/// 0 to 15.
int GetChannel(const IConstMIDIEvent& event);
void SetChannel(IMIDIEvent& event, int channel);
/// The note or the controller's number.
int GetData1(const IConstMIDIEvent& event);
void SetData1(IMIDIEvent& event, int value);
/// The velocity or the controller's value.
int GetData2(const IConstMIDIEvent& event);
void SetData2(IMIDIEvent& event, int value);

} // namespace Vantor::Audio::MIDI
