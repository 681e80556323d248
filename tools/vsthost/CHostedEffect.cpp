/*
 * Loads a VST plug-in and plays its host. Calls go both ways: Dispatch carries the host's requests
 * into the effect, while Callback takes the effect's own requests, finds the CHostedEffect they
 * belong to through a pointer kept in the effect, records them and answers. Those may come from
 * threads of the effect, so the records lie behind a mutex until TakeCalls and TakeMidiEvents
 * fetch them. Resume passes on rate and block size and starts processing, which Suspend stops.
 */
#include "tools/vsthost/CHostedEffect.h"

#include <dlfcn.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cstring>
#include <filesystem>
#include <stdexcept>
#include <utility>

namespace VSTHost {
namespace {

// Beyond this many, new calls and events are dropped until the old ones are taken, so Remember
// stays within the memory reserved in Create.
constexpr size_t kRememberedRequests = 4096;
constexpr size_t kTextSize = 256;

// The host of an effect whose entry function still runs: the effect cannot know it yet.
thread_local CHostedEffect* creatingHost = nullptr;

void* OpenModule(const std::string& path) {
    // dlopen looks for a bare name like "effect.so" in the library folders; a full path makes it
    // the file in the working folder.
    const std::string full = std::filesystem::absolute(path).string();
    void* module = dlopen(full.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!module) throw std::runtime_error(std::string("cannot load the plug-in: ") + dlerror());
    return module;
}

CHostedEffect::EntryFunction FindEntry(void* module, const std::string& path) {
    for (const char* name : {"VSTPluginMain", "main"})
        if (void* entry = dlsym(module, name))
            return reinterpret_cast<CHostedEffect::EntryFunction>(entry);
    throw std::runtime_error("'" + path + "' is no VST plug-in: it has no entry function");
}

} // namespace

void CHostedEffect::CloseModule::operator()(void* module) const {
    dlclose(module);
}

CHostedEffect::CHostedEffect(const std::string& modulePath, CHostOptions options)
    : options_(std::move(options)), module_(OpenModule(modulePath)) {
    Create(FindEntry(module_.get(), modulePath));
}

CHostedEffect::CHostedEffect(EntryFunction entry, CHostOptions options)
    : options_(std::move(options)) {
    Create(entry);
}

void CHostedEffect::Create(EntryFunction entry) {
    calls_.reserve(kRememberedRequests);
    midiEvents_.reserve(kRememberedRequests);
    // Set before the entry function runs, as the effect may ask for the time from within it.
    time_.tempo = 120;
    time_.timeSigNumerator = time_.timeSigDenominator = 4;
    time_.flags = kVstTempoValid | kVstTimeSigValid;
    time_.sampleRate = sampleRate_;

    creatingHost = this;
    effect_ = entry(Callback);
    creatingHost = nullptr;
    if (!effect_) throw std::runtime_error("the plug-in refused to start");
    if (effect_->magic != kEffectMagic) throw std::runtime_error("the plug-in made no VST effect");

    // The effect's own threads may already be asking.
    std::atomic_ref(effect_->resvd1).store(reinterpret_cast<VstIntPtr>(this));
    // Has to follow the store: creatingHost is null again, so callbacks during effOpen find the
    // host through resvd1.
    Dispatch(effOpen);
}

CHostedEffect::~CHostedEffect() {
    Suspend();
    Dispatch(effClose);
}

VstIntPtr CHostedEffect::Dispatch(VstInt32 opcode, VstInt32 index, VstIntPtr value, void* ptr,
                                  float opt) {
    return effect_->dispatcher(effect_, opcode, index, value, ptr, opt);
}

std::string CHostedEffect::GetText(VstInt32 opcode, VstInt32 index) {
    char text[kTextSize] = "";
    Dispatch(opcode, index, 0, text);
    // strnlen stops at the end of the buffer, should the effect fill all 256 bytes without a zero;
    // an effect that writes nothing gives an empty text.
    return {text, strnlen(text, sizeof text)};
}

int CHostedEffect::FindParameter(const std::string& name) {
    for (int i = 0; i < GetParameterCount(); ++i)
        if (GetText(effGetParamName, i) == name) return i;
    return -1;
}

std::string CHostedEffect::GetChunk() {
    void* data = nullptr;
    const VstIntPtr size = Dispatch(effGetChunk, 0, 0, &data);
    if (!data || size <= 0) return {};
    return {static_cast<const char*>(data), static_cast<size_t>(size)};
}

bool CHostedEffect::SetChunk(std::string chunk) {
    return Dispatch(effSetChunk, 0, static_cast<VstIntPtr>(chunk.size()), chunk.data()) != 0;
}

void CHostedEffect::Resume(double sampleRate, int blockSize) {
    // The new rate and block size are passed on while the effect is off, so a Resume of a running
    // effect is a restart.
    Suspend();
    sampleRate_ = time_.sampleRate = sampleRate;
    blockSize_ = blockSize;
    Dispatch(effSetSampleRate, 0, 0, nullptr, static_cast<float>(sampleRate));
    Dispatch(effSetBlockSize, 0, blockSize);
    Dispatch(effMainsChanged, 0, 1);
    Dispatch(effStartProcess);
    resumed_ = true;
}

void CHostedEffect::Suspend() {
    // A second call does nothing, so Resume and the destructor may call it in either state.
    if (!std::exchange(resumed_, false)) return;
    Dispatch(effStopProcess);
    Dispatch(effMainsChanged, 0, 0);
}

bool CHostedEffect::SendMidi(int status, int data1, int data2) {
    VstMidiEvent event{};
    event.type = kVstMidiType;
    // Status 144 becomes a char with the same bits, 0x90. The event lives on the stack, so it
    // lasts no longer than this call.
    std::ranges::copy(std::array{status, data1, data2}, event.midiData);
    VstEvents events{1, 0, {reinterpret_cast<VstEvent*>(&event)}};
    return Dispatch(effProcessEvents, 0, 0, &events) != 0;
}

std::vector<CHostCall> CHostedEffect::TakeCalls() {
    const std::lock_guard lock(mutex_);
    // A copy and not a move: clear keeps the reserved memory, which a move would give away.
    std::vector<CHostCall> calls = calls_;
    calls_.clear();
    return calls;
}

std::vector<VstMidiEvent> CHostedEffect::TakeMidiEvents() {
    const std::lock_guard lock(mutex_);
    std::vector<VstMidiEvent> events = midiEvents_;
    midiEvents_.clear();
    return events;
}

void CHostedEffect::Remember(const CHostCall& call, const VstEvents* events) {
    const std::lock_guard lock(mutex_);
    if (calls_.size() < kRememberedRequests) calls_.push_back(call);
    for (VstInt32 i = 0; events && i < events->numEvents; ++i) {
        if (events->events[i]->type != kVstMidiType) continue;
        if (midiEvents_.size() == kRememberedRequests) return;
        midiEvents_.push_back(*reinterpret_cast<const VstMidiEvent*>(events->events[i]));
    }
}

VstIntPtr CHostedEffect::Answer(const CHostCall& call, void* ptr) {
    switch (call.opcode) {
    case audioMasterVersion:
        return options_.version;
    case audioMasterGetTime:
        return reinterpret_cast<VstIntPtr>(&time_);
    case audioMasterProcessEvents:
    case audioMasterIOChanged:
    case audioMasterSizeWindow:
        return 1;
    case audioMasterGetSampleRate:
        return static_cast<VstIntPtr>(sampleRate_);
    case audioMasterGetBlockSize:
        return blockSize_;
    case audioMasterGetLanguage:
        return kVstLangEnglish;
    case audioMasterGetVendorString:
    case audioMasterGetProductString:
        if (ptr) std::strcpy(static_cast<char*>(ptr), "vsthost");
        return ptr != nullptr;
    case audioMasterGetVendorVersion:
        return 1000;
    case audioMasterCanDo:
        // Null counts as no, and the number of matches turns into 0 or 1.
        return ptr && std::ranges::count(options_.capabilities, static_cast<const char*>(ptr));
    default:
        return 0;
    }
}

CHostedEffect* CHostedEffect::FindHost(AEffect* effect) {
    // Atomic, as Create may be storing on another thread. While it is still 0 the fallback works
    // on the thread that runs the entry function, as creatingHost is thread_local.
    const VstIntPtr host = effect ? std::atomic_ref(effect->resvd1).load() : 0;
    return host ? reinterpret_cast<CHostedEffect*>(host) : creatingHost;
}

VstIntPtr CHostedEffect::Callback(AEffect* effect, VstInt32 opcode, VstInt32 index, VstIntPtr value,
                                  void* ptr, float opt) {
    CHostedEffect* host = FindHost(effect);
    if (!host) return opcode == audioMasterVersion ? kVstVersion : 0;
    const CHostCall call{opcode, index, value, opt};
    const bool sendsEvents = opcode == audioMasterProcessEvents;
    host->Remember(call, sendsEvents ? static_cast<const VstEvents*>(ptr) : nullptr);
    // Remember has let go of the mutex by now, so a reaction may call TakeCalls without a
    // deadlock.
    if (host->react_) host->react_(call);
    return host->Answer(call, ptr);
}

} // namespace VSTHost
