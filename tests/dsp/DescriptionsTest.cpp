/*
 * Checks the classes that describe filters, packages, presets and channels. They mostly hold texts
 * and numbers, so the tests are about missing texts, what a copy takes over, and which setters
 * raise the changed event.
 */
#include "dsp/CFilterProductInfo.h"
#include "dsp/CLegacyPresets.h"
#include "dsp/CPackageInfo.h"
#include "dsp/CProcessInfo.h"
#include "foundation/Core/events/TCommand.h"

#include <gtest/gtest.h>

using namespace Vantor;
using namespace Vantor::Audio::DSP;

namespace {

TEST(CFilterProductInfo, AnnouncesChangesOnly) {
    struct {
        void Count() { ++count; }
        int count = 0;
    } listener;
    // Declared before the info, so that the event is destroyed before the command it points to.
    Core::TCommand command(&listener, &decltype(listener)::Count);
    CFilterProductInfo info(nullptr, "A", "1", "", nullptr, 5, "");
    info.GetChangedEvent().Connect(&command);

    // Setting what is already there raises no event, and a null vendor counts as the missing one.
    info.SetName("A");
    info.SetVendor(nullptr);
    info.SetCategory(5);
    EXPECT_EQ(listener.count, 0);
    info.SetName("B");
    info.SetCategory(7);
    EXPECT_EQ(listener.count, 2);
    // The event is raised once for each text that differs. The category is 7 on both sides and
    // adds nothing.
    info.CopyFrom(CFilterProductInfo("", "A", "2", "", "", 7, ""));
    EXPECT_EQ(listener.count, 5) << "name, short name and version";
}

TEST(CFilterProductInfo, TheNameServesAsShortName) {
    const CFilterProductInfo info("", "A", "", "", "", 5, "");
    EXPECT_STREQ(info.GetShortName(), "A");
    // A copy takes the short name as it reads at that moment, so renaming the copy no longer
    // changes it.
    CFilterProductInfo copy(info);
    copy.SetName("B");
    EXPECT_STREQ(copy.GetShortName(), "A");
    EXPECT_EQ(copy.GetCategory(), 5);
}

TEST(CPackageInfo, HasEmptyTextsForNone) {
    Audio::Plugin::CPackageInfo info(nullptr, nullptr, nullptr);
    EXPECT_STREQ(info.GetFamilyName(), "");
    info.CopyFrom(Audio::Plugin::CPackageInfo("vendor", "family", "edition"));
    EXPECT_STREQ(info.GetVendor(), "vendor");
    EXPECT_STREQ(info.GetFamilyName(), "family");
    EXPECT_STREQ(info.GetSubName(), "edition");
}

TEST(CLegacyPresets, CountsFormats) {
    const double values[] = {1, 2};
    // The first field is the format: 0, 1 and 0 make two presets of format 0.
    const CLegacyPreset source[] = {{0, "A", nullptr, CParamsValues(2, values)},
                                    {1, nullptr, "text", CParamsValues()},
                                    {0, "C", "", CParamsValues(3)}};
    const CLegacyPresets presets(3, source);
    EXPECT_EQ(presets.GetCount(), 3);
    EXPECT_EQ(presets.GetFormat0Count(), 2);
    EXPECT_EQ(presets.GetPreset(0)->GetParamsValues().GetValue(1), 2);
    // Index 2 lies behind the two values given and reads as 0.
    EXPECT_EQ(presets.GetPreset(0)->GetParamsValues().GetValue(2), 0);
    // A missing preset name stays null, whereas the package texts above turn into empty ones.
    EXPECT_EQ(presets.GetPreset(1)->GetName(), nullptr);
}

TEST(CProcessInfo, NamesItsChannels) {
    const CProcessInfo plain(1, 2);
    EXPECT_STREQ(plain.GetName(), "Main");
    EXPECT_STREQ(plain.GetInputs().GetItem(0).GetName(), "In");
    EXPECT_STREQ(plain.GetOutputs().GetItem(1).GetName(), "Out");
    EXPECT_EQ(plain.GetInputBuses().GetCount(), 0);
    EXPECT_EQ(plain.GetConfigurations().GetCount(), 0);
    // Without configurations there is no default one, which -1 stands for.
    EXPECT_EQ(plain.GetDefaultConfigurationIndex(), -1);

    const CInputInfo names[] = {CInputInfo("L"), CInputInfo("R", "the right one")};
    CProcessInfo info(2, 1, names);
    info.GetInputBuses().GetStorage().Resize(1, true);
    info.GetInputBuses().GetStorage()[0].CopyFrom(CBusInfo("Stereo", 0, 1));
    const CProcessInfo copy(info);
    EXPECT_STREQ(copy.GetInputs().GetItem(0).GetName(), "L");
    EXPECT_STREQ(copy.GetInputs().GetItem(1).GetComment(), "the right one");
    // First and last channel both belong to the bus, so 0 to 1 covers two channels.
    EXPECT_EQ(copy.GetInputBuses().GetItem(0).GetLastChannel(), 1);
}

} // namespace
