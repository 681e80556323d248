#include "foundation/System/threads/CMessageLoop.h"
#include "plugin/MIDI/CConstMIDICCMessageTimerProxy.h"
#include "plugin/MIDI/CMIDICCMessage.h"
#include "plugin/MIDI/CMIDICCSetting.h"
#include "plugin/MIDI/CMIDIEvent.h"
#include "plugin/MIDI/CMIDILearner.h"
#include "tests/datamodel/EventLog.h"
#include "tests/foundation/System/Fixtures.h"

#include <gtest/gtest.h>

#include <optional>

namespace Vantor::Audio::Plugin {
namespace {

using DataModel::CEventLog;
using System::CManualTimers;

TEST(CMIDIEvent, ReadsAndWritesItsParts) {
    using namespace MIDI;
    CMIDIEvent event;
    const struct {
        unsigned char status;
        int type;
        int channel;
    } cases[] = {{0x80, kNoteOff, 0},       {0x9F, kNoteOn, 15},    {0xB3, kControlChange, 3},
                 {0xC1, kProgramChange, 1}, {0xA2, kOtherEvent, 2}, {0xE0, kOtherEvent, 0},
                 {0xF8, kOtherEvent, 8},    {0x00, kOtherEvent, 0}};
    for (const auto& expected : cases) {
        event.GetData()[0] = expected.status;
        EXPECT_EQ(expected.type, GetEventType(event)) << int(expected.status);
        EXPECT_EQ(expected.channel, GetChannel(event)) << int(expected.status);
    }

    event.GetData()[0] = 0x99;
    SetEventType(event, kOtherEvent);
    EXPECT_EQ(0x99, event.GetData()[0]);
    SetEventType(event, kControlChange);
    EXPECT_EQ(0xB9, event.GetData()[0]);
    SetChannel(event, -1); // an output without a channel sends on the last one
    EXPECT_EQ(0xBF, event.GetData()[0]);
    SetData1(event, 7);
    SetData2(event, 128 + 5);
    EXPECT_EQ(7, GetData1(event));
    EXPECT_EQ(5, GetData2(event));

    event.SetSize(2);
    SetData2(event, 1);
    EXPECT_EQ(-1, GetData2(event));
    EXPECT_EQ(5, event.GetData()[2]);
}

TEST(CMIDICCMessage, TellsChangesAndReceipts) {
    CMIDICCMessage message;
    CEventLog log;
    log.Listen(message.GetChangedEvent(), "changed");
    log.Listen(message.GetReceivedEvent(), "received");
    message.SetNumber(7);
    EXPECT_EQ("changed received", log.Take());
    message.SetNumber(7);
    EXPECT_EQ("received", log.Take());

    CMIDICCMessage source;
    source.Set(2, 7, 100, false);
    message.CopyFrom(source, false);
    EXPECT_EQ("changed received", log.Take());
    EXPECT_EQ(2, message.GetChannel());
    EXPECT_EQ(100, message.GetValue());
    message.CopyFrom(source, false);
    EXPECT_EQ("received", log.Take());
    message.CopyFrom(source, true);
    EXPECT_EQ("changed received", log.Take());
}

TEST(CConstMIDICCMessageTimerProxy, TellsOncePerTick) {
    CManualTimers timers;
    CMIDICCMessage message;
    {
        CConstMIDICCMessageTimerProxy proxy(message, timers);
        CEventLog log;
        log.Listen(proxy.GetChangedEvent(), "changed");
        log.Listen(proxy.GetReceivedEvent(), "received");
        message.Set(1, 7, 1, true);
        message.Set(1, 7, 2, true);
        EXPECT_EQ("", log.Take());
        EXPECT_EQ(2, proxy.GetValue());
        timers.Tick(2);
        EXPECT_EQ("received changed", log.Take());

        EXPECT_EQ(50, timers.periods.begin()->second);
        proxy.SetRefreshTime(200);
        ASSERT_EQ(1u, timers.periods.size());
        EXPECT_EQ(200, timers.periods.begin()->second);
        message.SetValue(2);
        timers.Tick();
        EXPECT_EQ("received", log.Take());
    }
    EXPECT_TRUE(timers.periods.empty());
    message.SetValue(3);
}

TEST(CMIDILearner, FollowsWhateverMovesUntilItEnds) {
    CMIDICCMessage message;
    CMIDICCSetting setting;
    {
        CMIDILearner learner(message, setting, false);
        message.Set(3, 7, 1, true);
        EXPECT_EQ(0, setting.GetNumber());
        learner.SetEnabled(true);
        message.Set(3, 7, 2, true);
        message.Set(4, 10, 1, true);
        message.Set(4, 120, 0, true); // "All Sound Off", an order to the channel
    }
    message.Set(5, 11, 1, true);
    EXPECT_EQ(10, setting.GetNumber());
    EXPECT_EQ(4, setting.GetChannel());
}

// The audio thread receives while the editor learns on its own thread.
TEST(CMIDILearnerThreads, LearnsTheLastController) {
    CMIDICCMessage message;
    CMIDICCSetting setting;
    System::CEvent hasLearned(false);
    System::CLambda check([&] {
        if (setting.GetNumber() == 119) hasLearned.Set();
    });
    setting.GetChangedEvent().ConnectRef(&check);

    System::CMessageLoop editor;
    ASSERT_TRUE(editor.Start());
    std::optional<CConstMIDICCMessageTimerProxy> proxy;
    std::optional<CMIDILearner> learner;
    const auto run = [&](std::function<void()> function) {
        editor.InvokeSync(new System::CLambda(std::move(function)), true);
    };
    run([&] {
        proxy.emplace(message, editor).SetRefreshTime(1);
        learner.emplace(*proxy, setting, true);
    });
    for (int i = 0; i < 120 * 20; ++i)
        message.Set(1, i % 120, i % 127, true);
    EXPECT_TRUE(hasLearned.Wait(-1));
    run([&] {
        learner.reset();
        proxy.reset();
    });
}

} // namespace
} // namespace Vantor::Audio::Plugin
