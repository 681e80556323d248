/*
 * Lays down the memory layouts and numbers through which a host and an effect talk. The effect
 * hands out an AEffect, whose function pointers the host calls: the dispatcher for requests by
 * opcode, the process functions for sound. Requests in the other direction go through an
 * audioMasterCallback with opcodes of their own. Both kinds of call share one signature, and the
 * opcode decides what index, value, ptr and opt mean. The assertions at the end hold the layouts
 * in place.
 */
#pragma once

#include <cstddef>
#include <cstdint>

// The binary interface between a VST 2.4 effect and its host: types and numbers only, for both
// sides. Hosts and effects built by others rely on every width, offset and number in this file.

using VstInt16 = int16_t;
using VstInt32 = int32_t;
using VstInt64 = int64_t;
using VstIntPtr = intptr_t;

struct AEffect;

using audioMasterCallback = VstIntPtr (*)(AEffect* effect, VstInt32 opcode, VstInt32 index,
                                          VstIntPtr value, void* ptr, float opt);
using AEffectDispatcherProc = VstIntPtr (*)(AEffect* effect, VstInt32 opcode, VstInt32 index,
                                            VstIntPtr value, void* ptr, float opt);
using AEffectProcessProc = void (*)(AEffect* effect, float** inputs, float** outputs,
                                    VstInt32 sampleFrames);
using AEffectProcessDoubleProc = void (*)(AEffect* effect, double** inputs, double** outputs,
                                          VstInt32 sampleFrames);
using AEffectSetParameterProc = void (*)(AEffect* effect, VstInt32 index, float parameter);
using AEffectGetParameterProc = float (*)(AEffect* effect, VstInt32 index);

// Packs four characters into one number, the first in the highest byte: 'V', 's', 't', 'P' gives
// 0x56737450. Going through unsigned char keeps a character above 127 from spreading its sign over
// the other bytes, and shifting as uint32_t keeps the top byte clear of signed overflow.
constexpr VstInt32 CCONST(char a, char b, char c, char d) {
    return static_cast<VstInt32>(static_cast<uint32_t>(static_cast<unsigned char>(a)) << 24 |
                                 static_cast<uint32_t>(static_cast<unsigned char>(b)) << 16 |
                                 static_cast<uint32_t>(static_cast<unsigned char>(c)) << 8 |
                                 static_cast<uint32_t>(static_cast<unsigned char>(d)));
}

// Stands in the first field of an AEffect, where a host can check that it was really given an
// effect.
inline constexpr VstInt32 kEffectMagic = CCONST('V', 's', 't', 'P');
inline constexpr VstInt32 kVstVersion = 2400;

// The order and width of the fields are the interface. Alignment leaves four unused bytes after
// magic and after flags, so that the pointers and pointer-sized fields behind them start at
// multiples of 8.
struct AEffect {
    VstInt32 magic;
    AEffectDispatcherProc dispatcher;
    AEffectProcessProc process; // adds to the outputs; superseded by processReplacing
    AEffectSetParameterProc setParameter;
    AEffectGetParameterProc getParameter;
    VstInt32 numPrograms;
    VstInt32 numParams;
    VstInt32 numInputs;
    VstInt32 numOutputs;
    VstInt32 flags;
    VstIntPtr resvd1; // the host's own
    VstIntPtr resvd2; // the host's own
    // The effect's latency in samples, which lets a host shift other tracks to match.
    VstInt32 initialDelay;
    VstInt32 realQualities;
    VstInt32 offQualities;
    float ioRatio;
    void* object; // the effect's own
    void* user;   // the effect's own
    VstInt32 uniqueID;
    VstInt32 version;
    AEffectProcessProc processReplacing;
    AEffectProcessDoubleProc processDoubleReplacing;
    // Pads the struct to its agreed size: 136 + 56 = 192 bytes. A field added in front of it has
    // to be taken out of this array.
    char future[56];
};

// Bits for AEffect::flags. They tell a host what it may use: processReplacing, for instance, with
// effFlagsCanReplacing, and processDoubleReplacing with effFlagsCanDoubleReplacing.
enum VstAEffectFlags : VstInt32 {
    effFlagsHasEditor = 1 << 0,
    effFlagsCanReplacing = 1 << 4,
    effFlagsProgramChunks = 1 << 5,
    effFlagsIsSynth = 1 << 8,
    effFlagsNoSoundInStop = 1 << 9,
    effFlagsCanDoubleReplacing = 1 << 12,
};

// What a host asks of an effect.
enum AEffectOpcodes : VstInt32 {
    effOpen = 0,
    // The effect frees itself on this call, so its AEffect must not be touched afterwards.
    effClose = 1,
    effSetProgram = 2,
    effGetProgram = 3,
    effSetProgramName = 4,
    effGetProgramName = 5,
    effGetParamLabel = 6,
    effGetParamDisplay = 7,
    effGetParamName = 8,
    effSetSampleRate = 10,
    effSetBlockSize = 11,
    // A value of 1 switches processing on, 0 switches it off.
    effMainsChanged = 12,
    // The ptr is the address of an ERect pointer, which the effect sets to a rectangle of its own.
    effEditGetRect = 13,
    effEditOpen = 14,
    effEditClose = 15,
    effEditIdle = 19,
    effIdentify = 22,
    // The effect stores the address of its data through ptr and answers the size in bytes;
    // effSetChunk takes such data back.
    effGetChunk = 23,
    effSetChunk = 24,
    // Brings a VstEvents for the block that is processed next, so it has to come before that
    // process call.
    effProcessEvents = 25,
    effCanBeAutomated = 26,
    effString2Parameter = 27,
    effGetProgramNameIndexed = 29,
    effGetInputProperties = 33,
    effGetOutputProperties = 34,
    effGetPlugCategory = 35,
    effOfflineNotify = 38,
    effOfflinePrepare = 39,
    effOfflineRun = 40,
    effProcessVarIo = 41,
    effSetSpeakerArrangement = 42,
    effSetBypass = 44,
    effGetEffectName = 45,
    effGetVendorString = 47,
    effGetProductString = 48,
    effGetVendorVersion = 49,
    effVendorSpecific = 50,
    effCanDo = 51,
    effGetTailSize = 52,
    effIdle = 53,
    effGetParameterProperties = 56,
    effGetVstVersion = 58,
    effEditKeyDown = 59,
    effEditKeyUp = 60,
    effSetEditKnobMode = 61,
    effGetMidiProgramName = 62,
    effGetCurrentMidiProgram = 63,
    effGetMidiProgramCategory = 64,
    effHasMidiProgramsChanged = 65,
    effGetMidiKeyName = 66,
    effBeginSetProgram = 67,
    effEndSetProgram = 68,
    effGetSpeakerArrangement = 69,
    effShellGetNextPlugin = 70,
    effStartProcess = 71,
    effStopProcess = 72,
    effSetTotalSampleToProcess = 73,
    effSetPanLaw = 74,
    effBeginLoadBank = 75,
    effBeginLoadProgram = 76,
    effSetProcessPrecision = 77,
    effGetNumMidiInputChannels = 78,
    effGetNumMidiOutputChannels = 79,
};

// What an effect asks of its host.
enum AudioMasterOpcodes : VstInt32 {
    audioMasterAutomate = 0,
    audioMasterVersion = 1,
    audioMasterCurrentId = 2,
    audioMasterIdle = 3,
    audioMasterWantMidi = 6,
    // Answers a pointer to a VstTimeInfo as a VstIntPtr, or 0 when the host has none. The value
    // passes the VstTimeInfoFlags that the effect would like filled in.
    audioMasterGetTime = 7,
    audioMasterProcessEvents = 8,
    audioMasterIOChanged = 13,
    audioMasterNeedIdle = 14,
    audioMasterSizeWindow = 15,
    audioMasterGetSampleRate = 16,
    audioMasterGetBlockSize = 17,
    audioMasterGetInputLatency = 18,
    audioMasterGetOutputLatency = 19,
    audioMasterGetCurrentProcessLevel = 23,
    audioMasterGetAutomationState = 24,
    audioMasterOfflineStart = 25,
    audioMasterOfflineRead = 26,
    audioMasterOfflineWrite = 27,
    audioMasterOfflineGetCurrentPass = 28,
    audioMasterOfflineGetCurrentMetaPass = 29,
    audioMasterGetVendorString = 32,
    audioMasterGetProductString = 33,
    audioMasterGetVendorVersion = 34,
    audioMasterVendorSpecific = 35,
    audioMasterCanDo = 37,
    audioMasterGetLanguage = 38,
    audioMasterGetDirectory = 41,
    audioMasterUpdateDisplay = 42,
    audioMasterBeginEdit = 43,
    audioMasterEndEdit = 44,
    audioMasterOpenFileSelector = 45,
    audioMasterCloseFileSelector = 46,
};

// Sizes of text buffers, the terminator included. Hosts have long given the parameter texts as much
// room as a program name.
enum VstStringConstants : VstInt32 {
    // Room for 23 characters and the terminator.
    kVstMaxProgNameLen = 24,
    kVstMaxParamStrLen = 8,
    kVstMaxVendorStrLen = 64,
    kVstMaxProductStrLen = 64,
    kVstMaxEffectNameLen = 32,
    kVstMaxLabelLen = 64,
    kVstMaxShortLabelLen = 8,
    kVstMaxNameLen = 64,
};

enum VstPlugCategory : VstInt32 {
    kPlugCategUnknown = 0,
    kPlugCategEffect = 1,
    kPlugCategSynth = 2,
    kPlugCategAnalysis = 3,
    kPlugCategMastering = 4,
    kPlugCategSpacializer = 5,
    kPlugCategRoomFx = 6,
    kPlugSurroundFx = 7,
    kPlugCategRestoration = 8,
    kPlugCategOfflineProcess = 9,
    kPlugCategShell = 10,
    kPlugCategGenerator = 11,
};

enum VstHostLanguage : VstInt32 {
    kVstLangEnglish = 1,
    kVstLangGerman = 2,
    kVstLangFrench = 3,
    kVstLangItalian = 4,
    kVstLangSpanish = 5,
    kVstLangJapanese = 6,
};

enum VstEventTypes : VstInt32 {
    kVstMidiType = 1,
    kVstSysExType = 6,
};

// The common beginning of all events. A receiver looks at type first and then reads the same
// memory as a VstMidiEvent or a VstMidiSysexEvent, which is why those two start with the same four
// fields.
struct VstEvent {
    VstInt32 type;
    VstInt32 byteSize;
    VstInt32 deltaFrames; // from the start of the block
    VstInt32 flags;
    char data[16];
};

// A block of events; the array holds as many pointers as numEvents says.
struct VstEvents {
    VstInt32 numEvents;
    VstIntPtr reserved;
    // The declared length of 2 is nominal. A block of n events needs 16 + 8 * n bytes, so 5 events
    // take 56, while sizeof covers only two pointers with its 32.
    VstEvent* events[2];
};

enum VstMidiEventFlags : VstInt32 {
    kVstMidiEventIsRealtime = 1 << 0, // played live, not by a sequencer
};

struct VstMidiEvent {
    VstInt32 type;
    VstInt32 byteSize;
    VstInt32 deltaFrames;
    VstInt32 flags;
    VstInt32 noteLength;
    VstInt32 noteOffset;
    // The bytes of a short MIDI message, status byte first. As char may be signed, convert to
    // unsigned char before comparing: a status of 0x90 can otherwise read as -112.
    char midiData[4];
    char detune;
    char noteOffVelocity;
    char reserved1;
    char reserved2;
};

// Larger than a VstEvent (48 bytes against 32), so copying an event by sizeof(VstEvent) would cut
// off the pointer to the dump. That pointer refers to dumpBytes bytes outside the struct; copying
// the struct does not copy them.
struct VstMidiSysexEvent {
    VstInt32 type;
    VstInt32 byteSize;
    VstInt32 deltaFrames;
    VstInt32 flags;
    VstInt32 dumpBytes;
    VstIntPtr resvd1;
    char* sysexDump;
    VstIntPtr resvd2;
};

// The low bits describe the transport and automation. The bits named Valid say which fields of
// VstTimeInfo were filled in; without its bit a field must not be relied on. samplePos and
// sampleRate have no such bit.
enum VstTimeInfoFlags : VstInt32 {
    kVstTransportChanged = 1 << 0,
    kVstTransportPlaying = 1 << 1,
    kVstTransportCycleActive = 1 << 2,
    kVstTransportRecording = 1 << 3,
    kVstAutomationWriting = 1 << 6,
    kVstAutomationReading = 1 << 7,
    kVstNanosValid = 1 << 8,
    kVstPpqPosValid = 1 << 9,
    kVstTempoValid = 1 << 10,
    kVstBarsValid = 1 << 11,
    kVstCyclePosValid = 1 << 12,
    kVstTimeSigValid = 1 << 13,
    kVstSmpteValid = 1 << 14,
    kVstClockValid = 1 << 15,
};

// The numbers jump from 7 to 10, so a table indexed by them needs two unused places.
enum VstSmpteFrameRate : VstInt32 {
    kVstSmpte24fps = 0,
    kVstSmpte25fps = 1,
    kVstSmpte2997fps = 2,
    kVstSmpte30fps = 3,
    kVstSmpte2997dfps = 4,
    kVstSmpte30dfps = 5,
    kVstSmpteFilm16mm = 6,
    kVstSmpteFilm35mm = 7,
    kVstSmpte239fps = 10,
    kVstSmpte249fps = 11,
    kVstSmpte599fps = 12,
    kVstSmpte60fps = 13,
};

// The eight doubles come first and take 64 bytes, the six 32-bit numbers follow with 24, which
// makes 88 without padding.
struct VstTimeInfo {
    double samplePos;
    double sampleRate;
    double nanoSeconds;
    double ppqPos;
    double tempo;
    double barStartPos;
    double cycleStartPos;
    double cycleEndPos;
    VstInt32 timeSigNumerator;
    VstInt32 timeSigDenominator;
    // At 25 frames per second, one second is 25 * 80 = 2000 subframes.
    VstInt32 smpteOffset; // in subframes, 80 to the frame
    VstInt32 smpteFrameRate;
    VstInt32 samplesToNextClock;
    VstInt32 flags;
};

enum VstPinPropertiesFlags : VstInt32 {
    kVstPinIsActive = 1 << 0,
    kVstPinIsStereo = 1 << 1, // the first pin of a pair
    kVstPinUseSpeaker = 1 << 2,
};

// The texts have fixed room inside the struct, terminator included: 63 characters for the label, 7
// for the short one.
struct VstPinProperties {
    char label[kVstMaxLabelLen];
    VstInt32 flags;
    VstInt32 arrangementType;
    char shortLabel[kVstMaxShortLabelLen];
    char future[48];
};

enum VstSpeakerType : VstInt32 {
    kSpeakerUndefined = 0x7fffffff,
    kSpeakerM = 0,
    kSpeakerL = 1,
    kSpeakerR = 2,
};

enum VstSpeakerArrangementType : VstInt32 {
    kSpeakerArrUserDefined = -2,
    kSpeakerArrEmpty = -1,
    kSpeakerArrMono = 0,
    kSpeakerArrStereo = 1,
};

struct VstSpeakerProperties {
    float azimuth;
    float elevation;
    float radius;
    float reserved;
    char name[kVstMaxNameLen];
    VstInt32 type;
    char future[28];
};

// One side of an effect; with more than eight channels the array goes on beyond its end.
struct VstSpeakerArrangement {
    VstInt32 type;
    VstInt32 numChannels;
    // The header takes 8 bytes and each speaker 112, so eight give the asserted 904. For 12
    // channels, 8 + 12 * 112 = 1352 bytes have to be allocated.
    VstSpeakerProperties speakers[8];
};

// Holds edges, not a size, and begins with top: 0, 0, 300, 400 is 400 wide and 300 high.
struct ERect {
    VstInt16 top;
    VstInt16 left;
    VstInt16 bottom;
    VstInt16 right;
};

// These numbers hold for 8-byte pointers; a build with 4-byte pointers stops here. So does a
// change that moves a checked field or alters a checked size, instead of failing later in a host
// or effect built separately.
static_assert(sizeof(AEffect) == 192);
static_assert(offsetof(AEffect, dispatcher) == 8);
static_assert(offsetof(AEffect, getParameter) == 32);
static_assert(offsetof(AEffect, numPrograms) == 40);
static_assert(offsetof(AEffect, flags) == 56);
static_assert(offsetof(AEffect, resvd1) == 64);
static_assert(offsetof(AEffect, initialDelay) == 80);
static_assert(offsetof(AEffect, ioRatio) == 92);
static_assert(offsetof(AEffect, object) == 96);
static_assert(offsetof(AEffect, uniqueID) == 112);
static_assert(offsetof(AEffect, processReplacing) == 120);
static_assert(offsetof(AEffect, future) == 136);
static_assert(sizeof(VstEvent) == 32);
static_assert(sizeof(VstEvents) == 32 && offsetof(VstEvents, events) == 16);
static_assert(sizeof(VstMidiEvent) == 32 && offsetof(VstMidiEvent, midiData) == 24);
static_assert(sizeof(VstMidiSysexEvent) == 48 && offsetof(VstMidiSysexEvent, sysexDump) == 32);
static_assert(sizeof(VstTimeInfo) == 88 && offsetof(VstTimeInfo, timeSigNumerator) == 64);
static_assert(sizeof(VstPinProperties) == 128 && offsetof(VstPinProperties, shortLabel) == 72);
static_assert(sizeof(VstSpeakerProperties) == 112 && offsetof(VstSpeakerProperties, type) == 80);
static_assert(sizeof(VstSpeakerArrangement) == 904);
static_assert(sizeof(ERect) == 8);
