#include "audioeffectx.h"
#include "platform/appkit/views/NSView.h"
#include "platform/vst/EditorsLock.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <cstring>
#include <string>
#include <thread>
#include <vector>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Call {
    VstInt32 opcode;
    VstInt32 index = 0;
    VstIntPtr value = 0;
    float opt = 0;
    bool operator==(const Call&) const = default;
};

std::vector<Call> hostCalls;
const char* hostName = "";
int effectsAlive = 0;

VstIntPtr Host(AEffect*, VstInt32 opcode, VstInt32 index, VstIntPtr value, void* ptr, float opt) {
    hostCalls.push_back({opcode, index, value, opt});
    static VstTimeInfo time{};
    time.tempo = 120;
    if (opcode == audioMasterGetTime) return reinterpret_cast<VstIntPtr>(&time);
    if (opcode == audioMasterGetProductString)
        return std::strcpy(static_cast<char*>(ptr), hostName) != nullptr;
    if (opcode == audioMasterCanDo) return std::strcmp(static_cast<char*>(ptr), "sizeWindow") == 0;
    return 0;
}

class CGain : public AudioEffectX {
public:
    CGain() : AudioEffectX(Host, 2, 1) {
        ++effectsAlive;
        canProcessReplacing();
        programsAreChunks();
    }
    ~CGain() override { --effectsAlive; }

    void close() override { hostCalls.push_back({-1}); }
    void suspend() override { hostCalls.push_back({-2}); }
    void processReplacing(float** inputs, float** outputs, VstInt32 frames) override {
        std::transform(inputs[0], inputs[0] + frames, outputs[0],
                       [&](float x) { return x * gain_; });
    }
    void setParameter(VstInt32, float value) override { gain_ = value; }
    float getParameter(VstInt32) override { return gain_; }
    void getParameterName(VstInt32, char* text) override { std::strcpy(text, name_.c_str()); }
    bool getEffectName(char* text) override { return std::strcpy(text, name_.c_str()); }
    VstInt32 getChunk(void** data, bool isPreset) override {
        *data = &gain_;
        return isPreset ? 0 : sizeof gain_;
    }
    VstInt32 setChunk(void* data, VstInt32 size, bool) override {
        if (size != sizeof gain_) return 0;
        std::memcpy(&gain_, data, sizeof gain_);
        return 1;
    }
    VstInt32 canDo(char* text) override { return std::strcmp(text, "receiveVstMidiEvent") == 0; }
    VstInt32 processEvents(VstEvents* events) override { return events->numEvents; }

    std::string name_ = "Gain";

private:
    float gain_ = 1;
};

class CSquareEditor : public AEffEditor {
public:
    using AEffEditor::AEffEditor;
    bool getRect(ERect** rect) override {
        *rect = &rect_;
        return true;
    }
    bool open(void* parent) override {
        AEffEditor::open(parent);
        return platform::Cast<NSView>(static_cast<id>(parent)) != nullptr;
    }

private:
    ERect rect_{0, 0, 300, 400};
};

class AudioEffectTest : public testing::Test {
protected:
    AudioEffectTest() { hostCalls.clear(); }
    ~AudioEffectTest() override {
        if (effect_) Ask(effClose);
        EXPECT_EQ(effectsAlive, 0);
    }

    VstIntPtr Ask(VstInt32 opcode, VstInt32 index = 0, VstIntPtr value = 0, void* ptr = nullptr,
                  float opt = 0) {
        return effect_->dispatcher(effect_, opcode, index, value, ptr, opt);
    }

    CGain* gain_ = new CGain;
    AEffect* effect_ = gain_->getAeffect();
};

TEST_F(AudioEffectTest, ShowsItselfToTheHost) {
    EXPECT_EQ(effect_->magic, 0x56737450);
    EXPECT_EQ(effect_->numPrograms, 2);
    EXPECT_EQ(effect_->numParams, 1);
    EXPECT_EQ(effect_->flags, 0x30);
    EXPECT_EQ(Ask(effGetVstVersion), 2400);
    EXPECT_EQ(gain_->getSampleRate(), 44100);
    EXPECT_EQ(gain_->getBlockSize(), 1024);
}

// Which crashes when the thread of an editor automates a parameter in Touch or Latch.
TEST_F(AudioEffectTest, TellsArdourOfEditsWithItsBlocks) {
    hostName = "Ardour";
    Ask(effOpen);
    hostName = "";
    const auto inEditor = [](auto work) {
        std::thread([&] {
            const platform::EditorsLock lock;
            work();
        }).join();
    };
    const auto edit = [&] {
        hostCalls.clear();
        inEditor([&] {
            gain_->beginEdit(0);
            gain_->setParameterAutomated(0, 0.5f);
            gain_->endEdit(0);
        });
        EXPECT_THAT(hostCalls, ElementsAre(Call{audioMasterUpdateDisplay})); // to be saved
    };
    const auto process = [&] {
        hostCalls.clear();
        std::thread([&] {
            effect_->setParameter(effect_, 0, 1); // by automation
            float sample = 0;
            float* stream = &sample;
            effect_->processReplacing(effect_, &stream, &stream, 1);
        }).join();
    };
    const auto hasHeardOf = [](float value) {
        return ElementsAre(Call{audioMasterBeginEdit}, Call{audioMasterAutomate, 0, 0, value},
                           Call{audioMasterEndEdit});
    };

    edit();
    process();
    EXPECT_THAT(hostCalls, hasHeardOf(0.5f));
    EXPECT_EQ(gain_->getParameter(0), 0.5f);

    edit();
    effect_->setParameter(effect_, 0, 0.25f); // by the user, while the host does not process
    process();
    EXPECT_THAT(hostCalls, hasHeardOf(0.25f));

    inEditor([&] { gain_->beginEdit(0); });
    process();
    inEditor([&] { gain_->setParameterAutomated(0, 0.5f); });
    process();
    EXPECT_EQ(gain_->getParameter(0), 1); // the host knows of the gesture, and lets automation win
}

TEST_F(AudioEffectTest, CarriesAudioAndParameters) {
    effect_->setParameter(effect_, 0, 0.5f);
    EXPECT_EQ(effect_->getParameter(effect_, 0), 0.5f);

    float in[] = {1, -2, 4};
    float out[] = {9, 9, 9};
    float* inputs[] = {in};
    float* outputs[] = {out};
    effect_->processReplacing(effect_, inputs, outputs, 2);
    EXPECT_THAT(out, ElementsAre(0.5f, -1, 9));
    EXPECT_THAT(hostCalls, IsEmpty());
}

TEST_F(AudioEffectTest, AutomationReachesTheHostAfterTheParameterIsSet) {
    gain_->setParameterAutomated(0, 0.25f);
    EXPECT_EQ(effect_->getParameter(effect_, 0), 0.25f);
    gain_->beginEdit(0);
    gain_->endEdit(0);
    EXPECT_THAT(hostCalls, ElementsAre(Call{0, 0, 0, 0.25f}, Call{43}, Call{44}));
}

TEST_F(AudioEffectTest, MainsSwitchResumesAndSuspends) {
    Ask(effSetSampleRate, 0, 0, nullptr, 96000);
    Ask(effSetBlockSize, 0, 64);
    EXPECT_EQ(gain_->getSampleRate(), 96000);
    EXPECT_EQ(gain_->getBlockSize(), 64);

    Ask(effMainsChanged, 0, 1);
    EXPECT_THAT(hostCalls, ElementsAre(Call{audioMasterWantMidi, 0, 1}));
    Ask(effMainsChanged, 0, 0);
    EXPECT_EQ(hostCalls.back(), Call{-2});
}

TEST_F(AudioEffectTest, CloseIsTheLastThingTheEffectSees) {
    Ask(effClose);
    effect_ = nullptr;
    EXPECT_THAT(hostCalls, ElementsAre(Call{-1}));
    EXPECT_EQ(effectsAlive, 0);
}

TEST_F(AudioEffectTest, TextsNeverExceedTheHostsBuffers) {
    gain_->name_ = std::string(22, 'x') + "\u00e9 and more than any host has room for";
    char buffer[40];
    std::fill(std::begin(buffer), std::end(buffer), '#');
    Ask(effGetParamName, 0, 0, buffer);
    EXPECT_EQ(std::string(buffer), std::string(22, 'x')); // not half a character
    EXPECT_EQ(buffer[24], '#');

    EXPECT_EQ(Ask(effGetEffectName, 0, 0, buffer), 1);
    EXPECT_EQ(std::strlen(buffer), 31u);
    EXPECT_EQ(buffer[32], '#');
    EXPECT_EQ(Ask(effGetVendorString, 0, 0, buffer), 0);
    EXPECT_STREQ(buffer, "");
}

TEST_F(AudioEffectTest, ChunksGoRound) {
    float* data = nullptr;
    effect_->setParameter(effect_, 0, 0.75f);
    ASSERT_EQ(Ask(effGetChunk, 0, 0, &data), 4);
    EXPECT_EQ(*data, 0.75f);

    float other = 0.125f;
    EXPECT_EQ(Ask(effSetChunk, 0, 4, &other), 1);
    EXPECT_EQ(effect_->getParameter(effect_, 0), 0.125f);
    EXPECT_EQ(Ask(effSetChunk, 0, (VstIntPtr{1} << 32) + 4, &other), 0);
}

TEST_F(AudioEffectTest, ProgramsOutsideTheBankAreIgnored) {
    Ask(effSetProgram, 0, 1);
    Ask(effSetProgram, 0, 2);
    Ask(effSetProgram, 0, -1);
    EXPECT_EQ(Ask(effGetProgram), 1);
}

TEST_F(AudioEffectTest, EditorOpensInTheHostsView) {
    ERect* rect = nullptr;
    EXPECT_EQ(Ask(effEditGetRect, 0, 0, &rect), 0);
    EXPECT_EQ(Ask(effEditOpen, 0, 0, this), 0);

    gain_->setEditor(new CSquareEditor(gain_));
    EXPECT_TRUE(effect_->flags & effFlagsHasEditor);
    ASSERT_EQ(Ask(effEditGetRect, 0, 0, &rect), 1);
    EXPECT_EQ(rect->right, 400);
    EXPECT_EQ(Ask(effEditOpen, 0, 0, this), 1);
    EXPECT_TRUE(gain_->getEditor()->isOpen());
    Ask(effEditClose);
    EXPECT_FALSE(gain_->getEditor()->isOpen());

    gain_->setEditor(nullptr);
    EXPECT_FALSE(effect_->flags & effFlagsHasEditor);
}

TEST_F(AudioEffectTest, AsksTheHost) {
    EXPECT_EQ(gain_->getTimeInfo(kVstTempoValid)->tempo, 120);
    EXPECT_EQ(gain_->canHostDo("sizeWindow"), 1);
    EXPECT_EQ(gain_->canHostDo("dance"), 0);
    gain_->sizeWindow(640, 480);
    EXPECT_EQ(hostCalls.back(), (Call{audioMasterSizeWindow, 640, 480}));
}

TEST_F(AudioEffectTest, UnknownAndIncompleteRequestsAnswerZero) {
    for (const VstInt32 opcode : {-1, 9, 40, 80, 0x7fffffff})
        EXPECT_EQ(Ask(opcode), 0) << opcode;
    for (const VstInt32 opcode : {effGetParamName, effSetProgramName, effGetChunk, effProcessEvents,
                                  effGetInputProperties, effSetSpeakerArrangement})
        EXPECT_EQ(Ask(opcode), 0) << opcode;
}

} // namespace
