/*
 * Gives the root class its answer to mouse and key messages: pass the event on to the next
 * responder. SentOn builds the table entry for a message, and its SendOn instance repeats that
 * message with the same event one step further along the chain. Key equivalents and questions of
 * focus are not passed on but answered by the plain methods of the class.
 */
#include "platform/appkit/views/NSResponder.h"

namespace messages = platform::appkit::messages;

namespace {

const platform::Registered<NSResponder> registered;

template <auto Message>
void SendOn(NSResponder* self, NSEvent* event) {
    Message(self->nextResponder(), event);
}

template <auto Message>
platform::MethodEntry SentOn() {
    // Taking name and function from the same message keeps the two from being mismatched in the
    // table.
    return platform::Method<&SendOn<Message>>(Message.Text());
}

} // namespace

platform::MethodList NSResponder::Methods() {
    using platform::Method;
    return {
        SentOn<messages::mouseDown>(),
        SentOn<messages::mouseUp>(),
        SentOn<messages::mouseDragged>(),
        SentOn<messages::rightMouseDown>(),
        SentOn<messages::rightMouseUp>(),
        SentOn<messages::rightMouseDragged>(),
        SentOn<messages::otherMouseDown>(),
        SentOn<messages::otherMouseUp>(),
        SentOn<messages::otherMouseDragged>(),
        SentOn<messages::mouseMoved>(),
        SentOn<messages::mouseEntered>(),
        SentOn<messages::mouseExited>(),
        SentOn<messages::scrollWheel>(),
        SentOn<messages::keyDown>(),
        SentOn<messages::keyUp>(),
        SentOn<messages::flagsChanged>(),
        Method<&NSResponder::performKeyEquivalent>("performKeyEquivalent:"),
        Method<&NSResponder::acceptsFirstResponder>("acceptsFirstResponder"),
        Method<&NSResponder::becomeFirstResponder>("becomeFirstResponder"),
        Method<&NSResponder::resignFirstResponder>("resignFirstResponder"),
        Method<&NSResponder::nextResponder>("nextResponder"),
        Method<&NSResponder::setNextResponder>("setNextResponder:"),
    };
}
