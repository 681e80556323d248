#pragma once

#include "platform/appkit/testing/Testing.h"
#include "platform/appkit/views/NSApplication.h"
#include "platform/appkit/views/NSGraphicsContext.h"

#include <functional>
#include <string>
#include <vector>

// A view that notes what it is told.
struct TestView : NSView {
    static constexpr const char* ClassName = "TestView";
    using Super = NSView;
    static platform::MethodList Methods();

    template <const char* Name>
    void Note(NSEvent* event) {
        log.push_back(Name);
        lastEvent = event;
        if (onEvent) onEvent(Name);
    }

    bool acceptsFirstResponder() { return focusable; }
    bool becomeFirstResponder() {
        log.push_back("become");
        return true;
    }
    bool resignFirstResponder() {
        log.push_back("resign");
        if (onResign) onResign();
        return mayResign;
    }
    bool isFlipped() { return flipped; }
    bool isOpaque() { return opaque; }
    void drawRect(NSRect dirty);

    std::vector<std::string> TakeLog() { return std::exchange(log, {}); }

    std::vector<std::string> log;
    platform::Ref<NSEvent> lastEvent;
    std::function<void(const std::string&)> onEvent;
    std::function<void()> onResign;
    bool focusable = true;
    bool mayResign = true;
    bool flipped = false;
    bool opaque = false;
    double red = 0;
    std::vector<NSRect> painted;
};

using TestViewRef = platform::Ref<TestView>;

TestViewRef MakeTestView(NSView* parent, NSRect frame);

// Tells the owner, any object, of the mouse wherever it is in the visible part of the view.
platform::Ref<NSTrackingArea> TrackMouse(NSView* view, id owner);

// A titled window on no screen, with the content's lower left corner at its own.
platform::Ref<NSWindow> MakeTestWindow(NSSize size = {200, 100});
