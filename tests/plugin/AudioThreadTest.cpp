#include "tests/MemoryCalls.h"
#include "tests/plugin/TestProduct.h"

#include <atomic>
#include <cstring>
#include <thread>

namespace Vantor::Audio::Plugin {
namespace {

// What the host's audio thread meets: every kind of input and output, MIDI both ways and
// automation.
constexpr CTestFilterShape kShape{
    .params = 4, .inputObjects = 1, .outputParams = 2, .outputObjects = 1};
constexpr int kFrames = 64;

/// The host's side of a block, without any memory calls of its own.
class CBlock {
public:
    CBlock() {
        controller_.type = kVstMidiType;
        controller_.midiData[0] = static_cast<char>(0xB0);
    }

    void Run(CInstance& plugin) {
        controller_.midiData[2] = static_cast<char>(++count_ & 0x7F);
        VstEvents events{1, 0, {reinterpret_cast<VstEvent*>(&controller_), nullptr}};
        plugin.host.Dispatch(effProcessEvents, 0, 0, &events);
        plugin.host.Process(buffers_, buffers_ + 2, kFrames);
    }

private:
    VstMidiEvent controller_{};
    float samples_[4][kFrames]{{1}};
    float* buffers_[4] = {samples_[0], samples_[1], samples_[2], samples_[3]};
    int count_ = 0;
};

void EnableMIDI(CInstance& plugin) {
    plugin.gui.connections.useDefaultMIDIInputSettings->SetValue(false);
    plugin.gui.connections.useDefaultMIDIOutputSettings->SetValue(false);
    CMIDIController& controller = plugin.core.GetMIDIController();
    controller.GetInputSettings().GetItem(2).SetNumber(0);
    controller.GetInputSettings().GetItem(2).SetMIDIEnabled(true);
    controller.GetOutputSettings().GetItem(0).SetMIDIEnabled(true);
    controller.GetOutputSettings().GetItem(1).SetAutomationEnabled(true);
}

void ChangeInputs(CInstance& plugin, int value) {
    plugin.params.GetItem(1).SetValue(value % 10);
    CInputObjects& objects = plugin.core.GetInputs().GetObjects();
    objects.GetStrings().GetItem(0).SetValue(std::to_string(value).c_str());
    objects.GetCurves().GetItem(0).SetValue(Math::CConstantFunction(value));
    objects.GetCustomProperties().GetItem(0).SetValue(CTestPropertyValue(value));
}

class AudioThreadTest : public CPluginTest {};

TEST_F(AudioThreadTest, NeitherAllocatesNorFrees) {
    CInstance plugin(kShape);
    EnableMIDI(plugin);
    plugin.host.Resume(48000, kFrames);
    CBlock block;
    for (int i = 0; i < 100; ++i) {
        ChangeInputs(plugin, i);
        plugin.host.SetParameter(0, i / 10 % 2); // fades between bypassed and not
        plugin.filter.outputParams.SetValue(0, i % 10);
        plugin.filter.outputParams.SetValue(1, i % 10);
        plugin.filter.SetOutputString(0, std::to_string(i).c_str());
        const int calls = GetMemoryCalls();
        block.Run(plugin);
        ASSERT_EQ(GetMemoryCalls(), calls) << "in block " << i;
    }
}

// Whatever the loading waits for, it may be the host's next block.
TEST_F(AudioThreadTest, NeverWaitsForAStateThatLoads) {
    CInstance plugin(kShape);
    plugin.host.Resume(48000, kFrames);
    int blocks = 0;
    plugin.gui.onLoad = [&] {
        std::thread([&] {
            CBlock().Run(plugin);
            ++blocks;
        }).join();
    };
    EXPECT_TRUE(plugin.host.SetChunk(plugin.host.GetChunk()));
    EXPECT_EQ(blocks, 1);
}

class AudioThreadThreads : public CPluginTest {};

// Everything that a host, an editor and the plug-in's own worker do while sound is processed.
TEST_F(AudioThreadThreads, GoesOnWhileOthersWork) {
    Write(home / "Documents/Maker/Tests/Plain/Presets/A.preset",
          "<Preset version='4'><inputParams p1='2'/></Preset>");
    CInstance plugin(kShape);
    EnableMIDI(plugin);
    plugin.host.Resume(48000, kFrames);

    std::atomic<bool> isDone = false;
    std::thread audio([&] {
        CBlock block;
        while (!isDone)
            block.Run(plugin);
    });
    std::thread editor([&] {
        const CGUIConnections& connections = plugin.gui.connections;
        for (int i = 0; !isDone; ++i) {
            auto& knob = plugin.params.GetItem(3);
            knob.BeginCapture();
            knob.SetValue(i % 10);
            knob.EndCapture();
            ChangeInputs(plugin, i);
            connections.outputParams->GetItem(0).GetValue();
            GetText(connections.outputStrings->GetItem(0));
            connections.midiController->GetLastMessage().GetValue();
            connections.presetsManager->LoadNextPreset();
            connections.historyManager->SaveState();
            if (i % 3 == 0) connections.historyManager->Undo();
        }
    });
    for (int i = 0; i < 100; ++i) {
        plugin.host.SetParameter(4, static_cast<float>(i % 10) / 10);
        plugin.host.GetParameter(5);
        EXPECT_TRUE(plugin.host.SetChunk(plugin.host.GetChunk()));
        plugin.core.OnTimer();
        if (i % 25 == 0) plugin.host.Resume(i % 2 == 0 ? 48000 : 44100, kFrames);
    }
    isDone = true;
    audio.join();
    editor.join();
}

// A filter's own state, which the flangers lack, may say how far the sound lags behind.
TEST_F(AudioThreadThreads, TakesANewLatencyFromAStateThatLoads) {
    struct CFilter : CTestFilter, Serialization::ISerializable {
        Serialization::ISerializable* GetInternalState() override { return this; }
        bool Serialize(Serialization::IWriteDataStream&) const override { return true; }
        bool DeSerialize(const Serialization::IReadDataStream& stream) override {
            return stream.ReadInt("latency", latency_);
        }
    };
    CInstance plugin(std::make_unique<CFilter>());
    plugin.host.Resume(48000, kFrames);
    std::atomic<bool> isDone = false;
    std::thread audio([&] {
        CBlock block;
        while (!isDone)
            block.Run(plugin);
        block.Run(plugin);
    });
    for (int i = 0; i <= 100; ++i) {
        const std::string latency = std::to_string(i);
        plugin.host.SetChunk("<Preset version='4'><internalDSPState latency='" + latency +
                             "'/></Preset>");
    }
    isDone = true;
    audio.join();
    EXPECT_EQ(plugin.host.GetEffect().initialDelay, 100);
}

} // namespace
} // namespace Vantor::Audio::Plugin
