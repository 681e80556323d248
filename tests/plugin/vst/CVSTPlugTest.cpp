#include "plugin/vst/CVSTPlug.h"

#include "dsp/ITransportInfo.h"
#include "plugin/io/SetByGesture.h"
#include "tests/foundation/System/Fixtures.h"
#include "tests/plugin/TestProduct.h"

#include <gmock/gmock.h>

#include <cmath>
#include <cstring>
#include <limits>

namespace Vantor::Audio::Plugin {
namespace {

using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::Field;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using VSTHost::CHostCall;

class CVSTPlugTest : public CPluginTest {};

TEST_F(CVSTPlugTest, TellsTheHostWhatItIs) {
    CInstance plugin({.params = 2, .outputParams = 1});
    const AEffect& effect = plugin.host.GetEffect();
    EXPECT_EQ(effect.uniqueID, CCONST('t', 'e', 's', 't'));
    EXPECT_EQ(effect.numPrograms, 1);
    // One bypass, two inputs and one output make four: outputs of the filter are shown to the host
    // as parameters too, after the inputs.
    EXPECT_EQ(effect.numParams, 4);
    EXPECT_EQ(effect.numInputs, 2);
    EXPECT_EQ(effect.numOutputs, 2);
    EXPECT_EQ(effect.flags & (effFlagsCanReplacing | effFlagsProgramChunks | effFlagsIsSynth),
              effFlagsCanReplacing | effFlagsProgramChunks);

    EXPECT_EQ(plugin.host.GetText(effGetEffectName), "Test");
    EXPECT_EQ(plugin.host.GetText(effGetVendorString), "Maker");
    EXPECT_EQ(plugin.host.GetText(effGetProductString), "Test Product");
    EXPECT_EQ(plugin.host.Dispatch(effGetVendorVersion), 3120);
    EXPECT_EQ(plugin.host.Dispatch(effGetPlugCategory), kPlugCategEffect);
    EXPECT_EQ(plugin.host.GetText(effGetProgramName), "User Program");
    EXPECT_EQ(plugin.host.GetText(effGetProgramNameIndexed, 5), "User Program");
    // By the VST 2 convention 1 means that there is no tail, while 0 would mean that the plugin
    // does not say.
    EXPECT_EQ(plugin.host.Dispatch(effGetTailSize), 1);

    char ability[] = "receiveVstMidiEvent";
    EXPECT_EQ(plugin.host.Dispatch(effCanDo, 0, 0, ability), 1);
    char unknown[] = "offline";
    EXPECT_EQ(plugin.host.Dispatch(effCanDo, 0, 0, unknown), 0);
    // This call names no ability at all, so the answer has to be 0 without reading a text.
    EXPECT_EQ(plugin.host.Dispatch(effCanDo), 0);
}

TEST_F(CVSTPlugTest, NamesAndShowsItsParameters) {
    // Renames the filter's first input, which the host sees as index 1 because the bypass comes
    // before it.
    struct CFilter : CTestFilter {
        CFilter() : CTestFilter({.params = 2, .outputParams = 1}) {
            inputParams_.GetStorage()[0].SetName("Twenty-two characters \u00fcber");
        }
    };
    CInstance plugin(std::make_unique<CFilter>());

    const auto getText = [&](int opcode, int index) { return plugin.host.GetText(opcode, index); };
    EXPECT_EQ(getText(effGetParamName, 0), "Bypass");
    // The plain part of the name is 22 bytes long and the u-umlaut after it takes two more in
    // UTF-8. A cut that falls between those two must drop the whole character, or the host would
    // get invalid text.
    EXPECT_EQ(getText(effGetParamName, 1), "Twenty-two characters ") << "half a character";
    EXPECT_EQ(getText(effGetParamName, 2), "Param 1");
    EXPECT_EQ(getText(effGetParamName, 3), "OUT:Output 0");
    // -1 and 4 lie just outside the four parameters. The two extremes catch index arithmetic that
    // overflows, such as taking the bypass off before the range is checked. Writing to such an
    // index must simply have no effect.
    for (int index : {-1, 4, std::numeric_limits<int>::max(), std::numeric_limits<int>::min()}) {
        EXPECT_EQ(getText(effGetParamName, index), "Unknown");
        EXPECT_EQ(getText(effGetParamDisplay, index), "");
        EXPECT_EQ(getText(effGetParamLabel, index), "");
        EXPECT_EQ(plugin.host.GetParameter(index), 0);
        plugin.host.SetParameter(index, 1);
    }

    EXPECT_EQ(getText(effGetParamDisplay, 0), "Off");
    // The host's own bypass switch and parameter 0 are one state, so the display and the position
    // both follow this opcode.
    EXPECT_TRUE(plugin.host.Dispatch(effSetBypass, 0, 1));
    EXPECT_EQ(getText(effGetParamDisplay, 0), "On");
    EXPECT_EQ(plugin.host.GetParameter(0), 1);
    EXPECT_EQ(getText(effGetParamDisplay, 2), "1.00");
}

TEST_F(CVSTPlugTest, TheHostsPositionsFollowTheSetting) {
    CInstance plugin;
    auto& param = plugin.params.GetItem(1);
    // The position must come back bit for bit although the parameter holds a scaled value: 0.3 is
    // stored as about 3 in the range of 0 to 10, and the way back may not end at a neighbouring
    // float.
    for (float position : {0.0f, 0.1f, 0.3f, 0.77f, 1.0f}) {
        plugin.host.SetParameter(1, position);
        EXPECT_EQ(plugin.host.GetParameter(1), position);
        EXPECT_NEAR(param.GetValue(), 10 * position, 1e-6);
    }

    auto& setting = plugin.core.GetMIDIController().GetInputSettings().GetItem(1);
    // A minimum above the maximum turns the direction round. With the square curve, position 0.5
    // becomes 0.25, and 6 + (2 - 6) * 0.25 gives 5. The way back is (5 - 6) / (2 - 6) = 0.25,
    // whose root is 0.5 again.
    setting.SetMin(6);
    setting.SetMax(2);
    setting.SetCurve(DataModel::Objects::EParamValueCurve::Square);
    plugin.host.SetParameter(1, 0.5f);
    EXPECT_NEAR(param.GetValue(), 5, 1e-6);
    EXPECT_NEAR(plugin.host.GetParameter(1), 0.5, 1e-6);
    // The parameter itself keeps 100, as the loop below shows, but the position would be (100 - 6)
    // / (2 - 6) = -23.5 and is limited to 0.
    param.SetValue(100);
    EXPECT_EQ(plugin.host.GetParameter(1), 0);

    // Positions that are no finite number are ignored, so the 100 from above must still stand.
    for (float position : {std::nanf(""), std::numeric_limits<float>::infinity()}) {
        plugin.host.SetParameter(1, position);
        EXPECT_EQ(param.GetValue(), 100);
    }
}

TEST_F(CVSTPlugTest, TheHostRecordsGesturesOnly) {
    CInstance plugin;
    EXPECT_THAT(plugin.TakeEdits(), IsEmpty()) << "the host did not know the effect yet";

    auto& param = plugin.params.GetItem(1);
    // Neither a change made outside of a gesture nor the host's own automation is reported.
    // Echoing the latter would make the host record what it has just played.
    param.SetValue(2);
    plugin.host.SetParameter(1, 0.25f);
    EXPECT_THAT(plugin.TakeEdits(), IsEmpty());

    // Captures nest: the outermost pair alone becomes BeginEdit and EndEdit. Each SetValue in
    // between is reported, even when the value stays the same, as the position 5 / 10 = 0.5.
    param.BeginCapture();
    param.BeginCapture();
    param.SetValue(5);
    param.SetValue(5);
    param.EndCapture();
    param.EndCapture();
    EXPECT_THAT(plugin.TakeEdits(), ElementsAre(CHostCall{audioMasterBeginEdit, 1, 0, 0},
                                                CHostCall{audioMasterAutomate, 1, 0, 0.5f},
                                                CHostCall{audioMasterAutomate, 1, 0, 0.5f},
                                                CHostCall{audioMasterEndEdit, 1, 0, 0}));
}

TEST_F(CVSTPlugTest, AStateFromTheHostLeavesTheUsersGestureOpen) {
    CInstance plugin;
    auto& param = plugin.params.GetItem(1);
    param.BeginCapture();
    // The state is loaded while the user still holds the parameter. Draining the calls afterwards
    // removes the BeginEdit, so what follows must be the rest of that same gesture, without a
    // second BeginEdit or an early EndEdit.
    plugin.host.SetChunk(plugin.host.GetChunk());
    plugin.TakeEdits();
    param.SetValue(5);
    param.EndCapture();
    EXPECT_THAT(plugin.TakeEdits(), ElementsAre(CHostCall{audioMasterAutomate, 1, 0, 0.5f},
                                                CHostCall{audioMasterEndEdit, 1, 0, 0}));
}

TEST_F(CVSTPlugTest, BlocksTakeOverParametersAndTheBypass) {
    CInstance plugin;
    plugin.host.Resume(48000, 64);
    EXPECT_THAT(plugin.Process(0.5f), Each(0.5f));
    // The parameter works as a gain here: 0.5 times the initial 1 stays 0.5, and 0.5 times 3 gives
    // 1.5.
    plugin.params.GetItem(1).SetValue(3);
    EXPECT_THAT(plugin.Process(0.5f), Each(1.5f));

    plugin.host.Dispatch(effSetBypass, 0, 1);
    // One second of sound at 48000 Hz passes before the output is compared, so a gradual change to
    // the bypassed signal has time to end.
    plugin.Process(0.5f, 48000);
    EXPECT_THAT(plugin.Process(0.5f), Each(0.5f));
    // An empty block has nothing to compare; it just has to be survived.
    plugin.Process(0.5f, 0);
}

TEST_F(CVSTPlugTest, ABypassedTrackIsUntouchedFromItsFirstSample) {
    CInstance plugin;
    plugin.params.GetItem(1).SetValue(3);
    // Bypass is set before processing starts, so there is nothing to fade from. With a gain of 3,
    // any trace of the filter would show as a first sample above 0.5.
    plugin.host.Dispatch(effSetBypass, 0, 1);
    plugin.host.Resume(48000, 64);
    EXPECT_THAT(plugin.Process(0.5f, 1), Each(0.5f));
}

// A filter may say that silence is done with. One sample makes the difference.
TEST_F(CVSTPlugTest, SilenceIsWhatNobodyHears) {
    CInstance plugin;
    plugin.host.Resume(48000, 64);
    // The limit lies between 9e-11 and 2e-10. The second block below it must come out as exact
    // zeros, while a louder one has to pass unchanged at once, without a block of delay.
    plugin.Process(9e-11f);
    EXPECT_THAT(plugin.Process(9e-11f), Each(0));
    EXPECT_THAT(plugin.Process(2e-10f), Each(2e-10f));
    // Comparisons with NaN are false, so a test for loudness can easily take it for silence. It
    // must count as sound.
    EXPECT_THAT(plugin.Process(std::nanf("")), Each(testing::IsNan()));
}

TEST_F(CVSTPlugTest, AHostMayWishForChannelsThatTheFilterLacks) {
    CInstance plugin;
    plugin.host.Resume(48000, 64);
    // One arrangement serves for both directions: this opcode carries the inputs in the value
    // argument and the outputs in the pointer.
    const auto arrange = [&](VstInt32 type, VstInt32 channels) {
        VstSpeakerArrangement arrangement{};
        arrangement.type = type;
        arrangement.numChannels = channels;
        return plugin.host.Dispatch(effSetSpeakerArrangement, 0,
                                    reinterpret_cast<VstIntPtr>(&arrangement), &arrangement);
    };
    // Both pins are checked, but the flags returned are those of the output pin, which is asked
    // last.
    const auto getPin = [&] {
        VstPinProperties pin;
        for (const int opcode : {effGetInputProperties, effGetOutputProperties}) {
            std::memset(&pin, 'x', sizeof pin); // what hosts ask with may hold anything
            EXPECT_TRUE(plugin.host.Dispatch(opcode, 0, 0, &pin));
            EXPECT_STREQ(pin.label, "");
            EXPECT_STREQ(pin.shortLabel, "");
        }
        return pin;
    };
    EXPECT_EQ(getPin().flags, kVstPinIsActive | kVstPinIsStereo);

    // Mono is refused, yet the wish is remembered: the pins are no longer stereo and the editor is
    // told of one connected input.
    EXPECT_FALSE(arrange(kSpeakerArrMono, 1));
    EXPECT_EQ(getPin().flags, kVstPinIsActive);
    EXPECT_EQ(plugin.gui.connections.connectedInputsCount->GetValue(), 1);
    EXPECT_THAT(plugin.Process(), ElementsAre(1, 1)) << "the host still has two buffers";

    EXPECT_TRUE(arrange(kSpeakerArrStereo, 2));
    // Once an arrangement is accepted, the pin names it through kVstPinUseSpeaker instead of the
    // plain stereo flag, and arrangementType becomes meaningful.
    EXPECT_EQ(getPin().flags, kVstPinIsActive | kVstPinUseSpeaker);
    EXPECT_EQ(getPin().arrangementType, kSpeakerArrStereo);
}

TEST_F(CVSTPlugTest, ConfigurationsWithMoreChannelsThanTheHostHas) {
    auto filter = std::make_unique<CTestFilter>();
    auto& configurations = filter->GetProcessInfo().GetConfigurations().GetStorage();
    // A single configuration of four channels leaves the plugin no stereo one to fall back on.
    configurations.Resize(1, true);
    configurations[0] = DSP::CIOConfiguration(4, 4);
    CInstance plugin(std::move(filter));
    VstSpeakerArrangement quad{};
    // The type stays zero, so the channel count is what has to select the configuration.
    quad.numChannels = 4;
    EXPECT_TRUE(plugin.host.Dispatch(effSetSpeakerArrangement, 0,
                                     reinterpret_cast<VstIntPtr>(&quad), &quad));
    EXPECT_EQ(plugin.filter.GetCurrentIOConfiguration().GetInputs().GetCount(), 4);
    // The filter runs with four channels although the host brings two buffers for each direction.
    // The others must come from elsewhere, and just the two that exist are filled.
    EXPECT_THAT(plugin.Process(), ElementsAre(1, 1));
}

TEST_F(CVSTPlugTest, AHostMayLeaveBuffersOut) {
    CInstance plugin;
    plugin.host.Process(nullptr, nullptr, 0);
    float sample = 1;
    // The same array is used for input and output, so processing happens in place, and the missing
    // second channel may not keep the first from being handled.
    float* first[] = {&sample, nullptr};
    plugin.host.Process(first, first, 1);
    EXPECT_EQ(sample, 1);
}

TEST_F(CVSTPlugTest, AnAnalyserLetsTheSoundPass) {
    struct CFilter : CTestFilter {
        const DSP::CProcessInfo& GetProcessInfo() const override {
            // One input and no output: the plugin has to show an output of its own and copy the
            // input there, or the track would fall silent. The object is static because a
            // reference to it is returned.
            static const DSP::CProcessInfo info(1, 0);
            return info;
        }
    };
    CInstance plugin(std::make_unique<CFilter>());
    EXPECT_THAT(plugin.Process(0.5f), ElementsAre(0.5f));
}

TEST_F(CVSTPlugTest, TheFilterKnowsTheTimeWhenTheHostDoes) {
    struct CFilter : CTestFilter {
        void Process(const DSP::CProcessData& data) override {
            // -1 marks a block without transport. The initial 0 would show that Process was never
            // called.
            tempo = data.transport ? data.transport->GetTempo() : -1;
        }
        double tempo = 0;
    };
    CInstance plugin(std::make_unique<CFilter>());
    plugin.Process();
    EXPECT_EQ(static_cast<CFilter&>(plugin.filter).tempo, 120);

    // This host claims no capabilities, so the filter gets a null transport rather than one that
    // is full of zeros.
    CInstance timeless(std::make_unique<CFilter>(), {.capabilities = {}});
    timeless.Process();
    EXPECT_EQ(static_cast<CFilter&>(timeless.filter).tempo, -1);
}

TEST_F(CVSTPlugTest, ReportsANewLatencyAtTheNextSuspension) {
    struct CFilter : CTestFilter {
        void Process(const DSP::CProcessData&) override { latency_ = 32; }
    };
    CInstance plugin(std::make_unique<CFilter>());
    plugin.host.Resume(48000, 64);
    plugin.Process();
    plugin.Process();
    // The field is up to date while sound is still running, but the call that tells the host waits
    // for the suspension. TakeCalls empties the record, so the last check sees what Suspend alone
    // has caused.
    EXPECT_EQ(plugin.host.GetEffect().initialDelay, 32);
    EXPECT_THAT(plugin.host.TakeCalls(),
                Not(Contains(Field(&CHostCall::opcode, audioMasterIOChanged))));
    plugin.host.Suspend();
    EXPECT_THAT(plugin.host.TakeCalls(),
                ElementsAre(Field(&CHostCall::opcode, audioMasterIOChanged)));
}

TEST_F(CVSTPlugTest, ControllersMoveParameters) {
    CInstance plugin({.params = 3});
    auto& settings = plugin.core.GetMIDIController().GetInputSettings();
    // Index 0, the bypass, also names controller 7 but is switched off for MIDI. Parameters 1 and
    // 2 listen to controller 7 and parameter 3 to controller 8.
    for (int i = 0; i < settings.GetCount(); ++i) {
        settings.GetItem(i).SetNumber(i == 3 ? 8 : 7);
        settings.GetItem(i).SetMIDIEnabled(i > 0);
    }
    // Channel 0 stands for any channel, which is why parameter 1 follows both messages below while
    // parameter 2 follows just the one on channel 6.
    settings.GetItem(1).SetChannel(0);
    settings.GetItem(2).SetChannel(6);

    const auto send = [&](int status, int number, int value) {
        EXPECT_TRUE(plugin.host.SendMidi(status, number, value));
    };
    const auto getValues = [&] {
        std::vector<double> values;
        for (int i = 1; i <= 3; ++i)
            values.push_back(plugin.params.GetItem(i).GetValue());
        return values;
    };

    plugin.TakeEdits();
    // The low half of the status byte counts channels from 0, so 0xB4 is a control change on
    // channel 5. The value 127 is the top of the range and gives 10.
    send(0xB4, 7, 127);
    EXPECT_THAT(getValues(), ElementsAre(10, 1, 1));
    // A controller counts as a complete gesture of its own, so the host can record it.
    EXPECT_THAT(plugin.TakeEdits(), ElementsAre(CHostCall{audioMasterBeginEdit, 1, 0, 0},
                                                CHostCall{audioMasterAutomate, 1, 0, 1},
                                                CHostCall{audioMasterEndEdit, 1, 0, 0}));
    const IConstMIDICCMessage& last = plugin.gui.connections.midiController->GetLastMessage();
    EXPECT_EQ(last.GetChannel(), 5);
    EXPECT_EQ(last.GetNumber(), 7);
    EXPECT_EQ(last.GetValue(), 127);

    plugin.params.GetItem(2).BeginCapture(); // the user holds the knob
    // Parameter 2 moves although the user holds it, and the end of the controller's own gesture
    // must not release the user's capture.
    send(0xB5, 7, 0);
    EXPECT_THAT(getValues(), ElementsAre(0, 0, 1));
    EXPECT_TRUE(plugin.params.GetItem(2).IsCaptured());

    // 0x94 is a note on the same channel, with the same data bytes as the controller message
    // above.
    send(0x94, 7, 127);
    EXPECT_THAT(getValues(), ElementsAre(0, 0, 1)) << "notes move nothing";
}

TEST_F(CVSTPlugTest, RefusesHostsWithoutAVersion) {
    testProduct.filter = std::make_unique<CTestFilter>();
    EXPECT_EQ(VSTPluginMain([](auto...) -> VstIntPtr { return 0; }), nullptr);
    // A refused host must not use up the filter. Exchanging it also empties testProduct for the
    // next test.
    EXPECT_TRUE(std::exchange(testProduct.filter, nullptr)) << "nothing was made";
}

TEST_F(CVSTPlugTest, MakesNothingWhenAnyConditionFails) {
    // Static because the host function must convert to a plain function pointer and so cannot
    // capture anything.
    static int versionsLeft;
    // Answers with a version as often as the counter allows and with 0 from then on. The case with
    // one answer therefore passes the first question and fails at the next; the others get both
    // answers and fail for their own reason.
    const auto host = [](auto...) -> VstIntPtr { return versionsLeft-- > 0 ? 2400 : 0; };
    const struct {
        int versions;
        bool canCreate, hasFilter;
    } cases[] = {{1, true, true}, {2, false, true}, {2, true, false}};
    for (const auto& [versions, canCreate, hasFilter] : cases) {
        versionsLeft = versions;
        testProduct = {hasFilter ? std::make_unique<CTestFilter>() : nullptr, nullptr, canCreate};
        EXPECT_EQ(VSTPluginMain(host), nullptr);
    }
    testProduct = {};
}

TEST_F(CVSTPlugTest, TheEditorIsDisconnectedOnceAndBeforeTheFilterDies) {
    // A local class cannot reach the automatic variables of the test, so the log is static and has
    // to be cleared before use.
    static std::string log;
    struct CFilter : CTestFilter {
        ~CFilter() override { log += "filter "; }
    };
    log.clear();
    {
        CInstance plugin(std::make_unique<CFilter>());
        plugin.gui.onDisconnect = [] { log += "editor "; };
    }
    // The exact text proves both the order and that neither of the two happened twice.
    EXPECT_EQ(log, "editor filter ");
}

TEST_F(CVSTPlugTest, SurvivesSenselessCalls) {
    CInstance plugin;
    // The list claims one event but its pointer is null.
    VstEvents events{};
    events.numEvents = 1;
    plugin.host.Dispatch(effProcessEvents, 0, 0, &events);
    plugin.host.Dispatch(effSetBlockSize, 0, std::numeric_limits<VstInt32>::max());
    plugin.host.Dispatch(effSetSampleRate, 0, 0, nullptr, 4e10f);
    plugin.host.Dispatch(effMainsChanged, 0, 1);
    float sample = 1;
    float* buffers[] = {&sample, &sample};
    // Called on the plug itself, with a negative number of samples. The usable block at the end
    // shows that none of these calls has left lasting damage.
    plugin.plug.processReplacing(buffers, buffers, -1);
    plugin.Tick(40);
    EXPECT_THAT(plugin.Process(), Each(1));
}

TEST_F(CVSTPlugTest, NoExceptionReachesTheHostAndTheLoadEnds) {
    CInstance plugin;
    void* chunk = nullptr;
    const VstIntPtr size = plugin.host.Dispatch(effGetChunk, 0, 0, &chunk);
    // The exception strikes in the middle of the load. It may not cross the C interface, so the
    // host sees 0, and both the core and the editor must be told that loading is over.
    plugin.gui.onLoad = [] { throw std::bad_alloc(); };
    EXPECT_EQ(plugin.host.Dispatch(effSetChunk, 0, size, chunk), 0);
    EXPECT_FALSE(plugin.core.GetState().IsLoading());
    EXPECT_EQ(plugin.gui.loading, 0);
    plugin.TakeEdits();
    SetByGesture(plugin.params.GetItem(1), 3);
    // The three calls are the begin, the value and the end of one gesture.
    EXPECT_EQ(plugin.TakeEdits().size(), 3u) << "the host hears of the value again";
}

TEST_F(CVSTPlugTest, AddsABlockToWhatTheOutputsHold) {
    CInstance plugin;
    float input[] = {1, 2}, left[] = {10, 20}, right[] = {30, 40};
    float* inputs[] = {input, input};
    float* outputs[] = {left, right};
    // The accumulating call adds to the outputs instead of replacing them: 10 + 1 and 20 + 2 on
    // the left, 30 + 1 and 40 + 2 on the right.
    plugin.plug.ProcessAccumulating(inputs, outputs, 2);
    EXPECT_THAT(left, ElementsAre(11, 22));
    EXPECT_THAT(right, ElementsAre(31, 42));
}

TEST_F(CVSTPlugTest, TellsOfChangedInputsThatAreNoParameters) {
    int changes = 0;
    // Declared before the instance and therefore destroyed after it, so the event never refers to
    // a listener that is gone.
    System::CLambda count([&] { ++changes; });
    CInstance plugin({.inputObjects = 1});
    plugin.core.GetInputObjectsChangedEvent().Connect(&count);
    plugin.params.GetItem(1).SetValue(3);
    EXPECT_EQ(changes, 0);
    plugin.core.GetInputs().GetObjects().GetStrings().GetItem(0).SetValue("new");
    EXPECT_EQ(changes, 1);
}

} // namespace
} // namespace Vantor::Audio::Plugin
