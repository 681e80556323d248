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

bool IsBefore(const XcbEvent& event, uint32_t request) {
    return static_cast<int32_t>(event->full_sequence - request) < 0;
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
    const xcb_window_t parent = embedded ? foreignWindow_ : connection_.Screen().root;
    const PixelPoint origin = embedded ? PixelPoint() : frame.origin;
    const uint32_t values[] = {XCB_GRAVITY_NORTH_WEST, kind_ == WindowKind::PopUp,
                               embedded ? kEvents : kEvents | kKeyEvents};
    xcb_create_window(connection_, XCB_COPY_FROM_PARENT, window_, parent, origin.x, origin.y,
                      Side(frame.size.width), Side(frame.size.height), 0,
                      XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT,
                      XCB_CW_BIT_GRAVITY | XCB_CW_OVERRIDE_REDIRECT | XCB_CW_EVENT_MASK, values);
    server_.Add(window_, this);
    SetCursor(server_.Cursor());
    Describe();
    if (!embedded) return;
    if (const auto around = server_.FrameOf(foreignWindow_))
        ChangeFrame({around->origin, frame.size});
}

X11Window::~X11Window() {
    server_.Remove(window_);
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
    hints[5] = hints[7] = Side(frame_.size.width); // the user cannot resize it
    hints[6] = hints[8] = Side(frame_.size.height);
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

void X11Window::SetFloating(bool floating) {
    floating_ = floating;
    StayAboveAll(floating);
    FollowOwner();
}

void X11Window::StayAboveAll(bool wanted) {
    if (wanted == aboveAll_) return;
    aboveAll_ = wanted;
    const xcb_atom_t above = connection_.Atom("_NET_WM_STATE_ABOVE");
    if (!mapped_) {
        connection_.SetProperty(window_, "_NET_WM_STATE", XCB_ATOM_ATOM, 32, &above, wanted);
        return;
    }
    // Window managers want to be asked about windows that they know already.
    xcb_client_message_event_t message{};
    message.response_type = XCB_CLIENT_MESSAGE;
    message.format = 32;
    message.window = window_;
    message.type = connection_.Atom("_NET_WM_STATE");
    message.data.data32[0] = wanted;
    message.data.data32[1] = above;
    message.data.data32[3] = 1; // asked for by an application
    connection_.SendEvent(connection_.Screen().root, kToWindowManager, message);
}

void X11Window::SetOwner(unsigned long foreignWindow, bool modal) {
    owner_ = static_cast<xcb_window_t>(foreignWindow);
    modal_ = modal;
}

// A dialog that disappeared behind the host would look like a host that hangs.
void X11Window::FollowOwner() {
    if (!wanted_ || owner_ == XCB_WINDOW_NONE) return;
    const X11Server::Host host = server_.WatchHost(owner_);
    const bool ownerHidden = host.topLevel != XCB_WINDOW_NONE && !host.inSight;
    if (ownerHidden && !modal_) {
        if (offered_) Withdraw();
        return;
    }
    if (host.inSight && std::exchange(transientFor_, host.topLevel) != host.topLevel)
        connection_.SetProperty(window_, "WM_TRANSIENT_FOR", XCB_ATOM_WINDOW, 32, &transientFor_,
                                1);
    StayAboveAll(floating_ || modal_ || (host.inSight && IsModal(connection_, host.topLevel)));
    if (!offered_) Map();
}

void X11Window::Show() {
    wanted_ = true;
    if (!offered_) StayAboveAll(floating_);
    owner_ != XCB_WINDOW_NONE ? FollowOwner() : Map();
    const uint32_t above = XCB_STACK_MODE_ABOVE;
    xcb_configure_window(connection_, window_, XCB_CONFIG_WINDOW_STACK_MODE, &above);
}

void X11Window::Hide() {
    wanted_ = false;
    Withdraw();
}

void X11Window::Map() {
    offered_ = true;
    xcb_map_window(connection_, window_);
}

void X11Window::Withdraw() {
    offered_ = false;
    mapped_ = false;
    wantsFocus_ = false;
    aboveAll_ = false; // window managers take it back from a window that they forget
    xcb_unmap_window(connection_, window_);
    if (kind_ != WindowKind::Normal) return;
    // Tells a window manager to forget the window, even if it was iconified.
    xcb_unmap_notify_event_t message{};
    message.response_type = XCB_UNMAP_NOTIFY;
    message.event = connection_.Screen().root;
    message.window = window_;
    connection_.SendEvent(connection_.Screen().root, kToWindowManager, message);
}

// Keys pressed while the pointer is over an embedded window come to it although the host has the
// focus. They are meant for the host, which gets them when nobody here asks for them.
void X11Window::HearKeys(bool hear) {
    if (kind_ != WindowKind::Embedded) return;
    const uint32_t events = hear ? kEvents | kKeyEvents : kEvents;
    xcb_change_window_attributes(connection_, window_, XCB_CW_EVENT_MASK, &events);
}

void X11Window::TakeFocus() {
    server_.NoteFocusRequest(window_);
    wantsFocus_ = !mapped_;
    if (!mapped_) return;
    HearKeys(true);
    lastFocus_ = xcb_set_input_focus(connection_, XCB_INPUT_FOCUS_PARENT, window_, XCB_CURRENT_TIME)
                     .sequence;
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
                                    .modifierFlags = X11Keyboard::PointerFlags(motion.state)});
    }
    case XCB_LEAVE_NOTIFY: {
        const auto& leave = As<xcb_leave_notify_event_t>(event);
        if (leave.mode != XCB_NOTIFY_MODE_NORMAL) return; // a button went down, no more
        return listener_.OnPointer(
            {.kind = PointerInput::Leave, .position = {leave.event_x, leave.event_y}});
    }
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
        mapped_ = true;
        if (wantsFocus_) TakeFocus();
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

void X11Window::HandleButton(const xcb_button_press_event_t& event, bool down) {
    NoteOrigin({event.root_x, event.root_y}, {event.event_x, event.event_y});

    PointerInput input{.kind = down ? PointerInput::Press : PointerInput::Release,
                       .position = {event.event_x, event.event_y},
                       .modifierFlags = X11Keyboard::PointerFlags(event.state),
                       .milliseconds = event.time};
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

// A click takes the focus for the editor and opens a dialog, which takes it in turn. The server
// tells of the first change only afterwards, and the dialog must not take that for a loss.
bool X11Window::IsOvertaken(const XcbEvent& focusGain) const {
    const X11Window* const last = server_.LastToAskForFocus();
    return last && last != this && (last->wantsFocus_ || IsBefore(focusGain, last->lastFocus_));
}

void X11Window::HandleFocus(const XcbEvent& event) {
    const auto& focus = As<xcb_focus_in_event_t>(event);
    const bool forAGrab =
        focus.mode == XCB_NOTIFY_MODE_GRAB || focus.mode == XCB_NOTIFY_MODE_UNGRAB;
    if (forAGrab || focus.detail >= XCB_NOTIFY_DETAIL_POINTER) return;
    const bool focused = TypeOf(event) == XCB_FOCUS_IN;
    // A gain that is older than our own request counts: when the window manager was first, no
    // second one comes.
    if (focused ? IsOvertaken(event) : IsBefore(event, lastFocus_)) return;
    if (!focused && focus.detail == XCB_NOTIFY_DETAIL_INFERIOR) return; // to a hosted editor in it
    HearKeys(focused);
    listener_.OnFocusChanged(focused);
}

void X11Window::HandleClientMessage(const xcb_client_message_event_t& message) {
    const bool deletes = message.type == connection_.Atom("WM_PROTOCOLS") &&
                         message.data.data32[0] == connection_.Atom("WM_DELETE_WINDOW");
    if (deletes) listener_.OnCloseRequested();
}

} // namespace platform::appkit
