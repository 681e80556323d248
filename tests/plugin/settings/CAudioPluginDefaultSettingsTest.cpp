#include "plugin/settings/CAudioPluginDefaultSettings.h"

#include "datamodel/Objects/descriptions/CParamInfo.h"
#include "plugin/settings/CAudioPluginDllFilePaths.h"
#include "plugin/settings/FolderPaths.h"
#include "plugin/settings/TAudioPluginConfig.h"
#include "tests/datamodel/EventLog.h"
#include "tests/plugin/FilesTest.h"

#include <limits>

namespace Vantor::Audio::Plugin {
namespace {

using DataModel::CEventLog;

/// So many parameters from -2 to 3.
class CInfos : public CoreUtilities::TDynamicCollection<
                   DataModel::Objects::CParamInfo, DataModel::Objects::IConstParamInfo,
                   Containers::IConstVector<DataModel::Objects::IConstParamInfo>> {
public:
    explicit CInfos(int count) : TDynamicCollection(count) {
        for (auto& info : GetStorage()) {
            info.SetMin(-2);
            info.SetMax(3);
        }
    }
};

class CAudioPluginDefaultSettingsTest : public CFilesTest {
protected:
    CAudioPluginDefaultSettingsTest() { settings.SetParamInfos(CInfos(3), CInfos(2)); }

    std::unique_ptr<CAudioPluginDefaultSettings> LoadAgain() const {
        auto loaded = std::make_unique<CAudioPluginDefaultSettings>(paths);
        loaded->SetParamInfos(CInfos(3), CInfos(2));
        loaded->Load();
        return loaded;
    }

    static void SetInputNumber(IAudioPluginDefaultSettings& target, int index, int number) {
        TMIDICCSettings<CMIDICCSetting> inputs(3);
        target.GetInputCCSettings(inputs);
        inputs.GetItem(index).SetNumber(number);
        target.SetInputCCSettings(inputs);
    }
    int GetInputNumber(const IAudioPluginDefaultSettings& source, int index) const {
        TMIDICCSettings<CMIDICCSetting> copies(3);
        source.GetInputCCSettings(copies);
        return copies.GetItem(index).GetNumber();
    }

    const CAudioPluginDllFilePaths paths{nullptr};
    const char* const file = paths.GetGlobalPreferencesFilePath();
    CAudioPluginDefaultSettings settings{paths};
};

TEST_F(CAudioPluginDefaultSettingsTest, MapParametersToControllersInTheirOrder) {
    const struct {
        bool isInput;
        int params, index, channel, number;
    } cases[] = {
        {true, 3, 0, 0, 0},     {true, 128, 127, 0, 127}, {true, 129, 0, 1, 0},
        {true, 130, 129, 2, 1}, {true, 2049, 2048, 1, 0}, {false, 2, 0, 1, 1},
        {false, 2, 1, 1, 2},    {false, 128, 127, 2, 0},
    };
    for (const auto& expected : cases) {
        const CInfos infos(expected.params);
        settings.SetParamInfos(infos, infos);
        TMIDICCSettings<CMIDICCSetting> copies(expected.params);
        expected.isInput ? settings.GetInputCCSettings(copies)
                         : settings.GetOutputCCSettings(copies);
        const IMIDICCSetting& setting = copies.GetItem(expected.index);
        EXPECT_EQ(expected.channel, setting.GetChannel()) << expected.params;
        EXPECT_EQ(expected.number, setting.GetNumber()) << expected.params;
        EXPECT_EQ(expected.isInput, setting.IsAutomationEnabled());
        EXPECT_FALSE(setting.IsMIDIEnabled());
        EXPECT_EQ(-2, setting.GetMin());
        EXPECT_EQ(3, setting.GetMax());
    }
}

TEST_F(CAudioPluginDefaultSettingsTest, ComeBackFromTheirFile) {
    CEventLog log;
    log.Listen(settings.GetInputCCSettingsChangedEvent(), "inputs");
    log.Listen(settings.GetOutputRefreshRateChangedEvent(), "rate");
    TMIDICCSettings<CMIDICCSetting> inputs(5);
    inputs.GetItem(1).SetNumber(74);
    settings.SetInputCCSettings(inputs);
    settings.SetOutputRefreshRate(25);
    settings.SetOutputRefreshRate(25);
    EXPECT_EQ("inputs rate", log.Take());
    EXPECT_FALSE(std::filesystem::exists(file));
    settings.Save();

    const auto loaded = LoadAgain();
    EXPECT_EQ(74, GetInputNumber(*loaded, 1));
    EXPECT_EQ(25, loaded->GetOutputRefreshRate());
    EXPECT_STREQ(paths.GetFactoryDefaultSkinPath(), loaded->GetSkinFile());
    EXPECT_NE(std::string::npos, Read(file).find("skinFile=\"Skins/default.xml\""));

    settings.SetSkinFile("/elsewhere/skin.xml");
    settings.Save();
    EXPECT_STREQ("/elsewhere/skin.xml", LoadAgain()->GetSkinFile());
}

TEST_F(CAudioPluginDefaultSettingsTest, KeepTheDefaultsForWhatTheFileDoesNotTell) {
    const struct {
        const char* text;
        int number;
        double rate;
    } cases[] = {
        {"", 1, 50},
        {"not XML", 1, 50},
        {"<Other version=\"3\" outputRefreshRate=\"25\"><inputCCSettings itemCount=\"-7\">"
         "<item1 version=\"3\" number=\"9\"/></inputCCSettings></Other>",
         9, 25},
        {"<GlobalSettings version=\"2\" outputRefreshRate=\"25\"/>", 1, 50},
        {"<GlobalSettings version=\"3\" outputRefreshRate=\"-25\"/>", 1, 50},
        {"<GlobalSettings version=\"3\" outputRefreshRate=\"1e-9\"/>", 1, 50},
        {"<GlobalSettings version=\"3\" outputRefreshRate=\"nan\"/>", 1, 50},
        {"<GlobalSettings version=\"3\" outputRefreshRate=\"inf\"/>", 1, 50},
    };
    for (const auto& expected : cases) {
        Write(file, expected.text);
        const auto loaded = LoadAgain();
        EXPECT_EQ(expected.number, GetInputNumber(*loaded, 1)) << expected.text;
        EXPECT_EQ(expected.rate, loaded->GetOutputRefreshRate()) << expected.text;
        EXPECT_STREQ(paths.GetFactoryDefaultSkinPath(), loaded->GetSkinFile());
    }
    settings.SetOutputRefreshRate(std::numeric_limits<double>::quiet_NaN());
    EXPECT_EQ(50, settings.GetOutputRefreshRate());
}

TEST_F(CAudioPluginDefaultSettingsTest, KeepWhatTwoHostsStoreInTurns) {
    const auto other = LoadAgain();
    SetInputNumber(settings, 1, 74);
    EXPECT_TRUE(settings.Save());

    CEventLog log;
    log.Listen(other->GetInputCCSettingsChangedEvent(), "inputs");
    log.Listen(other->GetOutputRefreshRateChangedEvent(), "rate");
    SetInputNumber(*other, 2, 75);
    other->SetSkinFile("/elsewhere/skin.xml");
    log.Take();
    EXPECT_TRUE(other->Save());
    EXPECT_EQ("inputs rate", log.Take());
    settings.SetOutputRefreshRate(25);
    EXPECT_TRUE(settings.Save());
    other->Load();

    const auto later = LoadAgain();
    for (const CAudioPluginDefaultSettings* host : {&settings, other.get(), later.get()}) {
        EXPECT_EQ(74, GetInputNumber(*host, 1));
        EXPECT_EQ(75, GetInputNumber(*host, 2));
        EXPECT_EQ(25, host->GetOutputRefreshRate());
        EXPECT_STREQ("/elsewhere/skin.xml", host->GetSkinFile());
    }
}

TEST_F(CAudioPluginDefaultSettingsTest, HoldForTheSessionWhenTheyCannotBeStored) {
    EXPECT_TRUE(settings.Save());
    std::filesystem::permissions(file, std::filesystem::perms::owner_read);
    settings.SetOutputRefreshRate(25);
    EXPECT_FALSE(settings.Save());
    settings.Load();
    EXPECT_EQ(25, settings.GetOutputRefreshRate());

    std::filesystem::permissions(file, std::filesystem::perms::owner_all);
    EXPECT_TRUE(settings.Save());
    EXPECT_EQ(25, LoadAgain()->GetOutputRefreshRate());
    Write(file, "damaged");
    settings.Load();
    EXPECT_EQ(25, settings.GetOutputRefreshRate());
}

TEST_F(CAudioPluginDefaultSettingsTest, AreReadOnceForAllInstances) {
    settings.SetOutputRefreshRate(25);
    settings.Save();
    TAudioPluginConfig<CAudioPluginDllFilePaths> config(nullptr);
    EXPECT_EQ(50, config.GetDefaultSettings().GetOutputRefreshRate());
    config.Initialize(CInfos(3), CInfos(2));
    EXPECT_EQ(25, config.GetDefaultSettings().GetOutputRefreshRate());

    settings.SetOutputRefreshRate(30);
    settings.Save();
    config.Initialize(CInfos(1), CInfos(1));
    EXPECT_EQ(25, config.GetDefaultSettings().GetOutputRefreshRate());
    EXPECT_EQ(2, GetInputNumber(config.GetDefaultSettings(), 2));
}

} // namespace
} // namespace Vantor::Audio::Plugin
