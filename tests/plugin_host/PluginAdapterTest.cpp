#include "datamodel/Objects/texts/IParamValueToText.h"
#include "datamodel/Objects/texts/ValueText.h"
#include "dsp/CProcessConfig.h"
#include "foundation/Core/events/TListener.h"
#include "foundation/Serialization/CMemDataObject.h"
#include "platform/appkit/testing/Testing.h"
#include "plugin_host/vst/CVSTPluginAdapter.h"
#include "plugin_host/vst/VSTHost.h"
#include "tests/plugin_host/TestPlugin.h"

#include <gtest/gtest.h>

#include <cmath>
#include <fstream>
#include <thread>

namespace {

using namespace Vantor;
using namespace Vantor::Audio::VSTHost;
using Serialization::CMemDataObject;

struct CCounter {
    explicit CCounter(Core::IEventProvider& event) { listener.ListenTo(&event); }
    void Count() { ++count; }

    std::atomic<int> count = 0;
    Core::TListener<CCounter> listener{this, &CCounter::Count};
};

struct HostedPlugin : ::testing::Test {
    HostedPlugin() { platform::testing::UseNoScreen(); }

    CTestEffect& Load(int shellID = 0) {
        plugin = LoadVSTPlugin(plugins.GetBundle().c_str(), shellID);
        return plugins.GetLast();
    }
    CVSTHostParamAdapter& Param(int index) {
        return plugin->GetAudioProcessor().GetParameters().GetItem(index);
    }

    CTestPlugins plugins;
    std::unique_ptr<CVSTPluginAdapter> plugin;
    CMemDataObject state;
};

TEST_F(HostedPlugin, LoadsNothingFromWhatIsNoPlugIn) {
    std::ofstream(plugins.folder / "Text.so") << "no code";
    std::filesystem::create_directory(plugins.GetBundle("Empty"));
    for (const std::string& path :
         {plugins.GetBundle("Text"), plugins.GetBundle("Empty"), plugins.GetBundle("Gone"),
          std::string(), std::string("/usr/lib/x86_64-linux-gnu/libz.so.1")}) {
        EXPECT_FALSE(LoadVSTPlugin(path.c_str(), 0)) << path;
        EXPECT_TRUE(ListShellPlugins(path.c_str()).empty()) << path;
    }
}

TEST_F(HostedPlugin, ListsAndLoadsThePlugInsOfAShell) {
    auto list = ListShellPlugins(plugins.GetBundle("Other").c_str());
    ASSERT_EQ(list.size(), 1u);
    EXPECT_EQ(list[0].id, 0);
    EXPECT_EQ(list[0].name, "Other");

    plugins.traits.shellIDs = {7, 1234, 9};
    list = ListShellPlugins(plugins.GetBundle().c_str());
    ASSERT_EQ(list.size(), 3u);
    EXPECT_EQ(list[1].name, "Part 1");
    EXPECT_EQ(Load(list[1].id).CallHost(audioMasterCurrentId), 0);
    EXPECT_EQ(plugin->GetUniqueID(), 1234);
}

TEST_F(HostedPlugin, DescribesThePlugIn) {
    plugins.traits.name = "";
    for (const auto& [category, flags, expected] : {std::array<int, 3>{kPlugCategUnknown, 0, 9},
                                                    {kPlugCategEffect, 0, 2},
                                                    {kPlugCategSpacializer, 0, 10},
                                                    {kPlugCategEffect, effFlagsIsSynth, 7}}) {
        plugins.traits.category = category;
        plugins.traits.flags = flags;
        Load();
        EXPECT_EQ(plugin->GetProductInfo().GetCategory(), expected);
    }
    EXPECT_STREQ(plugin->GetProductInfo().GetName(), "Echo");
    EXPECT_FALSE(plugin->GetEditor());

    plugins.GetLast().programName = std::string(200, 'x');
    EXPECT_EQ(plugin->GetPresets().GetItem(0).GetName(), std::string(200, 'x'));
    plugin->GetPresets().GetItem(1).Load();
    EXPECT_EQ(plugins.GetLast().program, 1);
}

TEST_F(HostedPlugin, MayCallItsHostAtAnyMomentOfItsLife) {
    plugins.traits.onRequest = [](CTestEffect& effect, int opcode) {
        for (int call = -1; call <= audioMasterCloseFileSelector; ++call)
            effect.CallHost(call, 1, 1);
        if (opcode != effOpen && opcode != effClose) return;
        EXPECT_EQ(effect.CallHost(audioMasterGetTime), 0);
        EXPECT_EQ(effect.CallHost(audioMasterGetSampleRate), 44100);
        EXPECT_EQ(effect.CallHost(audioMasterGetBlockSize), 512);
    };
    CTestEffect& effect = Load();
    plugin->GetAudioProcessor().Initialize({}, 48000);
    plugin->GetEditor()->Open(nullptr);
    EXPECT_EQ(effect.CallHost(audioMasterCanDo, 0, 0, "sendVstTimeInfo"), 1);
    EXPECT_EQ(effect.CallHost(audioMasterCanDo, 0, 0, "receiveVstEvents"), 0);
    plugin = nullptr; // the effect checks that it is suspended and its editor closed
    EXPECT_EQ(effect.Count(effClose), 1);
}

TEST_F(HostedPlugin, FollowsTheSizeOfItsEditor) {
    CTestEffect& effect = Load();
    CVSTEditorAdapter& editor = *plugin->GetEditor();
    const CCounter changes(editor.GetSizeChangedEvent());
    editor.Open(nullptr);
    EXPECT_EQ(editor.GetSize(), Core::C2DSize(200, 100));
    EXPECT_EQ(changes.count, 1);
    effect.rect.right = 300;
    editor.Idle();
    EXPECT_EQ(editor.GetSize(), Core::C2DSize(300, 100));

    effect.CallHost(audioMasterSizeWindow, 500, 200);
    editor.Idle();
    EXPECT_EQ(editor.GetSize(), Core::C2DSize(500, 200));
    editor.Close();
    editor.Close();
    EXPECT_EQ(effect.Count(effEditClose), 1);
    EXPECT_EQ(changes.count, 4);
}

TEST_F(HostedPlugin, ParametersTellOfChangesFromBothSides) {
    CTestEffect& effect = Load();
    EXPECT_STREQ(Param(1).GetInfo().GetName(), "Time");
    EXPECT_EQ(Param(1).GetInfo().GetPositionMapper()->ValueToPosition(0.25), 0.25);
    const CCounter changes(Param(1).GetValueChangedEvent()), ends(Param(1).GetEndCaptureEvent());
    for (const double value : {0.5, std::nan(""), 0.25})
        Param(1).SetValue(value);
    EXPECT_EQ(effect.values[1], 0.25f);
    EXPECT_EQ(changes.count, 1);

    effect.CallHost(audioMasterBeginEdit, 1);
    EXPECT_TRUE(Param(1).IsCaptured());
    effect.Drag(1, {0.1f, 0.2f});
    effect.CallHost(audioMasterAutomate, CTestEffect::kParams);
    EXPECT_EQ(changes.count, 3);
    EXPECT_EQ(ends.count, 1);
}

// Many plug-ins tell of no gestures.
TEST_F(HostedPlugin, WhatChangesWhileItsEditorIdlesIsAGestureUntilAPause) {
    float knob = 0;
    plugins.traits.onRequest = [&](CTestEffect& effect, int opcode) {
        if (opcode == effEditIdle && knob != effect.values[1]) effect.Automate(1, knob);
    };
    CTestEffect& effect = Load();
    CVSTEditorAdapter& editor = *plugin->GetEditor();
    editor.Open(nullptr);
    effect.Automate(0, 0.25f); // by its sound, say
    EXPECT_FALSE(Param(0).IsCaptured());

    const CCounter ends(Param(1).GetEndCaptureEvent());
    for (const int idles : {5, 5, 20, 5}) {
        knob += 0.1f;
        for (int i = 0; i < idles; ++i)
            editor.Idle();
        EXPECT_EQ(Param(1).IsCaptured(), idles == 5);
    }
    EXPECT_EQ(ends.count, 1);
    effect.Drag(0, {0.1f}); // which a parameter that never rests would hold up
    EXPECT_EQ(ends.count, 2);

    plugin->Serialize(state);
    plugin->DeSerialize(state);
    knob = 0; // it corrects what it was given
    editor.Idle();
    EXPECT_FALSE(Param(1).IsCaptured());
    knob = 1;
    editor.Idle();
    editor.Close();
    EXPECT_EQ(ends.count, 3);
}

TEST_F(HostedPlugin, ShowsValuesWithoutMovingThemAndOutlivesThePlugIn) {
    CTestEffect& effect = Load();
    const std::unique_ptr<DataModel::Objects::IParamValueToText> converter(
        Param(0).GetInfo().GetValueToText()->Clone());
    EXPECT_EQ(ShowValue(*converter, 0.75), "75");
    EXPECT_EQ(effect.values[0], 0.5f);
    effect.setParameter = [](AEffect*, int, float) { ADD_FAILURE(); };
    EXPECT_EQ(ShowValue(*converter, 0.5), "50");
    plugin = nullptr;
    EXPECT_EQ(ShowValue(*converter, 0.75), "");
}

TEST_F(HostedPlugin, RestoresEditedParametersOverTheirProgram) {
    Load();
    plugin->GetPresets().GetItem(1).Load();
    plugin->GetAudioProcessor().SetBypass(true);
    Param(2).SetValue(0.25);
    plugins.GetLast().programName = "Mine";
    ASSERT_TRUE(plugin->Serialize(state));

    const CTestEffect& effect = Load();
    EXPECT_TRUE(plugin->DeSerialize(state));
    EXPECT_EQ(effect.program, 1);
    EXPECT_EQ(effect.programName, "Mine");
    EXPECT_EQ(effect.values[2], 0.25f);
    EXPECT_TRUE(plugin->GetAudioProcessor().IsBypassed());

    state.RemoveValue("p1");
    state.WriteInt("programNumber", 99);
    EXPECT_FALSE(plugin->DeSerialize(state));
    EXPECT_EQ(effect.program, 1);

    plugins.traits.flags = effFlagsProgramChunks;
    const CTestEffect& laterVersion = Load();
    plugin->DeSerialize(state);
    EXPECT_EQ(laterVersion.values[2], 0.25f);

    plugins.traits.id = 5;
    const CTestEffect& stranger = Load();
    EXPECT_FALSE(plugin->DeSerialize(state));
    EXPECT_EQ(stranger.values[2], 0.5f);
}

TEST_F(HostedPlugin, RestoresChunksOfEveryVersion) {
    plugins.traits.flags = effFlagsProgramChunks;
    CTestEffect& effect = Load();
    ASSERT_TRUE(plugin->Serialize(state));
    EXPECT_TRUE(plugin->DeSerialize(state));
    EXPECT_EQ(effect.Count(effSetChunk), 0); // it was empty

    const std::string chunk("a\0b", 3);
    effect.chunk = chunk;
    plugin->Serialize(state);
    EXPECT_FALSE(state.HasValue("p0"));
    for (const bool isOld : {false, true}) {
        if (isOld) state.RemoveValue("version");
        effect.chunk.clear();
        effect.requests.clear();
        EXPECT_TRUE(plugin->DeSerialize(state));
        EXPECT_EQ(effect.chunk, chunk);
        EXPECT_EQ(effect.requests.front().second, isOld); // of one program
        EXPECT_EQ(effect.Count(effSetProgram), 0);
        EXPECT_EQ(effect.Count(effSetProgramName), !isOld);
    }
}

TEST_F(HostedPlugin, RestoresAnEditedChunkOverItsProgram) {
    plugins.traits.flags = effFlagsProgramChunks;
    for (const bool isBank : {false, true}) { // which starts with its first program
        plugins.traits.onRequest = [=](CTestEffect& effect, int opcode) {
            if (opcode == effSetProgram && !isBank) effect.chunk = "as delivered";
            if (opcode == effSetChunk && isBank) effect.program = 0;
        };
        Load();
        plugin->GetPresets().GetItem(1).Load();
        plugins.GetLast().chunk = "edited";
        plugin->Serialize(state);

        const CTestEffect& effect = Load();
        plugin->DeSerialize(state);
        EXPECT_EQ(effect.program, 1);
        EXPECT_EQ(effect.chunk, "edited");
    }
}

using HostedPluginThreads = HostedPlugin;

TEST_F(HostedPluginThreads, ReportsFromItsOwnThreadUntilItIsClosed) {
    std::jthread thread;
    plugins.traits.onRequest = [&](CTestEffect& effect, int opcode) {
        if (opcode == effClose) thread = {};
        if (opcode != effOpen) return;
        thread = std::jthread([&effect](std::stop_token stop) {
            while (!stop.stop_requested()) {
                effect.Drag(0, {0.1f});
                effect.CallHost(audioMasterGetSampleRate);
                std::this_thread::yield();
            }
        });
    };
    for (int i = 0; i < 10; ++i) {
        Load();
        plugin->GetAudioProcessor().Initialize({}, 48000);
        for (const CCounter changes(Param(0).GetValueChangedEvent()); changes.count == 0;)
            std::this_thread::yield();
        plugin = nullptr;
    }
}

} // namespace
