#include "audioeffectx.h"

#include "platform/vst/HostText.h"

VstPlugCategory AudioEffectX::getPlugCategory() {
    return getAeffect()->flags & effFlagsIsSynth ? kPlugCategSynth : kPlugCategUnknown;
}

void AudioEffectX::resume() {
    char capability[] = "receiveVstMidiEvent";
    if (canDo(capability) == 1) wantEvents();
}

VstTimeInfo* AudioEffectX::getTimeInfo(VstInt32 filter) {
    return reinterpret_cast<VstTimeInfo*>(CallHost(audioMasterGetTime, 0, filter));
}

bool AudioEffectX::sendVstEventsToHost(VstEvents* events) {
    return CallHost(audioMasterProcessEvents, 0, 0, events) == 1;
}

void AudioEffectX::wantEvents(VstInt32 filter) {
    CallHost(audioMasterWantMidi, 0, filter);
}

VstInt32 AudioEffectX::canHostDo(const char* text) {
    return static_cast<VstInt32>(CallHost(audioMasterCanDo, 0, 0, const_cast<char*>(text)));
}

bool AudioEffectX::beginEdit(VstInt32 index) {
    return CallHost(audioMasterBeginEdit, index) != 0;
}

bool AudioEffectX::endEdit(VstInt32 index) {
    return CallHost(audioMasterEndEdit, index) != 0;
}

bool AudioEffectX::ioChanged() {
    return CallHost(audioMasterIOChanged) != 0;
}

bool AudioEffectX::updateDisplay() {
    return CallHost(audioMasterUpdateDisplay) != 0;
}

bool AudioEffectX::sizeWindow(VstInt32 width, VstInt32 height) {
    return CallHost(audioMasterSizeWindow, width, height) != 0;
}

VstIntPtr AudioEffectX::dispatcher(VstInt32 opcode, VstInt32 index, VstIntPtr value, void* ptr,
                                   float opt) {
    using platform::WriteHostText;

    switch (opcode) {
    case effProcessEvents:
        return ptr ? processEvents(static_cast<VstEvents*>(ptr)) : 0;
    case effCanBeAutomated:
        return canParameterBeAutomated(index);
    case effGetProgramNameIndexed:
        return WriteHostText(ptr, kVstMaxProgNameLen, [&](char* text) {
            return getProgramNameIndexed(static_cast<VstInt32>(value), index, text);
        });
    case effGetInputProperties:
        return ptr && getInputProperties(index, static_cast<VstPinProperties*>(ptr));
    case effGetOutputProperties:
        return ptr && getOutputProperties(index, static_cast<VstPinProperties*>(ptr));
    case effGetPlugCategory:
        return getPlugCategory();
    case effSetSpeakerArrangement:
        return value && ptr &&
               setSpeakerArrangement(reinterpret_cast<VstSpeakerArrangement*>(value),
                                     static_cast<VstSpeakerArrangement*>(ptr));
    case effSetBypass:
        return setBypass(value != 0);
    case effGetEffectName:
        return WriteHostText(ptr, kVstMaxEffectNameLen,
                             [&](char* text) { return getEffectName(text); });
    case effGetVendorString:
        return WriteHostText(ptr, kVstMaxVendorStrLen,
                             [&](char* text) { return getVendorString(text); });
    case effGetProductString:
        return WriteHostText(ptr, kVstMaxProductStrLen,
                             [&](char* text) { return getProductString(text); });
    case effGetVendorVersion:
        return getVendorVersion();
    case effCanDo:
        return canDo(static_cast<char*>(ptr));
    case effGetTailSize:
        return getTailSize();
    case effGetVstVersion:
        return getVstVersion();
    case effGetNumMidiInputChannels:
        return getNumMidiInputChannels();
    case effGetNumMidiOutputChannels:
        return getNumMidiOutputChannels();
    default:
        return AudioEffect::dispatcher(opcode, index, value, ptr, opt);
    }
}
