#include "platform/appkit/server/x11/X11Window.h"

#include "platform/appkit/server/x11/X11Server.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

namespace platform::appkit {
namespace {

constexpr uint32_t kPointerEvents =
    XCB_EVENT_MASK_BUTTON_PRESS | XCB_EVENT_MASK_BUTTON_RELEASE | XCB_EVENT_MASK_POINTER_MOTION;
constexpr uint32_t kKeyEvents = XCB_EVENT_MASK_KEY_PRESS | XCB_EVENT_MASK_KEY_RELEASE;
constexpr uint32_t kEvents = kPointerEvents | XCB_EVENT_MASK_LEAVE_WINDOW |
                             XCB_EVENT_MASK_EXPOSURE | XCB_EVENT_MASK_STRUCTURE_NOTIFY |
                             XCB_EVENT_MASK_FOCUS_CHANGE;

constexpr uint32_t kToWindowManager =
    XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT | XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY;

MouseButtons NotHeld(uint16_t state) {
    MouseButtons held;
    held[size_t(MouseButton::Left)] = state & XCB_BUTTON_MASK_1;
    held[size_t(MouseButton::Other)] = state & XCB_BUTTON_MASK_2;
    held[size_t(MouseButton::Right)] = state & XCB_BUTTON_MASK_3;
    return ~held;
}

// Some window managers raise such a window above its own dialogs.
bool IsModal(X11Connection& connection, xcb_window_t window) {
    constexpr uint32_t kMostStates = 32;
    const auto cookie = xcb_get_property(
        connection, false, window, connection.Atom("_NET_WM_STATE"), XCB_ATOM_ATOM, 0, kMostStates);
    const XcbPointer<xcb_get_property_reply_t> reply(
        xcb_get_property_reply(connection, cookie, nullptr));
    if (!reply) return false;
    const auto* const states = static_cast<xcb_atom_t*>(xcb_get_property_value(reply.get()));
    const size_t count = xcb_get_property_value_length(reply.get()) / sizeof *states;
    return std::count(states, states + count, connection.Atom("_NET_WM_STATE_MODAL")) > 0;
}

// The server refuses windows without pixels.
uint32_t Side(int side) {
    return static_cast<uint32_t>(std::max(side, 1));
}

} // namespace

X11Window::X11Window(X11Server& server, WindowKind kind, const PixelRect& frame,
                     WindowListener& listener, xcb_window_t foreignWindow)
    : server_(server), connection_(server.Connection()), kind_(kind), foreignWindow_(foreignWindow),
      window_(xcb_generate_id(connection_)), listener_(listener), frame_(frame) {
    const bool embedded = kind_ == WindowKind::Embedded;
    const xcb_screen_t& screen = connection_.Screen();
    const xcb_window_t parent = embedded ? foreignWindow_ : screen.root;
    const PixelPoint origin = embedded ? PixelPoint() : frame.origin;
    // A host's window may have another depth than our pixels: nothing is inherited from it.
    constexpr uint32_t kAttributes = XCB_CW_BORDER_PIXEL | XCB_CW_BIT_GRAVITY |
                                     XCB_CW_OVERRIDE_REDIRECT | XCB_CW_EVENT_MASK | XCB_CW_COLORMAP;
    const uint32_t values[] = {screen.black_pixel, XCB_GRAVITY_NORTH_WEST,
                               kind_ == WindowKind::PopUp,
                               embedded ? kEvents : kEvents | kKeyEvents, screen.default_colormap};
    xcb_create_window(connection_, screen.root_depth, window_, parent, origin.x, origin.y,
                      Side(frame.size.width), Side(frame.size.height), 0,
                      XCB_WINDOW_CLASS_INPUT_OUTPUT, screen.root_visual, kAttributes, values);
    server_.Add(window_, this);
    SetCursor(server_.Cursor());
    Describe();
    if (!embedded) return;
    if (const auto around = server_.FrameOf(foreignWindow_))
        ChangeFrame({around->origin, frame.size});
}

X11Window::~X11Window() {
    server_.Remove(window_);
    server_.FocusRequest().Drop(window_);
    xcb_destroy_window(connection_, window_);
    server_.Flush();
}

// What window managers and hosts want to know.
void X11Window::Describe() {
    if (kind_ == WindowKind::Embedded) {
        const uint32_t versionAndMapped[] = {0, 1};
        connection_.SetProperty(window_, "_XEMBED_INFO", connection_.Atom("_XEMBED_INFO"), 32,
                                versionAndMapped, std::size(versionAndMapped));
        return;
    }
    const xcb_atom_t type =
        connection_.Atom(kind_ == WindowKind::PopUp ? "_NET_WM_WINDOW_TYPE_POPUP_MENU"
                                                    : "_NET_WM_WINDOW_TYPE_DIALOG");
    connection_.SetProperty(window_, "_NET_WM_WINDOW_TYPE", XCB_ATOM_ATOM, 32, &type, 1);
    const xcb_atom_t deletes = connection_.Atom("WM_DELETE_WINDOW");
    connection_.SetProperty(window_, "WM_PROTOCOLS", XCB_ATOM_ATOM, 32, &deletes, 1);
    // We paint our own title bar: the second field is valid, and there are no decorations.
    const uint32_t undecorated[] = {2, 0, 0, 0, 0};
    connection_.SetProperty(window_, "_MOTIF_WM_HINTS", connection_.Atom("_MOTIF_WM_HINTS"), 32,
                            undecorated, std::size(undecorated));
    SetSizeHints();
}

void X11Window::SetSizeHints() {
    constexpr uint32_t kPositionSizeLeastAndMost = 1 | 2 | 16 | 32;
    uint32_t hints[18] = {kPositionSizeLeastAndMost};
    hints[1] = frame_.origin.x;
    hints[2] = frame_.origin.y;
    hints[3] = hints[5] = hints[7] = Side(frame_.size.width); // the user cannot resize it
    hints[4] = hints[6] = hints[8] = Side(frame_.size.height);
    connection_.SetProperty(window_, "WM_NORMAL_HINTS", XCB_ATOM_WM_SIZE_HINTS, 32, hints,
                            std::size(hints));
}

void X11Window::SetFrame(const PixelRect& frame) {
    frame_ = frame;
    if (kind_ == WindowKind::Embedded) {
        const uint32_t size[] = {Side(frame.size.width), Side(frame.size.height)};
        xcb_configure_window(connection_, window_,
                             XCB_CONFIG_WINDOW_WIDTH | XCB_CONFIG_WINDOW_HEIGHT, size);
        return;
    }
    SetSizeHints();
    const uint32_t values[] = {static_cast<uint32_t>(frame.origin.x),
                               static_cast<uint32_t>(frame.origin.y), Side(frame.size.width),
                               Side(frame.size.height)};
    lastConfigure_ = xcb_configure_window(connection_, window_,
                                          XCB_CONFIG_WINDOW_X | XCB_CONFIG_WINDOW_Y |
                                              XCB_CONFIG_WINDOW_WIDTH | XCB_CONFIG_WINDOW_HEIGHT,
                                          values)
                         .sequence;
}

void X11Window::SetTitle(const std::string& title) {
    // Older programs know only the second.
    for (const char* name : {"_NET_WM_NAME", "WM_NAME"}) {
        connection_.SetProperty(window_, name, connection_.Atom("UTF8_STRING"), 8, title.data(),
                                title.size());
    }
}

void X11Window::SetAlpha(double alpha) {
    const auto opacity = static_cast<uint32_t>(std::clamp(alpha, 0.0, 1.0) * UINT32_MAX);
    connection_.SetProperty(window_, "_NET_WM_WINDOW_OPACITY", XCB_ATOM_CARDINAL, 32, &opacity, 1);
}

// Mapping and stacking

void X11Window::SetFloating(bool floating) {
    floating_ = floating;
    FollowOwner();
}

void X11Window::SetOwner(const WindowOwner& owner) {
    owner_ = owner;
    FollowOwner();
}

void X11Window::Show() {
    // One that the user has iconified is offered again.
    if (mapping_ == Mapping::Offered) xcb_map_window(connection_, window_);
    PlaceWithOwner();
    const uint32_t above = XCB_STACK_MODE_ABOVE;
    xcb_configure_window(connection_, window_, XCB_CONFIG_WINDOW_STACK_MODE, &above);
}

void X11Window::Hide() {
    Withdraw(Mapping::Hidden);
}

bool X11Window::IsHiddenByHost() const {
    return server_.IsHiddenByHost(window_);
}

void X11Window::FollowOwner() {
    if (mapping_ != Mapping::Hidden) PlaceWithOwner();
}

// A dialog that disappeared behind the host would look like a host that hangs.
void X11Window::PlaceWithOwner() {
    const X11Server::Host host = server_.WatchHost(owner_.foreignWindow);
    const bool partOfDialog = owner_.waits || owner_.dialog;
    if (host.topLevel && !host.inSight && !partOfDialog) return Withdraw(Mapping::HiddenWithHost);
    if (owner_.dialog || host.inSight) StayAbove(owner_.dialog ? owner_.dialog : host.topLevel);
    StayAboveAll(floating_ || partOfDialog ||
                 (host.inSight && IsModal(connection_, host.topLevel)));
    if (!IsOffered()) Offer();
}

void X11Window::StayAbove(xcb_window_t window) {
    if (std::exchange(transientFor_, window) == window) return;
    connection_.SetProperty(window_, "WM_TRANSIENT_FOR", XCB_ATOM_WINDOW, 32, &window, 1);
}

void X11Window::StayAboveAll(bool above) {
    if (std::exchange(aboveAll_, above) != above && IsOffered()) AskForLayer();
}

// Window managers read the property once, when the window is offered, and want to be asked later.
void X11Window::AskForLayer() {
    xcb_client_message_event_t message{};
    message.response_type = XCB_CLIENT_MESSAGE;
    message.format = 32;
    message.window = window_;
    message.type = connection_.Atom("_NET_WM_STATE");
    message.data.data32[0] = aboveAll_;
    message.data.data32[1] = connection_.Atom("_NET_WM_STATE_ABOVE");
    message.data.data32[3] = 1; // asked for by an application
    if (kind_ == WindowKind::Normal)
        connection_.SendEvent(connection_.Screen().root, kToWindowManager, message);
}

void X11Window::Offer() {
    mapping_ = Mapping::Offered;
    const xcb_atom_t above = connection_.Atom("_NET_WM_STATE_ABOVE");
    connection_.SetProperty(window_, "_NET_WM_STATE", XCB_ATOM_ATOM, 32, &above, aboveAll_);
    // A window that was used long ago would not get the focus when it appears again.
    xcb_delete_property(connection_, window_, connection_.Atom("_NET_WM_USER_TIME"));
    xcb_map_window(connection_, window_);
}

void X11Window::HandleMapped() {
    if (mapping_ != Mapping::Offered) return; // withdrawn meanwhile
    mapping_ = Mapping::Mapped;
    if (aboveAll_) AskForLayer(); // the window manager may not have known it yet when it was asked
    if (server_.FocusRequest().IsPostponedFor(window_)) TakeFocus();
}

void X11Window::Withdraw(Mapping next) {
    const bool offered = IsOffered();
    mapping_ = next;
    if (offered || next == Mapping::Hidden) server_.FocusRequest().Drop(window_);
    if (!offered) return;
    xcb_unmap_window(connection_, window_);
    if (kind_ != WindowKind::Normal) return;
    // Tells a window manager to forget the window, even if it was iconified.
    xcb_unmap_notify_event_t message{};
    message.response_type = XCB_UNMAP_NOTIFY;
    message.event = connection_.Screen().root;
    message.window = window_;
    connection_.SendEvent(connection_.Screen().root, kToWindowManager, message);
}

// Focus and keys

// Keys pressed while the pointer is over an embedded window come to it although the host has the
// focus. They are meant for the host, which gets them when nobody here asks for them.
void X11Window::HearKeys(bool hear) {
    if (kind_ != WindowKind::Embedded) return;
    const uint32_t events = hear ? kEvents | kKeyEvents : kEvents;
    xcb_change_window_attributes(connection_, window_, XCB_CW_EVENT_MASK, &events);
}

void X11Window::TakeFocus() {
    if (mapping_ != Mapping::Mapped) return server_.FocusRequest().Postpone(window_);
    HearKeys(true);
    server_.FocusRequest().Send(connection_, window_);
}

void X11Window::GrabInput(bool grab) {
    if (!grab) {
        xcb_ungrab_pointer(connection_, XCB_CURRENT_TIME);
        xcb_ungrab_keyboard(connection_, XCB_CURRENT_TIME);
        return;
    }
    const auto pointer =
        xcb_grab_pointer(connection_, false, window_, kPointerEvents, XCB_GRAB_MODE_ASYNC,
                         XCB_GRAB_MODE_ASYNC, XCB_WINDOW_NONE, XCB_CURSOR_NONE, XCB_CURRENT_TIME);
    const auto keyboard = xcb_grab_keyboard(connection_, false, window_, XCB_CURRENT_TIME,
                                            XCB_GRAB_MODE_ASYNC, XCB_GRAB_MODE_ASYNC);
    xcb_discard_reply(connection_, pointer.sequence);
    xcb_discard_reply(connection_, keyboard.sequence);
}

void X11Window::HandOnKey(uint32_t serverKey, bool down) {
    if (!foreignWindow_ || serverKey == 0) return;
    // Toolkits look for their shortcuts only there.
    const xcb_window_t topLevel = server_.WatchHost(foreignWindow_).topLevel;
    if (topLevel == XCB_WINDOW_NONE) return;
    xcb_key_press_event_t event{};
    event.response_type = down ? XCB_KEY_PRESS : XCB_KEY_RELEASE;
    event.detail = static_cast<xcb_keycode_t>(serverKey);
    event.state = static_cast<uint16_t>(serverKey >> 8);
    event.root = connection_.Screen().root;
    event.event = topLevel;
    event.same_screen = true;
    connection_.SendEvent(topLevel, down ? XCB_EVENT_MASK_KEY_PRESS : XCB_EVENT_MASK_KEY_RELEASE,
                          event, true);
}

// Pixels

void X11Window::Present(const uint32_t* pixels, const PixelSize& size, const PixelRect& area) {
    const size_t width = area.size.width;
    const int mostRows =
        static_cast<int>(std::max<size_t>(connection_.MostBytes() / (width * 4), 1));
    std::vector<uint32_t> part;
    for (int row = 0; row < area.size.height; row += mostRows) {
        const int rows = std::min(mostRows, area.size.height - row);
        part.clear();
        for (int i = 0; i < rows; ++i) {
            const uint32_t* first =
                pixels + size_t(area.origin.y + row + i) * size.width + area.origin.x;
            part.insert(part.end(), first, first + width);
        }
        xcb_put_image(connection_, XCB_IMAGE_FORMAT_Z_PIXMAP, window_, server_.Graphics(), width,
                      rows, area.origin.x, area.origin.y + row, 0, connection_.Screen().root_depth,
                      part.size() * 4, reinterpret_cast<const uint8_t*>(part.data()));
    }
}

void X11Window::SetCursor(xcb_cursor_t cursor) {
    xcb_change_window_attributes(connection_, window_, XCB_CW_CURSOR, &cursor);
}

// What the server tells

void X11Window::Handle(const XcbEvent& event) {
    switch (TypeOf(event)) {
    case XCB_BUTTON_PRESS:
    case XCB_BUTTON_RELEASE:
        return HandleButton(As<xcb_button_press_event_t>(event), TypeOf(event) == XCB_BUTTON_PRESS);
    case XCB_MOTION_NOTIFY: {
        const auto& motion = As<xcb_motion_notify_event_t>(event);
        NoteOrigin({motion.root_x, motion.root_y}, {motion.event_x, motion.event_y});
        return listener_.OnPointer({.kind = PointerInput::Move,
                                    .position = {motion.event_x, motion.event_y},
                                    .modifierFlags = X11Keyboard::PointerFlags(motion.state),
                                    .notHeld = NotHeld(motion.state)});
    }
    case XCB_LEAVE_NOTIFY:
        return HandleLeave(As<xcb_leave_notify_event_t>(event));
    case XCB_KEY_PRESS:
    case XCB_KEY_RELEASE:
        return HandleKey(event);
    case XCB_EXPOSE: {
        const auto& expose = As<xcb_expose_event_t>(event);
        return listener_.OnExposed({{expose.x, expose.y}, {expose.width, expose.height}});
    }
    case XCB_REPARENT_NOTIFY:
        reparented_ = As<xcb_reparent_notify_event_t>(event).parent != connection_.Screen().root;
        return;
    case XCB_MAP_NOTIFY:
        return HandleMapped();
    case XCB_UNMAP_NOTIFY:
        if (mapping_ == Mapping::Mapped) mapping_ = Mapping::Offered;
        return;
    case XCB_DESTROY_NOTIFY:
        // An embedded one has gone with the window of its host, which closes the editor in turn.
        if (kind_ != WindowKind::Embedded) Lose();
        return;
    case XCB_CONFIGURE_NOTIFY:
        return HandleConfigure(event);
    case XCB_FOCUS_IN:
    case XCB_FOCUS_OUT:
        return HandleFocus(event);
    case XCB_CLIENT_MESSAGE:
        return HandleClientMessage(As<xcb_client_message_event_t>(event));
    default:
        return;
    }
}

// Nobody tells when the window around an embedded one moves.
void X11Window::NoteOrigin(const PixelPoint& onScreen, const PixelPoint& inWindow) {
    if (kind_ != WindowKind::Embedded) return;
    ChangeFrame({{onScreen.x - inWindow.x, onScreen.y - inWindow.y}, frame_.size});
}

// A window that goes out of sight loses the pointer, and hears no more of that than this.
void X11Window::HandleLeave(const xcb_leave_notify_event_t& leave) {
    if (leave.mode == XCB_NOTIFY_MODE_GRAB) return; // a button went down, no more
    const bool dragGoesOn = leave.mode == XCB_NOTIFY_MODE_NORMAL && !NotHeld(leave.state).all() &&
                            server_.IsInSight(window_);
    listener_.OnPointer({.kind = PointerInput::Leave,
                         .position = {leave.event_x, leave.event_y},
                         .notHeld = dragGoesOn ? NotHeld(leave.state) : ~MouseButtons()});
}

void X11Window::HandleButton(const xcb_button_press_event_t& event, bool down) {
    NoteOrigin({event.root_x, event.root_y}, {event.event_x, event.event_y});

    PointerInput input{.kind = down ? PointerInput::Press : PointerInput::Release,
                       .position = {event.event_x, event.event_y},
                       .modifierFlags = X11Keyboard::PointerFlags(event.state),
                       .milliseconds = event.time,
                       .notHeld = down ? NotHeld(event.state) : MouseButtons()};
    switch (event.detail) {
    case XCB_BUTTON_INDEX_1:
        input.button = MouseButton::Left;
        break;
    case XCB_BUTTON_INDEX_2:
        input.button = MouseButton::Other;
        break;
    case XCB_BUTTON_INDEX_3:
        input.button = MouseButton::Right;
        break;
    case 4:
        input.scrollY = 1;
        break;
    case 5:
        input.scrollY = -1;
        break;
    case 6:
        input.scrollX = 1;
        break;
    case 7:
        input.scrollX = -1;
        break;
    default:
        return;
    }
    if (event.detail >= 4) {
        if (!down) return;
        input.kind = PointerInput::Scroll;
    }
    listener_.OnPointer(input);
}

void X11Window::HandleKey(const XcbEvent& event) {
    const auto& key = As<xcb_key_press_event_t>(event);
    KeyInput input = server_.Keyboard().Translate(key);
    // What another program sent could go round in circles.
    const bool sent = event->response_type & 0x80;
    if (!sent) input.serverKey = static_cast<uint32_t>(key.state) << 8 | key.detail;
    listener_.OnKey(input);
}

void X11Window::HandleConfigure(const XcbEvent& event) {
    const auto& configure = As<xcb_configure_notify_event_t>(event);
    const PixelSize size{configure.width, configure.height};
    // An embedded window keeps the size of its editor: some hosts follow ours in turn.
    if (kind_ == WindowKind::Embedded || IsBefore(event, lastConfigure_)) return;
    const bool fromWindowManager = event->response_type & 0x80;
    const bool positionIsOnScreen = fromWindowManager || !reparented_;
    ChangeFrame({positionIsOnScreen ? PixelPoint{configure.x, configure.y} : frame_.origin, size});
}

void X11Window::ChangeFrame(const PixelRect& frame) {
    if (frame == frame_) return;
    frame_ = frame;
    listener_.OnFrameChanged(frame);
}

void X11Window::HandleFocus(const XcbEvent& event) {
    const auto& focus = As<xcb_focus_in_event_t>(event);
    const bool forAGrab =
        focus.mode == XCB_NOTIFY_MODE_GRAB || focus.mode == XCB_NOTIFY_MODE_UNGRAB;
    if (forAGrab || focus.detail >= XCB_NOTIFY_DETAIL_POINTER) return;
    const bool focused = TypeOf(event) == XCB_FOCUS_IN;
    if (server_.FocusRequest().HasOvertaken(event)) return;
    if (!focused && focus.detail == XCB_NOTIFY_DETAIL_INFERIOR) return; // to a hosted editor in it
    HearKeys(focused);
    const bool duringAGrab = focus.mode == XCB_NOTIFY_MODE_WHILE_GRABBED;
    if (!focused && duringAGrab && server_.HasLostTheUser()) return listener_.OnUserLeft();
    listener_.OnFocusChanged(focused);
}

void X11Window::HandleClientMessage(const xcb_client_message_event_t& message) {
    const bool deletes = message.type == connection_.Atom("WM_PROTOCOLS") &&
                         message.data.data32[0] == connection_.Atom("WM_DELETE_WINDOW");
    if (deletes) listener_.OnCloseRequested();
}

} // namespace platform::appkit
