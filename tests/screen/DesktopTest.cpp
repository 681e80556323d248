// Our windows in a host's, under a window manager, with a real pointer and keyboard.
// WINDOW_MANAGER in the environment names another command than openbox; the tests that switch
// desktops need one that unmaps what is out of sight.

#include "platform/appkit/controls/NSButton.h"
#include "platform/appkit/desktop/NSScreen.h"
#include "platform/appkit/menus/MenuTracker.h"
#include "platform/appkit/views/Embedding.h"
#include "tests/platform/appkit/TestView.h"
#include "tests/platform/appkit/VirtualScreen.h"
#include "tests/platform/appkit/server/x11/TestHost.h"

#include <gmock/gmock.h>
#include <sys/prctl.h>

#include <algorithm>
#include <chrono>
#include <optional>

namespace {

using namespace platform::appkit;
using platform::Ref;
using ::testing::Contains;
using ::testing::Not;

NSApplication& Application() {
    return *NSApplication::sharedApplication();
}

void TurnOurLoop() {
    Application().Turn(0.01);
}

// Unlike TurnOurLoop, waits without handling any of our events, for tests where our side must not
// have heard of something yet.
void Sleep() {
    poll(nullptr, 0, 10);
}

// Asks first and waits after, so a condition that already holds costs no turn; after 30 seconds it
// gives up. The condition may act as well as ask, as those that show the host or move the pointer
// do, and then it must bear being repeated.
bool Eventually(const std::function<bool()>& condition, void (*meanwhile)() = TurnOurLoop) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        meanwhile();
    }
    return true;
}

void Use(const std::string& input) {
    // xdotool has a connection of its own, and the server could serve it before requests that
    // still lie in our buffer.
    WindowServer::Get().Flush();
    // Returns when xdotool has ended. A failure is noted, but the test goes on.
    EXPECT_EQ(std::system(("xdotool " + input).c_str()), 0);
}

// Gives 0, which is no window in X, while the window has no counterpart on the server.
xcb_window_t NumberOf(const NSWindow* window) {
    return window->OnServer() ? window->OnServer()->Number() : 0;
}

// Runs on the screen that DISPLAY names, without the settings of whoever runs the tests.
class WindowManager {
public:
    WindowManager() : process_(fork()) {
        // The parent is done here. The child goes on and must not get back into the tests.
        if (process_ != 0) return;
        // Covers a test program that dies without running the destructor: the kernel then kills
        // the child. The setting survives the exec below.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        // The inner exec replaces the shell by the window manager, so process_ is the manager's
        // own number and the kill in the destructor reaches it.
        execlp("sh", "sh", "-c",
               "unset XDG_CONFIG_HOME XDG_CACHE_HOME SESSION_MANAGER;"
               "HOME=/dev/null exec ${WINDOW_MANAGER:-openbox} >/dev/null 2>&1",
               nullptr);
        // Reached only if sh could not be started; _exit skips the exit handlers inherited from
        // the tests.
        _exit(127);
    }
    ~WindowManager() {
        kill(process_, SIGKILL);
        // Collects the killed child, which would otherwise stay as a zombie.
        waitpid(process_, nullptr, 0);
    }

private:
    const pid_t process_;
};

// A window with one view that has the keyboard and notes what it hears.
struct Dialog {
    explicit Dialog(const PixelRect& place) {
        // The Ref owns the window, and it is closed twice, after Run and in the destructor, so
        // closing must not release it.
        window->setReleasedWhenClosed(false);
        window->initWithContentRect(FromScreenPixels(place), NSTitledWindowMask,
                                    NSBackingStoreBuffered, true);
        view = MakeTestView(window->contentView(), window->contentView()->bounds());
        window->makeFirstResponder(view);
    }
    ~Dialog() { window->close(); }

    // The user acts while it waits for him, and closes it then.
    void Run(const std::function<void()>& user) const {
        // Set up before the modal run, which does not return until it is ended. An ASSERT that
        // fails in user leaves only user, so the window is still closed after it. Runs may be
        // nested, as a question's within a panel's.
        Application().AnswerNextModalRun([&] {
            user();
            window->close();
        });
        Application().runModalForWindow(window);
    }

    const Ref<NSWindow> window = Ref<NSWindow>::Adopt(platform::Create<NSWindow>());
    TestViewRef view;
};

// Gives each test a fresh host with an editor of ours in it, while the screen and the window
// manager serve the whole suite. The helpers ask the server through the host's own connection, so
// they see what another client sees and not what our side believes.
class Desktop : public ::testing::Test {
protected:
    // Beside the host, wherever a window manager puts that.
    static constexpr PixelRect kLarge{{500, 380}, {280, 200}};
    static constexpr PixelRect kSmall{{600, 450}, {100, 60}}; // in the middle of the large one

    static void SetUpTestSuite() {
        // The order matters: the connection and the manager need the screen. As statics they end
        // in reverse, the manager first.
        static const VirtualScreen screen;
        static const X11Connection keeper; // a screen starts anew when its last client leaves
        static const WindowManager manager;
    }

    void SetUp() override {
        // A window manager that is still starting may miss a request.
        ASSERT_TRUE(Eventually([&] {
            // Repeated on each round until the manager lists the host.
            host.Show(true);
            return IsManaged(host.topLevel) && host.Sees(host.foreign);
        }));
        // Desktops count from 0, so tests can go to desktop 1 to put everything out of sight.
        Use("set_num_desktops 2");
        embedded.emplace(host.foreign);
        editor = MakeTestView(embedded->View(), {{0, 0}, {80, 60}});
        editor->window()->makeFirstResponder(editor);
        ASSERT_TRUE(AwaitShown(editor->window()));
    }

    std::vector<uint32_t> Stack() {
        // The manager keeps this list of the windows it manages from the lowest to the highest.
        return host.Items(host.connection.Screen().root, "_NET_CLIENT_LIST_STACKING");
    }
    bool IsManaged(xcb_window_t window) { return std::ranges::count(Stack(), window); }
    bool LiesAbove(xcb_window_t upper, xcb_window_t lower) {
        const std::vector<uint32_t> stack = Stack();
        // Looks for upper from lower onwards. In the stack 3, 7, 9, window 9 lies above 3, but 3
        // does not lie above 9. If either is missing the result is false.
        return std::find(std::ranges::find(stack, lower), stack.end(), upper) != stack.end();
    }
    xcb_window_t Focused() {
        const XcbPointer<xcb_get_input_focus_reply_t> reply(xcb_get_input_focus_reply(
            host.connection, xcb_get_input_focus(host.connection), nullptr));
        return reply->focus;
    }
    bool AwaitShown(const NSWindow* window) {
        return Eventually([&] {
            return host.Sees(NumberOf(window)) &&
                   (window->Kind() != WindowKind::Normal || IsManaged(NumberOf(window)));
        });
    }
    bool AwaitFocus(const NSWindow* window) {
        // The server's focus and our key window change at different times, so both have to agree
        // before a test types anything.
        return AwaitShown(window) &&
               Eventually([&] { return Focused() == NumberOf(window) && window->isKeyWindow(); });
    }
    static bool Hears(const TestViewRef& view, const char* what) {
        // Counts whole entries, so "down" does not match "key down". An old entry counts too:
        // clear the log before waiting for the same thing again.
        return Eventually([&] { return std::ranges::count(view->log, what); });
    }
    bool IsUnderPointer(xcb_window_t wanted) {
        xcb_window_t window = host.connection.Screen().root;
        // Goes down from the root to whichever child holds the pointer. With client 9 in frame 5,
        // the root gives 5 and 5 gives 9. Another window on top leads down a different branch,
        // which ends in 0.
        while (window && window != wanted) {
            const XcbPointer<xcb_query_pointer_reply_t> reply(xcb_query_pointer_reply(
                host.connection, xcb_query_pointer(host.connection, window), nullptr));
            window = reply ? reply->child : 0;
        }
        return window;
    }
    // Below the title bar, as soon as the window manager shows nothing of its own there.
    void UseAt(const NSWindow* window, const std::string& input) {
        EXPECT_TRUE(Eventually(
            [&] {
                // Moved anew on each round, as the window may still be on its way to its final
                // place.
                Use("mousemove --window " + std::to_string(NumberOf(window)) + " 20 40");
                return IsUnderPointer(NumberOf(window));
            },
            Sleep));
        // Several xdotool commands can be chained in one input; they then follow each other
        // without a turn of our loop in between.
        Use(input);
    }

    Host host;
    // Optional, so that a test can take the embedded window away and make another in the same
    // host.
    std::optional<HostWindow> embedded;
    TestViewRef editor;
};

TEST_F(Desktop, KeepsAQuestionAboveThePanelThatAsksIt) {
    const Dialog panel(kLarge), question(kSmall);
    panel.Run([&] {
        ASSERT_TRUE(AwaitFocus(panel.window));
        question.Run([&] {
            ASSERT_TRUE(AwaitFocus(question.window));
            EXPECT_EQ(host.Property(NumberOf(question.window), "WM_TRANSIENT_FOR"),
                      NumberOf(panel.window));
            // The question blocks both its panel and the host's editor, so a click on either has
            // to bring the keyboard back to the question.
            for (const NSWindow* blocked : {panel.window.Get(), editor->window()}) {
                // The focus is taken away first; otherwise the wait after the click would succeed
                // even if the click did nothing.
                ASSERT_TRUE(Eventually([&] {
                    host.Focus(host.topLevel); // the window manager may come after us
                    return !question.window->isKeyWindow();
                }));
                UseAt(blocked, "click 1");
                ASSERT_TRUE(AwaitFocus(question.window));
                EXPECT_TRUE(LiesAbove(NumberOf(question.window), NumberOf(panel.window)));
            }
        });
        // With the question closed, the panel is no longer blocked and gets the keys itself.
        ASSERT_TRUE(AwaitFocus(panel.window));
        Use("key Escape");
        EXPECT_TRUE(Hears(panel.view, "key down"));
    });
    // Looked at after the runs: neither blocked view may have received the clicks.
    EXPECT_THAT(panel.view->log, Not(Contains("down")));
    EXPECT_THAT(editor->log, Not(Contains("down")));
}

// Some window managers let nothing take the focus from a window that was used later.
TEST_F(Desktop, GivesTheKeysBackToADialogAfterAClickOnAnotherEditor) {
    const Dialog settings(kLarge);
    settings.Run([&] {
        ASSERT_TRUE(AwaitFocus(settings.window));
        Host second;
        const HostWindow embeddedThere(second.foreign);
        // An editor in a second host, so the click gives the window manager another top-level
        // window to focus.
        const TestViewRef other = MakeTestView(embeddedThere.View(), {{0, 0}, {80, 60}});
        UseAt(other->window(), "click 1 sleep 0.3"); // the window manager comes first,
        ASSERT_TRUE(AwaitFocus(settings.window));
        Use("sleep 0.3 key a"); // and may come again
        EXPECT_TRUE(Hears(settings.view, "key down"));
    });
}

TEST_F(Desktop, KeepsADialogThatWasShownBeforeItsRunAboveAllOfTheHost) {
    Host mixer;
    const Dialog about(kLarge);
    about.window->orderFront(nullptr);
    WindowServer::Get().Flush();
    // The window manager has it, but we have not heard of that yet.
    ASSERT_TRUE(Eventually([&] { return IsManaged(NumberOf(about.window)); }, Sleep));
    about.Run([&] {
        ASSERT_TRUE(AwaitFocus(about.window));
        // Waits for the state on the server, since the window was shown before its run began and
        // gets it only afterwards.
        ASSERT_TRUE(Eventually([&] {
            return std::ranges::count(host.Items(NumberOf(about.window), "_NET_WM_STATE"),
                                      host.connection.Atom("_NET_WM_STATE_ABOVE"));
        }));
        Use("windowactivate " + std::to_string(mixer.topLevel));
        // Shows that the manager has carried out the raise. Without this wait the next check could
        // pass simply because nothing had moved yet.
        ASSERT_TRUE(Eventually([&] { return LiesAbove(mixer.topLevel, host.topLevel); }));
        EXPECT_TRUE(LiesAbove(NumberOf(about.window), mixer.topLevel));
    });
}

TEST_F(Desktop, LetsTheUserTypeIntoABoxThatADialogOpens) {
    const Dialog settings(kLarge), box(kSmall);
    settings.Run([&] {
        ASSERT_TRUE(AwaitFocus(settings.window));
        // Opened as an ordinary window while the modal run of settings goes on, not with a run of
        // its own.
        box.window->makeKeyAndOrderFront(nullptr);
        ASSERT_TRUE(AwaitFocus(box.window));
        EXPECT_TRUE(LiesAbove(NumberOf(box.window), NumberOf(settings.window)));
        Use("key 5");
        EXPECT_TRUE(Hears(box.view, "key down"));
    });
    // The box was tied to the dialog; once that is closed, it has to be tied to the host instead.
    EXPECT_TRUE(Eventually([&] {
        return host.Property(NumberOf(box.window), "WM_TRANSIENT_FOR") == host.topLevel;
    })) << "it has outlived the dialog";
}

TEST_F(Desktop, GivesPointerAndKeyboardBackWhenADialogOpensOverAMenu) {
    const auto menu = Ref<NSMenu>::Adopt(platform::Create<NSMenu>());
    menu->addItem(NSMenuItem::separatorItem());
    const Dialog about(kLarge);
    // Answers the run of the menu at the end of the test. The dialog's own run starts inside it,
    // while the menu still holds pointer and keyboard.
    Application().AnswerNextModalRun([&] {
        about.Run([&] {
            ASSERT_TRUE(AwaitFocus(about.window));
            UseAt(about.window, "click 1 key a");
            // The click and the key must both reach the dialog, which shows that the menu has let
            // go of both devices.
            EXPECT_TRUE(Hears(about.view, "down") && Hears(about.view, "key down"));
        });
    });
    EXPECT_FALSE(MenuTracker(menu, {{0, 100}, {}}).Run());
}

// Some window managers give the focus to the host when the window that has it disappears.
TEST_F(Desktop, HandsTheFocusOnBeforeAWindowDisappears) {
    const Dialog box(kSmall);
    box.window->makeKeyAndOrderFront(nullptr);
    ASSERT_TRUE(AwaitFocus(box.window));
    // Lets the manager finish giving the box the focus, so that the events watched below come from
    // the closing alone.
    ASSERT_TRUE(Eventually([&] {
        return host.Property(host.connection.Screen().root, "_NET_ACTIVE_WINDOW") ==
               NumberOf(box.window);
    }));
    // Each X client has its own event mask for a window, so the host's connection can watch ours
    // without changing what we receive.
    const uint32_t events = XCB_EVENT_MASK_FOCUS_CHANGE | XCB_EVENT_MASK_STRUCTURE_NOTIFY;
    xcb_change_window_attributes(host.connection, NumberOf(box.window), XCB_CW_EVENT_MASK, &events);
    host.connection.Settle();

    box.window->close();
    ASSERT_TRUE(Eventually([&] { return !IsManaged(NumberOf(box.window)); }));
    // The focus has to leave while the window is still mapped, so this event is awaited before the
    // unmapping.
    ASSERT_TRUE(host.Await(XCB_FOCUS_OUT));
    EXPECT_TRUE(host.Await(XCB_UNMAP_NOTIFY));
    ASSERT_TRUE(AwaitFocus(editor->window()));
    Use("key a");
    EXPECT_TRUE(Hears(editor, "key down"));
}

TEST_F(Desktop, EndsADragWhenTheEditorLeavesSight) {
    // Two ways out of sight: the manager switches desktops, or the host's own window is hidden.
    // With two distances each, that makes four drags.
    const std::function<void(bool)> waysToShow[] = {
        [&](bool show) { Use(show ? "set_desktop 0" : "set_desktop 1"); },
        [&](bool show) { host.Show(show); },
    };
    for (const auto& show : waysToShow) {
        for (const std::string drag : {"2 2", "200 200"}) { // within the editor and out of it
            SCOPED_TRACE(drag);
            // Entries from the round before would satisfy the waits below.
            editor->log.clear();
            UseAt(editor->window(), "mousedown 1");
            ASSERT_TRUE(Hears(editor, "down"));
            Use("mousemove_relative " + drag);
            ASSERT_TRUE(Hears(editor, "drag"));
            show(false);
            EXPECT_TRUE(Hears(editor, "up"));
            // The release was brought about by the disappearance and not by the user, so it must
            // not count as a click.
            EXPECT_EQ(editor->lastEvent->clickCount(), 0);
            // The real button is still down; it has to come up before the next round presses it.
            Use("mouseup 1");
            show(true);
            ASSERT_TRUE(AwaitShown(editor->window()));
        }
    }
}

TEST_F(Desktop, TakesNoMoveForADragAfterAReleaseThatItMissed) {
    const auto area = TrackMouse(editor, editor);
    // Goes straight to our window, so the server reports the next move with no button held. The
    // editor must get its "up" from that, and the move must arrive as "moved".
    platform::testing::Press(editor->window(), {5, 5}); // the screen knows of none
    UseAt(editor->window(), "mousemove_relative 2 2");
    ASSERT_TRUE(Hears(editor, "moved"));
    EXPECT_THAT(editor->log, Contains("up"));
    EXPECT_THAT(editor->log, Not(Contains("drag")));
}

TEST_F(Desktop, LetsGoOfAButtonWithoutAClickWhenItsDialogLeavesSight) {
    const Dialog dialog(kLarge);
    const auto button = Ref<NSButton>::Adopt(platform::Create<NSButton>());
    button->initWithFrame(dialog.view->bounds());
    button->setTarget(editor);
    // The button's action is the editor's mouseUp:, so a click that went through would show as
    // "up" in the editor's log.
    button->setAction(sel_registerName("mouseUp:"));
    dialog.view->addSubview(button);
    dialog.Run([&] {
        ASSERT_TRUE(AwaitFocus(dialog.window));
        // Press and switch go in one call, because our loop cannot return to the test between
        // them.
        UseAt(dialog.window, "mousedown 1 set_desktop 1");
        // The turn that finds the press lasts as long as the button follows the mouse.
        EXPECT_TRUE(Eventually([&] { return !host.Sees(NumberOf(dialog.window)); }));
        platform::testing::Turn();
        // The release comes while the dialog is still on the hidden desktop; then the desktop is
        // switched back.
        Use("mouseup 1 set_desktop 0");
        EXPECT_TRUE(AwaitShown(dialog.window));
    });
    EXPECT_THAT(editor->log, Not(Contains("up")));
}

TEST_F(Desktop, EndsWhatWaitsForAWindowThatIsKilledAndShowsTheEditorAgain) {
    // The first takes our whole connection along.
    for (const std::string kill : {"windowkill ", "windowclose "}) {
        SCOPED_TRACE(kill);
        const Dialog dialog(kLarge);
        // Dialog::Run would close the window itself; here the loss of the window alone has to end
        // the run.
        Application().AnswerNextModalRun([&] {
            EXPECT_TRUE(AwaitFocus(dialog.window));
            Use(kill + std::to_string(NumberOf(dialog.window)));
        });
        EXPECT_EQ(Application().runModalForWindow(dialog.window), NSApplication::kStopped);
        // After the first round the editor has lost its window along with the connection, so it
        // must have come back before it can be clicked.
        ASSERT_TRUE(AwaitShown(editor->window()));
        editor->log.clear();
        UseAt(editor->window(), "click 1");
        EXPECT_TRUE(Hears(editor, "up"));
    }
}

TEST_F(Desktop, OpensAnEditorAfterItsConnectionWasKilled) {
    const xcb_window_t old = NumberOf(editor->window());
    // X closes the connection of the client that made the given window, which takes all our
    // windows and not just this one.
    xcb_kill_client(host.connection, old);
    host.connection.Settle();
    // The old embedding is taken down while its connection is already dead, and only then is a new
    // one made in the same host.
    embedded.reset();
    embedded.emplace(host.foreign);
    WindowServer::Get().PointerPosition(); // the screen answers in turn
    EXPECT_TRUE(host.Sees(NumberOf(embedded->View()->window())));
}

} // namespace
