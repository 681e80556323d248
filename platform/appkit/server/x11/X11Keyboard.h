#pragma once

#include "platform/appkit/server/WindowServer.h"
#include "platform/appkit/server/x11/X11Connection.h"

#include <xkbcommon/xkbcommon-compose.h>
#include <xkbcommon/xkbcommon.h>

#include <memory>

namespace platform::appkit {

// What the keys mean: characters as AppKit has them, after the user's layout, dead keys included.
class X11Keyboard {
public:
    explicit X11Keyboard(X11Connection& connection);

    // False for events that are not about the keyboard's layout.
    bool Handle(const XcbEvent& event);

    KeyInput Translate(const xcb_key_press_event_t& event);

    // Of the state that comes with pointer events.
    static unsigned long PointerFlags(uint16_t state);

private:
    template <auto Unref>
    struct Released {
        template <class T>
        void operator()(T* object) const {
            Unref(object);
        }
    };
    template <class T, auto Unref>
    using Pointer = std::unique_ptr<T, Released<Unref>>;

    void LoadLayout();
    // The modifiers and the layout that hold for what is asked next.
    void SetState(uint16_t state);
    void LoadComposeTable();
    // True while a dead key waits for its letter, and for the key that ends this: with a letter it
    // makes a text, any other only takes the dead key back.
    bool Compose(xkb_keysym_t symbol, std::string& text);
    std::string ShortcutOf(xkb_keycode_t key, uint16_t state);
    std::string TextOf(xkb_keycode_t key, uint16_t state);

    X11Connection& connection_;
    uint8_t firstEvent_ = 0; // the type of the extension's events
    const Pointer<xkb_context, xkb_context_unref> context_;
    Pointer<xkb_keymap, xkb_keymap_unref> keymap_;
    Pointer<xkb_state, xkb_state_unref> state_;
    Pointer<xkb_compose_state, xkb_compose_state_unref> compose_;
};

} // namespace platform::appkit
