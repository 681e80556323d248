#pragma once

#include "platform/appkit/views/Messages.h"

// Gets the messages of mouse and keyboard. Those it does not override go on to the next responder:
// from a view to its superview, and at last to the window. An override that has no use for an event
// hands it on itself: messages::keyDown(nextResponder(), event).
struct NSResponder : platform::Object {
    static constexpr const char* ClassName = "NSResponder";
    using Super = platform::Object;
    static platform::MethodList Methods();

    // Not retained.
    NSResponder* nextResponder() const { return nextResponder_; }
    void setNextResponder(NSResponder* next) { nextResponder_ = next; }

    bool performKeyEquivalent(NSEvent*) { return false; }
    bool acceptsFirstResponder() { return false; }
    bool becomeFirstResponder() { return true; }
    bool resignFirstResponder() { return true; }

private:
    NSResponder* nextResponder_ = nullptr;
};
