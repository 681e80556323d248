/*
 * Checks how values that the filter puts out reach the GUI, the host's automation and outgoing
 * MIDI. A test writes a value into the filter and then lets time pass in one of two ways: Process
 * counts samples towards the next publication, while Tick drives the worker that takes over once
 * blocks stop coming. The GUI side shows the value only after one of the two has published, so
 * tests read it around the decisive step.
 */
#include "plugin/io/CFilterOutputs.h"

#include "foundation/Core/CAutoLock.h"
#include "plugin/settings/CAudioPluginDefaultSettings.h"
#include "tests/plugin/TestProduct.h"

#include <gmock/gmock.h>

#include <thread>

namespace Vantor::Audio::Plugin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using VSTHost::CHostCall;

// At 48000 Hz a publication is due after 960 samples.
constexpr int kPeriod = 960;
// Ticks the worker waits after a block. The tick that first notices the block is among them, so
// publication comes with tick 31.
constexpr int kTicksOfSilence = 30;

class CFilterOutputsTest : public CPluginTest {
protected:
    CFilterOutputsTest() { plugin_.host.Resume(48000, kPeriod); }

    double GetOutput() { return plugin_.gui.connections.outputParams->GetItem(0).GetValue(); }
    void SetOutput(double value) { plugin_.filter.outputParams.SetValue(0, value); }
    IMIDICCSetting& GetSetting() {
        return plugin_.core.GetMIDIController().GetOutputSettings().GetItem(0);
    }

    CInstance plugin_{{.outputParams = 1, .outputObjects = 1}};
};

TEST_F(CFilterOutputsTest, AreShownOncePerPeriod) {
    SetOutput(2);
    plugin_.Process(1, kPeriod - 1);
    EXPECT_EQ(GetOutput(), 0);
    plugin_.Process(1, 1);
    EXPECT_EQ(GetOutput(), 2);
    // The host counts the bypass as 0 and the input as 1, so the output is 2. It sees values
    // scaled to 0..1, here 2 / 10.
    EXPECT_FLOAT_EQ(plugin_.host.GetParameter(2), 0.2f);

    // A period is now 48000 / 100 = 480 samples, which is half of kPeriod.
    plugin_.core.GetOutputs().SetRefreshRate(100);
    SetOutput(3);
    plugin_.Process(1, kPeriod / 2);
    EXPECT_EQ(GetOutput(), 3);
}

TEST_F(CFilterOutputsTest, AreRecordedFromTheFirstToTheSuspension) {
    plugin_.TakeEdits();
    GetSetting().SetAutomationEnabled(true);
    for (double value : {5, 10}) {
        SetOutput(value);
        plugin_.Process(1, kPeriod);
    }
    // The gesture opens with the first recorded value and stays open across periods. Suspending
    // has to close it, or the host would be left with a begin that has no end.
    plugin_.host.Suspend();
    EXPECT_THAT(plugin_.TakeEdits(), ElementsAre(CHostCall{audioMasterBeginEdit, 2, 0, 0},
                                                 CHostCall{audioMasterAutomate, 2, 0, 0.5f},
                                                 CHostCall{audioMasterAutomate, 2, 0, 1},
                                                 CHostCall{audioMasterEndEdit, 2, 0, 0}));
}

TEST_F(CFilterOutputsTest, AreSentAsControllersWhenTheyChange) {
    plugin_.gui.connections.useDefaultMIDIOutputSettings->SetValue(false);
    GetSetting().SetMIDIEnabled(true);
    GetSetting().SetChannel(3);
    GetSetting().SetNumber(20);
    const auto send = [&](double value) {
        SetOutput(value);
        plugin_.Process(1, kPeriod);
        std::vector<int> values;
        for (const VstMidiEvent& event : plugin_.host.TakeMidiEvents()) {
            EXPECT_EQ(event.byteSize, 32);
            // 0xB0 is a control change and the low four bits count channels from zero, so channel
            // 3 gives 0xB2.
            EXPECT_EQ(static_cast<unsigned char>(event.midiData[0]), 0xB2);
            EXPECT_EQ(event.midiData[1], 20);
            values.push_back(event.midiData[2]);
        }
        return values;
    };
    EXPECT_THAT(send(10), ElementsAre(127));
    // 11 is limited to the maximum of 10 and gives 127 again, so nothing is sent. 9.95 gives
    // 126.4, sent as 126, and 5 gives 63.5, sent as 64.
    EXPECT_THAT(send(11), IsEmpty());
    EXPECT_THAT(send(9.95), ElementsAre(126));
    EXPECT_THAT(send(5), ElementsAre(64));
    EXPECT_THAT(send(std::nan("")), ElementsAre(0));
    plugin_.host.SetChunk("<Preset MIDIOutputDefault='0'/>");
    EXPECT_THAT(send(0), ElementsAre(0)) << "the receiver may be another one";
}

TEST_F(CFilterOutputsTest, TheWorkerShowsThemOnceTheHostHasStopped) {
    SetOutput(2);
    plugin_.Process(1, 1);
    plugin_.Tick(kTicksOfSilence);
    EXPECT_EQ(GetOutput(), 0) << "the first tick only sees that there was a block";
    plugin_.Tick();
    EXPECT_EQ(GetOutput(), 2);
    SetOutput(3);
    plugin_.Tick();
    EXPECT_EQ(GetOutput(), 3);

    // What the user changes now reaches the filter, and the host may come back at any time.
    plugin_.params.GetItem(1).SetValue(7);
    plugin_.Tick();
    EXPECT_EQ(plugin_.filter.received.GetParamsValues().GetValue(0), 7);
    // One new block starts the count of silent ticks afresh, so the next tick must not publish the
    // 4.
    SetOutput(4);
    plugin_.Process(1, 1);
    plugin_.Tick();
    EXPECT_EQ(GetOutput(), 3);
}

TEST_F(CFilterOutputsTest, TheWorkerNeitherWaitsForABlockNorForAState) {
    plugin_.Process(1, 1);
    plugin_.Tick(kTicksOfSilence + 1);
    SetOutput(2);
    plugin_.core.BeginProcessing();
    // This thread is still inside BeginProcessing, so a worker that waited for the block to end
    // would never let join return.
    std::thread([&] { plugin_.Tick(); }).join();
    EXPECT_EQ(GetOutput(), 0);
    plugin_.core.EndProcessing();
    plugin_.Tick(kTicksOfSilence);
    // Together with the ticks before, these five exceed the silence needed, so only the load in
    // progress holds the publication back.
    plugin_.gui.onLoad = [&] { plugin_.Tick(5); };
    plugin_.host.SetChunk("<Preset/>");
    EXPECT_EQ(GetOutput(), 0);
    plugin_.Tick();
    EXPECT_EQ(GetOutput(), 2);
}

// A listener that asks for the value, and waits for another thread that does, needs the lock free.
TEST_F(CFilterOutputsTest, ObjectsAreAnnouncedWhenTheyCanBeRead) {
    struct CListener : Core::ICommand {
        void Execute() override {
            std::thread([this] { seen = GetText(*text); }).join();
        }
        const DataModel::Objects::IConstCaptureStringFactory* text = nullptr;
        std::string seen;
    } listener;
    listener.text = &plugin_.gui.connections.outputStrings->GetItem(0);
    listener.text->GetValueChangedEvent().ConnectRef(&listener);
    plugin_.filter.SetOutputString(0, "new");
    plugin_.Process(1, kPeriod);
    EXPECT_EQ(listener.seen, "new");
    // The listener is a local object and the event outlives it, so it has to be disconnected
    // before the test ends.
    listener.text->GetValueChangedEvent().DisconnectAll(&listener);
}

TEST_F(CFilterOutputsTest, FollowTheUsersRefreshRate) {
    IAudioPluginDefaultSettings& settings = *plugin_.gui.connections.defaultSettings;
    // 48000 / 25 = 1920 samples, so it takes two blocks of kPeriod.
    settings.SetOutputRefreshRate(25);
    SetOutput(2);
    plugin_.Process(1, kPeriod);
    EXPECT_EQ(GetOutput(), 0);
    plugin_.Process(1, kPeriod);
    EXPECT_EQ(GetOutput(), 2);
    settings.SetOutputRefreshRate(50);
}

} // namespace
} // namespace Vantor::Audio::Plugin
