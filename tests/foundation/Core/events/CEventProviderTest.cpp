/*
 * Checks what an event does when its listeners change it while it is calling them: they
 * disconnect, connect, notify again or delete the event. Each listener appends its letter to a
 * shared log and then runs an action, so the log shows the order of the calls. The typed tests run
 * once for the event without an argument and once for the one with an int, and state where the two
 * differ.
 */
#include "foundation/Core/events/CEventProvider.h"

#include "foundation/Core/events/TArgEventProvider.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>

namespace Vantor::Core {
namespace {

/// Notes its name in a log and then does what the test wants.
class CListener : public ICommand, public TIArgCommand<int> {
public:
    // Without an action the listener just logs. The log is held by reference and must outlive the
    // listener.
    CListener(std::string& log, char name, std::function<void()> action = {})
        : log_(log), name_(name), action_(std::move(action)) {}

    void Execute() override {
        log_ += name_;
        if (action_) action_();
    }
    // The value is ignored, so a listener leaves the same trace with either kind of event.
    void Execute(int) override { Execute(); }

private:
    std::string& log_;
    char name_;
    std::function<void()> action_;
};

/// The rules that both kinds of events share.
template <class Provider>
class Events : public testing::Test {
protected:
    // Selects the form of Notify, and the expected result in the tests where the two kinds differ.
    static constexpr bool kHasArgument = !std::is_same_v<Provider, CEventProvider>;

    void Notify() {
        if constexpr (kHasArgument)
            provider->Notify(1);
        else
            provider->Notify();
    }
    // The log is cleared first, so the result covers one notification. Actions that notify again
    // call Notify instead, as clearing here would lose the letters of the outer round.
    std::string NotifyAndGetCalls() {
        log.clear();
        Notify();
        return log;
    }

    // Held by pointer so that a listener can delete the event in the middle of a notification.
    std::unique_ptr<Provider> provider = std::make_unique<Provider>();
    std::string log;
};
using Providers = testing::Types<CEventProvider, TArgEventProvider<int>>;
TYPED_TEST_SUITE(Events, Providers);

TYPED_TEST(Events, ListenersDisconnectWhileTheyAreCalled) {
    auto& provider = *this->provider;
    CListener a(this->log, 'a'), d(this->log, 'd');
    CListener c(this->log, 'c', [&] { provider.DisconnectAll(&a); });
    // b removes itself and its successor c while the event is at b, and the round must go on with
    // d: "abd". That leaves a and d.
    CListener b(this->log, 'b', [&] {
        provider.DisconnectAll(&b);
        provider.DisconnectAll(&c);
    });
    for (auto* listener : {&a, &b, &c, &d})
        provider.Connect(listener);

    EXPECT_EQ(this->NotifyAndGetCalls(), "abd");
    // c now comes last, after a and d. It removes a, which has already been called in this round
    // and is missing from the next.
    provider.Connect(&c);
    EXPECT_EQ(this->NotifyAndGetCalls(), "adc");
    EXPECT_EQ(this->NotifyAndGetCalls(), "dc");
}

TYPED_TEST(Events, ListenersConnectedWhileNotifyingAreCalledToo) {
    auto& provider = *this->provider;
    CListener b(this->log, 'b');
    CListener a(this->log, 'a', [&] { provider.Connect(&b); });
    provider.Connect(&a);
    EXPECT_EQ(this->NotifyAndGetCalls(), "ab");
    // a connected b once in each round, so b now has two connections and is called for both.
    EXPECT_EQ(this->NotifyAndGetCalls(), "abb");
}

TYPED_TEST(Events, ReconnectingListenersDoNotKeepANotificationGoing) {
    auto& provider = *this->provider;
    CListener* listeners[2];
    // Replaces both connections from inside a call. If the event followed every new connection, a
    // round would never end; it has to stop after a.
    const auto reconnect = [&] {
        for (auto* listener : listeners)
            provider.DisconnectAll(listener);
        for (auto* listener : listeners)
            provider.Connect(listener);
    };
    CListener a(this->log, 'a', reconnect), b(this->log, 'b', reconnect);
    listeners[0] = &a;
    listeners[1] = &b;
    reconnect();
    EXPECT_EQ(this->NotifyAndGetCalls(), "a");
    EXPECT_EQ(this->NotifyAndGetCalls(), "a");
}

TYPED_TEST(Events, ARunningListenerIsNotCalledAgain) {
    auto& provider = *this->provider;
    CListener x(this->log, 'x'), y(this->log, 'y');
    // x and a run, then a's nested round calls x, skips the running a and calls y. The outer round
    // resumes behind a, where y may be due once more.
    CListener a(this->log, 'a', [&] { this->Notify(); });
    for (auto* listener : {&x, &a, &y})
        provider.Connect(listener);
    // With an argument both notifications reach the last listener; without, the nested one will do.
    const std::string calls = this->kHasArgument ? "xaxyy" : "xaxy";
    EXPECT_EQ(this->NotifyAndGetCalls(), calls);
    // The same result again shows that a does not stay marked as running.
    EXPECT_EQ(this->NotifyAndGetCalls(), calls);
}

TYPED_TEST(Events, ListenersMoveWhileNotificationsAreNested) {
    auto& provider = *this->provider;
    CListener x(this->log, 'x'), y(this->log, 'y');
    // Removing x moves the remaining listeners forward while the outer round stands at a, and b
    // does the same one level deeper by removing a. The positions of the rounds under way must
    // follow: a's round reaches b, and b's round skips b itself and reaches y.
    CListener a(this->log, 'a', [&] {
        provider.DisconnectAll(&x);
        this->Notify();
    });
    CListener b(this->log, 'b', [&] {
        provider.DisconnectAll(&a);
        this->Notify();
    });
    for (auto* listener : {&x, &a, &b, &y})
        provider.Connect(listener);
    // Only the start is compared, as y may be called again when the outer rounds resume.
    EXPECT_EQ(this->NotifyAndGetCalls().substr(0, 4), "xaby");
    EXPECT_EQ(this->NotifyAndGetCalls().substr(0, 2), "by");
}

TYPED_TEST(Events, AListenerMayDeleteTheEvent) {
    CListener b(this->log, 'b');
    CListener a(this->log, 'a', [&] { this->provider.reset(); });
    // The outer listener starts a nested round, in which a deletes the event. Two calls of Notify
    // are then still active on the deleted object; both must end without touching it, so b is not
    // called.
    CListener outer(this->log, 'o', [&] { this->Notify(); });
    for (auto* listener : {&outer, &a, &b})
        this->provider->Connect(listener);
    EXPECT_EQ(this->NotifyAndGetCalls(), "oa");
}

TEST(CEventProvider, ADisabledEventIsNotMadeUpFor) {
    std::string log;
    CListener a(log, 'a');
    CEventProvider provider;
    provider.Connect(&a);
    provider.Enable(false);
    // This notification is dropped, not kept until the event is enabled again.
    provider.Notify();
    provider.Enable(true);
    EXPECT_EQ(log, "");
    provider.Notify();
    EXPECT_EQ(log, "a");
}

TYPED_TEST(Events, DisconnectDestroysOnRequest) {
    auto& provider = *this->provider;
    using Command = std::conditional_t<TestFixture::kHasArgument, TIArgCommand<int>, ICommand>;
    // CListener implements both command interfaces, so the pointer has the type that this provider
    // accepts.
    Command* command = new CListener(this->log, 'a');
    provider.Connect(command);
    provider.ConnectRef(command);
    provider.Disconnect(command, false);
    // One connection of two is undone, or both.
    EXPECT_EQ(this->NotifyAndGetCalls(), this->kHasArgument ? "" : "a");
    provider.DisconnectAll(command);
    // The command has no connection left, but is still destroyed on request. The caller's pointer
    // becomes null, which makes the repeated call below harmless.
    provider.Disconnect(command, true);
    EXPECT_EQ(command, nullptr);
    provider.Disconnect(command, true);
}

} // namespace
} // namespace Vantor::Core
