#include "datamodel/Objects/captured/IAction.h"
#include "foundation/Serialization/CMemDataObject.h"
#include "platform/appkit/views/NSApplication.h"
#include "plugin_gui/CEditorRecord.h"
#include "tests/plugin_gui/EditorFixture.h"

#include <gmock/gmock.h>

#include <atomic>
#include <future>
#include <thread>

namespace Vantor::Audio::Plugin {
namespace {

using platform::testing::AnswerNextModalRun;
using platform::testing::AnswerNextPanel;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

constexpr const char* kInvalidSkin = "Error Could not load skin. Please choose a valid skin file.";

class EditorSkins : public EditorTest {
protected:
    /// The parser's report, the editor's message, and the question for another file.
    void AnswerBrokenSkin(const std::string& otherFile) {
        platform::testing::AnswerNextAlert("OK");
        ReadNextMessage();
        AnswerNextPanel(otherFile);
    }

    /// The state of an instance with a skin of its own, on page 7.
    std::string MakeState(const std::string& skin) {
        CEditedPlugin other;
        other.Open();
        SetPresetSkin(other, skin);
        other.Set("page", 7);
        return other.host.GetChunk();
    }

    std::string GetGlobalSkin() {
        return CEditedPlugin().editor.plugin.defaultSettings->GetSkinFile().GetString();
    }

    CEditedPlugin plugin;
};

TEST_F(EditorSkins, AreLoadedOnceForTheSizeAndTheWindow) {
    ERect* rect = nullptr;
    plugin.host.Dispatch(effEditGetRect, 0, 0, &rect);
    EXPECT_EQ(rect->right, kFactoryWidth);
    plugin.Open();
    EXPECT_EQ(plugin.editor.loads, 1);
    EXPECT_EQ(plugin.GetWindow()->contentView()->Subviews().size(), 1u);
    EXPECT_FALSE(plugin.GetWindow()->contentView()->Subviews().front()->isHidden());
}

TEST_F(EditorSkins, ThatAreTooWideForTheHostsRectangleFillIt) {
    WriteSkin("factory.xml", 40000);
    ERect* rect = nullptr;
    plugin.host.Dispatch(effEditGetRect, 0, 0, &rect);
    EXPECT_GT(rect->right, 10000);
}

// In a process of its own, in which no other test has opened anything.
TEST_F(EditorSkins, NeedNoFontsUntilTheyAreOpened) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto exitWithFontsMapped = [&] {
        plugin.host.SetChunk(plugin.host.GetChunk());
        plugin.host.Dispatch(effEditIdle);
        std::exit(Read("/proc/self/maps").find("/fontconfig/") != std::string::npos);
    };
    EXPECT_EXIT(exitWithFontsMapped(), testing::ExitedWithCode(0), "");
}

TEST_F(EditorSkins, KeepTheirValuesWhileTheEditorIsClosed) {
    plugin.Open();
    plugin.Set("page", 3);
    plugin.Close();
    EXPECT_FALSE(plugin.editor.GetNativeHandle());
    CEditedPlugin other;
    other.host.SetChunk(plugin.host.GetChunk());
    for (CEditedPlugin* instance : {&plugin, &other}) {
        instance->Open();
        EXPECT_EQ(instance->Get("page"), 3);
    }
}

TEST_F(EditorSkins, SeeTheProductsVariablesBeforeThePlugIns) {
    Write(home / "factory.xml", R"(<SKIN width="$PLUGIN_VERSION$" height="10"/>)");
    plugin.editor.SetSkinVariable("PLUGIN_VERSION", "77");
    plugin.Open();
    EXPECT_EQ(plugin.GetWidth(), 77);
}

TEST_F(EditorSkins, BelongToThePresetWhenTheUserSaysSo) {
    plugin.Open();
    plugin.host.TakeCalls();
    SetPresetSkin(plugin, WriteSkin("wide.xml", 200));
    EXPECT_THAT(plugin.host.TakeCalls(),
                ElementsAre(VSTHost::CHostCall{audioMasterSizeWindow, 200, 40, 0},
                            VSTHost::CHostCall{audioMasterUpdateDisplay, 0, 0, 0}));
    EXPECT_TRUE(plugin.IsModified());

    plugin.Run("Undo");
    EXPECT_EQ(plugin.GetWidth(), kFactoryWidth);
    plugin.Run("Redo");
    EXPECT_EQ(plugin.GetWidth(), 200);
    plugin.Choose({"Use Global Skin"});
    EXPECT_EQ(plugin.GetWidth(), kFactoryWidth);
    EXPECT_THAT(plugin.host.GetChunk(), Not(HasSubstr("wide.xml")));
}

TEST_F(EditorSkins, ComeBackWithTheirValuesAfterABrokenOneWasTried) {
    plugin.Open();
    plugin.Set("page", 3);
    const std::string broken = WriteSkin("broken.xml", 200, R"(<PARAM_TEXT param_id="none"/>)");
    plugin.Choose({"Set Preset Skin..."}, [&] {
        AnswerNextPanel(broken);
        AnswerBrokenSkin("");
    });
    EXPECT_THAT(messages, ElementsAre(kInvalidSkin));
    EXPECT_EQ(plugin.GetWidth(), kFactoryWidth);
    EXPECT_EQ(plugin.Get("page"), 3);
}

TEST_F(EditorSkins, FindAPictureThatWasMissingAtFirst) {
    Write(home / "factory.xml", R"(<SKIN><IMAGE image="late.png"/></SKIN>)");
    plugin.Open();
    EXPECT_NE(plugin.GetWidth(), 200);
    plugin.editor.SetRect({Core::C2DPoint(), Core::C2DSize(200, 40)});
    ASSERT_TRUE(platform::testing::WritePng(plugin.GetWindow(), home / "late.png"));
    plugin.editor.SetRect({Core::C2DPoint(), Core::C2DSize(20, 20)});
    plugin.Close();
    plugin.Open();
    EXPECT_EQ(plugin.GetWidth(), 200);
}

TEST_F(EditorSkins, TakeThePlaceAndTheOpacityThatTheyAreGiven) {
    Write(home / "factory.xml", R"(<SKIN width="10" height="10" window.opacity="0.5"/>)");
    plugin.Open();
    EXPECT_EQ(plugin.editor.GetOpacity(), 0.5);
    plugin.editor.SetRect({Core::C2DPoint(5, 6), Core::C2DSize(70, 80)});
    EXPECT_EQ(plugin.editor.GetSize(), Core::C2DSize(70, 80));
    EXPECT_EQ(plugin.GetWindow()->frame().size, (NSSize{75, 86}));
}

TEST_F(EditorSkins, FallBackFromThePresetsToTheGlobalAndTheFactorys) {
    plugin.host.SetChunk(MakeState(WriteSkin("gone.xml", 200)));
    std::filesystem::remove(home / "gone.xml");
    plugin.editor.plugin.defaultSettings->SetSkinFile((home / "gone too.xml").c_str());
    AnswerBrokenSkin("");
    ReadNextMessage();
    platform::testing::AnswerNextAlert("OK");
    ReadNextMessage();
    plugin.Open();
    EXPECT_THAT(messages, ElementsAre(kInvalidSkin, "Information Loading global skin.",
                                      HasSubstr("Loading factory default skin instead.")));
    EXPECT_EQ(plugin.GetWidth(), kFactoryWidth);
    EXPECT_EQ(plugin.Get("page"), 7);
    EXPECT_THAT(plugin.host.GetChunk(), Not(HasSubstr("gone.xml")));
    EXPECT_EQ(GetGlobalSkin(), home / "factory.xml");
}

TEST_F(EditorSkins, GetTheirValuesBackAfterTheyWereMissing) {
    const std::string own = R"(<PARAM id="own" max="9" persistent="true"/>)";
    plugin.Open();
    SetPresetSkin(plugin, WriteSkin("gone.xml", 200, own));
    plugin.Set("own", 5);
    plugin.Close();
    std::filesystem::remove(home / "gone.xml");
    AnswerBrokenSkin("");
    ReadNextMessage();
    plugin.Open();
    plugin.Set("page", 3);
    plugin.Click(50, 20);
    plugin.Run("Undo");

    CEditedPlugin later;
    later.host.SetChunk(plugin.host.GetChunk());
    later.Open();
    SetPresetSkin(later, WriteSkin("gone.xml", 200, own));
    EXPECT_EQ(later.Get("own"), 5);
    // Those of a skin that the user leaves go with it.
    later.Choose({"Use Global Skin"});
    EXPECT_THAT(later.host.GetChunk(), Not(HasSubstr("\"own\"")));
}

TEST_F(EditorSkins, StayChosenWhenNobodySawTheBoxes) {
    const std::string state = MakeState(WriteSkin("gone.xml", 200));
    IAudioPluginDefaultSettings& settings = *plugin.editor.plugin.defaultSettings;
    settings.SetSkinFile((home / "gone.xml").c_str());
    settings.Save();
    std::filesystem::remove(home / "gone.xml");
    plugin.host.SetChunk(state);
    // As without a screen. For each of the two skins a report and an error, and the information.
    for (int box = 0; box < 5; ++box)
        AnswerNextModalRun([] { NSApplication::sharedApplication()->keyWindow()->close(); });
    ERect* rect = nullptr;
    plugin.host.Dispatch(effEditGetRect, 0, 0, &rect);
    EXPECT_EQ(rect->right, kFactoryWidth);
    EXPECT_EQ(GetGlobalSkin(), home / "gone.xml");
    EXPECT_EQ(plugin.host.GetChunk(), state);
}

TEST_F(EditorSkins, ReplaceABrokenGlobalOneForAllInstances) {
    Write(home / "factory.xml", "<SKIN");
    AnswerBrokenSkin(WriteSkin("wide.xml", 200));
    plugin.Open();
    EXPECT_EQ(plugin.GetWidth(), 200);
    EXPECT_EQ(GetGlobalSkin(), home / "wide.xml");
}

TEST_F(EditorSkins, FollowTheGlobalOneOfAnotherHostWhenTheOldOneIsGone) {
    const auto choose = [](CEditedPlugin& instance, const std::string& file) {
        IAudioPluginDefaultSettings& settings = *instance.editor.plugin.defaultSettings;
        settings.Load();
        settings.SetSkinFile(file.c_str());
        settings.Save();
    };
    const std::string old = WriteSkin("old.xml", 120);
    choose(plugin, old);
    plugin.Open();
    CEditedPlugin other;
    choose(other, WriteSkin("fresh.xml", 140));

    // Not by an Undo, though the user has looked at the global settings.
    plugin.Choose({"Global Settings..."}, [] { platform::testing::AnswerNextAlert("Cancel"); });
    plugin.Click(60, 20);
    plugin.Run("Undo");
    EXPECT_EQ(plugin.GetWidth(), 120);

    CEditedPlugin late;
    choose(late, old);
    choose(other, home / "fresh.xml");
    std::filesystem::remove(old);
    late.Open();
    EXPECT_EQ(late.GetWidth(), 140);
    EXPECT_EQ(GetGlobalSkin(), home / "fresh.xml");
}

TEST_F(EditorSkins, LeaveOneEmptyViewWhenNoneLoads) {
    Write(home / "factory.xml", "<SKIN");
    AnswerBrokenSkin("");
    platform::testing::AnswerNextAlert("OK");
    ReadNextMessage();
    plugin.Open();
    EXPECT_THAT(messages, ElementsAre(kInvalidSkin, HasSubstr("Please reinstall the software.")));

    WriteSkin("factory.xml", kFactoryWidth);
    NSView* hostView = plugin.GetWindow()->contentView();
    EXPECT_TRUE(plugin.editor.Open(hostView));
    EXPECT_EQ(hostView->Subviews().size(), 1u);
    EXPECT_EQ(plugin.GetWidth(), kFactoryWidth);
}

TEST(EditorRecord, FindsItsSkinInAnotherInstallation) {
    Serialization::CMemDataObject values;
    CEditorRecord written("/here/data", values), read("/there/data", values);
    written.SetUsesGlobalSkin(false);
    for (const auto& [file, found] :
         {std::pair{"/here/data/Skins/x.xml", "/there/data/Skins/x.xml"},
          {"/here/database/x.xml", "/here/database/x.xml"}}) {
        written.SetSkinFile(file);
        Serialization::CMemDataObject state;
        written.Serialize(state);
        read.Read(state, nullptr);
        EXPECT_EQ(read.GetSkinChoice(), (CSkinChoice{false, found}));
    }
}

TEST_F(EditorSkins, AreNeverPresets) {
    for (const char* name : {"Warm.preset", "Warm.PRESET"})
        WriteSkin(name, 200);
    for (const char* name : {"Warm.preset", "Warm.PRESET", "Warm.preset/"}) {
        Serialization::CMemDataObject state;
        state.WriteBool("useDefault", false);
        state.WriteString("skinFile", (home / name).c_str());
        plugin.editor.DeSerialize(state);
        plugin.Open();
        EXPECT_EQ(plugin.GetWidth(), kFactoryWidth) << name;
        plugin.Close();
    }
}

TEST(EditorRecord, TakesOnlyWhatAnOldStateTells) {
    Serialization::CMemDataObject values;
    CEditorRecord record("/data", values);
    record.SetUsesGlobalSkin(false);
    record.SetSkinFile("/mine.xml");
    Serialization::CMemDataObject state;
    state.WriteString("skinFile", "other.xml");
    state.WriteBool("changedSincePresetLoaded", true);
    record.Read(state, nullptr);
    EXPECT_EQ(record.GetSkinChoice().file, "/mine.xml");
    EXPECT_FALSE(record.IsModified());
    EXPECT_FALSE(record.IsReloadDue());
}

class EditorStateThreads : public EditorSkins {
protected:
    template <class Function>
    static auto OnHostThread(Function function) {
        return std::async(std::launch::async, function).get();
    }
    void Load(const std::string& state) {
        OnHostThread([&] { plugin.host.SetChunk(state); });
    }
    std::string Save() {
        return OnHostThread([&] { return plugin.host.GetChunk(); });
    }

    const std::string wideState = MakeState(WriteSkin("wide.xml", 200));
};

TEST_F(EditorStateThreads, SavesWhatTheSkinShows) {
    plugin.Open();
    plugin.Set("page", 3);
    const std::string saved = Save();
    EXPECT_EQ(saved, plugin.host.GetChunk());
    Load(wideState);
    Load(saved);
    plugin.Wait();
    EXPECT_EQ(plugin.Get("page"), 3);
}

TEST_F(EditorStateThreads, KeepsAStateThatTheSkinHasNotSeenYet) {
    plugin.Open();
    Load(wideState);
    EXPECT_EQ(plugin.GetWidth(), kFactoryWidth);
    EXPECT_FALSE(plugin.IsModified());
    EXPECT_EQ(Save(), wideState);
    EXPECT_EQ(plugin.host.GetChunk(), wideState);

    plugin.Close();
    plugin.Open();
    EXPECT_EQ(plugin.GetWidth(), 200);
    EXPECT_EQ(plugin.Get("page"), 7);
    EXPECT_TRUE(plugin.IsModified());
}

TEST_F(EditorStateThreads, NeverWaitsForADialog) {
    Write(home / "factory.xml", "<SKIN");
    AnswerNextModalRun([&] {
        Load(Save());
        platform::testing::Type(NSApplication::sharedApplication()->keyWindow(), "\r");
    });
    ReadNextMessage();
    AnswerNextPanel(home / "wide.xml");
    plugin.Open();
    EXPECT_EQ(plugin.GetWidth(), 200);
}

TEST_F(EditorStateThreads, KeepsTheSkinUntilItsDialogIsClosed) {
    plugin.Open();
    AnswerNextModalRun([&] {
        Load(wideState);
        // Behind the calls that the host's thread has posted.
        CFRunLoopGetCurrent()->Post([&] {
            EXPECT_EQ(plugin.GetWidth(), kFactoryWidth);
            platform::testing::Type(NSApplication::sharedApplication()->keyWindow(), "\x1B");
        });
    });
    plugin.Run("SavePreset");
    EXPECT_EQ(plugin.GetWidth(), 200);
    EXPECT_EQ(plugin.Get("page"), 7);
    EXPECT_TRUE(plugin.editor.model->IsEnabled());
}

TEST_F(EditorStateThreads, WinsOverWhatTheUserWasAskedMeanwhile) {
    const std::string plainState = plugin.host.GetChunk();
    const std::string broken = WriteSkin("broken.xml", 300, "<");
    const auto interrupt = [&](const std::string& answer) {
        AnswerNextModalRun([&, answer] {
            EXPECT_THAT(Save(), HasSubstr(R"(useDefault="1")"));
            Load(wideState);
            platform::testing::Type(NSApplication::sharedApplication()->keyWindow(), answer);
            if (answer.size() > 1)
                platform::testing::Type(NSApplication::sharedApplication()->keyWindow(), "\r");
        });
    };
    const auto choose = [&](const std::function<void()>& answers) {
        plugin.Open();
        plugin.Choose({"Set Preset Skin..."}, answers);
    };
    const std::function<void()> roads[] = {
        [&] { choose([&] { interrupt("\x1B"); }); },
        [&] { choose([&] { interrupt(WriteSkin("other.xml", 300)); }); },
        [&] { choose([&] { AnswerNextPanel(broken), interrupt("\r"); }); },
        [&] {
            Write(home / "factory.xml", "<SKIN");
            platform::testing::AnswerNextAlert("OK");
            ReadNextMessage();
            interrupt("\x1B");
            plugin.Open();
        }};
    for (const auto& road : roads) {
        SCOPED_TRACE(&road - roads);
        Load(plainState);
        road();
        EXPECT_EQ(plugin.GetWidth(), 200);
        EXPECT_EQ(Save(), wideState);
        plugin.Close();
    }
}

TEST_F(EditorStateThreads, FollowsAHostThatLoadsAndSavesWhileItPlaysAndTheUserEdits) {
    const std::string plainState = plugin.host.GetChunk();
    plugin.host.Resume(44100, 64);
    plugin.Open();
    {
        constexpr int kLoads = 40;
        std::atomic<int> loads = 0;
        const std::jthread audio([&](std::stop_token stop) {
            float samples[64] = {};
            for (float* channel = samples; !stop.stop_requested(); std::this_thread::yield()) {
                plugin.host.SetParameter(1, float(loads % 10) / 10);
                plugin.host.Process(&channel, &channel, 64);
            }
        });
        const std::jthread states([&] {
            while (loads < kLoads) {
                plugin.host.SetChunk(++loads % 2 ? wideState : plainState);
                plugin.host.GetChunk();
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
            }
        });
        for (int round = 0; round < 10 || loads < kLoads; ++round) {
            plugin.Set("page", round % 10);
            plugin.Click(plugin.GetWidth() / 2, 20);
            plugin.Run("Undo");
            if (round % 3 != 0) continue;
            plugin.Close();
            plugin.Open();
        }
    }
    Load(wideState);
    plugin.Wait();
    EXPECT_EQ(plugin.GetWidth(), 200);
    EXPECT_EQ(plugin.Get("page"), 7);
}

TEST_F(EditorStateThreads, ComesAndGoesOnAnotherThreadWhileOtherEditorsWork) {
    plugin.Open();
    auto other = OnHostThread([] { return std::make_unique<CEditedPlugin>(); });
    other->Open();
    other->Close();
    const std::jthread host([&] {
        other.reset();
        const CEditedPlugin another;
    });
    plugin.Wait();
    plugin.Close();
    plugin.Open();
}

TEST_F(EditorStateThreads, IsClosedWithItsEditorOpenWhileAnotherIsIdled) {
    plugin.Open();
    for (int round = 0; round < 5; ++round) {
        auto other = std::make_unique<CEditedPlugin>();
        other->Open();
        other->host.SetParameter(0, 1);
        std::atomic<bool> isGone = false;
        const std::jthread host([&] {
            other.reset();
            isGone = true;
        });
        while (!isGone) {
            platform::SkipTime(0.05);
            plugin.host.Dispatch(effEditIdle);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    EXPECT_THAT(NSApplication::sharedApplication()->Windows(), ElementsAre(plugin.GetWindow()));
}

TEST_F(EditorStateThreads, WorksOnTheThreadThatOpensItWhoeverAskedForItsSize) {
    OnHostThread([&] {
        ERect* rect = nullptr;
        plugin.host.Dispatch(effEditGetRect, 0, 0, &rect);
    });
    plugin.Open();
    Load(wideState);
    plugin.Wait();
    EXPECT_EQ(plugin.GetWidth(), 200);
}

} // namespace
} // namespace Vantor::Audio::Plugin
