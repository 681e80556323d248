#include "plugin/presets/CPresetsManager.h"

#include "dsp/CLegacyPresets.h"
#include "dsp/CPackageInfo.h"
#include "plugin/settings/CAudioPluginDllFilePaths.h"
#include "tests/plugin/TestProduct.h"

#include <gmock/gmock.h>

#include <thread>

namespace Vantor::Audio::Plugin {
namespace {

using testing::Contains;
using testing::Field;
using testing::IsEmpty;

class CPresetsManagerTest : public CPluginTest {
protected:
    CPresetsManagerTest() { std::filesystem::create_directories(folder_); }

    /// A preset that sets the gain.
    void WritePreset(const char* name, double gain) {
        Write(folder_ / (std::string(name) + ".preset"),
              std::string("<Preset version='4' progName='") + name + "'><inputParams p1='" +
                  std::to_string(gain) + "'/></Preset>");
    }

    static std::string GetState(CInstance& plugin) {
        return GetPresets(plugin).GetCurrentPresetName().GetString() + std::string(" ") +
               std::to_string(static_cast<int>(plugin.params.GetItem(1).GetValue()));
    }
    static IPresetsManager& GetPresets(CInstance& plugin) {
        return *plugin.gui.connections.presetsManager;
    }

    const std::filesystem::path folder_ = home / "Documents/Maker/Tests/Plain/Presets";
};

/// Brings a preset of its own.
struct CFilterWithPreset : CTestFilter {
    const DSP::ILegacyPresets* GetLegacyPresets() const override {
        const double gain = 9;
        static const DSP::CLegacyPreset preset(0, "Built in", "", DSP::CParamsValues(1, &gain));
        static const DSP::CLegacyPresets presets(1, &preset);
        return &presets;
    }
};

TEST_F(CPresetsManagerTest, StepsThroughAllPresets) {
    WritePreset("A", 2);
    WritePreset("B", 3);
    CInstance plugin(std::make_unique<CFilterWithPreset>());
    IPresetsManager& presets = GetPresets(plugin);
    EXPECT_EQ(GetState(plugin), "Default Settings 1");
    presets.LoadPreviousPreset();
    EXPECT_EQ(GetState(plugin), "B 3");
    for (const char* expected : {"Built in 9", "A 2", "B 3", "Built in 9"}) {
        presets.LoadNextPreset();
        EXPECT_EQ(GetState(plugin), expected);
    }
    presets.LoadPreviousPreset();
    EXPECT_EQ(GetState(plugin), "B 3");

    std::filesystem::remove(folder_ / "B.preset");
    presets.RefreshUserPresets();
    presets.LoadPreviousPreset();
    EXPECT_EQ(GetState(plugin), "A 2");
}

TEST_F(CPresetsManagerTest, StepsOverFilesThatHaveGone) {
    for (const char* name : {"A", "B", "C"})
        WritePreset(name, 2);
    CInstance plugin;
    std::filesystem::remove(folder_ / "B.preset");
    for (const char* expected : {"A 2", "C 2"}) {
        EXPECT_TRUE(GetPresets(plugin).LoadNextPreset());
        EXPECT_EQ(GetState(plugin), expected);
    }
    EXPECT_TRUE(GetPresets(plugin).LoadPreviousPreset());
    EXPECT_EQ(GetState(plugin), "A 2");

    std::filesystem::remove_all(folder_);
    EXPECT_TRUE(GetPresets(plugin).LoadNextPreset());
    EXPECT_EQ(GetState(plugin), "A 2");
}

TEST_F(CPresetsManagerTest, WithoutPresetsThereIsNothingToStepTo) {
    CInstance plugin;
    GetPresets(plugin).LoadNextPreset();
    GetPresets(plugin).LoadPreviousPreset();
    EXPECT_EQ(GetState(plugin), "Default Settings 1");
}

TEST_F(CPresetsManagerTest, NewInstancesStartWithTheDefaultPreset) {
    CInstance plugin;
    plugin.params.GetItem(1).SetValue(4);
    EXPECT_TRUE(GetPresets(plugin).SaveDefaultPreset());
    {
        CInstance next;
        EXPECT_EQ(GetState(next), "Default 4");
        EXPECT_THAT(next.TakeEdits(), IsEmpty()) << "the host did not know the effect yet";
        EXPECT_EQ(next.filter.received.GetParamsValues().GetValue(0), 4);
    }
    plugin.params.GetItem(1).SetValue(5);
    EXPECT_TRUE(GetPresets(plugin).LoadDefaultPreset());
    EXPECT_EQ(GetState(plugin), "Default 4");
    EXPECT_THAT(plugin.TakeEdits(),
                Contains(Field(&VSTHost::CHostCall::opcode, audioMasterAutomate)))
        << "a preset can be recorded";

    GetPresets(plugin).RemoveDefaultPreset();
    EXPECT_TRUE(GetPresets(plugin).LoadDefaultPreset());
    EXPECT_EQ(GetState(plugin), "Default 1");
    CInstance next;
    EXPECT_EQ(GetState(next), "Default Settings 1");
}

TEST_F(CPresetsManagerTest, TheDefaultPresetStaysTheOnlyOneHoweverItsNameIsWritten) {
    WritePreset("Default", 2);
    std::filesystem::rename(folder_ / "Default.preset", folder_ / "Default.PRESET");
    CInstance plugin;
    plugin.params.GetItem(1).SetValue(4);
    EXPECT_TRUE(GetPresets(plugin).SaveDefaultPreset());
    CInstance next;
    EXPECT_EQ(GetState(next), "Default 4");
    EXPECT_TRUE(GetPresets(plugin).RemoveDefaultPreset());
    EXPECT_TRUE(std::filesystem::is_empty(folder_));
}

TEST_F(CPresetsManagerTest, AUserWithoutAHomeHasNoDefaultPreset) {
    CInstance plugin;
    const CPackageInfo nameless("", "", "");
    const CAudioPluginDllFilePaths paths(&nameless);
    CGUIConnections connections;
    connections.dataPath = &paths;
    CPresetsManager presets(plugin.filter, connections, plugin.core.GetState(),
                            plugin.core.GetInputs());
    EXPECT_FALSE(presets.SaveDefaultPreset());
    EXPECT_FALSE(std::filesystem::exists("/Default.preset"));
}

TEST_F(CPresetsManagerTest, WhatCannotBeReadOrWrittenLeavesTheNameAndIsSteppedOver) {
    Write(folder_ / "Broken.preset", "<Preset><inputParams");
    WritePreset("C", 2);
    CInstance plugin;
    plugin.params.GetItem(1).SetValue(4);
    EXPECT_FALSE(GetPresets(plugin).LoadNextPreset());
    EXPECT_EQ(GetState(plugin), "Default Settings 4");
    EXPECT_TRUE(GetPresets(plugin).LoadNextPreset());

    EXPECT_FALSE(GetPresets(plugin).SavePreset((home / "no folder/D.preset").c_str()));
    EXPECT_EQ(GetState(plugin), "C 2");
}

// The editor polls the name, and a preset that loads may wait for the editor.
TEST_F(CPresetsManagerTest, OthersCanAskForTheNameWhileAPresetLoads) {
    WritePreset("A", 2);
    CInstance plugin;
    std::string name;
    plugin.gui.onLoad = [&] {
        std::thread([&] { name = GetPresets(plugin).GetCurrentPresetName(); }).join();
    };
    GetPresets(plugin).LoadNextPreset();
    EXPECT_EQ(name, "Default Settings") << "as the load begins";
}

} // namespace
} // namespace Vantor::Audio::Plugin
