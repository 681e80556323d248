#include "platform/appkit/server/x11/X11Keyboard.h"

#include <AppKit/NSEvent.h>
#include <xkbcommon/xkbcommon-keysyms.h>
#include <xkbcommon/xkbcommon-x11.h>

#include <algorithm>
#include <cstdlib>
#include <string_view>

// The header was written for C.
#define explicit explicitly
#include <xcb/xkb.h>
#undef explicit

namespace platform::appkit {
namespace {

constexpr uint16_t kShift = XCB_MOD_MASK_SHIFT;
constexpr uint16_t kControl = XCB_MOD_MASK_CONTROL;
constexpr uint16_t kAlt = XCB_MOD_MASK_1;
constexpr uint16_t kSuper = XCB_MOD_MASK_4;

// Shortcuts are pressed with the control key here and with the command key there: for keys, the two
// change places. A click with the control key is one on both.
unsigned long KeyFlags(uint16_t state) {
    return (state & kShift ? NSShiftKeyMask : 0) | (state & kControl ? NSCommandKeyMask : 0) |
           (state & kAlt ? NSAlternateKeyMask : 0) | (state & kSuper ? NSControlKeyMask : 0);
}

uint16_t ModifierOf(xkb_keysym_t symbol) {
    switch (symbol) {
    case XKB_KEY_Shift_L:
    case XKB_KEY_Shift_R:
        return kShift;
    case XKB_KEY_Control_L:
    case XKB_KEY_Control_R:
        return kControl;
    case XKB_KEY_Alt_L:
    case XKB_KEY_Alt_R:
    case XKB_KEY_Meta_L:
    case XKB_KEY_Meta_R:
        return kAlt;
    case XKB_KEY_Super_L:
    case XKB_KEY_Super_R:
        return kSuper;
    default:
        return 0;
    }
}

// Keys without a character of their own; 0 for all others.
char16_t FunctionCharacter(xkb_keysym_t symbol) {
    if (symbol >= XKB_KEY_F1 && symbol <= XKB_KEY_F35) {
        return static_cast<char16_t>(NSF1FunctionKey + (symbol - XKB_KEY_F1));
    }
    switch (symbol) {
    case XKB_KEY_Up:
    case XKB_KEY_KP_Up:
        return NSUpArrowFunctionKey;
    case XKB_KEY_Down:
    case XKB_KEY_KP_Down:
        return NSDownArrowFunctionKey;
    case XKB_KEY_Left:
    case XKB_KEY_KP_Left:
        return NSLeftArrowFunctionKey;
    case XKB_KEY_Right:
    case XKB_KEY_KP_Right:
        return NSRightArrowFunctionKey;
    case XKB_KEY_Insert:
    case XKB_KEY_KP_Insert:
        return NSInsertFunctionKey;
    case XKB_KEY_Delete:
    case XKB_KEY_KP_Delete:
        return NSDeleteFunctionKey;
    case XKB_KEY_Home:
    case XKB_KEY_KP_Home:
        return NSHomeFunctionKey;
    case XKB_KEY_End:
    case XKB_KEY_KP_End:
        return NSEndFunctionKey;
    case XKB_KEY_Page_Up:
    case XKB_KEY_KP_Page_Up:
        return NSPageUpFunctionKey;
    case XKB_KEY_Page_Down:
    case XKB_KEY_KP_Page_Down:
        return NSPageDownFunctionKey;
    default:
        return 0;
    }
}

// Keys whose character differs between the systems.
const char* OtherCharacter(xkb_keysym_t symbol) {
    switch (symbol) {
    case XKB_KEY_BackSpace:
        return "\x7F";
    case XKB_KEY_ISO_Left_Tab:
        return "\t";
    default:
        return nullptr;
    }
}

std::string ToUtf8(char16_t character) {
    return {static_cast<char>(0xE0 | character >> 12),
            static_cast<char>(0x80 | (character >> 6 & 0x3F)),
            static_cast<char>(0x80 | (character & 0x3F))};
}

} // namespace

X11Keyboard::X11Keyboard(X11Connection& connection)
    : connection_(connection), context_(xkb_context_new(XKB_CONTEXT_NO_FLAGS)) {
    xkb_x11_setup_xkb_extension(connection_, XKB_X11_MIN_MAJOR_XKB_VERSION,
                                XKB_X11_MIN_MINOR_XKB_VERSION, XKB_X11_SETUP_XKB_EXTENSION_NO_FLAGS,
                                nullptr, nullptr, &firstEvent_, nullptr);
    constexpr uint16_t kChanges =
        XCB_XKB_EVENT_TYPE_NEW_KEYBOARD_NOTIFY | XCB_XKB_EVENT_TYPE_MAP_NOTIFY;
    constexpr uint16_t kParts = XCB_XKB_MAP_PART_KEY_TYPES | XCB_XKB_MAP_PART_KEY_SYMS;
    xcb_xkb_select_events(connection_, XCB_XKB_ID_USE_CORE_KBD, kChanges, 0, kChanges, kParts,
                          kParts, nullptr);
    LoadLayout();
    LoadComposeTable();
}

bool X11Keyboard::Handle(const XcbEvent& event) {
    // Whoever turns to something else has given up a dead key.
    const int type = TypeOf(event);
    if (compose_ && (type == XCB_FOCUS_OUT || type == XCB_BUTTON_PRESS))
        xkb_compose_state_reset(compose_.get());
    if (firstEvent_ == 0 || type != firstEvent_) return false;
    LoadLayout();
    return true;
}

void X11Keyboard::LoadLayout() {
    const int device = xkb_x11_get_core_keyboard_device_id(connection_);
    if (device < 0) return;
    keymap_.reset(xkb_x11_keymap_new_from_device(context_.get(), connection_, device,
                                                 XKB_KEYMAP_COMPILE_NO_FLAGS));
    state_.reset(keymap_ ? xkb_state_new(keymap_.get()) : nullptr);
}

void X11Keyboard::SetState(uint16_t state) {
    // The low bits are modifiers, two further ones the layout that is chosen.
    const auto layout = static_cast<xkb_layout_index_t>(state >> 13 & 3);
    xkb_state_update_mask(state_.get(), state & 0xFF, 0, 0, 0, 0, layout);
}

void X11Keyboard::LoadComposeTable() {
    const char* locale = "C";
    for (const char* variable : {"LC_ALL", "LC_CTYPE", "LANG"}) {
        const char* value = std::getenv(variable);
        if (value && *value) {
            locale = value;
            break;
        }
    }
    const Pointer<xkb_compose_table, xkb_compose_table_unref> table(
        xkb_compose_table_new_from_locale(context_.get(), locale, XKB_COMPOSE_COMPILE_NO_FLAGS));
    if (table) compose_.reset(xkb_compose_state_new(table.get(), XKB_COMPOSE_STATE_NO_FLAGS));
}

KeyInput X11Keyboard::Translate(const xcb_key_press_event_t& event) {
    const bool down = (event.response_type & 0x7F) == XCB_KEY_PRESS;
    KeyInput input{down ? KeyInput::Down : KeyInput::Up, {}, {}, KeyFlags(event.state)};
    if (!state_) return input;

    SetState(event.state);
    const xkb_keysym_t symbol = xkb_state_key_get_one_sym(state_.get(), event.detail);
    if (const uint16_t modifier = ModifierOf(symbol)) {
        // The event tells the state before it.
        const int state = down ? event.state | modifier : event.state & ~modifier;
        return {KeyInput::Modifiers, {}, {}, KeyFlags(static_cast<uint16_t>(state))};
    }
    if (down && Compose(symbol, input.characters)) return input;
    if (const char16_t function = FunctionCharacter(symbol)) {
        input.modifierFlags |= NSFunctionKeyMask;
        input.characters = input.charactersIgnoringModifiers = ToUtf8(function);
        return input;
    }
    if (const char* other = OtherCharacter(symbol)) {
        input.characters = input.charactersIgnoringModifiers = other;
        return input;
    }
    // Control would make control characters of letters.
    input.characters = TextOf(event.detail, event.state & ~kControl);
    input.charactersIgnoringModifiers = ShortcutOf(event.detail, event.state);
    return input;
}

bool X11Keyboard::Compose(xkb_keysym_t symbol, std::string& text) {
    // A modifier changes nothing, not even the text that the last key has made.
    if (!compose_ || xkb_compose_state_feed(compose_.get(), symbol) == XKB_COMPOSE_FEED_IGNORED)
        return false;
    char composed[64];
    xkb_compose_state_get_utf8(compose_.get(), composed, sizeof composed);
    text = composed;
    return xkb_compose_state_get_status(compose_.get()) != XKB_COMPOSE_NOTHING;
}

// Shortcuts are Latin letters. While another alphabet is in use, they are those of the user's other
// layouts, or else those that most keyboards show.
std::string X11Keyboard::ShortcutOf(xkb_keycode_t key, uint16_t state) {
    constexpr uint32_t kGreek = 0x370; // where the other alphabets begin
    for (const int layout : {state >> 13, 0, 1, 2, 3}) {
        const std::string text = TextOf(key, layout << 13 | (state & kShift));
        if (xkb_state_key_get_utf32(state_.get(), key) < kGreek) return text;
    }
    constexpr std::string_view kKeys = "qwertyuiop[]  asdfghjkl;'` \\zxcvbnm,./";
    constexpr xkb_keycode_t kFirstKey = 24;
    return std::string(kKeys.substr(std::min<size_t>(key - kFirstKey, kKeys.size()), 1));
}

std::string X11Keyboard::TextOf(xkb_keycode_t key, uint16_t state) {
    SetState(state);
    char text[64];
    xkb_state_key_get_utf8(state_.get(), key, text, sizeof text);
    return text;
}

unsigned long X11Keyboard::PointerFlags(uint16_t state) {
    return (state & kShift ? NSShiftKeyMask : 0) | (state & kControl ? NSControlKeyMask : 0) |
           (state & kAlt ? NSAlternateKeyMask : 0) | (state & kSuper ? NSCommandKeyMask : 0);
}

} // namespace platform::appkit
