#pragma once

#include "platform/appkit/Messages.h"

// Gets the messages of mouse and keyboard and hands on what it has no use for: a view to its
// superview, at last to the window. A subclass that overrides one of them and has no use for the
// event either sends it to the next responder itself: messages::keyDown(nextResponder(), event).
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
