#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/server/x11/X11Connection.h"
#include "tests/platform/appkit/VirtualScreen.h"

#include <AppKit/NSEvent.h>
#include <gmock/gmock.h>
#include <poll.h>

#include <cstdlib>
#include <optional>
#include <thread>

namespace {

using namespace platform::appkit;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

struct Listener final : WindowListener {
    void OnPointer(const PointerInput& input) override { pointer.push_back(input); }
    void OnKey(const KeyInput& input) override { keys.push_back(input); }
    void OnExposed(const PixelRect&) override { exposed = true; }
    void OnFrameChanged(const PixelRect& changed) override { frame = changed; }
    void OnFocusChanged(bool now) override { focused = now; }
    void OnCloseRequested() override {}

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
};

// Wait until the screen has done all that it was asked for: it answers in turn.
void Settle(const WindowServer& server) {
    server.PointerPosition();
}
void Settle(X11Connection& connection) {
    connection.NameOf(XCB_ATOM_WINDOW);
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
    const auto window = server->CreateWindow(WindowKind::Normal, {{100, 50}, {40, 30}}, listener);
    window->Show();
    window->TakeFocus();
    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.exposed && listener.focused; }));

    std::vector<uint32_t> pixels(40 * 30, 0xFF0000FF);
    pixels[5 * 40 + 10] = 0xFFFF8000;
    window->Present(pixels.data(), {40, 30}, {{10, 4}, {3, 3}});
    X11Connection connection;
    const auto colorAt = [&](int x, int y) {
        Settle(*server);
        const auto cookie = xcb_get_image(connection, XCB_IMAGE_FORMAT_Z_PIXMAP,
                                          connection.Screen().root, x, y, 1, 1, UINT32_MAX);
        const XcbPointer<xcb_get_image_reply_t> image(
            xcb_get_image_reply(connection, cookie, nullptr));
        return *reinterpret_cast<const uint32_t*>(xcb_get_image_data(image.get())) & 0xFFFFFF;
    };
    EXPECT_EQ(colorAt(110, 55), 0xFF8000u);
    EXPECT_EQ(colorAt(111, 56), 0x0000FFu);
    EXPECT_NE(colorAt(113, 56), 0x0000FFu);

    Use("mousemove 105 60 keydown ctrl click 1 click 4 keyup ctrl");
    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.Find(PointerInput::Scroll); }));
    const PointerInput* press = listener.Find(PointerInput::Press);
    ASSERT_TRUE(press);
    EXPECT_EQ(press->position, (PixelPoint{5, 10}));
    EXPECT_EQ(press->modifierFlags, NSControlKeyMask);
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

TEST_F(X11ServerTest, TranslatesKeys) {
    const auto window = server->CreateWindow(WindowKind::Normal, {{0, 0}, {40, 30}}, listener);
    window->Show();
    window->TakeFocus();
    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.focused; }));

    EXPECT_EQ(std::system("setxkbmap de"), 0); // noticed while it runs

    const auto keyFor = [&](const char* name) {
        listener.keys.clear();
        Use(std::string("key ") + name);
        const auto isUp = [&] {
            return !listener.keys.empty() && listener.keys.back().kind == KeyInput::Up;
        };
        EXPECT_TRUE(WaitUntil(*server, isUp));
        for (const KeyInput& key : listener.keys) {
            if (key.kind == KeyInput::Down) return key;
        }
        return KeyInput{};
    };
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
             Case{"BackSpace", "\x7F", 0},
             Case{"Escape", "\x1B", 0},
             Case{"Up", "\xEF\x9C\x80", NSFunctionKeyMask},
             Case{"Delete", "\xEF\x9C\xA8", NSFunctionKeyMask},
             Case{"udiaeresis", "\xC3\xBC", 0},
         }) {
        const KeyInput key = keyFor(expected.name);
        EXPECT_EQ(key.characters, expected.characters) << expected.name;
        EXPECT_EQ(key.charactersIgnoringModifiers, expected.characters) << expected.name;
        EXPECT_EQ(key.modifierFlags, expected.flags) << expected.name;
    }
}

// The window that a host gives a plug-in, which hears the keys that nobody else wants.
xcb_window_t MakeForeignWindow(X11Connection& host) {
    const xcb_window_t window = xcb_generate_id(host);
    const uint32_t events = XCB_EVENT_MASK_KEY_PRESS;
    xcb_create_window(host, XCB_COPY_FROM_PARENT, window, host.Screen().root, 30, 40, 100, 80, 0,
                      XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT, XCB_CW_EVENT_MASK,
                      &events);
    xcb_map_window(host, window);
    Settle(host);
    return window;
}

TEST_F(X11ServerTest, LeavesItsKeysToAHost) {
    X11Connection host;
    const xcb_window_t foreign = MakeForeignWindow(host);
    const auto hostHears = [&] {
        return host.WaitFor([](const XcbEvent& event) { return TypeOf(event) == XCB_KEY_PRESS; });
    };
    const auto window =
        server->CreateWindow(WindowKind::Embedded, {{0, 0}, {10, 10}}, listener, foreign);
    window->Show();
    Settle(*server);
    xcb_set_input_focus(host, XCB_INPUT_FOCUS_PARENT, foreign, XCB_CURRENT_TIME);
    Settle(host);
    Use("mousemove 40 50 key space"); // over our window, but the host has the focus
    EXPECT_TRUE(hostHears());

    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.Find(PointerInput::Move); }));
    EXPECT_TRUE(listener.keys.empty());
    window->TakeFocus();
    ASSERT_TRUE(WaitUntil(*server, [&] { return listener.focused; }));
    Use("key space");
    ASSERT_TRUE(WaitUntil(*server, [&] { return !listener.keys.empty(); }));
    window->HandOnKey(listener.keys.front().serverKey, true);
    server->Flush();
    EXPECT_TRUE(hostHears());
}

TEST_F(X11ServerTest, FollowsAForeignWindowAndSurvivesItsEnd) {
    X11Connection host;
    const xcb_window_t foreign = MakeForeignWindow(host);

    auto window = server->CreateWindow(WindowKind::Embedded, {{0, 0}, {10, 10}}, listener, foreign);
    window->Show();
    EXPECT_EQ(listener.frame, (PixelRect{{30, 40}, {100, 80}}));
    // Opened once more before the first one is closed.
    window = server->CreateWindow(WindowKind::Embedded, {{0, 0}, {10, 10}}, listener, foreign);
    window->Show();

    // Dialogs of the same program stay above it.
    Listener dialogListener;
    const auto dialog = server->CreateWindow(WindowKind::Normal, {{0, 0}, {9, 9}}, dialogListener);
    dialog->Show();
    ASSERT_TRUE(WaitUntil(*server, [&] { return dialogListener.exposed; }));
    const XcbPointer<xcb_query_tree_reply_t> tree(
        xcb_query_tree_reply(host, xcb_query_tree(host, host.Screen().root), nullptr));
    const xcb_window_t top = xcb_query_tree_children(tree.get())[tree->children_len - 1];
    const XcbPointer<xcb_get_property_reply_t> owner(xcb_get_property_reply(
        host, xcb_get_property(host, false, top, XCB_ATOM_WM_TRANSIENT_FOR, XCB_ATOM_WINDOW, 0, 1),
        nullptr));
    ASSERT_EQ(owner->length, 1u);
    EXPECT_EQ(*static_cast<xcb_window_t*>(xcb_get_property_value(owner.get())), foreign);
    EXPECT_EQ(server->DialogArea(), (PixelRect{{30, 40}, {100, 80}}));

    const uint32_t size[] = {200, 150};
    xcb_configure_window(host, foreign, XCB_CONFIG_WINDOW_WIDTH | XCB_CONFIG_WINDOW_HEIGHT, size);
    xcb_flush(host);
    EXPECT_TRUE(WaitUntil(*server, [&] { return listener.frame->size == PixelSize{200, 150}; }));

    xcb_destroy_window(host, foreign);
    Settle(host);
    window->Present(std::vector<uint32_t>(4).data(), {2, 2}, {{0, 0}, {2, 2}});
    window->TakeFocus();
    window = nullptr;
    EXPECT_EQ(server->ScreenSize(), (PixelSize{800, 600}));
    server->CreateWindow(WindowKind::Normal, {{0, 0}, {40, 30}}, listener)->Show();
}

TEST_F(X11ServerTest, SharesTheClipboardWithOtherPrograms) {
    const ClipboardData preset(300000, 'x');
    server->SetClipboard({{kTextType, {'h', 'i'}}, {"application/x-preset", preset}});
    Settle(*server);
    EXPECT_EQ(server->ReadClipboard(kTextType), (ClipboardData{'h', 'i'}));

    // Programs of others publish nothing: they have to be asked.
    X11Connection connection;
    const XcbPointer<xcb_get_selection_owner_reply_t> owner(xcb_get_selection_owner_reply(
        connection, xcb_get_selection_owner(connection, connection.Atom("CLIPBOARD")), nullptr));
    xcb_delete_property(connection, owner->owner, connection.Atom("PUBLISHED_TARGETS"));
    Settle(connection);

    std::atomic<bool> done = false;
    std::thread other([&] {
        const auto otherServer = MakeX11Server();
        EXPECT_THAT(otherServer->ClipboardTypes(), ElementsAre(kTextType, "application/x-preset"));
        EXPECT_EQ(otherServer->ReadClipboard(kTextType), (ClipboardData{'h', 'i'}));
        EXPECT_EQ(otherServer->ReadClipboard("application/x-preset"), preset);
        EXPECT_EQ(otherServer->ReadClipboard("unheard/of"), std::nullopt);
        done = true;
        otherServer->SetClipboard({}); // of which the first one hears
        Settle(*otherServer);
    });
    WaitUntil(*server, [&] { return done.load(); });
    other.join();
}

// Both run on the host's thread: neither can wait for the other's answer.
TEST_F(X11ServerTest, SharesTheClipboardWithAnotherPlugInOfTheSameHost) {
    const auto other = MakeX11Server();
    const auto set = [](WindowServer& from, const ClipboardContents& contents) {
        from.SetClipboard(contents);
        Settle(from);
    };
    const ClipboardData preset(20'000'000, 'x');
    set(*server, {{kTextType, {'h', 'i'}}, {"application/x-preset", preset}});
    EXPECT_THAT(other->ClipboardTypes(), ElementsAre(kTextType, "application/x-preset"));
    EXPECT_EQ(other->ReadClipboard(kTextType), (ClipboardData{'h', 'i'}));
    EXPECT_TRUE(other->ReadClipboard("application/x-preset") == preset);
    EXPECT_EQ(other->ReadClipboard("unheard/of"), std::nullopt);

    set(*other, {{"B", {'b'}}});
    EXPECT_THAT(server->ClipboardTypes(), ElementsAre("B"));
    set(*server, {});
    EXPECT_THAT(other->ClipboardTypes(), IsEmpty());
    EXPECT_EQ(other->ReadClipboard("B"), std::nullopt);
}

} // namespace
