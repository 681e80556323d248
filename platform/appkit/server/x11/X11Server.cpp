#include "platform/appkit/server/x11/X11Server.h"

#include "platform/appkit/server/x11/X11Child.h"
#include "platform/appkit/server/x11/X11Monitors.h"
#include "platform/appkit/server/x11/X11Window.h"

namespace platform::appkit {
namespace {

// The names that cursors have in themes, new and old, in the order of CursorShape.
constexpr const char* kCursorNames[][2] = {
    {"left_ptr", "default"},
    {"pointer", "hand2"},
    {"crosshair", "cross"},
    {"n-resize", "top_side"},
    {"ew-resize", "sb_h_double_arrow"},
    {"ns-resize", "sb_v_double_arrow"},
    {"not-allowed", "circle"},
    {"text", "xterm"},
    {"grab", "hand1"},
};

// The window that the event is told of; none for those that are not about windows.
xcb_window_t WindowOf(const XcbEvent& event) {
    switch (TypeOf(event)) {
    case XCB_KEY_PRESS:
    case XCB_KEY_RELEASE:
    case XCB_BUTTON_PRESS:
    case XCB_BUTTON_RELEASE:
    case XCB_MOTION_NOTIFY:
    case XCB_ENTER_NOTIFY:
    case XCB_LEAVE_NOTIFY:
        return As<xcb_key_press_event_t>(event).event;
    case XCB_FOCUS_IN:
    case XCB_FOCUS_OUT:
        return As<xcb_focus_in_event_t>(event).event;
    case XCB_EXPOSE:
        return As<xcb_expose_event_t>(event).window;
    case XCB_CONFIGURE_NOTIFY:
        return As<xcb_configure_notify_event_t>(event).event;
    case XCB_MAP_NOTIFY:
        return As<xcb_map_notify_event_t>(event).event;
    case XCB_UNMAP_NOTIFY:
        return As<xcb_unmap_notify_event_t>(event).event;
    case XCB_DESTROY_NOTIFY:
        return As<xcb_destroy_notify_event_t>(event).event;
    case XCB_REPARENT_NOTIFY:
        return As<xcb_reparent_notify_event_t>(event).event;
    case XCB_CLIENT_MESSAGE:
        return As<xcb_client_message_event_t>(event).window;
    default:
        return XCB_WINDOW_NONE;
    }
}

bool MayShowOrHide(const XcbEvent& event) {
    const int type = TypeOf(event);
    return type == XCB_MAP_NOTIFY || type == XCB_UNMAP_NOTIFY || type == XCB_REPARENT_NOTIFY;
}

xcb_gcontext_t CreateGraphics(X11Connection& connection) {
    const xcb_gcontext_t graphics = xcb_generate_id(connection);
    const uint32_t noExposures = 0;
    xcb_create_gc(connection, graphics, connection.Screen().root, XCB_GC_GRAPHICS_EXPOSURES,
                  &noExposures);
    return graphics;
}

} // namespace

std::unique_ptr<WindowServer> MakeX11Server() {
    auto connection = std::make_unique<X11Connection>();
    return connection->IsUsable() ? std::make_unique<X11Server>(std::move(connection)) : nullptr;
}

X11Server::X11Server(std::unique_ptr<X11Connection> connection)
    : connection_(std::move(connection)), keyboard_(*connection_),
      graphics_(CreateGraphics(*connection_)) {
    static_assert(std::size(kCursorNames) == kCursors);
    xcb_cursor_context_new(*connection_, const_cast<xcb_screen_t*>(&connection_->Screen()),
                           &cursorContext_);
}

X11Server::~X11Server() {
    if (cursorContext_) xcb_cursor_context_free(cursorContext_);
}

std::unique_ptr<ServerWindow> X11Server::CreateWindow(WindowKind kind, const PixelRect& frame,
                                                      WindowListener& listener,
                                                      unsigned long foreignWindow) {
    return std::make_unique<X11Window>(*this, kind, frame, listener,
                                       static_cast<xcb_window_t>(foreignWindow));
}

std::unique_ptr<ServerChild> X11Server::CreateChild() {
    return std::make_unique<X11Child>(*connection_);
}

X11Server::Host X11Server::WatchHost(xcb_window_t foreignWindow) {
    if (foreignWindow == XCB_WINDOW_NONE) return {};
    // Hosts hide any of the windows on the way, and put them into each other late.
    xcb_window_t topLevel = foreignWindow;
    for (xcb_window_t window = foreignWindow; window; window = ParentInHost(window)) {
        const uint32_t events = XCB_EVENT_MASK_STRUCTURE_NOTIFY;
        if (!windows_.contains(window))
            xcb_change_window_attributes(*connection_, window, XCB_CW_EVENT_MASK, &events);
        topLevel = window;
    }
    const WindowAttributes attributes = AttributesOf(foreignWindow);
    return attributes ? Host{topLevel, attributes->map_state == XCB_MAP_STATE_VIEWABLE} : Host();
}

X11Server::WindowAttributes X11Server::AttributesOf(xcb_window_t window) {
    return WindowAttributes(xcb_get_window_attributes_reply(
        *connection_, xcb_get_window_attributes(*connection_, window), nullptr));
}

bool X11Server::IsInSight(xcb_window_t window) {
    const WindowAttributes attributes = AttributesOf(window);
    return attributes && attributes->map_state == XCB_MAP_STATE_VIEWABLE;
}

// Window managers hide windows, too, for another desktop, say, but keep their frames around them.
bool X11Server::IsHiddenByHost(xcb_window_t window) {
    if (IsInSight(window)) return false;
    xcb_window_t topLevel = window;
    while (const xcb_window_t parent = ParentInHost(topLevel))
        topLevel = parent;
    const XcbPointer<xcb_query_tree_reply_t> tree(
        xcb_query_tree_reply(*connection_, xcb_query_tree(*connection_, topLevel), nullptr));
    return !tree || tree->parent == tree->root;
}

// None for the window that the window manager knows, which may have put a frame around it.
xcb_window_t X11Server::ParentInHost(xcb_window_t window) {
    const auto stateCookie = xcb_get_property(*connection_, false, window,
                                              connection_->Atom("WM_STATE"), XCB_ATOM_ANY, 0, 0);
    const auto treeCookie = xcb_query_tree(*connection_, window);
    const XcbPointer<xcb_get_property_reply_t> state(
        xcb_get_property_reply(*connection_, stateCookie, nullptr));
    const XcbPointer<xcb_query_tree_reply_t> tree(
        xcb_query_tree_reply(*connection_, treeCookie, nullptr));
    const bool isKnown = state && state->type != XCB_ATOM_NONE;
    if (isKnown || !tree || tree->parent == tree->root) return XCB_WINDOW_NONE;
    return tree->parent;
}

xcb_window_t X11Server::Focus() {
    const XcbPointer<xcb_get_input_focus_reply_t> reply(
        xcb_get_input_focus_reply(*connection_, xcb_get_input_focus(*connection_), nullptr));
    return reply ? reply->focus : xcb_window_t{};
}

bool X11Server::HasKeyboard() {
    return windows_.contains(Focus());
}

bool X11Server::HasLostTheUser() {
    const xcb_window_t focus = Focus();
    if (focus <= XCB_INPUT_FOCUS_POINTER_ROOT) return true;
    const WindowAttributes attributes = AttributesOf(focus);
    return attributes && attributes->override_redirect;
}

std::optional<PixelRect> X11Server::FrameOf(xcb_window_t window) {
    const auto sizeCookie = xcb_get_geometry(*connection_, window);
    const auto placeCookie =
        xcb_translate_coordinates(*connection_, window, connection_->Screen().root, 0, 0);
    const XcbPointer<xcb_get_geometry_reply_t> size(
        xcb_get_geometry_reply(*connection_, sizeCookie, nullptr));
    const XcbPointer<xcb_translate_coordinates_reply_t> place(
        xcb_translate_coordinates_reply(*connection_, placeCookie, nullptr));
    if (!size || !place) return std::nullopt;
    return PixelRect{{place->dst_x, place->dst_y}, {size->width, size->height}};
}

PixelRect X11Server::DialogArea(unsigned long foreignWindow) {
    const Host host = WatchHost(static_cast<xcb_window_t>(foreignWindow));
    const auto area = host.inSight ? FrameOf(host.topLevel) : std::nullopt;
    return area.value_or(WindowServer::DialogArea(foreignWindow));
}

PixelSize X11Server::ScreenSize() const {
    return {connection_->Screen().width_in_pixels, connection_->Screen().height_in_pixels};
}

std::vector<PixelRect> X11Server::Monitors() {
    const std::vector<PixelRect> monitors = AskForMonitors(*connection_);
    if (!monitors.empty()) return monitors;
    return {FrameOf(connection_->Screen().root).value_or(PixelRect{{}, ScreenSize()})};
}

PixelPoint X11Server::PointerPosition() const {
    const auto cookie = xcb_query_pointer(*connection_, connection_->Screen().root);
    const XcbPointer<xcb_query_pointer_reply_t> reply(
        xcb_query_pointer_reply(*connection_, cookie, nullptr));
    return reply ? PixelPoint{reply->root_x, reply->root_y} : WindowServer::PointerPosition();
}

void X11Server::SetCursor(CursorShape shape) {
    if (shape == shape_) return;
    shape_ = shape;
    for (const auto& [number, window] : windows_)
        window->SetCursor(Cursor());
}

xcb_cursor_t X11Server::Cursor() {
    const size_t index = static_cast<size_t>(shape_);
    for (const char* name : kCursorNames[index]) {
        if (cursors_[index] != XCB_CURSOR_NONE || !cursorContext_) break;
        cursors_[index] = xcb_cursor_load_cursor(cursorContext_, name);
    }
    return cursors_[index];
}

void X11Server::SetClipboard(ClipboardContents contents) {
    sharedClipboard_.Claim(std::move(contents));
}

std::vector<std::string> X11Server::ClipboardTypes() {
    return sharedClipboard_.Types();
}

std::optional<ClipboardData> X11Server::ReadClipboard(const std::string& type) {
    return sharedClipboard_.Read(type);
}

void X11Server::Flush() {
    xcb_flush(*connection_);
}

int X11Server::Descriptor() const {
    return connection_->IsUsable() ? xcb_get_file_descriptor(*connection_) : -1;
}

bool X11Server::HasWork() {
    return connection_->PeekEvent() || !connection_->IsUsable();
}

void X11Server::Work() {
    while (const XcbEvent event = connection_->NextEvent())
        Handle(event);
    if (!connection_->IsUsable()) LoseWindows();
}

// That is what xkill on any of them does. The newest go first, dialogs before those who opened
// them.
void X11Server::LoseWindows() {
    lost_ = true;
    while (!windows_.empty())
        windows_.extract(std::prev(windows_.end())).mapped()->Lose();
}

void X11Server::Handle(const XcbEvent& event) {
    if (keyboard_.Handle(event) || IsRepeatedRelease(event)) return;
    if (TypeOf(event) == XCB_KEY_PRESS || TypeOf(event) == XCB_BUTTON_PRESS)
        focusRequest_.NoteInput(As<xcb_key_press_event_t>(event).time);
    if (MayShowOrHide(event)) {
        for (const auto& [number, window] : windows_)
            window->FollowOwner();
    }
    const auto window = windows_.find(WindowOf(event));
    if (window != windows_.end()) window->second->Handle(event);
}

// A key that is held comes as many presses and releases; only the presses are wanted.
bool X11Server::IsRepeatedRelease(const XcbEvent& event) {
    if (TypeOf(event) != XCB_KEY_RELEASE) return false;
    const auto* next = connection_->PeekEvent();
    if (!next || (next->response_type & 0x7F) != XCB_KEY_PRESS) return false;
    const auto& release = As<xcb_key_release_event_t>(event);
    const auto& press = *reinterpret_cast<const xcb_key_press_event_t*>(next);
    return press.detail == release.detail && press.time == release.time;
}

} // namespace platform::appkit
