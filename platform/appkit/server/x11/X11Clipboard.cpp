#include "platform/appkit/server/x11/X11Clipboard.h"

#include "platform/corefoundation/HostSignals.h"

#include <sys/socket.h>
#include <xcb/res.h>
#include <xcb/xfixes.h>

#include <algorithm>
#include <cstring>

namespace platform::appkit {
namespace {

constexpr const char* kClipboard = "CLIPBOARD";
constexpr const char* kTextTarget = "UTF8_STRING";
constexpr const char* kTargets = "TARGETS"; // the names of all others

// An owner that has been silent for so long is not waited for, though its answer is still taken.
constexpr std::chrono::seconds kPatience{1};

std::vector<xcb_atom_t> AtomsIn(const ClipboardData& data) {
    std::vector<xcb_atom_t> atoms(data.size() / sizeof(xcb_atom_t));
    if (!atoms.empty()) std::memcpy(atoms.data(), data.data(), atoms.size() * sizeof(xcb_atom_t));
    return atoms;
}

} // namespace

X11Clipboard::X11Clipboard() {
    if (!connection_.IsUsable()) return;
    window_ = xcb_generate_id(connection_);
    const uint32_t events = XCB_EVENT_MASK_PROPERTY_CHANGE;
    xcb_create_window(connection_, XCB_COPY_FROM_PARENT, window_, connection_.Screen().root, 0, 0,
                      1, 1, 0, XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT,
                      XCB_CW_EVENT_MASK, &events);
    if (WatchOwner()) OwnerChanged(Owner());
    const LeaveSignalsToHost signals;
    thread_ = std::thread([this] { Serve(); });
}

X11Clipboard::~X11Clipboard() {
    if (!thread_.joinable()) return;
    Lock lock(mutex_);
    closing_ = true;
    shutdown(xcb_get_file_descriptor(connection_), SHUT_RD); // ends the wait for events
    lock.unlock();
    thread_.join();
}

bool X11Clipboard::WatchOwner() {
    const auto* const extension = xcb_get_extension_data(connection_, &xcb_xfixes_id);
    if (!extension || !extension->present) return false;
    xcb_discard_reply(connection_, xcb_xfixes_query_version(connection_, 1, 0).sequence);
    xcb_xfixes_select_selection_input(connection_, window_, connection_.Atom(kClipboard),
                                      XCB_XFIXES_SELECTION_EVENT_MASK_SET_SELECTION_OWNER |
                                          XCB_XFIXES_SELECTION_EVENT_MASK_SELECTION_WINDOW_DESTROY |
                                          XCB_XFIXES_SELECTION_EVENT_MASK_SELECTION_CLIENT_CLOSE);
    ownerEvent_ = extension->first_event + XCB_XFIXES_SELECTION_NOTIFY;
    return true;
}

// Without a connection it is ours, for good.
xcb_window_t X11Clipboard::Owner() {
    const XcbPointer<xcb_get_selection_owner_reply_t> reply(xcb_get_selection_owner_reply(
        connection_, xcb_get_selection_owner(connection_, connection_.Atom(kClipboard)), nullptr));
    return reply ? reply->owner : window_;
}

// 0 when the server cannot tell.
uint32_t X11Clipboard::ProcessOf(xcb_window_t window) {
    const auto* const extension = xcb_get_extension_data(connection_, &xcb_res_id);
    if (!extension || !extension->present) return 0;
    const xcb_res_client_id_spec_t wanted{window, XCB_RES_CLIENT_ID_MASK_LOCAL_CLIENT_PID};
    const XcbPointer<xcb_res_query_client_ids_reply_t> reply(xcb_res_query_client_ids_reply(
        connection_, xcb_res_query_client_ids(connection_, 1, &wanted), nullptr));
    if (!reply || reply->num_ids == 0) return 0;
    const auto* const id = xcb_res_query_client_ids_ids_iterator(reply.get()).data;
    return id->length > 0 ? *xcb_res_client_id_value_value(id) : 0;
}

// The server is asked about both: a host in a sandbox knows itself by another number.
bool X11Clipboard::IsInOurProcess(xcb_window_t window) {
    const uint32_t process = ProcessOf(window);
    return process != 0 && process == ProcessOf(window_);
}

xcb_atom_t X11Clipboard::TargetOf(const std::string& type) {
    return connection_.Atom(type == kTextType ? kTextTarget : type);
}

// For the user interface

void X11Clipboard::Claim(ClipboardContents contents) {
    const Lock lock(mutex_);
    contents_ = std::move(contents);
    xcb_set_selection_owner(connection_, window_, connection_.Atom(kClipboard), XCB_CURRENT_TIME);
    connection_.Settle();
}

std::vector<std::string> X11Clipboard::Types() {
    Lock lock(mutex_);
    std::vector<std::string> types;
    if (IsOurs()) {
        for (const auto& [type, data] : contents_)
            types.push_back(type);
        return types;
    }
    const auto targets = Fetch(lock, connection_.Atom(kTargets));
    for (const xcb_atom_t target : AtomsIn(targets.value_or(ClipboardData()))) {
        const std::string name = connection_.NameOf(target);
        if (!name.empty() && name != kTargets)
            types.push_back(name == kTextTarget ? kTextType : name);
    }
    return types;
}

std::optional<ClipboardData> X11Clipboard::Read(const std::string& type) {
    Lock lock(mutex_);
    if (!IsOurs()) return Fetch(lock, TargetOf(type));
    for (const auto& [own, data] : contents_) {
        if (own == type) return data;
    }
    return std::nullopt;
}

// Until the thread knows of every change of the owner so far: events come in their order.
void X11Clipboard::CatchUp(Lock& lock) {
    if (ownerEvent_ < 0) return transfers_.clear();
    xcb_client_message_event_t mark{};
    mark.response_type = XCB_CLIENT_MESSAGE;
    mark.format = 32;
    mark.window = window_;
    mark.data.data32[0] = ++marksSent_;
    connection_.SendEvent(window_, XCB_EVENT_MASK_NO_EVENT, mark);
    xcb_flush(connection_);
    handled_.wait_for(lock, kPatience, [this] { return marksSeen_ == marksSent_; });
}

std::optional<ClipboardData> X11Clipboard::Fetch(Lock& lock, xcb_atom_t target) {
    CatchUp(lock);
    for (;;) {
        const Transfer& transfer = Ask(target); // anew when the owner changes meanwhile
        if (transfer.state == Transfer::Done) return transfer.data;
        const Clock::time_point end = transfer.lastHeard + kPatience;
        if (transfer.state == Transfer::Refused || Clock::now() >= end) return std::nullopt;
        handled_.wait_until(lock, end);
    }
}

X11Clipboard::Transfer& X11Clipboard::Ask(xcb_atom_t target) {
    const auto [place, added] = transfers_.try_emplace(target);
    if (added) {
        xcb_convert_selection(connection_, window_, connection_.Atom(kClipboard), target, target,
                              XCB_CURRENT_TIME);
        xcb_flush(connection_);
    }
    return place->second;
}

// The thread

void X11Clipboard::Serve() {
    while (const XcbEvent event{xcb_wait_for_event(connection_)}) {
        const Lock lock(mutex_);
        if (closing_) return;
        Handle(event);
        xcb_flush(connection_);
        handled_.notify_all();
    }
}

void X11Clipboard::Handle(const XcbEvent& event) {
    if (TypeOf(event) == ownerEvent_)
        return OwnerChanged(As<xcb_xfixes_selection_notify_event_t>(event).owner);
    switch (TypeOf(event)) {
    case XCB_CLIENT_MESSAGE:
        marksSeen_ = As<xcb_client_message_event_t>(event).data.data32[0];
        return;
    case XCB_SELECTION_REQUEST:
        return Answer(As<xcb_selection_request_event_t>(event));
    case XCB_SELECTION_NOTIFY: {
        const auto& answer = As<xcb_selection_notify_event_t>(event);
        return Receive(answer.target, Transfer::Asked, answer.property != XCB_ATOM_NONE);
    }
    case XCB_PROPERTY_NOTIFY: {
        const auto& change = As<xcb_property_notify_event_t>(event);
        if (change.state == XCB_PROPERTY_NEW_VALUE) Receive(change.atom, Transfer::InParts, true);
        return;
    }
    default:
        return;
    }
}

void X11Clipboard::OwnerChanged(xcb_window_t owner) {
    transfers_.clear();
    ownerIsHost_ = owner != window_ && owner != XCB_WINDOW_NONE && IsInOurProcess(owner);
    if (ownerIsHost_) Ask(connection_.Atom(kTargets));
}

void X11Clipboard::Receive(xcb_atom_t target, Transfer::State expected, bool granted) {
    const auto found = transfers_.find(target);
    if (found == transfers_.end() || found->second.state != expected) return;
    Transfer& transfer = found->second;
    const auto cookie =
        xcb_get_property(connection_, true, window_, target, XCB_ATOM_ANY, 0, UINT32_MAX / 4);
    const XcbPointer<xcb_get_property_reply_t> reply(
        xcb_get_property_reply(connection_, cookie, nullptr));
    if (!granted || !reply) {
        transfer.state = Transfer::Refused;
        return;
    }
    transfer.lastHeard = Clock::now();
    // Large contents come in parts, each after the one before was taken; the last is empty.
    if (reply->type == connection_.Atom("INCR")) {
        transfer.state = Transfer::InParts;
        return;
    }
    const auto* bytes = static_cast<const unsigned char*>(xcb_get_property_value(reply.get()));
    const int size = xcb_get_property_value_length(reply.get());
    transfer.data.insert(transfer.data.end(), bytes, bytes + size);
    if (expected == Transfer::InParts && size > 0) return;
    transfer.state = Transfer::Done;

    if (!ownerIsHost_ || target != connection_.Atom(kTargets)) return;
    const xcb_atom_t text = TargetOf(kTextType);
    if (std::ranges::count(AtomsIn(transfer.data), text)) Ask(text);
}

void X11Clipboard::Answer(const xcb_selection_request_event_t& request) {
    const xcb_atom_t property = request.property != XCB_NONE ? request.property : request.target;
    xcb_selection_notify_event_t answer{};
    answer.response_type = XCB_SELECTION_NOTIFY;
    answer.time = request.time;
    answer.requestor = request.requestor;
    answer.selection = request.selection;
    answer.target = request.target;
    if (Deliver(request.target, request.requestor, property)) answer.property = property;
    connection_.SendEvent(request.requestor, XCB_EVENT_MASK_NO_EVENT, answer);
}

bool X11Clipboard::Deliver(xcb_atom_t target, xcb_window_t window, xcb_atom_t property) {
    if (target == connection_.Atom(kTargets)) {
        std::vector<xcb_atom_t> targets{target};
        for (const auto& [type, data] : contents_)
            targets.push_back(TargetOf(type));
        xcb_change_property(connection_, XCB_PROP_MODE_REPLACE, window, property, XCB_ATOM_ATOM, 32,
                            targets.size(), targets.data());
        return true;
    }
    const auto found = std::ranges::find_if(
        contents_, [&](const auto& content) { return TargetOf(content.first) == target; });
    if (found == contents_.end()) return false;
    const ClipboardData& data = found->second;
    size_t done = 0;
    do {
        const size_t part = std::min(data.size() - done, connection_.MostBytes());
        xcb_change_property(connection_, done == 0 ? XCB_PROP_MODE_REPLACE : XCB_PROP_MODE_APPEND,
                            window, property, target, 8, part, data.data() + done);
        done += part;
    } while (done < data.size());
    return true;
}

} // namespace platform::appkit
