#pragma once

#include "aeffeditor.h"

#include <atomic>
#include <memory>
#include <thread>

namespace platform {
class EditQueue;
}
namespace platform::appkit {
class HostWindow;
}

// Copies a text for the host: at most maxLength bytes and the terminator, cut between characters.
char* vst_strncpy(char* to, const char* from, size_t maxLength);

// An effect as its host sees it through an AEffect: audio, parameters, programs, chunks and editor.
// The host owns the object and deletes it through effClose. It processes audio and events on its
// audio thread, may set parameters on any thread, and asks for most else on that of its user
// interface. Derive from AudioEffectX instead, which answers everything newer.
class AudioEffect {
public:
    AudioEffect(audioMasterCallback audioMaster, VstInt32 numPrograms, VstInt32 numParams);
    virtual ~AudioEffect();
    AudioEffect(const AudioEffect&) = delete;
    AudioEffect& operator=(const AudioEffect&) = delete;

    // Every request of the host that has no entry of its own in the AEffect. 0 when unknown.
    virtual VstIntPtr dispatcher(VstInt32 opcode, VstInt32 index, VstIntPtr value, void* ptr,
                                 float opt);

    virtual void open() {}
    virtual void close() {}
    virtual void suspend() {}
    virtual void resume() {}

    virtual void processReplacing(float** inputs, float** outputs, VstInt32 sampleFrames) = 0;
    virtual void processDoubleReplacing(double** /*inputs*/, double** /*outputs*/,
                                        VstInt32 /*sampleFrames*/) {}

    virtual void setParameter(VstInt32 /*index*/, float /*value*/) {}
    virtual float getParameter(VstInt32 /*index*/) { return 0; }
    // Sets the parameter and lets the host record it as automation.
    virtual void setParameterAutomated(VstInt32 index, float value);

    virtual VstInt32 getProgram() { return curProgram_; }
    virtual void setProgram(VstInt32 program) { curProgram_ = program; }
    virtual void setProgramName(char* /*name*/) {}
    virtual void getProgramName(char* name) { *name = '\0'; }
    virtual void getParameterLabel(VstInt32 /*index*/, char* label) { *label = '\0'; }
    virtual void getParameterDisplay(VstInt32 /*index*/, char* text) { *text = '\0'; }
    virtual void getParameterName(VstInt32 /*index*/, char* text) { *text = '\0'; }

    // The data stays the effect's. Returns its size.
    virtual VstInt32 getChunk(void** /*data*/, bool /*isPreset*/) { return 0; }
    virtual VstInt32 setChunk(void* /*data*/, VstInt32 /*byteSize*/, bool /*isPreset*/) {
        return 0;
    }

    virtual void setSampleRate(float sampleRate) { sampleRate_ = sampleRate; }
    virtual void setBlockSize(VstInt32 blockSize) { blockSize_ = blockSize; }
    float getSampleRate() const { return sampleRate_; }
    VstInt32 getBlockSize() const { return blockSize_; }

    AEffect* getAeffect() { return &effect_; }
    void setUniqueID(VstInt32 id) { effect_.uniqueID = id; }
    void setNumInputs(VstInt32 count) { effect_.numInputs = count; }
    void setNumOutputs(VstInt32 count) { effect_.numOutputs = count; }
    void setInitialDelay(VstInt32 samples) { effect_.initialDelay = samples; }
    void canProcessReplacing(bool state = true) { SetFlag(effFlagsCanReplacing, state); }
    void programsAreChunks(bool state = true) { SetFlag(effFlagsProgramChunks, state); }

    // Owns the editor and deletes the one before; null leaves the effect without.
    void setEditor(AEffEditor* editor);
    AEffEditor* getEditor() const { return editor_.get(); }

protected:
    void SetFlag(VstInt32 flag, bool state);
    VstIntPtr CallHost(VstInt32 opcode, VstInt32 index = 0, VstIntPtr value = 0,
                       void* ptr = nullptr, float opt = 0);

private:
    bool TakesEditsWithBlocks();
    void TellEdits();
    bool GetEditorRect(ERect** rect);
    bool OpenEditor(unsigned long window);
    bool MayNeedClosing() const;
    void CloseEditor();
    void CloseEditorForGood();
    void IdleEditor();
    bool MayHaveViews() const { return editorThread_ != std::thread::id(); }
    VstInt32 LoadChunk(void* data, VstInt32 byteSize, bool isPreset);

    AEffect effect_{};
    audioMasterCallback audioMaster_;
    std::unique_ptr<platform::EditQueue> edits_; // of a host that takes them with its blocks only
    // The host gives the number of its window, the editor gets a view in it. The editor goes first.
    std::unique_ptr<platform::appkit::HostWindow> hostWindow_;
    std::unique_ptr<AEffEditor> editor_;
    std::atomic<std::thread::id> editorThread_; // that of no thread while the editor is closed
    std::atomic<bool> isAwaitingEditors_ = false;
    float sampleRate_ = 44100;
    VstInt32 blockSize_ = 1024;
    VstInt32 curProgram_ = 0;
};
