/*
 * Carries one mouse or key event as an object whose fields are fixed at construction. The plain
 * strings in Details become NSString objects there, so the accessors just return what is stored.
 * The exception is mouseLocation, which needs no event and asks the window server.
 */
#include "platform/appkit/views/NSEvent.h"

#include "platform/appkit/desktop/NSScreen.h"
#include "platform/appkit/server/WindowServer.h"

static const platform::Registered<NSEvent> registered;

platform::MethodList NSEvent::Methods() {
    using platform::Method;
    return {
        Method<&NSEvent::type>("type"),
        Method<&NSEvent::window>("window"),
        Method<&NSEvent::locationInWindow>("locationInWindow"),
        Method<&NSEvent::modifierFlags>("modifierFlags"),
        Method<&NSEvent::clickCount>("clickCount"),
        Method<&NSEvent::deltaX>("deltaX"),
        Method<&NSEvent::deltaY>("deltaY"),
        Method<&NSEvent::characters>("characters"),
        Method<&NSEvent::charactersIgnoringModifiers>("charactersIgnoringModifiers"),
        platform::ClassMethod<&NSEvent::mouseLocation>("mouseLocation"),
    };
}

NSEvent::NSEvent(NSEventType type, NSWindow* window, NSPoint location, const Details& details)
    : type_(type), window_(window), location_(location), modifierFlags_(details.modifierFlags),
      clickCount_(details.clickCount), deltaX_(details.deltaX), deltaY_(details.deltaY),
      characters_(platform::MakeString(details.characters)),
      charactersIgnoringModifiers_(platform::MakeString(details.charactersIgnoringModifiers)),
      serverKey_(details.serverKey) {}

NSPoint NSEvent::mouseLocation() {
    // This is the position at the time of the call, so it can differ from the place stored in an
    // event that waited.
    return platform::appkit::FromScreenPixel(
        platform::appkit::WindowServer::Get().PointerPosition());
}

UniChar NSEvent::Key() const {
    // Length counts 16-bit units: a lone "a" gives 97, while a character that takes two units
    // gives 0.
    return charactersIgnoringModifiers_->length() == 1
               ? charactersIgnoringModifiers_->characterAtIndex(0)
               : 0;
}
