/*
 * Checks the list that offers a bank of legacy presets to the plugin. Loading an entry reports its
 * index to the IPresetFileLoader, switches the bypass off and applies the values to the host's
 * parameters inside gestures. What the values mean depends on the preset's format: 0 sets them, 1
 * picks which parameters get a random value, and 2 leaves the parameters alone. The fixture itself
 * plays the loader and logs the events of three parameters, the bypass and two others.
 */
#include "plugin/presets/CAudioPluginLegacyPresets.h"

#include "datamodel/Objects/captured/CCaptureParam.h"
#include "dsp/CLegacyPresets.h"
#include "foundation/CoreUtilities/TCollection.h"
#include "plugin/editor/CGUIConnections.h"
#include "plugin/presets/IPresetFileLoader.h"
#include "tests/datamodel/EventLog.h"

#include <gmock/gmock.h>

namespace Vantor::Audio::Plugin {
namespace {

using testing::ElementsAre;

class CAudioPluginLegacyPresetsTest : public testing::Test, protected IPresetFileLoader {
protected:
    CAudioPluginLegacyPresetsTest() {
        for (auto& param : params_.GetStorage()) {
            param.GetInfo().SetMax(10);
            param.SetValue(1);
            log_.ListenTo(param);
        }
        log_.Take();
    }

    // Remembers the index so that a test can see which preset was reported; -1 means none yet.
    void SetCurrentPreset(int index) override { current_ = index; }
    bool LoadPreset(const char*) override { return false; }

    /// The bypass first.
    std::vector<double> GetValues() const {
        std::vector<double> values;
        for (const auto& param : params_.GetStorage())
            values.push_back(param.GetValue());
        return values;
    }

    static DSP::CLegacyPreset MakePreset(int format, std::vector<double> values) {
        return {format, "Name", "",
                DSP::CParamsValues(static_cast<int>(values.size()), values.data())};
    }

    CoreUtilities::TDynamicCollection<DataModel::Objects::CCaptureParam,
                                      DataModel::Objects::ICaptureParam,
                                      Containers::IVector<DataModel::Objects::ICaptureParam>,
                                      Core::TNCDynamicVector<DataModel::Objects::CCaptureParam>>
        params_{3};
    DataModel::CEventLog log_;
    CGUIConnections connections_;
    int current_ = -1;
};

TEST_F(CAudioPluginLegacyPresetsTest, SetParametersByGestures) {
    // The values start with the parameter after the bypass, so {0.5, 3} belongs to parameters 1
    // and 2.
    const DSP::CLegacyPreset presets[] = {MakePreset(0, {0.5, 3}), MakePreset(1, {0, 1}),
                                          MakePreset(2, {7, 7}), MakePreset(0, {2})};
    const DSP::CLegacyPresets bank(4, presets);
    CAudioPluginLegacyPresets list(bank, *this, connections_);
    ASSERT_EQ(4, list.GetCount());
    EXPECT_STREQ("Name", list.GetItem(1).GetName());

    list.GetItem(1).Load(); // the host's parameters are not there yet
    EXPECT_EQ(1, current_);
    // Set after the list was built, so the list has to look the parameters up at each load.
    connections_.inputParams = &params_;
    list.GetItem(0).Load();
    EXPECT_THAT(GetValues(), ElementsAre(0, 0.5, 3));
    // All three parameters change, the bypass from 1 to 0, and each has a gesture of its own.
    EXPECT_EQ("begin value end begin value end begin value end", log_.Take());

    list.GetItem(1).Load();
    EXPECT_EQ(0.5, GetValues()[1]);
    // Only the last parameter, marked with 1, gets a new value. The other gesture stays without
    // one because nothing changes in it.
    EXPECT_EQ("begin end begin value end", log_.Take());
    const double random = GetValues()[2];
    EXPECT_TRUE(random >= 0 && random <= 10);

    params_.GetItem(0).SetValue(1);
    list.GetItem(2).Load();
    // The two 7s are not applied, but the bypass set just before goes back to 0.
    EXPECT_THAT(GetValues(), ElementsAre(0, 0.5, random));
    list.GetItem(3).Load(); // has no value for the last parameter
    EXPECT_THAT(GetValues(), ElementsAre(0, 2, random));
}

} // namespace
} // namespace Vantor::Audio::Plugin
