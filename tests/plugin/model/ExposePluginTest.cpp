/*
 * Checks the objects through which a skin model sees the plugin, such as dsp.input1 or
 * midi.input1.cc. Expose requests ids and lets ExposePluginObjects create them together with four
 * hooks. A change made in the model goes to the plugin and runs hooks; a change in the plugin
 * shows up in the model at the next tick of a timer. The timers run on a clock that the tests
 * advance themselves, so nothing moves until Tick is called.
 */
#include "plugin/model/ExposePlugin.h"

#include "SkinEngine/model/CSkinModel.h"
#include "SkinEngine/model/FindSkinObject.h"
#include "foundation/Containers/CNamedAttributes.h"
#include "tests/datamodel/ClockedTimers.h"
#include "tests/datamodel/EventLog.h"
#include "tests/plugin/TestProduct.h"

#include <atomic>
#include <cmath>
#include <thread>

namespace Vantor::Audio::Plugin {
namespace {

using namespace AppEngine;
using namespace DataModel::Objects;

struct CHook : Core::ICommand {
    void Execute() override { ++count; }

    int count = 0;
};

struct ExposePlugin : CFilesTest {
    void Expose(std::initializer_list<const char*> ids) {
        for (const char* id : ids)
            model.GetExposure().AddRequest(id);
        ExposePluginObjects(plugin, model, &model.GetExposure(),
                            {&state, &tracked, &stopInput, &stopOutput});
    }

    template <typename Interface = ICaptureParam>
    Interface* Find(const char* id) {
        return FindSkinObject<Interface>(model.GetObjects(), id);
    }

    void Tick() { timers.Advance(50); }

    DataModel::CClockedTimers timers;
    CInstance instance{{.inputObjects = 1, .outputParams = 1, .outputObjects = 1}};
    const IPluginGUIConnections& plugin = instance.gui.connections;
    // Item 0 belongs to the bypass, so this is the setting behind the ids that start with
    // midi.input1.
    IMIDICCSetting& setting = plugin.GetMIDIController()->GetInputSettings().GetItem(1);
    CHook state, tracked, stopInput, stopOutput;
    // Declared last so that it is destroyed first, while the timers, hooks and plugin it was given
    // still exist.
    CSkinModel model{&timers, nullptr, nullptr};
};

TEST_F(ExposePlugin, DefinesWhatThePluginIsAndHas) {
    Containers::CNamedAttributes defines;
    ExposePluginDefines(plugin, defines);
    // The bypass counts as an input parameter beside the one of the filter.
    EXPECT_STREQ("2", defines.GetValue("PLUGIN_INPUT_PARAMS_COUNT"));
    EXPECT_STREQ("2", defines.GetValue("PLUGIN_OUTPUTS_COUNT"));
    EXPECT_STREQ(plugin.GetProductInfo()->GetName(), defines.GetValue("PLUGIN_NAME"));

    // The same container is filled again: a plugin without connections has to overwrite the old
    // entries with "0" and empty text.
    ExposePluginDefines(CGUIConnections(), defines);
    EXPECT_STREQ("0", defines.GetValue("PLUGIN_INPUT_PARAMS_COUNT"));
    EXPECT_STREQ("", defines.GetValue("PLUGIN_NAME"));
}

TEST_F(ExposePlugin, MakesOnlyWhatIsRequestedAndThere) {
    // With neither connections nor requests nothing is created, and so no timer.
    ExposePluginObjects(CGUIConnections(), model, nullptr, {});
    EXPECT_EQ(0, timers.GetCount());
    Expose({"dsp.input1", "dsp.input2", "dsp.output_curve0.paused", "dsp.sample_rate"});
    // dsp.input2 does not exist and gets no timer. Asking for the paused flag of a curve also
    // creates the curve itself, as the lines below rely on.
    EXPECT_EQ(3, timers.GetCount());
    EXPECT_TRUE(Find<IConstCaptureCurve>("dsp.output_curve0"));
    EXPECT_EQ(44100, Find<IConstCaptureParam>("dsp.sample_rate")->GetValue());
}

TEST_F(ExposePlugin, WritesToTheHostInsideOneGesture) {
    Expose({"dsp.input1"});
    ICaptureParam& param = *Find("dsp.input1");
    // Drops edits from the set-up, so that only those of the gesture are compared.
    instance.TakeEdits();
    param.BeginCapture();
    param.SetValue(5);
    EXPECT_EQ(1, tracked.count);
    param.EndCapture();
    Tick();
    EXPECT_EQ(1, state.count);
    const std::vector<VSTHost::CHostCall> expected = {{audioMasterBeginEdit, 1, 0, 0},
                                                      {audioMasterAutomate, 1, 0, 0.5f},
                                                      {audioMasterEndEdit, 1, 0, 0}};
    EXPECT_EQ(expected, instance.TakeEdits());
}

TEST_F(ExposePlugin, FollowsTheHostAtTheNextTickUnlessPaused) {
    Expose({"dsp.input1.paused"});
    Find("dsp.input1.paused")->SetValue(1);
    instance.host.SetParameter(1, 1);
    Tick();
    // While paused it keeps its default of 1, though the host has already set the maximum.
    EXPECT_EQ(1, Find("dsp.input1")->GetValue());
    Find("dsp.input1.paused")->SetValue(0);
    Tick();
    // The change was not lost: the first tick after the pause catches up with the current value.
    EXPECT_EQ(10, Find("dsp.input1")->GetValue());
    EXPECT_EQ(1, state.count);
}

TEST_F(ExposePlugin, CarriesTextsBothWaysAndRunsNoHookForOutputs) {
    Expose({"dsp.input_string0", "dsp.output_string0", "dsp.output0"});
    instance.filter.SetOutputString(0, "out");
    instance.filter.outputParams.SetValue(0, 7);
    // Two steps are needed. Without blocks, the plugin's worker publishes the outputs after enough
    // ticks, and then the model's timer picks them up.
    instance.Tick(40);
    Tick();
    EXPECT_STREQ("out", Find<IConstCaptureString>("dsp.output_string0")->GetValue());
    EXPECT_EQ(7, Find<IConstCaptureParam>("dsp.output0")->GetValue());
    EXPECT_EQ(0, state.count);

    Find<ICaptureString>("dsp.input_string0")->SetValue("in");
    Tick();
    EXPECT_EQ("in", GetText(plugin.GetInputStrings()->GetItem(0)));
    EXPECT_EQ(1, state.count);
}

TEST_F(ExposePlugin, StopsTheMIDIDefaultsOnlyForAChangeOfItsOwn) {
    Expose({"midi.input1.cc"});
    ICaptureParam& number = *Find("midi.input1.cc");
    EXPECT_STREQ("Param 0 CC", number.GetInfo().GetName());
    setting.SetNumber(7);
    Tick();
    EXPECT_EQ(7, number.GetValue());
    // The setting already has this number, so nothing changes and the defaults stay in force.
    number.SetValue(7);
    EXPECT_EQ(0, stopInput.count);

    number.SetValue(8);
    // Reaches the setting at once, without a tick.
    EXPECT_EQ(8, setting.GetNumber());
    EXPECT_EQ(1, stopInput.count);
    EXPECT_EQ(0, stopOutput.count);
}

TEST_F(ExposePlugin, TakesNoInfiniteRangeFromAFormula) {
    Expose({"midi.input1.max"});
    Find("midi.input1.max")->SetValue(HUGE_VAL);
    // The infinite maximum is refused: the setting keeps 10, and the hook does not run either.
    EXPECT_EQ(10, setting.GetMax());
    EXPECT_EQ(0, stopInput.count);
}

TEST_F(ExposePlugin, ShowsTheLastController) {
    Expose({"midi.last_message.cc"});
    DataModel::CEventLog log;
    log.ListenTo(*Find<IConstCaptureParam>("midi.last_message.cc"));
    // 0xB0 is a control change on the first channel, for controller 74 with value 0. The message
    // alone raises no event; that waits for the tick.
    instance.host.SendMidi(0xB0, 74, 0);
    EXPECT_EQ("", log.Take());
    Tick();
    EXPECT_EQ("value", log.Take());
    EXPECT_EQ(74, Find<IConstCaptureParam>("midi.last_message.cc")->GetValue());
}

using ExposePluginThreads = ExposePlugin;

TEST_F(ExposePluginThreads, ComesAndGoesWhileTheHostChangesEverything) {
    std::atomic<bool> isDone = false;
    // Changes all that the exposed objects read, including the sample rate, while the main thread
    // creates and clears them. Few results can be checked here; the point is that it ends without
    // a crash, a deadlock or a data race.
    std::thread host([&] {
        for (int i = 0; !isDone; ++i) {
            instance.host.SetParameter(1, static_cast<float>(i % 2));
            instance.host.Resume(44100 + i % 2, 64);
            setting.SetNumber(i % 128);
            plugin.GetInputStrings()->GetItem(0).SetValue(i % 2 ? "odd" : "even");
            instance.Process();
        }
    });
    for (int i = 0; i < 20; ++i) {
        Expose({"*"});
        Tick();
        Find("midi.input1.channel")->SetValue(i % 16);
        model.Clear();
    }
    isDone = true;
    host.join();
}

} // namespace
} // namespace Vantor::Audio::Plugin
