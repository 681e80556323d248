#include "platform/appkit/server/x11/X11Clipboard.h"

#include <algorithm>
#include <cstring>
#include <utility>

namespace platform::appkit {
namespace {

constexpr const char* kTextTarget = "UTF8_STRING";
constexpr const char* kTargets = "TARGETS"; // the names of all others

std::string TargetOf(const std::string& type) {
    return type == kTextType ? kTextTarget : type;
}

} // namespace

X11Clipboard::X11Clipboard(X11Connection& connection)
    : connection_(connection), window_(xcb_generate_id(connection)),
      clipboard_(connection.Atom("CLIPBOARD")), property_(connection.Atom("CLIPBOARD_CONTENTS")) {
    const uint32_t events = XCB_EVENT_MASK_PROPERTY_CHANGE;
    xcb_create_window(connection_, XCB_COPY_FROM_PARENT, window_, connection_.Screen().root, 0, 0,
                      1, 1, 0, XCB_WINDOW_CLASS_INPUT_OUTPUT, XCB_COPY_FROM_PARENT,
                      XCB_CW_EVENT_MASK, &events);
}

X11Clipboard::~X11Clipboard() {
    xcb_destroy_window(connection_, window_);
}

xcb_window_t X11Clipboard::Owner() const {
    const XcbPointer<xcb_get_selection_owner_reply_t> reply(xcb_get_selection_owner_reply(
        connection_, xcb_get_selection_owner(connection_, clipboard_), nullptr));
    return reply ? reply->owner : xcb_window_t{XCB_WINDOW_NONE};
}

// Fetching

std::vector<std::string> X11Clipboard::Types() {
    const std::optional<ClipboardData> targets = Fetch(kTargets);
    std::vector<std::string> types;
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
    return Fetch(TargetOf(type));
}

std::optional<ClipboardData> X11Clipboard::Fetch(const std::string& target) {
    const xcb_window_t owner = Owner();
    const bool isPublished =
        ReadProperty(owner, PublishedName(kTargets), false).type != XCB_ATOM_NONE;
    if (!isPublished) return AskOwner(connection_.Atom(target));
    Property published = ReadProperty(owner, PublishedName(target), false);
    if (published.type == XCB_ATOM_NONE) return std::nullopt;
    return std::move(published.data);
}

std::optional<ClipboardData> X11Clipboard::AskOwner(xcb_atom_t target) {
    xcb_delete_property(connection_, window_, property_);
    xcb_convert_selection(connection_, window_, clipboard_, target, property_, XCB_CURRENT_TIME);
    const XcbEvent answer = connection_.WaitFor([&](const XcbEvent& event) {
        return TypeOf(event) == XCB_SELECTION_NOTIFY &&
               As<xcb_selection_notify_event_t>(event).requestor == window_ &&
               As<xcb_selection_notify_event_t>(event).target == target;
    });
    if (!answer || As<xcb_selection_notify_event_t>(answer).property == XCB_ATOM_NONE) {
        return std::nullopt;
    }
    const auto isNewPart = [&](const XcbEvent& event) {
        return TypeOf(event) == XCB_PROPERTY_NOTIFY &&
               As<xcb_property_notify_event_t>(event).atom == property_ &&
               As<xcb_property_notify_event_t>(event).state == XCB_PROPERTY_NEW_VALUE;
    };
    while (connection_.WaitFor(isNewPart)) {
        Property answer = ReadProperty(window_, property_, true);
        if (answer.type != connection_.Atom("INCR")) return std::move(answer.data);
        // Large contents come in parts, each after the one before was taken; the last is empty.
        ClipboardData data;
        while (connection_.WaitFor(isNewPart)) {
            const ClipboardData part = ReadProperty(window_, property_, true).data;
            if (part.empty()) return data;
            data.insert(data.end(), part.begin(), part.end());
        }
    }
    return std::nullopt;
}

X11Clipboard::Property X11Clipboard::ReadProperty(xcb_window_t window, xcb_atom_t property,
                                                  bool remove) {
    const auto cookie =
        xcb_get_property(connection_, remove, window, property, XCB_ATOM_ANY, 0, UINT32_MAX / 4);
    const XcbPointer<xcb_get_property_reply_t> reply(
        xcb_get_property_reply(connection_, cookie, nullptr));
    if (!reply) return {};
    const auto* bytes = static_cast<const unsigned char*>(xcb_get_property_value(reply.get()));
    return {reply->type, {bytes, bytes + xcb_get_property_value_length(reply.get())}};
}

// Offering

void X11Clipboard::Claim(const ClipboardContents& contents) {
    Withdraw();
    const std::vector<xcb_atom_t> targets = TargetsOf(contents);
    Publish(kTargets, targets.data(), targets.size() * sizeof(xcb_atom_t));
    for (const auto& [type, data] : contents)
        Publish(TargetOf(type), data.data(), data.size());
    xcb_set_selection_owner(connection_, window_, clipboard_, XCB_CURRENT_TIME);
}

std::vector<xcb_atom_t> X11Clipboard::TargetsOf(const ClipboardContents& contents) {
    std::vector<xcb_atom_t> targets;
    for (const auto& [type, data] : contents)
        targets.push_back(connection_.Atom(TargetOf(type)));
    return targets;
}

xcb_atom_t X11Clipboard::PublishedName(const std::string& target) {
    return connection_.Atom("PUBLISHED_" + target);
}

void X11Clipboard::Publish(const std::string& target, const void* bytes, size_t size) {
    const xcb_atom_t property = published_.emplace_back(PublishedName(target));
    const size_t limit = connection_.MostBytes();
    size_t done = 0;
    do {
        const size_t part = std::min(size - done, limit);
        xcb_change_property(connection_, XCB_PROP_MODE_APPEND, window_, property, XCB_ATOM_STRING,
                            8, part, static_cast<const char*>(bytes) + done);
        done += part;
    } while (done < size);
}

void X11Clipboard::Withdraw() {
    for (const xcb_atom_t property : std::exchange(published_, {}))
        xcb_delete_property(connection_, window_, property);
}

bool X11Clipboard::Handle(const XcbEvent& event, const ClipboardContents& contents) {
    switch (TypeOf(event)) {
    case XCB_SELECTION_CLEAR:
        if (!IsOurs()) Withdraw(); // it may be ours again
        return true;
    case XCB_SELECTION_REQUEST: {
        const auto& request = As<xcb_selection_request_event_t>(event);
        xcb_selection_notify_event_t answer{};
        answer.response_type = XCB_SELECTION_NOTIFY;
        answer.time = request.time;
        answer.requestor = request.requestor;
        answer.selection = request.selection;
        answer.target = request.target;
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
    const xcb_atom_t property = request.property != XCB_NONE ? request.property : request.target;
    if (request.target == connection_.Atom(kTargets)) {
        const std::vector<xcb_atom_t> targets = TargetsOf(contents);
        xcb_change_property(connection_, XCB_PROP_MODE_REPLACE, request.requestor, property,
                            XCB_ATOM_ATOM, 32, targets.size(), targets.data());
        return property;
    }
    const auto found = std::find_if(contents.begin(), contents.end(), [&](const auto& content) {
        return connection_.Atom(TargetOf(content.first)) == request.target;
    });
    if (found == contents.end() || found->second.size() > connection_.MostBytes()) return XCB_NONE;
    xcb_change_property(connection_, XCB_PROP_MODE_REPLACE, request.requestor, property,
                        request.target, 8, found->second.size(), found->second.data());
    return property;
}

} // namespace platform::appkit
