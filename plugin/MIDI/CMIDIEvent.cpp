/*
 * Reads and writes the bytes of a short MIDI message in place, through the event's interface, so
 * any implementation of it will do. Byte 0 is split by a mask into type and channel, while bytes 1
 * and 2 share a pair of helpers that check the size first. An event's size and time stay
 * untouched.
 */
#include "plugin/MIDI/CMIDIEvent.h"

#include <algorithm>
#include <iterator>

namespace Vantor::Audio::MIDI {

namespace {

constexpr int kChannelMask = 0x0F;
constexpr int kDataMask = 0x7F;

/// The high half of the status byte, in the order of EEventType.
constexpr unsigned char kStatus[] = {0x80, 0x90, 0xB0, 0xC0};

int GetData(const IConstMIDIEvent& event, int index) {
    const unsigned char* data = event.GetData();
    return data && event.GetSize() > index ? data[index] & kDataMask : -1;
}

void SetData(IMIDIEvent& event, int index, int value) {
    unsigned char* data = event.GetData();
    // The mask cuts rather than clamps: 200 is stored as 72, not as 127.
    if (data && event.GetSize() > index) data[index] = value & kDataMask;
}

/// Writes the bits of the status byte that the mask covers.
void SetStatus(IMIDIEvent& event, int mask, int value) {
    // With the mask ~0x0F, 0x93 and a value of 0xB0 give 0xB3.
    if (unsigned char* data = event.GetData()) data[0] = (data[0] & ~mask) | (value & mask);
}

} // namespace

int GetEventType(const IConstMIDIEvent& event) {
    const unsigned char* data = event.GetData();
    if (!data) return kOtherEvent;
    // 0x93 becomes 0x90, found at index 1, kNoteOn. A status missing from the table gives index 4,
    // kOtherEvent.
    const auto* found = std::find(std::begin(kStatus), std::end(kStatus), data[0] & ~kChannelMask);
    return static_cast<int>(found - std::begin(kStatus));
}

void SetEventType(IMIDIEvent& event, int type) {
    if (type >= kNoteOff && type < kOtherEvent) SetStatus(event, ~kChannelMask, kStatus[type]);
}

int GetChannel(const IConstMIDIEvent& event) {
    const unsigned char* data = event.GetData();
    return data ? data[0] & kChannelMask : -1;
}

void SetChannel(IMIDIEvent& event, int channel) {
    // Counts from 0, unlike IMIDICCSetting; 16 would wrap to 0.
    SetStatus(event, kChannelMask, channel);
}

int GetData1(const IConstMIDIEvent& event) {
    return GetData(event, 1);
}

void SetData1(IMIDIEvent& event, int value) {
    SetData(event, 1, value);
}

int GetData2(const IConstMIDIEvent& event) {
    return GetData(event, 2);
}

void SetData2(IMIDIEvent& event, int value) {
    SetData(event, 2, value);
}

} // namespace Vantor::Audio::MIDI
