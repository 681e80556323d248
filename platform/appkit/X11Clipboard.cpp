/*
 * Exchanges the clipboard with other X clients through a window that is never mapped. To fetch,
 * Types and Read go through Fetch, which has the selection's owner write into a property of that
 * window, waits for the events and empties the property with TakeProperty. To offer, Claim makes
 * the window the owner, and from then on Handle must be given the incoming events, since it
 * answers the requests out of the contents passed to it. Fetch sees its own events through
 * WaitFor, so those that reach Handle are leftovers.
 */
#include "platform/appkit/X11Clipboard.h"

#include <algorithm>
#include <cstring>

namespace platform::appkit {
namespace {

constexpr const char* kTextTarget = "UTF8_STRING";

} // namespace

X11Clipboard::X11Clipboard(X11Connection& connection)
    : connection_(connection), window_(xcb_generate_id(connection)),
      clipboard_(connection.Atom("CLIPBOARD")), property_(connection.Atom("CLIPBOARD_CONTENTS")) {
    // The server reports property changes only to clients that select them, and Fetch waits for
    // these reports to learn that data has arrived.
    const uint32_t events = XCB_EVENT_MASK_PROPERTY_CHANGE;
    xcb_create_window(connection_, XCB_COPY_FROM_PARENT, window_, connection_.Screen().root, 0, 0,
                      1, 1, 0, XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT,
                      XCB_CW_EVENT_MASK, &events);
}

X11Clipboard::~X11Clipboard() {
    xcb_destroy_window(connection_, window_);
}

void X11Clipboard::Claim() {
    xcb_set_selection_owner(connection_, window_, clipboard_, XCB_CURRENT_TIME);
    // Holds until Handle sees a SelectionClear, which the server sends when another client becomes
    // the owner.
    ours_ = true;
}

// Types does the reverse, so callers see only kTextType and never the X name for text.
std::string X11Clipboard::TargetOf(const std::string& type) const {
    return type == kTextType ? kTextTarget : type;
}

// Fetching

std::vector<std::string> X11Clipboard::Types() {
    const std::optional<ClipboardData> targets = Fetch(connection_.Atom("TARGETS"));
    std::vector<std::string> types;
    // The answer is an array of atoms of four bytes each. Trailing bytes that don't make a whole
    // one are ignored: 10 bytes give two atoms.
    for (size_t i = 0; targets && i + sizeof(xcb_atom_t) <= targets->size();
         i += sizeof(xcb_atom_t)) {
        xcb_atom_t atom;
        std::memcpy(&atom, targets->data() + i, sizeof atom);
        const std::string name = connection_.NameOf(atom);
        if (!name.empty()) types.push_back(name == kTextTarget ? kTextType : name);
    }
    return types;
}

std::optional<ClipboardData> X11Clipboard::Read(const std::string& type) {
    return Fetch(connection_.Atom(TargetOf(type)));
}

std::optional<ClipboardData> X11Clipboard::Fetch(xcb_atom_t target) {
    // Removes what an earlier fetch may have left, so that it isn't taken for the new answer. The
    // notice of this deletion has another state than the one isNewPart looks for.
    xcb_delete_property(connection_, window_, property_);
    xcb_convert_selection(connection_, window_, clipboard_, target, property_, XCB_CURRENT_TIME);
    // The target is compared as well, because a late answer to an earlier request for another type
    // would come to the same window.
    const XcbEvent answer = connection_.WaitFor([&](const XcbEvent& event) {
        return TypeOf(event) == XCB_SELECTION_NOTIFY &&
               As<xcb_selection_notify_event_t>(event).requestor == window_ &&
               As<xcb_selection_notify_event_t>(event).target == target;
    });
    // Without an event the wait was given up; an answer without a property is the owner's refusal.
    if (!answer || As<xcb_selection_notify_event_t>(answer).property == XCB_ATOM_NONE) {
        return std::nullopt;
    }
    const auto isNewPart = [&](const XcbEvent& event) {
        return TypeOf(event) == XCB_PROPERTY_NOTIFY &&
               As<xcb_property_notify_event_t>(event).atom == property_ &&
               As<xcb_property_notify_event_t>(event).state == XCB_PROPERTY_NEW_VALUE;
    };
    // The owner writes the property before it sends its answer, so this notice may be older than
    // the answer above. If the type is INCR, what was read is only an announcement, and taking it
    // tells the owner to begin. When the parts stop before the empty one, what has been gathered
    // is dropped.
    while (connection_.WaitFor(isNewPart)) {
        xcb_atom_t type;
        ClipboardData data = TakeProperty(type);
        if (type != connection_.Atom("INCR")) return data;
        // Large contents come in parts, each after the one before was taken; the last is empty.
        for (data.clear(); connection_.WaitFor(isNewPart);) {
            const ClipboardData part = TakeProperty(type);
            if (part.empty()) return data;
            data.insert(data.end(), part.begin(), part.end());
        }
    }
    return std::nullopt;
}

ClipboardData X11Clipboard::TakeProperty(xcb_atom_t& type) {
    // True deletes the property once it is read to its end, which is also the owner's signal to
    // write the next part. The length is counted in units of four bytes, hence the division.
    const auto cookie =
        xcb_get_property(connection_, true, window_, property_, XCB_ATOM_ANY, 0, UINT32_MAX / 4);
    const XcbPointer<xcb_get_property_reply_t> reply(
        xcb_get_property_reply(connection_, cookie, nullptr));
    // Set before the early return, so that the caller has a defined type to compare even without a
    // reply.
    type = XCB_ATOM_NONE;
    if (!reply) return {};
    type = reply->type;
    const auto* bytes = static_cast<const unsigned char*>(xcb_get_property_value(reply.get()));
    return {bytes, bytes + xcb_get_property_value_length(reply.get())};
}

// Offering

bool X11Clipboard::Handle(const XcbEvent& event, const ClipboardContents& contents) {
    switch (TypeOf(event)) {
    case XCB_SELECTION_CLEAR:
        ours_ = false;
        return true;
    case XCB_SELECTION_REQUEST: {
        const auto& request = As<xcb_selection_request_event_t>(event);
        xcb_selection_notify_event_t answer{};
        answer.response_type = XCB_SELECTION_NOTIFY;
        answer.time = request.time;
        answer.requestor = request.requestor;
        answer.selection = request.selection;
        answer.target = request.target;
        // A refusal is sent too, with no property in it; otherwise the other program would wait
        // for an answer until it gives up.
        answer.property = Answer(request, contents);
        connection_.SendEvent(request.requestor, XCB_EVENT_MASK_NO_EVENT, answer);
        return true;
    }
    case XCB_SELECTION_NOTIFY:
    case XCB_PROPERTY_NOTIFY:
        return true; // left over from a fetch that took too long
    default:
        return false;
    }
}

// The property that holds the answer, or none.
xcb_atom_t X11Clipboard::Answer(const xcb_selection_request_event_t& request,
                                const ClipboardContents& contents) {
    // Old clients may leave the property out; by convention the target's name then serves as the
    // property.
    const xcb_atom_t property = request.property != XCB_NONE ? request.property : request.target;
    if (request.target == connection_.Atom("TARGETS")) {
        std::vector<xcb_atom_t> targets;
        for (const auto& [type, data] : contents)
            targets.push_back(connection_.Atom(TargetOf(type)));
        // In format 32 the length counts atoms, not bytes.
        xcb_change_property(connection_, XCB_PROP_MODE_REPLACE, request.requestor, property,
                            XCB_ATOM_ATOM, 32, targets.size(), targets.data());
        return property;
    }
    const auto found = std::find_if(contents.begin(), contents.end(), [&](const auto& content) {
        return connection_.Atom(TargetOf(content.first)) == request.target;
    });
    constexpr size_t kRoomForRequest = 64;
    // The server's maximum is in units of four bytes: 65535 units make 262140 bytes, which leaves
    // 262076 for the data. Anything larger is refused, as contents are offered in one piece only.
    const size_t limit = size_t{xcb_get_maximum_request_length(connection_)} * 4 - kRoomForRequest;
    if (found == contents.end() || found->second.size() > limit) return XCB_NONE;
    xcb_change_property(connection_, XCB_PROP_MODE_REPLACE, request.requestor, property,
                        request.target, 8, found->second.size(), found->second.data());
    return property;
}

} // namespace platform::appkit
