#pragma once

#include "aeffectx.h"

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace VSTHost {

// A request that an effect made of its host.
struct CHostCall {
    VstInt32 opcode;
    VstInt32 index;
    VstIntPtr value;
    float opt;
    bool operator==(const CHostCall&) const = default;
};

// What the host claims to be.
struct CHostOptions {
    VstInt32 version = kVstVersion;
    std::vector<std::string> capabilities = {"sendVstEvents", "sendVstMidiEvent", "sendVstTimeInfo",
                                             "sizeWindow"};
};

// Owns one VST 2.4 effect, answers its requests and remembers them. Used from one thread but for
// Process, which may run on an audio thread of its own, and the effect's requests, which may come
// from any. Remembering never allocates: beyond its capacity requests are forgotten until taken.
class CHostedEffect {
public:
    using EntryFunction = AEffect* (*)(audioMasterCallback);

    // Both throw std::runtime_error with a reason for the user when there is no effect to be had.
    explicit CHostedEffect(const std::string& modulePath, CHostOptions options = {});
    explicit CHostedEffect(EntryFunction entry, CHostOptions options = {});
    ~CHostedEffect();
    CHostedEffect(const CHostedEffect&) = delete;
    CHostedEffect& operator=(const CHostedEffect&) = delete;

    AEffect& GetEffect() { return *effect_; }
    VstIntPtr Dispatch(VstInt32 opcode, VstInt32 index = 0, VstIntPtr value = 0,
                       void* ptr = nullptr, float opt = 0);
    // Asks for any of the effect's texts: its names, a program's or a parameter's.
    std::string GetText(VstInt32 opcode, VstInt32 index = 0);

    int GetParameterCount() const { return effect_->numParams; }
    // -1 when no parameter has that name.
    int FindParameter(const std::string& name);
    float GetParameter(int index) { return effect_->getParameter(effect_, index); }
    void SetParameter(int index, float value) { effect_->setParameter(effect_, index, value); }

    bool HasChunks() const { return effect_->flags & effFlagsProgramChunks; }
    std::string GetChunk();
    bool SetChunk(std::string chunk);

    void Resume(double sampleRate, int blockSize);
    void Suspend();
    void Process(float** inputs, float** outputs, int frames) {
        effect_->processReplacing(effect_, inputs, outputs, frames);
    }
    // A short message for the next block. False when the effect takes none.
    bool SendMidi(int status, int data1, int data2);
    // The time that the effect reads during the next block.
    VstTimeInfo& GetTime() { return time_; }

    // Hand out what the effect asked for and sent since the last time.
    std::vector<CHostCall> TakeCalls();
    std::vector<VstMidiEvent> TakeMidiEvents();
    // Is called inside every request, on its thread. To be set while the effect makes none.
    void SetReaction(std::function<void(const CHostCall&)> react) { react_ = std::move(react); }

private:
    struct CloseModule {
        void operator()(void* module) const;
    };

    void Create(EntryFunction entry);
    void Remember(const CHostCall& call, const VstEvents* events);
    VstIntPtr Answer(const CHostCall& call, void* ptr);
    static CHostedEffect* FindHost(AEffect* effect);
    static VstIntPtr Callback(AEffect* effect, VstInt32 opcode, VstInt32 index, VstIntPtr value,
                              void* ptr, float opt);

    const CHostOptions options_;
    std::unique_ptr<void, CloseModule> module_;
    AEffect* effect_ = nullptr;
    bool resumed_ = false;
    double sampleRate_ = 44100;
    int blockSize_ = 1024;
    VstTimeInfo time_{};
    std::function<void(const CHostCall&)> react_;

    std::mutex mutex_; // guards what follows
    std::vector<CHostCall> calls_;
    std::vector<VstMidiEvent> midiEvents_;
};

} // namespace VSTHost
