#include "plugin/MIDI/CMIDICCSetting.h"

#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/history/CIncrementalHistoryManager.h"
#include "plugin/MIDI/CMIDIController.h"
#include "tests/datamodel/EventLog.h"

#include <gtest/gtest.h>

#include <limits>

namespace Vantor::Audio::Plugin {
namespace {

using DataModel::CEventLog;
using DataModel::Objects::EParamValueCurve;
using Serialization::CMemDataObject;

void Fill(IMIDICCSetting& setting) {
    setting.SetMIDIEnabled(true);
    setting.SetType(kNoteType);
    setting.SetChannel(5);
    setting.SetNumber(74);
    setting.SetAutomationEnabled(true);
    setting.SetCurve(EParamValueCurve::SquareRoot);
    setting.SetMin(-20);
    setting.SetMax(0.1);
}

void ExpectFilled(const IMIDICCSetting& setting) {
    EXPECT_TRUE(setting.IsMIDIEnabled());
    EXPECT_EQ(kNoteType, setting.GetType());
    EXPECT_EQ(5, setting.GetChannel());
    EXPECT_EQ(74, setting.GetNumber());
    EXPECT_TRUE(setting.IsAutomationEnabled());
    EXPECT_EQ(EParamValueCurve::SquareRoot, setting.GetCurve());
    EXPECT_EQ(-20, setting.GetMin());
    EXPECT_EQ(0.1, setting.GetMax());
}

TEST(CMIDICCSetting, TellsRealChangesOnly) {
    CMIDICCSetting setting;
    CEventLog log;
    log.Listen(setting.GetChangedEvent(), "changed");
    setting.SetNumber(7);
    setting.SetNumber(7);
    setting.SetMin(std::numeric_limits<double>::quiet_NaN());
    EXPECT_EQ("changed", log.Take());
    EXPECT_EQ(0, setting.GetMin());
}

TEST(CMIDICCSetting, ComesBackFromARecordAndFromCopies) {
    CMIDICCSetting setting;
    Fill(setting);
    CMemDataObject record;
    EXPECT_TRUE(setting.Serialize(record));

    CInputMIDICCSetting read;
    CEventLog log;
    log.Listen(read.GetChangedEvent(), "changed");
    EXPECT_TRUE(read.DeSerialize(record));
    ExpectFilled(read);
    EXPECT_TRUE(read.DeSerialize(record));
    EXPECT_EQ("changed", log.Take());

    const IMIDICCSetting& source = setting;
    ExpectFilled(CMIDICCSetting(source));
    CMIDIController controller(2, 1);
    Fill(controller.GetInputSettings().GetItem(0));
    CopyMIDICCSettings(controller.GetInputSettings(), controller.GetOutputSettings());
    ExpectFilled(controller.GetOutputSettings().GetItem(0));
}

TEST(CMIDICCSetting, ReadsOldAndDamagedRecords) {
    CMemDataObject record;
    record.WriteInt("channel", 2);
    record.WriteInt("number", 3);
    record.WriteBool("enabled", true);
    record.WriteString("curve", "exp");
    record.WriteDouble("min", std::numeric_limits<double>::infinity());
    record.WriteDouble("max", 9);
    record.WriteString("type", "Note");

    CInputMIDICCSetting setting;
    Fill(setting);
    setting.SetAutomationEnabled(false);
    setting.SetMIDIEnabled(false);
    EXPECT_FALSE(setting.DeSerialize(record)); // without a version
    EXPECT_EQ(2, setting.GetChannel());
    EXPECT_TRUE(setting.IsMIDIEnabled());
    EXPECT_TRUE(setting.IsAutomationEnabled()); // always on for inputs then
    EXPECT_EQ(EParamValueCurve::Linear, setting.GetCurve());
    EXPECT_EQ(-20, setting.GetMin()); // would make the parameter's value no number
    EXPECT_EQ(9, setting.GetMax());

    setting.SetType(kCCType);
    record.WriteInt("version", 1);
    setting.DeSerialize(record);
    EXPECT_EQ(kCCType, setting.GetType());
    record.WriteInt("version", 2);
    record.WriteString("curve", "Exp");
    record.WriteDouble("min", 1);
    EXPECT_TRUE(setting.DeSerialize(record));
    EXPECT_EQ(kNoteType, setting.GetType());
    EXPECT_EQ(EParamValueCurve::Exp, setting.GetCurve());
    record.WriteString("type", "note");
    EXPECT_FALSE(setting.DeSerialize(record));
    EXPECT_EQ(kNoteType, setting.GetType());

    setting.SetType(9);
    EXPECT_FALSE(setting.Serialize(record));
}

TEST(CMIDICCSetting, KeepsItsCurveWhenSomethingElseIsUndone) {
    CMIDICCSetting setting;
    Fill(setting);
    Serialization::CIncrementalHistoryManager history(&setting);
    history.SetIncremental(true);
    history.SaveState();
    setting.SetNumber(1);
    history.SaveState();
    history.Undo();
    ExpectFilled(setting);
}

TEST(CMIDICCSetting, DecidesWhichControllersToFollow) {
    CInputMIDICCSetting setting;
    setting.SetNumber(7);
    EXPECT_FALSE(FollowsController(setting, 1, 7));
    setting.SetMIDIEnabled(true);
    EXPECT_TRUE(FollowsController(setting, 1, 7));
    EXPECT_TRUE(FollowsController(setting, 16, 7));
    EXPECT_FALSE(FollowsController(setting, 1, 8));
    setting.SetChannel(5);
    EXPECT_TRUE(FollowsController(setting, 5, 7));
    EXPECT_FALSE(FollowsController(setting, 6, 7));
    setting.SetType(kNoteOnOffType);
    EXPECT_FALSE(FollowsController(setting, 5, 7));
}

} // namespace
} // namespace Vantor::Audio::Plugin
