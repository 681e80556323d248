#include "SkinEngine/model/CSkinModel.h"
#include "SkinEngine/model/state/CSkinModelState.h"
#include "SkinEngine/ui/window/CSkinRecord.h"
#include "datamodel/Objects/captured/CCaptureCustomProperty.h"
#include "datamodel/Objects/captured/CCaptureString.h"
#include "foundation/Runtime/INamedObjectsFactory.h"
#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/Values.h"
#include "foundation/Serialization/history/CIncrementalHistoryManager.h"
#include "plugin_host/values/CParamsMappingTable.h"
#include "plugin_host/values/CVSTAudioPluginPropertyValue.h"
#include "tests/plugin_host/TestPlugin.h"

#include <gtest/gtest.h>

namespace {

using namespace Vantor;
using namespace Vantor::Audio::PluginHost;
using namespace Vantor::DataModel::Objects;
using Serialization::CIncrementalHistoryManager;
using Serialization::CMemDataObject;

struct CPreferences : Runtime::INamedObjectsFactory {
    void* Create(const char* id, const char*) override {
        if (std::string(id) != "vst_plugins_path_x64") return nullptr;
        auto* const text = new CCaptureString;
        text->SetValue(folder.c_str());
        return static_cast<ICaptureString*>(text);
    }

    std::string folder;
};

struct PluginValue : ::testing::Test {
    std::string GetStoredPath() {
        value.Serialize(stored);
        Core::CCharString path;
        ReadValue(stored, "path", path);
        return path.GetString();
    }

    CTestPlugins plugins;
    CVSTAudioPluginPropertyValue value;
    CMemDataObject stored;
};

TEST_F(PluginValue, StoresPathsRelativeToThePlugInsFolder) {
    for (const auto& [path, expected] :
         {std::pair{"/Library/Audio/Plug-ins/VST/Sub/Echo.vst", "Sub/Echo"},
          {"/Library/Audio/Plug-ins/VST2/Echo 1.5.vst", "/Library/Audio/Plug-ins/VST2/Echo 1.5"},
          {"", ""}}) {
        EXPECT_FALSE(value.LoadPlugin(path, 0));
        EXPECT_EQ(GetStoredPath(), expected);
        CVSTAudioPluginPropertyValue read;
        EXPECT_TRUE(read.DeSerialize(stored));
        EXPECT_EQ(read.GetPath(), path);
    }

    CPreferences preferences;
    preferences.folder = plugins.folder.string() + "//";
    value.Connect(preferences);
    ASSERT_TRUE(value.LoadPlugin(plugins.GetBundle().c_str(), 0));
    EXPECT_EQ(GetStoredPath(), "Echo");
    EXPECT_TRUE(value.DeSerialize(stored));
    value.Load();
    EXPECT_EQ(plugins.effects.size(), 1u); // it stayed
}

TEST_F(PluginValue, CopiesShareThePlugInAndNewSettingsReachItOnce) {
    value.Init({48000, 64, 1, 2});
    value.LoadPlugin(plugins.GetBundle().c_str(), 0);
    value.Init({48000, 64, 1, 2});
    EXPECT_EQ(plugins.GetLast().Count(effSetSampleRate), 1);
    EXPECT_EQ(plugins.GetLast().arrangements.at(0)[1], 2);
    value.Init({96000, 64, -1, -1});
    EXPECT_EQ(plugins.GetLast().Count(effSetSampleRate), 2);
    EXPECT_EQ(plugins.GetLast().Count(effSetSpeakerArrangement), 1);

    std::unique_ptr<IDynamicPropertyValue> clone(value.Clone());
    EXPECT_FALSE(clone->IsEqual(value));
    value.LoadPlugin("", 0);
    EXPECT_EQ(plugins.CountOpen(), 1);
    clone = nullptr;
    EXPECT_EQ(plugins.CountOpen(), 0);
}

TEST_F(PluginValue, KeepsTheSettingsOfAMissingPlugInUntilItIsBack) {
    for (const int flags : {0, int(effFlagsProgramChunks)}) {
        plugins.traits.flags = flags;
        plugins.traits.shellIDs = {7, 8};
        value.LoadPlugin(plugins.GetBundle().c_str(), 8);
        plugins.GetLast().values[2] = 0.25f;
        plugins.GetLast().chunk = "settings";
        value.Serialize(stored);

        plugins.Uninstall("Echo");
        CVSTAudioPluginPropertyValue elsewhere;
        EXPECT_TRUE(elsewhere.DeSerialize(stored));
        elsewhere.Load();
        EXPECT_FALSE(elsewhere.GetPlugin());
        EXPECT_EQ(elsewhere.GetDisplayName(), "Echo");
        CMemDataObject savedAgain;
        std::unique_ptr<IDynamicPropertyValue>(elsewhere.Clone())->Serialize(savedAgain);

        plugins.Install("Echo");
        EXPECT_TRUE(elsewhere.DeSerialize(savedAgain));
        EXPECT_FALSE(elsewhere.GetPlugin());
        elsewhere.Load();
        ASSERT_TRUE(elsewhere.GetPlugin());
        const CTestEffect& back = plugins.GetLast();
        EXPECT_EQ(back.uniqueID, 8);
        EXPECT_TRUE(flags ? back.chunk == "settings" : back.values[2] == 0.25f);
    }
}

TEST_F(PluginValue, UndoRestoresWhatTwoStepsHaveInCommon) {
    CIncrementalHistoryManager history(&value);
    history.SetIncremental(true);
    value.LoadPlugin(plugins.GetBundle().c_str(), 0);
    plugins.GetLast().values[1] = 0.25f;
    history.SaveState();
    plugins.GetLast().program = 1;
    history.SaveState();
    value.LoadPlugin(plugins.GetBundle("Other").c_str(), 0);
    plugins.GetLast().values[1] = 0.25f;
    history.SaveState();

    for (const int program : {1, 0}) {
        history.Undo();
        value.Load();
        EXPECT_EQ(value.GetPath(), plugins.GetBundle());
        EXPECT_EQ(plugins.GetLast().program, program);
        EXPECT_EQ(plugins.GetLast().values[1], 0.25f);
    }
    EXPECT_EQ(plugins.effects.size(), 3u);
}

TEST_F(PluginValue, StaysWithItsPropertyWhenAnUndoBringsAnotherBack) {
    AppEngine::CSkinModel model(nullptr, nullptr, nullptr);
    CCaptureCustomProperty first, second;
    const auto add = [&](const char* id, ICaptureCustomProperty& property) {
        model.AddCustomProperty(id, &property, AppEngine::kRequestObject, false);
        model.MakePersistent(id, true);
    };
    AppEngine::CSkinRecord record;
    CIncrementalHistoryManager history(&record);
    history.SetIncremental(true);
    const auto save = [&] {
        const auto live = std::make_shared<AppEngine::CSkinModelState>();
        model.CollectState(*live);
        record.Keep(live);
        history.SaveState();
    };
    for (const auto& [id, property] : {std::pair{"a", &first}, {"b", &second}}) {
        value.LoadPlugin(plugins.GetBundle().c_str(), 0);
        property->SetValue(value);
        add(id, *property);
    }
    save();
    model.RemoveObject("a");
    save();

    history.Undo();
    add("a", first);
    model.ApplyState(*record.TakeValues(), true);
    EXPECT_FALSE(Runtime::Query<IAudioPluginPropertyValue>(first.GetValue())->GetPlugin());
    EXPECT_EQ(Runtime::Query<IAudioPluginPropertyValue>(second.GetValue())->GetPlugin(),
              value.GetPlugin());
    model.Clear();
}

struct CMap : Serialization::ISerialize {
    explicit CMap(int entries) : count(entries) {}
    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        return stream.WriteInt("mCount", count);
    }

    int count;
};

TEST(MappingTable, ReadsBackAtAnyLengthAndGrowsOnlyByWhatIsThere) {
    CParamsMappingTable table(3);
    table.GetEntries()[1] = {0, 7};
    CMemDataObject stored;
    table.Serialize(stored);
    for (const int count : {0, 3, 5}) {
        CParamsMappingTable read(count);
        EXPECT_FALSE(read.IsEqual(table));
        EXPECT_TRUE(read.DeSerialize(stored));
        EXPECT_TRUE(read.IsEqual(table));
    }
    for (const int count : {-1, 16384, 2'000'000'000}) {
        stored.WriteObject("map", CMap(count));
        CParamsMappingTable read(table);
        EXPECT_FALSE(read.DeSerialize(stored));
        EXPECT_TRUE(read.IsEqual(table));
    }
}

} // namespace
