/*
 * A small VST 2 effect with predictable output: each input sample returns three frames later,
 * multiplied by the gain. The gain is the only parameter and also the whole saved state. The
 * reported initial delay and the length of the buffers both come from kDelay, so they stay in
 * step.
 */
#include "audioeffectx.h"

#include <cstdio>
#include <cstring>

namespace {

constexpr VstInt32 kDelay = 3;

// Two channels, one parameter, three samples late.
class CDelayedGain : public AudioEffectX {
public:
    explicit CDelayedGain(audioMasterCallback host) : AudioEffectX(host, 1, 1) {
        setNumInputs(2);
        setNumOutputs(2);
        setInitialDelay(kDelay);
        canProcessReplacing();
        programsAreChunks();
    }

    void resume() override {
        // Drops samples left from before a pause, so they do not sound when processing resumes.
        std::memset(late_, 0, sizeof late_);
        AudioEffectX::resume();
    }
    void processReplacing(float** inputs, float** outputs, VstInt32 frames) override {
        for (int channel = 0; channel < 2; ++channel)
            for (VstInt32 i = 0; i < frames; ++i) {
                // The oldest sample sits at index 0. It is output, the other two move down, and
                // the new input takes the last place. The regions overlap, hence memmove.
                float* late = late_[channel];
                outputs[channel][i] = late[0] * gain_;
                std::memmove(late, late + 1, sizeof(float) * (kDelay - 1));
                late[kDelay - 1] = inputs[channel][i];
            }
    }
    VstInt32 getTailSize() override { return 2; }

    void setParameter(VstInt32, float value) override { gain_ = value; }
    float getParameter(VstInt32) override { return gain_; }
    void getParameterName(VstInt32, char* text) override { std::strcpy(text, "Output Gain"); }
    void getParameterLabel(VstInt32, char* text) override { std::strcpy(text, "%"); }
    void getParameterDisplay(VstInt32, char* text) override {
        std::sprintf(text, "%d", static_cast<int>(gain_ * 100));
    }

    VstInt32 getChunk(void** data, bool) override {
        *data = &gain_;
        return sizeof gain_;
    }
    VstInt32 setChunk(void* data, VstInt32 size, bool) override {
        // Any other size is refused and leaves the gain unchanged.
        if (size != sizeof gain_) return 0;
        std::memcpy(&gain_, data, sizeof gain_);
        return 1;
    }

private:
    float gain_ = 0.5f;
    float late_[2][kDelay]{};
};

} // namespace

extern "C" __attribute__((visibility("default"))) AEffect* VSTPluginMain(audioMasterCallback host) {
    return host(nullptr, audioMasterVersion, 0, 0, nullptr, 0)
               ? (new CDelayedGain(host))->getAeffect()
               : nullptr;
}
