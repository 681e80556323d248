#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/server/x11/X11Connection.h"
#include "tests/platform/appkit/VirtualScreen.h"
#include "tests/platform/appkit/server/x11/TestHost.h"

#include <AppKit/NSEvent.h>
#include <gmock/gmock.h>
#include <poll.h>

#include <cstdlib>
#include <optional>
#include <span>

namespace {

using namespace platform::appkit;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

struct Listener final : WindowListener {
    void OnPointer(const PointerInput& input) override { pointer.push_back(input); }
    void OnKey(const KeyInput& input) override { keys.push_back(input); }
    void OnExposed(const PixelRect&) override { exposed = true; }
    void OnFrameChanged(const PixelRect& changed) override { frame = changed; }
    void OnFocusChanged(bool now) override {
        focused = now;
        focusGains += now;
    }
    void OnUserLeft() override { userLeft = true; }
    void OnCloseRequested() override {}
    void OnLost() override {}

    const PointerInput* Find(PointerInput::Kind kind) const {
        for (const PointerInput& input : pointer) {
            if (input.kind == kind) return &input;
        }
        return nullptr;
    }

    std::vector<PointerInput> pointer;
    std::vector<KeyInput> keys;
    std::optional<PixelRect> frame;
    bool exposed = false;
    bool focused = false;
    bool userLeft = false;
    int focusGains = 0;
};

// Wait until the screen has done all that it was asked for: it answers in turn.
void Settle(const WindowServer& server) {
    server.PointerPosition();
}

struct X11ServerTest : ::testing::Test {
    // Handles what comes until the condition holds; false when nothing more comes for long.
    static bool WaitUntil(WindowServer& server, const std::function<bool()>& condition) {
        while (!condition()) {
            server.Flush();
            if (!server.HasWork()) {
                pollfd descriptor{server.Descriptor(), POLLIN, 0};
                if (poll(&descriptor, 1, 10000) <= 0) return false;
            }
            server.Work();
        }
        return true;
    }
    static void Use(const std::string& input) {
        EXPECT_EQ(std::system(("xdotool " + input).c_str()), 0);
    }
    void SetUp() override { ASSERT_TRUE(server); }

    const VirtualScreen screen;
    const std::unique_ptr<WindowServer> server = MakeX11Server();
    Listener listener;
};

TEST_F(X11ServerTest, ShowsPixelsAndTellsOfInput) {
    Host host;
    const auto window = server->CreateWindow(WindowKind::Normal, {{100, 50}, {40, 30}}, listener);
    window->Show();
    window->TakeFocus();
    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.exposed && listener.focused; }));

    std::vector<uint32_t> pixels(40 * 30, 0xFF0000FF);
    pixels[5 * 40 + 10] = 0xFFFF8000;
    window->Present(pixels.data(), {40, 30}, {{10, 4}, {3, 3}});
    Settle(*server);
    EXPECT_EQ(host.ColorAt(110, 55), 0xFF8000u);
    EXPECT_EQ(host.ColorAt(111, 56), 0x0000FFu);
    EXPECT_NE(host.ColorAt(113, 56), 0x0000FFu);

    Use("mousemove 105 60 keydown ctrl click 1 click 4 keyup ctrl");
    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.Find(PointerInput::Scroll); }));
    const PointerInput* press = listener.Find(PointerInput::Press);
    ASSERT_TRUE(press);
    EXPECT_EQ(press->position, (PixelPoint{5, 10}));
    EXPECT_EQ(press->modifierFlags, NSControlKeyMask);
    EXPECT_NE(press->milliseconds, 0u);
    EXPECT_EQ(listener.Find(PointerInput::Scroll)->scrollY, 1);
    EXPECT_EQ(server->PointerPosition(), (PixelPoint{105, 60}));

    window->SetFrame({{200, 50}, {40, 30}});
    server->Flush();
    Use("mousemove 205 60 click 3");
    ASSERT_TRUE(WaitUntil(*server, [&] {
        return listener.pointer.back().kind == PointerInput::Release &&
               listener.pointer.back().button == MouseButton::Right;
    }));
    EXPECT_EQ(listener.pointer.back().position, (PixelPoint{5, 10}));
}

TEST_F(X11ServerTest, GivesAMenuTheInputOfAllWindows) {
    const auto focused = server->CreateWindow(WindowKind::Normal, {{0, 0}, {40, 30}}, listener);
    focused->Show();
    focused->TakeFocus();
    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.focused; }));
    Listener menuListener;
    const auto menu = server->CreateWindow(WindowKind::PopUp, {{50, 0}, {40, 30}}, menuListener);
    menu->Show();
    menu->GrabInput(true);
    ASSERT_TRUE(WaitUntil(*server, [&] { return menuListener.exposed; }));
    Use("mousemove 5 5 click 1 key a");
    ASSERT_TRUE(WaitUntil(*server, [&] { return menuListener.keys.size() == 2; }));
    EXPECT_TRUE(menuListener.Find(PointerInput::Press));
    menu->GrabInput(false);
    server->Flush();
    Use("key b");
    ASSERT_TRUE(WaitUntil(*server, [&] { return !listener.keys.empty(); }));
    EXPECT_EQ(listener.keys.front().characters, "b");
    EXPECT_FALSE(listener.Find(PointerInput::Press));
}

struct X11KeyboardTest : X11ServerTest {
    void SetUp() override {
        X11ServerTest::SetUp();
        window = server->CreateWindow(WindowKind::Normal, {{0, 0}, {40, 30}}, listener);
        window->Show();
        window->TakeFocus();
        ASSERT_TRUE(WaitUntil(*server, [&] { return listener.focused; }));
    }
    // Noticed while we run.
    static void ChooseLayout(const std::string& name) {
        EXPECT_EQ(std::system(("setxkbmap " + name).c_str()), 0);
    }
    // What the keys were when they went down. The last of them is no modifier.
    std::vector<KeyInput> Type(const std::string& keys) {
        listener.keys.clear();
        Use("key " + keys + " key F1");
        const auto isAtEnd = [&] {
            return !listener.keys.empty() && listener.keys.back().kind == KeyInput::Up &&
                   listener.keys.back().characters == kF1;
        };
        EXPECT_TRUE(WaitUntil(*server, isAtEnd));
        std::erase_if(listener.keys, [](const KeyInput& key) {
            return key.kind != KeyInput::Down || key.characters == kF1;
        });
        return listener.keys;
    }

    static constexpr const char* kF1 = "\uF704";
    std::unique_ptr<ServerWindow> window;
};

TEST_F(X11KeyboardTest, TranslatesKeys) {
    ChooseLayout("de");
    struct Case {
        const char* name;
        const char* characters;
        unsigned long flags;
    };
    for (const Case& expected : {
             Case{"a", "a", 0},
             Case{"shift+a", "A", NSShiftKeyMask},
             Case{"ctrl+c", "c", NSCommandKeyMask}, // the shortcut that people know
             Case{"Return", "\r", 0},
             Case{"KP_Enter", "\r", 0}, // ends what is typed, as people expect
             Case{"BackSpace", "\x7F", 0},
             Case{"Escape", "\x1B", 0},
             Case{"Up", "\xEF\x9C\x80", NSFunctionKeyMask},
             Case{"Delete", "\xEF\x9C\xA8", NSFunctionKeyMask},
             Case{"udiaeresis", "\xC3\xBC", 0},
         }) {
        const std::vector<KeyInput> keys = Type(expected.name);
        ASSERT_EQ(keys.size(), 1u) << expected.name;
        const KeyInput& key = keys.front();
        EXPECT_EQ(key.characters, expected.characters) << expected.name;
        EXPECT_EQ(key.charactersIgnoringModifiers, expected.characters) << expected.name;
        EXPECT_EQ(key.modifierFlags, expected.flags) << expected.name;
    }
}

TEST_F(X11KeyboardTest, KnowsShortcutsInEveryAlphabet) {
    const struct {
        const char* layout;
        const char* key; // by its number
        const char* text;
        const char* shortcut;
    } cases[] = {
        {"ru", "ctrl+54", "с", "c"},    {"gr", "ctrl+38", "α", "a"},
        {"ru,us", "ctrl+55", "м", "v"}, {"gr,ru,fr", "ctrl+25", "ς", "z"},
        {"ru,fr", "ctrl+24", "й", "a"}, {"de", "ctrl+34", "ü", "ü"},
    };
    for (const auto& [layout, key, text, shortcut] : cases) {
        ChooseLayout(layout);
        const std::vector<KeyInput> keys = Type(key);
        ASSERT_EQ(keys.size(), 1u) << layout;
        EXPECT_EQ(keys.front().characters, text) << layout;
        EXPECT_EQ(keys.front().charactersIgnoringModifiers, shortcut) << layout;
    }
}

TEST_F(X11KeyboardTest, EndsADeadKeyWithTheNextKey) {
    ChooseLayout("de");
    for (const auto& [keys, text] : std::initializer_list<std::pair<const char*, const char*>>{
             {"dead_circumflex e e", "êe"},
             {"dead_circumflex BackSpace e", "e"},
             {"dead_circumflex Escape e", "e"},
             {"dead_circumflex Return e", "e"},
             {"dead_circumflex Left e", "e"},
             {"dead_circumflex e ISO_Level3_Shift Caps_Lock Caps_Lock Num_Lock Num_Lock", "ê"},
             {"dead_circumflex Caps_Lock Caps_Lock e", "ê"},
             {"dead_circumflex mousemove 5 5 click 1 key e", "e"}, // into another text field
         }) {
        std::string typed;
        for (const KeyInput& key : Type(keys))
            typed += key.characters;
        EXPECT_EQ(typed, text) << keys;
    }
}

struct X11HostTest : X11ServerTest {
    std::unique_ptr<ServerWindow> Embed() {
        auto window =
            server->CreateWindow(WindowKind::Embedded, {{0, 0}, {50, 40}}, listener, host.foreign);
        window->Show();
        Exchange();
        return window;
    }
    std::unique_ptr<ServerWindow> OpenPanel(const Host& owner, bool modal) {
        auto panel = server->CreateWindow(WindowKind::Normal, {{200, 0}, {9, 9}}, panelListener);
        panel->SetOwner({.foreignWindow = owner.foreign, .waits = modal});
        panel->Show();
        Exchange();
        return panel;
    }
    // We have heard all that happened, and the screen has done what we made of it.
    void Exchange() {
        Settle(*server);
        server->Work();
        Settle(*server);
    }

    Host host;
    Listener panelListener;
};

TEST_F(X11HostTest, LeavesItsKeysToTheHostsTopLevelWindow) {
    const auto window = Embed();
    host.Focus(host.foreign);
    Use("mousemove 40 50 key space"); // over our window, but the host has the focus
    EXPECT_EQ(host.AwaitKey(), host.foreign);

    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.Find(PointerInput::Move); }));
    EXPECT_TRUE(listener.keys.empty());
    window->TakeFocus();
    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.focused; }));
    Use("key space");
    ASSERT_TRUE(WaitUntil(*server, [&] { return !listener.keys.empty(); }));
    window->HandOnKey(listener.keys.front().serverKey, true);
    server->Flush();
    EXPECT_EQ(host.AwaitKey(), host.topLevel);
}

TEST_F(X11HostTest, KeepsTheEditorsSizeAndSurvivesTheEndOfTheForeignWindow) {
    auto window = Embed();
    host.Configure(host.foreign, XCB_CONFIG_WINDOW_WIDTH, 200);
    Exchange();
    EXPECT_EQ(listener.frame, (PixelRect{{30, 40}, {50, 40}}));
    EXPECT_EQ(host.FrameOf(window->Number()), (PixelRect{{0, 0}, {50, 40}}));
    window->SetFrame({{30, 40}, {70, 60}});
    Exchange();
    EXPECT_EQ(host.FrameOf(window->Number()), (PixelRect{{0, 0}, {70, 60}}));

    xcb_destroy_window(host.connection, host.foreign);
    host.connection.Settle();
    window->Present(std::vector<uint32_t>(4).data(), {2, 2}, {{0, 0}, {2, 2}});
    window->TakeFocus();
    window = nullptr;
    EXPECT_TRUE(host.Sees(OpenPanel(host, false)->Number()));
}

TEST_F(X11HostTest, ShowsPixelsInAWindowOfAnotherDepth) {
    X11Connection& connection = host.connection;
    auto depths = xcb_screen_allowed_depths_iterator(&connection.Screen());
    while (depths.rem && depths.data->depth != 32)
        xcb_depth_next(&depths);
    ASSERT_TRUE(depths.rem);
    const xcb_visualid_t visual = xcb_depth_visuals(depths.data)->visual_id;
    const uint32_t borderAndColors[] = {0, xcb_generate_id(connection)};
    xcb_create_colormap(connection, XCB_COLORMAP_ALLOC_NONE, borderAndColors[1], host.topLevel,
                        visual);
    const xcb_window_t deep = xcb_generate_id(connection);
    xcb_create_window(connection, 32, deep, connection.Screen().root, 300, 0, 9, 9, 0,
                      XCB_WINDOW_CLASS_INPUT_OUTPUT, visual, XCB_CW_BORDER_PIXEL | XCB_CW_COLORMAP,
                      borderAndColors);
    xcb_map_window(connection, deep);
    connection.Settle();

    const auto window = server->CreateWindow(WindowKind::Embedded, {{}, {1, 1}}, listener, deep);
    window->Show();
    const uint32_t orange = 0xFFFF8000;
    window->Present(&orange, {1, 1}, {{}, {1, 1}});
    Exchange();
    EXPECT_EQ(host.ColorAt(300, 0), 0xFF8000u);
}

// Some window managers look nowhere else.
TEST_F(X11HostTest, TellsItsPlaceInTheSizeHints) {
    const auto panel = OpenPanel(host, false);
    panel->SetFrame({{21, 22}, {23, 24}});
    Exchange();
    const std::vector<uint32_t> hints = host.Items(panel->Number(), "WM_NORMAL_HINTS");
    EXPECT_THAT(std::span(hints).subspan(1, 4), ElementsAre(21, 22, 23, 24));
}

TEST_F(X11HostTest, LearnsFromThePointerThatTheHostHasMoved) {
    const auto window = Embed();
    host.Configure(host.topLevel, XCB_CONFIG_WINDOW_X, 130);
    Use("mousemove 140 50");
    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.Find(PointerInput::Move); }));
    EXPECT_EQ(listener.frame->origin, (PixelPoint{130, 40}));
}

TEST_F(X11HostTest, TakesTheFocusThatAWindowManagerGaveFirst) {
    const auto panel = server->CreateWindow(WindowKind::Normal, {{200, 0}, {9, 9}}, listener);
    panel->Show();
    panel->TakeFocus(); // as soon as we hear that it is mapped
    Settle(*server);
    host.Focus(panel->Number());
    Exchange();
    EXPECT_TRUE(listener.focused);
}

TEST_F(X11HostTest, LeavesTheFocusToADialogThatAClickOpened) {
    const auto editor = Embed();
    Exchange();
    Listener dialogListener;
    const auto dialog =
        server->CreateWindow(WindowKind::Normal, {{200, 0}, {9, 9}}, dialogListener);
    editor->TakeFocus();
    dialog->Show();
    dialog->TakeFocus();
    ASSERT_TRUE(WaitUntil(*server, [&] { return dialogListener.focused; }));
    EXPECT_EQ(listener.focusGains, 0) << "a dialog that hears of one closes";
}

// Some window managers let nothing take the focus from a window that was used later.
TEST_F(X11HostTest, TellsForWhichInputADialogTakesTheFocus) {
    const auto editor = Embed();
    const auto dialog = OpenPanel(host, false);
    Use("mousemove 40 50 click 1");
    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.Find(PointerInput::Press); }));
    dialog->TakeFocus();
    Exchange();
    const auto timeOfUse = [&] { return host.Property(dialog->Number(), "_NET_WM_USER_TIME"); };
    EXPECT_EQ(timeOfUse(), listener.Find(PointerInput::Press)->milliseconds);
    dialog->Hide();
    dialog->Show();
    Exchange();
    EXPECT_EQ(timeOfUse(), 0u) << "it counts as new";
}

// A Wayland desktop moves the focus like this when the user clicks one of its own programs.
TEST_F(X11HostTest, TellsDuringAGrabWhenTheUserLeavesTheScreen) {
    const auto editor = Embed();
    const auto menu = server->CreateWindow(WindowKind::PopUp, {{200, 0}, {9, 9}}, panelListener);
    menu->Show();
    menu->GrabInput(true);
    const auto leavesFor = [&](xcb_window_t focused) {
        listener.userLeft = false;
        editor->TakeFocus();
        Exchange();
        host.Focus(focused);
        Exchange();
        return listener.userLeft;
    };
    EXPECT_FALSE(leavesFor(host.topLevel));
    EXPECT_TRUE(leavesFor(XCB_WINDOW_NONE));
    const xcb_window_t unseen = host.MakeWindow(host.connection.Screen().root, -200, 0);
    const uint32_t unmanaged = 1;
    xcb_change_window_attributes(host.connection, unseen, XCB_CW_OVERRIDE_REDIRECT, &unmanaged);
    EXPECT_TRUE(leavesFor(unseen));
}

TEST_F(X11HostTest, PutsDialogsOverTheirOwnHostWhileThatIsInSight) {
    const auto window = Embed();
    Host second;
    second.Configure(second.topLevel, XCB_CONFIG_WINDOW_X, 300);
    EXPECT_EQ(server->DialogArea(second.foreign), (PixelRect{{300, 30}, {100, 80}}));
    EXPECT_EQ(host.Property(OpenPanel(second, true)->Number(), "WM_TRANSIENT_FOR"),
              second.topLevel);
    second.Show(false);
    EXPECT_EQ(server->DialogArea(second.foreign), (PixelRect{{0, 0}, {800, 600}}));
}

TEST_F(X11HostTest, TellsWhetherItsHostHidesItOrOnlyTheWindowManager) {
    const auto editor = Embed();
    EXPECT_FALSE(editor->IsHiddenByHost());
    host.Show(false);
    EXPECT_TRUE(editor->IsHiddenByHost());

    const xcb_atom_t state = host.connection.Atom("WM_STATE");
    const uint32_t iconic[] = {3, XCB_WINDOW_NONE};
    host.connection.SetProperty(host.topLevel, "WM_STATE", state, 32, iconic, 2);
    const xcb_window_t frame = host.MakeWindow(host.connection.Screen().root, 0, 0);
    xcb_reparent_window(host.connection, host.topLevel, frame, 0, 0);
    host.connection.Settle();
    EXPECT_FALSE(editor->IsHiddenByHost());
}

TEST_F(X11HostTest, HidesAndShowsPanelsWithTheHostButNoQuestionThatWaits) {
    const auto panel = OpenPanel(host, false);
    const auto closed = OpenPanel(host, false);
    const auto question = OpenPanel(host, true);
    closed->Hide();
    for (const bool shown : {false, true}) {
        host.Show(shown);
        Exchange();
        EXPECT_EQ(host.Sees(panel->Number()), shown);
        EXPECT_FALSE(host.Sees(closed->Number()));
        EXPECT_TRUE(host.Sees(question->Number()));
    }
}

TEST_F(X11HostTest, FloatsPanelsOverAHostThatIsModalItself) {
    const auto floats = [&] {
        return host.Property(OpenPanel(host, false)->Number(), "_NET_WM_STATE") ==
               host.connection.Atom("_NET_WM_STATE_ABOVE");
    };
    EXPECT_FALSE(floats());
    const xcb_atom_t modal = host.connection.Atom("_NET_WM_STATE_MODAL");
    host.connection.SetProperty(host.topLevel, "_NET_WM_STATE", XCB_ATOM_ATOM, 32, &modal, 1);
    host.connection.Settle();
    EXPECT_TRUE(floats());
}

TEST_F(X11HostTest, KeepsAChildWhereItIsPlaced) {
    const auto panel = OpenPanel(host, false);
    const auto child = server->CreateChild();
    for (const bool visible : {true, false}) {
        const PixelRect frame{{visible, 2}, {5, 6}};
        child->Place(panel->Number(), frame, visible);
        EXPECT_EQ(host.FrameOf(child->Number()), frame);
        EXPECT_EQ(host.Sees(child->Number()), visible);
    }
}

// Nobody turns our loop in these: a host that waits for the clipboard does not.
struct X11ClipboardThreads : X11HostTest {
    // A busy machine may take longer than anybody waits; the answer is taken all the same.
    static ClipboardData ReadPatiently(WindowServer& reader, const std::string& type) {
        for (int attempt = 0; attempt < 100; ++attempt, poll(nullptr, 0, 100))
            if (const auto data = reader.ReadClipboard(type)) return *data;
        return {};
    }
    bool AwaitOwner() {
        X11Connection& connection = host.connection;
        for (int attempt = 0; attempt < 1000; ++attempt, poll(nullptr, 0, 10)) {
            const auto cookie = xcb_get_selection_owner(connection, connection.Atom("CLIPBOARD"));
            const XcbPointer<xcb_get_selection_owner_reply_t> reply(
                xcb_get_selection_owner_reply(connection, cookie, nullptr));
            if (reply && reply->owner != XCB_WINDOW_NONE) return true;
        }
        return false;
    }
};

TEST_F(X11ClipboardThreads, AnswersAHostThatWaits) {
    server->SetClipboard({{kTextType, {'f', 'f', 'f', 'f'}}});
    X11Connection& connection = host.connection;
    xcb_convert_selection(connection, host.topLevel, connection.Atom("CLIPBOARD"),
                          connection.Atom("UTF8_STRING"), connection.Atom("PASTED"),
                          XCB_CURRENT_TIME);
    ASSERT_TRUE(host.Await(XCB_SELECTION_NOTIFY));
    EXPECT_EQ(host.Property(host.topLevel, "PASTED"), 0x66666666u);
}

TEST_F(X11ClipboardThreads, HasTheTextOfAHostThatCannotAnswerAnyMore) {
    EXPECT_THAT(server->ClipboardTypes(), IsEmpty());
    X11Connection& connection = host.connection;
    const xcb_atom_t text = connection.Atom("UTF8_STRING");
    for (const unsigned char letter : {'a', 'b'}) {
        xcb_set_selection_owner(connection, host.topLevel, connection.Atom("CLIPBOARD"),
                                XCB_CURRENT_TIME);
        host.Serve("ATOM", 32, &text, 1);
        host.Serve("UTF8_STRING", 8, &letter, 1);
        EXPECT_THAT(server->ClipboardTypes(), ElementsAre(kTextType));
        EXPECT_EQ(server->ReadClipboard(kTextType), ClipboardData{letter});
    }
}

TEST_F(X11ClipboardThreads, AsksAnotherProgramForNothingButWhatIsPasted) {
    // Whatever is asked for, its answers are: 1, its types, 2, 3.
    const pid_t program = fork();
    if (program == 0) {
        Host other;
        const xcb_atom_t text = other.connection.Atom("UTF8_STRING");
        xcb_set_selection_owner(other.connection, other.topLevel,
                                other.connection.Atom("CLIPBOARD"), XCB_CURRENT_TIME);
        other.Serve("STRING", 8, "1", 1);
        other.Serve("ATOM", 32, &text, 1);
        other.Serve("STRING", 8, "2", 1);
        other.Serve("STRING", 8, "3", 1);
        other.Await(XCB_SELECTION_CLEAR);
        _exit(0);
    }
    EXPECT_TRUE(AwaitOwner()); // what is asked while the owner changes is asked twice
    EXPECT_EQ(ReadPatiently(*server, "first"), ClipboardData{'1'});
    ReadPatiently(*server, "TARGETS");
    EXPECT_THAT(server->ClipboardTypes(), ElementsAre(kTextType));
    EXPECT_EQ(ReadPatiently(*server, "second"), ClipboardData{'2'});
    EXPECT_EQ(ReadPatiently(*server, kTextType), ClipboardData{'3'});
    server->SetClipboard({});
    waitpid(program, nullptr, 0);
}

TEST_F(X11ClipboardThreads, IsSharedWithAnotherPlugInOfTheSameHost) {
    const auto other = MakeX11Server();
    const ClipboardData preset(17'000'000, 'x'); // more than one request carries
    server->SetClipboard({{kTextType, {'h', 'i'}}, {"application/x-preset", preset}});
    for (WindowServer* reader : {server.get(), other.get()}) {
        EXPECT_THAT(reader->ClipboardTypes(), ElementsAre(kTextType, "application/x-preset"));
        EXPECT_EQ(reader->ReadClipboard(kTextType), (ClipboardData{'h', 'i'}));
        EXPECT_EQ(reader->ReadClipboard("unheard/of"), std::nullopt);
    }
    EXPECT_TRUE(ReadPatiently(*other, "application/x-preset") == preset);

    other->SetClipboard({{"B", {'b'}}});
    EXPECT_THAT(server->ClipboardTypes(), ElementsAre("B"));
    server->SetClipboard({});
    EXPECT_THAT(other->ClipboardTypes(), IsEmpty());
    EXPECT_EQ(other->ReadClipboard("B"), std::nullopt);
}

} // namespace
