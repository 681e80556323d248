#include "plugin/state/CPluginState.h"

#include "SkinEngine/model/CSkinModel.h"
#include "foundation/Runtime/RegisterObjects.h"
#include "foundation/Serialization/CMemDataObject.h"
#include "plugin/state/InputsState.h"
#include "tests/plugin/TestProduct.h"

#include <gmock/gmock.h>

namespace Vantor::Audio::Plugin {
namespace {

using DataModel::Objects::IDynamicPropertyValue;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

const Runtime::TRegisterObjects<IDynamicPropertyValue, CTestPropertyValue> kRegistered;

/// What a state defines, as the filter, host and editor see it.
struct CContent {
    double bypass = 0;
    double param = 1;
    std::string text = "default";
    double curve = 0;
    double surface = 0;
    int property = 0;
    int skin = 0;
    std::string name = "Default";
    bool operator==(const CContent&) const = default;

    friend void PrintTo(const CContent& content, std::ostream* out) {
        *out << content.bypass << ' ' << content.param << ' ' << content.text << ' '
             << content.curve << ' ' << content.surface << ' ' << content.property << ' '
             << content.skin << ' ' << content.name;
    }
};

struct CStatefulInstance : CInstance {
    CStatefulInstance() : CInstance({.inputObjects = 1}) {}

    CInputObjects& GetObjects() { return core.GetInputs().GetObjects(); }

    void Set(const CContent& content) {
        params.GetItem(0).SetValue(content.bypass);
        params.GetItem(1).SetValue(content.param);
        GetObjects().GetStrings().GetItem(0).SetValue(content.text.c_str());
        GetObjects().GetCurves().GetItem(0).SetValue(Math::CConstantFunction(content.curve));
        GetObjects().GetSurfaces().GetItem(0).SetValue(
            Math::CConstantBinaryFunction(content.surface));
        GetObjects().GetCustomProperties().GetItem(0).SetValue(
            CTestPropertyValue(content.property));
        gui.skin = content.skin;
    }

    CContent Get() {
        const auto property = GetObjects().GetCustomProperties().GetItem(0).GetItem();
        const bool isTest = property->Get().QueryInterface(CTestPropertyValue::kClassId);
        const auto& presets = *gui.connections.presetsManager;
        return {params.GetItem(0).GetValue(),
                params.GetItem(1).GetValue(),
                GetObjects().GetStrings().GetItem(0).GetItem()->Get(),
                GetObjects().GetCurves().GetItem(0).GetItem()->Get().Evaluate(0),
                GetObjects().GetSurfaces().GetItem(0).GetItem()->Get().Evaluate(0, 0),
                isTest ? CTestPropertyValue::From(property->Get()).number : 0,
                gui.skin,
                presets.GetCurrentPresetName().GetString()};
    }
};

const CContent kContent{1, 7.25, "some <text> & \u00fcber", 2.5, 3.5, 42, 5, "Default Settings"};

class CPluginStateTest : public CPluginTest {};

TEST_F(CPluginStateTest, GoesFromOneInstanceToAnother) {
    CStatefulInstance source;
    source.Set(kContent);
    auto& midi = source.core.GetMIDIController().GetInputSettings();
    midi.GetItem(1).SetNumber(99);
    source.gui.connections.useDefaultMIDIInputSettings->SetValue(false);
    const std::string chunk = source.host.GetChunk();
    EXPECT_EQ(chunk, source.host.GetChunk());

    CStatefulInstance target;
    target.TakeEdits();
    EXPECT_TRUE(target.host.SetChunk(chunk));
    EXPECT_EQ(target.Get(), kContent);
    EXPECT_EQ(target.core.GetMIDIController().GetInputSettings().GetItem(1).GetNumber(), 99);
    EXPECT_FALSE(target.gui.connections.useDefaultMIDIInputSettings->GetValue());
    EXPECT_EQ(target.gui.loading, 0);
    for (const auto& edit : target.TakeEdits())
        EXPECT_NE(edit.opcode, audioMasterAutomate) << "a project is no automation";

    // Settings of its own end with a state that wants the user's defaults.
    CStatefulInstance fresh;
    EXPECT_TRUE(target.host.SetChunk(fresh.host.GetChunk()));
    EXPECT_EQ(target.core.GetMIDIController().GetInputSettings().GetItem(1).GetNumber(), 1);
}

TEST_F(CPluginStateTest, TheFilterHearsOfAllInputs) {
    CStatefulInstance source;
    source.Set(kContent);
    CStatefulInstance plugin;
    plugin.host.Resume(48000, 64);
    plugin.host.SetChunk(source.host.GetChunk());
    plugin.Process();
    const DSP::CFilterProperties& received = plugin.filter.received;
    EXPECT_EQ(received.GetParamsValues().GetValue(0), 7.25);
    EXPECT_EQ(received.GetStrings().GetValue(0)->Get(), kContent.text);
    EXPECT_EQ(received.GetCurves().GetValue(0)->Get().Evaluate(0), 2.5);
    EXPECT_EQ(received.GetSurfaces().GetValue(0)->Get().Evaluate(0, 0), 3.5);
    const auto& property =
        CTestPropertyValue::From(received.GetCustomProperties().GetValue(0)->Get());
    EXPECT_EQ(property.number, 42);
    EXPECT_TRUE(property.IsLoaded());
    EXPECT_EQ(property.sampleRate, 48000);
    EXPECT_EQ(property.settings.maxBlockSize, 64);
}

TEST_F(CPluginStateTest, OffersThePreferencesToNewCustomProperties) {
    CStatefulInstance plugin;
    plugin.Set(kContent);
    Serialization::CMemDataObject stored;
    WriteInputs(stored, plugin.core.GetInputs());
    const auto isConnectedWith = [&](AppEngine::ISkinModel* preferences) {
        auto& property = plugin.GetObjects().GetCustomProperties().GetItem(0);
        property.Reset();
        ReadInputs(stored, plugin.core.GetInputs(), 4, {}, preferences);
        return CTestPropertyValue::From(property.GetItem()->Get()).preferences != nullptr;
    };
    AppEngine::CSkinModel preferences(nullptr, nullptr, nullptr);
    EXPECT_TRUE(isConnectedWith(&preferences));
    EXPECT_FALSE(isConnectedWith(nullptr));
}

TEST_F(CPluginStateTest, AnUndoStepLeavesOtherCustomPropertiesAlone) {
    CStatefulInstance plugin;
    int inits = 0;
    CTestPropertyValue value(42);
    value.onInit = [&] { ++inits; };
    plugin.GetObjects().GetCustomProperties().GetItem(0).SetValue(value);
    Serialization::IHistoryManager& history = *plugin.gui.connections.GetHistoryManager();
    for (const double param : {2, 3}) {
        plugin.params.GetItem(1).SetValue(param);
        history.SaveState();
    }
    history.Undo();
    EXPECT_EQ(plugin.params.GetItem(1).GetValue(), 2);
    EXPECT_EQ(inits, 0);
}

// Whatever a document lacks or holds damaged takes its default: nothing of the state before it may
// be left but the MIDI settings.
TEST_F(CPluginStateTest, EveryDocumentDefinesTheWholeState) {
    const CContent param7{.param = 7};
    const CContent objects{.text = "a", .name = "N"};
    const struct {
        const char* document;
        CContent expected;
    } cases[] = {
        {"<Preset/>", {}},
        {"<Other version='4'/>", {}},
        {"<Preset version='4'><inputParams count='9' p0='0' p1='7' p2='3'/></Preset>", param7},
        {"<Preset version='4'><inputParams p1='7'/><inputParams p1='8'/></Preset>", param7},
        {"<Preset version='4'><inputParams count='-1' p0='x' p1=''/></Preset>", {}},
        {"<Preset version='4'><inputParams p0='-inf' p1='nan'/></Preset>", {}},
        {"<Preset version='4'><inputParams p1='1e999'/></Preset>", {}},
        {"<Preset version='4' progName='N'><inputStrings s0='a'/></Preset>", objects},
        {"<Preset version='2' progName='N'><inputStrings s0='a'/></Preset>", {.name = "N"}},
        {"<Preset version='4'><inputCurves count='1'><obj0 isNull='1'/></inputCurves></Preset>",
         {}},
        {"<Preset version='4'><inputCurves><obj0 isNull='0' type='{no class}'/></inputCurves>"
         "<inputCustomProperties><obj0 isNull='0'/></inputCustomProperties></Preset>",
         {}},
        {"<Preset version='4'><inputCurves><obj0 isNull='0' "
         "type='{72E2E475-5248-41cb-BBE2-9E1F1E4BAF30}'/></inputCurves></Preset>",
         {}},
        {"<Preset version='4'><GUI skin='3'/><model/></Preset>", {.skin = 3}},
    };
    CStatefulInstance plugin;
    for (const auto& [document, expected] : cases) {
        plugin.Set(kContent);
        EXPECT_TRUE(plugin.host.SetChunk(document)) << document;
        EXPECT_EQ(plugin.Get(), expected) << document;
    }
}

TEST_F(CPluginStateTest, WhatIsNoDocumentChangesNothing) {
    CStatefulInstance plugin;
    plugin.Set(kContent);
    const std::string chunk = plugin.host.GetChunk();
    for (size_t length = 0; length < chunk.size() - 2; length += length < 200 ? 1 : 97)
        EXPECT_FALSE(plugin.host.SetChunk(chunk.substr(0, length))) << length;
    for (const char* text : {"", "\0", "no document", "<?xml version='1.0'?>", "<a"})
        EXPECT_FALSE(plugin.host.SetChunk(text)) << text;
    EXPECT_FALSE(plugin.host.Dispatch(effSetChunk, 0, 10, nullptr));
    EXPECT_EQ(plugin.Get(), kContent);
}

TEST_F(CPluginStateTest, APartThatCannotBeSavedLeavesTheRest) {
    CStatefulInstance plugin;
    plugin.Set(kContent);
    plugin.gui.canSave = false;
    EXPECT_THAT(plugin.host.GetChunk(), HasSubstr("p1=\"7.25\""));
}

TEST_F(CPluginStateTest, UndoRestoresWhatChanged) {
    CStatefulInstance plugin;
    auto& history = *plugin.gui.connections.historyManager;
    history.SaveState();
    plugin.params.GetItem(1).SetValue(5);
    history.SaveState();
    plugin.Set(kContent);
    history.SaveState();
    plugin.TakeEdits();

    history.Undo();
    EXPECT_EQ(plugin.Get(), (CContent{.param = 5, .name = "Default Settings"}));
    EXPECT_THAT(plugin.TakeEdits(), Not(IsEmpty())) << "the host can record it";
    history.Undo();
    EXPECT_EQ(plugin.params.GetItem(1).GetValue(), 1);
    history.Redo();
    history.Redo();
    EXPECT_EQ(plugin.Get(), kContent);
}

// The filter's own state, which the flangers lack, is stored with the rest since version 4.
TEST_F(CPluginStateTest, HoldsTheFiltersOwnState) {
    struct CFilter : CTestFilter, Serialization::ISerializable {
        Serialization::ISerializable* GetInternalState() override { return this; }
        bool Serialize(Serialization::IWriteDataStream& stream) const override {
            return stream.WriteInt("seed", seed);
        }
        bool DeSerialize(const Serialization::IReadDataStream& stream) override {
            return stream.ReadInt("seed", seed);
        }
        int seed = 0;
    };
    CInstance plugin(std::make_unique<CFilter>());
    int& seed = static_cast<CFilter&>(plugin.filter).seed;
    plugin.host.Resume(48000, 64);
    plugin.Process();
    seed = 3;
    const std::string chunk = plugin.host.GetChunk();
    seed = 4;
    EXPECT_TRUE(plugin.host.SetChunk("<Preset version='3'><internalDSPState seed='9'/></Preset>"));
    EXPECT_EQ(seed, 4);
    EXPECT_TRUE(plugin.host.SetChunk(chunk));
    EXPECT_EQ(seed, 3);
}

} // namespace
} // namespace Vantor::Audio::Plugin
